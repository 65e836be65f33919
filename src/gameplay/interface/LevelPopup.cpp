/*
 * Dresses a popup for the difficulty of its level. Ribbon, tag and skull are optional, so each is
 * checked before use.
 */
#include "gameplay/interface/LevelPopup.h"

#include "engine/ui/Graphic.h"
#include "gameplay/session/RollixController.h"
#include "menus/widgets/TitleBannerItem.h"

FIELDS_OF(LevelPopup, Optional(ribbon), Optional(hardTag), Optional(hardSkull))

int LevelPopup::Difficulty() {
  auto level = RollixController::I->levelConfig;
  // Without a loaded level the difficulty counts as 0.
  return level ? level->difficulty : 0;
}

void LevelPopup::UpdateFollowDifficult(int difficulty, bool withRibbon) {
  GlobalInfo::I->SetDifficultBackgroundPopupImage(Get<Image>(), difficulty);
  if (ribbon && withRibbon) ribbon->SetBackgroundTileSpriteFollowDifficult(difficulty);
  if (hardTag) hardTag->SetActive(GlobalInfo::GetLevelHard(difficulty));
  if (!hardSkull || !GlobalInfo::GetLevelHard(difficulty)) return;
  // If no skull is found for this difficulty, the picture keeps the sprite that it has.
  if (Res<Sprite> skull = GlobalInfo::I->GetSpriteSkullMain(difficulty)) hardSkull->SetSprite(skull);
}
