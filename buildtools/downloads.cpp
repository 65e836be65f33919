// downloads.cpp: makes the pictures that the game downloads from the server. Each folder of server/art becomes an atlas. Its
// pages go to the server's files, compressed in the ASTC format. A description of what lies where goes to the game's assets:
//
//   files/config_data/GameData/DLC/Atlas/Xmas2023/4f0c….byte    a page, named by what is drawn on it
//   assets/DLC/Xmas2023.json                                   {"Items": [{"key": "Xmas2023/Garland", "page": 0, "rect": …}]}
//   assets/DLC/Atlases.json                                    all atlases with their pages and sizes
//   assets/DLC/CollectionTextures.json                          {"Items": [{"name": "Cabin", "sum": "4f0c…"}]}
//
// Frames "Red_00", "Red_01" … share the key "Ball1/Red" and differ by textureName. Pictures of a few folders are given out
// as PNG files, one by one. Their checksums tell the game when a picture that it has was drawn anew.
#include <astcenc.h>
#include <cairo.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <nlohmann/json.hpp>

#include "Drawing.h"
#include "Files.h"
#include "Pack.h"

using json = nlohmann::ordered_json;

namespace {
constexpr int GUTTER = 4;        // transparent pixels around each picture on a page
constexpr uint64_t VERSION = 1;  // Increase this when the same drawings give other pages.

// The folders whose pictures are given out one by one, and how large they are drawn.
struct SinglePictures {
  const char* folder;
  float scale;
};
constexpr SinglePictures SINGLE[] = {{"CollectionTextures", 1.25f}, {"CrossPromotion", 1}};

// ---- Drawings

// A folder of server/art.
struct ArtFolder {
  explicit ArtFolder(const fs::path& path);
  fs::path path;
  std::string name;
  std::vector<fs::path> drawings;  // its SVG files, in the order of their names
  uint64_t content = 0;            // A hash of all that is drawn in it.
};

ArtFolder::ArtFolder(const fs::path& path) : path(path), name(path.filename()) {
  for (const auto& entry : fs::directory_iterator(path))
    if (entry.path().extension() == ".svg") drawings.push_back(entry.path());
  std::ranges::sort(drawings);
  content = HashValue(VERSION, Hash(name));
  for (const fs::path& drawing : drawings) content = Hash(ReadFile(drawing), Hash(drawing.filename().string(), content));
}

std::vector<ArtFolder> FindFolders(const fs::path& art) {
  std::vector<ArtFolder> folders;
  for (const auto& entry : fs::directory_iterator(art)) {
    if (!entry.is_directory()) continue;
    ArtFolder folder(entry.path());
    if (!folder.drawings.empty()) folders.push_back(std::move(folder));
  }
  std::ranges::sort(folders, {}, &ArtFolder::path);
  return folders;
}

Pixels DrawFile(const fs::path& drawing, float scale, int most) {
  try {
    return Draw(ReadFile(drawing), scale, most);
  } catch (const std::exception& error) {
    throw std::runtime_error(drawing.string() + ": " + error.what());
  }
}

// ---- Atlases

// Compresses a page. In the result, colors are not multiplied by alpha, and the upper row comes first.
std::string Compress(const Pixels& page) {
  std::vector<uint8_t> straight(page.data.size());
  for (int y = 0; y < page.height; y++)
    for (int x = 0; x < page.width; x++) {
      const uint8_t* from = page.At(x, page.height - 1 - y);
      uint8_t* to = &straight[(size_t(y) * page.width + x) * 4];
      for (int i = 0; i < 3; i++) to[i] = from[3] ? uint8_t(std::min(255, (from[i] * 255 + from[3] / 2) / from[3])) : 0;
      to[3] = from[3];
    }
  astcenc_config config{};
  astcenc_context* made = nullptr;
  if (astcenc_config_init(ASTCENC_PRF_LDR, 8, 8, 1, ASTCENC_PRE_MEDIUM, ASTCENC_FLG_USE_ALPHA_WEIGHT, &config) ||
      astcenc_context_alloc(&config, 1, &made))
    throw std::runtime_error("can't compress");
  std::unique_ptr<astcenc_context, void (*)(astcenc_context*)> context(made, astcenc_context_free);
  void* slice = straight.data();
  astcenc_image image{unsigned(page.width), unsigned(page.height), 1, ASTCENC_TYPE_U8, &slice};
  astcenc_swizzle swizzle{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
  std::string blocks(size_t((page.width + 7) / 8) * size_t((page.height + 7) / 8) * 16, 0);
  if (astcenc_compress_image(context.get(), &image, &swizzle, reinterpret_cast<uint8_t*>(blocks.data()), blocks.size(), 0))
    throw std::runtime_error("can't compress");
  return blocks;
}

// "Red_07" is a frame of "Red".
std::string KeyOf(const std::string& name) {
  constexpr size_t END = 3;  // letters, as "_07"
  if (name.size() <= END) return name;
  const std::string end = name.substr(name.size() - END);
  const bool isFrame = end[0] == '_' && isdigit(uint8_t(end[1])) && isdigit(uint8_t(end[2]));
  return isFrame ? name.substr(0, name.size() - END) : name;
}

// The pictures of a folder on their pages.
struct Layout {
  std::vector<PackItem> places;  // by drawing, with the gutter
  std::vector<Pixels> pages;
};

Layout LayOut(const ArtFolder& folder) {
  std::vector<Pixels> pictures(folder.drawings.size());
  OnAllCores(pictures.size(), [&](size_t i) { pictures[i] = DrawFile(folder.drawings[i], 1, LARGEST_PAGE - 2 * GUTTER); });
  Layout layout;
  for (const Pixels& each : pictures) layout.places.push_back({each.width + 2 * GUTTER, each.height + 2 * GUTTER});
  for (PageSize size : Pack(layout.places)) layout.pages.emplace_back(size.width, size.height);
  for (size_t i = 0; i < pictures.size(); i++) {
    const PackItem& place = layout.places[i];
    Pixels& page = layout.pages[size_t(place.page)];
    for (int y = 0; y < pictures[i].height; y++)
      std::memcpy(page.At(place.x + GUTTER, place.y + GUTTER + y), pictures[i].At(0, y), size_t(pictures[i].width) * 4);
  }
  return layout;
}

// What lies where, for the game.
json Describe(const ArtFolder& folder, const Layout& layout) {
  json sprites = json::array();
  for (size_t i = 0; i < layout.places.size(); i++) {
    const PackItem& place = layout.places[i];
    const std::string name = folder.drawings[i].stem();
    const json rect = {{"x", place.x + GUTTER},
                       {"y", place.y + GUTTER},
                       {"width", place.width - 2 * GUTTER},
                       {"height", place.height - 2 * GUTTER}};
    sprites.push_back({{"key", folder.name + "/" + KeyOf(name)},
                       {"textureName", name},
                       {"page", place.page},
                       {"rect", rect},
                       {"pivot", {{"x", 0.5}, {"y", 0.5}}},
                       {"border", {{"x", 0}, {"y", 0}, {"z", 0}, {"w", 0}}}});
  }
  return {{"Items", sprites}};
}

fs::path FolderOfPages(const fs::path& files, const std::string& atlas) { return files / "config_data/GameData/DLC/Atlas" / atlas; }

// Writes the pages and the description of an atlas, and returns its entry for the list of all atlases. Pages are named by a
// hash of their drawings, not of their bytes: each computer compresses them a little differently, but a game must find them
// on the server of any.
json CompileAtlas(const ArtFolder& folder, const fs::path& output, const fs::path& files) {
  const Layout layout = LayOut(folder);
  WriteFile(output / (folder.name + ".json"), {Describe(folder, layout).dump()});

  const fs::path served = FolderOfPages(files, folder.name);
  // Older pages stay, since players may still have an older game. They go only with the whole build, which
  // buildtools/configure deletes if an update of Debian has removed libraries that it needs.
  fs::create_directories(served);
  std::vector<std::string> blocks(layout.pages.size());
  OnAllCores(blocks.size(), [&](size_t i) { blocks[i] = Compress(layout.pages[i]); });
  json textures = json::array();
  size_t bytes = 0;
  for (size_t i = 0; i < blocks.size(); i++) {
    const std::string name = Hex(HashValue(uint64_t(i), folder.content));
    WriteFile(served / (name + ".byte"), {blocks[i]});
    bytes += blocks[i].size();
    textures.push_back({{"md5", name}, {"size", {{"x", layout.pages[i].width}, {"y", layout.pages[i].height}}}});
  }
  return {{"name", folder.name}, {"fileSize", bytes}, {"textures", textures}};
}

// ---- Single pictures

void WritePng(const fs::path& drawing, const fs::path& file, float scale) {
  Pixels picture = DrawFile(drawing, scale, LARGEST_PAGE);
  std::vector<uint32_t> rows(size_t(picture.width) * picture.height);
  for (int y = 0; y < picture.height; y++)
    for (int x = 0; x < picture.width; x++) {
      const uint8_t* from = picture.At(x, picture.height - 1 - y);
      rows[size_t(y) * picture.width + x] = uint32_t(from[3]) << 24 | uint32_t(from[0]) << 16 | uint32_t(from[1]) << 8 | from[2];
    }
  cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<uint8_t*>(rows.data()), CAIRO_FORMAT_ARGB32,
                                                                 picture.width, picture.height, picture.width * 4);
  cairo_status_t written = cairo_surface_write_to_png(surface, file.c_str());
  cairo_surface_destroy(surface);
  if (written) throw std::runtime_error("can't write " + file.string());
}

fs::path PngOf(const ArtFolder& folder, const fs::path& drawing, const fs::path& files) {
  return files / "config_data/GameData" / folder.name / drawing.stem().concat(".png");
}

void ServePictures(const ArtFolder& folder, float scale, const fs::path& files) {
  fs::create_directories(PngOf(folder, folder.drawings[0], files).parent_path());
  for (const fs::path& drawing : folder.drawings) WritePng(drawing, PngOf(folder, drawing, files), scale);
}

// The checksum of each drawing, not of its PNG file: that may differ a little from computer to computer.
json SumsOf(const ArtFolder& folder) {
  json sums = json::array();
  for (const fs::path& drawing : folder.drawings)
    sums.push_back({{"name", drawing.stem()}, {"sum", Hex(HashValue(VERSION, Hash(ReadFile(drawing))))}});
  return {{"Items", sums}};
}

void WriteIfNew(const fs::path& file, const json& content) {
  const std::string text = content.dump();
  if (ReadFile(file) != text) WriteFile(file, {text});
}

// ---- What was made before

// Whether the server still has all that was made of a folder. Somebody may have deleted it, or the files may belong elsewhere now.
bool IsServed(const ArtFolder& folder, const json& atlas, const fs::path& files) {
  if (atlas.is_null())
    return std::ranges::all_of(folder.drawings, [&](const fs::path& drawing) { return fs::exists(PngOf(folder, drawing, files)); });
  return std::ranges::all_of(atlas["textures"], [&](const json& page) {
    return fs::exists(FolderOfPages(files, folder.name) / (page["md5"].get<std::string>() + ".byte"));
  });
}

// A file in the cache that tells what was last made of a folder.
struct Note {
  std::string mark;  // of the drawings, and where they went
  json atlas;        // its entry for the list of all atlases; null for single pictures

