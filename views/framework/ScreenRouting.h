#pragma once

#include "views/framework/PresenterExtension.h"

#include <optional>
#include <span>

namespace ZUB
{

// Splits a stack of screens into runs: adjacent screens that the same PresenterExtension shows.
class ScreenRouting
{
public:
    struct Run
    {
        int extension; // index in the list that was passed to Route
        Screens screens;
    };

    // The visible runs, from bottom to top. A screen that no extension can handle isn't shown, and the screens above it
    // start a new run.
    std::vector<Run> Route(const Screens& screens, std::span<const PresenterExtension> extensions);

    // The transition from the previous result of Route to the latest one. None after the first call, because the first
    // screens appear without a transition.
    ViewTransition Transition() const { return _transition; }

private:
    ViewTransition Choose(
        std::span<const PresenterExtension> extensions, std::optional<int> base, std::optional<int> formerBase) const;

    std::vector<int> _formerRuns;
    std::optional<int> _formerBase; // extension of the lowest visible run
    bool _isFirst = true;
    ViewTransition _transition = ViewTransition::None;
};

} // namespace ZUB
