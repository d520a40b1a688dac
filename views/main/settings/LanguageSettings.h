#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <string>
#include <string_view>
#include <vector>

namespace ZUB
{

class LanguageSettingsPresenter : public ScreenPresenter
{
public:
    struct LanguageView
    {
        std::string localeCode;
        Platform::Ref<Platform::SceneObject> selectedRoot;
    };
    std::vector<LanguageView> languageViews;

    void SetSelectedLocale(std::string_view localeCode);

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

LanguageSettingsPresenter& BuildLanguageSettings(Platform::SceneObject& root);
inline constexpr Platform::Template<LanguageSettingsPresenter> k_languageSettings{
    "Language settings", BuildLanguageSettings};

} // namespace ZUB
