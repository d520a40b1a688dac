#include "views/common/FloatingMessage.h"

#include "framework/screens/MessageModel.h"
#include "platform/localization/LocalizedText.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "views/framework/TopModel.h"
#include "views/widgets/Style.h"

#include <utility>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void FloatingMessagePresenter::Present(NodeGroupComposer& composer, const SharedValue<Screens>& screens)
{
    const auto model = TopModel<IObservableMessageModel>(composer, screens);
    using Toast = std::pair<std::optional<std::string>, float>;
    const auto toast = composer.ReactiveProperty<Toast>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        if (const auto current = GetValue(subscriptions, model))
            toast->SetValue(
                {GetValue(subscriptions, current->Message()), GetValue(subscriptions, current->StartTime())});
    });
    const auto value = composer.Convert(toast);
    composer.FunctionNode(
        [=, view = Ref(*this), isFirst = true]() mutable {
            if (!std::exchange(isFirst, false) && view)
                view->Show(value->GetSilently().first, value->GetSilently().second);
        },
        value);
}

void FloatingMessagePresenter::Show(const std::optional<std::string>& message, float startTime)
{
    timeline.Stop();
    Object().SetActive(message.has_value());
    if (!message)
        return;
    Localized(*text).SetReference("Core", *message);
    timeline.Play();
    timeline.SetTime(static_cast<float>(Frames().GameTime()) - startTime);
}

FloatingMessagePresenter& BuildFloatingMessage(SceneObject& root)
{
    Centre(984, 150).Apply(root);
    auto& toast = root.Add<FloatingMessagePresenter>();
    auto& group = root.Add<CanvasGroup>();
    group.SetTakesTouches(false);
    Plate& plate = AddPanel(
        root, Fill(),
        {.fill = Palette::ink,
         .line = Palette::gold,
         .ink = Palette::bone,
         .lineWidth = 6,
         .lean = k_lean,
         .shadow = {10, -12},
         .shadowColor = Palette::ink});
    toast.text = AddText(plate, Fill().Inset(50, 0), Type::label);
    toast.text->SetWraps(false);
    toast.text->SetSmallestSize(Type::small.size);

    constexpr float k_in = 0.25F;
    constexpr float k_rest = 1.6F;
    group.SetAlpha(0);
    plate.Object().SetLocalScale({0.6F, 0.6F, 1});
    toast.timeline = Sequence(root);
    toast.timeline.Append(Tween(plate.Object(), k_scale, {1, 1, 1}, k_in).Easing(Ease::OutBack))
        .Insert(0, Tween(group, k_alpha, 1, 0.1F))
        .Wait(k_rest)
        .Append(Tween(group, k_alpha, 0, 0.25F))
        .Insert(k_in + k_rest, Tween(plate.Object(), k_anchoredY, 90, 0.25F).Easing(Ease::InQuad))
        .Append([root = Ref(root)] { root->SetActive(false); });
    root.SetActive(false);
    return toast;
}

} // namespace ZUB
