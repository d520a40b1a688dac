#pragma once

#include <string>

namespace Art
{

struct Sound;

// Encodes an Ogg Vorbis file. The same sound always has the same bytes.
std::string EncodeVorbis(const Sound& sound);

} // namespace Art
