#pragma once

#include "battle/runtime/BattleInputsBase.h"

namespace ZUB
{

// An online player's inputs. The game server confirms them in order. The server is authoritative, even for the local
// player's inputs.
class ClientServerPlayerInputs final : public IPlayerInputs
{
public:
    ClientServerPlayerInputs() = default;
    // All `inputs` count as confirmed.
    explicit ClientServerPlayerInputs(std::vector<int> inputs)
        : _inputs(std::move(inputs)), _serverInputCount(static_cast<int>(_inputs.size()))
    {}

    int InputCount() const override { return static_cast<int>(_inputs.size()); }
    int ServerInputCount() const { return _serverInputCount; } // confirmed inputs, never more than InputCount()
    int GetInput(int index) const override;
    void SetInput(int index, int input) override;

    // Sets an input that the server has confirmed. The same input may come again, but a gap or a different value throws
    // std::invalid_argument.
    void SetRemoteInput(int index, int input);

private:
    std::vector<int> _inputs;
    int _serverInputCount = 0;
};

class ClientServerBattleInputs final : public BattleInputsBase<ClientServerPlayerInputs>
{
public:
    ClientServerBattleInputs() : BattleInputsBase(2) {}

    int GetFirstUnconfirmedIndex() const override { return MinimumOf(&ClientServerPlayerInputs::ServerInputCount); }
};

} // namespace ZUB
