#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioSource.h"
#include "platform/audio/DestroyAfterPlay.h"
#include "platform/audio/Recording.h"
#include "platform/base/CountedMemory.h"
#include "platform/base/File.h"
#include "platform/base/WaitFor.h"
#include "platform/scene/TestScene.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"

#include <gmock/gmock.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <numbers>
#include <unistd.h>

namespace Platform
{
namespace
{

std::shared_ptr<const AudioClip> Tone(float frequency, float seconds, int rate = 48000)
{
    auto clip = std::make_shared<AudioClip>();
    clip->rate = rate;
    for (int i = 0; i < static_cast<int>(seconds * static_cast<float>(rate)); ++i)
        clip->samples.push_back(static_cast<std::int16_t>(
            8192 *
            std::sin(2 * std::numbers::pi_v<float> * frequency * static_cast<float>(i) / static_cast<float>(rate))));
    return clip;
}

std::string TemporaryFile() { return testing::TempDir() + "audio" + std::to_string(getpid()); }

struct Heard
{
    float loudness; // peak amplitude of a sine; 0.25 for Tone()
    float frequency;
};

struct AudioTest : testing::Test
{
    Heard Listen(float seconds = 0.1F)
    {
        std::vector<float> samples(2 * static_cast<std::size_t>(seconds * 48000));
        mixer.Fill(samples);
        float square = 0;
        int crossings = 0;
        for (std::size_t i = 0; i < samples.size(); i += 2)
        {
            EXPECT_EQ(samples[i], samples[i + 1]);
            square += samples[i] * samples[i];
            crossings += i > 0 && samples[i - 2] <= 0 && samples[i] > 0;
        }
        return {std::sqrt(4 * square / static_cast<float>(samples.size())), static_cast<float>(crossings) / seconds};
    }
    AudioSource& Source(std::shared_ptr<const AudioClip> clip)
    {
        auto& source = scenes.Active().AddObject("Source").Add<AudioSource>();
        source.SetClip(std::move(clip));
        return source;
    }

