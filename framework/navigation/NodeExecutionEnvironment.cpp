#include "framework/navigation/NodeExecutionEnvironment.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"

namespace ZUB
{

void NodeExecutionEnvironment::WriteDebugShowScreen(const std::string& name)
{
    Platform::Log::Info(Platform::Format("Show screen: {0}", name));
    AddDisposable(
        Platform::DisposableHandle([name] { Platform::Log::Info(Platform::Format("Hide screen: {0}", name)); }));
}

} // namespace ZUB
