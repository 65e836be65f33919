// OwedPrizes.cpp: hands prizes to the home, which shows them as one gift.
#include "liveops/OwedPrizes.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeGift.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "startup/GameManager.h"

// `rewards` holds only the list inside `owed`. Its coins object isn't saved.
FIELDS_OF(OwedPrizes::SaveData, rewards, names)
FIELDS_OF(OwedPrizes)

void OwedPrizes::Awake() {
  ManualSingletonMono::Awake();
  GameManager::OnRegisterSaveData.Add(this, &OwedPrizes::RegisterSaveData);
  GameManager::OnStartPlayLevel.Add(this, &OwedPrizes::OnStartPlayLevel);
  // The home asks GiftPriority whether something waits, and fetches it with TakeGift.
  Home::SetStep(eHomeStep::EventRest, {.gift = &TakeGift, .priority = &GiftPriority, .kind = eHomeKind::Gift});
}

void OwedPrizes::Add(eDynamicEventType event, const GivenRewards& given) {
  if (given.IsEmpty()) return;
  // A term, not a readable name. An event that gives twice is named once, while its rewards add
  // up.
  const std::string name = NameOf(event) + "_Name";
  const bool isNamed = std::ranges::count(names, name) > 0;
  if (!isNamed) names.push_back(name);
  owed.Add(ForHome(given));
  SetDataChanged();
  // Saved at once, so the list survives if the game is closed before the home shows it.
  SaveGameManager::I->SaveInPlaceAsync();
  Home::ShowGift(eHomeStep::EventRest);
}

GivenRewards OwedPrizes::ForHome(GivenRewards given) {
  const bool isAtHomeSoon = MainMenu::IsHomeInFront() || LoadingMenu::IsShowing();
  if (!isAtHomeSoon) {
    // Away from home the coins count immediately. Otherwise they stay hidden and are remembered
    // for OnStartPlayLevel.
    given.Land();
  } else if (given.coins) {
    given.coins->LeaveToHome();
    hiddenCoins.push_back(given.coins);
  }
  return given;
}

// The player starts a level before the home has shown the coins. They count from now on.
void OwedPrizes::OnStartPlayLevel() {
  // The list is emptied before any coins land, so none land from it twice. Coins that no longer
  // exist are skipped.
  const std::vector<std::weak_ptr<CoinsOnTheWay>> landing = std::move(hiddenCoins);
  hiddenCoins.clear();
  for (const std::weak_ptr<CoinsOnTheWay>& hidden : landing)
    if (std::shared_ptr<CoinsOnTheWay> coins = hidden.lock()) coins->Land();
}

// ---- For the home

int OwedPrizes::GiftPriority() {
  const bool isNothingOwed = I->owed.IsEmpty();
  // 0 when nothing waits. Three rewards give URGENT + 3, so a longer list ranks higher.
  return isNothingOwed ? 0 : HomeStep::URGENT + int(I->owed.infos.size());
}

HomeGift OwedPrizes::TakeGift() {
  // Needs at least one name, which Add ensures. Initializers run in order, so the title is read
  // before `names` is moved away.
  HomeGift gift{
      .given = std::move(I->owed),
      .look = {.textTitle = I->names.front(), .textInfo = "OfferRest_Name", .chestType = eChestType::Chest03},
      .names = std::move(I->names),
  };
  I->owed = {};
  I->names.clear();
  I->SetDataChanged();
  SaveGameManager::I->SaveInPlaceAsync();  // If the game is killed while this is shown, it isn't shown a second time.
  return gift;
}

// ---- Its record

std::string OwedPrizes::GetData() { return Json::Write(SaveData{owed.infos, names}); }

void OwedPrizes::SetData(const std::string& data) {
  const auto saved = Json::ReadNew<SaveData>(data);
  // Restored without coins, so nothing is hidden from the counter for them here.
  owed = {.infos = saved.rewards};
  names = saved.names;
}

void OwedPrizes::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("OwedPrizes", this); }
