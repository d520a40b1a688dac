#pragma once

#include <functional>
#include <string>

namespace Art
{

// Makes all models, clips and the states' recipes, and hands over each file with its path in content/. A model that an
// artist has replaced there, which its file tells, is left out.
void MakeFigureFiles(const std::function<void(const std::string& path, const std::string& file)>& save);

} // namespace Art
