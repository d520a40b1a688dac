#pragma once

#include "platform/async/Task.h"

#include <string>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

class BackendClient;

// Keeps the player's last five replays in the backend.
class ReplayUploaderService
{
public:
    // The backend client and the preferences must outlive this object. `replayPath` is the file with the last replay.
    ReplayUploaderService(BackendClient& backend, Platform::IPreferences& preferences, std::string replayPath)
        : _backend(backend), _preferences(preferences), _replayPath(std::move(replayPath))
    {}

    // Runs in the background. The result is only logged.
    void UploadReplay();

private:
    std::string TakeSlot();
    static Platform::Task<> Upload(BackendClient& backend, std::string replayPath, std::string fileName);

    BackendClient& _backend;
    Platform::IPreferences& _preferences;
    std::string _replayPath;
    Platform::Task<> _upload; // the latest upload
};

} // namespace ZUB
