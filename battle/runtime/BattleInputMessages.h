// What the battle's HUD tells of the player's hands. Hand slots are 0 to 3.
#pragma once

// clang-format off
namespace ZUB
{

struct BattleSimpleInputMessage { int Input; }; // a GameInputActions code
struct BattleCardInputMessage { int HandIndex; };
struct BattleCardBeginDragInputMessage { int HandIndex; }; // -1 when the drag ends
struct BattleCardDragInputMessage { int InitialHandIndex; int FinalHandIndex; }; // one card dropped on another

} // namespace ZUB
