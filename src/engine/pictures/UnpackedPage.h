// UnpackedPage.h: reads a page of pictures from its file. Any thread may do that, since nothing here speaks with the
// graphics driver.
#pragma once
#include <atomic>
#include <memory>
#include <string>

#include "engine/pictures/MipSizes.h"
#include "engine/pictures/PageMemory.h"

// Where a page comes from: a file that the art compiler has made (AtlasFormat.h), or one that was downloaded, whose name
// ends with ".byte".
struct PageSource {
  std::string file;
  std::shared_ptr<const std::string> blocks;  // The file's bytes while it is still being written; else none.
  bool IsDownloaded() const { return file.ends_with(".byte"); }
};

class UnpackedPage {
 public:
  UnpackedPage(PageSource source, const MipSizes& sizes) : source(std::move(source)), sizes(sizes) {}
  ~UnpackedPage() { PageBuffers::Shared().GiveBack(std::move(buffer)); }

  // Reads the file with the first call. If another thread is doing that already, this waits for it.
  void Unpack();
  bool IsReady() const { return isReady; }

  // All wanted sizes, the smallest one first.
  const uint8_t* Data() const { return buffer->Data(); }
  // Fewer than all wanted sizes take if the file is missing or cut off.
  size_t ByteCount() const { return byteCount; }
  const MipSizes& Sizes() const { return sizes; }
  const std::string& File() const { return source.file; }

 private:
  const PageSource source;
  const MipSizes sizes;
  std::atomic<bool> isBegun = false, isReady = false;
  std::unique_ptr<PageBuffer> buffer;
  size_t byteCount = 0;
};
