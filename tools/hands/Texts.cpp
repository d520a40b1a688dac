#include "tools/hands/Texts.h"

#include "platform/window/Window.h"
#include "tools/hands/Chance.h"
#include "tools/hands/Findings.h"
#include "tools/hands/SystemEvents.h"

#include <SDL2/SDL.h>

std::string AnyWord(Chance& chance)
{
    static constexpr const char* k_words[] = {
        "a",
        "Bob",
        " ",
        "  ",
        "ÄÖÜß",
        "日本語のテスト",
        "😀👩‍👩‍👧‍👦🏳️‍🌈",
        "🇩🇪",
        "שלום",
        "مرحبا بالعالم",
        "a\u0301\u0301\u0301\u0301",
        "\u202Eabc",
        "\u200B",
        "\uFEFF",
        "\t",
        "<b>x</b>",
        "<color=red>",
        "</b>",
        "<size=999>",
        "<sprite=1>",
        "<link=x>",
        "&amp;",
        "{0}",
        "%s%n",
        "'; DROP",
        "\\u0000",
        "\"",
        "1234567890123456789012345",
        "-1",
        "0",
        "99999999999",
        "1e9",
        "127.0.0.1",
        "rival01"};
    return chance.Any(k_words);
}

std::string AnyText(Chance& chance)
{
    if (chance.OneIn(40))
        return std::string(std::size_t{1} << chance.Below(20), 'W');
    if (chance.OneIn(60))
        return "\xFF\xC3(\xE2\x82 broken";
    std::string text;
    for (int i = chance.Below(4); i >= 0; --i)
        text += AnyWord(chance);
    return text;
}

void Type(Chance& chance, Findings& findings)
{
    switch (chance.Below(12))
    {
    case 0:
        return SendKeyWithControl(chance.Any({SDLK_a, SDLK_c, SDLK_x, SDLK_v, SDLK_v}));
    case 1:
    case 2:
        return SendKey(
            chance.Any(
                {SDLK_BACKSPACE, SDLK_DELETE, SDLK_LEFT, SDLK_RIGHT, SDLK_HOME, SDLK_END, SDLK_UP, SDLK_DOWN,
                 SDLK_TAB}),
            chance.OneIn(2));
    case 3:
        findings.Did("enter");
        return SendKey(SDLK_RETURN);
    case 4:
        return SendUnfinishedText(chance.OneIn(3) ? "" : AnyWord(chance));
    case 5: {
        const std::string text = AnyText(chance);
        findings.Did("paste " + text.substr(0, 40));
        Platform::Window::SetClipboardText(text);
        return SendKeyWithControl(SDLK_v);
    }
    default:
        const std::string word = AnyWord(chance);
        findings.Did("type " + word);
        return SendText(word);
    }
}
