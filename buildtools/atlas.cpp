// atlas.cpp: the art compiler. It draws all SVG files in assets/Art, and packs the pictures on large pages, the atlas, from which
// the game draws them. It also prepares the fonts.
//
//   atlas ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER [DRAWN_FOLDER]
//   atlas --downloads ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER FILES_FOLDER     what the server gives out; see downloads.cpp
//
// A picture is named by its path without extension ("UI/Panel"); those of one folder share pages. Attributes of the
// <svg> element, all measured in the drawing's own pixels:
//   data-border="left,bottom,right,top"   nine-slice
//   data-pivot="x,y"                      0 to 1, default the centre
//   data-ppu="100"                        pixels per unit of the world
//   data-scale="1"                        pixels drawn per pixel of the drawing
//   data-own="1"                          a texture of its own, which may repeat
//   data-pages="Icons"                    lies on the pages of this folder, since the game shows it together with its pictures
// Drawn pictures are cached by their content, in a folder that several checkouts may share; only pages that change are
// written. A drawing that can't be drawn fails the build; a running game shows a pink square in its place.
#include <lz4hc.h>

#include <cmath>
#include <cstdio>
#include <cstring>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>

#include "Drawing.h"
#include "Files.h"
#include "Pack.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/Halve.h"

namespace {
constexpr int LARGEST = 2040;  // The longest side of a page, which all phones support.
// The edge of each picture is repeated for this many pixels around it, and pictures start at multiples of this number. So a
// picture that is drawn at a quarter of its size still shows nothing of its neighbors.
constexpr int GUTTER = 4;
constexpr uint64_t DRAWING_VERSION = 1;  // Increase this when the same file gives another picture.

struct Picture {
  fs::path file;
  std::string name, pages;
  uint64_t key = 0;  // A hash of everything that decides how it looks.
  float border[4] = {}, pivot[2] = {0.5f, 0.5f};
  float pixelsPerUnit = 100, scale = 1;
  bool own = false;

  // The size of the drawing, and the part of it that is left without its transparent margin. The cache keeps this with the
  // pixels.
  struct Size {
    int32_t width, height, fullWidth, fullHeight, left, bottom;
  } size{};
};

void Complain(const Picture& picture, const std::string& message) {
  std::fprintf(stderr, "%s: %s\n", picture.file.c_str(), message.c_str());
}

void ReadNumbers(const pugi::xml_node& root, const char* attribute, float* values, int count) {
  std::string text = root.attribute(attribute).as_string();
  if (text.empty()) return;
  std::replace(text.begin(), text.end(), ',', ' ');
  std::istringstream in(text);
  in.imbue(std::locale::classic());
  for (int i = 0; i < count; i++)
    if (!(in >> values[i])) throw std::runtime_error(std::string(attribute) + " needs " + std::to_string(count) + " numbers");
}

void ReadAttributes(Picture& picture, const std::string& text) {
  picture.pages = picture.name.substr(0, picture.name.rfind('/'));
  pugi::xml_document document;
  pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
  if (!result) throw std::runtime_error(result.description());
  pugi::xml_node root = document.document_element();
  ReadNumbers(root, "data-border", picture.border, 4);
  ReadNumbers(root, "data-pivot", picture.pivot, 2);
  ReadNumbers(root, "data-ppu", &picture.pixelsPerUnit, 1);
  ReadNumbers(root, "data-scale", &picture.scale, 1);
  if (picture.scale <= 0 || picture.pixelsPerUnit <= 0) throw std::runtime_error("data-scale and data-ppu must be above 0");
  picture.own = root.attribute("data-own").as_bool();
  if (pugi::xml_attribute pages = root.attribute("data-pages")) picture.pages = pages.value();
}

// Takes the place of a picture that can't be drawn. It is pink and white, so that nobody can overlook it.
Pixels Placeholder() {
  Pixels pixels(64, 64);
  for (int y = 0; y < 64; y++)
    for (int x = 0; x < 64; x++) {
      const uint8_t pink[] = {255, 0, 200, 255}, white[] = {255, 255, 255, 255};
      std::memcpy(pixels.At(x, y), (x / 16 + y / 16) % 2 ? pink : white, 4);
    }
  return pixels;
}

// Cuts off the transparent margin. One pixel of it stays, so that the picture's edge is smooth when it is enlarged.
Pixels Trim(const Pixels& full, Picture::Size& size) {
  int left = full.width, right = 0, bottom = full.height, top = 0;
  for (int y = 0; y < full.height; y++)
    for (int x = 0; x < full.width; x++)
      if (full.At(x, y)[3]) {
        left = std::min(left, x);
        right = std::max(right, x + 1);
        bottom = std::min(bottom, y);
        top = std::max(top, y + 1);
      }
  if (right == 0) left = bottom = 0, right = top = 1;  // empty
  left = std::max(0, left - 1);
  bottom = std::max(0, bottom - 1);
  right = std::min(full.width, right + 1);
  top = std::min(full.height, top + 1);
  Pixels cut(right - left, top - bottom);
  for (int y = 0; y < cut.height; y++) std::memcpy(cut.At(0, y), full.At(left, bottom + y), size_t(cut.width) * 4);
  size.left = left;
  size.bottom = bottom;
  return cut;
}

class Compiler {
 public:
  Compiler(fs::path art, fs::path output, fs::path notes, fs::path cache) : art(art), output(output), notes(notes), cache(cache) {
    for (const fs::path& folder : {output, notes, cache}) fs::create_directories(folder);
  }

