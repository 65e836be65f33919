/*
 * Fills a row of hints with the multiplier of a banner. TagHintRewards hands the same text to each
 * TagHintInfo, which checks whether its own event is collecting now and hides itself if not. The
 * row then reads from their active state which hint comes first and whether there is anything to
 * show.
 */
#include "gameplay/interface/TagHintRewards.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "liveops/eDynamicEventType.h"
#include "social/league/UserLeagueManager.h"

ENUM_NAMES(eTagHintType)
FIELDS_OF(TagHintInfo, tagHintType, imgReward, textAmount, Optional(plus))
FIELDS_OF(TagHintRewards, listRewardItem, textInfoHint)

// ---- TagHintInfo

// What the league counts now, unless it counts stars: no level has more than three.
static Res<Sprite> LeagueTarget() {
  const UserLeagueManager& league = *UserLeagueManager::I;
  eUserLeagueType race = league.saveData.CurrentEvent;
  // An empty sprite also tells CheckETagHintType to hide the hint.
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
  Res<Sprite> target = tagHintType == eTagHintType::UserLeague ? LeagueTarget() : nullptr;
  if (target) imgReward->SetSprite(target);
  // A hint for collected items keeps the picture it has; only the league's picture changes with
  // the race.
  bool shown = target || (tagHintType == eTagHintType::CollectItem && CollectsItems());
  SetActive(shown);
  UpdatePlus(shown);
}

void TagHintInfo::UpdatePlus(bool isActive) {
  if (plus) plus->SetActive(isActive);
}

// ---- TagHintRewards

void TagHintRewards::UpdateUI(GlobalLooks::Banner banner) {
  std::string multiplier = std::to_string(GlobalLooks::GetMultiValue(banner));
  textInfoHint->SetValue("x", multiplier);
  bool first = true;
  for (const Ref<TagHintInfo>& item : listRewardItem) {
    item->UpdateUI("x" + multiplier);
    if (!item->object->ActiveSelf()) continue;
    // The plus stands between hints, so the first visible one has none. If only the second of two
    // is active, it loses its plus.
    if (first) item->UpdatePlus(false);
    first = false;
  }
  // Still true if no hint was visible; then the whole row hides.
  SetActive(!first);
}
