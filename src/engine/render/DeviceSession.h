// DeviceSession.h: tells the renderer's files which graphics context their names belong to.
#pragma once

// Counts up with every context; 0 without one.
int DeviceSession();
