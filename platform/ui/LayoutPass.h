#pragma once

namespace Platform
{

class SceneObject;

// Arranges whatever has changed since the last time. Done once a frame, before drawing.
void ArrangeLayouts();

// Arranges an object and all below it at once, for those who need its size now.
void RebuildLayout(SceneObject& object);

} // namespace Platform
