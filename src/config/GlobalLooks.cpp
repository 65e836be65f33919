// GlobalLooks.cpp: finds the look for a difficulty or a banner, and sets it on parts of screens.
#include "config/GlobalLooks.h"

#include <algorithm>

#include "config/GlobalConstants.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/util/HexColor.h"
#include "player/collection/CollectionEnums.h"

ENUM_NAMES(eTitleBannerType)

Color GlobalLooks::GetColorTextGray(bool status) {
  return GetColorTextGray(status, SharedHelper::GetColorByHex(GlobalConstants::hexColorGreenText));
}

// The caller's own color is kept while the thing can be used; only the gray is fixed.
Color GlobalLooks::GetColorTextGray(bool status, Color originColor) {
  return status ? originColor : SharedHelper::GetColorByHex(GlobalConstants::hexColorGray);
}

// ---- Banners

eTitleBannerType GlobalLooks::GetTitleBannerTypeByDifficult(int difficulty) {
  // Difficulties count from 1, but banners from 0, hence the shift: 1 becomes Blue (0) and 7
  // becomes Gray (6). 0, negative numbers and 8 or more give None, so Mint and the banners after
  // it are never reached by difficulty.
  return difficulty >= 1 && difficulty <= 7 ? eTitleBannerType(difficulty - 1) : eTitleBannerType::None;
}

// Two pairs share a banner: VIP looks like RED, and NEWCARD like YELLOW. A color without a case
// gets None, for which the lists of looks return an empty entry.
eTitleBannerType GlobalLooks::GetTitleBannerTypeByCollectionColor(ECollectionColor collectionColor) {
  switch (collectionColor) {
    case ECollectionColor::GREEN: return eTitleBannerType::Green;
    case ECollectionColor::MINT: return eTitleBannerType::Mint;
    case ECollectionColor::ORANGE: return eTitleBannerType::Orange;
    case ECollectionColor::PINK: return eTitleBannerType::Pink;
    case ECollectionColor::VIP:
    case ECollectionColor::RED: return eTitleBannerType::Red;
    case ECollectionColor::SEAFOAM: return eTitleBannerType::Seafoam;
    case ECollectionColor::NEWCARD:
    case ECollectionColor::YELLOW: return eTitleBannerType::Yellow;
    default: return eTitleBannerType::None;
  }
}

// The reverse of a lookup by banner: the position in `ribbons` is the value of the enumeration, so
// the list must keep the order of eTitleBannerType.
eTitleBannerType GlobalLooks::GetTitleBannerTypeByRibbon(const Res<Sprite>& ribbon) const {
  auto found = std::ranges::find(ribbons, ribbon);
  // An empty ribbon is ruled out separately, because it could equal an unset entry of the list and
  // then pass for that banner.
  return !ribbon || found == ribbons.end() ? eTitleBannerType::None : eTitleBannerType(found - ribbons.begin());
}

// Called with a difficulty, this first goes through Banner: 2 is Yellow and gives 0, 3 gives 1, 4
// gives 2. Difficulties 1 and 5 to 7 have no boss.
int GlobalLooks::GetCurIndexBoss(Banner banner) {
  switch (banner.type) {
    case eTitleBannerType::Yellow: return 0;
    case eTitleBannerType::Red: return 1;
    case eTitleBannerType::Purple: return 2;
    default: return -1;
  }
}

// With the values 3, 4, 5, 6 of the short form, difficulty 1 is Blue and gives 3, while difficulty
// 3 is Red and gives 5.
int GlobalLooks::GetMultiValue(Banner banner, int baseValue, int valueYellow, int valueRed, int valuePurple) {
  switch (banner.type) {
    case eTitleBannerType::Yellow: return valueYellow;
    case eTitleBannerType::Red: return valueRed;
    case eTitleBannerType::Purple: return valuePurple;
    default: return baseValue;
  }
}

eTitleBannerType GlobalLooks::GetColorBannerMissionPass(eThemeMissionPassType themeType) {
  return themeType == eThemeMissionPassType::MissionPass ? eTitleBannerType::Purple : eTitleBannerType::Yellow;
}

// ---- Difficulties

// The entry with this index, or the first or last one if the index lies outside.
template <class T>
static T Nearest(const std::vector<T>& list, int index) {
  // The test for an empty list must come first: std::clamp needs a lower bound that isn't above
  // the upper one, and here the upper one would be -1. In a list of 4, index -2 gives entry 0 and
  // index 9 gives entry 3.
  return list.empty() ? T() : list[size_t(std::clamp(index, 0, int(list.size()) - 1))];
}

// With an empty list the image keeps the sprite that it has, instead of getting an empty one.
static void SetNearest(Image* image, const std::vector<Res<Sprite>>& sprites, int index) {
  if (image && !sprites.empty()) image->SetSprite(Nearest(sprites, index));
}

// Here the difficulty is the index itself, without the shift by one that banners have: difficulty
// 0 takes the first sprite.
void GlobalLooks::SetDifficultBackgroundPopupImage(Image* image, int index) const {
  SetNearest(image, backgroundPopupSprites, index);
}
void GlobalLooks::SetDifficultBackgroundTilePopupImage(Image* image, int index) const {
  SetNearest(image, backgroundTilePopupSprites, index);
}
void GlobalLooks::SetDifficultButtonImage(Image* image, int index) const { SetNearest(image, buttonSprites, index); }
void GlobalLooks::SetDifficultBackgroundButtonImage(Image* image, int index) const {
  SetNearest(image, backgroundButtonSprites, index);
}
void GlobalLooks::SetDifficultBackgroundContentPopupImage(Image* image, int index) const {
  SetNearest(image, backgroundContentPopupSprites, index);
}

// Empty if no materials are set, so callers that use it directly must expect that.
Res<Material> GlobalLooks::GetDifficultTileMaterial(int difficultIndex) const {
  return Nearest(tilePopupMaterials, difficultIndex);
}

void GlobalLooks::SetDifficultTileMaterial(Label* text, int difficultIndex) const {
  if (text && !tilePopupMaterials.empty()) text->material = GetDifficultTileMaterial(difficultIndex);
}

// ---- Parts of screens

void GlobalLooks::UpdateFrameButtonLevelBoss(const std::vector<Ref<Image>>& images, int difficulty) {
  // Frames for normal levels are hidden and keep their old material. Entries that are not set are
  // skipped.
  for (const Ref<Image>& image : images) {
    if (!image) continue;
    const bool isHard = GetLevelHard(difficulty);
    image->SetActive(isHard);
    if (isHard) image->material = I->GetMatBgBoss(difficulty);
  }
}

void GlobalLooks::UpdateFillWithBallColumnNumb(Image* imgBall, Image* imgCircle, Image* imgFill, Object* lineBottom, bool isReady,
                                               bool isLast, float valueFill) {
  // A ball that is ready gets no material of its own, which removes the gray from an earlier call.
  // None of the four parts is checked for null.
  imgBall->material = GetMaterialButtonGray(isReady);
  imgCircle->SetActive(isReady);
  lineBottom->SetActive(!isLast);
  // The line leads to the next entry, so the last one has none, and its fill stays untouched.
  if (!isLast) imgFill->SetFill(valueFill);
}

void GlobalLooks::SetProgressDownload(Image* imgFill, Label* text, float value) {
  // The conversion cuts off the fraction, so 0.996 shows 99% and 100% appears only when `value`
  // reaches 1.
  text->SetText(std::to_string(int(value * 100)) + "%");
  imgFill->SetFill(value);
}
