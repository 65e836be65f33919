#include "engine/pictures/Atlas.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/pictures/AtlasFormat.h"
#include "engine/pictures/Pages.h"

namespace {
// The atlas as its file has it.
struct AtlasIndex {
  std::string folder;
  std::string bytes;  // empty: there is no atlas

  bool IsOpen() const { return !bytes.empty(); }
  const AtlasHeader& Header() const { return *reinterpret_cast<const AtlasHeader*>(bytes.data()); }
  std::string_view NameOf(const AtlasSprite& sprite) const { return Header().Texts() + sprite.name; }
  // The sprites whose names don't come before this one, in order of their names.
  std::span<const AtlasSprite> From(std::string_view name) const {
    const std::span<const AtlasSprite> all = Header().Sprites();
    const auto first = std::ranges::lower_bound(all, name, {}, [this](const AtlasSprite& sprite) { return NameOf(sprite); });
    return {first, all.end()};
  }
  // None if there is no such sprite.
  const AtlasSprite* Find(std::string_view name) const {
    const std::span<const AtlasSprite> sprites = From(name);
    return !sprites.empty() && NameOf(sprites.front()) == name ? &sprites.front() : nullptr;
  }
};
AtlasIndex atlas;
std::vector<Res<Texture>> atlasTextures;  // of each page, once a sprite needed it
std::unordered_map<std::string, Res<Sprite>> madeSprites;

// When the art compiler has run again, the running game shows the new pictures.
void OpenAgain(std::string changedFile, std::string) {
  if (changedFile == "Atlas/index") Atlas::Open(Resources::Folder() + "Atlas");
}

void OpenOnFirstUse() {
  static bool isDone = false;
  if (isDone) return;
  isDone = true;
  Resources::OnFileChanged.Add(&OpenAgain);
  if (!atlas.IsOpen()) Atlas::Open(Resources::Folder() + "Atlas");
  Resources::PathOf("Atlas/index", "");  // Only files that somebody has asked for are watched.
}

const Res<Texture>& TextureOfPage(size_t number) {
  const AtlasPage& page = atlas.Header().Pages()[number];
  Res<Texture>& texture = atlasTextures[number];
  if (!texture) {
    texture = Pages::FromFile(atlas.folder + "/" + (atlas.Header().Texts() + page.file), page.width, page.height);
    if (page.repeats) texture->SetWrap(eWrap::Repeat);
  }
  return texture;
}

Res<Sprite> MakeSprite(const AtlasSprite& from) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = atlas.NameOf(from);
  sprite->texture = TextureOfPage(from.page);
  sprite->rect = {float(from.x), float(from.y), float(from.width), float(from.height)};
  sprite->size = {float(from.fullWidth), float(from.fullHeight)};
  sprite->margin = {float(from.left), float(from.bottom)};
  sprite->border = {from.border[0], from.border[1], from.border[2], from.border[3]};
  sprite->pivot = {from.pivot[0], from.pivot[1]};
  sprite->pixelsPerUnit = from.pixelsPerUnit;
  sprite->repeats = atlas.Header().Pages()[from.page].repeats;
  return sprite;
}

// Pictures that have a texture for themselves, and files beside the atlas.
Res<Texture> LoadTexture(const std::string& name) {
  const Res<Sprite> sprite = Atlas::Find(name);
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
  AtlasIndex opened{folder, Files::Read(folder + "/index").value_or("")};
  if (!HeaderOf<AtlasHeader>(opened.bytes)) {
    Log::Error("No pictures: " + folder + "/index is missing or of another version");
    return false;
  }
  atlas = std::move(opened);
  atlasTextures.assign(atlas.Header().pageCount, nullptr);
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
  if (!found) return nullptr;
  return madeSprites[std::string(name)] = MakeSprite(*found);
}

std::vector<std::string> Atlas::Names(std::string_view start) {
  std::vector<std::string> names;
  OpenOnFirstUse();
  if (!atlas.IsOpen()) return names;
  for (const AtlasSprite& sprite : atlas.From(start)) {
    const std::string_view name = atlas.NameOf(sprite);
    if (!name.starts_with(start)) break;
    names.emplace_back(name);
  }
  return names;
}
