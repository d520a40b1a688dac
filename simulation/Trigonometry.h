#pragma once

namespace ZUB
{

// The same bits on every machine, which the system library's sine and cosine don't promise.
float SineOfDegrees(float degrees);
float CosineOfDegrees(float degrees);

} // namespace ZUB
