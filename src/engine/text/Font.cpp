#include "engine/text/Font.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/pictures/AtlasFormat.h"
#include "engine/text/DistanceTexture.h"
#include "engine/text/FontFace.h"

// The fonts that the build has prepared.
struct FontList {
  std::unordered_map<std::string, Res<Font>> fonts;
  std::vector<std::unique_ptr<FontFace>> faces;
  std::vector<FontFace*> standIns;  // They are asked in this order for letters that a font lacks.
  std::shared_ptr<DistanceTexture> usualLetters;

  // It is read when a text first needs it, and never deleted: GlyphWorker may still draw a letter when the game ends.
  static const FontList& Get() {
    static const auto* list = new FontList(Resources::Folder() + "Fonts");
    return *list;
  }

 private:
  explicit FontList(const std::string& folder) {
    const std::string file = Files::Read(folder + "/index").value_or("");
    auto* header = HeaderOf<FontsHeader>(file);
    if (!header) {
      Log::Error("No letters: " + folder + "/index is missing or of another version");
      return;
    }
    usualLetters = std::make_shared<DistanceTexture>(folder + "/glyphs", header->pageWidth, header->pageHeight);
    for (const FontEntry& entry : header->Fonts()) {
      FontFace* face = faces.emplace_back(std::make_unique<FontFace>(folder + "/" + entry.file, entry.weight)).get();
      face->pictures.reserve(entry.glyphCount);
      for (const GlyphEntry& glyph : header->GlyphsOf(entry))
        face->pictures[glyph.glyph] = GlyphOnPage::Make(*usualLetters, {glyph.x, glyph.y}, {glyph.width, glyph.height},
                                                        {glyph.left, glyph.bottom});
      const bool isStandIn = entry.name[0] == '\0';
      if (isStandIn) standIns.push_back(face);
      else AddFont(entry.name, face);
    }
  }

  void AddFont(const char* name, FontFace* face) {
    auto font = std::make_shared<Font>();
    font->name = name;
    font->face = face;
    font->capHeight = face->CapHeight();
    fonts[name] = font;
  }
};

static Resources::Loader<Font> fontLoader([](const std::string& name) { return Font::Find(name); });

Res<Font> Font::Find(std::string_view name) {
  const FontList& list = FontList::Get();
  auto found = list.fonts.find(std::string(name));
  return found == list.fonts.end() ? nullptr : found->second;
}

std::vector<char32_t> Font::Characters() const { return face->Characters(); }

// ---- Shaping

static FontFace* FaceFor(char32_t letter, FontFace* preferred) {
  if (preferred->Has(letter)) return preferred;
  for (FontFace* other : FontList::Get().standIns)
    if (other->Has(letter)) return other;
  return preferred;
}

// Signs above a letter, blanks, and what joins or varies pictures of people and the like: they keep the font of what stands
// before.
static bool StaysWithFormer(char32_t letter) {
  constexpr char32_t JOINER = 0x200d;
  const bool isMark = letter >= 0x300 && letter < 0x370;
  const bool isVariation = letter >= 0xfe00 && letter < 0xfe10;
  return letter == ' ' || letter == JOINER || isMark || isVariation;
}

// How far `used` goes, from `at` on.
static size_t EndOfFace(std::string_view text, size_t at, size_t end, FontFace* used, FontFace* preferred) {
  while (at < end) {
    size_t next = at;
    const char32_t letter = Text::Next(text, next);
    if (!StaysWithFormer(letter) && FaceFor(letter, preferred) != used) break;
    at = next;
  }
  return at;
}

void Font::Shape(std::string_view text, size_t start, size_t end, bool isFromRight, std::vector<ShapedGlyph>& to) const {
  for (size_t at = start; at < end;) {
    size_t afterFirst = at;
    FontFace* used = FaceFor(Text::Next(text, afterFirst), face);
    const size_t next = EndOfFace(text, afterFirst, end, used, face);
    used->Shape(text, at, next, isFromRight, to);
    at = next;
  }
}
