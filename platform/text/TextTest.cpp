#include "platform/text/Text.h"

#include "platform/drawing/TestRender.h"
#include "platform/pictures/Atlas.h"
#include "platform/text/Font.h"
#include "platform/text/FontFamily.h"
#include "platform/text/RichText.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Platform
{
namespace
{

std::shared_ptr<const FontFamily> TestFont()
{
    static const auto font = std::make_shared<FontFamily>(std::vector<std::string>{
        "content/fonts/SofiaSans-Medium.ttf", "content/fonts/NotoSans-SemiCondensedMedium.ttf",
        "content/fonts/NotoSansCJKsc-Bold.otf"});
    return font;
}

struct TextTest : TestScene
{
    // Adds a text of 300 x 100 units, centred at (0, 0).
    Text& Add(std::string content = "")
    {
        SceneObject& object = Object("Text");
        object.SetSize({300, 100});
        auto& text = object.Add<Text>();
        text.SetFont(TestFont());
        text.SetFontSize(30);
        text.SetText(std::move(content));
        return text;
    }

    static std::vector<std::string> LinesOf(const Text& text)
    {
        std::vector<std::string> lines;
        for (const TextLayout::Line& line : text.GetLayout().Lines())
            lines.push_back(text.GetText().substr(line.first, line.end - line.first));
        return lines;
    }

    static const Mesh& MeshOf(Text& text) { return text.MeshFor({text.Object().LocalRect(), 1, 100}, 1); }
    static std::size_t QuadsOf(Text& text) { return MeshOf(text).vertices.size() / 4; }
};

using Lines = std::vector<std::string>;

TEST_F(TextTest, BreaksLinesAtWordsAndLongWordsAnywhere)
{
    Text& text = Add("The quick brown fox jumps over the dog");
    EXPECT_EQ(LinesOf(text), (Lines{"The quick brown fox ", "jumps over the dog"}));

    text.SetText("a\n\nb\n");
    EXPECT_EQ(LinesOf(text), (Lines{"a\n", "\n", "b\n", ""}));

    text.SetText(std::string(50, 'W'));
    const Lines broken = LinesOf(text);
    ASSERT_GT(broken.size(), 2U);
    for (const TextLayout::Line& line : text.GetLayout().Lines())
        EXPECT_LE(line.edges.back() - line.edges.front(), 300);

    text.Object().SetWidth(1); // narrower than any letter, so each line has one letter
    EXPECT_EQ(LinesOf(text).size(), 50U);

    text.SetWraps(false);
    EXPECT_EQ(LinesOf(text).size(), 1U);
}

TEST_F(TextTest, FitsIntoTheSizeThatItAsksFor)
{
    Text& text = Add("Some words, a few of them long-winded");
    const float width = text.LayoutWidth().preferred;
    const float lineHeight = text.LayoutHeight().preferred / 2;
    EXPECT_GT(width, 300);

    text.Object().SetSize({width, lineHeight});
    EXPECT_EQ(LinesOf(text).size(), 1U);
    EXPECT_FLOAT_EQ(text.LayoutHeight().preferred, lineHeight);

    text.SetText("");
    EXPECT_EQ(text.LayoutWidth().preferred, 0);
    EXPECT_FLOAT_EQ(text.LayoutHeight().preferred, lineHeight); // an empty text is as high as one line
}

TEST_F(TextTest, AlignsInItsRectangle)
{
    Text& text = Add("Hi");
    const auto ends = [&] {
        const TextLayout::Line& line = text.GetLayout().Lines()[0];
        return Rect{
            {line.edges.front(), line.baseLine - line.descent}, {line.edges.back(), line.baseLine + line.ascent}};
    };
    EXPECT_EQ(ends().min.x, -150);
    EXPECT_FLOAT_EQ(ends().max.y, 50);
    text.SetAlignment(TextAlign::Centre, TextAlign::Centre);
    EXPECT_NEAR(ends().Centre().x, 0, 1e-3);
    EXPECT_NEAR(ends().Centre().y, 0, 1e-3);
    text.SetAlignment(TextAlign::End, TextAlign::End);
    EXPECT_FLOAT_EQ(ends().max.x, 150);
    EXPECT_FLOAT_EQ(ends().min.y, -50);
}

TEST_F(TextTest, ReadsItsOwnTagsOnly)
{
    const struct
    {
        std::string text;
        int characters;
    } cases[] = {
        {"<color=#ff0000>red</color>!", 4},
        {"<color=#ff000080>red</color>", 3},
        {"<size=45>big <s>old</s></size>", 7},
        {"<size=45><color=#123456>crossed</size></color>", 7},
        {"<link=\"https://example.org/?a=1\">here</link>", 4},
        {"never closed <s>x", 14},
        {"</s></color>", 12},
        {"<b>x</b>", 8},
        {"<color=red>", 11},
        {"<color=#12345>", 14},
        {"<size=0><size=-1><size=nan><size=9999>", 38},
        {"<link=>", 7},
        {"1 < 2 <", 7},
        {"<<s>x", 2},
    };
    for (const auto& [text, characters] : cases)
        EXPECT_EQ(Add(text).CharacterCount(), characters) << text;
}

TEST_F(TextTest, ColoursAndSizesWhatTagsSay)
{
    Text& text = Add("a<color=#ff0000><size=60>b</size>c</color>d");
    const auto& glyphs = text.GetLayout().Glyphs();
    ASSERT_EQ(glyphs.size(), 4U);
    const Color red{1, 0, 0, 1};
    EXPECT_EQ(glyphs[0].color, std::nullopt);
    EXPECT_EQ(glyphs[1].color, red);
    EXPECT_EQ(glyphs[1].size, 60);
    EXPECT_EQ(glyphs[2].color, red);
    EXPECT_EQ(glyphs[2].size, 30);
    EXPECT_EQ(glyphs[3].color, std::nullopt);

    // A tag's colour replaces the text's colour, but not its alpha.
    text.SetColor({0, 0, 0, 0.5F});
    EXPECT_EQ(MeshOf(text).vertices[0].color, ColorBytes(0, 0, 0, 128));
    EXPECT_EQ(MeshOf(text).vertices[4].color, ColorBytes(255, 0, 0, 128));
}

TEST_F(TextTest, ShowsPlayersTextsAsTheyAre)
{
    const std::string name = "<size=999>me<color=#000000>";
    Text& plain = Add();
    plain.SetRich(false);
    plain.SetText(name);
    Text& within = Add("<color=#ff0000>" + EscapeTags(name) + "</color>");
    for (const Text* text : {&plain, &within})
    {
        ASSERT_EQ(text->GetLayout().Glyphs().size(), name.size());
        for (const TextLayout::Glyph& glyph : text->GetLayout().Glyphs())
            EXPECT_EQ(glyph.size, 30);
    }
}

TEST_F(TextTest, FindsAFontForEveryScriptAndKeepsWordsWhole)
{
    const auto fontsOf = [this](const std::string& content) {
        std::vector<std::size_t> fonts;
        for (const TextLayout::Glyph& glyph : Add(content).GetLayout().Glyphs())
        {
            EXPECT_NE(glyph.index, 0U) << content; // glyph 0 is the box for missing characters
            const auto font = std::ranges::find(TestFont()->Fonts(), glyph.font, &std::shared_ptr<const Font>::get);
            const auto i = static_cast<std::size_t>(font - TestFont()->Fonts().begin()); // index; 3 for emoji
            if (fonts.empty() || fonts.back() != i)
                fonts.push_back(i);
        }
        return fonts;
    };
    using Fonts = std::vector<std::size_t>;
    EXPECT_EQ(fontsOf("Łódź Straße Удар Їжак κάρτα 42"), Fonts{0});
    EXPECT_EQ(fontsOf("Nguyễn"), Fonts{1}); // the first font lacks ễ, so the whole word gets another one
    EXPECT_EQ(fontsOf("Ryu拳王無敵ゴールド김민준"), (Fonts{0, 2}));
    EXPECT_EQ(fontsOf("₽ ₹ ₩ ₫"), (Fonts{1, 0, 1, 0, 1, 0, 1}));
    EXPECT_EQ(fontsOf("Nguyễn🥊Max"), (Fonts{1, 3, 0}));
    EXPECT_EQ(fontsOf("1♥"), (Fonts{0, 2}));
    EXPECT_EQ(fontsOf("1♥\uFE0F"), (Fonts{0, 3})); // U+FE0F asks for an emoji
}

TEST_F(TextTest, KeepsTogetherWhatMakesOneEmoji)
{
    for (const std::string emoji :
         {"🥊", "👋🏽", "👨‍👩‍👧‍👦", "❤️", "❤️‍🔥", "🇩🇪", "🏴󠁧󠁢󠁳󠁣󠁴󠁿", "1️⃣"})
    {
        Text& text = Add("a" + emoji + "b");
        const TextLayout& layout = text.GetLayout();
        ASSERT_EQ(layout.Glyphs().size(), 3U) << emoji;
        EXPECT_EQ(Add(emoji).GetLayout().Lines().size(), 1U) << emoji;
        const float middle = (layout.Glyphs()[1].position.x + layout.Glyphs()[2].position.x) / 2;
        EXPECT_EQ(layout.CharacterAt({middle - 1, 40}), 1) << emoji;
        EXPECT_EQ(layout.CharacterAt({middle + 1, 40}), text.CharacterCount() - 1) << emoji;

        // A long line is truncated, but never within an emoji.
        std::string many;
        for (int i = 0; i < 20; ++i)
            many += emoji + "x";
        Text& cut = Add(many);
        cut.SetWraps(false);
        cut.SetRich(false);
        cut.SetSmallestSize(30);
        const auto& glyphs = cut.GetLayout().Glyphs();
        EXPECT_LT(glyphs.size(), 40U) << emoji;
        for (std::size_t i = 0; i + 1 < glyphs.size(); ++i)
            EXPECT_EQ(glyphs[i].index, glyphs[i % 2].index) << emoji;
    }
}

TEST_F(TextTest, LeavesEmojiTheirColours)
{
    Text& text = Add("a🥊");
    text.SetColor({0.2F, 0, 0, 0.5F});
    text.SetOutline(5, {0, 0, 0, 1});
    const auto& vertices = MeshOf(text).vertices;
    ASSERT_EQ(vertices.size(), 16U);
    EXPECT_EQ(vertices[4].color, ColorBytes(0, 0, 0, 128));
    EXPECT_EQ(vertices[12].color, ColorBytes(255, 255, 255, 128));
    EXPECT_NEAR(vertices[12].position.x - vertices[4].position.x, 5, 1);
    EXPECT_NEAR(vertices[6].position.y - vertices[14].position.y, 5, 1);
}

TEST_F(TextTest, SurvivesWhateverComesFromOutside)
{
    const struct
    {
        std::string text;
        std::size_t glyphs;
    } cases[] = {
        {"a\xFFz", 3},           // invalid UTF-8, replaced
        {"\xE6\x8B", 2},         // truncated UTF-8
        {"\xED\xA0\x80", 3},     // half of a surrogate pair
        {"a\x01\x1B\x7F\tb", 2}, // control characters
        {"a\u202Eb\u2066\uFEFF", 2},
        {std::string("a\0b", 3), 2},
        {"\r\n\u2028", 0},
        {"a\U0001F1E9\U0001F1EA", 2}, // a flag, which the line breaking library can't handle
        {"a\xEF\xBF\xBF", 2},         // U+FFFF, which that library can't handle either
    };
    for (const auto& [text, glyphs] : cases)
        EXPECT_EQ(Add(text).GetLayout().Glyphs().size(), glyphs) << text;

    std::string marks = "a";
    for (int i = 0; i < 1000; ++i)
        marks += "\u0301";
    QuadsOf(Add(marks));
    EXPECT_LE(Add(std::string(1'000'000, '<')).CharacterCount(), static_cast<int>(RichText::k_longest));
}

TEST_F(TextTest, TellsTheLinkUnderAPoint)
{
    Text& text = Add("See <link=http://a.b/c>our page about <color=#00ff00>the rules</color> of it</link> now");
    text.Object().SetWorldPosition({500, 500, 0});
    text.Object().SetLocalScale(2);
    const auto& link = text.GetLayout().Links()[0];
    ASSERT_EQ(link.areas.size(), 2U); // one per line, even if the colour changes within the link
    for (const Rect& area : link.areas)
    {
        const Vector2 inside = area.Centre() * 2 + Vector2{500, 500};
        EXPECT_EQ(text.LinkAt(inside), "http://a.b/c");
    }
    EXPECT_EQ(text.LinkAt({205, 590}), std::nullopt); // on "See", before the link
    EXPECT_EQ(text.LinkAt({0, 0}), std::nullopt);
}

TEST_F(TextTest, PlacesCarets)
{
    Text& text = Add("one two three four five six");
    const TextLayout& layout = text.GetLayout();
    ASSERT_EQ(layout.Lines().size(), 2U);
    for (int i = 0; i <= text.CharacterCount(); ++i)
    {
        const Rect caret = layout.CaretAt(i);
        EXPECT_EQ(layout.CharacterAt(caret.Centre()), i);
    }
    const int secondLine = layout.Lines()[1].first;
    EXPECT_EQ(layout.CharacterAt({1000, 49}), secondLine - 1); // before the space that ends the line
    EXPECT_EQ(layout.CharacterAt({-1000, -1000}), secondLine);
    EXPECT_EQ(layout.CharacterAt({1000, -1000}), text.CharacterCount());
    EXPECT_EQ(Add().GetLayout().CharacterAt({}), 0);
}

TEST_F(TextTest, HidesCharactersWithoutMovingTheOthers)
{
    Text& text = Add("Loading...");
    text.SetAlignment(TextAlign::Centre, TextAlign::Centre);
    const auto first = MeshOf(text).vertices[0].position;
    EXPECT_EQ(QuadsOf(text), 10U);
    text.SetVisibleCharacters(text.CharacterCount() - 3);
    EXPECT_EQ(QuadsOf(text), 7U);
    EXPECT_EQ(MeshOf(text).vertices[0].position, first);
    text.SetVisibleCharacters(0);
    EXPECT_EQ(QuadsOf(text), 0U);
    text.SetVisibleCharacters(Text::k_all);
    EXPECT_EQ(QuadsOf(text), 10U);
}

TEST_F(TextTest, StrikesOut)
{
    Text& text = Add("done");
    text.SetStruck(true);
    EXPECT_EQ(QuadsOf(text), 5U);
    text.SetStruck(false);
    text.SetText("<s>do</s>ne");
    EXPECT_EQ(QuadsOf(text), 5U);
}

TEST_F(TextTest, DrawsGlyphsAsLargeAsTheyAreWanted)
{
    Text& text = Add("<size=40>H</size><size=2000>H</size>"); // the second letter is too large for the atlas
    const auto height = [&](std::size_t glyph) {
        const auto& vertices = MeshOf(text).vertices;
        return vertices[4 * glyph + 1].position.y - vertices[4 * glyph].position.y;
    };
    EXPECT_NEAR(height(0), 40 * TestFont()->Fonts()[0]->CapHeight(), 4);
    EXPECT_NEAR(height(1), 2000 * TestFont()->Fonts()[0]->CapHeight(), 20);
}

TEST_F(TextTest, ShrinksIntoItsPlace)
{
    struct Case
    {
        const char* text;
        bool wraps;
        float least; // range of the expected font size
        float most;
    };
    for (const auto& [content, wraps, least, most] : std::initializer_list<Case>{
             {"Fits", true, 30, 30},
             {"One line, as long as it may be", false, 15, 29},
             {"Several lines that are a little too much for their place, together", true, 20, 29},
             {"Donaudampfschifffahrtsgesellschaft", true, 15, 29}, // shrinks, because words aren't broken
             {"So much that it would have to be far smaller than anybody could read it without a glass", false, 10,
              10}})
    {
        Text& text = Add(content);
        text.SetWraps(wraps);
        text.SetSmallestSize(10);
        const float size = text.GetLayout().Glyphs()[0].size;
        EXPECT_GE(size, least - 0.01F) << content;
        EXPECT_LE(size, most + 0.01F) << content;
        if (size <= 10.01F)
            continue;
        EXPECT_LE(text.GetLayout().Size().x, 300.1F) << content;
        EXPECT_LE(text.GetLayout().Size().y, 100.1F) << content;
    }
}

TEST_F(TextTest, EndsWhatPlayersWroteWhereItsLineEnds)
{
    const auto lengthOf = [this](const char* content) {
        Text& text = Add(content);
        text.SetWraps(false);
        text.SetRich(false);
        text.SetSmallestSize(25);
        EXPECT_LE(text.GetLayout().Size().x, 300.5F) << content;
        return text.GetLayout().Glyphs().size();
    };
    EXPECT_EQ(lengthOf("Short"), 5);
    EXPECT_GT(lengthOf("Maximiliane Wolkenschieber Wagenbrecht"), 10);
    EXPECT_LT(lengthOf("Maximiliane Wolkenschieber Wagenbrecht"), 36);
    EXPECT_GT(lengthOf("ÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜÄÖÜ"), 5); // each umlaut has two bytes
}

TEST_F(TextTest, DrawsItsOutlineBeneathAllLetters)
{
    Text& text = Add("HH");
    text.SetOutline(5, {0, 0, 0, 1});
    const auto& vertices = MeshOf(text).vertices;
    ASSERT_EQ(vertices.size(), 16U);
    for (const std::size_t glyph : {0, 4})
    {
        EXPECT_EQ(vertices[glyph].color, ColorBytes(0, 0, 0, 255));
        EXPECT_NEAR(vertices[glyph + 8].position.x - vertices[glyph].position.x, 5, 1);
        EXPECT_NEAR(vertices[glyph + 2].position.y - vertices[glyph + 10].position.y, 5, 1);
    }
}

TEST_F(TextTest, MarksOnlyWhatChanges)
{
    Text& text = Add("12");
    const auto changes = [&](const auto& change) {
        const std::uint64_t before = SceneObject::Revision();
        change();
        return SceneObject::Revision() != before;
    };
    EXPECT_FALSE(changes([&] {
        text.SetText("12");
        text.SetFont(TestFont());
        text.SetFontSize(30);
        text.SetAlignment(TextAlign::Start, TextAlign::Start);
        text.SetVisibleCharacters(Text::k_all);
        text.GetLayout();
        text.LayoutWidth();
        MeshOf(text);
    }));
    EXPECT_TRUE(changes([&] { text.SetText("13"); }));

    // Changing a text only requests a new layout if the last one has asked for its size.
    const auto marksLayout = [&](std::string content) {
        text.Object().Layout().hasChanged = false;
        text.SetText(std::move(content));
        return text.Object().Layout().hasChanged;
    };
    marksLayout("14");
    EXPECT_FALSE(marksLayout("15"));
    text.LayoutHeight();
    EXPECT_TRUE(marksLayout("16"));
}

TEST(FontFamily, NamesADamagedFile)
{
    for (const char* path : {"content/fonts/README.md", "content/fonts/none.ttf"})
        try
        {
            FontFamily({path});
            FAIL();
        }
        catch (const std::runtime_error& error)
        {
            EXPECT_NE(std::string(error.what()).find(path), std::string::npos);
        }
}

// A glyph that is drawn must keep its place in the atlas, however many others come and go.
struct TextPictureTest : TestRender
{};

TEST_F(TextPictureTest, KeepsDrawnGlyphsWhileOthersComeAndGo)
{
    const auto add = [this](const Place& place, std::string content) -> Text& {
        auto& text = canvas.AddChild("Object", place).Add<Text>();
        text.SetFont(TestFont());
        text.SetText(std::move(content));
        return text;
    };
    add(Top(50), "Held 拳");
    Text& others = add(Bottom(50), "");
    const Pixels before = Draw();
    for (char32_t first = 0x4E00; first < 0x4E00 + 6000; first += 60)
    {
        std::string many;
        for (char32_t c = first; c < first + 60; ++c)
            many +=
                {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 63)),
                 static_cast<char>(0x80 | (c & 63))};
        others.SetText(many);
        Draw();
    }
    others.SetText("");
    EXPECT_TRUE(Draw() == before);
}

// Some 70 huge glyphs fill the shared atlas.
TEST_F(TextPictureTest, HugeGlyphsMakeRoomForEachOther)
{
    const auto font = Font::Load("content/fonts/NotoSansCJKsc-Bold.otf");
    for (std::uint32_t glyph = 10000; glyph < 10120; ++glyph)
        EXPECT_EQ(font->GlyphFor(glyph, 480).sprite->texture, Atlas::Shared().GetTexture()) << glyph;
}

} // namespace
} // namespace Platform
