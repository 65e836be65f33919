/*
 * Turns PNG, JPEG and ASTC data into RGBA bytes, writes PNG, and converts pixels to and from the
 * driver's layout. Decode picks the library by the first bytes of the file, while DecodeAstc must
 * be told the size. Each decoder checks the size against one limit before it makes room for
 * pixels. After a failure the picture may already have a new size or incomplete pixels, so only a
 * result of true makes it usable. The ASTC reader is the one thing that threads share.
 */
#include "engine/render/Picture.h"

#include <astcenc.h>
#include <jpeglib.h>
#include <png.h>
#include <stdio.h>

#include <memory>
#include <mutex>
#include <stdexcept>

namespace {
// At four bytes per pixel, the largest picture takes 256 MiB.
constexpr int LARGEST_SIDE = 8192;  // in pixels. Pictures also come from outside, and must not fill the memory.

bool DecodePng(std::string_view bytes, Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) return false;
  // Frees what libpng holds on every way out. After a finished read there is nothing left, and the
  // call does nothing.
  std::unique_ptr<png_image, void (*)(png_image*)> freed(&image, png_image_free);
  if (image.width > LARGEST_SIDE || image.height > LARGEST_SIDE) return false;
  // Set between the two reading steps, this makes libpng convert gray, palette and 16-bit pictures
  // to four bytes per pixel.
  image.format = PNG_FORMAT_RGBA;
  picture.width = int(image.width);
  picture.height = int(image.height);
  picture.rgba.resize(PNG_IMAGE_SIZE(image));
  return png_image_finish_read(&image, nullptr, picture.rgba.data(), 0, nullptr);
}

// The JPEG library reports an error through a function that must not return: this one throws.
bool DecodeJpeg(std::string_view bytes, Picture& picture) {
  jpeg_decompress_struct jpeg;
  jpeg_error_mgr errors;
  jpeg.err = jpeg_std_error(&errors);
  errors.error_exit = [](j_common_ptr) { throw std::runtime_error("a broken JPEG"); };
  errors.output_message = [](j_common_ptr) {};
  jpeg_create_decompress(&jpeg);
  // Stands outside of the try, so the decoder is destroyed after an error as well as after
  // success.
  std::unique_ptr<jpeg_decompress_struct, void (*)(jpeg_decompress_struct*)> freed(&jpeg, jpeg_destroy_decompress);
  try {
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    if (jpeg.image_width > LARGEST_SIDE || jpeg.image_height > LARGEST_SIDE) return false;
    // An extension of libjpeg-turbo. JPEG has no alpha, so the library fills in 255.
    jpeg.out_color_space = JCS_EXT_RGBA;
    jpeg_start_decompress(&jpeg);
    picture.width = int(jpeg.output_width);
    picture.height = int(jpeg.output_height);
    picture.rgba.resize(size_t(picture.width) * picture.height * 4);
    while (jpeg.output_scanline < jpeg.output_height) {
      JSAMPROW row = &picture.rgba[size_t(jpeg.output_scanline) * picture.width * 4];
      // Moves `output_scanline` on by the rows it has read, which ends the loop.
      jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
    return true;
  } catch (const std::runtime_error&) {
    return false;
  }
}

// Reads ASTC pictures. Its tables take longer to make than any picture, so all threads share one reader, and wait for each other.
class AstcReader {
 public:
  static AstcReader& Shared() {
    static auto* reader = new AstcReader();  // never deleted, since worker threads may outlive everything else
    return *reader;
  }
  bool Read(std::string_view blocks, Picture& picture) {
    // Stays null if the constructor failed; then no ASTC picture can be read, but nothing crashes.
    if (!context) return false;
    void* slice = picture.rgba.data();
    astcenc_image image{unsigned(picture.width), unsigned(picture.height), 1, ASTCENC_TYPE_U8, &slice};
    constexpr astcenc_swizzle AS_IT_IS{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
    // The context is made for one thread, so only one picture at a time may go through it.
    std::lock_guard guard(lock);
    // Success is code 0, hence the negation.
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

bool Picture::Decode(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG")) return DecodePng(bytes, *this);
  if (bytes.starts_with("\xff\xd8")) return DecodeJpeg(bytes, *this);
  return false;
}

bool Picture::DecodeAstc(std::string_view blocks, int blocksWidth, int blocksHeight) {
  constexpr int BLOCK_SIDE = 8, BLOCK_BYTES = 16;
  width = blocksWidth;
  height = blocksHeight;
  const bool isSizePossible = width >= 1 && height >= 1 && width <= LARGEST_SIDE && height <= LARGEST_SIDE;
  if (!isSizePossible) return false;
  // Rounds up, since blocks at the edge are stored whole: 20 x 8 pixels take 3 columns and 1 row,
  // so 48 bytes.
  const int columns = (width + BLOCK_SIDE - 1) / BLOCK_SIDE, rows = (height + BLOCK_SIDE - 1) / BLOCK_SIDE;
  if (blocks.size() < size_t(columns) * size_t(rows) * BLOCK_BYTES) return false;
  // The reader writes straight into this memory, so it must have its full size before Read.
  rgba.resize(size_t(width) * size_t(height) * 4);
  return AstcReader::Shared().Read(blocks, *this);
}

// Making the shared reader is the slow part. Threads that come meanwhile wait until it is there.
void Picture::PrepareAstc() { AstcReader::Shared(); }

std::string Picture::EncodePng() const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width);
  image.height = png_uint_32(height);
  image.format = PNG_FORMAT_RGBA;
  // Trades smaller files for faster writing.
  image.flags = PNG_IMAGE_FLAG_FAST;
  std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
  // Goes in as the room there is and comes back as the bytes used; the string is then cut to that.
  png_alloc_size_t size = bytes.size();
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, rgba.data(), 0, nullptr)) return "";
  bytes.resize(size);
  return bytes;
}

// ---- The graphics driver's way

void ConvertForDriver(const uint8_t* rgba, int width, int height, uint8_t* to) {
  for (int y = 0; y < height; y++) {
    const uint8_t* from = rgba + size_t(height - 1 - y) * size_t(width) * 4;
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      const int alpha = from[3];
      // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 100.
      for (int i = 0; i < 3; i++) to[i] = uint8_t((from[i] * alpha + 127) / 255);
      to[3] = from[3];
    }
  }
}

Picture Picture::FromDriver(const std::vector<uint8_t>& pixels, int width, int height) {
  Picture picture{width, height, std::vector<uint8_t>(pixels.size())};
  for (int y = 0; y < height; y++) {
    const uint8_t* from = &pixels[size_t(height - 1 - y) * size_t(width) * 4];
    uint8_t* to = &picture.rgba[size_t(y) * size_t(width) * 4];
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      const int alpha = from[3];
      // Rounding loses a little: 100 at alpha 128 comes back as 199, not 200. Blending can leave a
      // color above its alpha, which would wrap without the min. Where alpha is 0 the color is
      // lost, and dividing would fail.
      for (int i = 0; i < 3; i++) to[i] = alpha ? uint8_t(std::min(255, (from[i] * 255 + alpha / 2) / alpha)) : 0;
      to[3] = from[3];
    }
  }
  return picture;
}
