#include "views/entities/SkeletalEntityViewElement.h"

#include "views/entities/TickCallbackRegister.h"

#include <algorithm>

namespace ZUB
{

void SkeletalEntityViewElement::OnCreate() { _figure = Object().FindOrAdd<Platform::Figure>(); }

bool SkeletalEntityViewElement::Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister)
{
    const bool isAlive = EntityViewElementBase::Tick(tickInfo, tickCallbackRegister);
    if (!_isReleased)
    {
        tickCallbackRegister.RegisterPoseCallback<&SkeletalEntityViewElement::BlendPose>(*this);
        tickCallbackRegister.RegisterAdvanceTickCallback<&SkeletalEntityViewElement::FinishPose>(*this);
    }
    return isAlive;
}

void SkeletalEntityViewElement::BlendPose()
{
    Platform::Posture& posture = _figure->posture;
    if (_blendingWeight < 1 && _savedPosture.size() == posture.size())
        Blend(_savedPosture, posture, std::max(_blendingWeight, 0.0F), posture);
    _savedPosture = posture;
}

void SkeletalEntityViewElement::FinishPose()
{
    _figure->Show();
    _mustShow = false;
    OnPoseFinished();
}

void SkeletalEntityViewElement::CreateSnapshot()
{
    EntityViewElementBase::CreateSnapshot();
    _snapshotIsReleased = _isReleased;
    _snapshotPosture = _figure->posture;
    _snapshotSavedPosture = _savedPosture;
}

void SkeletalEntityViewElement::RollbackToSnapshot()
{
    EntityViewElementBase::RollbackToSnapshot();
    _isReleased = _snapshotIsReleased;
    if (_snapshotPosture.size() != _figure->posture.size())
        return;
    _figure->posture = _snapshotPosture;
    _savedPosture = _snapshotSavedPosture;
    _mustShow = true;
}

bool SkeletalEntityViewElement::CompleteFrame(float realDeltaTime)
{
    if (std::exchange(_mustShow, false))
    {
        _figure->Show();
        OnPoseFinished();
    }
    return EntityViewElementBase::CompleteFrame(realDeltaTime);
}

void SkeletalEntityViewElement::ReleaseControl()
{
    EntityViewElementBase::ReleaseControl();
    _isReleased = true;
    _blendingWeight = 1;
}

Platform::SceneObject& AttachmentPointProviderEntityViewElement::GetTransform(std::string_view transformTag)
{
    const bool isKnown = std::ranges::find(taggedTransforms, transformTag) != taggedTransforms.end();
    return isKnown ? Figure().Attachment(transformTag) : Object();
}

void AnimationSampler::Evaluate(const Platform::FigureClip* clip, float time)
{
    if (!_figure)
        _figure = Object().Find<Platform::Figure>();
    if (clip && _figure && _figure->GetModel())
        clip->Sample(_figure->GetModel()->skeleton, time, _figure->posture);
}

} // namespace ZUB
