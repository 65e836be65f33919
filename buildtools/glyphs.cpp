// glyphs.cpp: prepares the fonts. The letters that most texts use are drawn on one page, as distance fields: these stay sharp at
// each size. The running game draws all other letters itself, so it also gets the font files.
#include <algorithm>
#include <cstring>

#include "Files.h"
#include "Pack.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/GlyphMaker.h"

namespace {
constexpr uint64_t LETTERS_VERSION = 4;  // Increase this when the same fonts give other letters.
constexpr int PAGE = 2040;
constexpr int GAP = 1;

struct Font {
  const char* name;
  const char* file;  // A font of the system, or one from our own folder.
  float weight;
};
// `weight` makes letters fatter and their corners rounder, most of all in titles. If a named font lacks a letter, the game takes
// it from the first font without a name that has it.
const Font FONTS[] = {
    {"Title", "/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf", 0.045f},
    {"Text", OWN_FONTS "/Cantarell-Bold.otf", 0.01f},
    {"", "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", 0},
    {"", "/usr/share/fonts/truetype/nanum/NanumSquareRoundB.ttf", 0.01f},
    {"", "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf", 0.02f},
    {"", "/usr/share/fonts/truetype/tlwg/Loma-Bold.ttf", 0.01f},
};

const char32_t LETTERS[][2] = {
    {0x21, 0x7e},     {0xa1, 0x17f},    {0x218, 0x21b},            // Latin
    {0x386, 0x3ce},   {0x400, 0x45f},   {0x490, 0x491},         // Greek, Cyrillic
    {0x2010, 0x2026}, {0x2030, 0x203a}, {0x20a0, 0x20bf},   // punctuation, currencies
    {0x2122, 0x2122}, {0x2190, 0x2195}, {0x2212, 0x2212}, {0xfb00, 0xfb04},
};

struct Glyph {
  size_t font;
  uint32_t number;
  GlyphPicture picture;
};

std::vector<Glyph> FindGlyphs() {
  std::vector<Glyph> glyphs;
  for (size_t i = 0; i < std::size(FONTS); i++) {
    if (!*FONTS[i].name) continue;
    GlyphMaker maker(FONTS[i].file, 0);
    std::vector<uint32_t> numbers;
    for (const char32_t(&range)[2] : LETTERS)
      for (char32_t letter = range[0]; letter <= range[1]; letter++)
        if (uint32_t number = maker.GlyphOf(letter)) numbers.push_back(number);
    std::sort(numbers.begin(), numbers.end());
    numbers.erase(std::unique(numbers.begin(), numbers.end()), numbers.end());
    for (uint32_t number : numbers) glyphs.push_back({i, number, {}});
  }
  return glyphs;
}

void MakeAll(std::vector<Glyph>& glyphs) {
  constexpr size_t SHARE = 32;
  OnAllCores((glyphs.size() + SHARE - 1) / SHARE, [&](size_t share) {
    std::unique_ptr<GlyphMaker> makers[std::size(FONTS)];
    for (size_t i = share * SHARE; i < std::min(glyphs.size(), (share + 1) * SHARE); i++) {
      auto& maker = makers[glyphs[i].font];
      if (!maker) maker = std::make_unique<GlyphMaker>(FONTS[glyphs[i].font].file, FONTS[glyphs[i].font].weight);
      glyphs[i].picture = maker->Make(glyphs[i].number);
    }
  });
}
}  // namespace

void CompileFonts(const fs::path& output, const fs::path& cache) {
  uint64_t signature = HashValue(LETTERS_VERSION, HashValue(GLYPH_SIZE * 1000 + GLYPH_REACH, Hash("")));
  for (const Font& font : FONTS) {
    if (!fs::exists(font.file)) throw std::runtime_error(std::string("a font is missing: ") + font.file + " (run ./setup)");
    signature = HashValue(fs::file_size(font.file), HashValue(font.weight, Hash(font.name, Hash(font.file, signature))));
  }
  std::string made = std::to_string(signature);
  if (fs::exists(output / "index") && ReadFile(cache / "made") == made) return;
  fs::create_directories(output);
  fs::create_directories(cache);

  std::vector<Glyph> glyphs = FindGlyphs();
  MakeAll(glyphs);
  std::vector<PackItem> items;
  for (const Glyph& glyph : glyphs) items.push_back({glyph.picture.width + GAP, glyph.picture.height + GAP});
  std::vector<PageSize> pages = Pack(items, PAGE);
  if (pages.size() != 1) throw std::runtime_error("the letters need more than one page: drop some from LETTERS");

  std::vector<uint8_t> page(size_t(pages[0].width) * size_t(pages[0].height));
  std::vector<GlyphEntry> entries;
  std::vector<FontEntry> fonts;
  for (const Font& font : FONTS) {
    FontEntry entry{};
    fs::path file = fs::path(font.file).filename();
    std::strncpy(entry.name, font.name, sizeof entry.name - 1);
    std::strncpy(entry.file, file.c_str(), sizeof entry.file - 1);
    entry.weight = font.weight;
    fonts.push_back(entry);
    fs::copy_file(font.file, output / file, fs::copy_options::overwrite_existing);
  }
  for (size_t i = 0; i < glyphs.size(); i++) {
    const GlyphPicture& picture = glyphs[i].picture;
    FontEntry& font = fonts[glyphs[i].font];
    if (font.glyphCount++ == 0) font.firstGlyph = uint32_t(entries.size());
    entries.push_back({uint16_t(glyphs[i].number), uint16_t(items[i].x), uint16_t(items[i].y), uint16_t(picture.width),
                       uint16_t(picture.height), int16_t(picture.left), int16_t(picture.bottom)});
    for (int y = 0; y < picture.height; y++)
      std::memcpy(&page[size_t(items[i].y + y) * size_t(pages[0].width) + size_t(items[i].x)],
                  &picture.pixels[size_t(y) * size_t(picture.width)], size_t(picture.width));
  }
  FontsHeader header;
  header.fontCount = uint32_t(fonts.size());
  header.glyphCount = uint32_t(entries.size());
  header.pageWidth = uint16_t(pages[0].width);
  header.pageHeight = uint16_t(pages[0].height);
  WriteFile(output / "glyphs", {AsBytes(page)});
  WriteFile(output / "index", {{reinterpret_cast<const char*>(&header), sizeof header}, AsBytes(fonts), AsBytes(entries)});
  WriteFile(cache / "made", {made});
  std::printf("art: %zu letters on a page of %d x %d\n", glyphs.size(), pages[0].width, pages[0].height);
}
