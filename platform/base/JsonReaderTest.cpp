#include "platform/base/JsonReader.h"

#include <gtest/gtest.h>

namespace Platform
{
namespace
{

enum class Stance
{
    None,
    High
};
constexpr EnumName<Stance> k_stances[] = {{"None", Stance::None}, {"High", Stance::High}};

struct Point
{
    float x = 0;
    float y = 0;
};
void Read(JsonReader& json, Point& point) { json.Tuple(point.x, point.y); }

struct State
{
    int damage = 5;
    std::optional<float> pause;
    std::vector<Point> path;
};
void Read(JsonReader& json, State& state)
{
    json.Field("damage", state.damage, Between{0, 1000});
    json.Field("pause", state.pause, Between{0.0, 0.1});
    json.Field("path", state.path);
}

struct Effect
{
    virtual ~Effect() = default;
    int level = 1;
};
struct Heal : Effect
{
    int amount = 0;
};
struct Push : Effect
{
    Point force;
};
void Read(JsonReader& json, Effect& effect) { json.Field("level", effect.level); }
void Read(JsonReader& json, Heal& heal)
{
    Read(json, static_cast<Effect&>(heal));
    json.Field("amount", heal.amount);
}
void Read(JsonReader& json, Push& push) { json.Field("force", push.force); }
constexpr Subtype<std::unique_ptr<Effect>> k_effects[] = {{"Heal", Class<Heal>()}, {"Push", Class<Push>()}};
constexpr Subtype<std::variant<Heal, Push>> k_shapes[] = {{"Heal", Class<Heal>()}, {"Push", Class<Push>()}};

struct Card
{
    std::string id;
    Stance stance = Stance::High;
    std::vector<Stance> follows;
    std::vector<State> states;
    std::vector<std::unique_ptr<Effect>> effects;
    std::variant<Heal, Push> shape;
    std::map<std::string, int> counts;
    std::array<bool, 2> flags{};
    std::uint64_t seed = 0;
    std::int8_t small = 0;
};
void Read(JsonReader& json, Card& card)
{
    json.Required("id", card.id);
    json.Field("stance", card.stance, k_stances);
    json.Field("follows", card.follows, k_stances);
    json.Field("states", card.states);
    json.Field("effects", card.effects, k_effects);
    json.Field("shape", card.shape, k_shapes);
    json.Field("counts", card.counts);
    json.Field("flags", card.flags);
    json.Field("seed", card.seed);
    json.Field("small", card.small);
}

Card ReadCard(std::string_view text) { return ReadJson<Card>(text, "x.json"); }

TEST(JsonReader, ReadsARecord)
{
    auto card = ReadCard(R"({
        "id": "punch", "stance": "None", "follows": ["High", "None"],
        "states": [{}, {"damage": 7, "pause": 0.1, "path": [[1, 2.5], [3, 4]]}, {"pause": null}],
        "effects": [{"class": "Heal", "level": 3, "amount": 9}, {"class": "Push", "force": [0, 1]}, null],
        "shape": {"class": "Push", "force": [6, 7]},
        "counts": {"a": 1, "b": 2}, "flags": [true, false], "seed": 18446744073709551615, "small": -128})");

    EXPECT_EQ(card.id, "punch");
    EXPECT_EQ(card.stance, Stance::None);
    EXPECT_EQ(card.follows, (std::vector{Stance::High, Stance::None}));
    ASSERT_EQ(card.states.size(), 3U);
    EXPECT_EQ(card.states[0].damage, 5);
    EXPECT_EQ(card.states[1].damage, 7);
    EXPECT_EQ(card.states[1].pause, 0.1f);
    EXPECT_EQ(card.states[1].path.at(1).y, 4);
    EXPECT_FALSE(card.states[2].pause);
    ASSERT_EQ(card.effects.size(), 3U);
    EXPECT_EQ(dynamic_cast<Heal&>(*card.effects[0]).amount, 9);
    EXPECT_EQ(card.effects[0]->level, 3);
    EXPECT_EQ(dynamic_cast<Push&>(*card.effects[1]).force.y, 1);
    EXPECT_EQ(card.effects[2], nullptr);
    EXPECT_EQ(std::get<Push>(card.shape).force.x, 6);
    EXPECT_EQ(card.counts, (std::map<std::string, int>{{"a", 1}, {"b", 2}}));
    EXPECT_TRUE(card.flags[0]);
    EXPECT_EQ(card.seed, std::numeric_limits<std::uint64_t>::max());
    EXPECT_EQ(card.small, -128);

