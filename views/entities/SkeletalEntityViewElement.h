#pragma once

#include "platform/stage/Figure.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// An element with a skeleton. Each tick's new posture is blended with the last tick's posture, so that changes of
// animation are smooth.
class SkeletalEntityViewElement : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Figure& Figure() { return *_figure; }
    // The new posture's share in this tick's blend. 1 shows the new posture unblended.
    void SetBlendingWeight(float weight) { _blendingWeight = weight; }

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    // A released element keeps its last posture.
    void ReleaseControl() override;

protected:
    void OnCreate() override;
    // Called when this tick's posture is complete, and has been shown.
    virtual void OnPoseFinished() {}

private:
    void BlendPose();
    void FinishPose();

    Platform::Ref<Platform::Figure> _figure;
    float _blendingWeight = 1;
    bool _isReleased = false;
    Platform::Posture _savedPosture; // the last tick's posture, before KeepApart (Clinch.h) changed it

    bool _mustShow = false; // the posture was rolled back, and no tick has shown a new one since
    bool _snapshotIsReleased = false;
    Platform::Posture _snapshotPosture;
    Platform::Posture _snapshotSavedPosture;
};

// An element whose bones are attachment points, identified by their names.
class AttachmentPointProviderEntityViewElement final : public SkeletalEntityViewElement
{
public:
    std::vector<std::string> taggedTransforms;

    std::span<const std::string> GetTransformTags() const override { return taggedTransforms; }
    Platform::SceneObject& GetTransform(std::string_view transformTag) override;
};

// Sets the posture of its object's figure to that of a clip at a given time.
class AnimationSampler : public Platform::Component
{
public:
    void Evaluate(const Platform::FigureClip* clip, float time);

private:
    Platform::Ref<Platform::Figure> _figure;
};

} // namespace ZUB
