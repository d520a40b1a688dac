#include "platform/tween/Sequence.h"

#include "platform/tween/Timeline.h"
#include "platform/tween/TweenList.h"

namespace Platform
{

Sequence::Sequence() : _timeline(std::make_shared<Detail::Timeline>(nullptr)) {}
Sequence::Sequence(SceneObject& owner) : _timeline(std::make_shared<Detail::Timeline>(owner)) {}
Sequence::Sequence(Sequence&& other) noexcept = default;

Sequence::~Sequence()
{
    if (_timeline)
        _timeline->Stop();
}

Sequence& Sequence::operator=(Sequence&& other) noexcept
{
    const Sequence former(std::move(*this));
    _timeline = std::move(other._timeline);
    return *this;
}

Sequence& Sequence::Insert(float time, const TweenHandle& handle)
{
    if (auto tween = Detail::TweenList::Current().Take(handle))
        _timeline->Add(time + tween->wait, tween->motion, std::move(tween->then));
    return *this;
}

Sequence& Sequence::Insert(float time, Sequence part)
{
    _timeline->Add(time, *part._timeline);
    return *this;
}

Sequence& Sequence::Insert(float time, std::function<void()> call)
{
    _timeline->Add(time, std::move(call));
    return *this;
}

Sequence& Sequence::Wait(float seconds)
{
    _timeline->ExtendTo(_timeline->Duration() + seconds);
    return *this;
}

Sequence& Sequence::Repeat()
{
    _timeline->repeats = true;
    return *this;
}

void Sequence::Play() { _timeline->Play(); }
void Sequence::Stop() { _timeline->Stop(); }
bool Sequence::IsPlaying() const { return _timeline->IsPlaying(); }
float Sequence::Time() const { return static_cast<float>(_timeline->Time()); }
void Sequence::SetTime(float time) { _timeline->MoveTo(time); }
float Sequence::Duration() const { return static_cast<float>(_timeline->Duration()); }

} // namespace Platform
