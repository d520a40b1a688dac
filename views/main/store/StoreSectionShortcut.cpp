#include "views/main/store/StoreSectionShortcut.h"

#include "framework/messaging/StoreMessages.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "views/binding/ObservableModel.h"
#include "views/main/store/StoreSection.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void StoreSectionShortcutPresenter::Present(
    NodeGroupComposer& composer, const StoreSectionShortcutInput& input, Scope& resolver)
{
    _id = input.id;
    Object().SetName("StoreSectionShortcut " + _id);
    ShowSectionTitle(composer, title, _id, resolver);
    FollowPublisher(composer, ModelOf<IMessageBusPublisher>(input.model, composer));
    composer.FunctionNode(
        [view = Ref(*this), isSelected = input.isSelected] {
            if (view)
                view->SetSelected(isSelected->GetSilently());
        },
        input.isSelected);
}

void StoreSectionShortcutPresenter::SetSelected(bool isSelected)
{
    constexpr Plate::Style k_unselected{
        .line = Palette::ink, .ink = Palette::bone, .lineWidth = Line::panel, .lean = k_lean};
    const Plate::Style& style = isSelected ? Surface::chosen : k_unselected;
    plate->SetStyle(style);
    title->Object().Find<Text>()->SetColor(style.ink);
}

void StoreSectionShortcutPresenter::ButtonClicked() { Publish(OpenStoreSectionMessage{_id}); }

StoreSectionShortcutPresenter& BuildStoreSectionShortcut(SceneObject& root)
{
    Fill().Apply(root);
    auto& shortcut = root.Add<StoreSectionShortcutPresenter>();
    shortcut.plate = root.Add<Plate>();
    root.Add<Button>().onClick.Add(Call<&StoreSectionShortcutPresenter::ButtonClicked>(shortcut));
    root.AddChild("Reach", Fill().Inset(0, -20)).Add<Touchable>();
    Text& title = AddText(root, Fill().Inset(24, 0), {Type::Face::Display, 46});
    title.SetWraps(false);
    title.SetSmallestSize(Type::small.size);
    shortcut.title = Localized(title);
    return shortcut;
}

} // namespace ZUB
