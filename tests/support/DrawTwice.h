// DrawTwice.h: the game only redraws the parts of the screen that have changed. This draws every seventh frame a second time as
// a whole, and compares both pictures. Now and then it also lets the graphics driver lose all its textures, as happens when a
// computer sleeps.
#pragma once

// If `drawsTwice` is set, Bed calls DrawTwice after each frame. It throws a BedError if two pictures differ.
inline bool drawsTwice = false;
void DrawTwice();
