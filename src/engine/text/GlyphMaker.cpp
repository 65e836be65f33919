// GlyphMaker.cpp: a letter is first drawn several times larger, in black and white. For each pixel of the final picture we
// then look how far the nearest pixel of the other color lies.
#include "engine/text/GlyphMaker.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {
constexpr int FINE = 9;  // how many times larger; odd, so that a pixel of the final picture has one of these in its middle
constexpr int FAR_AWAY = (GLYPH_REACH + 1) * FINE;  // in fine pixels: farther than distances are known

// Heavier letters would swallow the gap below a dot, and "!" would read as "l". So all that stands above a gap moves up
// until the gap is wide enough again. `swallowed` is what the gap loses; both measures are in the outline's units.
void KeepGaps(FT_Outline& outline, float swallowed, float leastGap) {
  struct Part {
    FT_Pos bottom, top;
    int first, last;  // points of the outline
  };
  std::vector<Part> parts;
  int first = 0;
  for (int contour = 0; contour < outline.n_contours; contour++) {
    Part part{outline.points[first].y, outline.points[first].y, first, outline.contours[contour]};
    for (int point = first; point <= part.last; point++) {
      part.bottom = std::min(part.bottom, outline.points[point].y);
      part.top = std::max(part.top, outline.points[point].y);
    }
    parts.push_back(part);
    first = part.last + 1;
  }
  std::ranges::sort(parts, {}, &Part::bottom);

  FT_Pos topSoFar = parts.empty() ? 0 : parts[0].top, lift = 0;
  for (const Part& part : parts) {
    const FT_Pos gap = part.bottom - topSoFar;
    if (gap > 0) lift += std::max(FT_Pos(0), FT_Pos(leastGap + swallowed) - gap);
    topSoFar = std::max(topSoFar, part.top);
    for (int point = part.first; point <= part.last; point++) outline.points[point].y += lift;
  }
}

// The letter in black and white, lowest row first.
struct FinePicture {
  int width, height;
  std::vector<uint8_t> pixels;  // 1 inside the letter, 0 outside

  FinePicture(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height)) {}
  size_t PlaceOf(int x, int y) const { return size_t(y) * size_t(width) + size_t(x); }
  bool IsInside(int x, int y) const { return pixels[PlaceOf(x, y)] != 0; }
};

// The picture's place, with room for distances all around. `bitmap` is the fine picture as FreeType has drawn it.
void SetPlace(GlyphPicture& picture, const FT_GlyphSlot slot) {
  auto toFinal = [](int fine) { return int(std::floor(float(fine) / FINE)); };
  const int width = int(slot->bitmap.width), height = int(slot->bitmap.rows);
  picture.left = toFinal(slot->bitmap_left) - GLYPH_REACH;
  picture.bottom = toFinal(slot->bitmap_top - height) - GLYPH_REACH;
  picture.width = toFinal(slot->bitmap_left + width - 1) + 1 + GLYPH_REACH - picture.left;
  picture.height = toFinal(slot->bitmap_top - 1) + 1 + GLYPH_REACH - picture.bottom;
}

FinePicture ReadFine(const GlyphPicture& picture, const FT_GlyphSlot slot) {
  constexpr uint8_t HALF_COVERED = 128;
  FinePicture fine(picture.width * FINE, picture.height * FINE);
  const FT_Bitmap& bitmap = slot->bitmap;
  for (int row = 0; row < int(bitmap.rows); row++)
    for (int column = 0; column < int(bitmap.width); column++) {
      const int x = slot->bitmap_left + column - picture.left * FINE;
      const int y = slot->bitmap_top - 1 - row - picture.bottom * FINE;
      fine.pixels[fine.PlaceOf(x, y)] = bitmap.buffer[row * bitmap.pitch + column] >= HALF_COVERED;
    }
  return fine;
}

