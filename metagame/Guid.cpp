#include "metagame/Guid.h"

#include <random>

namespace ZUB
{

std::string NewGuid()
{
    constexpr std::string_view k_digits = "0123456789abcdef";
    constexpr std::string_view k_form = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx"; // says that it is random

    std::random_device random;
    std::string guid(k_form);
    for (char& character : guid)
        if (character == 'x')
            character = k_digits[random() % k_digits.size()];
    return guid;
}

} // namespace ZUB
