// DrawTwice.h: looks whether what is drawn only in part is what all of it would be, also after the driver has lost all pictures.
#pragma once

// After each frame of the bed. Throws BedError where the picture differs.
inline bool drawsTwice = false;
void DrawTwice();
