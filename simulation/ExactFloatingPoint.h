#pragma once

#if defined(__SSE2__)
#include <xmmintrin.h>
#else
#include <cfenv>
#endif

namespace ZUB
{

// A scope guard: while it exists, the thread rounds to nearest and doesn't flush denormals to zero. Merely loading a
// library that was built with -ffast-math can change these modes.
class ExactFloatingPoint
{
#if defined(__SSE2__)
public:
    ExactFloatingPoint() : _before(_mm_getcsr())
    {
        if ((_before & ~k_flags) != k_default)
            _mm_setcsr(k_default);
    }
    ~ExactFloatingPoint()
    {
        if ((_before & ~k_flags) != k_default)
            _mm_setcsr(_before);
    }

private:
    static constexpr unsigned k_default = 0x1f80; // MXCSR with all exceptions masked
    static constexpr unsigned k_flags = 0x3f;     // MXCSR bits of the exceptions raised so far
    unsigned _before;
#else
public:
    ExactFloatingPoint()
    {
        std::fegetenv(&_before);
        std::fesetenv(FE_DFL_ENV);
    }
    ~ExactFloatingPoint() { std::fesetenv(&_before); }

private:
    std::fenv_t _before;
#endif

public:
    ExactFloatingPoint(const ExactFloatingPoint&) = delete;
    ExactFloatingPoint& operator=(const ExactFloatingPoint&) = delete;
};

} // namespace ZUB
