#pragma once

#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"
#include "views/binding/ObservableModel.h"

#include <functional>
#include <memory>

namespace Gallery
{

// Provides what the game's UI elements need on a gallery page: content, a clock, and a player who owns some items.
class Showcase : public Platform::Component
{
public:
    Showcase();
    ~Showcase() override;

    // Creates the nodes that update an object's views. They are disposed when the object is destroyed.
    using Compose = std::function<void(Propagator::NodeGroupComposer& composer)>;
    void Show(Platform::SceneObject& object, const Compose& compose);

    const std::shared_ptr<Platform::Scope>& Views() const;
    const std::shared_ptr<ZUB::ScreenInstanceValue>& Screen() const;

    // True while content is loading. Screenshots of pages are taken afterwards.
    bool IsLoading() const;

protected:
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

// The Showcase of the booklet that contains the object.
Showcase& ShowcaseOf(Platform::SceneObject& object);

} // namespace Gallery
