#include "platform/base/File.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

namespace ZUB
{
namespace
{

// Navigation nodes refer to dialogs by name, and no other test would notice if a dialog was missing.
TEST(AskedDialogsTest, AreAllThere)
{
    static const std::regex s_dialog(R"re("(\w+Dialog)")re");
    int count = 0;
    for (const char* folder : {"app", "flow"})
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        {
            const std::string source = file.is_regular_file() ? Platform::ReadFile(file.path()) : "";
            for (std::sregex_iterator found(source.begin(), source.end(), s_dialog), end; found != end; ++found)
            {
                const std::string id = (*found)[1];
                EXPECT_TRUE(std::filesystem::exists("content/views/dialogs/" + id + ".json"))
                    << file.path() << " asks for " << id;
                ++count;
            }
        }
    EXPECT_GT(count, 0);
}

} // namespace
} // namespace ZUB
