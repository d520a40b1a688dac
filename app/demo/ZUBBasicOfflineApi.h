#pragma once

#include "metagame/IZUBApi.h"
#include "platform/base/Random.h"
#include "platform/container/Inject.h"

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class IPlayerData;
class IPlayerInventory;
class ITitleCatalog;
class ITitleData;

// A backend client without a backend: the same player at every start, with fixed rewards. All calls complete at once.
class ZUBBasicOfflineApi final : public IZUBBasicApi
{
public:
    using Dependencies =
        Platform::Inject<ITitleData, ITitleCatalog, IPlayerData, IPlayerInventory, Platform::FrameLoop>;
    ZUBBasicOfflineApi(
        ITitleData& titleData, ITitleCatalog& titleCatalog, IPlayerData& player, IPlayerInventory& inventory,
        Platform::FrameLoop& frames);

    Platform::Task<> GetFullPlayerInfo() override;
    Platform::Task<> ChangeName(std::string newName) override;
    Platform::Task<> SetBattlerViewData(std::optional<std::string> newReadyPlayerMeUrl) override;
    Platform::Task<> SetBasicStateSet(std::string basicStateSet) override;
    Platform::Task<> SetDeck(std::vector<std::string> deckCards) override;
    // Changes nothing in the models.
    Platform::Task<BattleFinishedResult>
    BattleFinished(BattleResult::ResultTypes resultType, int opponentTrophies, int dailyTrainingProgress) override;

    using IZUBEventApi::WriteEvent;
    void WriteEvent(const std::string&, const EventData&) override {}

    const SharedValue<ApiStatus>& Status() const override { return _status; }
    const SharedValue<DateTime>& StatusChangeTime() const override { return _statusChangeTime; }
    const SharedValue<std::exception_ptr>& LastError() const override { return _lastError; }

private:
    ITitleData& _titleData;
    ITitleCatalog& _titleCatalog;
    IPlayerData& _player;
    IPlayerInventory& _inventory;
    Platform::FrameLoop& _frames;
    Platform::Random _random;
    SharedValue<ApiStatus> _status;
    SharedValue<DateTime> _statusChangeTime;
    SharedValue<std::exception_ptr> _lastError;
};

} // namespace ZUB
