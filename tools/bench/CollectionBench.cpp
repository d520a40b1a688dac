#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/CardUpgradeModel.h"
#include "platform/base/File.h"
#include "platform/ui/ScrollView.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "tools/bench/PlayedGame.h"
#include "tools/bench/Sandbox.h"

#include <nlohmann/json.hpp>

#include <cmath>
#include <filesystem>

using namespace ZUB;

namespace
{

namespace fs = std::filesystem;

constexpr int k_cards = 100;

// The game's content, but with a hundred cards, which are copies of the game's sixteen.
class ManyCards
{
public:
    explicit ManyCards(fs::path folder) : _home(fs::current_path()), _folder(std::move(folder))
    {
        fs::create_directories(_folder / "content");
        for (const auto& entry : fs::directory_iterator(_home / "content"))
            if (entry.path().filename() != "views" && entry.path().filename() != "backend")
                fs::create_directory_symlink(entry.path(), _folder / "content" / entry.path().filename());
        for (const char* copied : {"views", "backend"})
            fs::copy(_home / "content" / copied, _folder / "content" / copied, fs::copy_options::recursive);
        fs::current_path(_folder);

        const std::string path = "content/backend/catalog.json";
        auto catalog = nlohmann::ordered_json::parse(Platform::ReadFile(path));
        auto& cards = catalog["cards"];
        for (std::size_t i = 0, known = cards.size(); cards.size() < k_cards; ++i)
        {
            auto card = cards[i % known];
            const std::string id = card["id"].get<std::string>();
            card["id"] = id + std::to_string(i);
            const std::string folder = "content/views/items/cards/";
            fs::copy_file(folder + id + ".json", folder + id + std::to_string(i) + ".json");
            cards.push_back(std::move(card));
        }
        Platform::WriteFile(path, catalog.dump());
    }
    ~ManyCards() { fs::current_path(_home); }
    ManyCards(const ManyCards&) = delete;
    ManyCards& operator=(const ManyCards&) = delete;

    std::string DataFolder() const { return _folder / "game"; }

    // Gives the player all cards. Call this once the player has an account.
    void GiveAll() const
    {
        Database database(DataFolder() + "/players.db", k_backendSchema);
        Transaction transaction(database);
        database.Run("UPDATE players SET coins = 1000000 WHERE playerId NOT LIKE 'rival%'");
        const auto catalog = nlohmann::json::parse(Platform::ReadFile("content/backend/catalog.json"));
        database.Run("DELETE FROM cards");
        for (const auto& card : catalog["cards"])
            database.Run(
                "INSERT INTO cards (player, itemId, amount) SELECT id, ?, 1000 FROM players WHERE coins = 1000000",
                card["id"].get<std::string>());
        transaction.Commit();
    }

private:
    fs::path _home;
    fs::path _folder;
};

Platform::ScrollView* FindList(Bench::PlayedGame& game)
{
    for (const auto& object : game.interface.scenes.Active().Objects())
        if (auto* list = object->FindBelow<Platform::ScrollView>())
            return list;
    return nullptr;
}

} // namespace

void Bench::Collection()
{
    Heading("The collection, with 100 cards, without drawing");
    const Sandbox sandbox;
    const ManyCards cards(sandbox.path);
    {
        PlayedGame game(cards.DataFolder());
        game.Press("Reject");
        game.WaitFor("Fight");
    }
    cards.GiveAll();
    PlayedGame game(cards.DataFolder());
    game.WaitFor("Fight");
    game.SlowestOf(60);

    game.Publish(OpenLoadoutMessage());
    Row("opening it for the first time: the slowest frame", game.SlowestOf(60), "ms", 10);
    game.Publish(OpenCardInfoMessage{"AxeKick"});
    Row("a card's info: the slowest frame", game.SlowestOf(60), "ms", 10);
    game.Publish(BackMessage());
    Row("coming back from there: the slowest frame", game.SlowestOf(60), "ms", 10);

    Platform::ScrollView* const list = FindList(game);
    Check(list && list->content->Size().y > 8000, "the list is long");
    Row("standing still: a frame", TimeSpread([&] { game.Work(); }, 300).median / 1e3, "us");
    int frame = 0;
    const auto scroll = [&] {
        list->SetNormalizedPosition(
            Platform::Axis::Vertical, 0.5F + 0.5F * std::cos(0.02F * static_cast<float>(++frame)));
        game.Work();
    };
    Row("scrolling: a frame", TimeSpread(scroll, 600).median / 1e3, "us", 500);

    game.Publish(OpenCardInfoMessage{"AxeKick"});
    game.SlowestOf(60);
    game.Publish(UpgradeCardMessage{"AxeKick", 0});
    game.StepUntil("the backend's answer", [&] {
        const auto upgrade = game.TopScreen().TryResolve<IObservableCardUpgradeModel>();
        return upgrade && upgrade->CurrentState()->GetSilently() == IObservableCardUpgradeModel::State::Upgrading;
    });
    Row("the reveal: a frame", TimeSpread([&] { game.Work(); }, 190).median / 1e3, "us", 1000);
}
