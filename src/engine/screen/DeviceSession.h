// DeviceSession.h: tells the renderer's files whether the names that they got from the graphics driver are still valid. When
// the window is closed and opened again, the driver forgets all textures, buffers and programs.
#pragma once

// Another number for each time that a window was opened; 0 while there is none.
int DeviceSession();
