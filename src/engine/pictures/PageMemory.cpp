/*
 * Gets large memory straight from the system with mmap: files mapped for reading, and writable
 * buffers that are used again. Take passes a buffer to its caller, who owns it alone until
 * GiveBack puts it in the list of unused ones. One lock guards that list, and Clear frees only
 * what waits in it.
 */
#include "engine/pictures/PageMemory.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <new>

MappedFile::MappedFile(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  struct stat info;
  // mmap refuses a length of 0, so an empty file gets no mapping, just like a missing one.
  const bool hasBytes = fstat(file, &info) == 0 && info.st_size > 0;
  if (hasBytes) {
    void* place = mmap(nullptr, size_t(info.st_size), PROT_READ, MAP_PRIVATE | MAP_POPULATE, file, 0);
    if (place != MAP_FAILED) {
      data = static_cast<const uint8_t*>(place);
      size = size_t(info.st_size);
    }
  }
  close(file);  // The bytes stay.
}

MappedFile::~MappedFile() {
  if (data) munmap(const_cast<uint8_t*>(data), size);
}

PageBuffer::PageBuffer(size_t size) : size(size) {
  void* place = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (place == MAP_FAILED) throw std::bad_alloc();
  data = static_cast<uint8_t*>(place);
  madvise(data, size, MADV_HUGEPAGE);  // The system then gives it in few large pieces, which takes a fraction of the time.
}

PageBuffer::~PageBuffer() { munmap(data, size); }

PageBuffers& PageBuffers::Shared() {
  static auto* buffers = new PageBuffers();  // never deleted, since worker threads may outlive everything else
  return *buffers;
}

std::unique_ptr<PageBuffer> PageBuffers::Take(size_t size) {
  constexpr size_t PIECE = size_t(2) << 20;  // the size of the system's large pieces, in bytes
  std::lock_guard guard(lock);
  // Takes the first one that is large enough, even if it is far larger than asked; the bytes of
  // its last user are still in it.
  auto found = std::ranges::find_if(unused, [size](const auto& buffer) { return buffer->Size() >= size; });
  if (found == unused.end()) {
    // Rounds up to whole pieces: 5 MiB asked gives 3 pieces, 6 MiB.
    const size_t wholePieces = (size + PIECE - 1) / PIECE;
    return std::make_unique<PageBuffer>(wholePieces * PIECE);
  }
  std::unique_ptr<PageBuffer> buffer = std::move(*found);
  unused.erase(found);
  return buffer;
}

void PageBuffers::GiveBack(std::unique_ptr<PageBuffer> buffer) {
  std::lock_guard guard(lock);
  if (buffer) unused.push_back(std::move(buffer));
}

void PageBuffers::Clear() {
  std::lock_guard guard(lock);
  unused.clear();
}
