#include "propagator/SharedNodeGroup.h"

#include "platform/base/Bin.h"

namespace Propagator
{

class SharedNodeGroup::Request final : public IProxyNodeObserver
{
public:
    explicit Request(std::shared_ptr<SharedNodeGroup> group) : _group(std::move(group)) {}
    ~Request() override { OnDispose(); }

    PriorityInterval Interval() const { return _interval; }

    void OnChangePriority(PriorityInterval interval) override
    {
        _interval = interval;
        if (_group)
            _group->Place();
    }

    void OnDispose() override
    {
        if (const auto group = std::exchange(_group, nullptr))
            group->RemoveRequest(*this);
    }

private:
    std::shared_ptr<SharedNodeGroup> _group;
    PriorityInterval _interval;
};

void SharedNodeGroup::AddRequest(NodeGroupComposer& composer)
{
    const auto request = std::make_shared<Request>(shared_from_this());
    _requests.push_back(request.get());
    composer.ProxyNode(request);
}

void SharedNodeGroup::RemoveRequest(const Request& request)
{
    std::erase(_requests, &request);
    if (!_requests.empty())
        return Place();
    _onReleased();
    Platform::Bin::Add(shared_from_this());
    Dispose();
}

// Takes the interval from the lowest start to the lowest end of all requests. This interval ends before every node that
// a requester makes after its request.
void SharedNodeGroup::Place()
{
    PriorityInterval place;
    for (const Request* request : _requests)
    {
        const PriorityInterval interval = request->Interval();
        if (!interval.IsValid())
            continue;
        place = place.IsValid()
                    ? PriorityInterval(std::min(place.Start(), interval.Start()), std::min(place.End(), interval.End()))
                    : interval;
    }
    SetPriorityInterval(place);
}

} // namespace Propagator
