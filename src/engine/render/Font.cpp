#include "engine/render/Font.h"

#include <hb-ot.h>
#include <hb.h>

#include <condition_variable>
#include <cstring>
#include <deque>
#include <fstream>
#include <iterator>
#include <mutex>
#include <thread>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/GlyphMaker.h"
#include "engine/render/Texture.h"

struct FontFace {
  std::string file;
  float weight = 0;
  hb_font_t* font = nullptr;
  std::unordered_map<uint32_t, GlyphOnPage> glyphs;

  // Reads the file at its first use: most games never need the large ones.
  hb_font_t* Use() {
    if (font) return font;
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    hb_face_t* face = hb_face_create(blob, 0);
    font = hb_font_create(face);
    hb_font_set_scale(font, SCALE, SCALE);
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return font;
  }
  bool Has(char32_t letter) {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(Use(), letter, &glyph);
  }
  static constexpr int SCALE = 1 << 16;
};

namespace {
std::vector<std::unique_ptr<FontFace>> faces;
std::vector<FontFace*> standIns;
std::unordered_map<std::string, Res<Font>> fonts;
int revision = 0;

GlyphOnPage Place(const Texture* texture, int x, int y, int width, int height, int left, int bottom) {
  constexpr float UNIT = 1.0f / GLYPH_SIZE;
  Vec2 texel = texture->TexelSize();
  return {texture,
          {float(x) * texel.x, float(y) * texel.y, float(width) * texel.x, float(height) * texel.y},
          {float(left) * UNIT, float(bottom) * UNIT, float(width) * UNIT, float(height) * UNIT}};
}

// ---- Letters that the build has not made

// Rows of letters on pages that grow in number.
class RarePages {
 public:
  GlyphOnPage Add(const GlyphPicture& picture) {
    if (picture.pixels.empty()) return {};
    if (x + picture.width > SIDE) {
      x = 0;
      y += rowHeight + 1;
      rowHeight = 0;
    }
    if (pages.empty() || y + picture.height > SIDE) {
      pages.push_back(Texture::Distances(SIDE, SIDE));
      x = y = rowHeight = 0;
    }
    pages.back()->SetPart({x, y}, {picture.width, picture.height}, picture.pixels.data());
    GlyphOnPage placed = Place(pages.back().Get(), x, y, picture.width, picture.height, picture.left, picture.bottom);
    x += picture.width + 1;
    rowHeight = std::max(rowHeight, picture.height);
    return placed;
  }

 private:
  static constexpr int SIDE =
      1016;  // no power of two, as all pages: that would be a kind of drawing of its own, see KINDS in Batch.cpp
  std::vector<Res<Texture>> pages;
  int x = 0, y = 0, rowHeight = 0;
};

class Worker {
 public:
  void Ask(FontFace* face, uint32_t glyph) {
    std::lock_guard lock(mutex);
    queue.push_back({face, glyph});
    open++;
    if (!thread.joinable()) thread = std::jthread([this](std::stop_token stop) { Run(stop); });
    wake.notify_one();
  }
  void Finish() {
    std::unique_lock lock(mutex);
    done.wait(lock, [this] { return open == 0; });
  }
  ~Worker() {
    thread.request_stop();
    wake.notify_all();
  }

 private:
  struct Job {
    FontFace* face;
    uint32_t glyph;
  };

  void Run(std::stop_token stop) {
    std::unordered_map<FontFace*, std::unique_ptr<GlyphMaker>> makers;
    std::unique_lock lock(mutex);
    while (wake.wait(lock, stop, [this] { return !queue.empty(); }) && !stop.stop_requested()) {  // what still waits is dropped
      Job job = queue.front();
      queue.pop_front();
      lock.unlock();
      GlyphPicture picture;
      try {
        auto& maker = makers[job.face];
        if (!maker) maker = std::make_unique<GlyphMaker>(job.face->file, job.face->weight);
        picture = maker->Make(job.glyph);
      } catch (const std::exception& error) {
        Log::Error(error.what());
      }
      MainThread::Post([job, picture = std::move(picture)] {
        static RarePages pages;
        job.face->glyphs[job.glyph] = pages.Add(picture);
        revision++;
      });
      lock.lock();
      if (--open == 0) done.notify_all();
    }
  }

  std::mutex mutex;
  std::condition_variable_any wake, done;
  std::deque<Job> queue;
  int open = 0;
  std::jthread thread;
};
Worker worker;

Resources::Loader<Font> loader([](const std::string& name) { return Font::Find(name); });
}  // namespace

