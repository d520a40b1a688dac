#include "views/content/ViewContent.h"

#include "battle/content/CardSimulationData.h"
#include "battle/content/MoveDamage.h"
#include "platform/assets/AssetFolder.h"
#include "platform/audio/AudioClip.h"
#include "platform/audio/SoundAssets.h"
#include "platform/base/JsonReader.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/localization/LocalizedString.h"
#include "platform/pictures/Atlas.h"
#include "platform/pixels/Pixels.h"
#include "views/content/AvatarDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/content/CardViewData.h"
#include "views/content/ItemViewData.h"
#include "views/content/PackContents.h"

#include <concepts>
#include <filesystem>

namespace ZUB
{
namespace
{

using Platform::Assets;
using Platform::Color;
using Platform::JsonReader;
using Platform::Sprite;
using Platform::Task;

struct StanceRecord : StanceViewData
{
    std::string symbolName;
};
void Read(JsonReader& json, StanceRecord& stance)
{
    json.Required("displayName", stance.displayName);
    json.Required("symbol", stance.symbolName);
    json.Required("color", stance.color);
    json.Field("colorGradient", stance.colorGradient);
    json.Field("innerColor", stance.innerColor);
    json.Field("innerColorGradient", stance.innerColorGradient);
    json.Field("raysColor", stance.raysColor);
}

struct RarityRecord : RarityViewData
{
    std::string name;
};
void Read(JsonReader& json, RarityRecord& rarity)
{
    json.Required("displayName", rarity.name);
    json.Required("backgroundColor", rarity.backgroundColor);
    json.Required("gradientColor", rarity.gradientColor);
    using enum RarityViewData::Border;
    static constexpr Platform::EnumName<RarityViewData::Border> k_borders[] = {
        {"Sheet", Sheet}, {"Studs", Studs}, {"Flames", Flames}};
    json.Field("border", rarity.border, k_borders);
    json.Field("displayCardLevelOffset", rarity.displayCardLevelOffset, Platform::Between{0, 100});
}

struct TrainingContentRecord
{
    std::string displayName;
    std::string amountStringFormat = "x{0}";
    std::string texture;
};
void Read(JsonReader& json, TrainingContentRecord& content)
{
    json.Required("displayName", content.displayName);
    json.Field("amountStringFormat", content.amountStringFormat);
    json.Required("texture", content.texture);
}

struct SectionRecord
{
    std::string title;
};
void Read(JsonReader& json, SectionRecord& section) { json.Required("title", section.title); }

// One item's record, from which the view data of all types is made.
struct ItemRecord
{
    std::string displayName;
    std::string pack; // the store pack whose contents the name mentions
    std::string shortName;
    std::string texture;
    std::string largeImage;

    std::string amountIcon;
    std::string amountString;
    Color amountStringColor{1, 1, 1, 1};
    std::string rewardPresenter;
    std::string storeRewardPresenter;

    std::string core;   // id of the card's battle data
    std::string rarity; // only cards have one

