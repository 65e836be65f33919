#include "menus/widgets/RewardUserLeagueItem.h"

#include "engine/ui/Label.h"
#include "startup/config/GlobalInfo.h"

FIELDS_OF(RewardUserLeagueItem, icon, imgBoss, TextAmount)

void RewardUserLeagueItem::UpdateUI(int difficulty) {
  icon->SetActive(GlobalInfo::GetLevelHard(difficulty));
  imgBoss->SetSprite(GlobalInfo::I->GetSpriteSkullMain(difficulty));
  TextAmount->SetText("x" + std::to_string(difficulty + 2));
}
