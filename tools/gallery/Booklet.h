#pragma once

#include "platform/audio/AudioSource.h"

namespace Gallery
{

struct Page;

// Shows the gallery's pages, one at a time.
class Booklet : public Platform::Component
{
public:
    explicit Booklet(Platform::AudioSource& rustle) : _rustle(rustle) {}

    void Open(const Page& page);
    void Leaf(int pages); // negative: backwards

private:
    Platform::Ref<Platform::AudioSource> _rustle;
    const Page* _page = nullptr;
    Platform::Ref<Platform::SceneObject> _sheet;
};

// Adds a booklet on its own canvas, which fills the screen.
Booklet& AddBooklet(const Page& first);

} // namespace Gallery
