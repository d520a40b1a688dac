// Makes the game's own sounds and pictures and puts them into content/: ./run art
#include "fighters/Files.h"
#include "platform/base/File.h"
#include "platform/commands/Program.h"
#include "tools/art/Painting.h"
#include "tools/art/Recipes.h"
#include "tools/art/Synth.h"
#include "tools/art/Vorbis.h"

#include <CLI/CLI.hpp>
#include <cstdio>

namespace
{

void Save(const std::string& path, const std::string& file)
{
    Platform::WriteFile("content/" + path, file);
    std::printf("%-36s %4zu kB\n", path.c_str(), file.size() / 1024);
}

} // namespace

int main(int argc, char** argv)
{
    CLI::App app(
        "Makes the game's own sounds and pictures, and puts them into content/ in the place of the old ones.",
        "./run art");
    return Platform::RunProgram(app, argc, argv, [] {
        Art::MakeFigureFiles(Save);
        for (const auto& [name, sound] : Art::AllSounds())
            Save("sounds/" + name + ".ogg", Art::EncodeVorbis(sound));
        for (const auto& [name, painting] : Art::AllIcons())
            Save("textures/" + name + ".png", Platform::EncodePng(painting.Finish()));
        for (const auto& [name, painting] : Art::AllGoods())
            Save("textures/goods/" + name + ".png", Platform::EncodePng(painting.Finish()));
        for (const auto& [name, painting] : Art::AllWardrobeIcons())
            Save("textures/wardrobe/" + name + ".png", Platform::EncodePng(painting.Finish()));
    });
}
