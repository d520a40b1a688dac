#include "platform/base/Random.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/tween/Sequence.h"
#include "tools/gallery/Cards.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

#include <cmath>
#include <numbers>

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

void AddLane(SceneObject& panel, float down, const char* name, Ease ease)
{
    AddText(panel, At({0, 1}, 260, 60).Right(50).Down(down), Type::strong.Left(), name);
    Plate& track = AddPanel(
        panel, Top(10).Down(down + 26),
        {.fill = Palette::sand, .line = Palette::ink, .ink = Palette::ink, .lineWidth = 0});
    track.Object().SetOffsets({350, track.Object().OffsetMin().y}, {-130, track.Object().OffsetMax().y});
    Image& runner = AddPicture(track, At({0, 0.5F}, 76, 76), "Coin");
    runner.Object().SetPivot({0.5F, 0.5F});
    Tween(runner.Object(), k_anchorMin, {1, 0.5F}, 1.2F).Easing(ease).Times(k_forever, Loop::PingPong);
    Tween(runner.Object(), k_anchorMax, {1, 0.5F}, 1.2F).Easing(ease).Times(k_forever, Loop::PingPong);
}

// Coins burst out of a button and fly to the purse, each on its own way.
class Purse : public Component
{
public:
    Ref<SceneObject> source;
    Ref<SceneObject> target;
    Ref<Text> amount;

    void Burst()
    {
        constexpr int k_coins = 10;
        _flights.clear();
        while (static_cast<int>(_coins.size()) < k_coins)
            _coins.emplace_back(AddPicture(Object(), Centre(84, 84), "Coin"));
        for (int i = 0; i < k_coins; ++i)
            _flights.push_back(Fly(*_coins[static_cast<std::size_t>(i)], 36 * static_cast<float>(i)));
    }

private:
    Sequence Fly(SceneObject& coin, float degrees)
    {
        const float angle = (degrees + static_cast<float>(_chance.Range(0, 72))) * std::numbers::pi_v<float> / 180;
        const auto distance = static_cast<float>(_chance.Range(150, 260)) * Object().WorldScale().x;
        const float seconds = 0.5F + 0.01F * static_cast<float>(_chance.Range(0, 30));
        const Vector3 start = source->WorldPosition();
        coin.SetActive(true);
        coin.SetWorldPosition(start);
        coin.SetLocalScale(0);

        Sequence flight(Object());
        flight.Append(
            Tween(coin, k_worldPosition, start + Vector3{std::cos(angle), std::sin(angle), 0} * distance, seconds));
        flight.Insert(0, Tween(coin, k_scale, {1, 1, 1}, 0.2F).Easing(Ease::OutExpo));
        flight.Insert(
            seconds - 0.15F, Tween(coin, k_worldPosition, target->WorldPosition(), 0.45F)
                                 .Easing(Ease::InOutCubic)
                                 .Then([purse = Ref<Purse>(*this), coin = Ref<SceneObject>(coin)] {
                                     coin->SetActive(false);
                                     purse->Land();
                                 }));
        flight.Play();
        return flight;
    }

    void Land()
    {
        amount->SetText(std::to_string(_amount += 50));
        target->SetLocalScale(1.3F);
        Tween(target, k_scale, {1, 1, 1}, 0.3F).Easing(Ease::OutBack);
    }

    std::vector<Ref<SceneObject>> _coins;
    std::vector<Sequence> _flights;
    Random _chance{7};
    int _amount = 1250;
};

} // namespace

void BuildTweens(SceneObject& page)
{
    Plate& lanes = AddPanel(page, Top(600).Inset(Space::wide, 0).Down(10));
    constexpr std::pair<const char*, Ease> k_eases[] = {{"Linear", Ease::Linear},         {"OutQuad", Ease::OutQuad},
                                                        {"InOutCubic", Ease::InOutCubic}, {"OutExpo", Ease::OutExpo},
                                                        {"InBack", Ease::InBack},         {"OutBack", Ease::OutBack}};
    float down = 36;
    for (const auto& [name, ease] : k_eases)
    {
        AddLane(lanes, down, name, ease);
        down += 90;
    }

    // A touch turns the card three times round.
    SceneObject& table = page.AddChild("Table", At({0, 0}, 300, 420).Right(105).Up(190));
    table.SetLocalScale(1.3F);
    SceneObject& card = AddCard(table, Centre(300, 420), "SpinKick");
    card.Add<Button>().onClick.Add([card = Ref<SceneObject>(card)] {
        card->SetLocalRotation({});
        Tween(card, k_rotation, {0, 0, 1080}, 1).Easing(Ease::OutCubic);
        card->SetLocalScale(0.7F);
        Tween(card, k_scale, {1, 1, 1}, 0.5F).Easing(Ease::OutBack);
    });

    Plate& account = AddPanel(page, At({1, 0}, 430, 130).Left(70).Up(480), Surface::quiet);
    auto& purse = page.Add<Purse>();
    purse.target = AddPicture(account, At({0, 0.5F}, 96, 96), "Coin");
    purse.target->SetPivot({0.5F, 0.5F});
    purse.target->SetAnchoredPosition({80, 0});
    purse.amount = AddText(account, Fill().Inset(70, 0).Right(50), Type::title, "1250");
    purse.source =
        AddButton(page, At({1, 0}, 430, 170).Left(70).Up(200), Look::reward, "Claim", Call<&Purse::Burst>(purse));
}

} // namespace Gallery
