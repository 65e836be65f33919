// Veteran.h: makes the player somebody who has played for a long time.
#pragma once

// From the next start of the game on, the player is somebody who has won so many levels.
void BecomeVeteran(int won, int coins);
