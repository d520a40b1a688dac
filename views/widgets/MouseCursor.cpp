#include "views/widgets/MouseCursor.h"

#include "platform/drawing/Graphic.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Pointers.h"

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr Vector2 k_pressedSize{40, 40};
constexpr Vector2 k_spreadSize{100, 100};

} // namespace

void MouseCursor::OnStart() { Object().SurviveSceneLoads(); }

void MouseCursor::OnUpdate()
{
    const Vector2 pointer = Pointers::Current().Position();
    const bool isDown = Pointers::Current().IsDown();
    const auto place = [pointer](const Ref<SceneObject>& object) {
        if (object)
            object->SetWorldPosition({pointer.x, pointer.y, 0});
    };
    place(cursor);
    if (cursor)
        cursor->SetActive(isDown);
    for (const auto& circle : {touchCircle, pressedCircle})
    {
        place(circle);
        if (circle)
            circle->SetSize(isDown ? k_pressedSize : Vector2());
    }

    const bool isNewPress = isDown && !std::exchange(_wasDown, isDown);
    _wasDown = isDown;
    if (!isNewPress || !touchCircle || !touchCircle->Parent() || !touchCircleTemplate)
        return;
    Graphic& ripple = Instantiate(touchCircleTemplate, *touchCircle->Parent());
    SceneObject& object = ripple.Object();
    place(object);
    object.SetSize(k_pressedSize);
    Tween(object, k_sizeDelta, k_spreadSize, 0.5F).Then([object = Ref<SceneObject>(object)] { Destroy(object); });
    Tween(ripple, k_colorAlpha, 0, 0.25F).After(0.25F);
}

} // namespace ZUB
