#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace Art
{

// As an author would write it: on one line what fits there.
std::string Print(const nlohmann::ordered_json& recipe);

// As many digits as anybody would write.
double Rounded(float number);
double Seconds(int tick);

} // namespace Art
