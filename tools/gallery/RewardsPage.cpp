#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "propagator/ConstantValue.h"
#include "tools/gallery/Pages.h"
#include "tools/gallery/Showcase.h"
#include "tools/gallery/Sounds.h"
#include "views/elements/RewardItem.h"
#include "views/elements/Training.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;
using namespace std::chrono_literals;
using Propagator::ConstantValue::Create;

namespace
{

// Four rewards that pop in one after the other.
class Prize : public Component
{
public:
    void Show()
    {
        if (_shelf)
            Destroy(_shelf);
        _shelf = Object().AddChild("Shelf", Top(470).Inset(30, 0));
        const Reward k_rewards[] = {{"EnergyBall", 3}, {"GroundPound", 2}, {"TrainerBeka", 1}, {"Coins", 250}};
        Showcase& showcase = ShowcaseOf(Object());
        for (int i = 0; i < 4; ++i)
        {
            SceneObject& slot =
                _shelf->AddChild("Slot", At({0, 1}, 240, 440).Right(5 + 255 * static_cast<float>(i)).Down(10));
            auto& item = Instantiate(k_rewardItem, slot);
            showcase.Show(slot, [&](Propagator::NodeGroupComposer& composer) {
                const auto isOpen = composer.ReactiveProperty(false);
                TweenNumber(slot, 0, 1, 0.3F + 0.35F * static_cast<float>(i), [](float) {}).Then([isOpen] {
                    isOpen->SetValue(true);
                });
                item.Present(
                    composer,
                    {showcase.Screen(), slot, composer.Convert(isOpen),
                     Propagator::ConstantValue::Create(k_rewards[i])},
                    showcase.Views(), true);
            });
        }
    }

private:
    Ref<SceneObject> _shelf;
};

void AddTraining(SceneObject& page, float right, const char* id, bool isRunning, std::optional<TimeSpan> time)
{
    SceneObject& slot = page.AddChild("Slot", At({0, 1}, 230, 292).Right(right).Down(650));
    auto& training = Instantiate(k_training, slot);
    Showcase& showcase = ShowcaseOf(page);
    showcase.Show(slot, [&](auto& composer) {
        training.Present(composer, {Create<std::string>(id), Create(isRunning), Create(time)}, *showcase.Views());
    });
}

void AddContent(SceneObject& page, float right, const char* id, int amount)
{
    SceneObject& slot = page.AddChild("Slot", At({0, 1}, 210, 290).Right(right).Down(1000));
    auto& content = Instantiate(k_trainingContent, slot);
    Showcase& showcase = ShowcaseOf(page);
    showcase.Show(slot, [&](auto& composer) {
        content.Present(composer, {Create<std::string>(id), Create(amount)}, *showcase.Views());
    });
}

} // namespace

void BuildRewards(SceneObject& page)
{
    auto& prize = page.Add<Prize>();
    prize.Show();
    AddButton(page, Top(Space::touch).Inset(330, 0).Down(480), Look::reward, "Again", Call<&Prize::Show>(prize));

    AddTraining(page, 48, "TrainingShort", false, 2h);
    AddTraining(page, 300, "TrainingLong", true, 1h + 5min + 9s);
    AddTraining(page, 552, "TrainingShort", true, 0s);
    AddTraining(page, 804, "Unheard-of", false, 8h + 30min);

    AddContent(page, 120, "CommonCards", 12);
    AddContent(page, 430, "RareCards", 4);
    AddContent(page, 740, "EpicCards", 2);
}

} // namespace Gallery