  void Run() {
    FindPictures();
    OnAllCores(pictures.size(), [&](size_t i) { Prepare(pictures[i]); });
    Layout();
    OnAllCores(pages.size(), [&](size_t i) { WritePage(pages[i]); });
    WriteIndex();
    DropOld();
    if (drawn || written)
      std::printf("art: %zu pictures, %d drawn anew, %d of %zu pages written\n", pictures.size(), int(drawn), int(written),
                  pages.size());
    if (broken) throw std::runtime_error(std::to_string(broken) + " of the drawings can't be used: see above");
  }

 private:
  struct Placed {
    const Picture* picture;
    int x, y;
  };
  struct Page {
    std::string file;
    int width, height;
    bool own;
    std::vector<Placed> pictures;
    uint64_t signature = 0;
  };

  void FindPictures() {
    if (!fs::exists(art)) return;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(art)) {
      if (entry.path().extension() != ".svg") continue;
      Picture picture;
      picture.file = entry.path();
      picture.name = entry.path().lexically_relative(art).replace_extension().generic_string();
      pictures.push_back(picture);
    }
    std::sort(pictures.begin(), pictures.end(), [](const Picture& a, const Picture& b) { return a.name < b.name; });
  }

  fs::path CacheFile(uint64_t key) const {
    char name[17];
    std::snprintf(name, sizeof name, "%016llx", static_cast<unsigned long long>(key));
    return cache / name;
  }

  // Draws the picture unless the cache has it.
  void Prepare(Picture& picture) {
    std::string text = ReadFile(picture.file);
    picture.key = HashValue(DRAWING_VERSION, Hash(text));
    bool whole = true;
    try {
      ReadAttributes(picture, text);
      whole = picture.own || picture.border[0] || picture.border[1] || picture.border[2] || picture.border[3];
      std::ifstream in(CacheFile(picture.key), std::ios::binary);
      if (in.read(reinterpret_cast<char*>(&picture.size), sizeof picture.size)) {
        fs::last_write_time(CacheFile(picture.key), fs::file_time_type::clock::now());
        return;
      }
      Keep(picture, Draw(text, picture.scale, picture.own ? LARGEST : LARGEST - 2 * GUTTER), whole);
      drawn++;
    } catch (const std::exception& error) {
      Complain(picture, error.what());
      broken++;
      picture.key = Hash("placeholder");
      picture.own = false;
      std::fill(picture.border, picture.border + 4, 0.0f);
      Keep(picture, Placeholder(), true);
    }
  }

