#pragma once

namespace ZUB
{

// How a screen enters, and how the previous screen leaves.
enum class ViewTransition
{
    None,    // without animation
    Overlay, // pops up over the screen below, which stays
    Cover,   // pops up in place of the screen below
    Right,   // slides in from the right; Left, Up and Down likewise
    Left,
    Up,
    Down,
    Horizontal // Right or Left, depending on PresenterExtension::index; views never receive Horizontal itself
};

// Whether the screens below are hidden.
constexpr bool IsOpaque(ViewTransition transition) { return transition > ViewTransition::Overlay; }

// The transition in the opposite direction. Throws std::out_of_range for an invalid value.
ViewTransition Reverse(ViewTransition transition);

} // namespace ZUB
