#include "metagame/PlayFabErrorException.h"

namespace ZUB
{

bool PlayFabErrorException::IsRetryable() const
{
    constexpr int k_transientCodes[] = {
        2,    // no connection
        1123, // the service is unavailable
        1127, // an upstream service is unavailable
        1133, // concurrent change of the same data
        1199, // too many requests
        1287, // too many changes
        1342, // too many concurrent requests
    };
    return std::ranges::find(k_transientCodes, Error().code) != std::end(k_transientCodes);
}

} // namespace ZUB
