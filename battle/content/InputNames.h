#pragma once

#include "platform/base/JsonReader.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{

// How authored files name inputs.
constexpr Platform::EnumName<GameInputActions> k_inputNames[] = {
    {"Idle", GameInputActions::Idle},           {"Guard", GameInputActions::Guard},
    {"DodgeLeft", GameInputActions::DodgeLeft}, {"DodgeRight", GameInputActions::DodgeRight},
    {"Backdash", GameInputActions::Backdash},   {"HomingDash", GameInputActions::HomingDash},
    {"Normal", GameInputActions::Normal},       {"Card0", GameInputActions::Card0},
    {"Card1", GameInputActions::Card1},         {"Card2", GameInputActions::Card2},
    {"Card3", GameInputActions::Card3},         {"Super01", GameInputActions::Super01},
    {"Super02", GameInputActions::Super02},     {"Super03", GameInputActions::Super03},
    {"Super10", GameInputActions::Super10},     {"Super12", GameInputActions::Super12},
    {"Super13", GameInputActions::Super13},     {"Super20", GameInputActions::Super20},
    {"Super21", GameInputActions::Super21},     {"Super23", GameInputActions::Super23},
    {"Super30", GameInputActions::Super30},     {"Super31", GameInputActions::Super31},
    {"Super32", GameInputActions::Super32},
};

} // namespace ZUB
