#include "views/main/store/Store.h"

#include "framework/screens/ProductDefinition.h"
#include "framework/screens/StoreModel.h"
#include "metagame/IProductDataProvider.h"
#include "metagame/PlayFabPlayerStore.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/ui/ScrollView.h"
#include "views/framework/Instances.h"
#include "views/main/common/MenuBars.h"
#include "views/main/store/StoreSection.h"
#include "views/main/store/StoreSectionShortcut.h"
#include "views/main/store/StoreView.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

// Removes sections whose products all cost real money, if there is no shop that sells them.
std::shared_ptr<const IStoreDefinition>
WithoutUnsoldSections(const std::shared_ptr<const IStoreDefinition>& store, const IProductDataProvider& provider)
{
    const auto isSold = [&](const std::shared_ptr<const IStoreProductDefinition>& tile) {
        const IProductDefinition& product = tile->ProductDefinition();
        return !dynamic_cast<const IIAPProductDefinition*>(&product) ||
               !provider.GetPrice(product).localizedPrice.empty();
    };
    StoreSections sections = store->Sections();
    std::erase_if(sections, [&](const auto& section) {
        const StoreProducts& tiles = section->Contents();
        return !tiles.empty() && std::ranges::none_of(tiles, isSold);
    });
    return std::make_shared<StoreDefinition>(std::move(sections));
}

} // namespace

void StorePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto whole = ExtractToValue(screen.Model<IObservablePlayerStore>(composer), composer, [](const auto& player) {
        return player ? player->StoreDefinition() : nullptr;
    });
    const auto provider = screen.Model<IProductDataProvider>(composer);
    const auto sold = composer.ReactiveProperty<Definition>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const Definition current = GetValue(subscriptions, whole);
        const auto prices = GetValue(subscriptions, provider);
        sold->SetValue(current && prices ? WithoutUnsoldSections(current, *prices) : nullptr);
    });
    const auto store = composer.Convert(sold);
    composer.FunctionNode(
        [=, presenter = Ref(*this)] {
            const Definition current = store->GetSilently();
            if (presenter)
                presenter->CreateSlots(current ? *current : *IStoreDefinition::Empty());
        },
        store);
    PresentScrolling(composer, screen, store);
    PresentSections(composer, screen, store);

    RequestMenuBars(composer, screen, NavigationBarButtonType::Store);
}

StorePresenter::Extension* StorePresenter::ExtensionFor(const IStoreSectionDefinition& section) const
{
    const auto found = std::ranges::find_if(
        extensions, [&](const Ref<Extension>& extension) { return extension->CanHandle(section); });
    return found == extensions.end() ? nullptr : found->Get();
}

void StorePresenter::CreateSlots(const IStoreDefinition& definition)
{
    std::vector<float> heights;
    for (const auto& section : definition.Sections())
    {
        const Extension* const extension = ExtensionFor(*section);
        heights.push_back(extension ? extension->CalculateHeight(*section) : 0);
    }
    view->CreateSectionSlots(std::move(heights));
}

void StorePresenter::PresentScrolling(
    NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<Definition>& store)
{
    const auto model = screen.Model<IObservableStoreModel>(composer);
    const auto requested = ExtractToValue(
        model, composer, [](const auto& current) { return current ? current->RequestedSection() : nullptr; });
    composer.FunctionNode(
        [=, view = view, isFirst = std::make_shared<bool>(true)] {
            const Definition current = store->GetSilently();
            if (!current || !view)
                return;
            const bool opens = std::exchange(*isFirst, false);
            if (const auto former = model->GetSilently(); opens && former && former->scrolled)
                return view->ScrollTo(*former->scrolled);
            const auto request = requested->GetSilently();
            const StoreSections& sections = current->Sections();
            const auto found = std::ranges::find_if(
                sections, [&](const auto& section) { return request && section->Title() == request->sectionId; });
            const auto index = found == sections.end() ? 0 : found - sections.begin();
            view->ScrollToSection(static_cast<int>(index), opens);
        },
        store, requested);
    composer.SingleFactoryNode(
        model,
        [list = view->scrollRect](NodeGroupComposer& child, const std::shared_ptr<IObservableStoreModel>& current) {
            if (!current || !list)
                return;
            const int listener =
                list->onValueChanged.Add([=](Vector2) { current->scrolled = list->content->AnchoredPosition().y; });
            child.RegisterOnDispose([=] {
                if (list)
                    list->onValueChanged.Remove(listener);
            });
        });
}

void StorePresenter::PresentSections(
    NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<Definition>& store)
{
    const auto selected = composer.Convert(view->CurrentSectionIndex());
    const auto count = SelectToValue(store, composer, [](const Definition& current) {
        return current ? static_cast<int>(current->Sections().size()) : 0;
    });
    composer.FactoryNode(count, [=, presenter = Ref(*this)](NodeGroupComposer& child, int index) {
        const auto i = static_cast<std::size_t>(index);
        const auto section = SelectToValue(store, child, [i](const Definition& current) {
            return current && i < current->Sections().size() ? current->Sections()[i] : nullptr;
        });
        const auto isSelected = SelectToValue(selected, child, [index](int current) { return current == index; });
        child.SingleFactoryNode(
            section, [=](NodeGroupComposer& own, const std::shared_ptr<const IStoreSectionDefinition>& current) {
                if (!presenter || !current)
                    return;
                const StoreView& slots = *presenter->view;
                Instantiate(own, k_storeSectionShortcut, *slots.sectionShortcutSlots[i])
                    .Present(own, {screen.instance, current->Title(), isSelected}, *screen.scope);
                if (Extension* const extension = presenter->ExtensionFor(*current))
                    extension->Present(own, *slots.sectionSlots[i], screen.instance, current, screen.scope);
            });
    });
}

StorePresenter& BuildStore(SceneObject& root)
{
    constexpr float k_below = 168;
    constexpr float k_shortcuts = 132;
    auto& presenter = AddScreen<StorePresenter>(root);
    root.Add<AreaColors>(Area::store);
    AddBackdrop(root, Area::store);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    auto& view = safe.Add<StoreView>();
    presenter.view = view;
    constexpr float k_above = k_barsAbove + k_shortcuts;
    ScrollView& list = AddScrollView(safe, Fill().Inset(0, (k_above + k_below) / 2).Up((k_below - k_above) / 2));
    view.scrollRect = list;
    view.footer = list.content->AddChild("Footer", Top(0));
    view.shortcutsScrollRect =
        AddScrollView(safe, At({0.5F, 1}, k_designWidth, k_shortcuts).Down(k_barsAbove), Axis::Horizontal);

    presenter.extensions = {
        root.Add<StorePresenterFeaturedSectionExtension>(), root.Add<StorePresenterSimpleSectionExtension>()};
    return presenter;
}

} // namespace ZUB
