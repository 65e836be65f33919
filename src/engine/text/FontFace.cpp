// FontFace.cpp: HarfBuzz reads the file, and finds out which letters a text needs and how they follow each other.
#include "engine/text/FontFace.h"

#include <hb-ot.h>

#include "engine/core/Text.h"

static constexpr int FONT_SIZE = 1 << 16;  // in the units in which HarfBuzz measures here

hb_font_t* FontFace::Use() {
  if (font) return font;
  hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
  hb_face_t* face = hb_face_create(blob, 0);
  font = hb_font_create(face);
  hb_font_set_scale(font, FONT_SIZE, FONT_SIZE);
  hb_face_destroy(face);  // The font keeps both.
  hb_blob_destroy(blob);
  return font;
}

bool FontFace::Has(char32_t letter) {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(Use(), letter, &glyph);
}

std::vector<char32_t> FontFace::Characters() {
  hb_set_t* found = hb_set_create();
  hb_face_collect_unicodes(hb_font_get_face(Use()), found);
  std::vector<char32_t> characters;
  for (hb_codepoint_t at = HB_SET_VALUE_INVALID; hb_set_next(found, &at);) characters.push_back(at);
  hb_set_destroy(found);
  return characters;
}

float FontFace::CapHeight() {
  constexpr float USUAL = 0.7f;
  hb_position_t height = 0;
  const bool isKnown = hb_ot_metrics_get_position(Use(), HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0;
  return isKnown ? float(height) / FONT_SIZE : USUAL;
}

ShapedGlyph FontFace::ToGlyph(const hb_glyph_info_t& info, const hb_glyph_position_t& position, std::string_view text) {
  constexpr float UNIT = 1.0f / FONT_SIZE;
  ShapedGlyph glyph{this, info.codepoint, info.cluster, 0, {float(position.x_offset) * UNIT, float(position.y_offset) * UNIT}};
  if (position.x_advance) glyph.advance = float(position.x_advance) * UNIT + weight;  // Heavier letters are wider.

  // An apostrophe would stick to its heavier neighbours, and "You're" read "Youre".
  size_t at = info.cluster;
  const char32_t letter = Text::Next(text, at);
  const bool isApostrophe = letter == '\'' || letter == 0x2019;
  if (isApostrophe) {
    glyph.offset.x += weight;
    glyph.advance += 2 * weight;
  }
  return glyph;
}

void FontFace::Shape(std::string_view text, size_t start, size_t end, bool isFromRight, std::vector<ShapedGlyph>& to) {
  // "ff" stays two letters, which have pictures of their own and may be spaced.
  constexpr hb_feature_t NO_JOINED_LETTERS = {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(start), int(end - start));
  hb_buffer_set_direction(buffer, isFromRight ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer);
  hb_shape(Use(), buffer, &NO_JOINED_LETTERS, 1);

  unsigned count;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, nullptr);
  for (unsigned i = 0; i < count; i++) {
    const unsigned read = isFromRight ? count - 1 - i : i;  // HarfBuzz lists them from the left to the right.
    to.push_back(ToGlyph(infos[read], positions[read], text));
  }
}
