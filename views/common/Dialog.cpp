#include "views/common/Dialog.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/NavigationParameters.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "views/common/Beads.h"
#include "views/common/DialogContent.h"
#include "views/common/Halftone.h"
#include "views/content/ItemViewData.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Shown when a dialog's record is missing, so that the player isn't stuck.
const DialogContent k_withoutText{
    .kind = DialogContent::Kind::Simple,
    .title = "dialogs.without-text.title",
    .message = "dialogs.without-text.message",
    .acceptText = "dialogs.without-text.accept",
    .rejectText = "dialogs.without-text.reject"};

} // namespace

void DialogPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    using Kind = DialogContent::Kind;
    const auto data = screen.Model<DialogViewData>(composer);
    const auto id = SelectToValue(data, composer, [](const auto& current) { return current ? current->id : ""; });
    const auto contents = screen.scope->Resolve<IAssetLoaderCreator<DialogContent>>();
    const auto content = contents->LoadAsset(composer, id);
    const auto status = contents->GetLoadingStatus(composer, id);
    composer.SingleFactoryNode(
        data, content, [=, view = Ref(*this)](NodeGroupComposer& child, const auto& current, const auto& shown) {
            if (!view)
                return;
            view->cancel->Object().SetActive(current && current->allowCancel);
            view->Show(shown ? *shown : DialogContent(), current ? current->name : "");
            if (shown && shown->kind == Kind::Purchase)
                view->PresentPurchase(child, screen, shown->message);
        });
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view || id->GetSilently().empty() || status->GetSilently() != AssetLoadStatus::Failed)
                return;
            Log::Error("The dialog " + id->GetSilently() + " has no record");
            view->Show(k_withoutText, "");
        },
        status, id);
}

void DialogPresenter::Show(const DialogContent& content, const std::string& name)
{
    Localized(*title).SetReference("Core", content.title);
    const auto text = std::make_shared<LocalizedString>("Core", content.message);
    text->Set("name", name);
    Localized(*message).SetString(text);
    Localized(LabelOf(*reject)).SetReference("Core", content.rejectText);
    reject->Object().SetActive(!content.rejectText.empty());
    SetLook(*accept, content.kind == DialogContent::Kind::Purchase ? Look::reward : Look::primary);
    ShowAccept(content.acceptText.empty() ? nullptr : std::make_shared<LocalizedString>("Core", content.acceptText));
}

void DialogPresenter::ShowAccept(std::shared_ptr<LocalizedString> text, std::shared_ptr<const Sprite> picture)
{
    accept->Object().SetActive(text != nullptr);
    loading->SetActive(text == nullptr);
    acceptImage->Object().SetActive(picture != nullptr);
    acceptImage->SetSprite(std::move(picture));
    Localized(LabelOf(*accept)).SetString(std::move(text));
}

void DialogPresenter::PresentPurchase(
    NodeGroupComposer& composer, const PresentedScreen& screen, const std::string& messageEntry)
{
    const auto product = screen.Model<StoreItemProductData>(composer);
    const auto rewards = screen.scope->Resolve<IAssetLoaderCreator<RewardViewData>>();
    const auto itemId =
        SelectToValue(product, composer, [](const auto& current) { return current ? current->itemId : ""; });
    // Models identify currencies by code, view data by name.
    const auto currencyId = SelectToValue(product, composer, [](const auto& current) -> std::string {
        return !current                    ? ""
               : current->currency == "SC" ? "Coins"
               : current->currency == "HC" ? "Drops"
                                           : current->currency;
    });
    const auto item = rewards->LoadAsset(composer, itemId);
    const auto currency = rewards->LoadAsset(composer, currencyId);

    const auto text = std::make_shared<LocalizedString>("Core", messageEntry);
    text->Set("item-name", "");
    Localized(*message).SetString(text);
    composer.FunctionNode(
        [=] {
            if (const auto current = item->GetSilently(); current && current->displayName)
            {
                text->Set("item-name", current->displayName);
                text->Refresh();
            }
        },
        item);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto current = GetValue(subscriptions, currency);
        const auto bought = GetValue(subscriptions, product);
        if (!view || !current || !current->amountString || !bought)
            return;
        const auto price = current->amountString->CopyReference();
        price->Set("amount", bought->price);
        view->ShowAccept(price, current->amountIcon);
    });
}

DialogPresenter& BuildDialog(SceneObject& root)
{
    auto& dialog = AddScreen<DialogPresenter>(root);
    root.Add<Halftone>().SetColor(Palette::night);

    SceneObject& content = root.AddChild("Content", Centre(940, 640));
    dialog.content = content;
    Plate& panel = AddPanel(content, Fill());
    dialog.message = AddText(panel, Fill(), {Type::Face::Body, 50});
    dialog.message->Object().SetOffsets({70, 230}, {-70, -110});

    Plate& banner = AddPanel(content, At({0, 1}, 780, 136).Left(26).Up(62), Surface::chili);
    dialog.title = AddText(banner, Fill().Inset(40, 0), Type::heading);
    dialog.title->SetWraps(false);
    dialog.title->SetSmallestSize(Type::strong.size);

    SceneObject& buttons = AddRow(panel, Bottom(Space::touch).Inset(60, 0).Up(52), Space::usual);
    dialog.reject = AddButton(buttons, Look::quiet, "", Publish<RejectMessage>(dialog));
    dialog.accept = AddButton(buttons, Look::primary, "", Publish<AcceptMessage>(dialog));
    dialog.acceptImage = AddPicture(FaceOf(*dialog.accept), At({0, 0.5F}, 84, 84).Right(50));
    dialog.loading = AddBeads(buttons, Fill());
    dialog.cancel =
        AddButton(content, At({1, 1}, 130, 120).Up(54).Right(20), Look::quiet, "", Publish<CancelMessage>(dialog));
    LabelOf(*dialog.cancel).SetText("X");
    return dialog;
}

} // namespace ZUB
