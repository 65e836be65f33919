/*
 * Shows a banner's multiplier beside each event that can be collected for now. Each TagHintInfo
 * decides whether it is seen; TagHintRewards then corrects the plus signs and hides itself if no
 * entry is left.
 */
#include "menus/widgets/TagHintRewards.h"

#include "engine/ui/Label.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/eDynamicEventType.h"
#include "startup/config/GlobalLooks.h"

NAMES_OF(eTagHintType, None, UserLeague, CollectItem)
FIELDS_OF(TagHintInfo, tagHintType, imgReward, textAmount, Optional(plus))
FIELDS_OF(TagHintRewards, listRewardItem, textInfoHint)

// ---- TagHintInfo

static bool Collects(eDynamicEventType type) {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  return event && event->IsAvailableToCollect();
}

void TagHintInfo::UpdateUI(const std::string& strAmount) {
  CheckETagHintType();
  textAmount->SetText(strAmount);
}

void TagHintInfo::CheckETagHintType() {
  // An entry of type None matches neither case, so it stays hidden.
  bool shown = (tagHintType == eTagHintType::UserLeague && Collects(eDynamicEventType::UserLeague)) ||
               (tagHintType == eTagHintType::CollectItem && Collects(eDynamicEventType::CollectItems));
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
    // Has to come before the check of ActiveSelf, since it sets that state and turns the plus on.
    item->UpdateUI("x" + multiplier);
    if (!item->object->ActiveSelf()) continue;
    // The first visible entry has nothing before it to add to. If the first of three is hidden,
    // the second loses its plus and the third keeps it.
    if (first) item->UpdatePlus(false);
    first = false;
  }
  SetActive(!first);
}
