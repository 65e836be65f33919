// Device.h: the window and the picture in it. All drawing goes to a frame of our own, which Show puts on the screen.
//
// Without a window everything draws just the same, so that tests and tools can look at the pictures.
#pragma once
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

class Sprite;
class Texture;
struct SDL_Window;

namespace Device {
// Opens a window of this size, or of the usual one (0, 0). Drawing opens one by itself, hidden, if nobody did. False when there is no driver: then
// the game runs on without pictures.
bool Open(Int2 windowSize, const char* title);
bool OpenHidden();
// Why the game can't start: for a person who may see no terminal.
void Tell(const char* message);
void Hide();  // for good: what has still to be done needs no picture
void Close();
SDL_Window* Window();  // none when hidden
// The picture that the desktop shows for the program.
void SetIcon(const Sprite& picture);

// Of the window, in its real pixels: at most what the screen has room for. Without a window it is the frame's.
void SetWindowSize(Int2 size);
// That room.
Int2 ScreenSize();

// The frame is as large as the window, in its real pixels; 540 x 960 without one; or what is set here (0, 0 unsets it).
Int2 FrameSize();
void SetFrameSize(Int2 size);
const Res<Texture>& Frame();
// Some drivers lose all pictures while the computer sleeps. They are sent and drawn again.
void SendAnew();
// Puts the frame on the screen, and waits until the next one is due.
void Show();
// Reads the drawn pictures as PNG.
std::string Capture();
bool CaptureTo(const std::string& file);
}  // namespace Device
