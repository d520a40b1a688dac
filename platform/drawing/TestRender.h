#pragma once

#include "platform/base/File.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Renderer.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"
#include "platform/scene/TestScene.h"
#include "platform/scene/VisibleGraphics.h"

#include <ostream>

namespace Platform
{

inline std::ostream& operator<<(std::ostream& stream, ColorBytes color)
{
    return stream << "(" << +color.r << ", " << +color.g << ", " << +color.b << ", " << +color.a << ")";
}

// A screen of 200 x 100 pixels with a canvas that fills it, for tests that look at pixels.
struct TestRender : TestScene
{
    TestRender() { SetScreenSize({200, 100}); }
    ~TestRender() override { SetScreen({}); }

    static void SetScreenSize(Vector2 size) { SetScreen({.size = size, .safeArea = {{}, size}}); }

    static Image& AddImage(SceneObject& parent, const Place& place, Color color = {1, 1, 1, 1})
    {
        auto& image = parent.AddChild("Image", place).Add<Image>();
        image.SetColor(color);
        return image;
    }

    // Draws the next frame, and checks that its partial redraw looks the same as a full one.
    const Pixels& Draw()
    {
        Frame();
        renderer.Draw(graphics);
        picture = renderer.Capture();
        if (isComparing)
        {
            renderer.RedrawAll();
            renderer.Draw(graphics);
            EXPECT_TRUE(picture.rgba == renderer.Capture().rgba) << "a part that has changed wasn't drawn again";
        }
        return picture;
    }
    // A pixel of the last picture. (0, 0) is the lower left corner.
    ColorBytes Pixel(int x, int y) const
    {
        const std::uint8_t* pixel = &picture.rgba.at(std::size_t{4} * ((picture.height - 1 - y) * picture.width + x));
        return {pixel[0], pixel[1], pixel[2], pixel[3]};
    }
    // For debugging.
    void Save(const std::string& path) const { WriteFile(path, EncodePng(picture)); }

    SceneObject& MakeCanvas()
    {
        auto& added = Object("Canvas").Add<Canvas>();
        added.SetFillsScreen(true);
        return added;
    }

    Renderer renderer;
    VisibleGraphics graphics;
    SceneObject& canvas = MakeCanvas();
    Pixels picture;
    bool isComparing = true; // whether Draw also does a full redraw; off in tests that count draw calls
};

} // namespace Platform
