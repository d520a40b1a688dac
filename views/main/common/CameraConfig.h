#pragma once

#include <string>

namespace Platform
{
class Assets;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

// The camera settings with which a menu screen shows the fighter.
struct CameraConfig
{
    float basePitch = 0; // in degrees, downwards
    float baseYaw = 180; // in degrees; at 180, the fighter faces the viewer
    float distance = 4;
    float fieldOfView = 60; // vertical, in degrees
    float height = 0.75F;   // height of the point that the camera orbits
};

// Registers the loader for camera configurations, by id.
void RegisterCameraConfigs(Platform::Assets& assets, const std::string& folder = "content/views/cameras");
// Registers the database of camera configurations in the scope that all views share.
void RegisterCameraConfigLoader(Platform::ScopeBuilder& builder);

} // namespace ZUB
