#include "app/GameRobot.h"

#include "app/Game.h"
#include "app/MessageText.h"
#include "framework/messaging/MessageBus.h"
#include "platform/base/Text.h"
#include "platform/container/Scope.h"
#include "platform/scene/Component.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/ui/Button.h"
#include "platform/ui/Pointers.h"

#include <algorithm>
#include <utility>

namespace ZUB
{

using namespace Platform;

namespace
{

// Where to press the button. nullopt while it is hidden or disabled.
std::optional<Vector2> PlaceOf(const Button& button)
{
    if (!button.IsActive())
        return std::nullopt;
    const auto corners = button.Object().WorldCorners();
    const Vector2 middle = (corners[0].XY() + corners[2].XY()) * 0.5F;
    return Pointers::Current().FindPressable(middle).Get() == &button.Object() ? std::optional(middle) : std::nullopt;
}

std::vector<const Button*> AllButtons()
{
    std::vector<const Button*> buttons;
    for (Scene* scene : {&Scenes::Current().Surviving(), &Scenes::Current().Active()})
        for (const auto& root : scene->Objects())
            std::ranges::copy(root->FindAllBelow<Button>(), std::back_inserter(buttons));
    return buttons;
}

bool PressButton(Robot& robot, std::string_view name)
{
    // Waits until the button has stopped moving. Otherwise, it could slide away from the finger before the release.
    static std::optional<Vector2> s_lastPlace;
    const auto place = FindButton(name);
    if (std::exchange(s_lastPlace, place) != place || !place)
        return false;
    s_lastPlace.reset();
    robot.Take(Format("{0:0.0},{1:0.0}", place->x, CurrentScreen().size.y - place->y));
    return true;
}

} // namespace

std::optional<Vector2> FindButton(std::string_view name)
{
    for (const Button* button : AllButtons())
        if (button->Object().Name() == name)
            if (const auto place = PlaceOf(*button))
                return place;
    return std::nullopt;
}

void TeachButtons(Robot& robot)
{
    robot.takeStep = [&](const std::string& name) { return PressButton(robot, name); };
    robot.namesNow = [] {
        std::vector<std::string> names;
        for (const Button* button : AllButtons())
            if (const auto& name = button->Object().Name();
                PlaceOf(*button) && std::ranges::find(names, name) == names.end())
                names.push_back(name);
        return names;
    };
}

void TeachNames(Robot& robot, Game& game)
{
    TeachButtons(robot);
    robot.takeStep = [&game, pressButton = robot.takeStep](const std::string& step) {
        const auto message = ReadMessage(step);
        if (!message)
            return pressButton(step);
        const auto bus = game.Root().Resolve<MessageBus>();
        if (!bus->HasSubscribers(message->Type()))
            return false;
        bus->Publish(*message);
        return true;
    };
}

} // namespace ZUB
