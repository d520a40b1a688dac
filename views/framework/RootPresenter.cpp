#include "views/framework/RootPresenter.h"

#include "metagame/IPlayerData.h"
#include "platform/base/File.h"
#include "platform/container/ScopeBuilder.h"
#include "player/settings/AudioConfig.h"
#include "views/framework/GenericClickSFX.h"
#include "views/framework/SceneLoader.h"
#include "views/framework/TopModel.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void RootPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, std::vector<PresenterExtension> scenes,
    Scope& scope)
{
    const auto loader = std::make_shared<SceneLoader>(composer);
    const auto shared = scope.CreateChild("Root presenter", [&](Scope&, ScopeBuilder& builder) {
        builder.RegisterInstance(loader);
        builder.RegisterInstance(std::make_shared<GenericClickSFX>(*genericClickAudioSource));
    });
    PresentScreens(composer, screens, std::move(scenes), shared, {});

    const auto audio = TopModel<IObservableAudioConfig>(composer, screens);
    composer.SmartFunctionNode([=, click = genericClickAudioSource](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, audio); current && click)
            click->SetVolume(GetValue(subscriptions, current->FinalEffectsVolume()));
    });
}

void RootPresenter::KeepAvatars(
    NodeGroupComposer& composer, const SharedValue<Screens>& screens, const std::vector<KeepAvatar>& avatars,
    Scope& scope)
{
    const auto player = TopModel<IObservablePlayerData>(composer, screens);
    const auto address = composer.ReactiveProperty<std::string>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, player))
            address->SetValue(GetValue(subscriptions, current->ReadyPlayerMeUrl()).value_or(""));
    });
    const auto value = composer.Convert(address);
    for (const KeepAvatar keep : avatars)
        keep(composer, scope, value);
}

RootPresenter& BuildRootPresenter(SceneObject& root)
{
    auto& presenter = root.Add<RootPresenter>();
    constexpr const char* k_click = "content/sounds/Click.ogg";
    presenter.genericClickAudioSource = root.Add<AudioSource>();
    presenter.genericClickAudioSource->SetGroup(AudioGroup::None); // Present applies the effects' volume itself
    presenter.genericClickAudioSource->SetClip(DecodeSound(ReadFile(k_click), k_click));
    return presenter;
}

} // namespace ZUB
