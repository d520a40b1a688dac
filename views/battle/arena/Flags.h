#pragma once

namespace Platform
{
class SceneObject;
}

namespace ZUB
{

class Press;
class Wind;

// What flies above those who watch.
void PrintBanners(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintCarps(Platform::SceneObject& near, Press& press, Wind& wind); // of cloth, on poles
// From mast to mast.
void PrintPennants(Platform::SceneObject& near, Press& press, Wind& wind);
void PrintStringsOfLanterns(Platform::SceneObject& near, Press& press, Wind& wind);

} // namespace ZUB
