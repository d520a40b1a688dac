#pragma once

#include "platform/scene/Component.h"

namespace Gallery
{

struct Page;

// Shows one page at a time and leafs through them.
class Booklet : public Platform::Component
{
public:
    void Open(const Page& page);
    void Leaf(int pages); // forwards, or back

private:
    const Page* _page = nullptr;
    Platform::Ref<Platform::SceneObject> _sheet;
};

// On a canvas of its own that fills the screen.
Booklet& AddBooklet(const Page& first);

} // namespace Gallery
