#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

namespace Platform::Log
{
namespace
{

TEST(Log, StackTracesAreSwitchedOn)
{
    Capture log;
    Warning("without");
    WithStackTraces(true);
    Error("with");
    WithStackTraces(false);

    ASSERT_EQ(log.entries.size(), 2U);
    EXPECT_EQ(log.entries[0].level, Level::Warning);
    EXPECT_EQ(log.entries[0].stackTrace, "");
    EXPECT_EQ(log.entries[1].text, "with");
    EXPECT_NE(log.entries[1].stackTrace, "");
}

} // namespace
} // namespace Platform::Log
