#include "views/device/AdFilm.h"

#include "platform/audio/AudioSource.h"
#include "platform/drawing/Image.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Template.h"
#include "platform/text/Text.h"
#include "platform/tween/Ease.h"
#include "views/widgets/Burst.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_beat = 60.0F / 104; // seconds per beat of the music
constexpr float k_bar = 4 * k_beat;

struct Shot
{
    int fighter; // index in AdFootage::fighters
    const char* name;
    const char* line; // a key in the string table
    Color wall;
    Color rays;
    bool isMasked = false; // shows a black silhouette
};
// Each shot lasts one bar; the last one lasts until the end.
constexpr Shot k_shots[] = {
    {0, "HERON", "device.ad-heron", Palette::sky, Palette::deep},
    {1, "ANVIL", "device.ad-anvil", Palette::chili, Palette::ember},
    {2, "LANTERN", "device.ad-lantern", Palette::gold, Palette::amber},
    {3, "THORN", "device.ad-thorn", Palette::mint, Palette::pine},
    {4, "?", "device.ad-you", Palette::dusk, Palette::night, true},
    {4, "ZUB", "device.ad-end", Palette::chili, Palette::ember},
};
constexpr int k_last = static_cast<int>(std::size(k_shots)) - 1;
constexpr float k_nameTime = 0.12F;
constexpr float k_lineTime = 2 * k_beat; // seconds into the shot, when the line appears
constexpr std::array k_strokes{k_nameTime, k_lineTime};

// Inverse lerp: 0 at `from`, 1 at `to`, clamped.
float InverseLerp(float time, float from, float to) { return std::clamp((time - from) / (to - from), 0.0F, 1.0F); }

// Scale of something that slams in: starts large and settles at 1.
float Slam(float time, float start)
{
    return time < start ? 0 : 2.2F - 1.2F * Eased(Ease::OutBack, InverseLerp(time, start, start + 0.2F), 1);
}

// Strength of a jolt, which decays from 1 to 0.
float Jolt(float time, float start) { return time < start ? 0 : std::exp(-9 * (time - start)); }

} // namespace

void AdFilm::OnUpdate()
{
    if (Frames().IsPaused())
        return;
    _time += static_cast<float>(Frames().UnscaledFrameDuration());
    if (_time >= k_seconds)
        ended.TrySetResult(true);
    else
        ShowTime();
}

void AdFilm::ShowTime()
{
    const int shot = std::min(static_cast<int>(_time / k_bar), k_last);
    if (shot != _shot)
        CutTo(shot);
    const float time = _time - static_cast<float>(shot) * k_bar;
    const float side = shot % 2 == 0 ? 1.0F : -1.0F; // fighters enter from alternating sides
    const float jolt = Jolt(time, k_lineTime);

    rays->Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, side * (12 * time + 10 * jolt)}));
    wall->SetMixColor({1, 1, 1, 1 - InverseLerp(time, 0.03F, 0.12F)}); // a flash at each cut
    const float arrival = Eased(Ease::OutBack, InverseLerp(time, 0, 0.32F), 1.2F);
    const float size = 1 + 0.05F * time + 0.1F * jolt;
    fighter->Object().SetAnchoredPosition({side * 1200 * (1 - arrival), fighter->Object().AnchoredPosition().y});
    fighter->Object().SetLocalScale({side * size, size, 1});
    name->Object().SetLocalScale(Slam(time, k_nameTime));
    name->Object().SetLocalRotation(Quaternion::FromDegrees({0, 0, 5 + 3 * jolt}));
    line->Object().SetLocalScale(Slam(time, k_lineTime));

    if (_strokes < k_strokes.size() && time >= k_strokes[_strokes])
    {
        ++_strokes;
        blows->Play();
    }

    bar->SetNormalizedValue(_time / k_seconds);
    if (const int left = static_cast<int>(std::ceil(k_seconds - _time)); left != _secondsLeft)
    {
        _secondsLeft = left;
        countdown->Set("seconds", left);
        countdown->Refresh();
    }
}

void AdFilm::CutTo(int shot)
{
    const Shot& next = k_shots[shot];
    _shot = shot;
    _strokes = 0;
    wall->SetColor(next.wall);
    rays->SetColor(next.rays);
    fighter->SetSprite(footage.fighters[static_cast<std::size_t>(next.fighter)]);
    fighter->SetMixColor(next.isMasked ? Palette::ink : Color{0, 0, 0, 0});
    name->SetText(next.name);
    Localized(*line).SetReference("Core", next.line);
}

AdFilm& AddAdFilm(SceneObject& parent, AdFootage footage)
{
    const Building building;
    SceneObject& root = parent.AddChild("Ad", Fill());
    auto& film = root.Add<AdFilm>();
    film.footage = std::move(footage);

    film.wall = AddPicture(root, Fill());
    film.rays = root.AddChild("Rays", Centre(Burst::k_screen, Burst::k_screen).Up(120)).Add<Burst>();
    constexpr float k_size = 1250;
    film.fighter = AddPicture(root, {{0.5F, 0}, {0.5F, 0}, {0.5F, 0.3F}, {0, 0.29F * k_size}, {k_size, k_size}});

    const auto addWords = [&](const Place& place, const Type& type, float outline) -> Text& {
        Text& text = AddText(root, place, type);
        text.SetColor(Palette::bone);
        text.SetOutline(outline, Palette::ink);
        text.SetWraps(false);
        text.SetSmallestSize(Type::heading.size);
        return text;
    };
    film.name = addWords(At({0.5F, 1}, 900, 380).Down(240), {Type::Face::Display, 340}, 16);
    film.line = addWords(At({0.5F, 1}, 980, 150).Down(610), {Type::Face::Display, 130}, 12);

    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};
    Text& countdown = AddText(
        safe, At({0, 1}, 640, 80).Right(Space::wide).Down(Space::wide), {Type::Face::Display, 56, TextAlign::Start},
        "device.ad-reward");
    countdown.SetColor(Palette::bone);
    countdown.SetOutline(6, Palette::ink);
    film.countdown = Localized(countdown);
    film.bar = AddBar(safe, At({0, 1}, 640, 48).Right(Space::wide).Down(Space::wide + 90), Palette::gold);
    AddButton(
        safe, At({1, 1}, 300, Space::touch).Left(Space::wide).Down(Space::wide), Look::quiet, "device.close",
        Call<&AdFilm::Close>(film));

    // Outside the mixer's groups, because the game is muted during the ad.
    const auto addSound = [&](const std::shared_ptr<const AudioClip>& clip, float volume) -> AudioSource& {
        auto& source = root.AddChild("Sound").Add<AudioSource>();
        source.SetGroup(AudioGroup::None);
        source.SetClip(clip);
        source.SetVolume(volume);
        return source;
    };
    film.blows = addSound(film.footage.blow, film.footage.blowVolume);
    AudioSource& music = addSound(film.footage.music, film.footage.musicVolume);
    music.SetLoops(true);
    music.Play();
    return film;
}

} // namespace ZUB
