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

// The light that was worked out for a template, once and for all: where lamps and windows leave it brighter than it is
// painted, and trees darker. It is attached to what the template has built.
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
    void SetOn(bool isOn); // it costs a bit

protected:
    void OnCreate() override { Init(); }
};

} // namespace ZUB
