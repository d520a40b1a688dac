#pragma once

#include "propagator/NodeGroup.h"
#include "propagator/NodeGroupComposer.h"

#include <functional>
#include <memory>
#include <vector>

namespace Propagator
{

// One group shared by several requesters. It runs before every node that a requester makes after its request, and is
// disposed with the last requester.
class SharedNodeGroup final : public NodeGroup, public std::enable_shared_from_this<SharedNodeGroup>
{
public:
    explicit SharedNodeGroup(std::function<void()> onReleased) : _onReleased(std::move(onReleased)) {}

    // The request takes a slot of the composer's group, and lasts as long as that group.
    void AddRequest(NodeGroupComposer& composer);

private:
    class Request;

    void RemoveRequest(const Request& request);
    void Place();

    std::function<void()> _onReleased;
    std::vector<const Request*> _requests;
};

} // namespace Propagator
