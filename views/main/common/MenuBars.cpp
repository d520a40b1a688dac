#include "views/main/common/MenuBars.h"

#include "framework/messaging/MessageBus.h"
#include "propagator/ConstantValue.h"
#include "views/main/common/Currencies.h"

namespace ZUB
{

void RequestMenuBars(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, NavigationBarButtonType tab)
{
    const auto publisher = screen.Model<IMessageBusPublisher>(composer);
    screen.Request(
        composer,
        NavigationBarInput{screen.instance, Propagator::ConstantValue::Create(tab), screen.shouldDispose, publisher});
    screen.Request(
        composer, CurrenciesInput{
                      screen.shouldDispose, screen.instance,
                      Propagator::ConstantValue::Create(CurrenciesView::State::Normal), publisher});
}

} // namespace ZUB
