#include "engine/render/Font.h"

#include <hb-ot.h>
#include <hb.h>

#include <cstring>
#include <span>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/FontFace.h"
#include "engine/render/GlyphWorker.h"
#include "engine/render/Texture.h"

namespace {
std::vector<std::unique_ptr<FontFace>> faces;
std::vector<FontFace*> standIns;  // They are asked in this order for letters that a font lacks.
std::unordered_map<std::string, Res<Font>> fonts;
int revision = 0;
Resources::Loader<Font> fontLoader([](const std::string& name) { return Font::Find(name); });

// ---- Pictures of letters

// `place` is in pixels of the texture; `left` and `bottom` are those of the picture's corner, from the letter's origin.
GlyphOnPage GlyphAt(const Texture* texture, Int2 place, Int2 size, int left, int bottom) {
  constexpr float UNIT = 1.0f / GLYPH_SIZE;
  const Vec2 texel = texture->TexelSize();
  return {texture,
          {float(place.x) * texel.x, float(place.y) * texel.y, float(size.x) * texel.x, float(size.y) * texel.y},
          {float(left) * UNIT, float(bottom) * UNIT, float(size.x) * UNIT, float(size.y) * UNIT}};
}

// Holds the letters that the build has not made: row after row, and page after page.
class RarePages {
 public:
  GlyphOnPage Add(const GlyphPicture& picture) {
    if (picture.pixels.empty()) return {};
    const bool isRowFull = next.x + picture.width > SIDE;
    if (isRowFull) {
      next = {0, next.y + rowHeight + GAP};
      rowHeight = 0;
    }
    if (pages.empty() || next.y + picture.height > SIDE) {
      pages.push_back(Texture::Distances(SIDE, SIDE));
      next = {0, 0};
      rowHeight = 0;
    }
    const Int2 place = next, size = {picture.width, picture.height};
    pages.back()->SetPart(place, size, picture.pixels.data());
    next.x += size.x + GAP;
    rowHeight = std::max(rowHeight, size.y);
    return GlyphAt(pages.back().Get(), place, size, picture.left, picture.bottom);
  }

 private:
  // Like all pages it is no power of two: drivers would draw from that in a way of its own, which WarmUp.cpp would have to
  // prepare.
  static constexpr int SIDE = 1016;
  static constexpr int GAP = 1;  // pixels between two letters
  std::vector<Res<Texture>> pages;
  Int2 next;  // where the next letter goes
  int rowHeight = 0;  // of the row that is being filled
};

GlyphWorker worker([](FontFace* face, uint32_t glyph, const GlyphPicture& picture) {
  static RarePages pages;
  face->glyphs[glyph] = pages.Add(picture);
  revision++;
});

// ---- Shaping

FontFace* FaceFor(char32_t letter, FontFace* preferred) {
  if (preferred->Has(letter)) return preferred;
  for (FontFace* other : standIns)
    if (other->Has(letter)) return other;
  return preferred;
}

// Signs above a letter, blanks, and what joins or varies pictures of people and the like: they keep the font of what stands
// before.
bool StaysWithFormer(char32_t letter) {
  constexpr char32_t JOINER = 0x200d;
  const bool isMark = letter >= 0x300 && letter < 0x370;
  const bool isVariation = letter >= 0xfe00 && letter < 0xfe10;
  return letter == ' ' || letter == JOINER || isMark || isVariation;
}

// How far `used` goes, from `at` on.
size_t EndOfFace(std::string_view text, size_t at, size_t end, FontFace* used, FontFace* preferred) {
  while (at < end) {
    size_t next = at;
    const char32_t letter = Text::Next(text, next);
    if (!StaysWithFormer(letter) && FaceFor(letter, preferred) != used) break;
    at = next;
  }
  return at;
}

ShapedGlyph ToGlyph(const hb_glyph_info_t& info, const hb_glyph_position_t& position, std::string_view text, FontFace* face) {
  constexpr float UNIT = 1.0f / FontFace::SCALE;
  ShapedGlyph glyph{face, info.codepoint, info.cluster, 0, {float(position.x_offset) * UNIT, float(position.y_offset) * UNIT}};
  if (position.x_advance) glyph.advance = float(position.x_advance) * UNIT + face->weight;  // Heavier letters are wider.

  // An apostrophe would stick to its heavier neighbours, and "You're" read "Youre".
  size_t at = info.cluster;
  const char32_t letter = Text::Next(text, at);
  const bool isApostrophe = letter == '\'' || letter == 0x2019;
  if (isApostrophe) {
    glyph.offset.x += face->weight;
    glyph.advance += 2 * face->weight;
  }
  return glyph;
}

void ShapeWithFace(std::string_view text, size_t start, size_t end, bool isFromRight, FontFace* face,
                   std::vector<ShapedGlyph>& to) {
  // "ff" stays two letters, which have pictures of their own and may be spaced.
  constexpr hb_feature_t NO_JOINED_LETTERS = {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(start), int(end - start));
  hb_buffer_set_direction(buffer, isFromRight ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(face->Use(), buffer, &NO_JOINED_LETTERS, 1);

  unsigned count;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, nullptr);
  for (unsigned i = 0; i < count; i++) {
    const unsigned read = isFromRight ? count - 1 - i : i;  // HarfBuzz lists them from the left to the right.
    to.push_back(ToGlyph(infos[read], positions[read], text, face));
  }
}
}  // namespace

