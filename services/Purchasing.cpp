#include "services/Purchasing.h"

#include <charconv>

namespace ZUB
{

std::uint32_t ToHundredths(std::string_view decimal)
{
    const auto point = std::min(decimal.find('.'), decimal.size());
    std::string digits(decimal.substr(0, point));
    for (std::size_t i = 1; i <= 2; ++i)
        digits += point + i < decimal.size() ? decimal[point + i] : '0';

    std::uint32_t hundredths = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), hundredths);
    if (point == 0 || error != std::errc() || end != digits.data() + digits.size())
        throw std::invalid_argument("\"" + std::string(decimal) + "\" is no price");
    return hundredths;
}

} // namespace ZUB
