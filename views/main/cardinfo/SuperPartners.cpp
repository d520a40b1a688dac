#include "views/main/cardinfo/SuperPartners.h"

#include "metagame/ITitleCatalog.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "propagator/ConstantValue.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/ValueExtensions.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/OrEmpty.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

using Card = std::shared_ptr<const CardBasicViewData>;
using Cards = std::vector<std::pair<std::string, Card>>; // ids and cards
using Partners = std::array<Cards, 2>;

bool Meet(const std::shared_ptr<const StanceViewData>& end, const std::shared_ptr<const StanceViewData>& start)
{
    return end && start && end->displayName == start->displayName;
}

void ShowStance(const SuperPartnersPresenter::Side& side, const StanceViewData& stance)
{
    side.symbol->SetSprite(stance.symbol);
    side.text->Set("stance", std::make_shared<LocalizedString>("Core", stance.displayName));
    side.text->Refresh();
}

// Shows the cards in one row, scaled down if there are more than k_largeOnes.
void ShowCards(SuperPartnersPresenter::Side& side, const Cards& cards)
{
    constexpr Vector2 k_size{106, 144};
    constexpr float k_step = k_size.x + 8;
    constexpr float k_largeOnes = 4;
    const float scale = std::min(1.0F, k_largeOnes / static_cast<float>(cards.size()));
    while (side.cards.size() < cards.size())
        side.cards.emplace_back(AddPicture(*side.row, Fill()))->SetTakesTouches(false);
    for (std::size_t i = 0; i < side.cards.size(); ++i)
    {
        SceneObject& object = side.cards[i]->Object();
        object.SetActive(i < cards.size());
        if (i >= cards.size())
            continue;
        const auto& [id, card] = cards[i];
        At({0, 0}, scale * k_size.x, scale * k_size.y).Right(scale * k_step * static_cast<float>(i)).Apply(object);
        object.SetName(id);
        side.cards[i]->SetSprite(card->texture);
    }
}

} // namespace

void SuperPartnersPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<std::string>& cardId,
    const SharedValue<std::shared_ptr<IObservableTitleCatalog>>& catalog, const std::shared_ptr<Scope>& resolver)
{
    const auto loader = resolver->Resolve<IAssetLoaderCreator<CardBasicViewData>>();
    const auto shown = loader->LoadAsset(composer, cardId);
    composer.FunctionNode(
        [shown, view = Ref(*this)] {
            const auto loaded = shown->GetSilently();
            if (!view || !loaded)
                return;
            ShowStance(view->sides[0], OrEmpty(loaded->initialStance));
            ShowStance(view->sides[1], OrEmpty(loaded->finalStance));
        },
        shown);
    composer.SingleFactoryNode(catalog, [=, view = Ref(*this)](NodeGroupComposer& child, const auto& items) {
        if (!items || !view)
            return;
        std::vector<std::pair<std::string, SharedValue<Card>>> all;
        for (const auto& [id, card] : items->Cards())
            all.emplace_back(id, loader->LoadAsset(child, ConstantValue::Create(id)));
        const auto partners = child.ReactiveProperty<Partners>();
        child.SmartFunctionNode([=](auto& subscriptions) {
            const Card current = GetValue(subscriptions, shown);
            const std::string currentId = GetValue(subscriptions, cardId);
            Partners found;
            for (const auto& [id, card] : all)
            {
                const Card other = GetValue(subscriptions, card);
                if (!current || !other || id == currentId)
                    continue;
                if (Meet(other->finalStance, current->initialStance))
                    found[0].emplace_back(id, other);
                if (Meet(current->finalStance, other->initialStance))
                    found[1].emplace_back(id, other);
            }
            partners->SetValue(found);
        });
        const auto found = child.Convert(partners);
        child.FunctionNode(
            [=] {
                for (std::size_t side = 0; view && side < view->sides.size(); ++side)
                    ShowCards(view->sides[side], found->GetSilently()[side]);
            },
            found);
    });
}

SuperPartnersPresenter& BuildSuperPartners(SceneObject& root)
{
    constexpr float k_sign = 84;
    constexpr const char* k_texts[] = {"card.before", "card.after"};
    Fill().Apply(root);
    auto& view = root.Add<SuperPartnersPresenter>();
    for (std::size_t i = 0; i < view.sides.size(); ++i)
    {
        auto& side = view.sides[i];
        const float left = static_cast<float>(i) / 2;
        SceneObject& half = root.AddChild("Side", {{left, 0}, {left + 0.5F, 1}, {0.5F, 0.5F}, {}, {-40, -24}});
        side.symbol = AddPicture(half, At({0, 1}, k_sign, k_sign));
        Text& text = AddText(half, Top(k_sign + 10), {Type::Face::Strong, 40, TextAlign::Start}, k_texts[i]);
        text.Object().SetOffsets({k_sign + 16, -k_sign - 6}, {0, 4});
        text.SetWraps(false);
        text.SetSmallestSize(Type::small.size);
        side.text = Localized(text);
        side.row = half;
    }
    return view;
}

} // namespace ZUB
