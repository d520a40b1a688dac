#include "views/main/settings/VideoSettings.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/SettingsMessages.h"
#include "framework/screens/Screens.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "platform/ui/Button.h"
#include "platform/ui/LinearGroup.h"
#include "player/settings/QualityConfig.h"
#include "views/main/settings/SettingsOverlay.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_key = 112;
constexpr float k_step = 136; // distance between advanced settings; the largest that fits on the shortest screen

constexpr const char* k_frameRates[] = {"quality.frames-30", "quality.frames-60"};
constexpr const char* k_fromVeryLow[] = {
    "quality.very-low", "quality.low", "quality.medium", "quality.high", "quality.very-high"};
constexpr const char* k_fromOff[] = {"quality.off", "quality.low", "quality.medium", "quality.high"};
constexpr const char* k_fromOffByFive[] = {
    "quality.off", "quality.very-low", "quality.low", "quality.medium", "quality.high"};
constexpr const char* k_switch[] = {"quality.off", "quality.on"};

struct Row
{
    QualityConfigType type;
    const char* name; // the object's name, for tests
    const char* label;
    std::span<const char* const> levelNames;
};
const Row k_defaultRows[] = {
    {QualityConfigType::GraphicsQuality, "GraphicsQuality", "settings.graphics", k_fromVeryLow},
    {QualityConfigType::FPSTargetQuality, "FPSTargetQuality", "settings.frames", k_frameRates},
    {QualityConfigType::InputDelayFrames, "InputDelayFrames", "settings.input-delay", {}},
};
const Row k_advancedRows[] = {
    {QualityConfigType::AntiAliasingQuality, "AntiAliasingQuality", "settings.anti-aliasing", k_fromOff},
    {QualityConfigType::RenderScaleQuality, "RenderScaleQuality", "settings.render-scale",
     std::span(k_fromVeryLow).subspan(1, 3)},
    {QualityConfigType::ShadowsQuality, "ShadowsQuality", "settings.shadows", k_fromOffByFive},
    {QualityConfigType::AvatarQuality, "AvatarQuality", "settings.fighters", std::span(k_fromVeryLow).first(4)},
    {QualityConfigType::AvatarFaceQuality, "AvatarFaceQuality", "settings.faces", k_switch},
    {QualityConfigType::EnvironmentQuality, "EnvironmentQuality", "settings.arena", k_switch},
    {QualityConfigType::EnvironmentEffectsQuality, "EnvironmentEffectsQuality", "settings.arena-effects", k_switch},
};

int LevelOf(SmartObservableSubscriptions& subscriptions, const IObservableQualityConfig& config, QualityConfigType type)
{
    const auto read = [&](const auto& value) { return static_cast<int>(GetValue(subscriptions, value)); };
    switch (type)
    {
    case QualityConfigType::FPSTargetQuality:
        return read(config.FPSTargetQualityLevel());
    case QualityConfigType::InputDelayFrames:
        return read(config.InputDelayFrames());
    case QualityConfigType::GraphicsQuality:
        return read(config.GraphicsQualityLevel());
    case QualityConfigType::AntiAliasingQuality:
        return read(config.AntiAliasingQualityLevel());
    case QualityConfigType::RenderScaleQuality:
        return read(config.RenderScaleQualityLevel());
    case QualityConfigType::ShadowsQuality:
        return read(config.ShadowsQualityLevel());
    case QualityConfigType::AvatarQuality:
        return read(config.AvatarQualityLevel());
    case QualityConfigType::AvatarFaceQuality:
        return read(config.AvatarFaceQualityLevel());
    case QualityConfigType::EnvironmentQuality:
        return read(config.EnvironmentQualityLevel());
    case QualityConfigType::EnvironmentEffectsQuality:
        return read(config.EnvironmentEffectsQualityLevel());
    }
    return 0;
}

