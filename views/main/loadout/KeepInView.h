#pragma once

namespace Platform
{
class SceneObject;
class ScrollView;
} // namespace Platform

namespace ZUB
{

// Scrolls as little as needed to make the child visible with these margins, but not beyond the ends of the list.
void KeepChildInScrollViewPort(
    Platform::ScrollView& scrollView, Platform::SceneObject& child, float above, float below);

} // namespace ZUB