    // For cards, fills empty fields with names derived from the id.
    void FillIn(const std::string& id)
    {
        if (rarity.empty())
            return;
        const auto fill = [](std::string& field, std::string usual) {
            if (field.empty())
                field = std::move(usual);
        };
        fill(core, id);
        fill(texture, id);
        fill(largeImage, id + "Large");
        fill(rewardPresenter, "CardReward");
    }
};
void Read(JsonReader& json, ItemRecord& item)
{
    json.Field("displayName", item.displayName);
    json.Field("pack", item.pack);
    json.Field("shortName", item.shortName);
    json.Field("texture", item.texture);
    json.Field("largeImage", item.largeImage);
    json.Field("amountIcon", item.amountIcon);
    json.Field("amountString", item.amountString);
    json.Field("amountStringColor", item.amountStringColor);
    json.Field("rewardPresenter", item.rewardPresenter);
    json.Field("storeRewardPresenter", item.storeRewardPresenter);
    json.Field("core", item.core);
    json.Field("rarity", item.rarity);
}

std::shared_ptr<Platform::LocalizedString> TextOrNone(const std::string& entry)
{
    return entry.empty() ? nullptr : CoreText(entry);
}

// Loads an asset that the record requires. Null for an empty id.
template <typename T>
Task<std::shared_ptr<const T>> Need(Assets& assets, std::string id)
{
    co_return id.empty() ? nullptr : co_await assets.Need<T>(std::move(id));
}

template <typename T>
using Finished = Task<std::shared_ptr<const T>>;

Finished<StanceViewData> FinishStance(Assets& assets, std::shared_ptr<StanceRecord> stance)
{
    stance->symbol = co_await Need<Sprite>(assets, stance->symbolName);
    co_return stance;
}

Finished<RarityViewData> FinishRarity(Assets&, std::shared_ptr<RarityRecord> rarity)
{
    rarity->displayName = CoreText(rarity->name);
    co_return rarity;
}

Finished<CardSimulationData> FillCard(Assets& assets, std::shared_ptr<const ItemRecord> item, CardBasicViewData& card)
{
    auto core = co_await Need<CardSimulationData>(assets, item->core);
    if (!core)
        throw std::runtime_error("names no card of battles as its core");
    card.displayName = TextOrNone(item->displayName);
    card.cost = core->cost;
    card.texture = co_await Need<Sprite>(assets, item->texture);
    if (core->initialStance)
        card.initialStance = co_await Need<StanceViewData>(assets, core->initialStance->Id());
    if (core->finalStance)
        card.finalStance = co_await Need<StanceViewData>(assets, core->finalStance->Id());
    co_return core;
}

// The lines that describe a move to players, such as its damage.
std::vector<InfoEntry> DescribeMove(const State& state)
{
    const MoveDamage move = MoveDamage::Of(state);
    std::vector<InfoEntry> entries;
    entries.emplace_back(SimpleInfoEntry{"info-name.damage", UpgradeType::Exponential, move.damage});
    if (move.hits > 1)
        entries.emplace_back("info-name.hits", std::to_string(move.hits));
    return entries;
}

Finished<CardBasicViewData> FinishBasicCard(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto card = std::make_shared<CardBasicViewData>();
    co_await FillCard(assets, item, *card);
    co_return card;
}

Finished<CardMetagameViewData> FinishMetagameCard(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto card = std::make_shared<CardMetagameViewData>();
    co_await FillCard(assets, item, *card);
    card->rarityViewData = co_await Need<RarityViewData>(assets, item->rarity);
    if (!card->rarityViewData)
        throw std::runtime_error("has no rarity");
    co_return card;
}

Finished<CardDetailedViewData> FinishDetailedCard(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto card = std::make_shared<CardDetailedViewData>();
    const auto core = co_await FillCard(assets, item, *card);
    card->largeImage = item->largeImage.empty() ? card->texture : co_await Need<Sprite>(assets, item->largeImage);
    card->specialInfoEntries = DescribeMove(*core->singleCardState);
    card->starterInfoEntries = DescribeMove(*core->cinematicStarterState);
    card->linkerInfoEntries = DescribeMove(*core->cinematicLinkerState);
    card->finisherInfoEntries = DescribeMove(*core->cinematicFinisherState);
    co_return card;
}

Finished<RewardViewData> FinishReward(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto reward = std::make_shared<RewardViewData>();
    reward->displayName = TextOrNone(item->displayName);
    if (!item->pack.empty())
        reward->displayName->Set("contents", PackContents(item->pack));
    reward->amountIcon = co_await Need<Sprite>(assets, item->amountIcon);
    reward->amountString = TextOrNone(item->amountString);
    reward->amountStringColor = item->amountStringColor;
    reward->texture = co_await Need<Sprite>(assets, item->texture);
    reward->rewardPresenter = item->rewardPresenter;
    reward->storeRewardPresenter = item->storeRewardPresenter;
    co_return reward;
}

Finished<TrainingViewData> FinishTraining(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto training = std::make_shared<TrainingViewData>();
    training->displayName = TextOrNone(item->displayName);
    training->shortName = TextOrNone(item->shortName);
    training->texture = co_await Need<Sprite>(assets, item->texture);
    co_return training;
}

Finished<TrainerViewData> FinishTrainer(Assets& assets, std::shared_ptr<const ItemRecord> item)
{
    const auto trainer = std::make_shared<TrainerViewData>();
    trainer->displayName = TextOrNone(item->displayName);
    trainer->texture = co_await Need<Sprite>(assets, item->texture);
    co_return trainer;
}

Finished<BasicStateSetMetagameViewData> FinishMoveSet(Assets&, std::shared_ptr<const ItemRecord> item)
{
    co_return std::make_shared<BasicStateSetMetagameViewData>(TextOrNone(item->displayName));
}

Finished<TrainingContentViewData>
FinishTrainingContent(Assets& assets, std::shared_ptr<const TrainingContentRecord> record)
{
    const auto content = std::make_shared<TrainingContentViewData>();
    content->displayName = CoreText(record->displayName);
    content->amountStringFormat = record->amountStringFormat;
    content->texture = co_await Need<Sprite>(assets, record->texture);
    co_return content;
}

Finished<StoreSectionViewData> FinishSection(Assets&, std::shared_ptr<const SectionRecord> section)
{
    co_return std::make_shared<StoreSectionViewData>(CoreText(section->title));
}

template <typename T>
Finished<T> FinishPortrait(std::shared_ptr<Platform::SpriteDraft> draft)
{
    co_return std::make_shared<T>(Platform::Atlas::Shared().AddContent(std::move(*draft)));
}

template <typename T>
void RegisterPortraits(Assets& assets, const std::string& path)
{
    assets.Register<T>(
        std::make_shared<const Platform::AssetFolder>(path, std::initializer_list<std::string_view>{".png"}),
        [](const std::string& file) {
            return std::make_unique<Platform::SpriteDraft>(Platform::DecodeImage(Platform::ReadFile(file), file));
        },
        FinishPortrait<T>);
}

// Registers a loader that reads a record on a worker thread and converts it into view data.
template <typename T, typename Record, typename FinishedRecord>
void Register(
    Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder,
    Finished<T> (*finish)(Assets& assets, std::shared_ptr<FinishedRecord> record))
{
    assets.Register<T>(
        folder,
        [](const std::string& path) {
            auto record = std::make_shared<Record>(Platform::ReadJsonFile<Record>(path));
            if constexpr (std::same_as<Record, ItemRecord>)
                record->FillIn(std::filesystem::path(path).stem());
            return record;
        },
        [&assets, finish](std::shared_ptr<Record> record) { return finish(assets, std::move(record)); });
}

} // namespace

std::shared_ptr<Platform::LocalizedString> CoreText(std::string entry)
{
    return std::make_shared<Platform::LocalizedString>("Core", std::move(entry));
}

void RegisterViewContent(Assets& assets, const std::string& path)
{
    const std::initializer_list<std::string_view> sounds{".ogg"};
    Platform::RegisterSounds(assets, std::make_shared<const Platform::AssetFolder>("content/sounds", sounds));

    RegisterPortraits<AvatarRenderData>(assets, "content/portraits");
    RegisterPortraits<LoadingAvatarRenderData>(assets, "content/posters");

    const auto open = [&path](const char* kind) {
        return std::make_shared<const Platform::AssetFolder>(
            path + "/" + kind, std::initializer_list<std::string_view>{".json"});
    };
    Register<StanceViewData, StanceRecord>(assets, open("stances"), FinishStance);
    Register<RarityViewData, RarityRecord>(assets, open("rarities"), FinishRarity);
    Register<TrainingContentViewData, TrainingContentRecord>(assets, open("trainingContents"), FinishTrainingContent);
    Register<StoreSectionViewData, SectionRecord>(assets, open("storeSections"), FinishSection);

    const auto items = open("items");
    Register<CardBasicViewData, ItemRecord>(assets, items, FinishBasicCard);
    Register<CardMetagameViewData, ItemRecord>(assets, items, FinishMetagameCard);
    Register<CardDetailedViewData, ItemRecord>(assets, items, FinishDetailedCard);
    Register<RewardViewData, ItemRecord>(assets, items, FinishReward);
    Register<TrainingViewData, ItemRecord>(assets, items, FinishTraining);
    Register<TrainerViewData, ItemRecord>(assets, items, FinishTrainer);
    Register<BasicStateSetMetagameViewData, ItemRecord>(assets, items, FinishMoveSet);
}

void RegisterAssetLoaders(Platform::ScopeBuilder& builder)
{
    const auto add = [&builder]<typename... T>() {
        (builder.Register<AssetLoaderDatabase<T>>().template As<IAssetLoaderCreator<T>, IAssetLoaderDatabase<T>>(),
         ...);
    };
    add.operator()<
        CardBasicViewData, CardDetailedViewData, CardMetagameViewData, BasicStateSetMetagameViewData, RarityViewData,
        TrainingViewData, TrainingContentViewData, TrainerViewData, RewardViewData, StoreSectionViewData,
        Platform::AudioClip>();
    const auto addOfAvatars = [&builder]<typename... T>() {
        (builder.Register<AvatarDatabase<T>>().template As<IAssetLoaderCreator<T>, IAssetLoaderDatabase<T>>(), ...);
    };
    addOfAvatars.operator()<AvatarRenderData, LoadingAvatarRenderData>();
}

} // namespace ZUB
