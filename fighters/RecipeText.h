#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace Art
{

// Pretty-prints JSON: objects and arrays that fit stay on one line.
std::string Print(const nlohmann::ordered_json& recipe);

// A number with two decimals, and ticks as seconds with three, as an author would write them.
double Rounded(float number);
double Seconds(int tick);

} // namespace Art
