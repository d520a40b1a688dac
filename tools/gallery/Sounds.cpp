#include "tools/gallery/Sounds.h"

#include "platform/base/File.h"

namespace Gallery
{

using namespace Platform;

AudioSource& AddSound(SceneObject& object, const std::string& name)
{
    const std::string path = "content/sounds/" + name + ".ogg";
    auto& source = object.Add<AudioSource>();
    source.SetClip(DecodeSound(ReadFile(path), path));
    return source;
}

} // namespace Gallery
