#pragma once

#include "framework/messaging/IMessage.h"

#include <memory>
#include <string>
#include <string_view>

namespace ZUB
{

// The message that a text stands for: a name and, if need be, its fields, as in
//
//     OpenStoreSectionMessage {"categoryId": "Coins"}
//
// Absent fields keep their defaults; a field's first letter may be large or small. Null for a name that no message has.
// Throws a JsonError for fields that don't fit.
std::shared_ptr<const IMessage> ReadMessage(std::string_view text);

} // namespace ZUB
