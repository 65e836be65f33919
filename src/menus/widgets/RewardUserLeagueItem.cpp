/*
 * Shows a level's skull picture, an icon if GetLevelHard accepts the difficulty, and a multiplier
 * two above it: difficulty 1 reads "x3".
 */
#include "menus/widgets/RewardUserLeagueItem.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Label.h"

FIELDS_OF(RewardUserLeagueItem, icon, imgBoss, TextAmount)

void RewardUserLeagueItem::UpdateUI(int difficulty) {
  icon->SetActive(GlobalLooks::GetLevelHard(difficulty));
  imgBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(difficulty));
  TextAmount->SetText("x" + std::to_string(difficulty + 2));
}
