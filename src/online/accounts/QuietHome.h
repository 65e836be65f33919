// QuietHome.h: finds the right moment for a question about the player's progress.
#pragma once

// The player is at home, and nothing else has begun there: no new goods are shown, no ad or purchase runs, and the player
// isn't being asked about the progress already.
bool IsHomeQuiet();
