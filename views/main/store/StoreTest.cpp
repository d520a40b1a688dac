#include "views/main/store/Store.h"

#include "framework/messaging/StoreMessages.h"
#include "framework/screens/ProductDefinition.h"
#include "framework/screens/Screens.h"
#include "framework/screens/StoreModel.h"
#include "metagame/IProductDataProvider.h"
#include "metagame/PlayFabPlayerStore.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/reactive/ReactiveProperty.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/ScrollView.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ViewContent.h"
#include "views/framework/TestScreens.h"
#include "views/main/common/Currencies.h"
#include "views/main/common/NavigationBar.h"
#include "views/main/store/StoreView.h"
#include "views/widgets/Style.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;
using testing::ElementsAre;

class Tile final : public IStoreProductDefinition
{
public:
    explicit Tile(std::shared_ptr<const IProductDefinition> product) : _product(std::move(product)) {}
    const IProductDefinition& ProductDefinition() const override { return *_product; }
    int BonusPercent() const override { return 0; }
    bool IsBestValue() const override { return false; }

private:
    std::shared_ptr<const IProductDefinition> _product;
};

template <typename Product, typename... Arguments>
std::shared_ptr<const Tile> Sell(Arguments... arguments)
{
    return std::make_shared<Tile>(std::make_shared<Product>(std::move(arguments)...));
}

template <typename Section>
std::shared_ptr<const IStoreSectionDefinition> MakeSection(const char* title, int count)
{
    return std::make_shared<Section>(
        title, StoreProducts(static_cast<std::size_t>(count), Sell<ComingSoonProductDefinition>()));
}

struct TestStore final : ModelBase, IObservablePlayerStore
{
    using ModelBase::ModelBase;
    const SharedValue<std::shared_ptr<const IStoreDefinition>>& StoreDefinition() const override
    {
        return definition.Value();
    }
    void Set(StoreSections sections) { definition.Set(std::make_shared<ZUB::StoreDefinition>(std::move(sections))); }

    Field<std::shared_ptr<const IStoreDefinition>> definition{*this};
};

struct TestProducts final : IProductDataProvider
{
    ProductReward GetProductReward(const IProductDefinition& product) const override
    {
        return {{"Coins", 200}, product.ItemId()};
    }
    ProductPrice GetPrice(const IProductDefinition& product) const override
    {
        if (dynamic_cast<const IStoreItemProductDefinition*>(&product))
            return {{"Drops", 250}, ""};
        if (dynamic_cast<const IDailyGiftProductDefinition*>(&product))
            return {{"DailyGiftCooldown", 1}, ""};
        return {{"", 1}, product.ItemId() == "known" ? "0,99 €" : ""};
    }
    SharedValue<bool>
    GetIsProductAvailable(NodeGroupComposer& composer, const IProductDefinition& product) const override
    {
        return dynamic_cast<const IDailyGiftProductDefinition*>(&product) ? composer.Convert(hasGift)
                                                                          : ConstantValue::True();
    }

    std::shared_ptr<ReactiveProperty<bool>> hasGift = std::make_shared<ReactiveProperty<bool>>(false);
};

struct StoreTest : TestScreens
{
    StoreTest()
    {
        jobs.RunInPlace();
        const std::initializer_list<std::string_view> extensions{".png"};
        RegisterPictures(assets, std::make_shared<AssetFolder>("content/textures", extensions));
        RegisterViewContent(assets);
        Build([&](NodeGroupComposer& composer) {
            scope = root->CreateChild("Views", [&](Scope&, ScopeBuilder& builder) {
                builder.RegisterInstance(std::ref(graph));
                builder.RegisterInstance(std::ref(assets));
                builder.RegisterInstance(
                    AssetLoaderPriorityIntervals{PriorityBands::assetLoaders, PriorityBands::assetRequests});
                RegisterAssetLoaders(builder);
                builder.RegisterInstance(WidgetChannel<NavigationBarInput>(composer));
                builder.RegisterInstance(WidgetChannel<CurrenciesInput>(composer));
            });
            SceneObject& canvas = scenes.Active().AddObject("Canvas");
            canvas.SetSize({1080, 1920});
            presenter = Instantiate(k_store, canvas);
            presenter->Present(
                composer, {stack.ScreenStack(), ConstantValue::False(), ConstantValue::Create(ViewTransition::None),
                           scope, canvas});
        });
        view = presenter->view;
        Push<StoreScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(store)).As<IObservablePlayerStore>();
            builder.RegisterInstance(std::ref(model)).As<IObservableStoreModel>();
            builder.RegisterInstance(std::ref(products)).As<IProductDataProvider>();
        });
    }
    ~StoreTest() override
    {
        views.Dispose();
        scope.reset();
        model.Dispose();
        store.Dispose();
    }

    int Current() const { return view->CurrentSectionIndex()->Value(); }
    float Scrolled() const { return view->scrollRect->content->AnchoredPosition().y; }
    Button* Find(const std::string& name) const
    {
        for (Button* const button : presenter->Object().FindAllBelow<Button>())
            if (button->Object().Name() == name)
                return button;
        return nullptr;
    }
    // The text on the button of this name.
    std::string Price(const std::string& name) const { return LabelOf(*Find(name)).GetText(); }

    Jobs jobs;
    Assets assets{frames, jobs};
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    TestStore store{graph, PriorityBands::rootModels};
    StoreModel model{graph, PriorityBands::rootModels};
    TestProducts products;
    std::shared_ptr<Scope> scope;
    Ref<StorePresenter> presenter;
    Ref<StoreView> view;
};

