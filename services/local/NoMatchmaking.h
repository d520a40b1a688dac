#pragma once

#include "services/Matchmaking.h"

namespace ZUB
{

// For clients that aren't connected to a server: matchmaking fails immediately.
class NoMatchmaking final : public IMatchmaking
{
public:
    Platform::Task<> SignInAnonymously() override { return {}; }
    bool IsSignedIn() const override { return true; }
    std::string PlayerId() const override { return {}; }
    void SignOut() override {}

    Platform::Task<std::vector<RegionQuality>> MeasureRegions(std::vector<std::string>) override
    {
        return Platform::Task<std::vector<RegionQuality>>::FromResult({});
    }
    Platform::Task<std::string> CreateTicket(MatchmakingTicket) override { return Fail<std::string>(); }
    Platform::Task<std::optional<ServerAssignment>> GetTicket(std::string) override
    {
        return Fail<std::optional<ServerAssignment>>();
    }
    Platform::Task<> DeleteTicket(std::string) override { return {}; }

private:
    template <typename T>
    static Platform::Task<T> Fail()
    {
        return Platform::Task<T>::FromException(
            std::make_exception_ptr(MatchmakingError("This game plays without a server.")));
    }
};

} // namespace ZUB
