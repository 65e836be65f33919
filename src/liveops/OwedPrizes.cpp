#include "liveops/OwedPrizes.h"

#include "config/CoinsOnTheWay.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeGift.h"
#include "menus/main/HomeStep.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "startup/GameManager.h"

FIELDS_OF(OwedPrizes)

void OwedPrizes::Awake() {
  ManualSingletonMono::Awake();
  GameManager::OnStartPlayLevel.Add(this, &OwedPrizes::OnStartPlayLevel);
  Home::SetStep(eHomeStep::EventRest, {.gift = &TakeGift, .priority = &GiftPriority, .kind = eHomeKind::Gift});
}

void OwedPrizes::Add(eDynamicEventType event, const GivenRewards& given) {
  if (given.IsEmpty()) return;
  std::string name = NameOf(event) + "_Name";
  if (!std::ranges::count(names, name)) names.push_back(name);
  owed.Add(ForHome(given));
  Home::ShowGift(eHomeStep::EventRest);
}

GivenRewards OwedPrizes::ForHome(GivenRewards given) {
  if (!MainMenu::IsHomeInFront() && !LoadingMenu::IsShowing()) {
    given.Land();
  } else if (given.coins) {
    given.coins->LeaveToHome();
    waiting.push_back(given.coins);
  }
  return given;
}

void OwedPrizes::OnStartPlayLevel() {
  for (const auto& each : std::exchange(waiting, {}))
    if (std::shared_ptr<CoinsOnTheWay> coins = each.lock()) coins->Land();
}

int OwedPrizes::GiftPriority() { return I->owed.IsEmpty() ? 0 : HomeStep::URGENT + int(I->owed.infos.size()); }

HomeGift OwedPrizes::TakeGift() {
  return {std::exchange(I->owed, {}),
          {.textTitle = I->names[0], .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03},
          std::exchange(I->names, {})};
}
