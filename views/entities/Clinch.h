#pragma once

namespace ZUB
{

class BattlerEntityViewElement;

// Two who lunge at each other would end up in one place, since the battle keeps apart where they stand, not where their
// moves carry them. Once both are posed, this keeps their heads and trunks apart: first whoever has just come nearer
// gives way, then whoever is farther ahead of where he stands.
void KeepApart(BattlerEntityViewElement& one, BattlerEntityViewElement& other);

} // namespace ZUB
