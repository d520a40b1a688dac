#pragma once

#include "services/BackendError.h"

namespace ZUB
{

// The backend refused a request, or couldn't be reached.
class PlayFabErrorException : public BackendException
{
public:
    using BackendException::BackendException;

    // Whether the same request may succeed a little later.
    bool IsRetryable() const;
};

// Only this one change was refused: other pending changes can still be saved.
class ChangeRefused : public PlayFabErrorException
{
public:
    using PlayFabErrorException::PlayFabErrorException;
};

} // namespace ZUB
