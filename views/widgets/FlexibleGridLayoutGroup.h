#pragma once

#include "platform/ui/LayoutGroup.h"

namespace ZUB
{

// A grid whose cells stretch until they fill its width or its height.
class FlexibleGridLayoutGroup : public Platform::LayoutGroup
{
public:
    enum class FitType : std::uint8_t
    {
        Width, // as many columns as fit
        Height,
        FixedColumns,
        FixedRows
    };

    void SetFitType(FitType type) { ChangeLayout(Object(), _fitType, type); }
    void SetCellSize(Platform::Vector2 size) { ChangeLayout(Object(), _cellSize, size); } // size before stretching
    void SetSpacing(Platform::Vector2 spacing) { ChangeLayout(Object(), _spacing, spacing); }
    void SetConstraintCount(int count) { ChangeLayout(Object(), _constraintCount, count); }

    void ArrangeWidths() override { Arrange(); }
    void ArrangeHeights() override { Arrange(); }

private:
    void Arrange();

    FitType _fitType = FitType::Width;
    Platform::Vector2 _cellSize;
    Platform::Vector2 _spacing;
    int _constraintCount = 3;
};

} // namespace ZUB
