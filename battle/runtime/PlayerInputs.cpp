#include "battle/runtime/PlayerInputs.h"

#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "platform/base/Text.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{
namespace
{

void ExpectNext(const IPlayerInputs& inputs, int index, std::string_view message)
{
    if (index != inputs.InputCount())
        throw std::invalid_argument(Platform::Format(message, index, inputs.InputCount()));
}

constexpr std::string_view k_notNext = "Invalid input index {0}. Expecting input index: {1}";

int InputAt(const std::vector<int>& inputs, int index)
{
    return index >= 0 && index < std::ssize(inputs) ? inputs[static_cast<std::size_t>(index)] : k_noInput;
}

} // namespace

int IPlayerInputs::GetPreviousInput(int index) const
{
    for (int i = std::min(index, InputCount()) - 1; i >= 0; i--)
        if (const int input = GetInput(i); input != k_noInput)
            return input;
    return static_cast<int>(GameInputActions::Idle);
}

int PlayerInputs::GetInput(int index) const { return InputAt(_inputs, index); }

void PlayerInputs::SetInput(int index, int input)
{
    ExpectNext(*this, index, k_notNext);
    _inputs.push_back(input);
}

int CircularPlayerInputs::GetInput(int index) const
{
    const bool isKept = index >= 0 && index < _inputCount && index >= _inputCount - k_inputBufferSize;
    return isKept ? _inputs[static_cast<std::size_t>(index % k_inputBufferSize)] : k_noInput;
}

void CircularPlayerInputs::SetInput(int index, int input)
{
    ExpectNext(*this, index, k_notNext);
    _inputs[static_cast<std::size_t>(index % k_inputBufferSize)] = input;
    _inputCount++;
}

int ClientServerPlayerInputs::GetInput(int index) const { return InputAt(_inputs, index); }

void ClientServerPlayerInputs::SetInput(int index, int input)
{
    ExpectNext(*this, index, "Invalid input index {0}. Current input count: {1}");
    _inputs.push_back(input);
}

void ClientServerPlayerInputs::SetRemoteInput(int index, int input)
{
    if (index < 0 || index > _serverInputCount)
        throw std::invalid_argument(
            Platform::Format("Invalid remote input index {0}. Current remote input count: {1}", index, InputCount()));
    if (index == InputCount())
        _inputs.push_back(input);

    int& known = _inputs[static_cast<std::size_t>(index)];
    if (index < _serverInputCount && known != input)
        throw std::invalid_argument(
            Platform::Format("Conflict between new input {0} and old input {1} at index {2}", input, known, index));
    known = input;
    _serverInputCount = std::max(_serverInputCount, index + 1);
}

} // namespace ZUB
