#pragma once

#include "framework/messaging/IMessage.h"

#include <memory>
#include <string>
#include <string_view>

namespace ZUB
{

// Parses a message: its name and, if it has any, its fields, as in
//
//     OpenStoreSectionMessage {"categoryId": "Coins"}
//
// Absent fields keep their defaults; a field's first letter may be upper or lower case. Null for an unknown name.
// Throws a JsonError for invalid fields.
std::shared_ptr<const IMessage> ReadMessage(std::string_view text);

} // namespace ZUB
