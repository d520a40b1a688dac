#pragma once

#include "platform/audio/AudioSource.h"

namespace ZUB
{

// The sound of every button. Views find it in their host's scope.
class GenericClickSFX
{
public:
    explicit GenericClickSFX(Platform::AudioSource& source) : _source(source) {}

    void Play() const
    {
        if (_source)
            _source->Play();
    }

private:
    Platform::Ref<Platform::AudioSource> _source;
};

} // namespace ZUB