    FrameLoop frames;
    AudioMixer mixer{frames, AudioMixer::Output::Pull};
    Tweens tweens{frames};
    const SceneTemplate next{"Next", [](Scene&) {}};
    Scenes scenes{frames, {&next, 1}};
};

TEST_F(AudioTest, PlaysWithVolumePitchAndGroup)
{
    AudioSource& source = Source(Tone(500, 10, 44100));
    source.Play();
    Heard heard = Listen();
    EXPECT_NEAR(heard.loudness, 0.25, 0.01);
    EXPECT_NEAR(heard.frequency, 500, 10);

    source.SetPitch(2);
    source.SetVolume(0.5F);
    mixer.SetParameter("MusicVolume", -80); // another group, so no effect
    mixer.SetParameter("EffectsVolume", -6.0206F);
    Listen();
    heard = Listen();
    EXPECT_NEAR(heard.loudness, 0.25 / 4, 0.01);
    EXPECT_NEAR(heard.frequency, 1000, 10);
    source.SetGroup(AudioGroup::Ambience);
    Listen();
    EXPECT_NEAR(Listen().loudness, 0.25 / 4, 0.01) << "the settings have only two volumes";

    source.SetGroup(AudioGroup::Music);
    Listen();
    EXPECT_EQ(Listen().loudness, 0);
    source.SetGroup(AudioGroup::None);
    Listen();
    EXPECT_NEAR(Listen().loudness, 0.125, 0.01);
    EXPECT_THROW(mixer.SetParameter("Volume", 0), std::invalid_argument);
}

TEST_F(AudioTest, ASoundEndsOnTimeWhetherHeardOrNot)
{
    AudioSource& source = Source(Tone(500, 1));
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    frames.Step(0.4);
    source.SetPitch(0.5F); // the remaining 0.6 s of the clip now take 1.2 s
    frames.Step(1.1);
    EXPECT_TRUE(source.IsPlaying());
    frames.SetPaused(true);
    frames.Step(0.2);
    frames.SetPaused(false);
    EXPECT_FALSE(source.IsPlaying());
    // The mixer plays the clip to its end while no frame time passes: changing the source must not restart the clip.
    Listen(3);
    source.Play();
    Listen(3);
    source.SetVolume(0.3F);
    EXPECT_EQ(Listen().loudness, 0);
}

TEST_F(AudioTest, LoopsUntilStoppedWithoutCrackling)
{
    AudioSource& source = Source(Tone(500, 0.1F));
    source.SetLoops(true);
    source.Play();
    EXPECT_NEAR(Listen(1.03F).frequency, 500, 10);
    frames.Step(5);
    EXPECT_TRUE(source.IsPlaying());

    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    std::vector<float> end(2000);
    mixer.Fill(end);
    for (std::size_t i = 2; i < end.size(); i += 2)
        EXPECT_LT(std::abs(end[i] - end[i - 2]), 0.02F);
    EXPECT_EQ(Listen().loudness, 0);
}

TEST_F(AudioTest, ASoundOfItsOwnOutlivesItsSceneAndFreesItself)
{
    const Ref<AudioSource> source = PlayOnce(Tone(500, 1));
    scenes.Load("Next").Forget();
    frames.Step(0.5); // the clip only starts in this frame
    EXPECT_NEAR(Listen().loudness, 0.25, 0.01);
    frames.Step(0.9);
    EXPECT_TRUE(source);
    frames.Step(0.2);
    EXPECT_FALSE(source);
}

// Online battles go on while the window is minimised.
TEST_F(AudioTest, SoundsOfAMinimisedGameArentHeardLater)
{
    Source(Tone(500, 1)).Play();
    frames.SetPaused(true);
    for (int i = 0; i < 3; ++i)
        Source(Tone(500, 1)).Play();
    Listen(0.1F);
    EXPECT_EQ(Listen(1).loudness, 0);
    frames.SetPaused(false);
    EXPECT_EQ(Listen().loudness, 0);
}

TEST_F(AudioTest, MinimisingDoesntCrackle)
{
    Source(Tone(500, 10)).Play();
    std::vector<float> samples(10000);
    for (std::size_t i = 0; i < samples.size(); i += 2000)
    {
        frames.SetPaused(i == 4000 || i == 6000);
        mixer.Fill(std::span(samples).subspan(i, 2000));
    }
    EXPECT_EQ(samples[7000], 0);
    EXPECT_GT(std::ranges::max(std::span(samples).last(500)), 0.2F);
    for (std::size_t i = 2; i < samples.size(); i += 2)
        EXPECT_LT(std::abs(samples[i] - samples[i - 2]), 0.02F) << i;
}

TEST_F(AudioTest, ManySoundsStayInRangeAndKeepTheirShape)
{
    for (int i = 0; i < 40; ++i)
        Source(Tone(500, 1)).Play();
    std::vector<float> samples(48000);
    mixer.Fill(samples);
    EXPECT_LE(*std::ranges::max_element(samples), 1);
    // Clipping or distortion adds overtones, which are steeper than the sine.
    float steepest = 0;
    for (std::size_t i = 24000; i < samples.size(); i += 2)
        steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));
    EXPECT_NEAR(steepest, 0.89F * 2 * std::numbers::pi_v<float> * 500 / 48000, 0.002F);
}

// Neither silence nor an extreme volume may leave a wrong gain behind, or even NaN.
TEST_F(AudioTest, AfterSilence_EvenTheLoudestIsHeardAsItIs)
{
    EXPECT_EQ(Listen(1).loudness, 0);
    mixer.SetParameter("EffectsVolume", 120);
    AudioSource& source = Source(Tone(500, 0.1F));
    source.Play();
    std::vector<float> samples(48000);
    mixer.Fill(samples);
    EXPECT_NEAR(*std::ranges::max_element(samples), 0.89, 0.01);
    mixer.SetParameter("EffectsVolume", 0);
    source.Play();
    Listen(0.01F);
    EXPECT_NEAR(Listen(0.05F).loudness, 0.25, 0.01);
}

// Allocating may block on other threads and cause dropouts.
TEST_F(AudioTest, TheDevicesThreadAsksForNoMemory_AndFreesNone)
{
    std::vector<float> samples(1024);
    auto clip = Tone(500, 0.1F);
    const std::weak_ptr<const AudioClip> heard = clip;
    for (int i = 0; i < 40; ++i)
        PlayOnce(clip);
    clip = nullptr;
    frames.Step(0.01);
    frames.Step(1); // only the mixer still holds the clip
    const long allocations = t_allocations;
    for (int i = 0; i < 30; ++i)
        mixer.Fill(samples);
    EXPECT_EQ(t_allocations, allocations);
    EXPECT_FALSE(heard.expired());
    Source(Tone(500, 0.1F)).Play();
    EXPECT_TRUE(heard.expired());
}

