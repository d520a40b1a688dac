#include "framework/screens/ScreenStackModel.h"

namespace ZUB
{

Platform::DisposableHandle
ScreenStackModel::PushScreen(Platform::TypeId controllerType, std::shared_ptr<Platform::Scope> container)
{
    auto screens = *_screenStack.Get();
    const auto screen = std::make_shared<const ScreenInstanceData>(
        static_cast<int>(screens.size()), controllerType, std::move(container));
    screens.push_back(screen);
    _screenStack.Set(Platform::MakeSharedList(std::move(screens)));

    // Captures the property instead of this model, because the handle may outlive the model.
    return Platform::DisposableHandle([stack = _screenStack.ReactiveProperty(), screen] {
        auto screens = *stack->Value();
        std::erase(screens, screen);
        stack->SetValue(Platform::MakeSharedList(std::move(screens)));
    });
}

} // namespace ZUB
