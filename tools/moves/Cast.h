#pragma once

#include "fighters/PoseSolver.h"
#include "platform/stage/Figure.h"
#include "tools/moves/Studio.h"

#include <memory>
#include <string_view>

// The model of a fighter, or of something that fighters hold or throw, by file name. Created on first use.
// Throws std::out_of_range if there is no such model.
std::shared_ptr<const Platform::FigureModel> ModelOf(std::string_view name);

void Stand(Platform::Figure& figure, const Art::Pose& pose);
Platform::Figure& AddFighter(Studio& studio, std::string_view name, const Art::Pose& pose);
