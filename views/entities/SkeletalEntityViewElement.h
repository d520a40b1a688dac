#pragma once

#include "platform/stage/Figure.h"
#include "views/entities/EntityViewElementBase.h"

namespace ZUB
{

// Something with bones. Each tick's new posture is blended with the one that was shown before, so that a change of
// recipe never jumps.
class SkeletalEntityViewElement : public EntityViewElementBase
{
public:
    using EntityViewElementBase::Tick;

    Platform::Figure& Figure() { return *_figure; }
    // How much of the new posture is taken on in this tick. 1 shows it as it is.
    void SetBlendingWeight(float weight) { _blendingWeight = weight; }

    bool Tick(TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister) override;
    void CreateSnapshot() override;
    void RollbackToSnapshot() override;
    bool CompleteFrame(float realDeltaTime) override;
    // It keeps its last posture.
    void ReleaseControl() override;

protected:
    void OnCreate() override;
    // The posture of this tick is complete, and shown.
    virtual void OnPoseFinished() {}

private:
    void BlendPose();
    void FinishPose();

    Platform::Ref<Platform::Figure> _figure;
    float _blendingWeight = 1;
    bool _isReleased = false;
    Platform::Posture _savedPosture; // of the last tick, before anybody gave way to others

    bool _mustShow = false; // went back, and no tick has come since
    bool _snapshotIsReleased = false;
    Platform::Posture _snapshotPosture;
    Platform::Posture _snapshotSavedPosture;
};

// Offers its bones for others to be attached to, by their names.
class AttachmentPointProviderEntityViewElement final : public SkeletalEntityViewElement
{
public:
    std::vector<std::string> taggedTransforms;

    std::span<const std::string> GetTransformTags() const override { return taggedTransforms; }
    Platform::SceneObject& GetTransform(std::string_view transformTag) override;
};

// Poses the figure on its object by a clip, at any time.
class AnimationSampler : public Platform::Component
{
public:
    void Evaluate(const Platform::FigureClip* clip, float time);

private:
    Platform::Ref<Platform::Figure> _figure;
};

} // namespace ZUB
