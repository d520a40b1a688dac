#include "battle/runtime/LocalPlayerInputUpdater.h"

#include "battle/runtime/IPlayerInputs.h"

namespace ZUB
{
namespace
{

constexpr int k_idle = static_cast<int>(GameInputActions::Idle);
constexpr int k_guard = static_cast<int>(GameInputActions::Guard);

int HeldAfter(int input) { return input == k_guard ? k_guard : k_idle; }

} // namespace

void LocalPlayerInputUpdater::SetLocalPlayerInput(int input)
{
    // If a guard or its release lasted less than a frame, the next press replaces it.
    if (!_localPlayerInputs.empty() && (_localPlayerInputs.back() == k_idle || _localPlayerInputs.back() == k_guard))
        _localPlayerInputs.pop_back();
    if (_localPlayerInputs.size() < k_queuedInputLimit)
        _localPlayerInputs.push_back(input);
}

void LocalPlayerInputUpdater::Update(int frame)
{
    if (_playerInputs.InputCount() >= frame)
        return;
    const auto write = [this](int input) { _playerInputs.SetInput(_playerInputs.InputCount(), input); };
    while (_playerInputs.InputCount() + std::ssize(_localPlayerInputs) < frame)
        write(_heldInput);
    if (_localPlayerInputs.empty())
        return;
    for (const int input : _localPlayerInputs)
        write(input);
    _heldInput = HeldAfter(_localPlayerInputs.back());
    _localPlayerInputs.clear();
}

void DisconnectedLocalPlayerInputUpdater::Update(int /*frame*/) { _localPlayerInput = HeldAfter(_localPlayerInput); }

} // namespace ZUB
