#pragma once

#include "fighters/PoseSolver.h"
#include "platform/stage/Figure.h"
#include "tools/moves/Studio.h"

#include <memory>
#include <string_view>

// A fighter, or what fighters hold and throw, by the name of its file; made when first asked for. Throws
// std::out_of_range for one that doesn't exist.
std::shared_ptr<const Platform::FigureModel> ModelOf(std::string_view name);

void Stand(Platform::Figure& figure, const Art::Pose& pose);
Platform::Figure& AddFighter(Studio& studio, std::string_view name, const Art::Pose& pose);
