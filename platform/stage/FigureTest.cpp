#include "platform/stage/Figure.h"

#include "platform/figure/TestFigure.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Scenes.h"
#include "platform/stage/SkinRenderer.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Platform
{
namespace
{

std::shared_ptr<const FigureModel> Shared(const GltfModel& model)
{
    return FigureModel::FromGlb(WriteGlb(model), "test");
}

TEST(FigureTest, WhatItWearsGoesWithBonesOfTheSameNames)
{
    FrameLoop frames;
    Scenes scenes(frames);
    auto& figure = scenes.Active().AddObject("Figure").Add<Figure>();
    figure.SetModel(Shared(MakeBody()));

    GltfModel hat;
    hat.generator = "test";
    hat.bones = {{"Hat", -1, {}}, {"Head", 0, {}}}; // the head has another index than in the figure
    hat.joints = {{1, {}}};
    hat.vertices.resize(3);
    hat.indices = {0, 1, 2};
    hat.materials.resize(1);
    const auto& skin = figure.Wear(*Shared(hat));
    const int head = figure.GetModel()->skeleton.Find(Joint::Head);
    figure.posture[static_cast<std::size_t>(head)].position = {0, 0.5F, 0.25F};
    figure.Show();
    ASSERT_EQ(skin.Bones().size(), 1U);
    EXPECT_EQ(skin.Bones()[0].origin, figure.Place(head).origin);

    hat.bones[1].name = "Antenna";
    EXPECT_THROW(figure.Wear(*Shared(hat)), std::invalid_argument);
}

} // namespace
} // namespace Platform
