#include "platform/net/Packet.h"

#include <gmock/gmock.h>

namespace Platform
{
namespace
{

TEST(PacketTest, CutsTextsBetweenCharacters)
{
    const std::string sword = "\xE5\x88\x80"; // a character of three bytes
    std::string name;
    for (int i = 0; i < 25; i++)
        name += sword;
    const std::pair<std::string, std::string> cases[] = {
        {"Ada", "Ada"},
        {"", ""},
        {std::string(70, 'a'), std::string(61, 'a')},
        {name, name.substr(0, 20 * sword.size())},
        {std::string(60, 'a') + sword, std::string(60, 'a')},
        {std::string(100, '\x80'), ""}, // invalid UTF-8
    };
    for (const auto& [text, arrived] : cases)
    {
        PacketWriter writer;
        writer.Text(text, 61);
        PacketReader reader(writer.Written());
        EXPECT_EQ(reader.Text(61), arrived);
        EXPECT_TRUE(reader.IsWhole());
    }
}

TEST(PacketTest, ReadsWhatWasWritten)
{
    PacketWriter writer;
    writer.Byte(200);
    writer.Int(-2);
    writer.Float(0.1F);
    EXPECT_THAT(writer.Written(), testing::ElementsAre(200, 0xFE, 0xFF, 0xFF, 0xFF, 0xCD, 0xCC, 0xCC, 0x3D));

    PacketReader reader(writer.Written());
    EXPECT_EQ(reader.Byte(), 200);
    EXPECT_EQ(reader.Int(), -2);
    EXPECT_EQ(reader.Float(), 0.1F);
    EXPECT_TRUE(reader.IsWhole());
    reader.Byte();
    EXPECT_FALSE(reader.IsWhole());
}

} // namespace
} // namespace Platform