// For each fine pixel: how far up or down the nearest one of the other color lies.
std::vector<int> VerticalDistances(const FinePicture& fine) {
  std::vector<int> distances(fine.pixels.size(), FAR_AWAY);
  // Goes through a column, and counts the pixels since the color has changed last.
  auto sweep = [&](int x, int start, int end, int step) {
    int distance = FAR_AWAY;
    for (int y = start; y != end; y += step) {
      const bool hasChanged = y != start && fine.IsInside(x, y) != fine.IsInside(x, y - step);
      distance = hasChanged ? 1 : std::min(FAR_AWAY, distance + 1);
      int& nearest = distances[fine.PlaceOf(x, y)];
      nearest = std::min(nearest, distance);
    }
  };
  for (int x = 0; x < fine.width; x++) {
    sweep(x, 0, fine.height, 1);
    sweep(x, fine.height - 1, -1, -1);
  }
  return distances;
}

// From a fine pixel to the letter's edge, in pixels of the final picture.
float DistanceToEdge(const FinePicture& fine, const std::vector<int>& verticalDistances, int x, int y) {
  const bool isInside = fine.IsInside(x, y);
  int nearest = FAR_AWAY * FAR_AWAY;  // squared
  for (int other = std::max(0, x - FAR_AWAY); other < std::min(fine.width, x + FAR_AWAY); other++) {
    const bool hasSameColor = fine.IsInside(other, y) == isInside;
    const int across = other - x, vertical = hasSameColor ? verticalDistances[fine.PlaceOf(other, y)] : 0;
    nearest = std::min(nearest, across * across + vertical * vertical);
  }
  return (std::sqrt(float(nearest)) - 0.5f) / FINE;
}

// The pixels of the final picture. Each becomes heavier by `weight`.
std::vector<uint8_t> ToDistances(const FinePicture& fine, float weight) {
  constexpr float VALUE_AT_EDGE = 128, LARGEST_VALUE = 255;
  const std::vector<int> verticalDistances = VerticalDistances(fine);
  std::vector<uint8_t> pixels;
  pixels.reserve(fine.pixels.size() / (FINE * FINE));
  for (int y = FINE / 2; y < fine.height; y += FINE)
    for (int x = FINE / 2; x < fine.width; x += FINE) {
      const float distance = DistanceToEdge(fine, verticalDistances, x, y);
      float value = VALUE_AT_EDGE + (fine.IsInside(x, y) ? distance : -distance) * VALUE_AT_EDGE / GLYPH_REACH;
      // The lowest value means "this far or farther", so it must not grow when the letter becomes heavier.
      const bool isKnown = value > 0;
      if (isKnown) value += weight * GLYPH_SIZE * VALUE_AT_EDGE / GLYPH_REACH;
      pixels.push_back(uint8_t(std::clamp(value, 0.0f, LARGEST_VALUE)));
    }
  return pixels;
}
}  // namespace

// Each maker has a library of its own, so that makers can work on different threads.
struct GlyphMaker::OpenFont {
  FT_Library library = nullptr;
  FT_Face face = nullptr;
  ~OpenFont() {
    if (face) FT_Done_Face(face);
    if (library) FT_Done_FreeType(library);
  }
};

GlyphMaker::GlyphMaker(const std::string& file, float weight) : font(std::make_unique<OpenFont>()), weight(weight) {
  if (FT_Init_FreeType(&font->library) || FT_New_Face(font->library, file.c_str(), 0, &font->face) ||
      FT_Set_Pixel_Sizes(font->face, 0, GLYPH_SIZE * FINE))
    throw std::runtime_error("can't use the font " + file);
}

GlyphMaker::~GlyphMaker() = default;

uint32_t GlyphMaker::GlyphOf(char32_t letter) const { return FT_Get_Char_Index(font->face, letter); }

GlyphPicture GlyphMaker::Make(uint32_t glyph) {
  constexpr float OUTLINE_UNITS = 64 * GLYPH_SIZE * FINE;  // of a font size
  constexpr float HEAVY = 0.03f, LEAST_GAP = 0.075f;  // in font sizes
  const FT_GlyphSlot slot = font->face->glyph;
  if (FT_Load_Glyph(font->face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  if (slot->format != FT_GLYPH_FORMAT_OUTLINE || slot->outline.n_points == 0) return {};
  if (weight > HEAVY) KeepGaps(slot->outline, 2 * weight * OUTLINE_UNITS, LEAST_GAP * OUTLINE_UNITS);
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) || slot->bitmap.width == 0) return {};

  GlyphPicture picture;
  SetPlace(picture, slot);
  picture.pixels = ToDistances(ReadFine(picture, slot), weight);
  return picture;
}
