#include "views/main/social/Rows.h"

#include "framework/screens/TimeProvider.h"
#include "platform/container/Scope.h"

#include <algorithm>

namespace ZUB
{

using namespace Propagator;

SharedValue<int> CountUpPerFrame(NodeGroupComposer& composer, const SharedValue<int>& count, Platform::Scope& resolver)
{
    constexpr int k_perFrame = 8;
    const auto clock = resolver.Resolve<IObservableTimeProvider>()->CurrentTime();
    const auto made = composer.ReactiveProperty(0);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const int wanted = GetValue(subscriptions, count);
        made->SetValue(std::min(wanted, made->Value() + k_perFrame));
        if (made->Value() < wanted)
            GetValue(subscriptions, clock); // subscribes, so that this node runs again in the next frame
    });
    return composer.Convert(made);
}

} // namespace ZUB
