#pragma once

#include <map>
#include <string>

namespace ZUB
{

// What a player pressed in a battle: GameInputActions codes by tick. In all other ticks, the input is Idle.
using InputRecording = std::map<int, int>;

// The text has one line for each entry, such as "412 HomingDash" or "412 5". "#" starts a comment.
std::string ToText(const InputRecording& recording);
// Throws std::runtime_error with one line that names the source and the line.
InputRecording ParseInputRecording(const std::string& text, const std::string& source);

} // namespace ZUB
