#include "platform/drawing/DrawList.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Place.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/LayoutElement.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <cmath>

using namespace Platform;

namespace
{

constexpr Vector2 k_screenSize{720, 1280};
constexpr int k_cards = 60;
constexpr int k_rows = 40;

std::shared_ptr<const Sprite> MakeDisc(int size, float border)
{
    Pixels pixels{size, size, {}};
    const float middle = static_cast<float>(size) / 2;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
        {
            const float distance =
                std::hypot(static_cast<float>(x) + 0.5F - middle, static_cast<float>(y) + 0.5F - middle);
            const float alpha = std::clamp(middle - distance, 0.0F, 1.0F) * 255;
            pixels.rgba.insert(pixels.rgba.end(), {255, 255, 255, static_cast<std::uint8_t>(alpha)});
        }
    return Atlas::Shared().Add(pixels, {border, border, border, border});
}

// A screen with 500 graphics and 100 texts: cards, with a list in front of them.
class BusyScreen
{
public:
    BusyScreen()
    {
        SetScreen({.size = k_screenSize, .safeArea = {{}, k_screenSize}});
        auto& canvas = _scenes.Active().AddObject("Canvas").Add<Canvas>();
        canvas.SetFillsScreen(true);
        canvas.SetScaleFactor(k_screenSize.x / 1080);

        AddImage(canvas, Fill(), {0.1F, 0.1F, 0.25F, 1});
        for (int i = 0; i < k_cards; ++i)
            AddCard(canvas, {static_cast<float>(i % 6) * 180, static_cast<float>(i / 6) * 190});
        AddList(canvas);
    }
    ~BusyScreen() { SetScreen({}); }

    // Changes what a busy frame changes: the list scrolls, one of its rows opens, and ten cards count up a number.
    void Change()
    {
        ++_frame;
        _list->SetNormalizedPosition(Axis::Vertical, 0.5F + 0.5F * std::sin(static_cast<float>(_frame) * 0.01F));
        const auto height = static_cast<float>(90 + _frame % 60);
        _row->SetHeight({height, height});
        for (int i = 0; i < 10; ++i)
            _names[static_cast<std::size_t>(i)]->SetText(std::to_string(1000 + (_frame + i) % 9000));
    }

    FrameLoop frames;
    VisibleGraphics graphics;

private:
    static Image& AddImage(
        SceneObject& parent, const Place& place, const Color& color, std::shared_ptr<const Sprite> sprite = nullptr)
    {
        auto& image = parent.AddChild("Image", place).Add<Image>();
        image.SetColor(color);
        image.SetKind(sprite && sprite->border != Edges() ? Image::Kind::Sliced : Image::Kind::Simple);
        image.SetSprite(std::move(sprite));
        return image;
    }

    Text& AddText(SceneObject& parent, const Place& place, std::string content)
    {
        auto& text = parent.AddChild("Text", place).Add<Text>();
        text.SetFont(_font);
        text.SetText(std::move(content));
        return text;
    }

    void AddCard(SceneObject& parent, Vector2 corner)
    {
        const Place place = At({0, 0}, 170, 180).Right(corner.x).Up(corner.y);
        Image& panel = AddImage(parent, place, {0.3F, 0.3F, 0.5F, 0.9F}, _panel);
        AddImage(panel, Top(100).Inset(10, 0).Down(10), {0.8F, 0.5F, 0.2F, 1});
        for (int i = 0; i < 4; ++i)
            AddImage(panel, At({0, 0}, 24, 24).Right(10 + static_cast<float>(i) * 26).Up(10), {1, 1, 0.5F, 1}, _dot);
        _names.emplace_back(AddText(panel, Bottom(40).Up(32).Inset(10, 0), "Uppercut"));
    }

    void AddList(SceneObject& parent)
    {
        _list = AddScrollView(parent, Bottom(700).Inset(100, 0).Up(100));
        SceneObject& content = *_list->content;
        content.Add<VerticalGroup>().SetSpacing(10);
        content.Add<SizeFitter>();
        for (int i = 0; i < k_rows; ++i)
        {
            Image& row = AddImage(content, Top(90), {0.2F, 0.5F, 0.6F, 0.9F}, _panel);
            AddImage(row, Left(60).Inset(0, 15).Right(15), {1, 1, 1, 1}, _dot);
            AddImage(row, Right(60).Inset(0, 15).Left(15), {1, 0.8F, 0.2F, 1}, _dot);
            _row = row.Object().Add<LayoutElement>();
            _row->SetHeight({90, 90});
            AddText(row, Fill().Inset(90, 0), "Player " + std::to_string(i) + " waits for a fight");
        }
    }

    Tweens _tweens{frames};
    Scenes _scenes{frames};
    DisposableHandle _layout = frames.On(FrameEvent::Layout, ArrangeLayouts);
    std::shared_ptr<const FontFamily> _font =
        std::make_shared<FontFamily>(std::vector<std::string>{"content/fonts/SofiaSans-Medium.ttf"});
    std::shared_ptr<const Sprite> _panel = MakeDisc(48, 23);
    std::shared_ptr<const Sprite> _dot = MakeDisc(24, 0);
    std::vector<Ref<Text>> _names;
    Ref<ScrollView> _list;
    Ref<LayoutElement> _row;
    int _frame = 0;
};

} // namespace

void Bench::Interface()
{
    Heading("The interface: a busy screen of 720 x 1280 pixels, with a list that scrolls");
    BusyScreen screen;
    Renderer renderer;
    DrawList list;

    screen.frames.Step(1.0 / 60);
    renderer.Draw(screen.graphics);
    Check(screen.graphics.Entries().size() > 550, "the screen is busy");
    // Large plain areas have draw calls of their own, with a faster shader.
    Check(renderer.LastFrame().drawCalls < 3 * k_cards, "the graphics share draw calls");
    renderer.Draw(screen.graphics);
    Check(renderer.LastFrame().drawCalls == 0, "an idle screen isn't drawn again");

    const double updating = Time([&] {
        screen.Change();
        screen.frames.Step(1.0 / 60);
    });
    const double batching = Time([&] {
        screen.Change();
        screen.graphics.Refresh();
        list.Build(screen.graphics, k_screenSize);
    });
    // Reading the pixels back waits until they are drawn.
    const double reading = Time([&] { renderer.Capture(); });
    const double whole = Time([&] {
        screen.Change();
        renderer.Draw(screen.graphics);
        renderer.Capture();
    });
    const double idle = Time([&] {
        screen.frames.Step(1.0 / 60);
        renderer.Draw(screen.graphics);
    });

    Row("updating and layout", updating / 1e3, "us");
    Row("batching", batching / 1e3, "us");
    Row("both, hence all but the drawing itself", (updating + batching) / 1e3, "us", 2000);
    Row("drawing, on all cores where there is no GPU", (whole - reading - batching) / 1e6, "ms");
    Row("an idle frame", idle / 1e3, "us");
}
