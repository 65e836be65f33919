/*
 * Turns names into pictures. The index of the atlas is read whole into memory and its sorted names
 * are searched by halving. A sprite is made when it is first asked for, together with the texture
 * of its page if no earlier sprite needed that, and both are kept for later calls. Opening an
 * index again writes the new measures into sprites already handed out, so their holders needn't
 * ask again. The loaders for sprites and textures lead to the same lookup. Sprites can also be
 * made by hand from a texture, without the atlas.
 */
#include "engine/render/Sprite.h"

#include <cstring>
#include <span>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/render/AtlasFormat.h"
#include "engine/render/Pages.h"

Res<Sprite> Sprite::Create(const Res<Texture>& texture, Rect rect, Vec2 pivot, float pixelsPerUnit, Vec4 border) {
  auto sprite = std::make_shared<Sprite>();
  sprite->texture = texture;
  sprite->rect = rect;
  sprite->size = rect.Size();
  sprite->pivot = pivot;
  sprite->pixelsPerUnit = pixelsPerUnit;
  sprite->border = border;
  // Only a picture that covers the whole texture may repeat: wrapping a part would bring in its
  // neighbours.
  sprite->repeats = rect == Rect{0, 0, float(texture->Width()), float(texture->Height())};
  return sprite;
}

Res<Sprite> Sprite::Create(const Res<Texture>& texture, float pixelsPerUnit) {
  return Create(texture, {0, 0, float(texture->Width()), float(texture->Height())}, {0.5f, 0.5f}, pixelsPerUnit);
}

// For example, a `rect` with x 64 and width 32 on a texture 256 pixels wide gives x 0.25 and width
// 0.125.
Rect Sprite::TextureRect() const {
  const Vec2 texel = texture->TexelSize();
  return {rect.x * texel.x, rect.y * texel.y, rect.width * texel.x, rect.height * texel.y};
}

Rect Sprite::SingleRect() const {
  const Rect all = TextureRect();
  const bool isTextureRepeated = repeats && texture->Wrap() != eWrap::Clamp;
  if (!isTextureRepeated) return all;
  const Vec2 texel = texture->TexelSize();
  // One texel goes from each side: a texture 64 pixels wide is then read from 1/64 to 63/64.
  return {all.x + texel.x, all.y + texel.y, all.width - 2 * texel.x, all.height - 2 * texel.y};
}

// ---- Atlas

namespace {
// The atlas as its file has it: the lists point into `bytes`.
struct AtlasIndex {
  std::string folder, bytes;
  std::span<const AtlasPage> pages;
  std::span<const AtlasSprite> sprites;  // in order of their names
  const char* texts = nullptr;

  // `texts` is set only by an Open that succeeds, and a later one that fails leaves it as it was.
  bool IsOpen() const { return texts; }
  std::string_view NameOf(const AtlasSprite& sprite) const { return texts + sprite.name; }
  // The first sprite whose name doesn't come before this one.
  std::span<const AtlasSprite>::iterator FirstFrom(std::string_view name) const {
    // This relies on the file's order being that of string_view's `<`. With another order names
    // would be missed.
    return std::lower_bound(sprites.begin(), sprites.end(), name,
                            [this](const AtlasSprite& sprite, std::string_view key) { return NameOf(sprite) < key; });
  }
  const AtlasSprite* Find(std::string_view name) const {
    auto found = FirstFrom(name);
    return found != sprites.end() && NameOf(*found) == name ? &*found : nullptr;
  }
};
AtlasIndex atlas;
std::vector<Res<Texture>> atlasTextures;  // of each page, once a sprite needed it
// Holds each sprite even when nobody else does, so a name gives the same object every time.
std::unordered_map<std::string, Res<Sprite>> madeSprites;

// When the art compiler has run again, the running game shows the new pictures.
void OpenAgain(std::string changedFile, std::string) {
  if (changedFile == "Atlas/index") Atlas::Open(Resources::Folder() + "Atlas");
}

void OpenOnFirstUse() {
  static bool isDone = false;
  if (isDone) return;
  // Set before opening, so lookups don't read a missing index again and again. After a failure it
  // takes a changed file or a call of Atlas::Open.
  isDone = true;
  Resources::OnFileChanged.Add(&OpenAgain);
  // An index that was opened before the first lookup stays.
  if (!atlas.IsOpen()) Atlas::Open(Resources::Folder() + "Atlas");
  Resources::PathOf("Atlas/index", "");  // Only files that somebody has asked for are watched.
}

// The reference points into `atlasTextures`, which the next Atlas::Open refills, so callers copy
// it.
const Res<Texture>& TextureOfPage(size_t number) {
  const AtlasPage& page = atlas.pages[number];
  Res<Texture>& texture = atlasTextures[number];
  if (!texture) {
    texture = Pages::FromFile(atlas.folder + "/" + (atlas.texts + page.file), page.width, page.height);
    if (page.repeats) texture->SetWrap(eWrap::Repeat);
  }
  return texture;
}

Res<Sprite> MakeSprite(const AtlasSprite& from) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = atlas.NameOf(from);
  sprite->texture = TextureOfPage(from.page);
  sprite->rect = {float(from.x), float(from.y), float(from.width), float(from.height)};
  // For a picture of 40 x 40 pixels whose visible part is 32 x 30, `rect` has 32 x 30 and `size`
  // 40 x 40. The margin tells where the one lies in the other.
  sprite->size = {float(from.fullWidth), float(from.fullHeight)};
  sprite->margin = {float(from.left), float(from.bottom)};
  sprite->border = {from.border[0], from.border[1], from.border[2], from.border[3]};
  sprite->pivot = {from.pivot[0], from.pivot[1]};
  sprite->pixelsPerUnit = from.pixelsPerUnit;
  sprite->repeats = atlas.pages[from.page].repeats;
  return sprite;
}

