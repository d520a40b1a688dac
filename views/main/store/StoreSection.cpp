#include "views/main/store/StoreSection.h"

#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/GridGroup.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/framework/Instances.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_width = 1000;

int CountOf(const IStoreSectionDefinition& section) { return static_cast<int>(section.Contents().size()); }

} // namespace

void ShowSectionTitle(
    NodeGroupComposer& composer, const Ref<LocalizedText>& title, const std::string& sectionId, Scope& resolver)
{
    const auto section = resolver.Resolve<IAssetLoaderCreator<StoreSectionViewData>>()->LoadAsset(
        composer, ConstantValue::Create(sectionId));
    composer.FunctionNode(
        [=] {
            if (const auto loaded = section->GetSilently(); title && loaded)
                title->SetString(loaded->title);
        },
        section);
}

void StoreSectionPresenter::Present(
    NodeGroupComposer& composer, const SharedValue<ScreenInstance>& model, const IStoreSectionDefinition& section,
    const std::shared_ptr<Scope>& resolver)
{
    if (title)
        ShowSectionTitle(composer, title, section.Title(), *resolver);
    for (const auto& product : section.Contents())
        Instantiate(composer, storeProductPresenter, *content).Present(composer, {model, product}, resolver);
}

StoreSectionPresenter& BuildFeaturedStoreSection(SceneObject& root)
{
    Fill().Apply(root);
    auto& section = root.Add<StoreSectionPresenter>();
    section.content = AddGrid(root, At({0.5F, 1}, k_width, 0), k_featuredStoreProductSize, {0, Space::usual});
    section.storeProductPresenter = k_featuredStoreProduct;
    return section;
}

StoreSectionPresenter& BuildSimpleStoreSection(SceneObject& root)
{
    constexpr float k_title = 100;
    Fill().Apply(root);
    auto& section = root.Add<StoreSectionPresenter>();
    Text& title = AddText(root, At({0.5F, 1}, k_width, k_title), Type::heading);
    title.SetWraps(false);
    section.title = Localized(title);
    GridGroup& grid =
        AddGrid(root, At({0.5F, 1}, k_width, 0).Down(k_title), k_storeProductSize, {Space::tight, Space::usual});
    grid.SetAlignment({0.5F, 1});
    section.content = grid;
    section.storeProductPresenter = k_storeProduct;
    return section;
}

bool StorePresenterFeaturedSectionExtension::CanHandle(const IStoreSectionDefinition& section) const
{
    return dynamic_cast<const IFeaturedStoreSectionDefinition*>(&section) != nullptr;
}

float StorePresenterFeaturedSectionExtension::CalculateHeight(const IStoreSectionDefinition& section) const
{
    return static_cast<float>(baseHeight + (CanHandle(section) ? CountOf(section) * rowHeight : 0));
}

void StorePresenterFeaturedSectionExtension::Present(
    NodeGroupComposer& composer, SceneObject& parent, const SharedValue<ScreenInstance>& model,
    const std::shared_ptr<const IStoreSectionDefinition>& section, const std::shared_ptr<Scope>& resolver)
{
    Instantiate(composer, k_featuredStoreSection, parent).Present(composer, model, *section, resolver);
}

bool StorePresenterSimpleSectionExtension::CanHandle(const IStoreSectionDefinition& section) const
{
    return dynamic_cast<const ISimpleStoreSectionDefinition*>(&section) != nullptr;
}

float StorePresenterSimpleSectionExtension::CalculateHeight(const IStoreSectionDefinition& section) const
{
    const int rows = (CountOf(section) + columnCount - 1) / columnCount;
    return static_cast<float>(baseHeight + rows * rowHeight);
}

void StorePresenterSimpleSectionExtension::Present(
    NodeGroupComposer& composer, SceneObject& parent, const SharedValue<ScreenInstance>& model,
    const std::shared_ptr<const IStoreSectionDefinition>& section, const std::shared_ptr<Scope>& resolver)
{
    Instantiate(composer, k_simpleStoreSection, parent).Present(composer, model, *section, resolver);
}

} // namespace ZUB
