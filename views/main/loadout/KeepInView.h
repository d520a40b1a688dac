#pragma once

namespace Platform
{
class SceneObject;
class ScrollView;
} // namespace Platform

namespace ZUB
{

// Scrolls so far that the child is seen with this much room above and below, but never beyond the ends of the list.
void KeepChildInScrollViewPort(
    Platform::ScrollView& scrollView, Platform::SceneObject& child, float above, float below);

} // namespace ZUB