// Pictures that have a texture for themselves, and files beside the atlas.
Res<Texture> LoadTexture(const std::string& name) {
  const Res<Sprite> sprite = Atlas::Find(name);
  // Other sprites share their page, and its texture would show all of their neighbours, too.
  if (sprite && sprite->repeats) return sprite->texture;
  for (const char* extension : {".png", ".jpg"}) {
    const std::string bytes = Resources::Read(name, extension);
    if (!bytes.empty()) return Texture::FromImage(bytes, name);
  }
  return nullptr;
}

Resources::Loader<Sprite> spriteLoader([](const std::string& name) { return Atlas::Find(name); });
// A lambda, since Loader makes its function anew: a pointer to LoadTexture would be empty there.
Resources::Loader<Texture> textureLoader([](const std::string& name) { return LoadTexture(name); });
}  // namespace

bool Atlas::Open(const std::string& folder) {
  std::string bytes = Files::Read(folder + "/index").value_or("");
  AtlasHeader header;
  if (bytes.size() >= sizeof header) std::memcpy(&header, bytes.data(), sizeof header);
  // Pages, sprites and texts follow the header without gaps, so its counts give the exact length
  // of the file. A file that was cut off fails here, before anything points into it, and the atlas
  // that was open stays in use.
  const size_t expected = sizeof header + header.pageCount * sizeof(AtlasPage) + header.spriteCount * sizeof(AtlasSprite) +
                          header.textBytes;
  if (bytes.size() != expected || header.magic != AtlasHeader::MAGIC) {
    Log::Error("No pictures: " + folder + "/index is missing or of another version");
    return false;
  }
  atlas.folder = folder;
  atlas.bytes = std::move(bytes);
  // The pointers are taken from `atlas.bytes` after the move, since moving a string may change
  // where its bytes are.
  auto* pages = reinterpret_cast<const AtlasPage*>(atlas.bytes.data() + sizeof header);
  auto* sprites = reinterpret_cast<const AtlasSprite*>(pages + header.pageCount);
  atlas.pages = {pages, header.pageCount};
  atlas.sprites = {sprites, header.spriteCount};
  atlas.texts = reinterpret_cast<const char*>(sprites + header.spriteCount);
  // Has to come before the sprites are made anew, or they would get textures of the old pages.
  atlasTextures.assign(header.pageCount, nullptr);
  // Assigning to the object, not to the pointer, is what reaches those who hold the sprite. One
  // whose name is gone from the new index keeps its old picture.
  for (auto& [name, sprite] : madeSprites)
    if (const AtlasSprite* found = atlas.Find(name)) *sprite = *MakeSprite(*found);
  return true;
}

Res<Sprite> Atlas::Find(std::string_view name) {
  OpenOnFirstUse();
  if (!atlas.IsOpen()) return nullptr;
  auto known = madeSprites.find(std::string(name));
  if (known != madeSprites.end()) return known->second;
  const AtlasSprite* found = atlas.Find(name);
  // Unknown names aren't remembered, so an index opened later can still supply them.
  if (!found) return nullptr;
  return madeSprites[std::string(name)] = MakeSprite(*found);
}

std::vector<std::string> Atlas::Names(std::string_view start) {
  std::vector<std::string> names;
  OpenOnFirstUse();
  if (!atlas.IsOpen()) return names;
  for (auto sprite = atlas.FirstFrom(start); sprite != atlas.sprites.end(); ++sprite) {
    const std::string_view name = atlas.NameOf(*sprite);
    // Names with the same start stand together. For "UI/" among "Map/A", "UI/Panel", "UI/Tab" and
    // "World", the loop begins at "UI/Panel" and ends at "World".
    if (!name.starts_with(start)) break;
    names.emplace_back(name);
  }
  return names;
}
