#include "platform/drawing/DrawList.h"
#include "platform/scene/ComponentPool.h"
#include "platform/text/FontFamily.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/Container.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "platform/ui/Slider.h"
#include "platform/ui/TestInput.h"
#include "platform/ui/TextField.h"

#include <random>

namespace Platform
{
namespace
{

constexpr Template<Button> k_pooled{"Pooled", [](SceneObject& root) -> Button& {
                                        root.SetSize({300, 300});
                                        root.Add<Image>();
                                        return root.Add<Button>();
                                    }};

// Controls that make, move, hide, tween, pool and destroy each other whenever they are used, on a screen that turns.
struct RandomTouchTest : TestInput
{
    int Below(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }
    Vector2 Point() { return {static_cast<float>(Below(1080)), static_cast<float>(Below(1920))}; }

    SceneObject& Any()
    {
        std::erase_if(objects, [](const Ref<SceneObject>& object) { return !object; });
        return objects.empty() ? canvas : *objects[static_cast<std::size_t>(Below(static_cast<int>(objects.size())))];
    }

    auto Interfering()
    {
        return [this](const auto&...) { Interfere(); };
    }
    void Interfere()
    {
        SceneObject& object = Any();
        if (&object == &canvas)
            return Add(canvas);
        switch (Below(15))
        {
        case 0:
            return Destroy(object);
        case 1:
        case 2:
            return object.SetActive(!object.IsSwitchedOn());
        case 3:
            return object.SetParent(&Any(), Below(2) ? Keep::Place : Keep::Values);
        case 4:
            return object.SetSize(Point());
        case 5:
            return RebuildLayout(object);
        case 6:
            return Animate(object);
        case 7:
            return SetScreen({.size = Below(2) ? Vector2{1080, 1920} : Vector2{1920, 1080}});
        case 8:
            return Nest(object);
        case 9:
            if (!pooled.empty() && Below(2))
            {
                pool->Return(pooled.back());
                return pooled.pop_back();
            }
            pooled.emplace_back(pool->Take(object));
            return pooled.back()->Object().SetActive(true);
        default:
            return Add(object);
        }
    }

    void Animate(SceneObject& object)
    {
        const float seconds = 0.1F * static_cast<float>(Below(5));
        switch (Below(6))
        {
        case 0:
            Tween(object, k_anchoredPosition, Point(), seconds).Then(Interfering());
            return;
        case 1:
            Tween(object, k_sizeDelta, Point(), seconds).Easing(Ease::OutBack).Times(2, Loop::PingPong);
            return;
        case 2:
            Tween(object, k_rotation, {0, 0, 400}, seconds).After(0.1F).Then(Interfering());
            return;
        case 3:
            Tween(object, k_anchorMax, {1, 1}, seconds);
            return;
        case 4:
            return StopTweens(object);
        case 5:
            return object.FindOrAdd<Container>().IsShown() ? object.Find<Container>()->Hide()
                                                           : object.Find<Container>()->Show();
        }
    }

    void Nest(SceneObject& object)
    {
        switch (Below(3))
        {
        case 0:
            return object.FindOrAdd<Canvas>().SetOverridesSorting(Below(2) == 0);
        case 1:
            return object.FindOrAdd<CanvasGroup>().SetInteractive(Below(2) == 0);
        case 2:
            return object.FindOrAdd<Mask>().SetUsesShape(Below(2) == 0);
        }
    }

    void Add(SceneObject& parent)
    {
        SceneObject& object = AddArea("Object", {}, {500, 200}, &parent);
        objects.emplace_back(object);
        switch (Below(8))
        {
        case 0:
            object.Add<Button>().onClick.Add(Interfering());
            break;
        case 1:
            object.Add<Slider>().onValueChanged.Add(Interfering());
            break;
        case 2: {
            ScrollView& view = AddScrollView(object, Centre(600, 900));
            view.content->SetSizeDelta({0, 3000});
            view.onValueChanged.Add(Interfering());
            objects.emplace_back(view.content);
            break;
        }
        case 3:
            AddTextField(object, Fill()).onTextChanged.Add(Interfering());
            break;
        case 4:
            object.Add<HorizontalGroup>();
            break;
        case 5:
            object.Add<VerticalGroup>();
            object.Add<SizeFitter>();
            break;
        case 6:
            object.Add<GridGroup>();
            break;
        case 7: {
            auto& text = object.AddChild("Text", Top(0)).Add<Text>();
            text.SetFont(font);
            text.SetText("as high as it is wide");
            text.Object().Add<SizeFitter>();
            break;
        }
        }
    }

    void Touch()
    {
        const int finger = Below(3);
        switch (Below(6))
        {
        case 0:
            return Down(Point(), finger);
        case 1:
        case 2:
            return Move(Point(), finger);
        case 3:
            return Up(Point(), finger);
        case 4:
            return pointers.Handle({.kind = InputEvent::Kind::TextEntered, .text = "x"});
        case 5:
            return Lose(Point(), finger);
        }
    }

    std::mt19937 random;
    std::vector<Ref<SceneObject>> objects;
    std::optional<ComponentPool<Button>> pool;
    std::vector<Ref<Button>> pooled;
    DrawList drawn;
    std::shared_ptr<const FontFamily> font =
        std::make_shared<FontFamily>(std::vector<std::string>{"content/fonts/SofiaSans-Medium.ttf"});
};

TEST_F(RandomTouchTest, NothingBreaksAndAllComesToRest)
{
    for (unsigned seed = 0; seed < 200; ++seed)
    {
        random.seed(seed);
        pool.emplace(k_pooled, canvas, 2);
        for (int i = 0; i < 40; ++i)
            Add(Any());
        for (int frame = 0; frame < 100; ++frame)
        {
            for (int i = 0; i < 4; ++i)
                Touch();
            Interfere(); // the scene also changes without input
            Frame();
            graphics.Refresh();
            drawn.Build(graphics, CurrentScreen().size);
        }
        for (int finger = 0; finger < 3; ++finger)
            Lose({}, finger);
        pointers.SetKeyboardFocus(nullptr);

        std::uint64_t revision = 0;
        for (int frame = 0; frame < 2000 && revision != SceneObject::Revision(); ++frame)
        {
            revision = SceneObject::Revision();
            Frame();
        }
        EXPECT_EQ(revision, SceneObject::Revision()) << "seed " << seed;
        pool.reset();
        pooled.clear();
        while (!canvas.Children().empty())
            Destroy(*canvas.Children()[0]);
    }
}

} // namespace
} // namespace Platform
