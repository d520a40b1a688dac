#pragma once

#include <memory>

// Where disposed things wait for the end of the frame, so that nothing is freed beneath a caller that is still running.
// For the main thread only.
namespace Platform::Bin
{

void Add(std::shared_ptr<const void> disposed);

// The frame's last step. What is freed may throw away more: the bin is empty afterwards.
void Empty();

} // namespace Platform::Bin
