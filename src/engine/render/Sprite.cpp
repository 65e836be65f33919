#include "engine/render/Sprite.h"

#include <cstring>
#include <fstream>
#include <iterator>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/Texture.h"

Res<Sprite> Sprite::Create(const Res<Texture>& texture, Rect rect, Vec2 pivot, float pixelsPerUnit, Vec4 border) {
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  sprite->rect = rect;
  sprite->size = rect.Size();
  sprite->pivot = pivot;
  sprite->pixelsPerUnit = pixelsPerUnit;
  sprite->border = border;
  sprite->repeats = rect == Rect{0, 0, float(texture->Width()), float(texture->Height())};
  return sprite;
}

Res<Sprite> Sprite::Create(const Res<Texture>& texture, float pixelsPerUnit) {
  return Create(texture, {0, 0, float(texture->Width()), float(texture->Height())}, {0.5f, 0.5f}, pixelsPerUnit);
}

Rect Sprite::TextureRect() const {
  Vec2 texel = texture->TexelSize();
  return {rect.x * texel.x, rect.y * texel.y, rect.width * texel.x, rect.height * texel.y};
}

Rect Sprite::SingleRect() const {
  Rect all = TextureRect();
  if (!repeats || texture->Wrap() == eWrap::Clamp) return all;
  Vec2 texel = texture->TexelSize();
  return {all.x + texel.x, all.y + texel.y, all.width - 2 * texel.x, all.height - 2 * texel.y};
}

namespace {
std::string folder, bytes;
const AtlasHeader* header = nullptr;
const AtlasPage* pages = nullptr;
const AtlasSprite* sprites = nullptr;
const char* texts = nullptr;
std::vector<Res<Texture>> textures;
std::unordered_map<std::string, Res<Sprite>> made;

// The built pictures lie among the other resources. When the art compiler has run again, the game shows the new ones.
void Reopen(std::string name, std::string) {
  if (name == "Atlas/index") Atlas::Open(Resources::Folder() + "Atlas");
}
bool Ready() {
  static const bool tried = [] {
    Resources::OnFileChanged.Add(&Reopen);
    if (!header) Atlas::Open(Resources::Folder() + "Atlas");
    Resources::PathOf("Atlas/index", "");  // a file whose path was asked for is watched
    return true;
  }();
  return tried && header;
}

Resources::Loader<Sprite> spriteLoader([](const std::string& name) { return Atlas::Find(name); });
Resources::Loader<Texture> textureLoader([](const std::string& name) -> Res<Texture> {
  Res<Sprite> own = Atlas::Find(name);
  if (own && own->repeats) return own->texture;
  for (const char* extension : {".png", ".jpg"})
    if (std::string bytes = Resources::Read(name, extension); !bytes.empty()) return Texture::FromImage(bytes, name);
  return nullptr;
});

// The first sprite whose name does not come before this one.
const AtlasSprite* Lower(std::string_view name) {
  return std::lower_bound(sprites, sprites + header->spriteCount, name,
                          [](const AtlasSprite& sprite, std::string_view key) { return texts + sprite.name < key; });
}

Res<Sprite> Make(const AtlasSprite& from) {
  const AtlasPage& page = pages[from.page];
  Res<Texture>& texture = textures[from.page];
  if (!texture) {
    texture = Texture::FromPage(folder + "/" + (texts + page.file), page.width, page.height);
    if (page.repeats) texture->SetWrap(eWrap::Repeat);
  }
  auto sprite = std::make_shared<Sprite>();
  sprite->name = texts + from.name;
  sprite->texture = texture;
  sprite->rect = {float(from.x), float(from.y), float(from.width), float(from.height)};
  sprite->size = {float(from.fullWidth), float(from.fullHeight)};
  sprite->margin = {float(from.left), float(from.bottom)};
  sprite->border = {from.border[0], from.border[1], from.border[2], from.border[3]};
  sprite->pivot = {from.pivot[0], from.pivot[1]};
  sprite->pixelsPerUnit = from.pixelsPerUnit;
  sprite->repeats = page.repeats;
  return sprite;
}
}  // namespace

bool Atlas::Open(const std::string& path) {
  std::ifstream in(path + "/index", std::ios::binary);
  std::string read{std::istreambuf_iterator<char>(in), {}};
  AtlasHeader head;
  if (read.size() >= sizeof head) std::memcpy(&head, read.data(), sizeof head);
  size_t needed = sizeof head + head.pageCount * sizeof(AtlasPage) + head.spriteCount * sizeof(AtlasSprite) + head.textBytes;
  if (read.size() != needed || head.magic != AtlasHeader::MAGIC) {
    Log::Error("No pictures: " + path + "/index is missing or of another version");
    return false;
  }
  folder = path;
  bytes = std::move(read);
  header = reinterpret_cast<const AtlasHeader*>(bytes.data());
  pages = reinterpret_cast<const AtlasPage*>(header + 1);
  sprites = reinterpret_cast<const AtlasSprite*>(pages + header->pageCount);
  texts = reinterpret_cast<const char*>(sprites + header->spriteCount);
  textures.assign(header->pageCount, nullptr);
  // Sprites that are in use change in place.
  for (auto& [name, sprite] : made) {
    const AtlasSprite* found = Lower(name);
    if (found != sprites + header->spriteCount && texts + found->name == name) *sprite = *Make(*found);
  }
  return true;
}

Res<Sprite> Atlas::Find(std::string_view name) {
  if (!Ready()) return nullptr;
  auto known = made.find(std::string(name));
  if (known != made.end()) return known->second;
  const AtlasSprite* found = Lower(name);
  if (found == sprites + header->spriteCount || texts + found->name != name) return nullptr;
  return made[std::string(name)] = Make(*found);
}

std::vector<std::string> Atlas::Names(std::string_view start) {
  std::vector<std::string> names;
  if (!Ready()) return names;
  for (const AtlasSprite* at = Lower(start); at != sprites + header->spriteCount; at++) {
    std::string_view name = texts + at->name;
    if (!name.starts_with(start)) break;
    names.emplace_back(name);
  }
  return names;
}
