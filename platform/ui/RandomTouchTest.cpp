#include "platform/ui/Button.h"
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

// Controls that make, move, hide and destroy each other whenever they are used.
struct RandomTouchTest : TestInput
{
    int Below(int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); }
    Vector2 Point() { return {static_cast<float>(Below(1080)), static_cast<float>(Below(1920))}; }

    SceneObject& Any()
    {
        std::erase_if(objects, [](const Ref<SceneObject>& object) { return !object; });
        return objects.empty() ? canvas : *objects[static_cast<std::size_t>(Below(static_cast<int>(objects.size())))];
    }

    void Interfere()
    {
        SceneObject& object = Any();
        if (&object == &canvas)
            return Add(canvas);
        switch (Below(9))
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
        default:
            return Add(object);
        }
    }
    auto Interfering()
    {
        return [this](const auto&...) { Interfere(); };
    }

    void Add(SceneObject& parent)
    {
        SceneObject& object = AddArea("Object", {}, {500, 200}, &parent);
        objects.emplace_back(object);
        switch (Below(7))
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
};

TEST_F(RandomTouchTest, NothingBreaksAndAllComesToRest)
{
    for (unsigned seed = 0; seed < 200; ++seed)
    {
        random.seed(seed);
        for (int i = 0; i < 40; ++i)
            Add(Any());
        for (int frame = 0; frame < 100; ++frame)
        {
            for (int i = 0; i < 4; ++i)
                Touch();
            Frame();
        }
        for (int finger = 0; finger < 3; ++finger)
            Lose({}, finger);
        pointers.GiveKeyboard(nullptr);

        std::uint64_t revision = 0;
        for (int frame = 0; frame < 2000 && revision != SceneObject::Revision(); ++frame)
        {
            revision = SceneObject::Revision();
            Frame();
        }
        EXPECT_EQ(revision, SceneObject::Revision()) << "seed " << seed;
        while (!canvas.Children().empty())
            Destroy(*canvas.Children()[0]);
    }
}

} // namespace
} // namespace Platform
