#pragma once

#include <functional>
#include <string>

namespace Art
{

// Generates all models, clips and recipes (PoseBuilderData.h), and calls `save` for each file with its path in
// content/. Skips models that an artist has replaced there, which it recognises by the generator named in the file.
void MakeFigureFiles(const std::function<void(const std::string& path, const std::string& file)>& save);

} // namespace Art