// ---- FontFace

hb_font_t* FontFace::Use() {
  if (font) return font;
  hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
  hb_face_t* face = hb_face_create(blob, 0);
  font = hb_font_create(face);
  hb_font_set_scale(font, SCALE, SCALE);
  hb_face_destroy(face);  // The font keeps both.
  hb_blob_destroy(blob);
  return font;
}

bool FontFace::Has(char32_t letter) {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(Use(), letter, &glyph);
}

// ---- Font

bool Font::Open(const std::string& folder) {
  const std::string bytes = Files::Read(folder + "/index").value_or("");
  FontsHeader header;
  if (bytes.size() >= sizeof header) std::memcpy(&header, bytes.data(), sizeof header);
  const size_t expected = sizeof header + header.fontCount * sizeof(FontEntry) + header.glyphCount * sizeof(GlyphEntry);
  if (header.magic != FontsHeader::MAGIC || header.fontCount == 0 || bytes.size() != expected) {
    Log::Error("No letters: " + folder + "/index is missing or of another version");
    return false;
  }
  auto* entries = reinterpret_cast<const FontEntry*>(bytes.data() + sizeof header);
  auto* glyphs = reinterpret_cast<const GlyphEntry*>(entries + header.fontCount);
  static Res<Texture> page;
  page = Texture::DistancesFromFile(folder + "/glyphs", header.pageWidth, header.pageHeight);

  standIns.clear();
  for (const FontEntry& entry : std::span(entries, header.fontCount)) {
    FontFace* face = faces.emplace_back(std::make_unique<FontFace>()).get();
    face->file = folder + "/" + entry.file;
    face->weight = entry.weight;
    face->glyphs.reserve(entry.glyphCount);
    for (const GlyphEntry& glyph : std::span(glyphs + entry.firstGlyph, entry.glyphCount))
      face->glyphs[glyph.glyph] = GlyphAt(page.Get(), {glyph.x, glyph.y}, {glyph.width, glyph.height}, glyph.left, glyph.bottom);

    const bool isStandIn = entry.name[0] == '\0';
    if (isStandIn) {
      standIns.push_back(face);
      continue;
    }
    Res<Font>& font = fonts[entry.name];
    if (!font) font = std::make_shared<Font>();
    font->name = entry.name;
    font->face = face;
    hb_position_t height = 0;
    const bool isHeightKnown = hb_ot_metrics_get_position(face->Use(), HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0;
    if (isHeightKnown) font->capHeight = float(height) / FontFace::SCALE;
  }
  return true;
}

Res<Font> Font::Find(std::string_view name) {
  static const bool isOpen = Font::Open(Resources::Folder() + "Fonts");
  auto found = fonts.find(std::string(name));
  return !isOpen || found == fonts.end() ? nullptr : found->second;
}

void Font::Shape(std::string_view text, size_t start, size_t end, bool isFromRight, std::vector<ShapedGlyph>& to) const {
  for (size_t at = start; at < end;) {
    size_t afterFirst = at;
    FontFace* used = FaceFor(Text::Next(text, afterFirst), face);
    const size_t next = EndOfFace(text, afterFirst, end, used, face);
    ShapeWithFace(text, at, next, isFromRight, used, to);
    at = next;
  }
}

GlyphOnPage Font::OnPage(const ShapedGlyph& glyph) {
  auto [place, isNew] = glyph.face->glyphs.try_emplace(glyph.number);
  if (isNew) worker.Draw(glyph.face, glyph.number);
  return place->second;
}

int Font::Revision() { return revision; }

void Font::Finish() {
  worker.Finish();
  MainThread::Run();
}

std::vector<char32_t> Font::Characters() const {
  hb_set_t* found = hb_set_create();
  hb_face_collect_unicodes(hb_font_get_face(face->Use()), found);
  std::vector<char32_t> characters;
  for (hb_codepoint_t at = HB_SET_VALUE_INVALID; hb_set_next(found, &at);) characters.push_back(at);
  hb_set_destroy(found);
  return characters;
}
