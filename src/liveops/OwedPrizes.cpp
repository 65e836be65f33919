#include "liveops/OwedPrizes.h"

#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeGift.h"
#include "menus/main/HomeStep.h"

FIELDS_OF(OwedPrizes)

void OwedPrizes::Awake() {
  ManualSingletonMono::Awake();
  Home::SetStep(eHomeStep::EventRest, {.gift = &TakeGift, .priority = &GiftPriority, .kind = eHomeKind::Gift});
}

void OwedPrizes::Add(eDynamicEventType event, const GivenRewards& given) {
  if (given.IsEmpty()) return;
  std::string name = NameOf(event) + "_Name";
  if (!std::ranges::count(names, name)) names.push_back(name);
  owed.Add(given);
}

int OwedPrizes::GiftPriority() { return I->owed.IsEmpty() ? 0 : HomeStep::URGENT + int(I->owed.infos.size()); }

HomeGift OwedPrizes::TakeGift() {
  return {std::exchange(I->owed, {}),
          {.textTitle = I->names[0], .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03},
          std::exchange(I->names, {})};
}
