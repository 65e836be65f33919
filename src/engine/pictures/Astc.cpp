/*
 * Turns a headerless run of ASTC blocks into RGBA bytes. Decode checks the side lengths and the
 * number of blocks first, then makes the picture and lets the one shared decoder fill it. That
 * decoder is made by whichever call needs it first, Decode or Prepare, and stays until the process
 * ends.
 */
#include "engine/pictures/Astc.h"

#include <astcenc.h>

#include <mutex>

namespace {
// Its tables take longer to make than any picture, so all threads share one reader, and wait for each other.
class AstcReader {
 public:
  static AstcReader& Shared() {
    static auto* reader = new AstcReader();  // never deleted, since worker threads may outlive everything else
    return *reader;
  }
  bool Read(std::string_view blocks, Picture& picture) {
    // If the constructor failed, the context stays null, and each later picture fails here too,
    // with no second try.
    if (!context) return false;
    void* slice = picture.rgba.data();
    astcenc_image image{unsigned(picture.width), unsigned(picture.height), 1, ASTCENC_TYPE_U8, &slice};
    constexpr astcenc_swizzle AS_IT_IS{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
    std::lock_guard guard(lock);
    return !astcenc_decompress_image(context, reinterpret_cast<const uint8_t*>(blocks.data()), blocks.size(), &image, &AS_IT_IS, 0);
  }

 private:
  AstcReader() {
    astcenc_config config;
    if (astcenc_config_init(ASTCENC_PRF_LDR, 8, 8, 1, ASTCENC_PRE_FASTEST, ASTCENC_FLG_DECOMPRESS_ONLY, &config)) return;
    astcenc_context_alloc(&config, 1, &context);
  }
  astcenc_context* context = nullptr;
  std::mutex lock;
};
}  // namespace

std::optional<Picture> Astc::Decode(std::string_view blocks, int width, int height) {
  constexpr int BLOCK_SIDE = 8, BLOCK_BYTES = 16;
  const bool isSizePossible = width >= 1 && height >= 1 && width <= Picture::LARGEST_SIDE && height <= Picture::LARGEST_SIDE;
  if (!isSizePossible) return {};
  // Blocks cut by the edge are stored whole, so this rounds up: 10 x 8 pixels need 2 columns and 1
  // row, 32 bytes.
  const int columns = (width + BLOCK_SIDE - 1) / BLOCK_SIDE, rows = (height + BLOCK_SIDE - 1) / BLOCK_SIDE;
  if (blocks.size() < size_t(columns) * size_t(rows) * BLOCK_BYTES) return {};
  Picture picture{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
  if (!AstcReader::Shared().Read(blocks, picture)) return {};
  return picture;
}

void Astc::Prepare() { AstcReader::Shared(); }
