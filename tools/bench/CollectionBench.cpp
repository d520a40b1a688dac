#include "app/Game.h"
#include "app/GameRobot.h"
#include "app/GameViews.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/CardUpgradeModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "platform/audio/AudioMixer.h"
#include "platform/base/Bin.h"
#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "platform/ui/Interface.h"
#include "platform/ui/ScrollView.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <optional>
#include <thread>
#include <unistd.h>

using namespace ZUB;

namespace
{

namespace fs = std::filesystem;

constexpr double k_frame = 1.0 / 60;
constexpr int k_cards = 100;

// The game's content, in which there are a hundred cards: the sixteen, again and again.
class ManyCards
{
public:
    ManyCards() : _home(fs::current_path()), _folder("/dev/shm/zub-bench-" + std::to_string(getpid()))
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
    ~ManyCards()
    {
        fs::current_path(_home);
        fs::remove_all(_folder);
    }
    ManyCards(const ManyCards&) = delete;
    ManyCards& operator=(const ManyCards&) = delete;

    std::string DataFolder() const { return _folder / "game"; }

    // Once there is a player.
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

struct RunningGame
{
    explicit RunningGame(const std::string& dataFolder)
    {
        game.emplace(frames, GameSettings{.dataFolder = dataFolder}, RegisterGameViews);
    }
    ~RunningGame()
    {
        game.reset();
        Platform::Bin::Empty();
    }

    void Step()
    {
        frames.Step(k_frame);
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // for the others
    }
    void WaitFor(const char* button)
    {
        int count = 0;
        for (; !FindButton(button) && count < 3000; ++count)
            Step();
        Bench::Check(count < 3000, std::string(button) + " can be pressed");
    }
    template <typename TMessage>
    void Publish(TMessage message)
    {
        game->Root().Resolve<MessageBus>()->Publish(std::move(message));
    }
    // The most that one frame worked within a second, in milliseconds.
    double SlowestFrame()
    {
        double slowest = 0;
        for (int i = 0; i < 60; ++i)
        {
            const double before = Bench::WorkedTime();
            frames.Step(k_frame);
            slowest = std::max(slowest, Bench::WorkedTime() - before);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        return slowest * 1e3;
    }
    Platform::ScrollView* List()
    {
        for (const auto& object : interface.scenes.Active().Objects())
            if (auto* list = object->FindBelow<Platform::ScrollView>())
                return list;
        return nullptr;
    }

    Platform::FrameLoop frames;
    Platform::Interface interface{frames, "Collection", 720, 1280, GameScenes()};
    Platform::AudioMixer mixer{frames, Platform::AudioMixer::Output::Pull};
    std::optional<Game> game;
};

} // namespace

void Bench::Collection()
{
    Heading("The collection, with 100 cards, without drawing");
    const auto formerSink = Platform::Log::SetSink([](const Platform::Log::Entry&) {});
    {
        const ManyCards cards;
        {
            RunningGame game(cards.DataFolder());
            game.interface.isDrawn = false;
            game.WaitFor("Reject");
            game.Publish(RejectMessage());
            game.WaitFor("Fight");
        }
        cards.GiveAll();
        RunningGame game(cards.DataFolder());
        game.interface.isDrawn = false;
        game.WaitFor("Fight");
        game.SlowestFrame();

        game.Publish(OpenLoadoutMessage());
        Row("opening it for the first time: the slowest frame", game.SlowestFrame(), "ms", 10);
        game.Publish(OpenCardInfoMessage{"AxeKick"});
        Row("a card's info: the slowest frame", game.SlowestFrame(), "ms", 10);
        game.Publish(BackMessage());
        Row("coming back from there: the slowest frame", game.SlowestFrame(), "ms", 10);

        Platform::ScrollView* const list = game.List();
        Check(list && list->content->Size().y > 8000, "the list is long");
        Row("standing still: a frame", TimeSpread([&] { game.frames.Step(k_frame); }, 300).median / 1e3, "us");
        int frame = 0;
        const auto scroll = [&] {
            list->SetNormalizedPosition(
                Platform::Axis::Vertical, 0.5F + 0.5F * std::cos(0.02F * static_cast<float>(++frame)));
            game.frames.Step(k_frame);
        };
        Row("scrolling: a frame", TimeSpread(scroll, 600).median / 1e3, "us", 500);

        game.Publish(OpenCardInfoMessage{"AxeKick"});
        game.SlowestFrame();
        game.Publish(UpgradeCardMessage{"AxeKick", 0});
        const auto stack = game.game->Root().Resolve<IObservableScreenStackModel>()->ScreenStack();
        const auto isRevealed = [&] {
            const auto upgrade = stack->GetSilently()->back()->Container()->TryResolve<IObservableCardUpgradeModel>();
            return upgrade && upgrade->CurrentState()->GetSilently() == IObservableCardUpgradeModel::State::Upgrading;
        };
        for (int i = 0; i < 1000 && !isRevealed(); ++i)
            game.Step();
        Check(isRevealed(), "the backend has answered");
        Row("the reveal: a frame", TimeSpread([&] { game.frames.Step(k_frame); }, 190).median / 1e3, "us", 1000);
    }
    Platform::Log::SetSink(formerSink);
}
