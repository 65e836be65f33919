// GiftCommands.cpp: prepares each bonus, and shows its popup.
#include "tools/cheats/GiftCommands.h"

#include "engine/core/Text.h"
#include "events/dailybonus/DailyBonusChangeManager.h"
#include "events/dailybonus/DailyBonusChangePopup.h"
#include "events/dailybonus/DailyBonusPopup.h"
#include "framework/menus/BaseMenu.h"
#include "offers/dailyads/EventDailyAdsBonusManager.h"
#include "offers/purchasebonus/PurchaseBonusManager.h"
#include "offers/welcomeback/OfferWelcomeBackPopup.h"
#include "player/GameData.h"

// Brings the player's data into a state in which a bonus can be shown, where that is needed, and
// then opens its popup. Commands that open a popup close the testers' page, while those that only
// change data or can't show anything leave it open, so that their message can be read.
FIELDS_OF(GiftCommands)
METHODS_OF(GiftCommands, OnWelcomeBack, OnPurchaseBonus, OnDailyBonusChange, OnAddDailyBonus, OnActiveEventDailyBonus,
           OnEventDailyBonusAddIndex)

static bool IsBonusOpen() {
  return BaseMenu::IsShow(DailyBonusChangePopup::identifier) || BaseMenu::IsShow(DailyBonusPopup::identifier);
}

void GiftCommands::OnWelcomeBack() {
  ClosePage();
  BaseMenu::Show(OfferWelcomeBackPopup::identifier);
}

void GiftCommands::OnPurchaseBonus() {
  PurchaseBonusManager::TestShowPurchaseBonusPopup();
  // Availability is asked after the attempt, and decides only whether the page closes or explains
  // itself.
  if (!PurchaseBonusManager::I->IsAvailable()) Tell("It runs on some days only, and for players who have bought something");
  else ClosePage();
}

void GiftCommands::OnDailyBonusChange() {
  // Leaves the settings alone while a bonus popup is open, as they would change beneath it.
  if (IsBonusOpen()) return;
  ClosePage();
  DailyBonusChangeManager::I->ResetAllSetting();
  BaseMenu::Show(DailyBonusChangePopup::identifier);
}

void GiftCommands::OnAddDailyBonus() {
  GameData& player = *GameData::I;
  if (player.isMaxDailyBonus()) {
    player.ResetStatusReward();
    player.CheatAddDailyBonus();
    return OnDailyBonusChange();
  }
  // The day moves on only if the status of the present one is set. Otherwise the popup shows the
  // day as it stands.
  if (player.GetStatusReward(player.DailyBonusIndex())) player.CheatAddDailyBonus();
  ClosePage();
  if (!BaseMenu::IsShow(DailyBonusPopup::identifier)) BaseMenu::Show(DailyBonusPopup::identifier);
}

void GiftCommands::OnActiveEventDailyBonus() {
  constexpr int DAYS = 12;
  EventDailyAdsBonusManager::I->AddDay(DAYS);
  // The check must follow AddDay, so that it works with the later day.
  EventDailyAdsBonusManager::I->CheckAvailable();
  Tell(Text::Format("{0} days later for the bonus by video", DAYS));
}

void GiftCommands::OnEventDailyBonusAddIndex() {
  EventDailyAdsBonusManager& bonus = *EventDailyAdsBonusManager::I;
  bonus.saveData.indexData++;
  bonus.SetDataChanged();
  Tell(Text::Format("{0} rewards by video are open", bonus.indexData()));
}
