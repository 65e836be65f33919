// Device.h: the window, and the picture in it. Everything is first drawn into a texture, the frame, which Show puts on the
// screen.
//
// Without a window everything is drawn just the same, so that tests and tools can look at the pictures.
#pragma once
#include <string>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

class Sprite;
class Texture;

namespace Device {
constexpr Int2 USUAL_SIZE = {540, 960};  // of the window, and of the frame without one

// Opens a window of this size, or of the usual one (0, 0). False if this computer can't: then the game may run on without
// pictures.
[[nodiscard]] bool Open(Int2 windowSize, const char* title);
// Makes sure that one can draw: if nobody has opened a window, it opens a hidden one. False as above.
bool OpenHidden();
// Hides the window for good, since what has still to be done needs no picture.
void Hide();
void Close();
bool IsWindowSeen();  // false without a window, and while it is hidden
// True without a graphics chip. The processor then works out all that a program can do for each pixel, so that each further
// texture costs as much as the first one.
bool IsDrawnByProcessor();
// Says in a window of its own why the game can't start, since the player may see no terminal.
void Tell(const char* message);
// The picture that the desktop shows for the program.
void SetIcon(const Sprite& picture);

// All sizes are in real pixels of the screen. The window gets at most the room that the screen has. Without a window, the
// frame gets this size.
void SetWindowSize(Int2 size);
Int2 ScreenSize();  // the room for a window
// The frame is as large as the window, or USUAL_SIZE without one, unless SetFrameSize has set another size. (0, 0) unsets
// it.
Int2 FrameSize();
void SetFrameSize(Int2 size);

const Res<Texture>& Frame();
// Puts the frame on the screen, and waits until the next one should begin.
void Show();
// Some drivers lose all pictures while the computer sleeps: this sends and draws them again.
void SendAnew();

// The frame as a PNG file; empty if nothing was drawn yet.
std::string Capture();
[[nodiscard]] bool CaptureTo(const std::string& file);
}  // namespace Device
