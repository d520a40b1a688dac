#pragma once

#include "platform/audio/AudioSource.h"

namespace ZUB
{

// Plays the click sound that all buttons share. Views resolve it from the scope of the view around them.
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
