#include "engine/files/AutoSavedFile.h"

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"

void AutoSavedFile::WriteInTime() {
  if (!hasChanged) return;
  // A game that the player has left may never come back, so its changes don't wait.
  const bool isUrgent = Engine::Left() && hasLastTryWorked;
  if (Clock::RealTime() < nextTry && !isUrgent) return;
  if (Engine::Left()) NoteTry(Write());
  else if (!isWriting) WriteSoon();
}

void AutoSavedFile::NoteTry(bool isWritten) {
  constexpr double SECONDS_BETWEEN_WRITES = 1;    // a slider that is dragged must not write in every frame
  constexpr double SECONDS_AFTER_A_FAILURE = 30;  // a full disk won't have room so soon
  hasLastTryWorked = isWritten;
  nextTry = Clock::RealTime() + (isWritten ? SECONDS_BETWEEN_WRITES : SECONDS_AFTER_A_FAILURE);
}

void AutoSavedFile::WriteSoon() {
  if (!hasChanged) return;
  if (Engine::Left()) {
    Write();
    return;
  }
  hasChanged = false;
  isWriting = true;
  lastWrite++;
  const auto done = [this, write = lastWrite](bool isWritten) {
    if (write != lastWrite) return;
    isWriting = false;
    if (!isWritten) hasChanged = true;
    NoteTry(isWritten);
  };
  const Paths to = paths();
  Files::WriteSoon(to.file, text(), done, to.backup);
}

bool AutoSavedFile::Write() {
  const Paths to = paths();
  if (isWriting) {
    isWriting = false;
    const bool isWritten = Files::Finish(to.file);
    if (!isWritten) hasChanged = true;
  }
  if (!hasChanged) return true;
  lastWrite++;
  hasChanged = !Files::Write(to.file, text(), to.backup);
  return !hasChanged;
}

void AutoSavedFile::Forget() {
  hasChanged = false;
  isWriting = false;
  lastWrite++;
}
