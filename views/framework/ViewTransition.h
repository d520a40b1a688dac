#pragma once

namespace ZUB
{

// How a screen comes into view, and how the one before it leaves.
enum class ViewTransition
{
    None,    // at once
    Overlay, // pops up over the screen below, which stays
    Cover,   // pops up in place of the screen below
    Right,   // slides in from the right, as do the others from their side
    Left,
    Up,
    Down,
    Horizontal // Right or Left, by the rows' indices; resolved before views see it
};

// Whether the screens below can't be seen any more.
constexpr bool IsOpaque(ViewTransition transition) { return transition > ViewTransition::Overlay; }

// The transition in the opposite direction. Throws std::out_of_range for a value that isn't one.
ViewTransition Reverse(ViewTransition transition);

} // namespace ZUB
