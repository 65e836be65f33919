// AutoSavedFile.h: a small file that follows what is in memory. Changes are written within a second, and at once while the
// player has left the game. If that fails, as on a full disk, the next try comes 30 seconds later. The last version of the
// file is kept beside it.
#pragma once
#include <string>

class AutoSavedFile {
 public:
  struct Paths {
    std::string file, backup;
  };
  // `paths` tells where the file is, which may change in tests, and `text` what should be in it now.
  constexpr AutoSavedFile(Paths (*paths)(), std::string (*text)()) : paths(paths), text(text) {}

  // The text is another one now.
  void OnChange() { hasChanged = true; }
  // To be called in each frame: writes what is due.
  void WriteInTime();
  // Writes all changes now. False when that fails; it is tried again later.
  bool Write();
  // Writes them on another thread.
  void WriteSoon();
  // Writes nothing until the next change.
  void Forget();

 private:
  void NoteTry(bool isWritten);

  Paths (*const paths)();
  std::string (*const text)();
  bool hasChanged = false;  // since the text was last written, or handed over for that
  bool isWriting = false;  // on another thread
  int lastWrite = 0;  // counts the writes; only the answer to the last one tells whether all is on the disk
  double nextTry = 0;  // Clock::RealTime
  bool hasLastTryWorked = true;
};
