#include "views/widgets/Style.h"

#include "platform/base/File.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TextField.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Disc.h"
#include "views/widgets/Keycap.h"
#include "views/widgets/LoadingElement.h"
#include "views/widgets/RepeatButton.h"
#include "views/widgets/SegmentBar.h"
#include "views/widgets/UIFilledBar.h"

#include <map>
#include <memory>
#include <vector>

namespace ZUB
{

using namespace Platform;

constexpr Plate::Style Surface::bone{
    .fill = Palette::bone,
    .line = Palette::ink,
    .ink = Palette::ink,
    .cut = 44,
    .shadow = {14, -16},
    .shadowColor = Palette::ink,
};
constexpr Plate::Style Surface::quiet{
    .line = Palette::ink,
    .ink = Palette::bone,
    .lineWidth = Line::inner,
    .cut = 28,
};
constexpr Plate::Style Surface::chili{
    .fill = Palette::chili,
    .line = Palette::ink,
    .ink = Palette::bone,
    .lean = k_lean,
    .shadow = {10, -12},
    .shadowColor = Palette::ink,
};
constexpr Plate::Style Surface::chosen{
    .fill = Palette::bone,
    .gleam = Palette::Hex(0xFFFFFF),
    .line = Palette::ink,
    .ink = Palette::ink,
    .lineWidth = Line::touch,
    .lean = k_lean};

const std::shared_ptr<const FontFamily>& FontOf(Type::Face face)
{
    const auto load = [](std::vector<std::string> files) {
        files.emplace_back("NotoSansCJKsc-Bold.otf");
        for (std::string& file : files)
            file.insert(0, "content/fonts/");
        return std::make_shared<const FontFamily>(files);
    };
    static const std::shared_ptr<const FontFamily> k_families[] = {
        load({"SofiaSansExtraCondensed-BlackItalic.ttf", "NotoSans-ExtraCondensedBlackItalic.ttf"}),
        load({"SofiaSans-ExtraBold.ttf", "NotoSans-SemiCondensedExtraBold.ttf"}),
        load({"SofiaSans-Medium.ttf", "NotoSans-SemiCondensedMedium.ttf"}),
    };
    return k_families[static_cast<std::size_t>(face)];
}

Image& AddBackdrop(SceneObject& parent, const Area& area)
{
    parent.Add<AreaColors>(area);
    Image& ground = AddPicture(parent, Fill());
    ground.SetColor(area.ground);
    AddPicture(ground, At({1, 0}, 1080, 1080), "Dots").SetColor(area.rise);
    return ground;
}

SceneObject& AddSpotlight(SceneObject& parent, const Area& area, float floor)
{
    parent.Add<AreaColors>(area);
    Image& wall = AddPicture(parent, Fill());
    wall.SetColor(area.wall);
    SceneObject& room = wall;
    room.Add<Mask>();
    const auto addDisc = [&](const Place& place) { room.AddChild("Light", place).Add<Disc>().SetColor(area.light); };
    const float height = 0.8F * k_designWidth; // diameter of the light on the wall
    room.AddChild("Rays", At({0.5F, 0}, Burst::k_screen, Burst::k_screen).Up(floor + (height - Burst::k_screen) / 2))
        .Add<Burst>()
        .SetColor(area.rays);
    addDisc(At({0.5F, 0}, height, height).Up(floor));
    AddPicture(room, Bottom(floor + 60)).SetColor(area.ground);
    addDisc(At({0.5F, 0}, 0.68F * k_designWidth, 170).Up(floor - 85));
    return room;
}

Plate& AddPanel(SceneObject& parent, const Place& place, const Plate::Style& surface)
{
    auto& plate = parent.AddChild("Panel", place).Add<Plate>();
    plate.SetStyle(surface);
    return plate;
}

Text& AddText(SceneObject& parent, const Place& place, const Type& type, std::string_view entry)
{
    SceneObject& object = parent.AddChild(entry.empty() ? "Text" : std::string(entry), place);
    auto& text = object.Add<Text>();
    text.SetFont(FontOf(type.face));
    text.SetFontSize(type.size);
    text.SetAlignment(type.align, TextAlign::Centre);
    text.SetTakesTouches(false);
    const Plate* plate = parent.FindAbove<Plate>();
    text.SetColor(plate ? plate->GetStyle().ink : Palette::bone);
    if (!entry.empty())
        Localized(text).SetReference("Core", std::string(entry));
    return text;
}

namespace
{

template <typename T>
T& AddKey(SceneObject& parent, const Place& place, const Look& look, std::string_view entry)
{
    const Building building;
    SceneObject& object = parent.AddChild(entry.empty() ? "Button" : std::string(entry), place);
    object.Add<Plate>(); // the key's side, seen below its face
    auto& keycap = object.Add<Keycap>();
    keycap.face = object.AddChild("Face", {{0, 0}, {1, 1}, {0.5F, 1}, {}, {0, -Keycap::k_travel}}).Add<Plate>();
    keycap.face->SetTakesTouches(false);
    keycap.label = AddText(*keycap.face, Fill().Inset(Space::usual, 4), Type::label, entry);
    keycap.label->SetWraps(false);
    keycap.label->SetSmallestSize(Type::small.size);
    keycap.SetLook(look);

    auto& button = object.Add<T>();
    button.onStateChanged.Add(Call<&Keycap::Show>(keycap));
    return button;
}

} // namespace

Button& AddButton(SceneObject& parent, const Place& place, const Look& look, std::string_view entry, Click click)
{
    auto& button = AddKey<Button>(parent, place, look, entry);
    if (click.Action())
        button.onClick.Add(click.Action());
    if (const auto name = ButtonName(click.Name()); !name.empty())
        button.Object().SetName(name);
    return button;
}

RepeatButton& AddRepeatButton(SceneObject& parent, const Place& place, const Look& look, std::string_view entry)
{
    return AddKey<RepeatButton>(parent, place, look, entry);
}

Button& AddButton(SceneObject& parent, const Look& look, std::string_view entry, Click click)
{
    return AddButton(parent, Centre(360, Space::touch), look, entry, std::move(click));
}

void SetLook(const Button& button, const Look& look) { button.Object().Find<Keycap>()->SetLook(look); }
Text& LabelOf(const Button& button) { return *button.Object().Find<Keycap>()->label; }
Plate& FaceOf(const Button& button) { return *button.Object().Find<Keycap>()->face; }

Slider& AddSlider(SceneObject& parent, const Place& place)
{
    const Building building;
    // The whole strip can be touched; the track is thinner and leaves room for half a handle at each end.
    SceneObject& object = parent.AddChild("Slider", place);
    object.Add<Image>().SetColor({0, 0, 0, 0});
    auto& slider = object.Add<Slider>();
    constexpr Plate::Style k_track{
        .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean};
    Plate& track = AddPanel(object, {{0, 0.5F}, {1, 0.5F}, {0.5F, 0.5F}, {}, {-72, 36}}, k_track);
    Plate::Style filled = k_track;
    filled.fill = Palette::gold;
    Plate& fill = AddPanel(track, Fill().Inset(0, 6).Right(6), filled); // leaves the outline on the left visible
    Plate& handle = AddPanel(
        track, Centre(72, 96),
        {.fill = Palette::bone,
         .gleam = Palette::Hex(0xFFFFFF),
         .line = Palette::ink,
         .ink = Palette::ink,
         .lineWidth = Line::touch,
         .lean = k_lean});
    slider.fill = fill;
    slider.handle = handle;
    slider.onStateChanged.Add([handle = Ref<Plate>(handle)](ControlState state, bool) {
        if (handle)
            Tween(
                handle->Object(), k_scale, state == ControlState::Pressed ? Vector3{1.15F, 1.15F, 1} : Vector3{1, 1, 1},
                0.12F);
    });
    for (Plate* part : {&track, &fill, &handle})
        part->SetTakesTouches(false);
    return slider;
}

TextField& AddField(SceneObject& parent, const Place& place, std::string_view placeholder)
{
    const Building building;
    Plate& frame = AddPanel(
        parent, place,
        {.fill = Palette::Hex(0xFFF9EC),
         .line = Palette::ink,
         .ink = Palette::ink,
         .lineWidth = Line::touch,
         .cut = 20});
    TextField& field = AddTextField(frame, Fill().Inset(Space::usual, 0));
    field.Object().Find<Image>()->SetColor({0, 0, 0, 0});
    field.text->SetFont(FontOf(Type::strong.face));
    field.text->SetFontSize(Type::strong.size);
    field.text->SetColor(Palette::ink);
    Color marker = Palette::gold;
    marker.a = 0.4F; // the selected text shows through
    field.selection->Find<Image>()->SetColor(marker);
    field.caret->Find<Image>()->SetColor(Palette::chili);
    if (!placeholder.empty())
    {
        Text& hint = AddText(*field.text->Object().Parent(), Fill(), Type::body.Left(), placeholder);
        hint.SetColor(Palette::haze);
        field.placeholder = hint;
    }
    return field;
}

namespace
{

constexpr Plate::Style k_bar{
    .fill = Palette::ink, .line = Palette::ink, .ink = Palette::bone, .lineWidth = 0, .lean = k_lean};

constexpr Color k_spent = Palette::Hex(0x3F334F);

Plate& AddBarFill(SceneObject& inside, const Color& color)
{
    Plate::Style style = k_bar;
    style.fill = color;
    Plate& fill = AddPanel(inside, Fill(), style);
    fill.SetTakesTouches(false);
    return fill;
}

// Adds a bar's frame, and returns the space inside, which the bar fills.
SceneObject& AddBarFrame(SceneObject& parent, const Place& place)
{
    Plate& frame = AddPanel(parent, place, k_bar);
    frame.SetTakesTouches(false);
    SceneObject& inside = frame.Object().AddChild("Inside", Fill().Inset(Line::panel, Line::panel));
    AddBarFill(inside, k_spent);
    return inside;
}

} // namespace

UIFilledBar& AddBar(SceneObject& parent, const Place& place, const Color& color)
{
    const Building building;
    SceneObject& inside = AddBarFrame(parent, place);
    auto& bar = inside.Add<UIFilledBar>();
    bar.SetFillRect(AddBarFill(inside, color));
    return bar;
}

SegmentBar&
AddSegments(SceneObject& parent, const Place& place, const Color& color, float maxValue, float valuePerSegment)
{
    const Building building;
    SceneObject& inside = AddBarFrame(parent, place);
    auto& bar = inside.Add<SegmentBar>();
    bar.segmentTemplate = Template<SceneObject>(std::string("Segment"), [color](SceneObject& segment) -> SceneObject& {
        AddBarFill(segment, color);
        return segment;
    });
    bar.SetMaxValue(maxValue);
    bar.SetValuePerSegment(valuePerSegment);
    bar.SetSegmentSpacing(Line::panel);
    return bar;
}

LoadingElement& AddLoading(SceneObject& parent, const Place& place)
{
    const Building building;
    SceneObject& object = parent.AddChild("Loading", place);
    auto& loading = object.Add<LoadingElement>();
    constexpr int k_dots = 4;
    constexpr float k_share = 1.0F / k_dots;
    for (int i = 0; i < k_dots; ++i)
    {
        const float left = k_share * static_cast<float>(i);
        SceneObject& dot = object.AddChild("Dot", {{left, 0}, {left + 0.7F * k_share, 1}, {0.5F, 0.5F}, {}, {}});
        auto& plate = dot.Add<Plate>();
        plate.SetStyle({.fill = Palette::bone, .lineWidth = 0, .lean = k_lean});
        plate.SetTakesTouches(false);
        loading.images.emplace_back(plate);
    }
    loading.SetTime(0, 0);
    return loading;
}

std::shared_ptr<const Sprite> SpriteOf(std::string_view name)
{
    constexpr int k_largestIcon = 512; // pixels; larger pictures don't stay loaded
    static std::map<std::string, std::weak_ptr<const Sprite>, std::less<>> s_sprites;
    static std::vector<std::shared_ptr<const Sprite>> s_icons;
    std::weak_ptr<const Sprite>& known = s_sprites[std::string(name)];
    if (auto sprite = known.lock())
        return sprite;

    const std::string path = "content/textures/" + std::string(name) + ".png";
    const Pixels pixels = DecodeImage(ReadFile(path), path);
    const bool isIcon = pixels.width <= k_largestIcon && pixels.height <= k_largestIcon;
    auto sprite = isIcon ? Atlas::Shared().Add(pixels) : Atlas::Shared().AddContent(SpriteDraft(pixels));
    if (isIcon)
        s_icons.push_back(sprite);
    known = sprite;
    return sprite;
}

Image& AddPicture(SceneObject& parent, const Place& place, std::string_view name)
{
    auto& image = parent.AddChild(name.empty() ? "Picture" : std::string(name), place).Add<Image>();
    image.SetTakesTouches(false);
    if (!name.empty())
        image.SetSprite(SpriteOf(name));
    return image;
}

} // namespace ZUB
