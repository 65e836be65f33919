// OpenFile.h: a file of the system while it is open. It closes itself.
//
// After the first step that fails, all others do nothing, and Error tells why. So code can take all steps, and ask once.
#pragma once
#include <sys/types.h>

#include <string>
#include <string_view>

class OpenFile {
 public:
  // `flags` and `rights` are those of the system's function open().
  OpenFile(const std::string& path, int flags, mode_t rights = 0);
  ~OpenFile() { Close(); }
  OpenFile(const OpenFile&) = delete;

  // What was read before a failure: ask Error afterwards.
  std::string ReadAll();
  void Write(std::string_view bytes);
  // Waits until its bytes are on the disk itself, and not only in the system's memory.
  void WaitForDisk();
  // The same for all that was written to this disk, by whatever program.
  void WaitForWholeDisk();
  // The last bytes may fail only here.
  void Close();

  // The system's reason (errno); 0 if all has worked.
  int Error() const { return error; }

 private:
  void Check(bool hasWorked);

  int file;
  int error = 0;
};
