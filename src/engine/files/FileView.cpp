/*
 * Maps a whole file into memory while the object lives; the descriptor is needed only in the
 * constructor.
 */
#include "engine/files/FileView.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

FileView::FileView(const std::string& path) {
  const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  struct stat info{};
  if (::fstat(file, &info) == 0 && info.st_size > 0) size = size_t(info.st_size);
  // mmap refuses a length of 0, so an empty file stays closed.
  void* mapped = size > 0 ? ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
  if (mapped != MAP_FAILED) start = mapped;
  ::close(file);
}

FileView::~FileView() {
  if (IsOpen()) ::munmap(start, size);
}
