#include "battle/runtime/AISettings.h"
#include "framework/messaging/MessageBus.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/BattleHUDConfig.h"
#include "player/settings/DebugBattleSettings.h"
#include "player/settings/DemoConnectionSettings.h"
#include "player/settings/LocalizationConfig.h"
#include "player/settings/QualityConfig.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

constexpr Propagator::PriorityInterval k_interval(0, 1000);

struct Device final : IGraphicsDevice
{
    int MemoryMegabytes() const override { return memory; }
    void SetSamples(int count) override { samples = count; }
    void SetRenderScale(float factor) override { scale = factor; }
    void SetShadows(const Shadows& value) override { shadows = value; }

    int memory = 0;
    int samples = 0;
    float scale = 0;
    Shadows shadows{};
};

class SettingsTest : public testing::Test
{
protected:
    std::shared_ptr<AudioConfig> MakeAudio()
    {
        return std::make_shared<AudioConfig>(graph, k_interval, bus, *preferences);
    }
    std::shared_ptr<QualityConfig> MakeQuality()
    {
        return std::make_shared<QualityConfig>(graph, k_interval, bus, *preferences, frames, device);
    }
    // The quality keys that are stored, with their values.
    std::string Stored() const
    {
        std::string text;
        for (const char* key :
             {"FPSTargetQualityLevel", "InputDelayFrames", "GraphicsQualityLevel", "AntiAliasingQualityLevel",
              "RenderScaleQualityLevel", "ShadowsQualityLevel", "AvatarQualityLevel", "AvatarFaceQualityLevel",
              "EnvironmentQualityLevel", "EnvironmentEffectsQualityLevel"})
            if (preferences->Has(key))
                text += std::string(key) + "=" + std::to_string(preferences->GetInt(key)) + " ";
        return text;
    }
    void Increase(QualityConfigType type) { bus.Publish(IncreaseQualityConfigMessage{type}); }
    void Decrease(QualityConfigType type) { bus.Publish(DecreaseQualityConfigMessage{type}); }

    Propagator::NodeGraph graph;
    MessageBus bus;
    std::unique_ptr<Platform::IPreferences> preferences = Platform::OpenPreferences("");
    Platform::FrameLoop frames;
    Device device;
};

template <typename T>
T Now(const SharedValue<T>& value)
{
    return value->GetSilently();
}

TEST_F(SettingsTest, VolumesAreHeardUnlessSomethingMutesThem)
{
    preferences->SetInt("IsEffectsMuted", 2); // only 1 means muted
    const auto audio = MakeAudio();
    EXPECT_EQ(Now(audio->MusicVolume()), 60);
    EXPECT_FLOAT_EQ(Now(audio->FinalMusicVolume()), 0.6F);
    EXPECT_FLOAT_EQ(Now(audio->FinalEffectsVolume()), 1);

    auto first = audio->RequestTemporaryMute();
    auto second = audio->RequestTemporaryMute();
    bus.Publish(ToggleMuteMessage{VolumeType::Effects});
    bus.Publish(SetVolumeMessage{VolumeType::Music, 80});
    first.Dispose();
    first.Dispose();
    EXPECT_EQ(Now(audio->FinalMusicVolume()), 0) << "the second request still stands";
    second.Dispose();
    EXPECT_FLOAT_EQ(Now(audio->FinalMusicVolume()), 0.8F);
    EXPECT_EQ(Now(audio->FinalEffectsVolume()), 0) << "muted by the player meanwhile";

    audio->Dispose();
    const auto next = MakeAudio();
    EXPECT_EQ(Now(next->MusicVolume()), 80);
    EXPECT_TRUE(Now(next->IsEffectsMuted()));
}

TEST_F(SettingsTest, AMuteMayOutliveTheGamesEnd)
{
    auto audio = MakeAudio();
    auto mute = audio->RequestTemporaryMute();
    audio.reset();
    mute.Dispose();
}

TEST_F(SettingsTest, TheDefaultQualityFollowsTheMemory)
{
    using enum GraphicsQualityLevel;
    for (const auto& [memory, level] :
         {std::pair(-1, Medium), {0, Medium}, {1023, VeryLow}, {1024, Low}, {2047, Low}, {2048, Medium}, {4096, High}})
    {
        device.memory = memory;
        EXPECT_EQ(Now(MakeQuality()->GraphicsQualityLevel()), level) << memory;
    }
    EXPECT_EQ(Stored(), "");
}

TEST_F(SettingsTest, OnlyWhatDiffersFromThePresetIsStored)
{
    using enum QualityConfigType;
    const auto quality = MakeQuality();
    EXPECT_EQ(device.samples, 4);
    EXPECT_EQ(device.scale, 0.75F);
    EXPECT_EQ(device.shadows, (IGraphicsDevice::Shadows{true, false, 4096, 1}));

    Increase(ShadowsQuality);
    EXPECT_EQ(Now(quality->GraphicsQualityLevel()), GraphicsQualityLevel::Custom);
    EXPECT_EQ(Stored(), "ShadowsQualityLevel=3 ");
    EXPECT_TRUE(device.shadows.areSoft);

    // Once the other features have High's levels, too, that preset is chosen.
    Increase(AntiAliasingQuality);
    Increase(RenderScaleQuality);
    Increase(AvatarQuality);
    EXPECT_EQ(Now(quality->GraphicsQualityLevel()), GraphicsQualityLevel::High);
    EXPECT_EQ(Stored(), "GraphicsQualityLevel=3 ");

    Decrease(AvatarFaceQuality);
    EXPECT_EQ(Stored(), "GraphicsQualityLevel=3 AvatarFaceQualityLevel=0 ");
    Decrease(GraphicsQuality);
    EXPECT_EQ(Now(quality->GraphicsQualityLevel()), GraphicsQualityLevel::Medium)
        << "a step from High, not from Custom";
    EXPECT_EQ(Stored(), "");
}

