#pragma once

#include "platform/scene/Component.h"

#include <memory>
#include <vector>

namespace Platform
{
class MeshRenderer;
class StageMesh;
} // namespace Platform

namespace ZUB
{

// The baked light of an arena, brighter near lamps and windows, and darker below trees. It is applied to the renderers
// in rendererInfo.
class TemplateLightmapData final : public Platform::Component
{
public:
    struct RendererInfo
    {
        Platform::Ref<Platform::MeshRenderer> renderer;
        std::size_t lightmapIndex = 0;
    };
    std::vector<RendererInfo> rendererInfo;
    std::vector<std::shared_ptr<const Platform::StageMesh>> lightmaps;

    void Init() { SetOn(true); }
    void SetOn(bool isOn); // baked light costs some rendering time

protected:
    void OnCreate() override { Init(); }
};

} // namespace ZUB
