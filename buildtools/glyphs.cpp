// glyphs.cpp: prepares the fonts. The letters that most texts use are drawn on one page, as distance fields: these stay
// sharp at each size. The running game draws all other letters itself, so it also gets the font files.
#include <algorithm>
#include <cstring>
#include <set>

#include "Files.h"
#include "Pack.h"
#include "engine/pictures/AtlasFormat.h"
#include "engine/text/GlyphMaker.h"

namespace {
constexpr uint64_t DRAWING_VERSION = 5;  // Increase this when the same letters of the same fonts are drawn differently.
constexpr int GAP = 1;  // pixels between two letters on the page

struct Font {
  const char* name;  // by which the game's layouts call it; empty for a font that only stands in for missing letters
  const char* file;  // A font of the system, or one from our own folder.
  float weight;      // makes letters fatter and their corners rounder, most of all in titles
  bool IsFallback() const { return *name == 0; }
  // A font of the system that isn't installed was fetched by buildtools/fonts.
  std::string Path() const { return fs::exists(file) ? file : std::string(FETCHED_FONTS) + file; }
};
// If a named font lacks a letter, the game takes it from the first fallback that has it.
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

// ---- Letters

struct Glyph {
  size_t font;      // its number in FONTS
  uint32_t number;  // the letter's number in that font
  GlyphPicture picture;
};

// The letters of all named fonts, one font after the other.
std::vector<Glyph> FindGlyphs() {
  std::vector<Glyph> glyphs;
  for (size_t font = 0; font < std::size(FONTS); font++) {
    if (FONTS[font].IsFallback()) continue;
    const GlyphMaker maker(FONTS[font].Path(), 0);
    std::set<uint32_t> numbers;  // Several letters may share a picture.
    for (const char32_t(&range)[2] : LETTERS)
      for (char32_t letter = range[0]; letter <= range[1]; letter++) numbers.insert(maker.GlyphOf(letter));
    numbers.erase(0);  // This one stands for letters that the font lacks.
    for (uint32_t number : numbers) glyphs.push_back({font, number, {}});
  }
  return glyphs;
}

void DrawAll(std::vector<Glyph>& glyphs) {
  constexpr size_t SHARE = 32;  // To open a font takes a while, so each core draws several letters with it.
  OnAllCores((glyphs.size() + SHARE - 1) / SHARE, [&](size_t share) {
    std::unique_ptr<GlyphMaker> makers[std::size(FONTS)];
    for (size_t i = share * SHARE; i < std::min(glyphs.size(), (share + 1) * SHARE); i++) {
      const Font& font = FONTS[glyphs[i].font];
      std::unique_ptr<GlyphMaker>& maker = makers[glyphs[i].font];
      if (!maker) maker = std::make_unique<GlyphMaker>(font.Path(), font.weight);
      glyphs[i].picture = maker->Make(glyphs[i].number);
    }
  });
}

// ---- The page

struct LetterPage {
  int width, height;
  std::vector<uint8_t> pixels;
  std::vector<GlyphEntry> entries;  // in the order of the glyphs
};

LetterPage MakePage(const std::vector<Glyph>& glyphs) {
  std::vector<PackItem> places;
  for (const Glyph& glyph : glyphs) places.push_back({glyph.picture.width + GAP, glyph.picture.height + GAP});
  const std::vector<PageSize> sizes = Pack(places);
  if (sizes.size() != 1) throw std::runtime_error("the letters need more than one page: drop some from LETTERS");

  LetterPage page{sizes[0].width, sizes[0].height, std::vector<uint8_t>(size_t(sizes[0].width) * size_t(sizes[0].height)), {}};
  for (size_t i = 0; i < glyphs.size(); i++) {
    const GlyphPicture& picture = glyphs[i].picture;
    const PackItem& place = places[i];
    page.entries.push_back({uint16_t(glyphs[i].number), uint16_t(place.x), uint16_t(place.y), uint16_t(picture.width),
                            uint16_t(picture.height), int16_t(picture.left), int16_t(picture.bottom)});
    for (int y = 0; y < picture.height; y++)
      std::memcpy(&page.pixels[size_t(place.y + y) * size_t(page.width) + size_t(place.x)],
                  &picture.pixels[size_t(y) * size_t(picture.width)], size_t(picture.width));
  }
  return page;
}

// ---- The list of fonts

template <size_t SIZE>
void CopyText(char (&to)[SIZE], const std::string& text) {
  if (text.size() >= SIZE) throw std::runtime_error("the index of fonts has no room for the name " + text);
  text.copy(to, text.size());
}

// `glyphs` stand one font after the other, as FindGlyphs gives them.
std::vector<FontEntry> MakeFontEntries(const std::vector<Glyph>& glyphs) {
  std::vector<FontEntry> entries;
  for (size_t font = 0; font < std::size(FONTS); font++) {
    const auto own = std::ranges::equal_range(glyphs, font, {}, &Glyph::font);
    FontEntry entry{};
    CopyText(entry.name, FONTS[font].name);
    CopyText(entry.file, fs::path(FONTS[font].file).filename());
    entry.weight = FONTS[font].weight;
    entry.glyphCount = uint32_t(own.size());
    if (!own.empty()) entry.firstGlyph = uint32_t(own.begin() - glyphs.begin());
    entries.push_back(entry);
  }
  return entries;
}

// Differs whenever the letters have to be drawn anew.
uint64_t SignatureOfFonts() {
  uint64_t signature = HashValue(DRAWING_VERSION, HashValue(GLYPH_SIZE, HashValue(GLYPH_REACH, HashValue(LETTERS, Hash("")))));
  for (const Font& font : FONTS) {
    if (!fs::exists(font.Path())) throw std::runtime_error("a font is missing: " + font.Path() + " (run buildtools/fonts)");
    signature = Hash(ReadFile(font.Path()), HashValue(font.weight, Hash(font.name, Hash(font.file, signature))));
  }
  return signature;
}
}  // namespace

void CompileFonts(const fs::path& output, const fs::path& cache) {
  const std::string signature = std::to_string(SignatureOfFonts());
  const bool isCurrent = fs::exists(output / "index") && ReadFile(cache / "made") == signature;
  if (isCurrent) return;
  fs::create_directories(output);
  fs::create_directories(cache);

  std::vector<Glyph> glyphs = FindGlyphs();
  DrawAll(glyphs);
  const LetterPage page = MakePage(glyphs);
  const std::vector<FontEntry> fonts = MakeFontEntries(glyphs);
  for (const Font& font : FONTS)
    fs::copy_file(font.Path(), output / fs::path(font.file).filename(), fs::copy_options::overwrite_existing);

  FontsHeader header;
  header.fontCount = uint32_t(fonts.size());
  header.glyphCount = uint32_t(page.entries.size());
  header.pageWidth = uint16_t(page.width);
  header.pageHeight = uint16_t(page.height);
  WriteFile(output / "glyphs", {AsBytes(page.pixels)});
  WriteFile(output / "index", {{reinterpret_cast<const char*>(&header), sizeof header}, AsBytes(fonts), AsBytes(page.entries)});
  WriteFile(cache / "made", {signature});
  std::printf("art: %zu letters on a page of %d x %d\n", glyphs.size(), page.width, page.height);
}
