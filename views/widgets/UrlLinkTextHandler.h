#pragma once

#include "platform/ui/PointerEvent.h"

namespace ZUB
{

// Opens the web addresses that the text beside it links to.
class UrlLinkTextHandler : public Platform::Component, public Platform::IPointerClickHandler
{
public:
    void OnPointerClick(const Platform::PointerEvent& event) override;
};

} // namespace ZUB
