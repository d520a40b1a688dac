#pragma once

#include "platform/ui/PointerEvent.h"
#include "platform/ui/ScrollView.h"

namespace ZUB
{

// Forwards drags to the surrounding list, for list items that handle pointer events themselves.
class NestedScrollRect : public Platform::Component, public Platform::IDragHandler
{
public:
    Platform::Ref<Platform::ScrollView> parentScrollRect; // by default the nearest one above

    void OnBeginDrag(const Platform::PointerEvent& event) override
    {
        if (parentScrollRect)
            parentScrollRect->OnBeginDrag(event);
    }
    void OnDrag(const Platform::PointerEvent& event) override
    {
        if (parentScrollRect)
            parentScrollRect->OnDrag(event);
    }
    void OnEndDrag(const Platform::PointerEvent& event) override
    {
        if (parentScrollRect)
            parentScrollRect->OnEndDrag(event);
    }

protected:
    void OnStart() override
    {
        if (!parentScrollRect && Object().Parent())
            parentScrollRect = Object().Parent()->FindAbove<Platform::ScrollView>();
    }
};

} // namespace ZUB
