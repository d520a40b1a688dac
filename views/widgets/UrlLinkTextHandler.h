#pragma once

#include "platform/ui/PointerEvent.h"

namespace ZUB
{

// Opens web links that are clicked in the text on the same object.
class UrlLinkTextHandler : public Platform::Component, public Platform::IPointerClickHandler
{
public:
    void OnPointerClick(const Platform::PointerEvent& event) override;
};

} // namespace ZUB
