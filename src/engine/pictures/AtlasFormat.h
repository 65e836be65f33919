// AtlasFormat.h: the files that the art compiler writes, and that the game uses as they are, without reading them value by
// value.
//
// Pictures: "Atlas/index" holds the header, then pages, then sprites in order of their names, then all texts, each ended by
// a 0. A page is a texture with many pictures, and has a file of its own. That is one LZ4 block, which holds the page at a
// quarter of its size, at half of it (Halve.h), and whole, so that a small screen needn't unpack all. The lowest row comes
// first.
#pragma once
#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>

struct AtlasPage;
struct AtlasSprite;

struct AtlasHeader {
  static constexpr uint32_t MAGIC = 0x58495235;  // Change it with the format.
  uint32_t magic = MAGIC;
  uint32_t pageCount = 0;
  uint32_t spriteCount = 0;
  uint32_t textBytes = 0;

  // For a header that lies in its file:
  size_t FileSize() const;
  std::span<const AtlasPage> Pages() const;
  std::span<const AtlasSprite> Sprites() const;
  const char* Texts() const;
};

struct AtlasPage {
  uint32_t file;           // where the file's name begins in the texts
  uint16_t width, height;  // in pixels
  uint32_t content;        // another number whenever the pixels change, so that a running game notices
  uint32_t repeats;        // 1: The page is a single picture that may be used as an endless pattern.
};

// All measures are pixels of the page, and y points up.
struct AtlasSprite {
  uint32_t name;  // where it begins in the texts
  uint16_t page;
  uint16_t x, y, width, height;
  uint16_t fullWidth, fullHeight;  // with the transparent margin that was cut off
  int16_t left, bottom;            // how much of it was cut off there
  uint16_t unused = 0;
  float border[4];  // left, bottom, right, top: what is never stretched
  float pivot[2];   // from 0 to 1 of the full size
  float pixelsPerUnit;
};

// Letters: "Fonts/index" holds the header, then fonts, then the letters of each font in order of their numbers in it.
// "Fonts/glyphs" is their page of distances (GlyphMaker.h), with one byte a pixel and the lowest row first. The font files
// lie beside it.
struct FontEntry;
struct GlyphEntry;

struct FontsHeader {
  static constexpr uint32_t MAGIC = 0x58495246;
  uint32_t magic = MAGIC;
  uint32_t fontCount = 0;
  uint32_t glyphCount = 0;
  uint16_t pageWidth = 0, pageHeight = 0;

  // For a header that lies in its file:
  size_t FileSize() const;
  std::span<const FontEntry> Fonts() const;
  std::span<const GlyphEntry> GlyphsOf(const FontEntry& font) const;
};

struct FontEntry {
  char name[24];  // "Title"; empty for fonts that only stand in for missing letters
  char file[40];
  uint32_t firstGlyph, glyphCount;
  float weight;  // how much heavier its letters were made, in parts of the font size
};

struct GlyphEntry {
  uint16_t glyph;  // its number in the font file
  uint16_t x, y, width, height;
  int16_t left, bottom;  // of the picture's corner, from the letter's origin
};

// The header of such a file. None if the file is missing, cut off or of another version.
template <class Header>
const Header* HeaderOf(std::string_view file) {
  if (file.size() < sizeof(Header)) return nullptr;
  auto* header = reinterpret_cast<const Header*>(file.data());
  return header->magic == Header::MAGIC && header->FileSize() == file.size() ? header : nullptr;
}

// ---- Where the lists lie in a file

inline std::span<const AtlasPage> AtlasHeader::Pages() const { return {reinterpret_cast<const AtlasPage*>(this + 1), pageCount}; }
inline std::span<const AtlasSprite> AtlasHeader::Sprites() const {
  return {reinterpret_cast<const AtlasSprite*>(Pages().data() + pageCount), spriteCount};
}
inline const char* AtlasHeader::Texts() const { return reinterpret_cast<const char*>(Sprites().data() + spriteCount); }
inline size_t AtlasHeader::FileSize() const {
  return sizeof *this + pageCount * sizeof(AtlasPage) + spriteCount * sizeof(AtlasSprite) + textBytes;
}

inline std::span<const FontEntry> FontsHeader::Fonts() const { return {reinterpret_cast<const FontEntry*>(this + 1), fontCount}; }
inline std::span<const GlyphEntry> FontsHeader::GlyphsOf(const FontEntry& font) const {
  auto* glyphs = reinterpret_cast<const GlyphEntry*>(Fonts().data() + fontCount);
  return {glyphs + font.firstGlyph, font.glyphCount};
}
inline size_t FontsHeader::FileSize() const {
  return sizeof *this + fontCount * sizeof(FontEntry) + glyphCount * sizeof(GlyphEntry);
}
