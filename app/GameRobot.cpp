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

#include <utility>

namespace ZUB
{

using namespace Platform;

std::optional<Vector2> FindButton(std::string_view name)
{
    for (Scene* scene : {&Scenes::Current().Surviving(), &Scenes::Current().Active()})
        for (const auto& root : scene->Objects())
            for (const Button* button : root->FindAllBelow<Button>())
            {
                if (!button->IsActive() || button->Object().Name() != name)
                    continue;
                const auto corners = button->Object().WorldCorners();
                const Vector2 middle = (corners[0].XY() + corners[2].XY()) * 0.5F;
                if (Pointers::Current().FindPressable(middle).Get() == &button->Object())
                    return middle;
            }
    return std::nullopt;
}

bool PressButton(Robot& robot, std::string_view name)
{
    // Once it rests: one that slides in has left the finger when that is lifted.
    static std::optional<Vector2> s_lastPlace;
    const auto place = FindButton(name);
    if (std::exchange(s_lastPlace, place) != place || !place)
        return false;
    s_lastPlace.reset();
    robot.Take(Format("{0:0.0},{1:0.0}", place->x, CurrentScreen().size.y - place->y));
    return true;
}

void TeachNames(Robot& robot, Game& game)
{
    robot.takeStep = [&](const std::string& step) {
        if (const auto message = ReadMessage(step))
        {
            const auto bus = game.Root().Resolve<MessageBus>();
            if (!bus->IsAwaited(message->Type()))
                return false;
            bus->Publish(*message);
            return true;
        }
        return PressButton(robot, step);
    };
}

} // namespace ZUB