bool Font::Open(const std::string& folder) {
  std::ifstream in(folder + "/index", std::ios::binary);
  std::string bytes{std::istreambuf_iterator<char>(in), {}};
  FontsHeader header;
  if (bytes.size() >= sizeof header) std::memcpy(&header, bytes.data(), sizeof header);
  if (header.magic != FontsHeader::MAGIC || header.fontCount == 0 ||
      bytes.size() != sizeof header + header.fontCount * sizeof(FontEntry) + header.glyphCount * sizeof(GlyphEntry)) {
    Log::Error("No letters: " + folder + "/index is missing or of another version");
    return false;
  }
  auto* entries = reinterpret_cast<const FontEntry*>(bytes.data() + sizeof header);
  auto* glyphs = reinterpret_cast<const GlyphEntry*>(entries + header.fontCount);
  static Res<Texture> page;
  page = Texture::DistancePage(folder + "/glyphs", header.pageWidth, header.pageHeight);
  standIns.clear();
  for (uint32_t i = 0; i < header.fontCount; i++) {
    const FontEntry& entry = entries[i];
    FontFace* face = faces.emplace_back(std::make_unique<FontFace>()).get();
    face->file = folder + "/" + entry.file;
    face->weight = entry.weight;
    face->glyphs.reserve(entry.glyphCount);
    for (const GlyphEntry* g = glyphs + entry.firstGlyph; g < glyphs + entry.firstGlyph + entry.glyphCount; g++)
      face->glyphs[g->glyph] = Place(page.Get(), g->x, g->y, g->width, g->height, g->left, g->bottom);
    if (!*entry.name) {
      standIns.push_back(face);
      continue;
    }
    Res<Font>& font = fonts[entry.name];
    if (!font) font = std::make_shared<Font>();
    font->name = entry.name;
    font->face = face;
    hb_position_t height = 0;
    if (hb_ot_metrics_get_position(face->Use(), HB_OT_METRICS_TAG_CAP_HEIGHT, &height) && height > 0)
      font->capHeight = float(height) / FontFace::SCALE;
  }
  return true;
}

Res<Font> Font::Find(std::string_view name) {
  static const bool opened = !fonts.empty() || Font::Open(Resources::Folder() + "Fonts");
  auto found = fonts.find(std::string(name));
  return !opened || found == fonts.end() ? nullptr : found->second;
}

void Font::Shape(std::string_view text, size_t start, size_t end, bool fromRight, std::vector<ShapedGlyph>& to) const {
  static hb_buffer_t* buffer = hb_buffer_create();
  auto faceFor = [this](char32_t letter) {
    if (face->Has(letter)) return face;
    for (FontFace* other : standIns)
      if (other->Has(letter)) return other;
    return face;
  };
  for (size_t at = start; at < end;) {
    // As far as one face goes. Marks and joiners stay with the letter before them.
    size_t next = at;
    FontFace* used = faceFor(Text::Next(text, next));
    while (next < end) {
      size_t after = next;
      char32_t letter = Text::Next(text, after);
      bool stays = letter == ' ' || (letter >= 0x300 && letter < 0x370) || letter == 0x200d ||
                   (letter >= 0xfe00 && letter < 0xfe10);
      if (!stays && faceFor(letter) != used) break;
      next = after;
    }
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf8(buffer, text.data(), int(text.size()), unsigned(at), int(next - at));
    hb_buffer_set_direction(buffer, fromRight ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    // "ff" stays two letters, which are on the page and may be spaced.
    constexpr hb_feature_t APART = {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
    hb_shape(used->Use(), buffer, &APART, 1);
    unsigned count;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    constexpr float UNIT = 1.0f / FontFace::SCALE;
    for (unsigned k = 0; k < count; k++) {
      unsigned i = fromRight ? count - 1 - k : k;  // they come from the left to the right
      // A heavier letter is wider on both sides.
      float advance = places[i].x_advance ? float(places[i].x_advance) * UNIT + used->weight : 0;
      Vec2 offset(float(places[i].x_offset) * UNIT, float(places[i].y_offset) * UNIT);
      // An apostrophe would stick to its heavier neighbours, and "You're" read "Youre".
      size_t letterAt = infos[i].cluster;
      if (char32_t letter = Text::Next(text, letterAt); letter == '\'' || letter == 0x2019) {
        offset.x += used->weight;
        advance += 2 * used->weight;
      }
      to.push_back({used, infos[i].codepoint, infos[i].cluster, advance, offset});
    }
    at = next;
  }
}

GlyphOnPage Font::OnPage(const ShapedGlyph& glyph) {
  auto [place, isNew] = glyph.face->glyphs.try_emplace(glyph.number);
  if (isNew) worker.Ask(glyph.face, glyph.number);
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
