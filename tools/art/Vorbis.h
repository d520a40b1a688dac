#pragma once

#include <string>

namespace Art
{

struct Sound;

// As an Ogg Vorbis file. The same bytes for the same sound.
std::string EncodeVorbis(const Sound& sound);

} // namespace Art
