// Ears.h: tells which sounds the game plays, for tests, and for people who can't listen.
#pragma once
#include <string>

namespace Ears {
// Call this when the game starts. The other functions need it.
void Open();
// From now on prints each sound: when it begins, its volume and its length. An "x" marks a sound that is cut off.
void Print();
// Throws a BedError unless this sound, such as "Level/match1", has begun in the last `seconds`, or begins in the next ones.
void Expect(const std::string& name, double seconds);
// Writes all that the game plays from now on into a WAV file, until the next recording begins or the game ends.
void Record(const std::string& file);
}  // namespace Ears
