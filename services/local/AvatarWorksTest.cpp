#include "services/local/AvatarWorks.h"

#include "services/local/TestFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace ZUB
{
namespace
{

TEST(AvatarWorksTest, NobodyFillsTheDiskWithPictures)
{
    const TestFolder folder;
    const AvatarWorks works(folder.File("made"), 3);
    int made = 0;
    const auto get = [&](const std::string& avatarId, int size) {
        return works.Get(avatarId, {{"size", std::to_string(size)}}, ".png", [&] { return std::to_string(++made); });
    };
    get("ada", 0);
    for (int size = 0; size < 10; ++size)
        get("ben", size);
    EXPECT_EQ(get("ben", 9), "11") << "the latest stays";
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.File("made")), {}), 3);
    works.Forget("ben");
    EXPECT_EQ(get("ben", 9), "12");
}

} // namespace
} // namespace ZUB
