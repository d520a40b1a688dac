#include "battle/content/AssetsDatabase.h"

#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/HitDefParts.h"
#include "battle/content/HitReactionSet.h"
#include "battle/content/ProjectileState.h"
#include "platform/assets/Assets.h"
#include "platform/base/Log.h"

#include <stdexcept>

namespace ZUB
{

using Platform::TypeId;

namespace
{

const std::string* IdAt(const std::vector<std::string>& ids, int index)
{
    return index >= 0 && index < std::ssize(ids) ? &ids[static_cast<std::size_t>(index)] : nullptr;
}

} // namespace

template <typename T>
void AssetsDatabase::Register(const T* content)
{
    if (!content)
        return;
    auto& database = _types[TypeId::Of<T>()];
    if (!database.indexes.emplace(content->Id(), std::ssize(database.assets)).second)
        return; // already registered, with everything that it references
    database.assets.push_back(content);
    database.ids.push_back(content->Id());
    content->ProcessContentReferences(*this);
}

void AssetsDatabase::Add(const ContentData& content)
{
    Register(dynamic_cast<const BasicStateSetSimulationData*>(&content));
    Register(dynamic_cast<const CardSimulationData*>(&content));
}

template <typename T>
Platform::Task<> AssetsDatabase::RegisterLoaded(Platform::AssetRequest<T>& request)
{
    co_await request.WhenDone();
    if (request.Status() == Platform::AssetLoadStatus::Failed)
        throw std::runtime_error(request.Error());
    Register(request.Asset().get());
}

Platform::Task<> AssetsDatabase::PreloadFromBattleDefinition(const BattleDefinition& battleDefinition)
{
    auto next = _requests.size();
    for (const auto& battler : battleDefinition.battlers)
    {
        _requests.emplace_back(_assets->Load<BasicStateSetSimulationData>(battler.basicStateSet));
        for (const auto& card : battler.deck)
            if (_assets->Has<CardSimulationData>(card.cardId))
                _requests.emplace_back(_assets->Load<CardSimulationData>(card.cardId));
            else if (!card.cardId.empty())
                Platform::Log::Warning("Nobody knows the card " + card.cardId + ": its slot stays empty");
    }

    // Loads may finish in any order, but ids are assigned in the order of the requests. All clients then have the same
    // ids, and their hashes and logs match.
    for (; next < _requests.size(); next++)
        co_await std::visit([this](auto& request) { return RegisterLoaded(request); }, _requests[next]);
}

void AssetsDatabase::UnloadAllPreloadedAssets()
{
    _types.clear();
    _requests.clear();
}

const AssetsDatabase::TypeDatabase& AssetsDatabase::DatabaseOf(TypeId type) const
{
    static const TypeDatabase k_empty;
    const auto database = _types.find(type);
    return database == _types.end() ? k_empty : database->second;
}

int AssetsDatabase::IndexOf(TypeId type, std::string_view assetId) const
{
    const auto& indexes = DatabaseOf(type).indexes;
    const auto index = indexes.find(assetId);
    return index == indexes.end() ? -1 : index->second;
}

const std::vector<const ContentData*>& AssetsDatabase::AssetsOf(TypeId type) const { return DatabaseOf(type).assets; }

const std::vector<std::string>& AssetsDatabase::GetCardIds() const
{
    return DatabaseOf(TypeId::Of<CardSimulationData>()).ids;
}
const std::vector<std::string>& AssetsDatabase::GetStateIds() const { return DatabaseOf(TypeId::Of<State>()).ids; }
const std::vector<std::string>& AssetsDatabase::GetProjectileStateIds() const
{
    return DatabaseOf(TypeId::Of<ProjectileState>()).ids;
}
const std::vector<std::string>& AssetsDatabase::GetHitIds() const
{
    return DatabaseOf(TypeId::Of<HitSimulationData>()).ids;
}

const std::string* AssetsDatabase::GetCardId(int index) const { return IdAt(GetCardIds(), index); }
const std::string* AssetsDatabase::GetStateId(int index) const { return IdAt(GetStateIds(), index); }
const std::string* AssetsDatabase::GetProjectileStateId(int index) const
{
    return IdAt(GetProjectileStateIds(), index);
}
const std::string* AssetsDatabase::GetHitId(int index) const { return IdAt(GetHitIds(), index); }

} // namespace ZUB
