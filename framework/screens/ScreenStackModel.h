#pragma once

#include "framework/screens/IScreenStackModel.h"
#include "platform/reactive/SharedList.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IObservableScreenStackModel
{
public:
    using Screens = Platform::SharedList<std::shared_ptr<const IScreenInstanceData>>;

    virtual ~IObservableScreenStackModel() = default;
    virtual const SharedValue<Screens>& ScreenStack() const = 0; // from the bottom to the top, never null
};

// The stack of open screens. Navigation nodes decide which screens are open, and the views decide how to show them.
class ScreenStackModel final : public Propagator::ModelBase,
                               public IScreenStackModel,
                               public IObservableScreenStackModel
{
public:
    using ModelBase::ModelBase;

    Platform::DisposableHandle
    PushScreen(Platform::TypeId controllerType, std::shared_ptr<Platform::Scope> container) override;

    const SharedValue<Screens>& ScreenStack() const override { return _screenStack.Value(); }

private:
    Field<Screens> _screenStack{*this, Platform::MakeSharedList<Screens::element_type::value_type>({})};
};

} // namespace ZUB
