#pragma once

namespace Platform
{
class Assets;
}

namespace ZUB
{

// Makes everything in content/ loadable by its id.
void RegisterContent(Platform::Assets& assets);

} // namespace ZUB
