#pragma once

#include "platform/scene/Component.h"
#include "platform/tween/Sequence.h"

namespace ZUB
{

// A hint that pops up for two seconds. Templates connect it to the events that show and hide it.
class TooltipView : public Platform::Component
{
public:
    void ShowAutoHide();
    void InstantHide();

protected:
    void OnCreate() override;

private:
    Platform::Sequence _sequence;
};

} // namespace ZUB
