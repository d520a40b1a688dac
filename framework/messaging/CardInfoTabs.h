#pragma once

namespace ZUB
{

enum class CardInfoTabs
{
    Special,
    Starter,
    Linker,
    Finisher,
};

} // namespace ZUB
