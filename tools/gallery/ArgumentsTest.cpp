#include "tools/gallery/Arguments.h"

#include <gmock/gmock.h>

namespace Gallery
{
namespace
{

TEST(ArgumentsTest, ReadsAllOptions)
{
    const Arguments arguments = ParseArguments(
        {"--page", "list", "--size", "1080x1920", "--frames", "5", "--screenshot", "a.png", "--touch",
         "540,300; 100,900-100,200"});
    EXPECT_EQ(arguments.page, "list");
    EXPECT_EQ(arguments.width, 1080);
    EXPECT_EQ(arguments.height, 1920);
    EXPECT_EQ(arguments.frames, 5);
    EXPECT_EQ(arguments.screenshot, "a.png");
    EXPECT_THAT(arguments.touches, testing::ElementsAre(Touch{{540, 300}, {540, 300}}, Touch{{100, 900}, {100, 200}}));
}

TEST(ArgumentsTest, SaysWhatIsWrongInOneLine)
{
    const std::vector<std::string> cases[] = {
        {"--pages"},
        {"cover"},
        {"--page"},
        {"--size", "1080"},
        {"--size", "0x10"},
        {"--size", "9x9x9"},
        {"--size", "99999x1"},
        {"--frames", "0"},
        {"--frames", "many"},
        {"--frames", "99999999999"},
        {"--touch", ""},
        {"--touch", "1"},
        {"--touch", "1,2;"},
        {"--touch", "1,2 3,4"},
        {"--touch", "1,2-"},
        {"--touch", "-1,2"}};
    for (const auto& wrong : cases)
        try
        {
            ParseArguments(wrong);
            ADD_FAILURE() << testing::PrintToString(wrong);
        }
        catch (const UsageError& error)
        {
            EXPECT_THAT(
                error.what(), testing::AllOf(testing::HasSubstr(wrong[0]), testing::Not(testing::HasSubstr("\n"))));
        }
}

} // namespace
} // namespace Gallery
