#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

#include <array>

namespace Platform
{
class Image;
class ScrollView;
class Text;
} // namespace Platform

namespace ZUB
{

class Plate;

// One player's row.
class LeaderboardItemPresenter : public Platform::Component
{
public:
    Platform::Ref<Plate> background;
    Platform::Ref<Plate> position; // a medal for the first three
    Platform::Ref<Platform::Image> avatarRenderImage;
    std::array<Platform::Ref<Platform::Text>, 2> texts; // name and trophies, in the background's text colour

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model,
        const SharedValue<std::string>& playerId, Platform::Scope& resolver);

private:
    void ApplyRankStyle(int rank, bool isLocalPlayer);
};

LeaderboardItemPresenter& BuildLeaderboardItem(Platform::SceneObject& root);
inline constexpr Platform::Template<LeaderboardItemPresenter> k_leaderboardItem{
    "LeaderboardItem", BuildLeaderboardItem};

// The best players, and the local player's row pinned below them while it isn't visible in the list.
class LeaderboardPresenter : public ScreenPresenter
{
public:
    Platform::Ref<Platform::ScrollView> scrollView;
    Platform::Ref<Platform::SceneObject> localPlayerSlot;
    Platform::Ref<Platform::SceneObject> discordButton;
    Platform::Ref<Platform::SceneObject> discordCampaignButton; // shown until its reward is claimed

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentList(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
};

LeaderboardPresenter& BuildLeaderboard(Platform::SceneObject& root);
inline constexpr Platform::Template<LeaderboardPresenter> k_leaderboard{"Leaderboard", BuildLeaderboard};

// The last row that can be seen, counted from 0.
int LastVisibleRow(float viewHeight, float scrolled);
// Whether the local player's row is pinned below the list. `rank` counts from 1, and is 0 if unknown.
bool ShowsPinnedRow(int rank, int rowCount, int lastVisibleRow);

} // namespace ZUB