  void Keep(Picture& picture, const Pixels& full, bool whole) {
    picture.size = {full.width, full.height, full.width, full.height, 0, 0};
    Pixels pixels = whole ? full : Trim(full, picture.size);
    picture.size.width = pixels.width;
    picture.size.height = pixels.height;
    std::string_view head(reinterpret_cast<const char*>(&picture.size), sizeof picture.size);
    WriteFile(CacheFile(picture.key), {head, AsBytes(pixels.data)});
  }

  void Layout() {
    std::map<std::string, std::vector<const Picture*>> groups;
    for (const Picture& picture : pictures) {
      std::string file = picture.own ? picture.name : picture.pages;
      std::replace(file.begin(), file.end(), '/', '.');
      if (!picture.own) {
        groups[file].push_back(&picture);
        continue;
      }
      pages.push_back({file, picture.size.width, picture.size.height, true, {{&picture, 0, 0}}});
    }
    for (auto& [group, members] : groups) {
      std::vector<PackItem> items;
      auto cell = [](int size) { return (size + 2 * GUTTER + GUTTER - 1) / GUTTER * GUTTER; };
      for (const Picture* picture : members) items.push_back({cell(picture->size.width), cell(picture->size.height)});
      size_t first = pages.size();
      for (PageSize size : Pack(items, LARGEST))
        pages.push_back({group + "_" + std::to_string(pages.size() - first), size.width, size.height, false, {}});
      for (size_t i = 0; i < items.size(); i++)
        pages[first + size_t(items[i].page)].pictures.push_back({members[i], items[i].x + GUTTER, items[i].y + GUTTER});
    }
  }

  void WritePage(Page& page) {
    uint64_t signature = HashValue(page.width, HashValue(page.height, Hash("6")));
    for (const Placed& placed : page.pictures)
      signature = HashValue(placed.picture->key, HashValue(placed.x, HashValue(placed.y, signature)));
    page.signature = signature;
    fs::path file = output / page.file, note = notes / (page.file + ".page");
    std::string made = std::to_string(signature);
    if (fs::exists(file) && ReadFile(note) == made) return;

    Pixels pixels(page.width, page.height);
    for (const Placed& placed : page.pictures) Stamp(pixels, placed, page.own ? 0 : GUTTER);
    Bytes all = pixels.data, last = pixels.data;
    int width = page.width, height = page.height;
    for (int size = 1; size < MipCount(page.width, page.height); size++) {
      last = Halve(last.data(), width, height);
      width = std::max(1, width / 2);
      height = std::max(1, height / 2);
      all.insert(all.begin(), last.begin(), last.end());
    }
    std::vector<char> packed(size_t(LZ4_compressBound(int(all.size()))));
    int size = LZ4_compress_HC(reinterpret_cast<const char*>(all.data()), packed.data(), int(all.size()), int(packed.size()),
                               LZ4HC_CLEVEL_DEFAULT);
    WriteFile(file, {{packed.data(), size_t(size)}});
    WriteFile(note, {made});
    written++;
  }

  // Copies the picture to its place on the page, and repeats its edge in the gutter around it.
  void Stamp(Pixels& page, const Placed& placed, int gutter) {
    const Picture::Size& size = placed.picture->size;
    Pixels from(size.width, size.height);
    std::ifstream in(CacheFile(placed.picture->key), std::ios::binary);
    in.seekg(sizeof size);
    in.read(reinterpret_cast<char*>(from.data.data()), std::streamsize(from.data.size()));
    int right = gutter ? (size.width + gutter - 1) / gutter * gutter + gutter : size.width;
    int top = gutter ? (size.height + gutter - 1) / gutter * gutter + gutter : size.height;
    for (int y = -gutter; y < top; y++)
      for (int x = -gutter; x < right; x++)
        std::memcpy(page.At(placed.x + x, placed.y + y),
                    from.At(std::clamp(x, 0, size.width - 1), std::clamp(y, 0, size.height - 1)), 4);
  }

