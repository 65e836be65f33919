/*
 * Decoding picks the library by the first bytes, checks the size in the header before memory for
 * the pixels is taken, and unpacks to RGBA with the highest row first. Failures leave as a
 * std::runtime_error, and guards free what the library holds. Encoding answers a failure with an
 * empty string instead. The two conversions flip the rows and multiply the colors by alpha, or
 * undo both.
 */
#include "engine/pictures/Picture.h"

#include <jpeglib.h>
#include <png.h>
#include <stdio.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

// Both decoders call this between reading the header and allocating, so the pixels take at most
// 8192 x 8192 x 4 bytes, or 256 MiB.
static void ExpectSize(unsigned width, unsigned height) {
  if (std::max(width, height) <= Picture::LARGEST_SIDE) return;
  throw std::runtime_error("it has " + std::to_string(width) + " x " + std::to_string(height) + " pixels, and " +
                           std::to_string(Picture::LARGEST_SIDE) + " are the most for a side");
}

static Picture DecodePng(std::string_view bytes) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  if (!png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) throw std::runtime_error(image.message);
  // The guard comes after the check because libpng frees the image itself when the beginning
  // fails.
  std::unique_ptr<png_image, void (*)(png_image*)> freed(&image, png_image_free);
  ExpectSize(image.width, image.height);
  image.format = PNG_FORMAT_RGBA;
  Picture picture{int(image.width), int(image.height), std::vector<uint8_t>(PNG_IMAGE_SIZE(image))};
  if (!png_image_finish_read(&image, nullptr, picture.rgba.data(), 0, nullptr)) throw std::runtime_error(image.message);
  return picture;
}

// The library reports an error through this function, which must not return.
static void ThrowJpegError(j_common_ptr jpeg) {
  char message[JMSG_LENGTH_MAX];
  jpeg->err->format_message(jpeg, message);
  throw std::runtime_error(message);
}

static Picture DecodeJpeg(std::string_view bytes) {
  jpeg_decompress_struct jpeg;
  jpeg_error_mgr errors;
  // The error handlers must be in place before jpeg_create_decompress, which can already report an
  // error.
  jpeg.err = jpeg_std_error(&errors);
  errors.error_exit = &ThrowJpegError;
  errors.output_message = [](j_common_ptr) {};
  jpeg_create_decompress(&jpeg);
  std::unique_ptr<jpeg_decompress_struct, void (*)(jpeg_decompress_struct*)> freed(&jpeg, jpeg_destroy_decompress);
  jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
  jpeg_read_header(&jpeg, TRUE);
  ExpectSize(jpeg.image_width, jpeg.image_height);
  // Reading the header sets a default color space, so this must come after it, but before
  // decompression starts. The library fills alpha with 255.
  jpeg.out_color_space = JCS_EXT_RGBA;
  jpeg_start_decompress(&jpeg);
  const size_t rowBytes = size_t(jpeg.output_width) * 4;
  Picture picture{int(jpeg.output_width), int(jpeg.output_height), std::vector<uint8_t>(rowBytes * jpeg.output_height)};
  while (jpeg.output_scanline < jpeg.output_height) {
    JSAMPROW row = &picture.rgba[jpeg.output_scanline * rowBytes];
    jpeg_read_scanlines(&jpeg, &row, 1);
  }
  jpeg_finish_decompress(&jpeg);
  return picture;
}

Picture Picture::Decode(std::string_view bytes) {
  if (bytes.starts_with("\x89PNG")) return DecodePng(bytes);
  if (bytes.starts_with("\xff\xd8")) return DecodeJpeg(bytes);
  throw std::runtime_error("it is neither PNG nor JPEG");
}

std::string Picture::EncodePng() const {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = png_uint_32(width);
  image.height = png_uint_32(height);
  image.format = PNG_FORMAT_RGBA;
  image.flags = PNG_IMAGE_FLAG_FAST;
  std::string bytes(PNG_IMAGE_PNG_SIZE_MAX(image), '\0');
  png_alloc_size_t size = bytes.size();
  if (!png_image_write_to_memory(&image, bytes.data(), &size, 0, rgba.data(), 0, nullptr)) return "";
  bytes.resize(size);
  return bytes;
}

// ---- The graphics driver's way

void ConvertForDriver(const uint8_t* rgba, int width, int height, uint8_t* to) {
  for (int y = 0; y < height; y++) {
    // `to` is filled from its start while rows are read from the end of `rgba`, so the two must
    // not overlap.
    const uint8_t* from = rgba + size_t(height - 1 - y) * size_t(width) * 4;
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      const int alpha = from[3];
      // Adding 127 rounds to the nearest: 200 with alpha 128 becomes (25600 + 127) / 255 = 100.
      for (int i = 0; i < 3; i++) to[i] = uint8_t((from[i] * alpha + 127) / 255);
      to[3] = from[3];
    }
  }
}

Picture ConvertFromDriver(const std::vector<uint8_t>& pixels, int width, int height) {
  Picture picture{width, height, std::vector<uint8_t>(pixels.size())};
  for (int y = 0; y < height; y++) {
    const uint8_t* from = &pixels[size_t(height - 1 - y) * size_t(width) * 4];
    uint8_t* to = &picture.rgba[size_t(y) * size_t(width) * 4];
    for (int x = 0; x < width; x++, from += 4, to += 4) {
      const int alpha = from[3];
      // Alpha 0 gives black, which avoids a division by zero. Rounding loses a little: 100 with
      // alpha 128 becomes (25500 + 64) / 128 = 199, though it may have been 200. A color above its
      // alpha would pass 255, hence the limit.
      for (int i = 0; i < 3; i++) to[i] = alpha ? uint8_t(std::min(255, (from[i] * 255 + alpha / 2) / alpha)) : 0;
      to[3] = from[3];
    }
  }
  return picture;
}
