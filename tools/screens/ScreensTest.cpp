#include "app/GameViews.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/Localization.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/Interface.h"
#include "platform/ui/ScrollView.h"
#include "tools/screens/SampleGame.h"
#include "views/framework/ScreenPresenter.h"
#include "views/variables/VariableGroups.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <gtest/gtest.h>

#include <cmath>

namespace ZUB
{
namespace
{

using namespace Platform;

struct Device
{
    int width;
    int height;
};

class ScreensTest : public testing::TestWithParam<std::tuple<Device, std::string>>
{};

std::vector<std::string> Languages()
{
    const auto preferences = OpenPreferences("");
    const Localization localization(*preferences);
    std::vector<std::string> codes;
    for (const auto& locale : *localization.Locales())
        codes.push_back(locale->code);
    return codes;
}

// The object's scale in the canvas's design units.
float ScaleOf(const SceneObject& object)
{
    const SceneObject* root = &object;
    while (root->Parent())
        root = root->Parent();
    const auto* canvas = root->Find<Canvas>();
    return canvas ? std::abs(object.WorldScale().x) / canvas->ScaleFactor() : 1;
}

void CheckText(const Text& text, const std::string& screen)
{
    constexpr Vector2 k_tolerance{3, 18}; // lines may overflow a little, because they are taller than their letters
    constexpr float k_hidden = 0.01F;     // texts scaled to less than this are hidden
    const float scale = ScaleOf(text.Object());
    if (!text.IsActive() || text.GetText().empty() || scale < k_hidden)
        return;
    const TextLayout& layout = text.GetLayout();
    const Vector2 room = text.Object().LocalRect().Size();
    const std::string name = screen + ": \"" + text.GetText() + "\" in " + text.Object().Name();
    EXPECT_FALSE(text.GetText() == text.Object().Name() && text.GetText().find('.') != std::string::npos)
        << name << " isn't written";
    EXPECT_LE(layout.Size().x, room.x + k_tolerance.x) << name;
    EXPECT_LE(layout.Size().y, room.y + k_tolerance.y) << name;
    for (const TextLayout::Glyph& glyph : layout.Glyphs())
        if (const float size = glyph.size * scale; size < Type::small.size - 0.5F)
        {
            ADD_FAILURE() << name << " is as small as " << size;
            break;
        }
}

Rect Intersect(const Rect& one, const Rect& other)
{
    return {
        {std::max(one.min.x, other.min.x), std::max(one.min.y, other.min.y)},
        {std::min(one.max.x, other.max.x), std::min(one.max.y, other.max.y)}};
}

// The areas of the text's lines on the screen, without the empty space above and below the letters.
std::vector<Rect> AreasOf(const Text& text)
{
    std::vector<Rect> areas;
    const Matrix world = text.Object().ToWorld();
    for (const TextLayout::Line& line : text.GetLayout().Lines())
    {
        Rect area{
            world.Point({line.edges.front(), line.baseLine, 0}).XY(),
            world.Point({line.edges.back(), line.baseLine + 0.6F * line.ascent, 0}).XY()};
        for (const auto* mask = text.Object().FindAbove<Mask>(); mask;)
        {
            const auto corners = mask->Object().WorldCorners();
            area = Intersect(area, {corners[0].XY(), corners[2].XY()});
            const SceneObject* above = mask->Object().Parent();
            mask = above ? above->FindAbove<Mask>() : nullptr;
        }
        areas.push_back(area);
    }
    return areas;
}

void CheckOverlaps(const std::vector<Text*>& texts, const std::string& screen)
{
    constexpr float k_touching = 4; // texts may overlap by this many pixels
    struct Seen
    {
        const Text* text;
        const void* layer; // texts in other layers may cover this one
        std::vector<Rect> areas;
    };
    std::vector<Seen> all;
    for (const Text* text : texts)
    {
        if (!text->IsActive() || text->GetText().empty() || ScaleOf(text->Object()) < 0.01F ||
            GroupStateOf(text->Object()).alpha < 0.01F)
            continue;
        const void* layer = text->Object().FindAbove<ScrollView>();
        if (!layer)
            layer = text->Object().FindAbove<ScreenPresenter>();
        all.push_back({text, layer, AreasOf(*text)});
    }
    for (auto one = all.begin(); one != all.end(); ++one)
        for (auto other = all.begin(); other != one; ++other)
            for (const Rect& area : one->areas)
                for (const Rect& otherArea : other->areas)
                {
                    const Vector2 common = Intersect(area, otherArea).Size();
                    EXPECT_FALSE(one->layer == other->layer && common.x > k_touching && common.y > k_touching)
                        << screen << ": \"" << one->text->GetText() << "\" lies on \"" << other->text->GetText() << '"';
                }
}

void CheckButton(const Button& button, const std::string& screen)
{
    constexpr float k_thumb = 144;  // a button's smallest size: nine millimetres on a phone
    constexpr float k_inList = 104; // the smallest size of a button in a list
    const float scale = ScaleOf(button.Object());
    if (!button.IsActive() || scale < 0.01F)
        return;
    Vector2 size = button.Object().Size() * scale;
    for (const auto& child : button.Object().Children())
        if (child->Find<Touchable>()) // the touch area may be larger than the button
            size = {std::max(size.x, child->Size().x * scale), std::max(size.y, child->Size().y * scale)};
    const bool isInList = button.Object().FindAbove<ScrollView>();
    EXPECT_GE(std::min(size.x, size.y), isInList ? k_inList : k_thumb) << screen << ": " << button.Object().Name();
}

TEST_P(ScreensTest, AllTextsCanBeReadAndAllButtonsHit)
{
    const auto& [device, language] = GetParam();
    const auto formerSink = Log::SetSink([](const Log::Entry&) {});
    RegisterVariableGroups();
    {
        FrameLoop frames;
        Interface interface(frames, "Screens", device.width, device.height, GameScenes());
        interface.isDrawn = false;
        const AudioMixer mixer(frames, AudioMixer::Output::Pull);
        SampleGame game(frames, GameViews(), language);
        game.LoadAtOnce();
        while (!game.SignIn().IsCompleted())
            frames.Step(1.0 / 60);
        for (const std::string& screen : SampleGame::AllScreens())
        {
            game.Take(screen);
            for (int i = 0; i < 90; ++i)
                frames.Step(1.0 / 60);
            for (const auto& root : Scenes::Current().Active().Objects())
            {
                CheckOverlaps(root->FindAllBelow<Text>(), screen);
                for (const Text* text : root->FindAllBelow<Text>())
                    CheckText(*text, screen);
                for (const Button* button : root->FindAllBelow<Button>())
                    CheckButton(*button, screen);
            }
            if (screen != "HomeScreen") // the home screen stays below all others
                game.Take("-");
        }
    }
    Log::SetSink(formerSink);
}

INSTANTIATE_TEST_SUITE_P(
    All, ScreensTest,
    testing::Combine(
        testing::Values(Device{720, 1280}, Device{1080, 2340}, Device{1536, 2048}), testing::ValuesIn(Languages())));

} // namespace
} // namespace ZUB
