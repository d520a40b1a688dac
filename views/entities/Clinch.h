#pragma once

namespace ZUB
{

class BattlerEntityViewElement;

// Keeps the trunks and heads of two fighters from interpenetrating, once both are posed. That is necessary because the
// simulation only keeps their positions apart, while a lunge carries the body ahead of its position. The fighter who
// has just moved closer gives way first, then the one whose body is farther ahead.
void KeepApart(BattlerEntityViewElement& one, BattlerEntityViewElement& other);

} // namespace ZUB
