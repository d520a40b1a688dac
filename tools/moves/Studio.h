#pragma once

#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/stage/Figure.h"
#include "platform/stage/Stage.h"
#include "platform/text/Text.h"

#include <string>

// Adds a light and a floor of one-metre tiles. Returns the floor.
Platform::SceneObject& AddPlainStage(Platform::Scene& scene);
// Adds a label in the upper left corner.
Platform::Text& AddLabel(Platform::Scene& scene, float width);

// Takes pictures of figures on a plain floor, without a window.
class Studio
{
public:
    Studio(int width, int height);

    Platform::Figure& Add(std::shared_ptr<const Platform::FigureModel> model);

    // Replaces the floor and the background by a colour.
    void Plain(const Platform::Color& color);
    // Moves the camera to a position, and points it at another.
    void Look(Platform::Vector3 from, Platform::Vector3 at, float fieldOfView = 32);
    // Where a place is in the picture, in pixels from its lower left corner.
    Platform::Vector2 ToPicture(Platform::Vector3 place) const;
    Platform::Pixels Shoot(const std::string& label = "");
    // Takes a picture with a transparent background.
    Platform::Pixels CutOut();

private:
    Platform::Vector2 _size;
    Platform::FrameLoop _frames;
    Platform::Scenes _scenes{_frames};
    Platform::Renderer _renderer;
    Platform::VisibleGraphics _graphics;
    Platform::Ref<Platform::SceneObject> _floor;
    Platform::Camera* _camera = nullptr;
    Platform::Text* _label = nullptr;
};

// Pictures in a grid, which grows downwards.
class Sheet
{
public:
    Sheet(int width, int height) : _width(width), _height(height) {}

    void Put(const Platform::Pixels& picture, int column, int row);
    void Save(const std::string& path) const;

private:
    int _width; // a cell's width
    int _height;
    Platform::Pixels _pixels;
};
