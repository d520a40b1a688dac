#pragma once

#include "framework/messaging/SettingsTypes.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <span>
#include <vector>

namespace Platform
{
class Text;
}

namespace ZUB
{

// A setting's current level, and the buttons that change it.
struct QualityConfigView
{
    QualityConfigType qualityConfigType;
    Platform::Ref<Platform::Text> level;
    std::span<const char* const> levelNames; // keys in the string table; empty for the input delay, a number of frames

    // A level beyond the last name is shown as "custom".
    void SetQualityLevel(int qualityLevel) const;
};

// Two pages in one frame: the usual settings and the advanced ones.
class VideoSettingsPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::SceneObject> usualPage;
    Platform::Ref<Platform::SceneObject> advancedPage;
    std::vector<QualityConfigView> qualityConfigViews;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void HideRenderScale();
};

VideoSettingsPresenter& BuildVideoSettings(Platform::SceneObject& root);
inline constexpr Platform::Template<VideoSettingsPresenter> k_videoSettings{"Video settings", BuildVideoSettings};

} // namespace ZUB
