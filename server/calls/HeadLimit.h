// HeadLimit.h: breaks off a connection over which the head of a call comes without an end.
//
// The HTTP library keeps everything that a caller sends before the first empty line, and has no setting that limits it:
// within seconds, one caller could take all memory. But the library reads with the system's function `recv`, and the linker
// prefers a function of that name in the program itself. So the library calls the one in HeadLimit.cpp, which counts. If a
// new version of the library should read in another way, the test Caller.AnEndlessHeadIsBrokenOff fails.
#pragma once

namespace HeadLimit {

// This thread begins to read the head of a call, and has read all of it. What comes in between is counted.
void Begin();
void End();

}  // namespace HeadLimit
