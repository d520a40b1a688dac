#pragma once

#include "app/Game.h"

#include <string>
#include <vector>

class Chance;
class Findings;
namespace ZUB
{
struct BackendContent;
}

// Publishes a random message that has a subscriber, as a view could. Reaches parts that random touches rarely find.
void PublishAny(
    const ZUB::Game& game, const ZUB::BackendContent& content, const std::vector<std::string>& playerIds,
    Chance& chance, Findings& findings);

// Like PublishAny, but picks one of these messages.
void PublishOneOf(const ZUB::Game& game, const std::vector<std::string>& messages, Chance& chance, Findings& findings);