TEST_F(StoreTest, ScrollsToTheRequestedSection)
{
    model.SetRequestedSection("Drops");
    Pass(0.3);
    EXPECT_EQ(Current(), -1);

    store.Set(
        {MakeSection<FeaturedStoreSectionDefinition>("Offer", 1), MakeSection<SimpleStoreSectionDefinition>("Coins", 3),
         MakeSection<SimpleStoreSectionDefinition>("Drops", 4)});
    Pass(0.1);
    EXPECT_EQ(Current(), 2) << "at once";
    const float drops = Scrolled();
    EXPECT_EQ(view->sectionSlots[1]->Size().y + 478, view->sectionSlots[2]->Size().y) << "a second row";

    model.SetRequestedSection("Coins");
    Pass(0.2);
    EXPECT_EQ(Current(), 1);
    EXPECT_GT(Scrolled(), drops - view->sectionSlots[1]->Size().y) << "on its way";
    Pass(0.5);
    EXPECT_EQ(Current(), 1) << "and it stays chosen";
    EXPECT_FLOAT_EQ(Scrolled(), drops - view->sectionSlots[1]->Size().y - view->spacing);

    view->scrollRect->SetNormalizedPosition(Axis::Vertical, 1);
    Pass(0.2);
    EXPECT_EQ(Current(), 0) << "the shortcuts follow the finger";

    store.Set({MakeSection<SimpleStoreSectionDefinition>("Drops", 0)});
    Pass(0.5);
    EXPECT_EQ(view->sectionSlots.size(), 1U);
    EXPECT_EQ(Find("StoreSectionShortcut Coins"), nullptr);
    EXPECT_EQ(Scrolled(), 0) << "the section is gone";
}

TEST_F(StoreTest, ATileSaysWhatItCostsAndBuysIt)
{
    std::vector<std::string> bought;
    const auto item = bus.Subscribe<BuyItemMessage>([&](const auto& message) { bought.push_back(message.itemId); });
    const auto inApp =
        bus.Subscribe<BuyInAppMessage>([&](const auto& message) { bought.push_back(message.productId); });
    const auto gift = bus.Subscribe<ClaimDailyGiftMessage>([&](const auto&) { bought.emplace_back("gift"); });
    const auto section =
        bus.Subscribe<OpenStoreSectionMessage>([&](const auto& message) { bought.push_back(message.categoryId); });

    store.Set(
        {std::make_shared<SimpleStoreSectionDefinition>(
             "All",
             StoreProducts{
                 Sell<StoreItemProductDefinition>("Coins", "CoinsPack", "HC", 250U),
                 Sell<IAPProductDefinition>("known"), Sell<IAPProductDefinition>("unknown"),
                 Sell<DailyGiftProductDefinition>()}),
         std::make_shared<SimpleStoreSectionDefinition>("Closed", StoreProducts{Sell<IAPProductDefinition>("other")})});
    Pass(0.5);
    EXPECT_EQ(Price("Buy CoinsPack"), "250");
    EXPECT_EQ(Price("Buy known"), "0,99 €");
    EXPECT_EQ(Price("Buy unknown"), "Not available");
    EXPECT_FALSE(Find("Buy other")) << "nothing can be bought from its section";
    EXPECT_FALSE(Find("StoreSectionShortcut Closed"));
    EXPECT_EQ(Price("Buy DailyGift"), "Tomorrow");
    EXPECT_FALSE(Find("Buy DailyGift")->IsInteractive());

    products.hasGift->SetValue(true);
    Pass(0.1);
    EXPECT_EQ(Price("Buy DailyGift"), "Free!");
    EXPECT_TRUE(Find("Buy DailyGift")->IsInteractive());

    for (const char* name :
         {"Buy CoinsPack", "Buy CoinsPack", "Buy known", "Buy DailyGift", "StoreSectionShortcut All"})
        Find(name)->onClick.Raise();
    EXPECT_THAT(bought, ElementsAre("CoinsPack", "CoinsPack", "known", "gift", "All"));
}

} // namespace
} // namespace ZUB
