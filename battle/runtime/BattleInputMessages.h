// The player's inputs, as the battle's HUD publishes them. Hand slots are 0 to 3.
#pragma once

// clang-format off
namespace ZUB
{

struct BattleSimpleInputMessage { int input; }; // a GameInputActions code
struct BattleCardInputMessage { int handIndex; };
struct BattleCardBeginDragInputMessage { int handIndex; }; // -1 when the drag ends
struct BattleCardDragInputMessage { int initialHandIndex; int finalHandIndex; }; // one card dropped on another

} // namespace ZUB
