#include "engine/pictures/UnpackedPage.h"

#include <lz4.h>

#include "engine/pictures/Astc.h"
#include "engine/pictures/Halve.h"

// Art of the game is packed with its smallest size first, so what isn't wanted needn't be unpacked. Gives the number of
// bytes.
static size_t UnpackArt(std::string_view packed, const MipSizes& sizes, const PageBuffer& to) {
  const int wanted = int(sizes.Bytes());
  const int unpacked = LZ4_decompress_safe_partial(packed.data(), reinterpret_cast<char*>(to.Data()), int(packed.size()), wanted,
                                                   wanted);
  return size_t(std::max(0, unpacked));
}

// Downloaded pages hold only the whole picture, as ASTC blocks: the smaller sizes are made here.
static size_t UnpackDownloaded(std::string_view blocks, const MipSizes& sizes, const PageBuffer& to) {
  const std::optional<Picture> picture = Astc::Decode(blocks, sizes.width, sizes.height);
  if (!picture) return 0;
  std::vector<uint8_t> pixels(picture->rgba.size());
  ConvertForDriver(picture->rgba.data(), sizes.width, sizes.height, pixels.data());
  uint8_t* end = to.Data() + sizes.Bytes();
  for (int size = 0; size < sizes.end; size++) {
    if (size > 0) pixels = Halve(pixels.data(), sizes.Width(size - 1), sizes.Height(size - 1));
    if (size >= sizes.first) end = std::copy_backward(pixels.begin(), pixels.end(), end);
  }
  return sizes.Bytes();
}

void UnpackedPage::Unpack() {
  const bool isBegunByOther = isBegun.exchange(true);
  if (isBegunByOther) return isReady.wait(false);
  buffer = PageBuffers::Shared().Take(sizes.Bytes());
  const MappedFile file(source.blocks ? "" : source.file);
  const std::string_view bytes = source.blocks ? std::string_view(*source.blocks)
                                               : std::string_view(reinterpret_cast<const char*>(file.Data()), file.Size());
  byteCount = source.IsDownloaded() ? UnpackDownloaded(bytes, sizes, *buffer) : UnpackArt(bytes, sizes, *buffer);
  isReady = true;
  isReady.notify_all();
}
