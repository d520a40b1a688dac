#pragma once

#include "views/framework/PresenterExtension.h"

#include <optional>
#include <span>

namespace ZUB
{

// Divides screens among the rows of a host's table.
class ScreenRouting
{
public:
    struct Run
    {
        int extension; // its place in the table
        Screens screens;
    };

    // A row's runs, as far as they can be seen, from the bottom to the top. A screen that no row takes isn't shown, and
    // parts its neighbours.
    std::vector<Run> Route(const Screens& screens, std::span<const PresenterExtension> extensions);

    // From what was seen before to what Route has found. At first there is none: what is there just stands there.
    ViewTransition Transition() const { return _transition; }

private:
    ViewTransition Choose(
        std::span<const PresenterExtension> extensions, std::optional<int> base, std::optional<int> formerBase) const;

    std::vector<int> _formerRuns;
    std::optional<int> _formerBase; // the lowest that was seen
    bool _isFirst = true;
    ViewTransition _transition = ViewTransition::None;
};

} // namespace ZUB
