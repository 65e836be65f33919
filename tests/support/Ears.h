// Ears.h: what the game plays, for tests and people who can't listen.
#pragma once
#include <string>

namespace Ears {
// From the start of the game on.
void Open();
// Prints each sound from now on: when it begins, its volume, and how long it is. "x" is one that is cut off.
void Print();
// Throws BedError unless this sound, such as "Level/match1", begins within so many seconds, or has in the last ones.
void Expect(const std::string& name, double seconds);
// Keeps what one would hear from now on in a WAV file, until the next one begins or the game ends.
void Record(const std::string& file);
}  // namespace Ears
