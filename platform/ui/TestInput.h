#pragma once

#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Screen.h"
#include "platform/scene/TestScene.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/LayoutPass.h"
#include "platform/ui/Pointers.h"
#include "platform/window/InputEvent.h"

namespace Platform
{

// A screen of 1080 x 1920 pixels and simulated fingers, for tests of input.
struct TestInput : TestScene
{
    TestInput() { canvas.Add<Canvas>().SetFillsScreen(true); }
    ~TestInput() override { SetScreen({}); }

    // Adds a touchable rectangle. The position is that of its lower left corner, relative to the parent's.
    SceneObject& AddArea(std::string name, Vector2 position, Vector2 size, SceneObject* parent = nullptr)
    {
        SceneObject& object = (parent ? *parent : canvas).AddChild(std::move(name));
        At({0, 0}, size.x, size.y).Right(position.x).Up(position.y).Apply(object);
        object.Add<Image>();
        return object;
    }

    void Send(InputEvent::Kind kind, Vector2 position, int pointer)
    {
        pointers.Handle({.kind = kind, .pointer = pointer, .position = position});
    }
    void Down(Vector2 position, int pointer = 0) { Send(InputEvent::Kind::PointerDown, position, pointer); }
    void Move(Vector2 position, int pointer = 0) { Send(InputEvent::Kind::PointerMoved, position, pointer); }
    void Up(Vector2 position, int pointer = 0) { Send(InputEvent::Kind::PointerUp, position, pointer); }
    void Lose(Vector2 position, int pointer = 0) { Send(InputEvent::Kind::PointerLost, position, pointer); }
    void Tap(Vector2 position)
    {
        Down(position);
        Up(position);
    }

    Tweens tweens{frames};
    SceneObject& canvas = Object("Canvas");
    VisibleGraphics graphics;
    Pointers pointers{graphics};
    DisposableHandle layout = frames.On(FrameEvent::Layout, [] { ArrangeLayouts(); });
};

} // namespace Platform
