#include "engine/render/GlyphMaker.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {
constexpr int FINE = 9;  // letters are first drawn so many times larger; odd, so that pixels have a middle one

// Heavier letters would swallow the gap below a dot, and "!" would read as "l": what stands above one moves up until the gap is
// wide enough again. `grown` is what it loses, in the outline's units.
void KeepGaps(FT_Outline& outline, float grown, float least) {
  struct Part {
    FT_Pos bottom, top;
    int first, last;
  };
  std::vector<Part> parts;
  for (int i = 0, first = 0; i < outline.n_contours; first = outline.contours[i++] + 1) {
    Part part{outline.points[first].y, outline.points[first].y, first, outline.contours[i]};
    for (int point = first; point <= part.last; point++) {
      part.bottom = std::min(part.bottom, outline.points[point].y);
      part.top = std::max(part.top, outline.points[point].y);
    }
    parts.push_back(part);
  }
  std::ranges::sort(parts, {}, &Part::bottom);
  FT_Pos top = parts.empty() ? 0 : parts[0].top, up = 0;
  for (const Part& part : parts) {
    if (part.bottom > top) up += std::max(FT_Pos(0), FT_Pos(least + grown) - (part.bottom - top));
    top = std::max(top, part.top);
    for (int point = part.first; point <= part.last; point++) outline.points[point].y += up;
  }
}
}  // namespace

// Each maker has a library of its own, so that makers can work on different threads.
struct GlyphMaker::Face {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  ~Face() {
    if (face) FT_Done_Face(face);
    if (library) FT_Done_FreeType(library);
  }
};

GlyphMaker::GlyphMaker(const std::string& file, float weight) : face(std::make_unique<Face>()), weight(weight) {
  if (FT_Init_FreeType(&face->library) || FT_New_Face(face->library, file.c_str(), 0, &face->face) ||
      FT_Set_Pixel_Sizes(face->face, 0, GLYPH_SIZE * FINE))
    throw std::runtime_error("can't use the font " + file);
}

GlyphMaker::~GlyphMaker() = default;

uint32_t GlyphMaker::GlyphOf(char32_t letter) const { return FT_Get_Char_Index(face->face, letter); }

GlyphPicture GlyphMaker::Make(uint32_t glyph) {
  GlyphPicture picture;
  FT_GlyphSlot slot = face->face->glyph;
  if (FT_Load_Glyph(face->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return picture;
  if (slot->format != FT_GLYPH_FORMAT_OUTLINE || slot->outline.n_points == 0) return picture;
  constexpr float UNITS = 64 * GLYPH_SIZE * FINE, FAT = 0.03f, LEAST_GAP = 0.075f;
  if (weight > FAT) KeepGaps(slot->outline, 2 * weight * UNITS, LEAST_GAP * UNITS);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || slot->bitmap.width == 0) return picture;
  const FT_Bitmap& bitmap = slot->bitmap;

  // The fine picture's place on the grid of the coarse one, with room for distances all around.
  auto down = [](int fine) { return int(std::floor(float(fine) / FINE)); };
  picture.left = down(slot->bitmap_left) - GLYPH_REACH;
  picture.bottom = down(slot->bitmap_top - int(bitmap.rows)) - GLYPH_REACH;
  picture.width = down(slot->bitmap_left + int(bitmap.width) - 1) + 1 + GLYPH_REACH - picture.left;
  picture.height = down(slot->bitmap_top - 1) + 1 + GLYPH_REACH - picture.bottom;
  int width = picture.width * FINE, height = picture.height * FINE;
  std::vector<uint8_t> inside(size_t(width) * size_t(height));
  for (int y = 0; y < int(bitmap.rows); y++) {
    int row = slot->bitmap_top - 1 - y - picture.bottom * FINE;
    for (int x = 0; x < int(bitmap.width); x++)
      inside[size_t(row) * width + (slot->bitmap_left + x - picture.left * FINE)] = bitmap.buffer[y * bitmap.pitch + x] >= 128;
  }

  // For each fine pixel, how far up or down the nearest one of the other kind lies.
  constexpr int FAR = (GLYPH_REACH + 1) * FINE;
  std::vector<int> away(inside.size());
  for (int x = 0; x < width; x++) {
    int run = FAR;
    for (int y = 0; y < height; y++) {
      size_t at = size_t(y) * width + x;
      run = y > 0 && inside[at] != inside[at - width] ? 1 : std::min(FAR, run + 1);
      away[at] = run;
    }
    run = FAR;
    for (int y = height - 1; y >= 0; y--) {
      size_t at = size_t(y) * width + x;
      run = y < height - 1 && inside[at] != inside[at + width] ? 1 : std::min(FAR, run + 1);
      away[at] = std::min(away[at], run);
    }
  }

  picture.pixels.resize(size_t(picture.width) * size_t(picture.height));
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      int middle = x * FINE + FINE / 2;
      const uint8_t* row = &inside[size_t(y * FINE + FINE / 2) * width];
      const int* up = &away[size_t(y * FINE + FINE / 2) * width];
      int nearest = FAR * FAR;
      for (int other = std::max(0, middle - FAR); other < std::min(width, middle + FAR); other++) {
        int across = other - middle, vertical = row[other] == row[middle] ? up[other] : 0;
        nearest = std::min(nearest, across * across + vertical * vertical);
      }
      float distance = (std::sqrt(float(nearest)) - 0.5f) / FINE;
      float value = 128 + (row[middle] ? distance : -distance) * 128 / GLYPH_REACH;
      // The lowest value means "this far or farther" and must not grow into the picture.
      if (value > 0) value += weight * GLYPH_SIZE * 128 / GLYPH_REACH;
      picture.pixels[size_t(y) * picture.width + x] = uint8_t(std::clamp(value, 0.0f, 255.0f));
    }
  return picture;
}
