#pragma once

#include <stdexcept>
#include <string>

namespace ZUB
{

// The error codes that callers distinguish. Those from 10000 on are specific to our own backend.
enum class BackendErrorCode : int
{
    NoConnection = 2, // also after a timeout
    LinkedAccountAlreadyClaimed = 1012,
    ReceiptAlreadyUsed = 1022,
    ServiceUnavailable = 1123,
    AlreadyFriends = 1183,
    NotFriends = 1272,

    NotSignedIn = 10000,
    AccountNotFound,
    PlayerNotFound,
    InvalidRequest, // malformed, or names something that doesn't exist
    Refused,        // against the rules of the game
    Failed,         // an internal error, such as a full disk or damaged data
    StorageFailed,  // like Failed, but on this device, which stores the local backend and the player's identity
};

struct BackendError
{
    int code = 0;
    std::string message;

    BackendError() = default;
    BackendError(int code, std::string message) : code(code), message(std::move(message)) {}
    BackendError(BackendErrorCode code, std::string message) : BackendError(static_cast<int>(code), std::move(message))
    {}

    bool Is(BackendErrorCode other) const { return code == static_cast<int>(other); }
    // The message with its code, for logs.
    std::string Report() const { return message + " (error " + std::to_string(code) + ")"; }
};

// Thrown for refused and lost requests. what() is the error's report.
class BackendException : public std::runtime_error
{
public:
    explicit BackendException(BackendError error) : std::runtime_error(error.Report()), _error(std::move(error)) {}

    const BackendError& Error() const { return _error; }

private:
    BackendError _error;
};

// Whether this device's storage failed, and not the connection.
inline bool IsStorageFailure(const std::exception& failure)
{
    const auto* const refusal = dynamic_cast<const BackendException*>(&failure);
    return refusal && refusal->Error().Is(BackendErrorCode::StorageFailed);
}

} // namespace ZUB
