#include "menus/widgets/RewardUserLeagueItem.h"

#include "engine/ui/Label.h"
#include "startup/config/GlobalLooks.h"

FIELDS_OF(RewardUserLeagueItem, icon, imgBoss, TextAmount)

void RewardUserLeagueItem::UpdateUI(int difficulty) {
  icon->SetActive(GlobalLooks::GetLevelHard(difficulty));
  imgBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(difficulty));
  TextAmount->SetText("x" + std::to_string(difficulty + 2));
}
