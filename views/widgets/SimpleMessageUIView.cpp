#include "views/widgets/SimpleMessageUIView.h"

namespace ZUB
{

using namespace Platform;

void SimpleMessageUIView::ShowMessage(std::string_view message, float delay)
{
    if (delay <= 0)
        return Play(message);
    TweenNumber(*this, 0, 1, delay, [](float) {}).Then([view = Ref(*this), message = std::string(message)] {
        if (view)
            view->Play(message);
    });
}

void SimpleMessageUIView::Play(std::string_view message)
{
    const auto found = animations.find(message);
    if (found == animations.end())
        return;
    found->second.SetTime(0);
    found->second.Play();
}

} // namespace ZUB
