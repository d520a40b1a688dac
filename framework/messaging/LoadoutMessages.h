// Cards, decks and move sets. Positions are those of a menu's anchor in world space.
#pragma once

#include "framework/messaging/CardInfoTabs.h"
#include "platform/base/Vector2.h"

#include <string>

// clang-format off
namespace ZUB
{

struct OpenCardTabMessage {};
struct OpenStyleTabMessage {};

struct CardClickedMessage { std::string CardItemId; };
struct UseCardMessage { std::string CardItemId; };
struct RemoveCardMessage { std::string CardItemId; };
struct AddCardToDeckMessage { std::string CardItemId; };
struct OpenCardInfoMessage { std::string CardItemId; };
struct OpenCardInfoTabMessage { CardInfoTabs TabType; };
struct UpgradeCardMessage { std::string CardItemId; int InitialLevel; }; // the level shown when the button was pressed
struct TogglePreviewMessage {};

struct BasicStateSetClickedMessage { std::string BasicStateSetItemId; Platform::Vector2 UIPosition; };
struct UseBasicStateSetMessage { std::string BasicStateSetItemId; };
struct RemoveBasicStateSetMessage { std::string BasicStateSetItemId; };
struct AddBasicStateSetToStyleMessage { std::string BasicStateSetItemId; };
struct SecondaryBasicStateSetSlotMessage {};

struct SetActiveDeckSlotMessage { int Index; };
struct DeckMenuClickedMessage { Platform::Vector2 UIPosition; };
struct ShareDeckMessage {};
struct PasteDeckMessage {};
struct ClearDeckMessage {};

} // namespace ZUB
