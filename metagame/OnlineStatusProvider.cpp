#include "metagame/OnlineStatusProvider.h"

#include "framework/screens/Screens.h"

namespace ZUB
{

int OnlineStatusProvider::GetOnlineStatus(const IObservableScreenStackModel::Screens& screenStack) const
{
    using Platform::TypeId;
    static constexpr TypeId k_playing[] = {
        TypeId::Of<PlayRandomMatchScreen>(), TypeId::Of<PlayChallengeMatchScreen>(),
        TypeId::Of<PlayAcceptedChallengeMatchScreen>(), TypeId::Of<BattleScreen>()};
    const bool isPlaying = std::ranges::any_of(screenStack, [&](const auto& screen) {
        return std::ranges::find(k_playing, screen->ControllerType()) != std::end(k_playing);
    });
    return static_cast<int>(isPlaying ? OnlineStatus::Playing : OnlineStatus::Online);
}

} // namespace ZUB
