#include "platform/frame/FrameLoop.h"
#include "platform/text/Text.h"
#include "platform/ui/PointerEvent.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

Text& AddPlain(SceneObject& parent, const Place& place, const Type& type, std::string content)
{
    Text& text = AddText(parent, place, type);
    text.SetText(std::move(content));
    return text;
}

void AddPlayer(SceneObject& list, int rank, std::string name, int trophies)
{
    const float top = 30 + 84 * static_cast<float>(rank - 1);
    SceneObject& row = list.AddChild("Player", Top(84).Inset(50, 0).Down(top));
    AddPlain(row, Left(80), Type::heading.Left(), std::to_string(rank)).SetColor(Palette::chili);
    AddPlain(row, Fill().Inset(90, 0), Type::strong.Left(), std::move(name)).SetRich(false);
    AddPlain(row, Right(200), Type::heading.Right(), std::to_string(trophies));
}

// Shows which link was tapped.
class LinkTeller : public Component, public IPointerClickHandler
{
public:
    Ref<Text> answer;

    void OnPointerClick(const PointerEvent& event) override
    {
        answer->SetText(Object().Find<Text>()->LinkAt(event.position).value_or("That was no link."));
    }
};

// Counts up, and writes a word letter by letter.
class Counting : public Component
{
public:
    Ref<Text> number;
    Ref<Text> word;

protected:
    void OnEnable() override { _start = Frames().GameTime(); }
    void OnUpdate() override
    {
        const double seconds = Frames().GameTime() - _start;
        number->SetText(std::to_string(std::lround(12'450 * std::min(seconds, 1.0))));
        word->SetVisibleCharacters(word->CharacterCount() - 3 + static_cast<int>(2 * seconds) % 4);
    }

private:
    double _start = 0;
};

} // namespace

void BuildText(SceneObject& page)
{
    SceneObject& players = AddPanel(page, Top(740).Inset(Space::wide, 0));
    int rank = 0;
    for (const char* name :
         {"Ada <b>Sharp</b>", "Łukasz Żółć", "Соня Удар", "Νίκη", "Nguyễn Thị Hồng", "拳王 无敌", "ゴールド龍",
          "김민준 ★"})
    {
        ++rank;
        AddPlayer(players, rank, name, 4310 - 271 * rank);
    }

    SceneObject& card = AddPanel(page, Top(440).Inset(Space::wide, 0).Down(790), Surface::quiet);
    Text& rules = AddPlain(
        card, Top(330).Inset(50, 0).Down(20), Type::body.Left(),
        "Deals <color=#ffc320>120 damage</color> and breaks guards. <s>Costs 4 stamina.</s> Costs <size=64>3</size> "
        "stamina, and nobody gets up for two seconds. More of that <link=rules><color=#4fb4ff>in the rules</color>"
        "</link>.");
    rules.SetTakesTouches(true);
    rules.Object().Add<LinkTeller>().answer =
        AddPlain(card, Bottom(70).Inset(50, 0).Up(20), Type::small.Left(), "Touch the link.");

    auto& counting = page.Add<Counting>();
    counting.number = AddPlain(page, Bottom(220).Inset(Space::wide, 0), Type::shout.Left(), "");
    counting.number->SetColor(Palette::gold);
    counting.number->SetOutline(14, Palette::ink);
    counting.word = AddPlain(page, At({1, 0}, 420, 220).Left(Space::wide), Type::heading.Left(), "Loading...");
}

} // namespace Gallery
