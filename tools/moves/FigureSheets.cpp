#include "fighters/Avatar.h"
#include "fighters/Clips.h"
#include "fighters/Fighters.h"
#include "fighters/Poses.h"
#include "fighters/Things.h"
#include "platform/base/File.h"
#include "platform/base/Random.h"
#include "tools/moves/Cast.h"
#include "tools/moves/Sheets.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

using namespace Platform;

namespace
{

Vector3 Around(float degrees, float height)
{
    const float angle = degrees * 0.0174533F;
    return {std::sin(angle), height, -std::cos(angle)};
}

} // namespace

void ShowModels(const Options& options, const std::string& folder)
{
    const Art::PoseSolver bender(ModelOf("Ember")->skeleton);
    Sheet sheet(360 * options.scale, 480 * options.scale);
    int row = 0;
    for (const auto& [name, make] : Art::AllFighters())
    {
        if (!options.Wants(name))
            continue;
        const auto model = ModelOf(name);
        Studio studio(360 * options.scale, 480 * options.scale);
        Figure& figure = studio.Add(model);
        bender.ClipOf(Art::FindPose(options.pose))->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        const Vector3 eyes = figure.Place(model->skeleton.Find(Joint::LeftBrow)).origin;
        int column = 0;
        for (const float angle : {180.0F, 130.0F, 75.0F, 15.0F})
        {
            studio.Look(Vector3{0, 1, 0} + Around(angle, 0.12F) * 4.2F, {0, 1, 0});
            sheet.Put(
                studio.Shoot(column == 0 ? name + ", " + std::to_string(model->mesh->Triangles()) : ""), column, row);
            studio.Look(eyes + Around(angle, 0.05F) * 1.7F, eyes, 26);
            sheet.Put(studio.Shoot(), column++, row + 1);
        }
        row += 2;
    }
    for (const auto& [name, thing] : Art::MakeThings())
    {
        if (!options.Wants(name))
            continue;
        const auto model = ModelOf(name);
        Studio studio(360 * options.scale, 480 * options.scale);
        studio.Add(model).Object().SetLocalPosition({0, 0.8F, 0});
        int column = 0;
        for (const float angle : {180.0F, 130.0F, 75.0F, 15.0F})
        {
            studio.Look(Vector3{0, 0.9F, 0.2F} + Around(angle, 0.5F) * 2.2F, {0, 0.9F, 0.2F});
            sheet.Put(
                studio.Shoot(column == 0 ? name + ", " + std::to_string(model->mesh->Triangles()) : ""), column, row);
            column++;
        }
        row++;
    }
    sheet.Save(folder + "/models.png");
}

void MakePortraits(const Options& options, const std::string& folder)
{
    constexpr int k_size = 256;
    for (const auto& [name, make] : Art::AllFighters())
    {
        if (!options.Wants(name))
            continue;
        Studio studio(k_size, k_size);
        studio.Plain(ZUB::Palette::gold);
        const Figure& figure = AddFighter(studio, name, Art::FindPose("Stand"));
        const Vector3 face = figure.Place(figure.GetModel()->skeleton.Find(Joint::LeftBrow)).origin;
        const Vector3 middle{0, face.y, face.z};
        studio.Look(middle + Around(158, 0.04F) * 1.7F, middle, 25);
        const std::string path = folder + "/" + name + ".png";
        WriteFile(path, EncodePng(studio.Shoot()));
        std::printf("%s\n", path.c_str());
    }
}

void ShowPoses(const Options& options, const std::string& folder)
{
    const auto model = ModelOf(options.fighter);
    const Art::PoseSolver bender(ModelOf("Ember")->skeleton);
    Studio studio(200 * options.scale, 250 * options.scale);
    Figure& figure = studio.Add(model);
    Sheet sheet(200 * options.scale, 250 * options.scale);
    int count = 0;
    for (const auto& [name, pose] : Art::AllPoses())
    {
        if (!options.Wants(name))
            continue;
        bender.ClipOf(pose)->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        int column = count % 4 * 2;
        for (const float angle : {83.0F, 20.0F})
        {
            studio.Look(Vector3{0, 1, 0.15F} + Around(angle, 0.2F) * 4.6F, {0, 1, 0.15F}, 30);
            sheet.Put(studio.Shoot(column % 2 == 0 ? std::string(name) : ""), column, count / 4);
            column++;
        }
        count++;
    }
    sheet.Save(folder + "/poses.png");
}

