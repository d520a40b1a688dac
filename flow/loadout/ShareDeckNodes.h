// Exchanging decks with other players.
#pragma once

#include "framework/navigation/NavigationLeafNodes.h"

namespace ZUB
{

class ShareDeckNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

// Imports the deck from the clipboard, without cards that the player doesn't own.
class PasteDeckNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
