/*
 * Turns a state, a difficulty or a theme into colors, banners, sprites and materials, and puts
 * these on the images and labels that callers hand in. The looks of the difficulties come from
 * lists in GlobalInfo, and Nearest forgives an index outside them. Nothing is remembered between
 * calls, so a screen calls again whenever its state changes.
 */
#include <algorithm>

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "framework/util/SharedHelper.h"
#include "startup/config/GlobalInfo.h"

Color GlobalInfo::GetColorTextGray(bool status) {
  return GetColorTextGray(status, SharedHelper::GetColorByHex(hexColorGreenText));
}

Color GlobalInfo::GetColorTextGray(bool status, Color originColor) {
  return status ? originColor : SharedHelper::GetColorByHex(hexColorGray);
}

// ---- Banners

eTitleBannerType GlobalInfo::GetTitleBannerTypeByDifficult(int difficulty) {
  // The cast relies on the order of the enum: difficulties 1 to 7 become the values 0 to 6, so
  // moving an entry changes the banners. Others, such as 0 or 8, get None.
  return difficulty >= 1 && difficulty <= 7 ? eTitleBannerType(difficulty - 1) : eTitleBannerType::None;
}

eTitleBannerType GlobalInfo::GetTitleBannerTypeByCollectionColor(ECollectionColor collectionColor) {
  switch (collectionColor) {
    case ECollectionColor::GREEN: return eTitleBannerType::Green;
    case ECollectionColor::MINT: return eTitleBannerType::Mint;
    case ECollectionColor::ORANGE: return eTitleBannerType::Orange;
    case ECollectionColor::PINK: return eTitleBannerType::Pink;
    // VIP has no banner of its own and shares the red one, as NEWCARD shares the yellow one below.
    case ECollectionColor::VIP:
    case ECollectionColor::RED: return eTitleBannerType::Red;
    case ECollectionColor::SEAFOAM: return eTitleBannerType::Seafoam;
    case ECollectionColor::NEWCARD:
    case ECollectionColor::YELLOW: return eTitleBannerType::Yellow;
    default: return eTitleBannerType::None;
  }
}

int GlobalInfo::GetMultiValue(Banner banner, int baseValue, int valueYellow, int valueRed, int valuePurple) {
  switch (banner.type) {
    case eTitleBannerType::Yellow: return valueYellow;
    case eTitleBannerType::Red: return valueRed;
    case eTitleBannerType::Purple: return valuePurple;
    // None and the colors without a value of their own end here.
    default: return baseValue;
  }
}

eTitleBannerType GlobalInfo::GetColorBannerMissionPass(eThemeMissionPassType themeType) {
  return themeType == eThemeMissionPassType::MissionPass ? eTitleBannerType::Purple : eTitleBannerType::Yellow;
}

// ---- Difficulties

template <class T>
static T Nearest(const std::vector<T>& list, int index) {
  // In a list of three, index 7 gives the last entry and -2 the first. An empty list gives a
  // default value, since clamp needs an upper end that isn't below the lower.
  return list.empty() ? T() : list[size_t(std::clamp(index, 0, int(list.size()) - 1))];
}

static void SetNearest(Image* image, const std::vector<Res<Sprite>>& sprites, int index) {
  // With an empty list the image keeps its present sprite, rather than losing it to an empty one.
  if (image && !sprites.empty()) image->SetSprite(Nearest(sprites, index));
}

void GlobalInfo::SetDifficultBackgroundPopupImage(Image* image, int index) const {
  SetNearest(image, backgroundPopupSprites, index);
}
void GlobalInfo::SetDifficultBackgroundTilePopupImage(Image* image, int index) const {
  SetNearest(image, backgroundTilePopupSprites, index);
}
void GlobalInfo::SetDifficultButtonImage(Image* image, int index) const { SetNearest(image, buttonSprites, index); }
void GlobalInfo::SetDifficultBackgroundButtonImage(Image* image, int index) const {
  SetNearest(image, backgroundButtonSprites, index);
}
void GlobalInfo::SetDifficultBackgroundContentPopupImage(Image* image, int index) const {
  SetNearest(image, backgroundContentPopupSprites, index);
}

Res<Material> GlobalInfo::GetDifficultTileMaterial(int difficultIndex) const {
  return Nearest(tilePopupMaterials, difficultIndex);
}

void GlobalInfo::SetDifficultTileMaterial(Label* text, int difficultIndex) const {
  // The check for an empty list keeps the label's own material, which the default value from
  // Nearest would replace.
  if (text && !tilePopupMaterials.empty()) text->material = GetDifficultTileMaterial(difficultIndex);
}

// ---- Parts of screens

void GlobalInfo::UpdateFrameButtonLevelBoss(const std::vector<Ref<Image>>& images, int difficulty) {
  for (const Ref<Image>& image : images) {
    if (!image) continue;
    image->SetActive(GetLevelHard(difficulty));
    // The material is set just for hard levels; a hidden frame keeps its old one. This method is
    // static, so it reaches the materials through I, which must exist by now.
    if (GetLevelHard(difficulty)) image->material = I->GetMatBgBoss(difficulty);
  }
}

void GlobalInfo::UpdateFillWithBallColumnNumb(Image* imgBall, Image* imgCircle, Image* imgFill, Object* lineBottom, bool isReady,
                                              bool isLast, float valueFill) {
  imgBall->material = GetMaterialButtonGray(isReady);
  imgCircle->SetActive(isReady);
  lineBottom->SetActive(!isLast);
  // The last column has no line to a next one, so its fill stays as it was.
  if (!isLast) imgFill->SetFill(valueFill);
}

void GlobalInfo::SetProgressDownload(Image* imgFill, Label* text, float value) {
  // The cast cuts off the fraction: 0.999 shows 99%, so 100% doesn't appear before the value
  // reaches 1.
  text->SetText(std::to_string(int(value * 100)) + "%");
  imgFill->SetFill(value);
}
