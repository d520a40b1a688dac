#include "views/device/DeviceSheets.h"

#include "framework/messaging/MessageBus.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/assets/Assets.h"
#include "platform/async/CancellationToken.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/base/WaitFor.h"
#include "platform/localization/Localization.h"
#include "platform/scene/TestScene.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/Button.h"
#include "player/settings/AudioConfig.h"
#include "views/content/ViewContent.h"
#include "views/framework/ViewPriorityInterval.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace ZUB
{
namespace
{

using namespace Platform;

struct DeviceSheetsTest : TestScene
{
    DeviceSheetsTest()
    {
        jobs.RunInPlace();
        RegisterViewContent(assets);
    }

    Button* Find(const std::string& name)
    {
        for (const auto& object : scenes.Surviving().Objects())
            for (Button* const button : object->FindAllBelow<Button>())
                if (button->Object().Name() == name)
                    return button;
        return nullptr;
    }
    Task<bool> Ask(CancellationToken token = {})
    {
        auto answer = sheets.AskToPay("no such product", "0,99 €", std::move(token));
        Await("Pay");
        return answer;
    }
    Task<bool> ShowAd()
    {
        auto ad = sheets.ShowAd({});
        Await("Close");
        return ad;
    }
    void Await(const std::string& button)
    {
        WaitFor(button, [&] { return Find(button) != nullptr; }, [this] { Frame(0.001); });
    }

    AudioMixer mixer{frames, AudioMixer::Output::Pull};
    Jobs jobs;
    Assets assets{frames, jobs};
    Tweens tweens{frames};
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    Propagator::NodeGraph graph;
    MessageBus bus;
    AudioConfig audio{graph, PriorityBands::rootModels, bus, *preferences};
    DeviceSheets sheets{assets, audio};
};

TEST_F(DeviceSheetsTest, ThePlayerPaysOrNot)
{
    for (const bool pays : {true, false})
    {
        const auto answer = Ask();
        ASSERT_NE(Find("Pay"), nullptr);
        EXPECT_EQ(answer.Status(), TaskStatus::Pending);
        Find(pays ? "Pay" : "Cancel")->onClick.Raise();
        EXPECT_EQ(answer.Result(), pays);
        Frame(0.02);
        EXPECT_EQ(Find("Pay"), nullptr);
    }
}

TEST_F(DeviceSheetsTest, AnAdIsHeardThoughTheGameIsMuted_ButNotIfThePlayerMutedIt)
{
    mixer.SetParameter("MusicVolume", -80);
    mixer.SetParameter("EffectsVolume", -80);
    const auto loudest = [this] {
        const auto ad = ShowAd();
        std::vector<float> heard(9600);
        mixer.Fill(heard);
        Find("Close")->onClick.Raise();
        Frame(0.02);
        const float peak = std::ranges::max(heard);
        mixer.Fill(heard); // until it has faded out
        return peak;
    };
    EXPECT_GT(loudest(), 0.05F);
    bus.Publish(ToggleMuteMessage{VolumeType::Music});
    bus.Publish(ToggleMuteMessage{VolumeType::Effects});
    EXPECT_EQ(loudest(), 0);
}

TEST_F(DeviceSheetsTest, AnAdIsWatchedToItsEndOrClosed)
{
    const auto watched = ShowAd();
    for (int i = 0; i < 14; ++i)
        Frame(1);
    frames.SetPaused(true);
    for (int i = 0; i < 10; ++i)
        Frame(1);
    frames.SetPaused(false);
    EXPECT_EQ(watched.Status(), TaskStatus::Pending) << "it stood still with the game";
    Frame(1);
    EXPECT_TRUE(watched.Result());
    EXPECT_EQ(Find("Close"), nullptr);

    const auto closed = ShowAd();
    Find("Close")->onClick.Raise();
    EXPECT_FALSE(closed.Result());
}

TEST_F(DeviceSheetsTest, GoesWithWhoeverAsked)
{
    const CancellationSource end;
    const auto answer = Ask(end.Token());
    ASSERT_NE(Find("Pay"), nullptr);
    end.Cancel();
    EXPECT_EQ(answer.Status(), TaskStatus::Cancelled);
    Frame(0.02);
    EXPECT_EQ(Find("Pay"), nullptr);
}

} // namespace
} // namespace ZUB
