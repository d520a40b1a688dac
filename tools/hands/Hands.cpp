#include "tools/hands/Hands.h"

#include "platform/base/File.h"
#include "platform/pixels/Pixels.h"
#include "platform/scene/Screen.h"
#include "tools/hands/Findings.h"
#include "tools/hands/Messages.h"
#include "tools/hands/SavedPlayers.h"
#include "tools/hands/SystemEvents.h"
#include "tools/hands/Texts.h"

#include <SDL2/SDL_keycode.h>

#include <unistd.h>

using namespace ZUB;

namespace
{

constexpr int k_minute = 60 * 60; // frames

} // namespace

Hands::Hands(HandsOptions options, Findings& findings)
    : _options(std::move(options)), _findings(findings), _chance(static_cast<std::uint64_t>(_options.seed)),
      _folder(std::filesystem::temp_directory_path() / ("hands " + std::to_string(getpid()))), _data(_folder / "0"),
      _game(_options.server, _options.seed, findings)
{
    findings.Expect("Failed to parse the deck list");      // caused by pasting random text
    findings.Expect("Showing unhandled exception dialog"); // a heading: the exception itself is logged next
    if (_game.IsOnline())
        findings.Expect("IAP Service is not initializ"); // the shop is closed online, but random messages try to buy
}

Hands::~Hands()
{
    _thumb.reset();
    _friend.reset();
    _game.Close();
    std::filesystem::remove_all(_folder);
}

void Hands::Play()
{
    const long end = std::lround(_options.minutes * k_minute);
    while (_game.FrameCount() < end)
    {
        Open();
        const long closing = std::min(end, _game.FrameCount() + _chance.Range(k_minute / 3, 8 * k_minute));
        while (_game.FrameCount() < closing && !_game.frames.HasQuit())
            PlayFrame();
        if (_game.frames.HasQuit())
            return _findings.Add("the game ended itself");
        HasDeviceTroubles() && _chance.OneIn(3) ? KillGame() : CloseGame();
    }
}

void Hands::Open()
{
    const bool isNew = !std::filesystem::exists(_data);
    const char* const device = HasDeviceTroubles() && !isNew && _chance.OneIn(3) ? "other" : "default";
    const char* const camera = _chance.OneIn(5) ? "" : "content/portraits/Anvil.png";
    _game.Open(_data, device, camera);
    if (!WaitForHome())
        _findings.Add("the game doesn't come home");
    if (isNew && !_game.IsOnline() && _chance.OneIn(2))
    {
        _game.Close();
        MakeRich(_data, _content, _chance.OneIn(2));
        _game.Open(_data, device, camera);
        WaitForHome();
    }
    if (HasFriend())
        _friend.emplace(_game);
    _lastAnswer = _game.FrameCount();
}

bool Hands::WaitForHome()
{
    for (int i = 1; i < k_minute; ++i)
    {
        Step();
        if (i >= 60 && _game.Shows("HomeScreen"))
            return true;
        if (i % 60 == 0)
            _game.Press({"Accept", "Retry", "OK"}); // dialogs about an earlier failure
    }
    return false;
}

void Hands::Step(double seconds)
{
    _game.Step(seconds);
    if (_options.pictureFolder.empty() || _findings.Count() == _problems)
        return;
    _problems = _findings.Count();
    _game.interface.isDrawn = true;
    _game.Step();
    _game.interface.isDrawn = false;
    Platform::WriteFile(
        _options.pictureFolder + '/' + std::to_string(_options.seed) + '-' + std::to_string(_game.FrameCount()) +
            ".png",
        Platform::EncodePng(_game.interface.renderer.Capture()));
}

void Hands::PlayFrame()
{
    Fight();
    // Random touches are rare while this player searches online, so that others have time to join.
    const bool isAwaited = _game.IsOnline() && _game.Shows("RandomMatchmakerScreen");
    _fingers.Move(_thumb.has_value() || isAwaited);
    PressKeys();
    UpgradeCards();
    if (HasBackendTroubles() && _chance.OneIn(900))
        SpoilBackend(_game, _chance, _findings);
    if (HasMessages() && _chance.OneIn(120))
    {
        std::vector<std::string> people{_game.client->PlayerId(), "rival01", "rival02"};
        if (_friend)
            people = {_friend->Id()};
        PublishAny(*_game.game, _content, people, _chance, _findings);
    }
    // Starts a search directly, because random touches would rarely make two players search at the same time.
    if (_game.IsOnline() && _chance.OneIn(900))
        PublishOneOf(*_game.game, {"StartFightMessage"}, _chance, _findings);
    if (_friend && _chance.OneIn(_game.Shows("Challenge") ? 30 : 150))
        _friend->Act(_chance, _findings);
    _game.interface.isDrawn = _chance.OneIn(1200);
    Step(HasDeviceTroubles() ? _deviceTroubles.Pass() : k_frame);
    LookForStandstill();
}

