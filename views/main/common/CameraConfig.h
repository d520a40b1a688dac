#pragma once

#include <string>

namespace Platform
{
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// From where a screen of the menu looks at the fighter.
struct CameraConfig
{
    float basePitch = 0; // in degrees, downwards
    float baseYaw = 180; // in degrees; at 180, he faces the viewer
    float distance = 4;
    float fieldOfView = 60; // from bottom to top, in degrees
    float height = 0.75F;   // of the point that it turns around
};

// Lets them be loaded by their ids.
void RegisterCameraConfigs(Platform::Assets& assets, const std::string& folder = "content/views/cameras");
// Where views ask for them, for the scope of all views.
void RegisterCameraConfigLoader(Platform::ScopeBuilder& builder);

} // namespace ZUB
