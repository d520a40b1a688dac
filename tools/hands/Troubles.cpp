#include "tools/hands/Troubles.h"

#include "platform/base/File.h"
#include "platform/base/Preferences.h"
#include "platform/container/Scope.h"
#include "platform/scene/Screen.h"
#include "services/BackendError.h"
#include "services/cameras/LocalCameras.h"
#include "services/FaultyBackend.h"
#include "tools/hands/Chance.h"
#include "tools/hands/Findings.h"
#include "tools/hands/Fingers.h"
#include "tools/hands/SystemEvents.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <filesystem>

using namespace Platform;
using namespace ZUB;

double DeviceTroubles::Pass()
{
    constexpr int k_pause = 1500; // average number of frames between two faults
    if (_left == 1)
        End();
    else
        _left = std::max(_left - 1, 0);
    if (_chance.OneIn(k_pause))
        Begin();
    return std::exchange(_frame, k_frame);
}

void DeviceTroubles::End()
{
    _left = 0;
    SendSize(720, 1280);
    SendPause(false);
    SetFocus(true);
}

void DeviceTroubles::Begin()
{
    _left = _chance.Range(1, 1500);
    switch (_chance.Below(9))
    {
    case 0:
    case 1:
    case 2:
        return Resize();
    case 3:
        _findings.Did("pause");
        return SendPause(true);
    case 4:
        _findings.Did("lose focus");
        return SetFocus(false);
    case 5:
        return JumpAhead();
    case 6:
        return DeletePreference();
    case 7:
        _findings.Did("drop a file");
        return _game.game->Root().Resolve<LocalCameras>()->DropPicture(
            _chance.Any({"content/portraits/Heron.png", "content/backend/README.md", "/nothing", "/dev/null"}));
    default:
        if (!_chance.OneIn(3))
            return;
        _findings.Did("lose all avatars");
        _findings.Expect("There is no such avatar");
        _findings.Expect("Sign in first");
        std::error_code error;
        std::filesystem::remove_all(_game.DataFolder() + "/avatars", error);
    }
}

void DeviceTroubles::Resize()
{
    struct Size
    {
        int width, height;
    };
    const auto [width, height] = _chance.Any<Size>(
        {{720, 1280},
         {1280, 720},
         {1080, 2400},
         {768, 1024},
         {320, 480},
         {1920, 1080},
         {200, 1200},
         {90, 90},
         {1600, 200}});
    _findings.Did("resize to " + std::to_string(width) + 'x' + std::to_string(height));
    SendSize(width, height);
    if (!_chance.OneIn(3))
        return;
    constexpr float k_notch = 0.05F;
    const Vector2 size{static_cast<float>(width), static_cast<float>(height)};
    SetScreen({size, {{0, size.y * k_notch / 2}, {size.x, size.y * (1 - k_notch)}}, Orientation::LandscapeLeft, 400});
}

void DeviceTroubles::JumpAhead()
{
    if (_game.IsOnline() || _chance.OneIn(2))
    {
        _frame = std::pow(10.0, _chance.Range(-10, 30) / 10.0);
        return _findings.Did("a frame of " + std::to_string(_frame) + " s");
    }
    const auto hours = std::pow(10.0, _chance.Range(-20, 30) / 10.0);
    _findings.Did("set the clock on by " + std::to_string(hours) + " h");
    _game.frames.SetUtcNow(_game.frames.UtcNow() + std::chrono::seconds(std::lround(hours * 3600)));
}

void DeviceTroubles::DeletePreference()
{
    const auto preferences = _game.game->Root().Resolve<IPreferences>();
    preferences->Save();
    const std::string path = _game.DataFolder() + "/devices/" + _game.Device() + "/preferences.json";
    if (!std::filesystem::exists(path))
        return;
    std::vector<std::string> keys;
    const auto all = nlohmann::json::parse(ReadFile(path));
    for (const auto& [key, value] : all.items())
        keys.push_back(key);
    if (keys.empty())
        return;
    const std::string& key = _chance.Any(keys);
    _findings.Did("delete the preference " + key);
    preferences->Delete(key);
}

void DeviceTroubles::SetFocus(bool isFocused)
{
    SendFocus(isFocused);
    if (!isFocused)
        _fingers.Forget();
}

void SpoilBackend(HeldGame& game, Chance& chance, Findings& findings)
{
    using enum BackendErrorCode;
    const int count = chance.Range(1, 5);
    const std::string often = ' ' + std::to_string(count) + " times";
    constexpr const char* k_refusal = "A fault on purpose";
    switch (chance.Below(5))
    {
    case 0:
        findings.Did("the backend is slow");
        findings.Expect("No answer came in time");
        return game.backend->Delay(std::pow(10.0, chance.Range(-10, 15) / 10.0));
    case 1:
        findings.Did("the backend's answer is lost" + often);
        findings.Expect("No answer came in time");
        findings.Expect("The receipt has been used already");
        return game.backend->LoseAnswers(count);
    case 2:
        findings.Did("the backend doesn't answer" + often);
        findings.Expect("No answer came in time");
        return game.backend->Ignore(count);
    case 3: {
        const auto code = chance.Any(
            {NoConnection, ServiceUnavailable, Failed, Refused, NotSignedIn, InvalidRequest, AccountNotFound});
        findings.Expect(k_refusal);
        findings.Did("the backend refuses with " + std::to_string(static_cast<int>(code)) + often);
        return game.backend->Refuse({code, k_refusal}, count);
    }
    default:
        findings.Did("the backend is well");
        MendBackend(game);
    }
}

void MendBackend(HeldGame& game)
{
    game.backend->Delay(0);
    game.backend->Refuse({}, 0);
    game.backend->Ignore(0);
    game.backend->LoseAnswers(0);
}
