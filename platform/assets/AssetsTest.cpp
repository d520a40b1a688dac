#include "platform/assets/Assets.h"

#include "platform/assets/AssetFolder.h"
#include "platform/async/CancellationToken.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/base/WaitFor.h"
#include "platform/frame/FrameLoop.h"

#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <filesystem>
#include <thread>

namespace Platform
{
namespace
{

struct Note
{
    std::string text;
};

class AssetsTest : public testing::Test
{
protected:
    AssetsTest()
    {
        WriteFile(_root + "/notes/deep/Hello.World.txt", "hello");
        WriteFile(_root + "/notes/Broken.txt", "");
        WriteFile(_root + "/notes/Picture.png", "a picture");
        WriteFile(_root + "/Secret.txt", "outside");
        _assets.Register<Note>(Notes(), [this](const std::string& path) {
            ++_decoded;
            _decodedOnMainThread = std::this_thread::get_id() == _mainThread;
            auto text = ReadFile(path);
            if (text.empty())
                throw std::runtime_error("it is empty");
            return std::make_unique<Note>(std::move(text));
        });
    }
    ~AssetsTest() override { std::filesystem::remove_all(_root); }

    std::shared_ptr<const AssetFolder> Notes() const
    {
        return std::make_shared<AssetFolder>(_root + "/notes", std::initializer_list<std::string_view>{".txt"});
    }

    template <typename Condition>
    void StepUntil(Condition condition)
    {
        WaitFor("the assets", condition, [this] { _frameLoop.Step(1.0 / 60); });
    }

