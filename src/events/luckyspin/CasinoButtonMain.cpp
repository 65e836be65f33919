// CasinoButtonMain.cpp: tells when the next free spin is due.
#include "events/luckyspin/CasinoButtonMain.h"

#include "config/remote/RemoteGates.h"
#include "events/luckyspin/LuckySpinPopup.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"

// Ties the button on the home to the day's spins: it shows while a spin is left, its board tells
// when the next free one is due, and each use of the wheel that GameData announces makes the home
// update it. A tap opens the wheel, or the unlock popup while the wheel is locked.
FIELDS_OF(CasinoButtonMain)
eDynamicEventType CasinoButtonMain::eventType() const { return eDynamicEventType::LuckySpin; }

bool CasinoButtonMain::CanShow() const {
  const LuckySpinManager& wheel = *LuckySpinManager::I;
  // IsTodaySpinAll is already true at 6 spins, when the video spin is still open; so the button
  // stays for 0 to 6 spins and goes at 7.
  const bool hasSpinLeft = !wheel.IsTodaySpinAll() || wheel.CanSpinForVideo();
  return ButtonMainBase::CanShow() && wheel.CheckUnlockCondition() && hasSpinLeft;
}

void CasinoButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (LuckySpinManager::I->CheckUnlockCondition()) BaseMenu::Show(LuckySpinPopup::identifier);
  else BaseMenu::Show("Popup/CasinoUnlockPopup", {nullptr, RemoteGates::Now().Unlock_Level_LuckySpin - 1});
}

void CasinoButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const auto showReady = Do(this, [this] { timeBoard->SetText("LuckySpinReady_Name", true); });
  if (LuckySpinManager::I->IsFreeSpinDue()) showReady.call();
  else timeBoard->SetUntilFree(FreeAgain::DAY, showReady);
}

void CasinoButtonMain::OnUseCasino() { Home::UpdateButton(type); }
void CasinoButtonMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(GameData::OnUseCasino, &CasinoButtonMain::OnUseCasino);
}