TEST_F(AudioTest, ASoundHasAPlaceBetweenTheEars)
{
    AudioSource& source = Source(Tone(500, 1));
    source.SetPan(-0.6F);
    source.Play();
    std::vector<float> samples(9600);
    mixer.Fill(samples);
    float left = 0;
    float right = 0;
    for (std::size_t i = 0; i < samples.size(); i += 2)
    {
        left += samples[i] * samples[i];
        right += samples[i + 1] * samples[i + 1];
    }
    EXPECT_NEAR(left / right, 4, 0.01);
    EXPECT_NEAR(std::sqrt(2 * (left + right) / static_cast<float>(samples.size())), 0.25, 0.01) << "as loud as ever";
}

TEST_F(AudioTest, MusicMakesRoomForALoudBlow)
{
    AudioSource& music = Source(Tone(500, 10));
    music.SetGroup(AudioGroup::Music);
    music.SetLoops(true);
    music.Play();
    EXPECT_NEAR(Listen().loudness, 0.25, 0.01);

    auto blow = std::make_shared<AudioClip>(*Tone(1, 0.25F));
    for (std::int16_t& sample : blow->samples)
        sample = static_cast<std::int16_t>(3.9F * static_cast<float>(sample));
    Source(blow).Play();
    Listen(0.26F); // until the blow has ended and only the music plays
    EXPECT_LT(Listen(0.05F).loudness, 0.17F);
    Listen(1);
    EXPECT_NEAR(Listen().loudness, 0.25, 0.01);
}

TEST_F(AudioTest, ARecordingIsAsLongAsTheFrames)
{
    const std::string path = TemporaryFile();
    Recording recording(frames, mixer);
    Source(Tone(500, 1)).Play();
    for (int i = 0; i < 7; ++i)
        frames.Step(0.011);
    recording.Save(path);
    const std::string file = ReadFile(path);
    std::filesystem::remove(path);
    EXPECT_EQ(file.size(), 44 + 4 * std::lround(0.077 * 48000));
    EXPECT_TRUE(file.starts_with("RIFF"));
    const auto loudest = std::ranges::max(std::span(reinterpret_cast<const std::int16_t*>(file.data() + 44), 4000));
    EXPECT_NEAR(loudest, 8192, 10);
}

TEST_F(AudioTest, FadesInByATween)
{
    AudioSource& source = Source(Tone(500, 10));
    source.SetVolume(0);
    source.Play();
    Tween(source, k_volume, 1, 0.2F);
    EXPECT_EQ(Listen().loudness, 0);
    for (int i = 0; i < 3; ++i)
        frames.Step(0.1);
    Listen();
    EXPECT_NEAR(Listen().loudness, 0.25, 0.01);
}

TEST(SoundFileTest, IsReadOrSaysWhatIsWrong)
{
    const std::string file = ReadFile("content/sounds/Click.ogg");
    const auto clip = DecodeSound(file, "Click");
    EXPECT_NEAR(clip->Seconds(), 0.09, 1e-6);
    EXPECT_GT(*std::ranges::max_element(clip->samples), 10000);

    // A truncated or corrupted file may lose some of its sound, or is rejected.
    for (std::size_t i = 0; i < 300; ++i)
    {
        std::string damaged = file;
        if (i % 2)
            damaged.resize(i * file.size() / 300);
        else
            damaged[i * file.size() / 300] ^= 0x15;
        try
        {
            EXPECT_LE(DecodeSound(damaged, "Click")->Seconds(), 0.1);
        }
        catch (const std::runtime_error& error)
        {
            EXPECT_THAT(error.what(), testing::StartsWith("Click "));
        }
    }
}

// SDL's disk driver stands in for a sound server.
TEST(AudioDeviceTest, MusicIsHeardWhenTheDeviceComesLate_AndAgainAfterItWasLost)
{
    const std::string path = TemporaryFile();
    const auto useDevice = [](const char* driver, const std::string& file) {
        setenv("SDL_AUDIODRIVER", driver, 1);
        setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    };
    FrameLoop frames;
    const auto comeBack = [&frames] {
        frames.SetFocused(false);
        frames.SetFocused(true);
    };
    WriteFile(path, "");
    useDevice("none", "");
    const AudioMixer mixer(frames);
    Scenes scenes(frames, {});
    auto& music = scenes.Active().AddObject("Music").Add<AudioSource>();
    music.SetClip(Tone(500, 1));
    music.SetLoops(true);
    music.Play();

    useDevice("disk", "/dev/full"); // fails at once
    comeBack();
    useDevice("disk", path);
    WaitFor("music", [&] {
        comeBack();
        return ReadFile(path).find_first_not_of('\0') != std::string::npos;
    });
    unsetenv("SDL_AUDIODRIVER");
    unsetenv("SDL_DISKAUDIOFILE");
    std::filesystem::remove(path);
}

} // namespace
} // namespace Platform
