// AtlasFormat.h: the files that the art compiler writes and the game maps into memory as they are.
//
// Pictures: "Atlas/index" holds the header, then pages, then sprites in order of name, then the names. Each page is a file of its own,
// packed as one LZ4 block: at a quarter of its size, at half of it (Halve.h), and whole, so that a small screen need not unpack all.
// Rows are as the graphics driver takes them, lowest row first.
#pragma once
#include <cstdint>

struct AtlasHeader {
  static constexpr uint32_t MAGIC = 0x58495235;  // changes with the format
  uint32_t magic = MAGIC;
  uint32_t pageCount = 0;
  uint32_t spriteCount = 0;
  uint32_t textBytes = 0;
};

struct AtlasPage {
  uint32_t file;  // place of the file's name in the texts
  uint16_t width, height;
  uint32_t content;  // another number whenever the pixels change, so that a running game notices
  uint32_t repeats;  // one picture that may be used as an endless pattern
};

// All measures are pixels of the page, y upward.
struct AtlasSprite {
  uint32_t name;  // place in the texts
  uint16_t page;
  uint16_t x, y, width, height;
  uint16_t fullWidth, fullHeight;  // with the transparent margin that was cut off
  int16_t left, bottom;  // what was cut off there
  uint16_t unused = 0;
  float border[4];  // left, bottom, right, top of a nine-slice sprite
  float pivot[2];  // 0 to 1 of the full size
  float pixelsPerUnit;
};

// Letters: "Fonts/index" holds the header, then fonts, then the letters of each font in order of their number in it.
// "Fonts/glyphs" is their page of distances, one byte a pixel, lowest row first; the font files lie beside it.
struct FontsHeader {
  static constexpr uint32_t MAGIC = 0x58495246;
  uint32_t magic = MAGIC;
  uint32_t fontCount = 0;
  uint32_t glyphCount = 0;
  uint16_t pageWidth = 0, pageHeight = 0;
};

struct FontEntry {
  char name[24];  // "Title"; empty for fonts that only stand in for missing letters
  char file[40];
  uint32_t firstGlyph, glyphCount;
  float weight;  // what its letters were made heavier by, in parts of the font size
};

struct GlyphEntry {
  uint16_t glyph;
  uint16_t x, y, width, height;
  int16_t left, bottom;  // of the picture's corner, from the letter's origin
};
