#pragma once

#include "views/main/store/Store.h"
#include "views/main/store/StoreProduct.h"

namespace Platform
{
class LocalizedText;
}

namespace ZUB
{

// Writes the section's name once it is known.
void ShowSectionTitle(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::LocalizedText>& title,
    const std::string& sectionId, Platform::Scope& resolver);

// A section of the store. `content` arranges the products.
class StoreSectionPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> content;
    Platform::Ref<Platform::LocalizedText> title; // may be null
    Platform::Template<StoreProductPresenter> storeProductPresenter;

    void Present(
        Propagator::NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model,
        const IStoreSectionDefinition& section, const std::shared_ptr<Platform::Scope>& resolver);
};

// A section in which each product has its own row.
StoreSectionPresenter& BuildFeaturedStoreSection(Platform::SceneObject& root);
inline constexpr Platform::Template<StoreSectionPresenter> k_featuredStoreSection{
    "Featured section", BuildFeaturedStoreSection};
// A section with a title, and with product tiles side by side.
StoreSectionPresenter& BuildSimpleStoreSection(Platform::SceneObject& root);
inline constexpr Platform::Template<StoreSectionPresenter> k_simpleStoreSection{
    "Simple section", BuildSimpleStoreSection};

class StorePresenterFeaturedSectionExtension final : public StorePresenter::Extension
{
public:
    int baseHeight = 0;
    int rowHeight = 400;

    bool CanHandle(const IStoreSectionDefinition& section) const override;
    float CalculateHeight(const IStoreSectionDefinition& section) const override;
    void Present(
        Propagator::NodeGroupComposer& composer, Platform::SceneObject& parent,
        const SharedValue<ScreenInstance>& model, const std::shared_ptr<const IStoreSectionDefinition>& section,
        const std::shared_ptr<Platform::Scope>& resolver) override;
};

class StorePresenterSimpleSectionExtension final : public StorePresenter::Extension
{
public:
    int columnCount = 3;
    int baseHeight = 110;
    int rowHeight = 478;

    bool CanHandle(const IStoreSectionDefinition& section) const override;
    float CalculateHeight(const IStoreSectionDefinition& section) const override;
    void Present(
        Propagator::NodeGroupComposer& composer, Platform::SceneObject& parent,
        const SharedValue<ScreenInstance>& model, const std::shared_ptr<const IStoreSectionDefinition>& section,
        const std::shared_ptr<Platform::Scope>& resolver) override;
};

} // namespace ZUB
