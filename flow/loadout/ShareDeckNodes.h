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

// Takes over those cards of the clipboard's deck that the player owns.
class PasteDeckNode final : public SimpleNavigationLeafNodeBase
{
public:
    using SimpleNavigationLeafNodeBase::SimpleNavigationLeafNodeBase;

protected:
    Platform::Task<NavigationCommand>
    Execute(NavigationCommand command, Platform::Scope& container, Platform::CancellationToken cancellation) override;
};

} // namespace ZUB
