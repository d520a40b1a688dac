#include "framework/screens/FriendChallenges.h"

#include "propagator/ConstantValue.h"

namespace ZUB
{

IObservableChallengePending& IObservableChallengePending::Null()
{
    class NullObservableChallengePending final : public IObservableChallengePending
    {
    public:
        const SharedValue<bool>& HasChallengePending() const override { return Propagator::ConstantValue::False(); }
    };
    static NullObservableChallengePending null;
    return null;
}

} // namespace ZUB
