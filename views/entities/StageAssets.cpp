#include "views/entities/StageAssets.h"

#include "platform/assets/AssetFolder.h"
#include "platform/audio/AudioClip.h"
#include "platform/base/File.h"
#include "platform/base/JsonReader.h"
#include "platform/base/Text.h"
#include "platform/stage/Figure.h"

#include <map>
#include <mutex>

namespace ZUB
{
namespace
{

template <typename T>
class SharedFiles
{
public:
    using Decode = std::shared_ptr<const T> (*)(const std::string& path);

    SharedFiles(const char* folder, std::string_view extension, Decode decode)
        : _folder(folder, {extension}), _decode(decode)
    {}

    void Read(Platform::JsonReader& json, std::shared_ptr<const T>& file)
    {
        std::string id;
        json.Value(id);
        const std::string* path = _folder.Find(id);
        if (!path)
            json.Fail(Platform::Format("there is no \"{0}\" in {1}", id, _folder.Path()));
        file = Load(*path);
    }

private:
    // Two threads may load a file at once; then one copy is dropped.
    std::shared_ptr<const T> Load(const std::string& path)
    {
        const auto find = [&]() -> std::weak_ptr<const T>& { return _files[path]; };
        {
            const std::lock_guard lock(_mutex);
            if (auto known = find().lock())
                return known;
        }
        std::shared_ptr<const T> loaded = _decode(path);
        const std::lock_guard lock(_mutex);
        if (auto known = find().lock())
            return known;
        find() = loaded;
        return loaded;
    }

    Platform::AssetFolder _folder;
    Decode _decode;
    std::mutex _mutex;
    std::map<std::string, std::weak_ptr<const T>> _files;
};

} // namespace

void ReadModel(Platform::JsonReader& json, std::shared_ptr<const Platform::FigureModel>& model)
{
    static SharedFiles<Platform::FigureModel> s_files("content/figures", ".glb", [](const std::string& path) {
        return Platform::FigureModel::FromGlb(Platform::ReadFile(path), path);
    });
    s_files.Read(json, model);
}

void ReadClip(Platform::JsonReader& json, std::shared_ptr<const Platform::FigureClip>& clip)
{
    static SharedFiles<Platform::FigureClip> s_files("content/clips", ".glb", Platform::LoadClip);
    s_files.Read(json, clip);
}

void ReadSound(Platform::JsonReader& json, std::shared_ptr<const Platform::AudioClip>& sound)
{
    static SharedFiles<Platform::AudioClip> s_files("content/sounds", ".ogg", [](const std::string& path) {
        return Platform::DecodeSound(Platform::ReadFile(path), path);
    });
    s_files.Read(json, sound);
}

} // namespace ZUB
