#pragma once

namespace ZUB
{

class BattlerEntityViewElement;

// Keeps the trunks and heads of two fighters from interpenetrating, once both are posed. The simulation only keeps
// their positions apart, while their animations lunge ahead of these. The fighter who has just moved closer gives way
// first, then the one who is farther ahead of his position.
void KeepApart(BattlerEntityViewElement& one, BattlerEntityViewElement& other);

} // namespace ZUB
