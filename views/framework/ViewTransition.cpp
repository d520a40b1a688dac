#include "views/framework/ViewTransition.h"

#include <stdexcept>
#include <string>

namespace ZUB
{

ViewTransition Reverse(ViewTransition transition)
{
    switch (transition)
    {
    case ViewTransition::None:
    case ViewTransition::Overlay:
    case ViewTransition::Cover:
    case ViewTransition::Horizontal:
        return transition;
    case ViewTransition::Right:
        return ViewTransition::Left;
    case ViewTransition::Left:
        return ViewTransition::Right;
    case ViewTransition::Up:
        return ViewTransition::Down;
    case ViewTransition::Down:
        return ViewTransition::Up;
    }
    throw std::out_of_range("There is no transition " + std::to_string(static_cast<int>(transition)) + ".");
}

} // namespace ZUB
