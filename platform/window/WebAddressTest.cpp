#include "platform/window/WebAddress.h"

#include "platform/base/LogCapture.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

TEST(WebAddressTest, OpensNothingElse)
{
    const Log::Capture log;
    for (const char* address :
         {"", "rules", "httpx://a.example", "file:///etc/passwd", "javascript:alert(1)", "--help",
          "https://a.example/ --help", "https://a.example/\n"})
        EXPECT_FALSE(OpenWebAddress(address)) << address;
    EXPECT_TRUE(OpenWebAddress("https://a.example/rules?a=1&b=$(id)"));
    // Without a window, the address is logged instead of opened.
    EXPECT_THAT(log.Texts(Log::Level::Info), testing::ElementsAre("Open https://a.example/rules?a=1&b=$(id)"));
}

} // namespace
} // namespace Platform
