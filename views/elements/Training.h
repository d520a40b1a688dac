#pragma once

#include "platform/localization/TimeText.h"
#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <memory>
#include <optional>
#include <string>

namespace Platform
{
class Image;
class LocalizedString;
class LocalizedText;
class Scope;
class Text;
} // namespace Platform

namespace ZUB
{

struct TrainingInput
{
    SharedValue<std::string> trainingId;
    SharedValue<bool> isRunning;
    // Time until the training can be opened. Before the training is started, its full duration.
    SharedValue<std::optional<Platform::TimeSpan>> timeToOpen;
};

class TrainingView : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> normalRoot;
    Platform::Ref<Platform::SceneObject> commonRoot; // shown while the training is running or completed
    Platform::Ref<Platform::SceneObject> runningRoot;
    Platform::Ref<Platform::SceneObject> completedRoot;
    Platform::Ref<Platform::SceneObject> runningOverlayRoot;
    Platform::Ref<Platform::LocalizedText> trainingNameLocalizer;
    Platform::Ref<Platform::LocalizedText> runningTrainingNameLocalizer;
    Platform::Ref<Platform::LocalizedText> trainingDurationLocalizer;
    Platform::Ref<Platform::Text> trainingTimeToOpen;
    Platform::Ref<Platform::Image> trainingImage;

    void SetTrainingName(const std::shared_ptr<Platform::LocalizedString>& name);
    void Setup(bool isRunning, std::optional<Platform::TimeSpan> time);

private:
    void SetIsRunning(bool isRunning, bool isCompleted);
};

// Shows a training that hasn't started, is running, or can be opened. Designed at 300 x 380, and scaled to fit any
// rectangle.
class TrainingPresenter : public Platform::Component
{
public:
    Platform::Ref<TrainingView> view;

    void Present(Propagator::NodeGroupComposer& composer, const TrainingInput& input, Platform::Scope& resolver);
};
TrainingPresenter& BuildTraining(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainingPresenter> k_training{"Training", BuildTraining};

struct TrainingContentInput
{
    SharedValue<std::string> trainingContentId;
    SharedValue<int> amount;
};

// One kind of reward that a training yields: "Rare cards x3". Designed at 240 x 330.
class TrainingContentPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::Image> image;
    Platform::Ref<Platform::Text> amountLabel;
    Platform::Ref<Platform::LocalizedText> nameLocalizer;

    void Present(Propagator::NodeGroupComposer& composer, const TrainingContentInput& input, Platform::Scope& resolver);
};
TrainingContentPresenter& BuildTrainingContent(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainingContentPresenter> k_trainingContent{
    "TrainingContent", BuildTrainingContent};

} // namespace ZUB