TEST_F(SettingsTest, TwoCopiesOfTheGameKeepEachOthersQuality)
{
    const auto first = MakeQuality();
    const auto second = MakeQuality();
    first->SetQualityConfig(QualityConfigType::ShadowsQuality, 0);
    second->SetQualityConfig(QualityConfigType::InputDelayFrames, 1);
    EXPECT_EQ(Stored(), "InputDelayFrames=1 ShadowsQualityLevel=0 ");
}

TEST_F(SettingsTest, QualityStaysWithinItsRange)
{
    using enum QualityConfigType;
    preferences->SetInt("AntiAliasingQualityLevel", 40);
    preferences->SetInt("InputDelayFrames", -3);
    const auto quality = MakeQuality();
    EXPECT_EQ(device.samples, 8);
    EXPECT_EQ(quality->GetInputDelayFrames(), 0);

    for (int i = 0; i < 9; i++)
        Increase(InputDelayFrames);
    EXPECT_EQ(quality->GetInputDelayFrames(), 6);
    bus.Publish(SetQualityConfigMessage{FPSTargetQuality, -1});
    EXPECT_EQ(frames.TargetFrameRate(), 30);
    bus.Publish(SetQualityConfigMessage{EnvironmentQuality, 0});
    EXPECT_FALSE(Now(quality->EnvironmentQualityLevel()));
    bus.Publish(SetQualityConfigMessage{EnvironmentQuality, -1});
    EXPECT_TRUE(Now(quality->EnvironmentQualityLevel()));
    EXPECT_THROW(Increase(static_cast<QualityConfigType>(99)), std::out_of_range);
}

TEST_F(SettingsTest, LanguagesGoRound)
{
    Platform::Localization localization(*preferences);
    LocalizationConfig config(graph, k_interval, bus, localization);
    const auto& locales = *localization.Locales();
    ASSERT_GE(locales.size(), 2U);

    localization.Select(locales.front());
    bus.Publish(PreviousLocaleMessage{});
    EXPECT_EQ(Now(config.CurrentLocale()), locales.back());
    bus.Publish(NextLocaleMessage{});
    EXPECT_EQ(Now(config.CurrentLocale()), locales.front());
    config.SetLocale("tlh");
    EXPECT_EQ(config.GetCurrentLocale(), locales.front());
    config.SetLocale("de");
    EXPECT_EQ(Now(config.CurrentLocale())->code, "de");
}

TEST_F(SettingsTest, TheGuardButtonIsRememberedOnceItIsOff)
{
    const BattleHUDConfig config(graph, k_interval, bus, *preferences);
    EXPECT_TRUE(config.GetGuardButtonEnabled());
    bus.Publish(DecreaseBattleHUDConfigMessage{});
    EXPECT_FALSE(BattleHUDConfig(graph, k_interval, bus, *preferences).GetGuardButtonEnabled());
    bus.Publish(SetBattleHUDConfigMessage{BattleHUDConfigType::GuardButtonEnabled, 5});
    EXPECT_TRUE(Now(config.GuardButtonEnabled()));
    EXPECT_FALSE(preferences->Has("GuardButtonEnabled"));
}

TEST_F(SettingsTest, DebugOptionsAreAppliedAgainAtTheNextStart)
{
    preferences->SetInt("DebugChosenHealthIndex", 7);
    DebugBattleSettingsState battle;
    AISettings ai;
    DebugOptions options(*preferences, &battle, &ai);
    EXPECT_EQ(battle.BattleInitialSettings()->Health(), 30000);

    options.Choose(DebugOption::AIInputFrequency, 4);
    EXPECT_EQ(ai.overrideTicksPerInput, 1);
    EXPECT_EQ(DebugOptions(*preferences, nullptr, nullptr).Chosen(DebugOption::AIInputFrequency), 4);
}

TEST_F(SettingsTest, ADemoPlayerIsMadeOnce)
{
    preferences->SetInt("DemoServerPort", 70000);
    auto settings = DemoConnectionSettings::FromPreferences(*preferences);
    EXPECT_EQ(settings.port, 9000);
    EXPECT_EQ(DemoConnectionSettings::FromPreferences(*preferences).playerId, settings.playerId);

    settings.disableReadyPlayerMe = true;
    settings.SaveToPreferences(*preferences);
    EXPECT_TRUE(DemoConnectionSettings::FromPreferences(*preferences).disableReadyPlayerMe);
}

} // namespace
} // namespace ZUB
