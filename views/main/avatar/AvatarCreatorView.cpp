#include "views/main/avatar/AvatarCreatorView.h"

#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "platform/ui/GridGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <array>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_time = 0.3F;
constexpr float k_rowHeight = 264;
constexpr int k_columns = 4;

template <typename Target, typename Value>
void Move(const Ref<Target>& target, const Property<RectTransform, Value>& property, const Value& to, bool snap)
{
    if (snap)
        property.set(*target, to);
    else
        Tween(target, property, to, k_time);
}

} // namespace

void ReadyPlayerMeAvatarCreatorView::SetOptionsExpanded(bool isExpanded, bool snap)
{
    _isExpanded = isExpanded;
    SceneObject& content = assetsContainer->Object();
    StopTweens(content);
    assets->SetVelocity({});
    assets->isHorizontal = !isExpanded;
    assets->isVertical = isExpanded;
    assetsContainer->SetLines(isExpanded ? Axis::Horizontal : Axis::Vertical, isExpanded ? k_columns : 1);
    assetsContainer->SetAlignment(isExpanded ? Vector2{0.5F, 1} : Vector2{0, 0.5F});
    assetsFitter->SetFits(!isExpanded, isExpanded);
    content.SetAnchors({0, 1}, {isExpanded ? 1.0F : 0.0F, 1});
    content.SetSizeDelta(isExpanded ? Vector2{0, content.Size().y} : Vector2{content.Size().x, k_rowHeight});
    content.SetAnchoredPosition({});

    keys->SetActive(!isExpanded);
    Move(optionsRoot, k_anchorMax, {1, isExpanded ? 1.0F : 0.0F}, snap);
    Move(optionsRoot, k_sizeDelta, {0, isExpanded ? -648.0F : 312.0F}, snap);
    Move(assetsExpandIcon, k_rotation, {0, 0, isExpanded ? 180.0F : 0.0F}, snap);
}

void ReadyPlayerMeAvatarCreatorView::ScrollToIndex(int index, int count, bool snap)
{
    SceneObject& content = assetsContainer->Object();
    assets->SetVelocity({});
    RebuildLayout(*assets->viewport);
    index = std::clamp(index, 0, count);
    if (index >= static_cast<int>(content.Children().size()))
        return;

    const auto axis = _isExpanded ? Axis::Vertical : Axis::Horizontal;
    const int lines = _isExpanded ? (count + k_columns - 1) / k_columns : count;
    const auto& grid = *assetsContainer;
    const float size = Along(axis, grid.Spacing()) * static_cast<float>(lines - 1) +
                       Along(axis, grid.CellSize()) * static_cast<float>(lines) + grid.GetPadding().Along(axis);
    const float seen = Along(axis, assets->viewport->Size());
    const Vector3 tile = content.Children()[static_cast<std::size_t>(index)]->LocalPosition();
    const Rect rect = content.LocalRect();
    const float place = _isExpanded ? rect.max.y - tile.y : tile.x - rect.min.x;
    const float offset = std::clamp(place - seen / 2, 0.0F, std::max(size - seen, 0.0F));
    StopTweens(content);
    Move(Ref(content), k_anchoredPosition, _isExpanded ? Vector2{0, offset} : Vector2{-offset, 0}, snap);
}

void ReadyPlayerMeAvatarCreatorView::SetGenderSprite(OutfitGender gender)
{
    if (gender == OutfitGender::Masculine || gender == OutfitGender::Feminine)
        genderIcon->SetSprite(SpriteOf(gender == OutfitGender::Masculine ? "wardrobe/Masculine" : "wardrobe/Feminine"));
}

void ReadyPlayerMeAvatarCreatorView::SetBodyShapeSprite(std::string_view id)
{
    struct Shape
    {
        std::string_view id;
        const char* sprite;
    };
    constexpr std::array k_shapes{
        Shape{"average", "wardrobe/Average"}, Shape{"athletic", "wardrobe/Athletic"},
        Shape{"heavyset", "wardrobe/HeavySet"}, Shape{"plussize", "wardrobe/PlusSize"}};
    if (const auto found = std::ranges::find(k_shapes, id, &Shape::id); found != k_shapes.end())
        bodyShapeIcon->SetSprite(SpriteOf(found->sprite));
}

} // namespace ZUB
