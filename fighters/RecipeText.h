#pragma once

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace Art
{

// Pretty-prints JSON: objects and arrays that fit stay on one line.
std::string Print(const nlohmann::ordered_json& recipe);

double Rounded(float number); // to two decimals
double Seconds(int tick);     // rounded to three decimals

} // namespace Art