    const std::thread::id _mainThread = std::this_thread::get_id();
    std::string _root = std::filesystem::temp_directory_path() / ("assets." + std::to_string(::getpid()));
    std::atomic<int> _decoded = 0;
    std::atomic<bool> _decodedOnMainThread = false;
    int _finished = 0;
    FrameLoop _frameLoop;
    Jobs _jobs;
    Assets _assets{_frameLoop, _jobs};
};

TEST_F(AssetsTest, LoadsOnceForAllWhoAskAndTellsEachOnce)
{
    auto first = _assets.Load<Note>("Hello.World");
    auto second = _assets.Load<Note>("Hello.World");
    int told = 0;
    first.WhenDone([&] { ++told; });
    second.WhenDone([&] { told += 10; });
    EXPECT_EQ(first.Status(), AssetLoadStatus::None);
    EXPECT_EQ(told, 0);

    StepUntil([&] { return first.Status() != AssetLoadStatus::None; });
    _frameLoop.Step(1);
    EXPECT_EQ(told, 11);
    EXPECT_EQ(first.Asset()->text, "hello");
    EXPECT_EQ(first.Asset(), second.Asset());
    EXPECT_EQ(_decoded, 1);
    EXPECT_FALSE(_decodedOnMainThread);

    first.WhenDone([&] { told += 100; });
    EXPECT_EQ(told, 111) << "an asset that is there is told of at once";
}

TEST_F(AssetsTest, FreesAnAssetWithItsLastRequest)
{
    auto first = _assets.Load<Note>("Hello.World");
    auto second = _assets.Load<Note>("Hello.World");
    StepUntil([&] { return first.Status() == AssetLoadStatus::Succeeded; });
    const std::weak_ptr asset = first.Asset();

    first = {};
    EXPECT_FALSE(asset.expired());
    auto held = second.Asset();
    second = {};
    EXPECT_EQ(_assets.Load<Note>("Hello.World").Asset(), held) << "whoever holds the asset alone counts, too";
    held = {};
    EXPECT_TRUE(asset.expired());
    EXPECT_EQ(_assets.Load<Note>("Hello.World").Status(), AssetLoadStatus::None) << "the next request loads anew";
}

TEST_F(AssetsTest, TellsNobodyWhoHasLetGo)
{
    int told = 0;
    auto kept = _assets.Load<Note>("Hello.World");
    {
        auto dropped = _assets.Load<Note>("Hello.World");
        dropped.WhenDone([&] { told += 10; });
        kept.WhenDone([&] {
            ++told;
            kept = {}; // destroys the request inside its own callback
        });
    }
    StepUntil([&] { return told != 0; });
    EXPECT_EQ(told, 1);
}

TEST_F(AssetsTest, TellsTheOthersWhenOneFails)
{
    auto first = _assets.Load<Note>("Hello.World");
    auto second = _assets.Load<Note>("Hello.World");
    bool told = false;
    first.WhenDone([] { throw OperationCancelled(); });
    second.WhenDone([&] { told = true; });
    StepUntil([&] { return first.Status() != AssetLoadStatus::None; });
    EXPECT_TRUE(told);
}

TEST_F(AssetsTest, SaysWhatIsMissingOrBroken)
{
    const auto broken = _assets.Load<Note>("Broken");
    StepUntil([&] { return broken.Status() != AssetLoadStatus::None; });
    EXPECT_EQ(broken.Status(), AssetLoadStatus::Failed);
    EXPECT_EQ(broken.Asset(), nullptr);
    EXPECT_EQ(broken.Error(), "Failed to load Broken from " + _root + "/notes/Broken.txt: it is empty");

    for (const std::string id : {"", "Nobody", "Picture", "../Secret", "deep/Hello.World", "Broken.txt"})
    {
        EXPECT_FALSE(_assets.Has<Note>(id)) << id;
        const auto missing = _assets.Load<Note>(id);
        EXPECT_EQ(missing.Status(), AssetLoadStatus::Failed) << id;
        EXPECT_EQ(missing.Error(), "No Note is called '" + id + "' in " + _root + "/notes");
    }
}

// An asset that refers to another one, and whose last step uses up the frame's time budget.
struct Letter
{
    std::shared_ptr<const Note> note;
};

Task<std::shared_ptr<const Letter>> FinishLetter(std::shared_ptr<std::string> noteId, Assets& assets)
{
    std::this_thread::sleep_for(std::chrono::milliseconds(3));
    co_return std::make_shared<Letter>(Letter{co_await assets.Get<Note>(*noteId)});
}

TEST_F(AssetsTest, FinishesOnTheMainThreadAFewAFrame)
{
    for (const std::string id : {"First", "Second", "Third"})
        WriteFile(_root + "/notes/" + id + ".letter", id == "Third" ? "Nobody" : "Hello.World");
    _assets.Register<Letter>(
        std::make_shared<AssetFolder>(_root + "/notes", std::initializer_list<std::string_view>{".letter"}),
        [](const std::string& path) { return std::make_unique<std::string>(ReadFile(path)); },
        [this](std::shared_ptr<std::string> id) {
            ++_finished;
            EXPECT_EQ(std::this_thread::get_id(), _mainThread);
            return FinishLetter(std::move(id), _assets);
        });

    const Log::Capture log;
    const auto first = _assets.Load<Letter>("First");
    const auto second = _assets.Load<Letter>("Second");
    const auto third = _assets.Load<Letter>("Third");
    StepUntil([&, last = 0]() mutable {
        EXPECT_LE(_finished - std::exchange(last, _finished), 1) << "in one frame";
        return first.Asset() && second.Asset() && third.Asset();
    });
    EXPECT_EQ(first.Asset()->note->text, "hello");
    EXPECT_EQ(first.Asset()->note, second.Asset()->note);
    EXPECT_EQ(third.Asset()->note, nullptr);
    EXPECT_EQ(log.Texts(Log::Level::Warning).size(), 1);
}

TEST_F(AssetsTest, RefusesTwoFilesOfOneId)
{
    WriteFile(_root + "/notes/deeper/Broken.txt", "another");
    EXPECT_THROW(Notes(), std::runtime_error);
}

} // namespace
} // namespace Platform
