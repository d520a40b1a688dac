#include "views/widgets/TextNumberProvider.h"

#include "platform/text/Text.h"

#include <cmath>

namespace ZUB
{

void TextNumberProvider::SetFactor(float factor)
{
    _factor = factor;
    if (auto* text = Object().Find<Platform::Text>())
        text->SetText(std::to_string(std::llrint(static_cast<double>(baseValue) * factor)));
}

} // namespace ZUB
