#include "platform/base/JsonNesting.h"

#include <gtest/gtest.h>

#include <string>

namespace Platform
{
namespace
{

TEST(JsonNestingTest, TellsWhatTheStackWouldNotBear)
{
    const std::string deep(1000, '[');
    EXPECT_TRUE(IsNestedTooDeeply(deep));
    EXPECT_TRUE(IsNestedTooDeeply(R"({"a": "\"", "b": )" + deep));
    EXPECT_FALSE(IsNestedTooDeeply(R"(["\")" + deep + R"(\\", [{}]])")) << "only a text";

    std::string wide = "[0";
    for (int i = 0; i < 1000; i++)
        wide += ", [{}]";
    EXPECT_FALSE(IsNestedTooDeeply(wide + "]"));
    EXPECT_EQ(CountElements(wide + "]"), 3001U);
    EXPECT_EQ(CountElements(R"({"a": "[,\",{,", "b": 1})"), 2U);
}

} // namespace
} // namespace Platform
