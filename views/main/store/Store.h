#pragma once

#include "framework/screens/StoreDefinition.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

class StoreView;

// The store's screen, where the player buys products.
class StorePresenter : public ScreenPresenter
{
public:
    // Draws one kind of section, whose height is known before the section is built.
    class Extension : public Platform::Component
    {
    public:
        virtual bool CanHandle(const IStoreSectionDefinition& section) const = 0;
        virtual float CalculateHeight(const IStoreSectionDefinition& section) const = 0;
        virtual void Present(
            Propagator::NodeGroupComposer& composer, Platform::SceneObject& parent,
            const SharedValue<ScreenInstance>& model, const std::shared_ptr<const IStoreSectionDefinition>& section,
            const std::shared_ptr<Platform::Scope>& resolver) = 0;
    };

    Platform::Ref<StoreView> view;
    std::vector<Platform::Ref<Extension>> extensions; // the first that can handle a section draws it

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    using Definition = std::shared_ptr<const IStoreDefinition>;

    Extension* ExtensionFor(const IStoreSectionDefinition& section) const;
    void CreateSlots(const IStoreDefinition& definition);
    void PresentScrolling(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<Definition>& store);
    void PresentSections(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<Definition>& store);
};

StorePresenter& BuildStore(Platform::SceneObject& root);
inline constexpr Platform::Template<StorePresenter> k_store{"Store", BuildStore};

} // namespace ZUB
