#pragma once

namespace ZUB
{

// These return the same bits on every machine. The standard library's sine and cosine don't guarantee that.
float SineOfDegrees(float degrees);
float CosineOfDegrees(float degrees);

} // namespace ZUB
