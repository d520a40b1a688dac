#include "views/main/loadout/AddBasicStateSetToStyle.h"

#include "framework/screens/AddBasicStateSetToStyleModel.h"
#include "platform/text/Text.h"
#include "views/main/loadout/LoadoutBasicStateSet.h"
#include "views/main/loadout/LoadoutStyle.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void AddBasicStateSetToStylePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    screen.Request(
        composer,
        LoadoutStyleInput{
            screen.instance, ConstantValue::Create(Slot(styleRoot)), screen.shouldFadeOut, ConstantValue::True()});
    const auto moveSet = ExtractFromNotNullToValue(
        screen.Model<IObservableAddBasicStateSetToStyleModel>(composer), composer,
        [](const auto& model) -> const auto& { return model->BasicStateSetItemIdToAdd(); });
    composer.SingleFactoryNode(
        moveSet, [=, root = basicStateSetToAddRoot](NodeGroupComposer& child, const std::optional<std::string>& id) {
            if (id && !id->empty())
                screen.Request(
                    child,
                    LoadoutBasicStateSetInput{screen.instance, ConstantValue::Create(root), screen.shouldFadeOut}, *id);
        });
}

AddBasicStateSetToStylePresenter& BuildAddBasicStateSetToStyle(SceneObject& root)
{
    auto& view = AddScreen<AddBasicStateSetToStylePresenter>(root);
    view.styleRoot = root.AddChild("Style", At({0.5F, 1}, 1000, LoadoutStylePresenter::k_height));
    Text& hint = AddText(
        root, Top(200).Inset(100, 0).Down(LoadoutStylePresenter::k_height + 40), Type::heading, "loadout.add-move-set");
    hint.SetSmallestSize(Type::body.size);
    view.basicStateSetToAddRoot = root.AddChild(
        "Move set", At({0.5F, 1}, 920, LoadoutBasicStateSetPresenter::k_unlockedHeight)
                        .Down(LoadoutStylePresenter::k_height + 260));
    view.slots = {view.styleRoot, view.basicStateSetToAddRoot};
    return view;
}

} // namespace ZUB
