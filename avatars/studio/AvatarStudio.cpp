#include "avatars/studio/AvatarStudio.h"

#include "avatars/studio/FigurePicture.h"
#include "fighters/Avatar.h"
#include "fighters/Poses.h"
#include "fighters/PoseSolver.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr std::string_view k_color = "Color";

std::string Capital(std::string name)
{
    name[0] = static_cast<char>(name[0] - 'a' + 'A');
    return name;
}
std::string Small(std::string name)
{
    name[0] = static_cast<char>(name[0] - 'A' + 'a');
    return name;
}

Color ColorOf(const std::string& text) // "#8d5524"
{
    unsigned value = 0;
    std::from_chars(text.data() + 1, text.data() + text.size(), value, 16);
    const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
    return {part(16), part(8), part(0), 1};
}

// A pose, and a camera that frames the head and the hands.
struct Portrait
{
    std::string_view pose;
    float angle;   // degrees around the figure; 180 is in front
    Vector2 aside; // metres from the face to the picture's centre
    float distance;
    float fieldOfView;
};
constexpr Portrait k_calm{"Stand", 158, {}, 1.7F, 25};
constexpr Portrait k_power{"~CrossWind", 195, {0.06F, -0.2F}, 1.75F, 34};
constexpr Portrait k_proud{"StandProud", 165, {0, -0.12F}, 1.75F, 32};
constexpr Portrait k_cheer{"Cheer", 192, {0, 0.08F}, 1.9F, 40};

const Portrait& PortraitOf(const std::string& pose)
{
    return pose == "power-stance" ? k_power : pose == "standing" ? k_proud : pose == "thumbs-up" ? k_cheer : k_calm;
}

void Express(Art::Pose::Face& face, const std::string& expression)
{
    if (expression == "happy")
        face = {.mouth = 0.3F, .smile = 1.3F, .joy = 1, .eyes = 0.9F, .anger = 0};
    else if (expression == "lol")
        face = {.mouth = 1.5F, .smile = 1.3F, .joy = 1, .eyes = 0.01F, .anger = 0};
    else if (expression == "sad")
        face = {.mouth = 0.1F, .smile = 0.8F, .joy = -1, .eyes = 0.6F, .anger = -1};
    else if (expression == "scared")
        face = {.mouth = 1.1F, .smile = 0.6F, .joy = -0.5F, .eyes = 1.2F, .anger = -1};
    else if (expression == "rage")
        face = {.mouth = 0.6F, .smile = 1.1F, .joy = -0.5F, .eyes = 0.85F, .anger = 1.6F};
}

// The median colour of a rectangle in the photo. The rectangle's edges are given in percent. Highlights and shadows
// don't affect a median.
Color MedianColor(const Pixels& photo, int left, int top, int right, int bottom)
{
    std::array<std::vector<std::uint8_t>, 3> channels;
    constexpr int k_steps = 24;
    for (int i = 0; i < k_steps * k_steps; i++)
    {
        const int x = photo.width * (left * k_steps + (right - left) * (i % k_steps)) / (100 * k_steps);
        const int y = photo.height * (top * k_steps + (bottom - top) * (i / k_steps)) / (100 * k_steps);
        for (std::size_t channel = 0; channel < 3; channel++)
            channels[channel].push_back(photo.rgba[(static_cast<std::size_t>(y) * photo.width + x) * 4 + channel]);
    }
    std::array<float, 3> middle{};
    for (std::size_t channel = 0; channel < 3; channel++)
    {
        std::ranges::nth_element(channels[channel], channels[channel].begin() + k_steps * k_steps / 2);
        middle[channel] = static_cast<float>(channels[channel][k_steps * k_steps / 2]) / 255;
    }
    return {middle[0], middle[1], middle[2], 1};
}

std::string Nearest(const std::vector<std::string>& colors, const Color& wanted)
{
    const auto distance = [&](const std::string& text) {
        const Color color = ColorOf(text);
        return Length(Vector3{color.r - wanted.r, color.g - wanted.g, color.b - wanted.b});
    };
    return std::to_string(std::ranges::min_element(colors, {}, distance) - colors.begin());
}

} // namespace

AvatarStudio::AvatarStudio() : _tailor(std::make_unique<Art::Tailor>()) {}
AvatarStudio::~AvatarStudio() = default;

