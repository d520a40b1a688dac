#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

class Plate;

struct StoreSectionShortcutInput
{
    SharedValue<ScreenInstance> model;
    std::string id; // the section's id
    SharedValue<bool> isSelected;
};

// A button that scrolls to its section.
class StoreSectionShortcutPresenter : public ViewBase
{
public:
    Platform::Ref<Plate> plate;
    Platform::Ref<Platform::LocalizedText> title;

    void
    Present(Propagator::NodeGroupComposer& composer, const StoreSectionShortcutInput& input, Platform::Scope& resolver);
    void SetSelected(bool isSelected);
    void ButtonClicked();

private:
    std::string _id;
};

StoreSectionShortcutPresenter& BuildStoreSectionShortcut(Platform::SceneObject& root);
inline constexpr Platform::Template<StoreSectionShortcutPresenter> k_storeSectionShortcut{
    "StoreSectionShortcut", BuildStoreSectionShortcut};

} // namespace ZUB
