/*
 * Wraps the system's calls on one descriptor. Check keeps only the first errno, and reading,
 * writing and waiting do nothing once it is set; closing still happens.
 */
#include "engine/files/OpenFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

OpenFile::OpenFile(const std::string& path, int flags, mode_t rights) : file(::open(path.c_str(), flags | O_CLOEXEC, rights)) {
  Check(file >= 0);
}

void OpenFile::Check(bool hasWorked) {
  if (!hasWorked && error == 0) error = errno;
}

std::string OpenFile::ReadAll() {
  if (error != 0) return "";
  struct stat info{};
  ::fstat(file, &info);
  const auto expected = size_t(std::max<off_t>(info.st_size, 0));
  // For 100 bytes the buffer has 101: one read can give 100, the next 0, and nothing has to grow.
  std::string bytes(expected + 1, '\0');  // one byte more shows whether the file ends where it should
  size_t size = 0;
  while (true) {
    const ssize_t got = ::read(file, bytes.data() + size, bytes.size() - size);
    const bool wasInterrupted = got < 0 && errno == EINTR;
    if (wasInterrupted) continue;
    Check(got >= 0);
    if (got <= 0) break;
    size += size_t(got);
    // A full buffer means the file is longer than stated. With 0 stated, it grows from 1 to 2,
    // then 4.
    if (size == bytes.size()) bytes.resize(size * 2);
  }
  bytes.resize(size);
  return bytes;
}

void OpenFile::Write(std::string_view bytes) {
  while (error == 0 && !bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    const bool wasInterrupted = written < 0 && errno == EINTR;
    if (wasInterrupted) continue;
    Check(written > 0);
    // The system may take only some of the bytes; the next round offers the rest.
    if (written > 0) bytes.remove_prefix(size_t(written));
  }
}

void OpenFile::WaitForDisk() {
  if (error == 0) Check(::fsync(file) == 0);
}

void OpenFile::WaitForWholeDisk() {
  if (error == 0) Check(::syncfs(file) == 0);
}

void OpenFile::Close() {
  if (file < 0) return;
  Check(::close(file) == 0);
  // Keeps the destructor from closing the same number again, which may belong to another file by
  // then.
  file = -1;
}
