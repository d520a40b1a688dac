#pragma once

#include "services/local/FunctionCall.h"

#include <nlohmann/json_fwd.hpp>

namespace ZUB
{

nlohmann::ordered_json StartTraining(FunctionCall& call);
nlohmann::ordered_json AccelerateTraining(FunctionCall& call);
nlohmann::ordered_json CompleteTraining(FunctionCall& call);

} // namespace ZUB
