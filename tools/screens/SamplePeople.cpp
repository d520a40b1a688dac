#include "tools/screens/SamplePeople.h"

#include "services/AvatarAddresses.h"

#include <array>

namespace ZUB
{

namespace
{

constexpr std::array<const char*, 8> k_names{"Iron Heron",     "Zoë",         "Łukasz Żółć", "拳王 无敌", "Lucky 🦦",
                                             "Old Baker 👊🏽", k_longestName, "Bo"};

std::string IdOf(int index) { return "Somebody" + std::to_string(index); }

std::string NameOf(int index)
{
    const auto count = static_cast<int>(k_names.size());
    const std::string name = k_names[static_cast<std::size_t>(index % count)];
    return index < count ? name : name.substr(0, 20) + " " + std::to_string(index / count + 1);
}

std::string AvatarOf(int index) { return AvatarModelAddress("DefaultAvatar" + std::to_string(index % 5)); }

} // namespace

void SampleFriends::Make(int count)
{
    constexpr std::array k_statuses{7, 2, 6, 3, 0, 0, 4, 0};
    std::vector<std::string> ids;
    for (int i = 0; i < count; i++)
    {
        ids.push_back(IdOf(i));
        _infos.ReactiveDictionary()->Set(
            ids.back(), {NameOf(i), AvatarOf(i), i % 3 == 0 ? k_longestNumber : 40 + i * 37 % 900, i * 50});
        SetStatus(ids.back(), k_statuses[static_cast<std::size_t>(i) % k_statuses.size()]);
    }
    _ids.Set(Platform::MakeSharedList(std::move(ids)));
}

void SampleFriends::Turn()
{
    const auto ids = _ids.Get();
    _ids.Set(Platform::MakeSharedList(std::vector<std::string>(ids->rbegin(), ids->rend())));
}

void SampleRanking::Make(int count, const std::string& playerId)
{
    constexpr int k_own = 41;
    std::vector<std::string> ids;
    const auto add = [&](int rank, const std::string& id, const std::string& name) {
        _infos.ReactiveDictionary()->Set(
            id, LeaderboardPlayerInfo(
                    rank, id, name, AvatarOf(rank), k_longestNumber - rank * 97 % 6000 / 2 - rank * 20, 100, false,
                    playerId));
    };
    for (int i = 0; i < count; i++)
    {
        ids.push_back(IdOf(i));
        add(i + 1, ids.back(), NameOf(i));
    }
    add(k_own, playerId, k_longestName);
    _position.Set(k_own);
    _ids.Set(Platform::MakeSharedList(std::move(ids)));
}

} // namespace ZUB
