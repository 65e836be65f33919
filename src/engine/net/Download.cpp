/*
 * Gathers a reply's bytes in a file beside the wanted path and renames it at the end, so half a
 * download doesn't show up there.
 */
#include "engine/net/Download.h"

#include <fcntl.h>
#include <unistd.h>

#include "engine/files/Files.h"

Download::Download(const std::string& wanted) : wanted(wanted), aside(Files::Aside(wanted)) { Restart(); }

Download::~Download() {
  file.reset();
  ::unlink(aside.c_str());  // It is gone already if the download was accepted.
}

void Download::Restart() {
  constexpr mode_t RIGHTS = 0666;
  file.emplace(aside, O_WRONLY | O_CREAT | O_TRUNC, RIGHTS);
}

bool Download::Add(std::string_view bytes) {
  file->Write(bytes);
  return file->Error() == 0;
}

bool Download::Finish() {
  // Error is asked last, after the flush and the close.
  file->WaitForDisk();
  file->Close();
  return file->Error() == 0;
}

bool Download::Accept() { return Files::Rename(aside, wanted); }
