// PageMemory.h: memory for large pictures on their way from a file to the graphics driver. It comes straight from the system
// and goes back there, since the ordinary heap would keep it.
#pragma once
#include <cstddef>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

// A file's bytes, without a copy. Empty if it can't be read.
class MappedFile {
 public:
  explicit MappedFile(const std::string& path);
  ~MappedFile();
  MappedFile(const MappedFile&) = delete;

  const uint8_t* Data() const { return data; }
  size_t Size() const { return size; }

 private:
  const uint8_t* data = nullptr;
  size_t size = 0;
};

// Pictures are unpacked into these. Its bytes are not cleared.
class PageBuffer {
 public:
  explicit PageBuffer(size_t size);
  ~PageBuffer();
  PageBuffer(const PageBuffer&) = delete;

  uint8_t* Data() const { return data; }
  size_t Size() const { return size; }

 private:
  uint8_t* data;
  const size_t size;
};

// Keeps buffers for the next pictures, since to get new memory takes longer than to unpack a picture into it. For all
// threads.
class PageBuffers {
 public:
  static PageBuffers& Shared();
  // At least so large.
  std::unique_ptr<PageBuffer> Take(size_t size);
  void GiveBack(std::unique_ptr<PageBuffer> buffer);
  // Gives those that nobody uses back to the system.
  void Clear();

 private:
  std::mutex lock;
  std::vector<std::unique_ptr<PageBuffer>> unused;
};
