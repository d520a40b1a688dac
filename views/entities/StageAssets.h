#pragma once

#include <memory>

namespace Platform
{
struct AudioClip;
class FigureClip;
struct FigureModel;
class JsonReader;
} // namespace Platform

namespace ZUB
{

// JSON readers for fields that name a file by its id: a model of content/figures, a clip of content/clips, a sound of
// content/sounds. Fields that name the same file share it. Thread-safe.
void ReadModel(Platform::JsonReader& json, std::shared_ptr<const Platform::FigureModel>& model);
void ReadClip(Platform::JsonReader& json, std::shared_ptr<const Platform::FigureClip>& clip);
void ReadSound(Platform::JsonReader& json, std::shared_ptr<const Platform::AudioClip>& sound);

} // namespace ZUB
