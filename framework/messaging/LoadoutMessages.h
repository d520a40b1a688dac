// Messages about cards, decks and move sets. uiPosition is the world-space anchor of the menu that opens.
#pragma once

#include "framework/messaging/CardInfoTabs.h"
#include "platform/base/Vector2.h"

#include <string>

// clang-format off
namespace ZUB
{

struct OpenCardTabMessage {};
struct OpenStyleTabMessage {};

struct CardClickedMessage { std::string cardItemId; };
struct UseCardMessage { std::string cardItemId; };
struct RemoveCardMessage { std::string cardItemId; };
struct AddCardToDeckMessage { std::string cardItemId; };
struct OpenCardInfoMessage { std::string cardItemId; };
struct OpenCardInfoTabMessage { CardInfoTabs tabType; };
struct UpgradeCardMessage { std::string cardItemId; int initialLevel; }; // the level shown when the button was pressed
struct TogglePreviewMessage {};

struct BasicStateSetClickedMessage { std::string basicStateSetItemId; Platform::Vector2 uiPosition; };
struct UseBasicStateSetMessage { std::string basicStateSetItemId; };
struct RemoveBasicStateSetMessage { std::string basicStateSetItemId; };
struct AddBasicStateSetToStyleMessage { std::string basicStateSetItemId; };
struct SecondaryBasicStateSetSlotMessage {};

struct SetActiveDeckSlotMessage { int index; };
struct DeckMenuClickedMessage { Platform::Vector2 uiPosition; };
struct ShareDeckMessage {};
struct PasteDeckMessage {};
struct ClearDeckMessage {};

} // namespace ZUB
