// The player's answers to dialogs and results, and the ways to leave a screen.
#pragma once

// clang-format off
namespace ZUB
{

struct AcceptMessage {};
struct RejectMessage {};
struct CancelMessage {};
struct OptionMessage { int option; }; // 0 the first, 1 the second

struct BackMessage {};
struct BackgroundClickedMessage {};

struct RematchMessage {};
struct QuitMessage {}; // leaves a running battle

} // namespace ZUB