  static Note Read(const fs::path& file) {
    const std::string text = ReadFile(file);
    const size_t end = std::min(text.find('\n'), text.size());
    const std::string rest = text.substr(std::min(end + 1, text.size()));
    return {text.substr(0, end), rest.empty() ? json() : json::parse(rest)};
  }
  void Write(const fs::path& file) const { WriteFile(file, {mark, "\n", atlas.is_null() ? "" : atlas.dump()}); }
};
}  // namespace

void CompileDownloads(const fs::path& art, const fs::path& output, const fs::path& cache, const fs::path& files) {
  fs::create_directories(output);
  fs::create_directories(cache);
  json atlases = json::array();
  for (const ArtFolder& folder : FindFolders(art)) {
    const auto single = std::ranges::find(SINGLE, folder.name, &SinglePictures::folder);
    const bool isAtlas = single == std::end(SINGLE);
    const fs::path file = cache / (folder.name + ".made");
    const std::string mark = Hex(Hash(output.string(), folder.content));
    Note note = Note::Read(file);
    if (note.mark != mark || !IsServed(folder, note.atlas, files)) {
      note = {mark, json()};
      if (isAtlas) note.atlas = CompileAtlas(folder, output, files);
      else ServePictures(folder, single->scale, files);
      note.Write(file);
      std::printf("art: %s to download\n", folder.name.c_str());
    }
    if (isAtlas) atlases.push_back(note.atlas);
    else WriteIfNew(output / (folder.name + ".json"), SumsOf(folder));
  }
  WriteIfNew(output / "Atlases.json", json{{"Items", atlases}});
}
