#pragma once

#include "platform/assets/AssetRequest.h"
#include "platform/async/Task.h"
#include "platform/base/TypeName.h"
#include "platform/container/Inject.h"

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Platform
{

class AssetFolder;
class FrameLoop;
class Jobs;

// Loads content by type and content id. Requests for the same asset share one load, and the asset is freed with the
// last of them. For the main thread; files are read and decoded on a worker thread.
//
//     assets.Register<Picture>(folder, [](const std::string& path) { return DecodePicture(ReadFile(path)); });
//
//     _request = assets.Load<Picture>("AxeKick");
//     _request.WhenDone([this] { Show(_request.Asset()); });   // a missing asset is null
class Assets
{
public:
    using Dependencies = Inject<FrameLoop, Jobs>;
    // The frame loop and the jobs must outlive this object.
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

    // For assets whose last step needs the main thread, such as uploads to the GPU or references to other assets. The
    // decoder returns a std::shared_ptr or std::unique_ptr to a draft, of any type, from which `finish` makes a
    // Task<std::shared_ptr<const T>>. Finishing has a time budget per frame, so a large batch takes several frames.
    //
    //     Task<std::shared_ptr<const Card>> FinishCard(std::shared_ptr<Card> card, Assets& assets)
    //     {
    //         card->picture = co_await assets.Get<Sprite>(card->pictureId);
    //         co_return card;
    //     }
    template <typename T, typename Decoder, typename Finish>
    void Register(std::shared_ptr<const AssetFolder> folder, Decoder decode, Finish finish)
    {
        using Draft = typename std::invoke_result_t<Decoder&, const std::string&>::element_type;
        Register(
            TypeId::Of<T>(),
            {std::move(folder),
             [decode = std::move(decode)](const std::string& path) {
                 return std::shared_ptr<const void>(std::shared_ptr<Draft>(decode(path)));
             },
             [finish = std::move(finish)](const std::shared_ptr<const void>& draft) {
                 return AsAny<T>(finish(std::const_pointer_cast<Draft>(std::static_pointer_cast<const Draft>(draft))));
             }});
    }

    // Whether the folder for type T has a file with this id.
    template <typename T>
    bool Has(std::string_view id) const
    {
        return Has(TypeId::Of<T>(), id);
    }

    // The asset stays loaded as long as the request, or the asset itself, is held.
    template <typename T>
    [[nodiscard]] AssetRequest<T> Load(std::string_view id)
    {
        return AssetRequest<T>(Share(TypeId::Of<T>(), id));
    }

    // Like Has<T> and Load<T>, for types that are known only at run time.
    bool Has(TypeId type, std::string_view id) const;
    [[nodiscard]] AssetRequest<void> Load(TypeId type, std::string_view id)
    {
        return AssetRequest<void>(Share(type, id));
    }

    // Ends with the asset itself, or with null and a logged warning if it can't be loaded.
    template <typename T>
    Task<std::shared_ptr<const T>> Get(std::string id)
    {
        co_return AssetRequest<T>(co_await Ended(Share(TypeId::Of<T>(), id), true)).Asset();
    }

    // For required assets: like Get, but the task fails if the asset can't be loaded.
    template <typename T>
    Task<std::shared_ptr<const T>> Need(std::string id)
    {
        const AssetRequest<T> request(co_await Ended(Share(TypeId::Of<T>(), id), false));
        if (!request.Asset())
            throw std::runtime_error(request.Error());
        co_return request.Asset();
    }

private:
    using AnyAsset = std::shared_ptr<const void>;

    struct Source
    {
        std::shared_ptr<const AssetFolder> folder;
        std::function<AnyAsset(const std::string& path)> decode;
        std::function<Task<AnyAsset>(const AnyAsset& draft)> finish; // null if decode makes the final asset
    };
    struct Arrival;
    struct Budget;

    template <typename T>
    static Task<AnyAsset> AsAny(Task<std::shared_ptr<const T>> asset)
    {
        co_return co_await asset;
    }

    void Register(TypeId type, Source source);
    const Source& SourceOf(TypeId type) const;
    std::shared_ptr<Detail::AssetLoad> Share(TypeId type, std::string_view id);
    Task<std::shared_ptr<Detail::AssetLoad>> Ended(std::shared_ptr<Detail::AssetLoad> load, bool logsFailure);
    static void Arrive(const std::shared_ptr<Arrival>& arrival);
    static Task<> Finish(std::shared_ptr<Arrival> arrival);

    FrameLoop& _frameLoop;
    Jobs& _jobs;
    std::shared_ptr<Budget> _budget; // the time per frame for finishing assets
    std::map<TypeId, Source> _sources;
    std::map<std::pair<TypeId, std::string>, std::weak_ptr<Detail::AssetLoad>> _loads;
    std::vector<std::pair<std::shared_ptr<Detail::AssetLoad>, std::shared_ptr<Detail::AssetCallback>>> _awaited;
};

} // namespace Platform
