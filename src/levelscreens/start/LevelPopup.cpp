// LevelPopup.cpp: gives a popup the look of its level's difficulty.
#include "levelscreens/start/LevelPopup.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "level/config/LevelConfig.h"
#include "level/session/LevelStatus.h"
#include "menus/home/QuickPlayButton.h"
#include "menus/widgets/TitleBannerItem.h"

// Colors a popup by the difficulty of its level and fits its height and place. Nearly all its
// parts are optional, so popups with different layouts can share this base, and each part is
// checked before use.
FIELDS_OF(LevelPopup, Optional(ribbon), Optional(hardTag), Optional(hardSkull), Optional(hardText),
          Optional(backgroundButtonImages), Optional(backgroundContentImages))

int LevelPopup::Difficulty() {
  const auto level = LevelStatus::Now().levelConfig;
  // Without a loaded level, the difficulty counts as 0.
  return level ? level->difficulty : 0;
}

void LevelPopup::SetHeight(float height) {
  constexpr float TALLEST_IN_MIDDLE = 1120;
  // Half the excess goes into the shift, so a popup anchored at its middle grows only upward:
  // height 1320 has an excess of 200 and moves up by 100, and its lower edge stays at -560.
  const float excess = std::max(0.0f, height - TALLEST_IN_MIDDLE);
  object->SetHeight(height);
  object->SetAnchoredPosition({0, excess / 2});
}

void LevelPopup::UpdateFollowDifficult(int difficulty, bool withRibbon) {
  GlobalLooks::I->SetDifficultBackgroundPopupImage(Get<Image>(), difficulty);
  for (const Ref<Image>& image : backgroundButtonImages) GlobalLooks::I->SetDifficultBackgroundButtonImage(image, difficulty);
  for (const Ref<Image>& image : backgroundContentImages)
    GlobalLooks::I->SetDifficultBackgroundContentPopupImage(image, difficulty);
  if (ribbon && withRibbon) ribbon->SetBackgroundTileSpriteFollowDifficult(difficulty);
  const bool isHard = GlobalLooks::GetLevelHard(difficulty);
  if (hardTag) hardTag->SetActive(isHard);
  // On other levels the tag is hidden, so its text and skull needn't be set.
  if (!isHard) return;
  if (hardText) hardText->SetTerm(QuickPlayButton::TermOf(difficulty));
  const Res<Sprite> skull = GlobalLooks::I->GetSpriteSkullMain(difficulty);
  if (hardSkull && skull) hardSkull->SetSprite(skull);
}
