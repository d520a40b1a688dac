#pragma once

#include "battle/content/IAssetsDatabase.h"
#include "platform/assets/AssetRequest.h"
#include "platform/base/Disposable.h"
#include "platform/container/Inject.h"

#include <deque>
#include <map>
#include <variant>

namespace Platform
{
class Assets;
}

namespace ZUB
{

struct BasicStateSetSimulationData;
struct CardSimulationData;

class AssetsDatabase final : public IAssetsDatabaseLoader,
                             public Platform::IDisposable,
                             private IContentReferenceProcessor
{
public:
    using Dependencies = Platform::Inject<Platform::Assets>;
    explicit AssetsDatabase(Platform::Assets& assets) : _assets(&assets) {}
    // A database without assets can't load anything. It only holds content that is passed to Add.
    AssetsDatabase() = default;

    // Adds a move set or a card, with everything that it references. The content must outlive the database.
    void Add(const ContentData& content);

    Platform::Task<> PreloadFromBattleDefinition(const BattleDefinition& battleDefinition) override;
    // Leaves an empty database, which can be filled again.
    void UnloadAllPreloadedAssets();
    void Dispose() override { UnloadAllPreloadedAssets(); }

    const std::string* GetCardId(int index) const override;
    const std::string* GetStateId(int index) const override;
    const std::string* GetProjectileStateId(int index) const override;
    const std::string* GetHitId(int index) const override;
    const std::vector<std::string>& GetCardIds() const override;
    const std::vector<std::string>& GetStateIds() const override;
    const std::vector<std::string>& GetProjectileStateIds() const override;
    const std::vector<std::string>& GetHitIds() const override;

private:
    // Entries are never moved, because their index is the content's simulation id.
    struct TypeDatabase
    {
        std::vector<const ContentData*> assets;
        std::vector<std::string> ids;
        std::map<std::string, int, std::less<>> indexes;
    };

    int IndexOf(Platform::TypeId type, std::string_view assetId) const override;
    const std::vector<const ContentData*>& AssetsOf(Platform::TypeId type) const override;
    const TypeDatabase& DatabaseOf(Platform::TypeId type) const;

    void Process(const State* state) override { Register(state); }
    void Process(const ProjectileState* projectileState) override { Register(projectileState); }
    void Process(const HitReactionSet* hitReactionSet) override { Register(hitReactionSet); }
    void Process(const HitSimulationData* hit) override { Register(hit); }
    void Process(const StanceSimulationData* stance) override { Register(stance); }

    // Gives the content its simulation id, then registers what it references.
    template <typename T>
    void Register(const T* content);
    template <typename T>
    Platform::Task<> RegisterLoaded(Platform::AssetRequest<T>& request);

    Platform::Assets* const _assets = nullptr;
    std::deque<
        std::variant<Platform::AssetRequest<BasicStateSetSimulationData>, Platform::AssetRequest<CardSimulationData>>>
        _requests;
    std::map<Platform::TypeId, TypeDatabase> _types;
};

} // namespace ZUB
