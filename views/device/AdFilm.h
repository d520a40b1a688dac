#pragma once

#include "platform/async/CompletionSource.h"
#include "platform/scene/Component.h"

#include <array>
#include <memory>

namespace Platform
{
class AudioSource;
class Image;
class LocalizedText;
class Text;
struct AudioClip;
struct Sprite;
} // namespace Platform

namespace ZUB
{

class Burst;
class UIFilledBar;

// The pictures and sounds that the ad is made of.
struct AdFootage
{
    std::array<std::shared_ptr<const Platform::Sprite>, 5> fighters; // the portraits of the battle's loading screen
    std::shared_ptr<const Platform::AudioClip> music;
    std::shared_ptr<const Platform::AudioClip> blow;
    float musicVolume = 1;
    float blowVolume = 1;
};

// An ad of fifteen seconds, in which the game's fighters introduce themselves, cut to the beat. All of its animation
// follows one clock, which stops while the game is paused.
class AdFilm : public Platform::Component
{
public:
    static constexpr float k_seconds = 15;

    AdFootage footage;
    Platform::CompletionSource<bool> ended; // true if the player watched the ad to its end

    Platform::Ref<Platform::Image> wall;
    Platform::Ref<Burst> rays;
    Platform::Ref<Platform::Image> fighter;
    Platform::Ref<Platform::Text> name;
    Platform::Ref<Platform::Text> line;
    Platform::Ref<Platform::LocalizedText> countdown;
    Platform::Ref<UIFilledBar> bar;
    Platform::Ref<Platform::AudioSource> blows;

    void Close() { ended.TrySetResult(false); }

protected:
    void OnCreate() override { ShowTime(); }
    void OnUpdate() override;

private:
    void ShowTime();
    void CutTo(int shot);

    float _time = 0;
    int _shot = -1;
    std::size_t _strokes = 0; // number of sounds played in this shot
    int _secondsLeft = -1;
};

AdFilm& AddAdFilm(Platform::SceneObject& parent, AdFootage footage);

} // namespace ZUB
