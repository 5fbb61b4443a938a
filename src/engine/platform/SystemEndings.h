#pragma once

#include <functional>

namespace vaylorn {

// Besides closing its window, the system has two more ways to end the program.

/// Closing the terminal that it was started from ends it like closing its window.
void QuitWithTerminal();
/// Called when the display has gone from under the window, in the middle of a frame. Nothing can be drawn any
/// more, and the program may not outlast the call. Displays that send an event in its place need none.
void SetDisplayLost(std::function<void()> lost);

}  // namespace vaylorn
