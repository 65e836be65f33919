/*
 * Fills the mark of a level from its difficulty: icon, skull and factor. The factor is difficulty
 * plus 2, so 1 reads "x3".
 */
#include "menus/rewards/RewardUserLeagueItem.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Label.h"

FIELDS_OF(RewardUserLeagueItem, icon, imgBoss, TextAmount)

void RewardUserLeagueItem::UpdateUI(int difficulty) {
  icon->SetActive(GlobalLooks::GetLevelHard(difficulty));
  imgBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(difficulty));
  const int factor = difficulty + 2;
  TextAmount->SetText("x" + std::to_string(factor));
}
