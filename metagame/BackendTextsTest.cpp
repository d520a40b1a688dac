#include "metagame/BackendTexts.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono;

TEST(BackendTextsTest, DatesAreReadInUtc)
{
    constexpr auto k_day = sys_days(December / 25 / 2026);
    const std::pair<const char*, DateTime> cases[] = {
        {"2026-12-25T10:30:05Z", k_day + 10h + 30min + 5s},
        {"2026-12-25T10:30:05", k_day + 10h + 30min + 5s},
        {" 2026-12-25 10:30 ", k_day + 10h + 30min},
        {"2026-12-25T10:30:05.25+02:00", k_day + 8h + 30min + 5s + 250ms},
        {"2026-12-25T22:30:05-0330", k_day + 26h + 5s},
        {"2026-12-25", k_day},
        {"12/25/2026 10:30:05 AM", k_day + 10h + 30min + 5s},
        {"12/25/2026 10:30 PM", k_day + 22h + 30min},
        {"12/25/2026 12:00:00 AM", k_day},
        {"12/25/2026 12:00:00 PM", k_day + 12h},

        {"", DateTime()},
        {"soon", DateTime()},
        {"25/12/2026", DateTime()},
        {"2026-02-30", DateTime()},
        {"2026-12-25T25:00:00Z", DateTime()},
        {"2026-12-25T10:30:05Z!", DateTime()},
        {"12/25/2026 13:00 PM", DateTime()},
        {"0001-01-01T00:00:00", DateTime()},
        {"9999-12-31T23:59:59Z", DateTime()},
    };
    for (const auto& [text, date] : cases)
        EXPECT_EQ(ReadDate(text), date) << text;
}

TEST(BackendTextsTest, NumbersAreReadWhole)
{
    const std::pair<const char*, std::optional<int>> cases[] = {
        {"7", 7},           {" -12 ", -12}, {"+3", 3},   {"2147483647", 2147483647},
        {"2147483648", {}}, {"", {}},       {"abc", {}}, {"7 apples", {}},
        {"1.5", {}},        {"+-3", {}},
    };
    for (const auto& [text, number] : cases)
        EXPECT_EQ(TryReadNumber(text), number) << text;
    EXPECT_EQ(ReadNumber("abc"), 0);
}
