#pragma once

#include "platform/assets/AssetRequest.h"
#include "platform/base/TypeName.h"
#include "platform/container/Inject.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

namespace Platform
{

class AssetFolder;
class FrameLoop;
class Jobs;

// Loads content by type and content id. However many ask for an asset, it is loaded once, and freed when the last of
// them has let go of it. For the main thread; files are read and decoded on a worker.
//
//     assets.Register<Picture>(folder, [](const std::string& path) { return DecodePicture(ReadFile(path)); });
//
//     _request = assets.Load<Picture>("AxeKick");
//     _request.WhenDone([this] { Show(_request.Asset()); });   // a missing asset is null
class Assets
{
public:
    using Dependencies = Inject<FrameLoop, Jobs>;
    // Both must outlive this.
    Assets(FrameLoop& frameLoop, Jobs& jobs);

    // Says how assets of type T are made. The decoder gets a file's path, runs on a worker thread and returns a
    // std::shared_ptr or std::unique_ptr to a T; an exception fails the load. Several types may share a folder.
    template <typename T, typename Decoder>
    void Register(std::shared_ptr<const AssetFolder> folder, Decoder decode)
    {
        Register(TypeId::Of<T>(), {std::move(folder), [decode = std::move(decode)](const std::string& path) {
                                       return std::shared_ptr<const T>(decode(path));
                                   }});
    }

    // Whether there is a file for it.
    template <typename T>
    bool Has(std::string_view id) const
    {
        return Has(TypeId::Of<T>(), id);
    }

    // The asset stays loaded as long as the request, or the asset itself, is held.
    template <typename T>
    [[nodiscard]] AssetRequest<T> Load(std::string_view id)
    {
        return AssetRequest<T>(Load(TypeId::Of<T>(), id));
    }

private:
    struct Source
    {
        std::shared_ptr<const AssetFolder> folder;
        std::function<std::shared_ptr<const void>(const std::string& path)> decode;
    };

    void Register(TypeId type, Source source);
    const Source& SourceOf(TypeId type) const;
    bool Has(TypeId type, std::string_view id) const;
    std::shared_ptr<Detail::AssetLoad> Load(TypeId type, std::string_view id);

    FrameLoop& _frameLoop;
    Jobs& _jobs;
    std::map<TypeId, Source> _sources;
    std::map<std::pair<TypeId, std::string>, std::weak_ptr<Detail::AssetLoad>> _loads;
};

} // namespace Platform
