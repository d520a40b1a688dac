#include "views/main/common/TabButtons.h"

#include "platform/text/Text.h"
#include "views/widgets/Style.h"

namespace ZUB
{

void ShowChosenTab(std::span<const Platform::Ref<Plate>> tabs, std::size_t chosen, const Plate::Style& others)
{
    for (std::size_t i = 0; i < tabs.size(); ++i)
    {
        const Plate::Style& style = i == chosen ? Surface::chosen : others;
        tabs[i]->SetStyle(style);
        tabs[i]->Object().FindBelow<Platform::Text>()->SetColor(style.ink);
    }
    tabs[chosen]->Object().MoveLast();
}

} // namespace ZUB
