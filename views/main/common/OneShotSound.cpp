#include "views/main/common/OneShotSound.h"

#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"

namespace ZUB
{

using namespace Platform;

namespace
{

// Destroys its object when the sound has ended.
class OneShotSound final : public Component
{
public:
    Ref<AudioSource> source;

protected:
    void OnUpdate() override
    {
        if (!source->IsPlaying())
            Destroy(Object());
    }
};

} // namespace

void PlayOnce(const std::shared_ptr<const AudioClip>& clip)
{
    if (!clip)
        return;
    const Template<AudioSource> sound("Sound", [&](SceneObject& root) -> AudioSource& {
        auto& source = root.Add<AudioSource>();
        source.SetClip(clip);
        root.Add<OneShotSound>().source = source;
        return source;
    });
    Instantiate(sound).Play();
}

} // namespace ZUB
