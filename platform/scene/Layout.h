#pragma once

namespace Platform
{

// The sizes that a component requests from the layout around its object. A negative size means no request. If several
// components of an object request a size, the highest priority wins, and among equal priorities the largest size.
class ILayoutElement
{
public:
    virtual ~ILayoutElement() = default;

    struct Sizes
    {
        float least = -1;
        float preferred = -1;
        float flexible = -1; // weight with which the object shares the remaining space

        friend bool operator==(const Sizes&, const Sizes&) = default;
    };

    virtual Sizes LayoutWidth() const = 0;
    // Called after the width is set, because the height of a text depends on it.
    virtual Sizes LayoutHeight() const = 0;
    virtual int LayoutPriority() const { return 0; }
};

} // namespace Platform
