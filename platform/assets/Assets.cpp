#include "platform/assets/Assets.h"

#include "platform/assets/AssetFolder.h"
#include "platform/async/Failure.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"

#include <stdexcept>

namespace Platform
{

void Detail::AssetLoad::End(std::shared_ptr<const void> loaded, std::string failure)
{
    asset = std::move(loaded);
    error = std::move(failure);
    status = asset ? AssetLoadStatus::Succeeded : AssetLoadStatus::Failed;
    for (const auto& each : std::exchange(waiting, {}))
        if (const auto callback = each.lock())
            CallAndLogFailure("What waited for an asset failed", std::exchange(*callback, nullptr));
}

Assets::Assets(FrameLoop& frameLoop, Jobs& jobs) : _frameLoop(frameLoop), _jobs(jobs) {}

void Assets::Register(TypeId type, Source source) { _sources[type] = std::move(source); }

const Assets::Source& Assets::SourceOf(TypeId type) const
{
    const auto source = _sources.find(type);
    if (source == _sources.end())
        throw std::logic_error("Nobody has registered how to load a " + type.Name());
    return source->second;
}

bool Assets::Has(TypeId type, std::string_view id) const { return SourceOf(type).folder->Find(id) != nullptr; }

std::shared_ptr<Detail::AssetLoad> Assets::Load(TypeId type, std::string_view id)
{
    const auto& source = SourceOf(type);
    auto& known = _loads[{type, std::string(id)}];
    if (auto load = known.lock())
        return load;
    auto load = std::make_shared<Detail::AssetLoad>();
    known = load;

    const auto* path = source.folder->Find(id);
    if (!path)
    {
        load->End(nullptr, "No " + type.Name() + " is called '" + std::string(id) + "' in " + source.folder->Path());
        return load;
    }

    _jobs.InBackground([&frameLoop = _frameLoop, decode = source.decode, path = *path, id = std::string(id),
                        waiting = std::weak_ptr(load)] {
        std::shared_ptr<const void> asset;
        std::string error;
        try
        {
            asset = decode(path);
        }
        catch (const std::exception& exception)
        {
            error = "Failed to load " + id + " from " + path + ": " + exception.what();
        }
        frameLoop.Post([waiting, asset = std::move(asset), error = std::move(error)] {
            if (const auto load = waiting.lock())
                load->End(asset, error);
        });
    });
    return load;
}

} // namespace Platform
