#pragma once

#include <memory>

// Deferred deletion: keeps disposed objects until the end of the frame, so that nothing is freed beneath a caller that
// is still running. For the main thread only.
namespace Platform::Bin
{

void Add(std::shared_ptr<const void> disposed);

// Frees everything, including what destructors add meanwhile. Called at the end of each frame.
void Empty();

} // namespace Platform::Bin
