#pragma once

#include "platform/scene/Template.h"
#include "platform/scene/TestScene.h"
#include "views/entities/EntityView.h"

#include <functional>
#include <map>

namespace ZUB
{

// An entity whose recipe is a function, and whose parameters can be set.
struct TestEntity : Platform::TestScene
{
    struct Parameters final : EntityView::IPoseBuilderParameters
    {
        int frame = 0;
        std::uint32_t seed = 0;
        float partialFrame = 0;
        std::map<PoseSource, Platform::Pose> poses;
        const WeaponBuilderData* ownWeapon = nullptr;
        BlowWeight weight = BlowWeight::Light;

        int Frame() const override { return frame; }
        float PartialFrame() const override { return partialFrame; }
        Platform::Pose GetPositionAndDirection(PoseSource poseSource) const override
        {
            const auto found = poses.find(poseSource);
            return found == poses.end() ? Platform::Pose() : found->second;
        }
        int GetIndex(PoseSource) const override { return 0; }
        int GetLayer(PoseSource) const override { return 0; }
        std::uint32_t Seed() const override { return seed; }
        const WeaponBuilderData* OwnWeapon() const override { return ownWeapon; }
        BlowWeight Weight() const override { return weight; }
        const IEntityViewElementData* FindOverride(const std::string&) const override { return nullptr; }
    };

    struct Recipe final : EntityView::IPoseBuilderData
    {
        using Steps =
            std::function<void(EntityView&, TickInfo, TickCallbackRegister&, std::vector<EntityViewElementBase*>&)>;
        explicit Recipe(Steps tickSteps) : steps(std::move(tickSteps)) {}
        Steps steps;

        int Duration() const override { return 0; }
        bool IsLooping() const override { return false; }
        float GetBlendingWeight(const EntityView::IPoseBuilderParameters&) const override { return 1; }
        void TickSteps(
            EntityView& entityView, TickInfo tickInfo, TickCallbackRegister& tickCallbackRegister,
            std::vector<EntityViewElementBase*>& outputControlledViews) const override
        {
            steps(entityView, tickInfo, tickCallbackRegister, outputControlledViews);
        }
        void GetPreloadAssets(PreloadTemplates&) const override {}
    };

    TestEntity()
    {
        auto owned = std::make_unique<Parameters>();
        parameters = owned.get();
        entity.SetPoseBuilderParameters(std::move(owned));
    }

    // Sets a recipe that shows one element of this type on every tick on which isWanted is true.
    template <typename T, typename Fill>
    void Drive(Fill fill)
    {
        entity.SetPoseBuilderData(
            std::make_shared<Recipe>([this, fill](
                                         EntityView& view, TickInfo tickInfo, TickCallbackRegister& callbacks,
                                         std::vector<EntityViewElementBase*>& output) {
                if (!isWanted)
                    return;
                bool existed = false;
                T* element = view.GetOrCreateChildView<T>(
                    {"Element", ""},
                    [&](const auto& id) {
                        const Platform::Building building;
                        Platform::SceneObject& object = Object(id.id);
                        T& made = object.Add<T>();
                        fill(made);
                        return &made;
                    },
                    existed);
                element->AdvanceTickLifetime(view.GetTickAdvanceType());
                element->Tick(tickInfo, callbacks);
                output.push_back(element);
            }));
    }

    void TickConfirmed(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            entity.Tick({false, 1}), ++parameters->frame;
    }
    void TickPredicted(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            entity.Tick({true, 1}), ++parameters->frame;
    }
    template <typename T>
    T* Find()
    {
        for (const auto& object : scenes.Active().Objects())
            if (T* found = object->FindBelow<T>())
                return found;
        return nullptr;
    }

    EntityView& entity = Object("Entity").Add<EntityView>();
    Parameters* parameters = nullptr;
    bool isWanted = true;
};

} // namespace ZUB