  void WriteIndex() {
    std::string texts;
    auto place = [&](const std::string& text) {
      uint32_t at = uint32_t(texts.size());
      texts.append(text).push_back('\0');
      return at;
    };
    std::vector<AtlasPage> pageList;
    std::map<const Picture*, AtlasSprite> sprites;
    for (const Page& page : pages) {
      for (const Placed& placed : page.pictures) {
        const Picture& p = *placed.picture;
        const Picture::Size& s = p.size;
        AtlasSprite sprite{};
        sprite.page = uint16_t(pageList.size());
        sprite.x = uint16_t(placed.x);
        sprite.y = uint16_t(placed.y);
        sprite.width = uint16_t(s.width);
        sprite.height = uint16_t(s.height);
        sprite.fullWidth = uint16_t(s.fullWidth);
        sprite.fullHeight = uint16_t(s.fullHeight);
        sprite.left = int16_t(s.left);
        sprite.bottom = int16_t(s.bottom);
        for (int i = 0; i < 4; i++) sprite.border[i] = p.border[i] * p.scale;
        std::copy(p.pivot, p.pivot + 2, sprite.pivot);
        sprite.pixelsPerUnit = p.pixelsPerUnit * p.scale;
        sprites[&p] = sprite;
      }
      pageList.push_back({place(page.file), uint16_t(page.width), uint16_t(page.height), uint32_t(page.signature), page.own});
    }
    std::vector<AtlasSprite> spriteList;
    for (const Picture& picture : pictures) {
      spriteList.push_back(sprites[&picture]);
      spriteList.back().name = place(picture.name);
    }
    AtlasHeader header;
    header.pageCount = uint32_t(pageList.size());
    header.spriteCount = uint32_t(spriteList.size());
    header.textBytes = uint32_t(texts.size());
    std::string index(reinterpret_cast<const char*>(&header), sizeof header);
    index.append(AsBytes(pageList)).append(AsBytes(spriteList)).append(texts);
    if (ReadFile(output / "index") != index) WriteFile(output / "index", {index});
  }

  // Deletes pages that are no longer used. Other checkouts may still use the drawn pictures in the cache, so these are only
  // deleted after a month without use.
  void DropOld() {
    std::set<fs::path> used = {output / "index"};
    for (const Page& page : pages) used.insert({output / page.file, notes / (page.file + ".page")});
    for (const fs::path& folder : {output, notes})
      for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file() && !used.count(entry.path())) fs::remove(entry.path());
    auto old = fs::file_time_type::clock::now() - std::chrono::hours(24 * 30);
    std::error_code gone;
    for (const fs::directory_entry& entry : fs::directory_iterator(cache))
      if (entry.last_write_time(gone) < old && !gone) fs::remove(entry.path(), gone);
  }

  fs::path art, output, notes, cache;
  std::vector<Picture> pictures;
  std::vector<Page> pages;
  std::atomic<int> drawn = 0, written = 0, broken = 0;
};
}  // namespace

int main(int count, char** arguments) {
  if (count == 6 && std::string(arguments[1]) == "--downloads") {
    try {
      CompileDownloads(arguments[2], arguments[3], arguments[4], arguments[5]);
      return 0;
    } catch (const std::exception& error) {
      std::fprintf(stderr, "atlas: %s\n", error.what());
      return 1;
    }
  }
  if (count != 4 && count != 5) {
    std::fprintf(stderr, "usage: atlas ART_FOLDER OUTPUT_FOLDER CACHE_FOLDER [DRAWN_FOLDER]\n");
    return 2;
  }
  try {
    fs::path output = arguments[2], cache = arguments[3];
    CompileFonts(output / "Fonts", cache / "fonts");
    fs::path drawn = count == 5 ? arguments[4] : cache / "drawn";
    Compiler(arguments[1], output / "Atlas", cache / "pages", drawn).Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "atlas: %s\n", error.what());
    return 1;
  }
}