void ShowStrips(const Options& options, const std::string& folder)
{
    const auto clips = Art::MakeClips(Art::ReadTimings("content/battle"), ModelOf("Ember")->skeleton);
    const auto model = ModelOf(options.fighter);
    Studio studio(160 * options.scale, 200 * options.scale);
    Figure& figure = studio.Add(model);
    Sheet sheet(160 * options.scale, 200 * options.scale);
    constexpr int k_columns = 16;
    const auto wanted =
        std::ranges::count_if(clips, [&](const Art::NamedClip& clip) { return options.Wants(clip.name); });
    int row = 0;
    for (const auto& [name, clip, isLooping, isVariant] : clips)
    {
        if (!options.Wants(name))
            continue;
        // If only one clip is wanted, it's shown tick by tick.
        const int ticks = static_cast<int>(clip->Moments());
        const int step = wanted == 1 ? 1 : std::max(2, ticks / k_columns);
        const int count = wanted == 1 ? ticks : std::min((ticks + step - 1) / step, k_columns);
        for (int i = 0; i < count; i++)
        {
            clip->Sample(model->skeleton, static_cast<float>(i * step) / 60, figure.posture);
            figure.Show();
            studio.Look(Vector3{0, 1, 0.1F} + Around(65, 0.2F) * 4.8F, {0, 1, 0.1F}, 30);
            sheet.Put(
                studio.Shoot((i == 0 ? name + " " : "") + std::to_string(i * step)), i % k_columns,
                row + i / k_columns);
        }
        row += (count + k_columns - 1) / k_columns;
    }
    sheet.Save(folder + "/strip.png");
}

void ShowAvatars(const Options& options, const std::string& folder)
{
    const auto pose = Art::PoseSolver(ModelOf("Ember")->skeleton).ClipOf(Art::FindPose(options.pose));
    const std::array k_colors{ZUB::Palette::chili, ZUB::Palette::gold, ZUB::Palette::mint, ZUB::Palette::deep,
                              ZUB::Palette::bone,  ZUB::Palette::dusk, ZUB::Palette::pine, ZUB::Palette::Hex(0x8C4A22)};
    const std::array k_skins{
        ZUB::Palette::Hex(0xFFD9B5), ZUB::Palette::Hex(0xE6B189), ZUB::Palette::Hex(0xC98350),
        ZUB::Palette::Hex(0x96593A), ZUB::Palette::Hex(0x6B3F2A)};
    Sheet sheet(240, 340);
    Art::Tailor tailor;
    Random random(5);
    const auto oneOf = [&](const auto& list) {
        return list[static_cast<std::size_t>(random.Range(0, static_cast<int>(std::size(list))))];
    };
    for (int i = 0; i < 12; i++)
    {
        Art::AvatarLook look{i % 2 == 1};
        for (const Art::AvatarPiece& piece : Art::AllAvatarPieces())
        {
            const bool isUsual =
                piece.kind == "HairStyle" || piece.kind == "Top" || piece.kind == "Bottom" || piece.kind == "BodyShape";
            const bool isFirst = !look.pieces.contains(std::string(piece.kind));
            if ((piece.kind != "BeardStyle" || !look.isFeminine) &&
                random.Range(0, isUsual ? (isFirst ? 2 : 3) : 5) == 0)
                look.pieces[std::string(piece.kind)] = piece.name;
        }
        for (const char* material : {"Hair", "Top", "Bottom", "Shoes", "Headwear", "Iris"})
            look.colors[material] = oneOf(k_colors);
        look.colors["Skin"] = oneOf(k_skins);
        look.colors["Brow"] = look.colors["Beard"] = look.colors["Hair"];
        const auto model = FigureModel::FromGlb(WriteGlb(tailor.Make(look)), "avatar");
        Studio studio(240, 340);
        Figure& figure = studio.Add(model);
        pose->Sample(model->skeleton, 0, figure.posture);
        figure.Show();
        studio.Look(Vector3{0, 1, 0} + Around(165, 0.1F) * 4.1F, {0, 1, 0});
        sheet.Put(studio.Shoot(), i % 6, i / 6);
    }
    sheet.Save(folder + "/avatars.png");
}
