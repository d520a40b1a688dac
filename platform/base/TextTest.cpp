#include "platform/base/Text.h"

#include "platform/base/TypeName.h"

#include <gtest/gtest.h>

#include <limits>

namespace Platform
{
namespace
{

TEST(Format, FillsPlaceholders)
{
    EXPECT_EQ(
        Format("Capacity requested is too large. Start: {0} End: {1} Requested: {2}", 0, 3, 4),
        "Capacity requested is too large. Start: 0 End: 3 Requested: 4");
    EXPECT_EQ(Format("{1} {0} {1}", "a", std::string("b")), "b a b");
    EXPECT_EQ(Format("Player{0:D6}", 42), "Player000042");
    EXPECT_EQ(Format("{0:D3} {1:D1}", -7, 1234), "-007 1234");
    EXPECT_EQ(Format("{0:0}% {1:0.00} {2:0}", 49.5f, 1.0 / 3, -0.2), "50% 0.33 0");
    EXPECT_EQ(
        Format("{0} {1} {2}", true, 0.1f, std::numeric_limits<std::uint64_t>::max()), "True 0.1 18446744073709551615");
}

TEST(Format, LeavesTheRestAlone)
{
    // Patterns may come from data, so malformed ones must do no harm.
    for (const char* text : {"{", "}", "{0", "{1}", "{99999999999999999999}", "{a}", "{0 }", "{-1}", "{}", "a{"})
        EXPECT_EQ(Format(text, "x"), text);
    EXPECT_EQ(Format("{{0}} {0}", "{0}"), "{0} {0}");
    EXPECT_EQ(Format("{0:0." + std::string(1000, '0') + "}", 1.5), "1.5" + std::string(49, '0'));
}

template <typename T>
struct Outer
{
    struct Inner
    {};
};
struct Base
{
    virtual ~Base() = default;
};
struct Derived : Base
{};

TEST(TypeName, IsShort)
{
    EXPECT_EQ(TypeName<Derived>(), "Derived");
    EXPECT_EQ((TypeName<Outer<std::vector<Derived>>::Inner>()), "Inner");
    EXPECT_EQ((TypeName<std::pair<std::string, Outer<Derived*>>>()), "pair<string, Outer<Derived*>>");
    EXPECT_EQ(TypeNameOf<Base>(Derived()), "Derived");
}

TEST(TypeId, IsTheObjectsClass)
{
    EXPECT_EQ(TypeId::Of<Base>(Derived()), TypeId::Of<Derived>());
    EXPECT_NE(TypeId::Of<Base>(), TypeId::Of<Derived>());
    EXPECT_EQ(TypeId::Of<const Base>(), TypeId::Of<Base>());
}

} // namespace
} // namespace Platform
