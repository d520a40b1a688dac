#pragma once

#include "platform/scene/Template.h"
#include "propagator/SharedValue.h"
#include "views/content/InfoEntry.h"
#include "views/framework/ScreenTransition.h"
#include "views/framework/ViewBase.h"

namespace Platform
{
class LocalizedText;
class Text;
} // namespace Platform

namespace ZUB
{

// Which values a list shows: those at `level` or, while `progress` is below 1, a mix with those at `startingLevel`.
struct InfoInput
{
    SharedValue<bool> canRise;
    SharedValue<int> level;
    SharedValue<int> startingLevel;
    SharedValue<float> progress;
};

// A line about a card, such as its damage: the current value, and what the next level adds.
class InfoEntryPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::LocalizedText> name;
    Platform::Ref<Platform::Text> entryValue;
    Platform::Ref<Platform::Text> entryUpgrade;
    Platform::Ref<Platform::SceneObject> upgradeArea;

    void Present(Propagator::NodeGroupComposer& composer, const InfoEntry& entry, const InfoInput& input);
};

// The lines that one of the tabs shows.
class InfoPresenter : public Platform::Component
{
public:
    static constexpr float k_entryHeight = 100;

    // Slides in, and out again once shouldDispose is true. The returned value turns true when the list has left.
    SharedValue<bool> Present(
        Propagator::NodeGroupComposer& composer, std::span<const InfoEntry> entries, const InfoInput& input,
        const SharedValue<bool>& shouldDispose, const SharedValue<ViewTransition>& transition);
};

InfoPresenter& BuildInfo(Platform::SceneObject& root);
inline constexpr Platform::Template<InfoPresenter> k_info{"Info", BuildInfo};

} // namespace ZUB
