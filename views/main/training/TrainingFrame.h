// The frame that all training screens share, so that only the page changes from one to the next.
#pragma once

#include "propagator/NodeGroupComposer.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class RawImage;
}

namespace ZUB
{

class Plate;

struct TrainingFrame
{
    Platform::Ref<Platform::RawImage> fighter; // behind the page, which reaches up to his knees
    Platform::Ref<Plate> title;
    Platform::Ref<Platform::SceneObject> page;
};

// Adds the frame. A tap outside the page returns to the previous screen.
TrainingFrame AddTrainingFrame(ViewBase& view);

// Copies the menu's fighter into a picture, because these screens cover the home screen with the fighter on it.
void ShowFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, Platform::RawImage& picture);

} // namespace ZUB
