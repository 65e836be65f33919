// TestPlay.h: a designer tries the level that he edits: it comes from his own files (gameplay/session/EditedLevel.h), and nothing
// that it brings is booked.
#pragma once

namespace TestPlay {
bool On();  // kept in the preferences
void Set(bool on);
void Return();  // to the editor
}  // namespace TestPlay
