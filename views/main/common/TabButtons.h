#pragma once

#include "views/widgets/Plate.h"

#include <cstddef>
#include <span>

namespace ZUB
{

// Highlights the chosen tab and draws it above the others, which get the given style.
void ShowChosenTab(std::span<const Platform::Ref<Plate>> tabs, std::size_t chosen, const Plate::Style& others);

} // namespace ZUB
