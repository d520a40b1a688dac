#include "views/framework/Instances.h"

#include "platform/scene/TestScene.h"
#include "propagator/TestGraph.h"

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

struct Card : Component
{};
Card& BuildCard(SceneObject& root) { return root.Add<Card>(); }
constexpr Template<Card> k_card{"Card", BuildCard};

using InstancesTest = TestScene;

TEST_F(InstancesTest, EndWithTheirGroupOrGoBackToTheirPool)
{
    SceneObject& table = Object("Table");
    TestGraph game;
    Ref<Card> made;
    std::shared_ptr<ComponentPool<Card>> pool;
    game.Build([&](NodeGroupComposer& composer) {
        made = Instantiate(composer, k_card, table);
        pool = MakePool(composer, k_card, table, 1);
    });

    const auto borrow = [&] {
        TestGraph hand;
        Ref<Card> card;
        hand.Build([&](NodeGroupComposer& composer) { card = Borrow(composer, pool, table); });
        EXPECT_EQ(card->Object().Parent(), &table);
        return card;
    };
    const Ref<Card> first = borrow();
    EXPECT_NE(first->Object().Parent(), &table);
    EXPECT_EQ(borrow(), first);

    game.disposables.Dispose();
    EXPECT_FALSE(made);
    EXPECT_FALSE(first);
}

} // namespace
} // namespace ZUB
