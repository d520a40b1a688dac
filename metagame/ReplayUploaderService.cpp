#include "metagame/ReplayUploaderService.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/base/Text.h"
#include "services/BackendClient.h"

namespace ZUB
{
namespace
{

namespace Log = Platform::Log;

constexpr const char* k_replaySlotIndexKey = "ReplaySlot";
constexpr unsigned k_replaySlotCount = 5;

} // namespace

void ReplayUploaderService::UploadReplay()
{
    if (!_upload.HasEnded())
        return Log::Error("Already uploading a replay. Skipping request.");
    if (!_backend.IsSignedIn())
        return Log::Error("Client not logged in. Skipping request.");
    _upload = Upload(_backend, _replayPath, TakeSlot());
}

std::string ReplayUploaderService::TakeSlot()
{
    const unsigned slot = static_cast<unsigned>(_preferences.GetInt(k_replaySlotIndexKey)) % k_replaySlotCount;
    _preferences.SetInt(k_replaySlotIndexKey, static_cast<int>((slot + 1) % k_replaySlotCount));
    return Platform::Format("Replay{0}.json", slot);
}

Platform::Task<> ReplayUploaderService::Upload(BackendClient& backend, std::string replayPath, std::string fileName)
{
    const BackendSession player = backend.Session();
    try
    {
        const auto place = co_await player.Call(InitiateFileUploadRequest{fileName});
        co_await player.Call(UploadFileRequest{place.uploadUrl, Platform::ReadFile(replayPath)});
        co_await player.Call(FinalizeFileUploadRequest{fileName});
        Log::Info("File upload success!");
    }
    catch (const std::exception& error)
    {
        Log::Error(error.what());
    }
}

} // namespace ZUB
