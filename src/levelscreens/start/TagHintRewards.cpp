// TagHintRewards.cpp: finds the events that give more for a first try.
#include "levelscreens/start/TagHintRewards.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "social/league/UserLeagueManager.h"

// Shows the factor of a banner beside the events that can collect now. TagHintRewards hands the
// text to each item, which decides for itself whether it is visible. The container then reads that
// answer to place the plus signs, and hides itself if no item is left.
ENUM_NAMES(eTagHintType)
FIELDS_OF(TagHintInfo, tagHintType, imgReward, textAmount, Optional(plus))
FIELDS_OF(TagHintRewards, listRewardItem, textInfoHint)

// ---- TagHintInfo

// The picture of what the league counts now. Null if it counts stars: a level never gives more than three of them.
static Res<Sprite> LeagueTarget() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  const eUserLeagueType race = league.saveData.CurrentEvent;
  if (!league.IsAvailableToCollect() || race == eUserLeagueType::StarRace) return {};
  return league.userLeagueAssetConfig->GetSpriteTarget(race);
}

static bool CollectsItems() {
  BaseDynamicEvent* items = BaseDynamicEvent::Find(eDynamicEventType::CollectItems);
  return items && items->IsAvailableToCollect();
}

void TagHintInfo::UpdateUI(const std::string& strAmount) {
  CheckETagHintType();
  textAmount->SetText(strAmount);
}

void TagHintInfo::CheckETagHintType() {
  const Res<Sprite> target = tagHintType == eTagHintType::UserLeague ? LeagueTarget() : nullptr;
  if (target) imgReward->SetSprite(target);
  // The league needs a picture to be shown, while collected items keep the picture they have. The
  // type None is never shown.
  const bool isShown = target || (tagHintType == eTagHintType::CollectItem && CollectsItems());
  SetActive(isShown);
  UpdatePlus(isShown);
}

void TagHintInfo::UpdatePlus(bool isActive) {
  if (plus) plus->SetActive(isActive);
}

// ---- TagHintRewards

void TagHintRewards::UpdateUI(GlobalLooks::Banner banner) {
  const std::string factor = std::to_string(GlobalLooks::GetMultiValue(banner));
  textInfoHint->SetValue("x", factor);
  bool isAnyShown = false;
  for (const Ref<TagHintInfo>& item : listRewardItem) {
    item->UpdateUI("x" + factor);
    if (!item->object->ActiveSelf()) continue;
    const bool isFirst = !isAnyShown;
    // A visible item has just switched its plus on. The first one has nothing before it, so with
    // the league hidden the items read x2, not + x2.
    if (isFirst) item->UpdatePlus(false);
    isAnyShown = true;
  }
  SetActive(isAnyShown);
}
