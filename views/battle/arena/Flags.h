#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// Flags and lanterns above the crowd.
void PrintBanners(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintCarps(Platform::SceneObject& near, Press& press, Wind& wind); // carp streamers on poles
// Pennants and strings of lanterns hang on ropes from mast to mast.
void PrintPennants(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintStringsOfLanterns(Platform::SceneObject& near, Press& press, Wind& wind);

} // namespace ZUB