const std::vector<IAvatarStudio::Asset>& AvatarStudio::Assets(bool isFeminine) const
{
    const auto list = [](bool hasBeards) {
        std::vector<Asset> assets;
        for (const auto& [kind, name] : Art::AllAvatarPieces())
            if (hasBeards || kind != "BeardStyle")
                assets.push_back({Small(std::string(kind)), std::string(name)});
        return assets;
    };
    static const std::vector<Asset> s_feminine = list(false);
    static const std::vector<Asset> s_masculine = list(true);
    return isFeminine ? s_feminine : s_masculine;
}

const std::vector<AvatarParts>& AvatarStudio::Templates() const
{
    static const std::vector<AvatarParts> s_templates{
        {true,
         {{"outfit", "Heron"},
          {"bodyShape", "Heron"},
          {"eyeShape", "Heron"},
          {"hairStyle", "Buns"},
          {"skinColor", "5"},
          {"hairColor", "0"},
          {"eyebrowColor", "0"}}},
        {false,
         {{"outfit", "Anvil"},
          {"bodyShape", "Anvil"},
          {"eyeShape", "Anvil"},
          {"headwear", "CapGold"},
          {"hairStyle", "Cropped"},
          {"beardStyle", "Block"},
          {"beardColor", "11"},
          {"skinColor", "3"},
          {"hairColor", "11"},
          {"eyebrowColor", "11"}}},
        {false,
         {{"outfit", "Lantern"},
          {"bodyShape", "Lantern"},
          {"eyeShape", "Lantern"},
          {"headwear", "HoodDeep"},
          {"faceMask", "Cloth"},
          {"hairStyle", "Cropped"},
          {"skinColor", "2"},
          {"hairColor", "5"},
          {"eyebrowColor", "5"}}},
        {false,
         {{"outfit", "Thorn"},
          {"bodyShape", "Thorn"},
          {"eyeShape", "Thorn"},
          {"hairStyle", "Ponytail"},
          {"skinColor", "0"},
          {"hairColor", "5"},
          {"eyebrowColor", "0"}}},
        {false,
         {{"outfit", "Ember"},
          {"bodyShape", "Ember"},
          {"eyeShape", "Ember"},
          {"hairStyle", "Wild"},
          {"headwear", "Band"},
          {"skinColor", "1"},
          {"hairColor", "10"},
          {"eyebrowColor", "10"}}},
    };
    return s_templates;
}

const std::vector<std::string>& AvatarStudio::Colors(const std::string& kind) const
{
    // Both lists include the colours of the game's own fighters.
    static const std::vector<std::string> s_skin{"#ffddbb", "#ffd3a3", "#e6b189", "#c98350",
                                                 "#b0703f", "#96593a", "#6b3c22", "#4a2818"};
    static const std::vector<std::string> s_hair{"#1e1530", "#3d2317", "#6b3a1e", "#a8622c", "#e2b04a", "#f4f0ff",
                                                 "#c4341f", "#2f6fd0", "#2fa37a", "#d65aa0", "#3a2463", "#2b1a26"};
    static const std::vector<std::string> s_none;
    return kind == "skin" ? s_skin : kind == "hair" || kind == "eyebrow" || kind == "beard" ? s_hair : s_none;
}

std::string AvatarStudio::MakeModel(const AvatarParts& parts, const Query& query) const
{
    Art::AvatarLook look{.isFeminine = parts.isFeminine};
    for (const auto& [type, id] : parts.assets)
    {
        if (!type.ends_with(k_color))
        {
            look.pieces[Capital(type)] = id;
            continue;
        }
        const std::string kind = type.substr(0, type.size() - k_color.size());
        const std::vector<std::string>& colors = Colors(kind);
        std::size_t number = 0;
        std::from_chars(id.data(), id.data() + id.size(), number);
        if (number < colors.size())
            look.colors[kind == "eyebrow" ? "Brow" : Capital(kind)] = ColorOf(colors[number]);
    }
    const std::string detail = ValueOf(query, "lod");
    return WriteGlb(_tailor->Make(
        look, {.coarseness = detail == "2"   ? 4.0F
                             : detail == "1" ? 2.0F
                                             : 1.0F,
               .hasExpressions = ValueOf(query, "morphTargets") != "none",
               .isTPose = ValueOf(query, "pose") == "T"}));
}

