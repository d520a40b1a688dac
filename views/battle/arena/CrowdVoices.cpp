#include "views/battle/arena/CrowdVoices.h"

#include "platform/frame/FrameLoop.h"
#include "platform/scene/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace ZUB
{
namespace
{

enum : std::size_t
{
    Murmur,
    Cheers,
    Applause,
    Ooh,
    OohOther,
    Gasp,
    Roar,
    Count
};
constexpr std::array<const char*, Count> k_clips{"CrowdMurmur",   "CrowdCheers", "CrowdApplause", "CrowdOoh",
                                                 "CrowdOohOther", "CrowdGasp",   "CrowdRoar"};
static_assert(std::tuple_size<decltype(CrowdVoices::sounds)>() == Count);

// Keeps a loop playing at this volume.
void Hold(const Platform::Ref<Platform::AudioSource>& source, float volume)
{
    if (!source)
        return;
    constexpr float k_same = 0.004F;
    if (std::abs(source->Volume() - volume) > k_same)
        source->SetVolume(volume);
    if (!source->IsPlaying())
        source->Play();
}

} // namespace

void CrowdVoices::Follow(float tick, const Accent& accent)
{
    _heat = accent.crowdExcitement.heat;
    _isOver = accent.kind == Accent::Kind::KO;
    Cry(tick, accent.crowdExcitement);
}

// Runs in real time, because the simulation stops while the result is shown. The crowd gets loud faster than it falls
// silent.
void CrowdVoices::OnUpdate()
{
    const auto passed = static_cast<float>(Frames().FrameDuration());
    const auto approach = [passed](float& value, float wanted, float seconds) {
        value += (wanted - value) * std::min(passed / seconds, 1.0F);
    };
    constexpr float k_shouting = 3; // seconds of shouting after the end; the applause starts halfway
    constexpr float k_tired = 15;
    _sinceEnd = _isOver ? _sinceEnd + passed : 0;
    const float heat = _sinceEnd > k_shouting ? 0.1F : _heat;
    approach(_loudness, heat, heat > _loudness ? 0.25F : 0.7F);
    approach(_applause, _sinceEnd > k_shouting / 2 ? std::max(1 - _sinceEnd / k_tired, 0.0F) : 0, 0.7F);

    const float size = isSmall ? 0.35F : 1;
    Hold(sounds[Murmur].source, size * (0.42F + 0.25F * _loudness));
    Hold(sounds[Cheers].source, size * 0.5F * _loudness * _loudness);
    Hold(sounds[Applause].source, size * 0.5F * _applause);
}

void CrowdVoices::Cry(float tick, const CrowdExcitement& crowdExcitement)
{
    const float since = tick - static_cast<float>(crowdExcitement.cryTick);
    if (since < CrowdExcitement::k_reactionTicks || crowdExcitement.cryTick == _criedAt)
        return;
    _criedAt = crowdExcitement.cryTick;
    if (crowdExcitement.cry == CrowdExcitement::Cry::None) // no cry yet in a new battle
        return;
    const std::size_t voice = crowdExcitement.cry == CrowdExcitement::Cry::Roar   ? Roar
                              : crowdExcitement.cry == CrowdExcitement::Cry::Gasp ? Gasp
                              : crowdExcitement.cryTick % 2 == 0                  ? Ooh
                                                                                  : OohOther;
    if (const auto& source = sounds[voice].source)
    {
        source->SetVolume(isSmall ? 0.25F : 0.8F);
        source->Play();
    }
}

CrowdVoices& AddCrowdVoices(Platform::SceneObject& people, bool isSmall)
{
    auto& crowd = people.Add<CrowdVoices>();
    crowd.isSmall = isSmall;
    for (std::size_t i = 0; i < Count; ++i)
    {
        auto& source = people.AddChild(k_clips[i]).Add<Platform::AudioSource>();
        source.SetGroup(Platform::AudioGroup::Ambience);
        source.SetLoops(i <= Applause);
        crowd.sounds[i] = {k_clips[i], source};
    }
    return crowd;
}

} // namespace ZUB
