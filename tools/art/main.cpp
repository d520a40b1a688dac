// Makes the game's own sounds and pictures and puts them into content/: ./run art
#include "platform/base/File.h"
#include "tools/art/Recipes.h"
#include "tools/art/Synth.h"
#include "tools/art/Vorbis.h"

#include <cstdio>

int main()
{
    for (const auto& [name, sound] : Art::AllSounds())
    {
        const std::string file = Art::EncodeVorbis(sound);
        Platform::WriteFile("content/sounds/" + name + ".ogg", file);
        std::printf(
            "%-12s %5.2f s %4zu kB\n", name.c_str(), static_cast<double>(sound.samples.size()) / Art::k_rate,
            file.size() / 1024);
    }
}
