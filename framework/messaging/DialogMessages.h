// What a player answers to a dialog or a result, and how a screen is left.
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
