#pragma once

namespace Platform
{

// What a component asks of the layout around its object. A negative size asks for nothing. Where several components of
// an object answer, the highest priority counts, and among equals the largest size.
class ILayoutElement
{
public:
    virtual ~ILayoutElement() = default;

    struct Sizes
    {
        float least = -1;
        float preferred = -1;
        float flexible = -1; // the share of what is left over

        friend bool operator==(const Sizes&, const Sizes&) = default;
    };

    virtual Sizes LayoutWidth() const = 0;
    // Asked after the width is set, since the height of a text depends on it.
    virtual Sizes LayoutHeight() const = 0;
    virtual int LayoutPriority() const { return 0; }
};

} // namespace Platform
