#include "battle/content/Arenas.h"

#include "platform/base/JsonReader.h"

namespace ZUB
{

void Arenas::Read(Platform::JsonReader& json, const ContentLinks& /*content*/)
{
    json.Required("fight", fight);
    json.Required("practice", practice);
}

} // namespace ZUB
