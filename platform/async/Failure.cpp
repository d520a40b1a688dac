#include "platform/async/Failure.h"

#include "platform/async/CancellationToken.h"
#include "platform/base/Log.h"
#include "platform/base/TypeName.h"

namespace Platform
{

std::string Describe(const std::exception_ptr& exception)
{
    try
    {
        std::rethrow_exception(exception);
    }
    catch (const std::exception& error)
    {
        return TypeNameOf(error) + ": " + error.what();
    }
    catch (const OperationCancelled&)
    {
        return "cancelled";
    }
    catch (...)
    {
        return "an exception of an unknown kind";
    }
}

void LogFailure(std::string_view what, const std::exception_ptr& exception)
{
    try
    {
        std::rethrow_exception(exception);
    }
    catch (const OperationCancelled&)
    {}
    catch (...)
    {
        Log::Error(std::string(what) + ": " + Describe(exception));
    }
}

} // namespace Platform