void AddRow(SceneObject& list, VideoSettingsPresenter& view, const Row& row)
{
    constexpr float k_level = 250;
    SceneObject& object = list.AddChild(row.name, Top(k_key));
    Text& label = AddText(object, Fill(), {Type::Face::Strong, 46, TextAlign::Start}, row.label);
    label.Object().SetOffsets({12, 0}, {-2 * k_key - k_level - 44, 0});
    label.SetWraps(false);
    label.SetSmallestSize(Type::small.size);

    const auto addKey = [&](const char* name, float direction, const Place& place, Click click) {
        Button& key = AddButton(object, place, Look::quiet, "", std::move(click));
        key.Object().SetName(std::string(name) + " " + row.name);
        key.Object().AddChild("Reach", Centre(Space::touch, Space::touch)).Add<Touchable>();
        Image& arrow = AddPicture(FaceOf(key), Centre(60, 60), "Arrow");
        arrow.SetColor(Palette::ink);
        arrow.Object().SetLocalScale({direction, 1, 1});
    };
    addKey(
        "Decrease", -1, At({1, 0.5F}, k_key, k_key).Left(k_key + k_level),
        Publish<DecreaseQualityConfigMessage>(view, {row.type}));
    addKey("Increase", 1, At({1, 0.5F}, k_key, k_key), Publish<IncreaseQualityConfigMessage>(view, {row.type}));
    Text& level = AddText(object, At({1, 0.5F}, k_level - 16, k_key).Left(k_key + 8), {Type::Face::Display, 56});
    level.SetWraps(false);
    level.SetSmallestSize(Type::small.size);
    view.qualityConfigViews.push_back({row.type, level, row.levelNames});
    view.qualityConfigViews.back().SetQualityLevel(0);
}

} // namespace

void QualityConfigView::SetQualityLevel(int qualityLevel) const
{
    if (!level)
        return;
    if (levelNames.empty())
    {
        LocalizedText& frames = Localized(*level);
        frames.SetReference("Core", "quality.frames");
        frames.Set("amount", qualityLevel);
        frames.Set("isOne", qualityLevel == 1);
        frames.Refresh();
    }
    else if (const auto index = static_cast<std::size_t>(qualityLevel); index < levelNames.size())
        Localized(*level).SetReference("Core", levelNames[index]);
    else
        Localized(*level).SetReference("Core", "quality.custom");
}

void VideoSettingsPresenter::HideRenderScale()
{
    constexpr auto k_type = QualityConfigType::RenderScaleQuality;
    const auto row = std::ranges::find(qualityConfigViews, k_type, &QualityConfigView::qualityConfigType);
    row->level->Object().Parent()->SetActive(false);
    content->SetSizeDelta(content->SizeDelta() - Vector2{0, k_step});
}

void VideoSettingsPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto quality = screen.Model<IObservableQualityConfig>(composer);
    for (const QualityConfigView& row : qualityConfigViews)
        composer.SmartFunctionNode([=](auto& subscriptions) {
            if (const auto current = GetValue(subscriptions, quality))
                row.SetQualityLevel(LevelOf(subscriptions, *current, row.qualityConfigType));
        });

    const auto device = screen.scope->TryResolve<IGraphicsDevice>();
    if (device && !device->HasRenderScale())
        HideRenderScale();

    composer.FunctionNode(
        [=, view = Ref(*this), instance = screen.instance] {
            const ScreenInstance top = instance->GetSilently();
            if (!view || !top)
                return;
            const bool isAdvanced = top->ControllerType() == TypeId::Of<AdvancedSettingsScreen>();
            SceneObject& next = isAdvanced ? *view->advancedPage : *view->usualPage;
            SceneObject& last = isAdvanced ? *view->usualPage : *view->advancedPage;
            const bool turns = last.IsActive();
            last.SetActive(false);
            next.SetActive(true);
            if (!turns)
                return;
            next.SetLocalScale({0, 1, 1});
            Tween(next, k_scale, {1, 1, 1}, 0.25F).Easing(Ease::OutBack);
        },
        screen.instance);
}

VideoSettingsPresenter& BuildVideoSettings(SceneObject& root)
{
    constexpr float k_top = 88;
    constexpr float k_wideStep = 190;
    auto& view = AddScreen<VideoSettingsPresenter>(root);
    Plate& panel =
        AddSettingsPanel(view, k_top + k_step * static_cast<float>(std::size(k_advancedRows)), "settings.picture");
    const auto addPage = [&](std::span<const Row> rows, float top, float step) -> SceneObject& {
        SceneObject& page = panel.Object().AddChild("Page", Fill().Inset(Space::wide, 0));
        SceneObject& list = AddColumn(page, Top(step * static_cast<float>(rows.size())).Down(top), step - k_key);
        for (const Row& row : rows)
            AddRow(list, view, row);
        page.SetActive(false);
        return page;
    };
    view.usualPage = addPage(k_defaultRows, k_top + 40, k_wideStep);
    view.advancedPage = addPage(k_advancedRows, k_top, k_step);
    AddButton(
        *view.usualPage, Bottom(Space::touch).Inset(120, 0).Up(60), Look::quiet, "settings.advanced",
        Publish<OpenAdvancedSettingsMessage>(view));
    return view;
}

} // namespace ZUB