std::string AvatarStudio::TakePortrait(const std::string& file, const Query& query) const
{
    const GltfModel model = ReadGlb(file, "the avatar's model");
    const Skeleton skeleton(model.bones);
    const Portrait& portrait = PortraitOf(ValueOf(query, "pose"));
    Art::Pose pose = Art::FindPose(portrait.pose);
    Express(pose.face, ValueOf(query, "expression"));
    Posture posture(skeleton.Size());
    Art::PoseSolver(skeleton).ClipOf(pose)->Sample(skeleton, 0, posture);

    FigureView view{.fieldOfView = portrait.fieldOfView};
    const std::string size = ValueOf(query, "size");
    std::from_chars(size.data(), size.data() + size.size(), view.size);
    view.size = std::clamp(view.size, 16, 1024);
    if (const std::string ground = ValueOf(query, "background"); !ground.empty())
    {
        std::array<int, 3> parts{};
        const char* at = ground.data();
        for (int& part : parts)
            at = std::min(
                std::from_chars(at, ground.data() + ground.size(), part).ptr + 1, ground.data() + ground.size());
        view.ground = Color{
            static_cast<float>(parts[0]) / 255, static_cast<float>(parts[1]) / 255, static_cast<float>(parts[2]) / 255,
            1};
    }

    const float angle = portrait.angle * std::numbers::pi_v<float> / 180;
    const Vector3 away{std::sin(angle), 0, -std::cos(angle)};
    if (ValueOf(query, "camera") == "fullbody")
    {
        view.at = {0, 1, 0};
        view.from = view.at + away * 4.2F;
        view.fieldOfView = 32;
    }
    else
    {
        const int brow = skeleton.Find(Joint::LeftBrow);
        const Vector3 face = ToFigure(skeleton, posture, std::max(brow, 0)).origin;
        const Vector2 aside = portrait.aside;
        view.at = Vector3{portrait.pose == k_calm.pose ? 0 : face.x, face.y, face.z} +
                  Vector3{away.z * aside.x, aside.y, -away.x * aside.x};
        view.from = view.at + away * portrait.distance;
    }
    return EncodePng(PaintFigure(model, skeleton, posture, view));
}

std::string AvatarStudio::PaintIcon(const Asset& asset, bool isFeminine) const
{
    // The part of the figure to show: height and size are fractions of the figure's height, the angle is in degrees.
    struct Frame
    {
        std::string_view type;
        float angle;
        float height;
        float size;
    };
    static constexpr Frame k_head{"", 155, 0.885F, 0.29F};
    static constexpr std::array k_frames{
        Frame{"outfit", 160, 0.485F, 1.08F},  Frame{"bodyShape", 180, 0.485F, 1.08F},
        Frame{"top", 160, 0.68F, 0.46F},      Frame{"bottom", 160, 0.3F, 0.56F},
        Frame{"footwear", 150, 0.07F, 0.36F}, Frame{"hairStyle", 150, 0.91F, 0.38F},
        Frame{"headwear", 150, 0.91F, 0.38F}, Frame{"faceShape", 180, 0.88F, 0.29F},
    };
    const auto found = std::ranges::find(k_frames, asset.type, &Frame::type);
    const Frame& frame = found == k_frames.end() ? k_head : *found;

    AvatarParts parts{isFeminine, {{"hairStyle", "BuzzCut"}, {"skinColor", "2"}}};
    parts.assets[asset.type] = asset.id;
    const GltfModel model = ReadGlb(MakeModel(parts, {{"lod", "1"}}), "the icon's model");
    const Skeleton skeleton(model.bones);
    Posture posture(skeleton.Size());
    Art::PoseSolver(skeleton).ClipOf(Art::FindPose("Stand"))->Sample(skeleton, 0, posture);
    constexpr float k_figure = 1.9F; // the figure's height, in metres
    const float angle = frame.angle * std::numbers::pi_v<float> / 180;
    FigureView view{.fieldOfView = 20, .size = 256};
    view.at = {0, frame.height * k_figure, 0};
    view.from =
        view.at + Vector3{std::sin(angle), 0.08F, -std::cos(angle)} *
                      (frame.size * k_figure / 2 / std::tan(view.fieldOfView * std::numbers::pi_v<float> / 360));
    return EncodePng(PaintFigure(model, skeleton, posture, view));
}

std::map<std::string, std::string> AvatarStudio::ColorsOf(std::string_view file) const
{
    constexpr int k_longestSide = 4096; // pixels; limits the memory that a small malicious file can take
    const Pixels photo = DecodeImage(file, "the photo", k_longestSide);
    const std::string hair = Nearest(Colors("hair"), MedianColor(photo, 38, 8, 62, 18));
    return {
        {"skinColor", Nearest(Colors("skin"), MedianColor(photo, 38, 45, 62, 65))},
        {"hairColor", hair},
        {"eyebrowColor", hair},
        {"beardColor", hair}};
}

} // namespace ZUB
