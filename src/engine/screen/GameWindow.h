// GameWindow.h: the window of the game, and the graphics driver that draws in it. Device shows the game's pictures in it;
// others use only that.
#pragma once
#include <SDL_video.h>

#include <cstdint>

#include "engine/core/Math.h"

namespace GameWindow {
// A window that the player sees, as large as Device::Open says. False if this computer can't open one.
bool Open(Int2 size, const char* title);
// A driver without a window on the screen, unless there is a window already. False as above.
bool OpenOffscreen();
// For good.
void Hide();
void Close();

// None unless the player sees it.
SDL_Window* Handle();
// The size of its inside, in real pixels of the screen. 0, 0 if it was never seen.
Int2 PixelSize();
// At most the room that the screen has for it.
void SetPixelSize(Int2 size);
// That room, in real pixels. 0, 0 if the system can't tell.
Int2 RoomInPixels();
// Four bytes a pixel, highest row first.
void SetIcon(uint8_t* rgba, int side);

// Shows what was drawn into the window, and waits until the next frame should begin.
void ShowAndWait();
// See Device.
bool IsDrawnByProcessor();
}  // namespace GameWindow