// Half of the fights are played by a bot, the Thumb, because random touches would never win or finish a tutorial.
void Hands::Fight()
{
    const bool isFighting = _game.Shows("BattleScreen");
    if (!isFighting)
        _thumb.reset();
    else if (!_wasFighting && _chance.OneIn(2))
    {
        _findings.Did("the thumb plays");
        _thumb.emplace(_game.frames, _game.interface.pointers);
    }
    _wasFighting = isFighting;
}

void Hands::PressKeys()
{
    if (_chance.OneIn(_thumb ? 7000 : 700))
    {
        _findings.Did("back");
        SendKey(SDLK_AC_BACK);
    }
    if (_chance.OneIn(_game.interface.pointers.KeyboardFocus() ? 6 : 2000))
        Type(_chance, _findings);
    if (_chance.OneIn(400))
        SendWheel(
            static_cast<float>(_chance.Range(-10, 10)), {_chance.Below(100) / 100.0F, _chance.Below(100) / 100.0F});
}

// An upgrade takes three taps in a row, which random touches hardly ever make.
void Hands::UpgradeCards()
{
    if (!_game.Shows("DeckInventoryScreen") || !_chance.OneIn(30))
        return;
    const std::string card = "Card " + _chance.Any(_chance.Any(_content.cardsByRarity).second);
    _findings.Did("press Upgrade, or else " + card);
    _game.Press({"Upgrade", card.c_str()});
}

void Hands::LookForStandstill()
{
    const auto answersAnywhere = [this] {
        const Platform::Vector2 size = Platform::CurrentScreen().size;
        for (float x = 1; x < 24; x += 2)
            for (float y = 1; y < 48; y += 2)
                if (_game.interface.pointers.CanPress({size.x * x / 24, size.y * y / 48}))
                    return true;
        return false;
    };
    if (_game.FrameCount() % 60 != 0)
        return;
    if (_game.frames.IsPaused() || answersAnywhere())
        _lastAnswer = _game.FrameCount();
    else if (_game.FrameCount() - _lastAnswer > 2 * k_minute)
    {
        _findings.Add("nothing answers for two minutes on " + _game.Screens());
        _lastAnswer = _game.FrameCount();
    }
}

void Hands::Mend()
{
    _thumb.reset();
    _fingers.LiftAll();
    _deviceTroubles.End();
    MendBackend(_game);
}

// Closes the game, and checks that everything was saved as it was shown.
void Hands::CloseGame()
{
    _findings.Did("close the game");
    Mend();
    // Frames since the game last saved. Saving may pause for a while when replies from the backend were lost.
    int calm = 0;
    for (int i = 0; i < 3 * k_minute && calm < (HasBackendTroubles() ? 40 * 60 : 120); ++i)
    {
        Step();
        calm = _game.game->IsSaving() ? 0 : calm + 1;
    }
    if (calm == 0)
        _findings.Add("the game still saves three minutes after the last fault");
    const auto shown = ShownFacts(_game, _content);
    _friend.reset();
    _game.Close();
    if (!_game.IsOnline())
        CheckPlayers(_data, _content, shown, _findings);
}

// Simulates a crash: after the restart, the game finds only what is on the disk now.
void Hands::KillGame()
{
    _findings.Did("kill the game");
    const auto copy = _folder / std::to_string(_game.FrameCount());
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_data))
    {
        const auto path = copy / std::filesystem::relative(entry.path(), _data);
        if (entry.is_directory())
            std::filesystem::create_directories(path);
        else if (entry.is_regular_file()) // skips the chat's sockets
        {
            std::filesystem::create_directories(path.parent_path());
            std::filesystem::copy_file(entry.path(), path);
        }
    }
    Mend();
    _friend.reset();
    _game.Close();
    std::filesystem::remove_all(_data);
    _data = copy;
    if (!_game.IsOnline())
        CheckPlayers(_data, _content, std::nullopt, _findings);
}