    EXPECT_EQ(ReadCard(R"({"id": ""})").stance, Stance::High);
}

TEST(JsonReader, NamesFileAndFieldOfAFault)
{
    const std::pair<const char*, const char*> k_cases[] = {
        {R"({})", R"(x.json: "id" is missing)"},
        {R"([])", "x.json: \"id\" is missing"},
        {R"({"id": 1})", "x.json: id: expected a text"},
        {R"({"id": "", "nam": 1})", R"(x.json: unknown field "nam")"},
        {R"({"id": "", "stance": "Low"})", "x.json: stance: expected one of None, High"},
        {R"({"id": "", "follows": ["High", 3]})", "x.json: follows[1]: expected one of None, High"},
        {R"({"id": "", "states": {}})", "x.json: states: expected a list"},
        {R"({"id": "", "states": [{}, {}, {"damage": 1001}]})",
         "x.json: states[2].damage: expected a whole number from 0 to 1000"},
        {R"({"id": "", "states": [{"damage": 1.5}]})",
         "x.json: states[0].damage: expected a whole number from 0 to 1000"},
        {R"({"id": "", "states": [{"damage": 18446744073709551615}]})",
         "x.json: states[0].damage: expected a whole number from 0 to 1000"},
        {R"({"id": "", "states": [{"pause": 0.2}]})", "x.json: states[0].pause: expected a number from 0 to 0.1"},
        {R"({"id": "", "states": [{"path": [[1, 2, 3]]}]})", "x.json: states[0].path[0]: expected a list of 2"},
        {R"({"id": "", "states": [{"path": [[1, 1e300]]}]})", "x.json: states[0].path[0][1]: expected a number"},
        {R"({"id": "", "states": [{"hits": 1}]})", R"(x.json: states[0]: unknown field "hits")"},
        {R"({"id": "", "effects": [{"amount": 1}]})", R"(x.json: effects[0]: "class" is missing)"},
        {R"({"id": "", "effects": [{"class": "Burn"}]})", "x.json: effects[0].class: expected one of Heal, Push"},
        {R"({"id": "", "effects": [{"class": "Push", "amount": 1}]})", R"(x.json: effects[0]: unknown field "amount")"},
        {R"({"id": "", "effects": [4]})", "x.json: effects[0]: expected an object"},
        {R"({"id": "", "counts": {"a": "b"}})",
         "x.json: counts.a: expected a whole number from -2147483648 to 2147483647"},
        {R"({"id": "", "flags": [true]})", "x.json: flags: expected a list of 2"},
        {R"({"id": "", "flags": [true, 0]})", "x.json: flags[1]: expected true or false"},
        {R"({"id": "", "seed": -1})", "x.json: seed: expected a whole number from 0 to 18446744073709551615"},
        {R"({"id": "", "small": 128})", "x.json: small: expected a whole number from -128 to 127"},
    };
    for (const auto& [text, error] : k_cases)
    {
        try
        {
            ReadCard(text);
            ADD_FAILURE() << text;
        }
        catch (const JsonError& thrown)
        {
            EXPECT_STREQ(thrown.what(), error);
        }
    }
}

TEST(JsonReader, RefusesBrokenText)
{
    for (const char* text :
         {"", "{", "{\"id\": \"\"} x", "{\"id\": \"\xff\"}", "{\"id\": \"\", \"counts\": {\"a\": 1e999}}"})
        EXPECT_THROW(ReadCard(text), JsonError) << text;
    EXPECT_THROW(ReadJsonFile<Card>("no such file"), std::runtime_error);
}

struct Tree
{
    std::vector<Tree> branches;
};
void Read(JsonReader& json, Tree& tree) { json.Value(tree.branches); }

TEST(JsonReader, SurvivesDeepNesting)
{
    EXPECT_EQ(ReadJson<Tree>("[[], [[]]]", "x").branches.size(), 2U);
    EXPECT_THROW(ReadJson<Tree>(std::string(1'000'000, '[') + std::string(1'000'000, ']'), "x"), JsonError);
}

TEST(JsonReader, AFunctionMayStandForAReader)
{
    auto read = [](JsonReader& json, int& number) { json.Field("n", number); };
    EXPECT_EQ((ReadJson<std::vector<int>>(R"([{"n": 3}, {"n": 4}])", "x", read)), (std::vector{3, 4}));
    EXPECT_THROW(ReadJson<int>(R"({"n": 3, "m": 4})", "x", read), JsonError);
}

struct Reply
{
    int code = 0;
};
void Read(JsonReader& json, Reply& reply)
{
    json.IgnoreOtherFields();
    json.Field("code", reply.code);
}

TEST(JsonReader, IgnoresOtherFieldsOnlyWhenTold)
{
    EXPECT_EQ(ReadJson<Reply>(R"({"code": 7, "new": 1})", "x").code, 7);
}

} // namespace
} // namespace Platform
