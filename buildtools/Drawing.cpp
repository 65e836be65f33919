// Drawing.cpp: draws SVG files with librsvg and cairo.
#include "Drawing.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <cstring>
#include <memory>
#include <stdexcept>

// The size is settled first, because the drawing is scaled only by rendering it into a surface of
// the final size. The finished surface is then copied pixel by pixel into the row and byte order
// of Pixels.
Pixels Draw(const std::string& text, float scale, int most) {
  GError* error = nullptr;
  // Copies the message before g_clear_error frees it. Without a GError, the general text is used.
  auto failed = [&] {
    std::string message = error ? error->message : "can't be drawn";
    g_clear_error(&error);
    return std::runtime_error(message);
  };
  std::unique_ptr<RsvgHandle, void (*)(RsvgHandle*)> svg(
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error),
      [](RsvgHandle* handle) { g_object_unref(handle); });
  if (!svg) throw failed();

  double width = 0, height = 0;
  // This fails for sizes that can't be turned into pixels, such as percentages. The viewBox then
  // gives the size, one pixel for each of its units.
  if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height)) {
    gboolean hasWidth, hasHeight, hasBox;
    RsvgLength w, h;
    RsvgRectangle box{};
    rsvg_handle_get_intrinsic_dimensions(svg.get(), &hasWidth, &w, &hasHeight, &h, &hasBox, &box);
    if (!hasBox) throw std::runtime_error("needs width and height, or a viewBox");
    width = box.width;
    height = box.height;
  }
  // Rounding comes before the check, so a side of 0.4 becomes 0 and is refused, while 33 at scale
  // 1.5 becomes 50.
  width = std::round(width * scale);
  height = std::round(height * scale);
  if (width < 1 || height < 1 || width > most || height > most)
    throw std::runtime_error("is " + std::to_string(int(width)) + " x " + std::to_string(int(height)) +
                             " pixels; a side may have 1 to " + std::to_string(most));

  std::unique_ptr<cairo_surface_t, void (*)(cairo_surface_t*)> surface(
      cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(width), int(height)), cairo_surface_destroy);
  std::unique_ptr<cairo_t, void (*)(cairo_t*)> cairo(cairo_create(surface.get()), cairo_destroy);
  // The document is fitted into this rectangle, which is how `scale` takes effect.
  RsvgRectangle all{0, 0, width, height};
  if (!rsvg_handle_render_document(svg.get(), cairo.get(), &all, &error)) throw failed();
  // Cairo may still hold back drawing, so this must come before its memory is read directly.
  cairo_surface_flush(surface.get());

  Pixels pixels{int(width), int(height)};
  const uint8_t* rows = cairo_image_surface_get_data(surface.get());
  int stride = cairo_image_surface_get_stride(surface.get());
  for (int y = 0; y < pixels.height; y++) {
    // Cairo's top row comes first, so with a height of 3, y = 0 reads row 2. The stride is in
    // bytes and may exceed width * 4.
    const uint8_t* row = rows + size_t(pixels.height - 1 - y) * stride;
    for (int x = 0; x < pixels.width; x++) {
      uint32_t argb;
      // ARGB32 is one number in the machine's byte order, so shifts find the channels on any
      // machine: 0x80402010 gives 64, 32, 16, 128. Cairo's colors are already multiplied by alpha.
      std::memcpy(&argb, row + x * 4, 4);
      uint8_t* to = pixels.At(x, y);
      to[0] = uint8_t(argb >> 16);
      to[1] = uint8_t(argb >> 8);
      to[2] = uint8_t(argb);
      to[3] = uint8_t(argb >> 24);
    }
  }
  return pixels;
}
