#include "flow/loadout/ShareDeckNodes.h"

#include "flow/loadout/Deck.h"
#include "flow/loadout/DeckText.h"
#include "framework/screens/MessageModel.h"
#include "metagame/IPlayerInventory.h"
#include "platform/base/Log.h"
#include "platform/container/Scope.h"
#include "services/Sharing.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

Task<NavigationCommand> ShareDeckNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    if (co_await ShareOrCopy(*container.Resolve<ISharing>(), DeckText::Write(DeckOf(container))))
        container.Resolve<IMessageModel>()->NewMessage(Messages::Copied);
    co_return NavigationCommand();
}

Task<NavigationCommand> PasteDeckNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const std::string text = container.Resolve<ISharing>()->ClipboardText();
    const std::string_view payload = DeckText::FindPayload(text);
    if (payload.empty())
        return Task<NavigationCommand>::FromResult({});

    const auto messages = container.Resolve<IMessageModel>();
    try
    {
        const auto shared = DeckText::Read(payload);
        if (!shared)
            throw std::invalid_argument("It says that there is no deck.");
        const auto inventory = container.Resolve<IPlayerInventory>();
        auto deck = DeckOf(container);
        for (std::size_t slot = 0; slot < std::min(deck.size(), shared->size()); ++slot)
            deck[slot] = inventory->HasCard((*shared)[slot]) ? (*shared)[slot] : "";
        SetDeck(container, std::move(deck));
        messages->NewMessage(Messages::DeckImported);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("Failed to parse the deck list: ") + failure.what());
        messages->NewMessage(Messages::DeckImportFailed);
    }
    return Task<NavigationCommand>::FromResult({});
}

} // namespace ZUB
