#include "framework/navigation/NavigationTree.h"

namespace ZUB
{

Platform::Task<> NavigationTree::Run(
    NavigationCommand command, std::shared_ptr<Platform::Scope> container, Platform::CancellationToken cancellation)
{
    co_await _root->Run(std::move(command), std::move(container), std::move(cancellation));
}

} // namespace ZUB
