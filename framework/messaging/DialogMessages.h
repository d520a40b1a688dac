// The player's answers to dialogs and results, and the ways to leave a screen.
#pragma once

// clang-format off
namespace ZUB
{

struct AcceptMessage {};
struct RejectMessage {};
struct CancelMessage {};
struct OptionMessage { int option; }; // index of the chosen option, 0 or 1

struct BackMessage {};
struct BackgroundClickedMessage {};

struct RematchMessage {};
struct QuitMessage {}; // leaves a running battle

} // namespace ZUB
