#include "metagame/Guid.h"

#include <unistd.h>

namespace ZUB
{

std::string NewGuid()
{
    constexpr std::string_view k_digits = "0123456789abcdef";
    constexpr std::string_view k_form = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx"; // version 4: random

    // getentropy, because std::random_device takes a thousand times as long on some machines.
    std::array<unsigned char, k_form.size()> random;
    if (getentropy(random.data(), random.size()) != 0)
        throw std::runtime_error("The system gives no random numbers");

    std::string guid(k_form);
    for (std::size_t i = 0; i < guid.size(); ++i)
        if (guid[i] == 'x')
            guid[i] = k_digits[random[i] % k_digits.size()];
    return guid;
}

} // namespace ZUB
