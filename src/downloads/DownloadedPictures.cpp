// DownloadedPictures.cpp: takes pages into memory, and cuts them into pictures. The build has made a list for each atlas,
// which says where they lie.
#include "downloads/DownloadedPictures.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/pictures/Pages.h"
#include "level/config/BallConfig.h"

struct SpriteInfo {
  FIELDS(SpriteInfo)
  std::string key, textureName;  // The pictures of one ball share the key.
  int page = 0;
  Rect rect;
  Vec4 border;
};
struct SpriteList : Resource {
  FIELDS(SpriteList)
  std::vector<SpriteInfo> Items;
};
FIELDS_OF(SpriteInfo, key, textureName, page, rect, border)
FIELDS_OF(SpriteList, Items)

static constexpr float PIXELS_PER_UNIT = 100, BALL_PIXELS_PER_UNIT = 163;

// ---- Pages

bool DownloadedPictures::HasAtlas(const DLCAtlasInfo& atlas) const {
  return std::ranges::all_of(atlas.textures, [this](const DLCTextureInfo& page) { return IsInMemory(page) || folder.Has(page); });
}

bool DownloadedPictures::LoadAtlas(const DLCAtlasInfo& atlas) {
  bool isComplete = true;
  for (size_t page = 0; page < atlas.textures.size(); page++)
    if (!LoadAtlasTextureFromSave(atlas, page)) isComplete = false;
  return isComplete;
}

bool DownloadedPictures::LoadAtlasTextureFromSave(const DLCAtlasInfo& atlas, size_t page) {
  if (IsInMemory(atlas.textures[page])) return true;
  const Res<Texture> texture = folder.Read(atlas.textures[page]);
  if (texture) AddPage(atlas, page, texture);
  return bool(texture);
}

void DownloadedPictures::KeepPage(const DLCAtlasInfo& atlas, size_t page, const std::string& blocks) {
  AddPage(atlas, page, PageFolder::Keep(atlas.textures[page], blocks));
}

bool DownloadedPictures::IsAnyPageInMemory(const std::string& atlasName) const {
  return std::ranges::any_of(atlasTextures, [&](const auto& page) { return page.second.atlasName == atlasName; });
}

void DownloadedPictures::AddPage(const DLCAtlasInfo& atlas, size_t page, const Res<Texture>& texture) {
  Pages::Fetch(texture);  // This unpacks it now, beside the game, and not when its first picture is shown.
  atlasTextures.Set(atlas.textures[page].md5, {texture, atlas.name});
  CutPictures(atlas, page, texture);
}

// ---- Pictures

// Those of a ball design go to BallConfig, where balls look for them.
void DownloadedPictures::CutPictures(const DLCAtlasInfo& atlas, size_t page, const Res<Texture>& texture) {
  const auto list = Resources::Load<SpriteList>("DLC/" + atlas.name);
  if (!list) return Log::Error("Load atlas data failed!");
  const auto balls = std::ranges::find(BallConfig::I->ballGroupInfors, atlas.name, &BallGroupInfor::atlasName);
  const bool isBallDesign = balls != BallConfig::I->ballGroupInfors.end();
  const float pixelsPerUnit = isBallDesign ? BALL_PIXELS_PER_UNIT : PIXELS_PER_UNIT;
  for (const SpriteInfo& each : list->Items) {
    if (each.page != int(page)) continue;
    const Res<Sprite> picture = Sprite::Create(texture, each.rect, {0.5f, 0.5f}, pixelsPerUnit, each.border);
    if (isBallDesign) balls->AddSpriteByBallSpritePath(each.key, each.textureName, picture);
    else Add(each.key, picture);
  }
}
