// AtlasFormat.h: the files that the art compiler writes and the game maps into memory as they are.
//
// "index" holds the header, then pages, then sprites in order of name, then the names. Each page is a file of its own:
// its rows as the graphics driver takes them, lowest row first, then the same at half and at quarter size.
#pragma once
#include <cstdint>

struct AtlasHeader {
  static constexpr uint32_t MAGIC = 0x58495231;  // changes with the format
  uint32_t magic = MAGIC;
  uint32_t pageCount = 0;
  uint32_t spriteCount = 0;
  uint32_t textBytes = 0;
};

struct AtlasPage {
  uint32_t file;       // place of the file's name in the texts
  uint16_t width, height;
  uint8_t levels;      // sizes in the file; with 1, the driver makes the smaller ones
  uint8_t repeats;     // one picture that may be used as an endless pattern
  uint16_t unused = 0;
};

// All measures are pixels of the page, y upward.
struct AtlasSprite {
  uint32_t name;             // place in the texts
  uint16_t page;
  uint16_t x, y, width, height;
  uint16_t fullWidth, fullHeight;  // with the transparent margin that was cut off
  int16_t left, bottom;            // what was cut off there
  uint16_t unused = 0;
  float border[4];                 // left, bottom, right, top of a nine-slice sprite
  float pivot[2];                  // 0 to 1 of the full size
  float pixelsPerUnit;
};
