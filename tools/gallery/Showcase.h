#pragma once

#include "platform/scene/Component.h"
#include "propagator/NodeGroupComposer.h"
#include "views/binding/ObservableModel.h"

#include <functional>
#include <memory>

namespace Gallery
{

// What the game's own elements need on a page: content, a clock, and a player who owns a little of everything.
class Showcase : public Platform::Component
{
public:
    Showcase();
    ~Showcase() override;

    // Composes what an object shows, for as long as the object lives.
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
