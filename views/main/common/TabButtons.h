#pragma once

#include "views/widgets/Plate.h"

#include <cstddef>
#include <span>

namespace ZUB
{

// The chosen one lies above the others, which look as they are told.
void ShowChosenTab(std::span<const Platform::Ref<Plate>> tabs, std::size_t chosen, const Plate::Style& others);

} // namespace ZUB
