// TimedBattlePopups.cpp: the timed battle's popup, and its chest.
#include "events/showdown/TimedBattlePopups.h"

#include "engine/core/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/showdown/BattleTugBar.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "events/showdown/TimedBattlePlates.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"
#include "player/times/FreeAgain.h"
#include "startup/GameManager.h"

// The popup leads through the battle by its status: an invitation with a search, then the running
// scores, then the result. UpdateUI redraws everything from the manager's state, on opening and
// whenever OnBattleChanged is raised, so the buttons only change that state or close the popup. A
// lost battle is cleared when the popup has closed. A won one is handed on to the chest popup,
// which claims the prize when its button is tapped.
FIELDS_OF(EventInstantShowdownPopup, timeBoardItem, textInfo, avatarItemPlayer, avatarItemOpponent, textAvatarPlayer,
          textAvatarOpponent, tugBar, listImgBooster, groupChest, groupLost, textRules, unknown, btnStart, btnPlay, btnOK)
FIELDS_OF(EventInstantShowdownRewardPopup, chest)
METHODS_OF(EventInstantShowdownPopup, OnStartButtonClick, OnPlayButtonClick, OnOKButtonClick)
METHODS_OF(EventInstantShowdownRewardPopup, OnRewardButtonClick)

using eBattle = EventInstantShowdownManager::eBattleStatus;

// The same manager also leads the duels. These popups know only its timed battle.
static EventInstantShowdownManager& Battle() { return InstantShowdown(); }

// ---- The battle

void EventInstantShowdownPopup::OnEnable() {
  Listen(EventInstantShowdownManager::OnBattleChanged, &EventInstantShowdownPopup::UpdateUI);
}

// The battle must be brought up to date first, since its time may have run out while nobody asked.
// An ended battle stays news until it is claimed.
bool EventInstantShowdownPopup::HasNews() {
  Battle().UpdateBattle();
  return Battle().HasBattleNews();
}

void EventInstantShowdownPopup::Init(const MenuParams& initParams) {
  // Both flags belong to one showing of the popup, so a new one may search and play the result's
  // sound again.
  isSearching = hasPlayedResult = false;
  Battle().UpdateBattle();
  textAvatarPlayer->SetText(GameDataProfile::I->SeenName());
  avatarItemPlayer->UpdateUI(GameDataProfile::I->Avatar());
  for (const Ref<Image>& image : listImgBooster) TimedBattlePlates::ShowTargetBooster(image);
  const std::vector<PrimitiveRewardInfo> prize = Battle().BattleRewards();
  GlobalRewards::UpdateRewardItemChest(prize, rewards, groupChest, {});
  // Prizes are looked up by the item's position, so rewards must not hold more items than prize
  // has entries.
  for (size_t i = 0; i < rewards.size(); i++) rewards[i]->SetUI(prize[i]);
  UpdateUI();
  // The lobby showed its button before the battle became unavailable, and the player has tapped it just now.
  if (Battle().battleStatus() == eBattle::None && !Battle().CanStartBattle()) HandleSafeChoice();
}

// May run several times while the popup is open, so each visit sets every group and button anew.
// The chest is visible before and during the battle as well, as the prize to be won; only a defeat
// replaces it.
void EventInstantShowdownPopup::UpdateUI() {
  const eBattle status = Battle().battleStatus();
  btnStart->SetActive(status == eBattle::None);
  btnPlay->SetActive(status == eBattle::InBattle);
  btnOK->SetActive(status == eBattle::EndBattle);
  // Whole minutes: 900 seconds give 15, and 90 give 1.
  const int64_t minutes = Battle().saveData.configDurationBattle / 60;
  textRules->SetTerm("TimedBattleRules_Name", {{"Minutes", std::to_string(minutes)}});
  TimedBattlePlates::ShowText(textInfo, "TimedBattleText_Name");
  const bool isLost = status == eBattle::EndBattle && !Battle().isPlayerWin();
  groupChest->SetActive(!isLost);
  groupLost->SetActive(isLost);

  if (status == eBattle::None) ShowInvitation();
  else ShowScores();
  if (status == eBattle::InBattle) timeBoardItem->SetTimeOfStopwatch(Battle().BattleEnd());
  // Must come after the texts above, because it replaces both textInfo and textRules with those of
  // the result.
  if (status == eBattle::EndBattle) ShowResult();
  Battle().SetBattleSeen();
}

void EventInstantShowdownPopup::ShowInvitation() {
  // The question mark makes room for the changing faces while the search runs.
  unknown->SetActive(!isSearching);
  textAvatarOpponent->SetText("?");
  tugBar->Show(Battle().battleScore(), 0, BattleTugBar::eMove::AtOnce);
  timeBoardItem->SetStart();
}

void EventInstantShowdownPopup::ShowScores() {
  const BotPlayerData& opponent = Battle().userBot();
  unknown->SetActive(false);
  textAvatarOpponent->SetText(opponent.Name);
  avatarItemOpponent->UpdateUI(ProfileConfig::I->GetAvatar(opponent.AvatarId));
  tugBar->Show(Battle().battleScore(), opponent.Score, BattleTugBar::eMove::Slowly);
}

void EventInstantShowdownPopup::ShowResult() {
  // Sets the end of the result's time, which the clock below reads. A time that already runs is
  // left alone, so opening the popup again doesn't prolong it.
  Battle().saveData.BeginResult(Battle().saveData.Now());
  Battle().SetDataChanged();
  const bool isWon = Battle().isPlayerWin();
  TimedBattlePlates::ShowText(textInfo, "UI_intant_showdown_result_desc");
  const bool isResultOfToday = !FreeAgain::TIMED_BATTLE.IsOpen();  // Else the player can begin the next battle at once.
  // Tomorrow is promised only if today's battle is used up and the event still runs then.
  const bool isNextTryTomorrow = isResultOfToday && Battle().CanBattleTomorrow();
  const char* lost = isNextTryTomorrow ? "TimedBattleTomorrow_Name" : "TimedBattleLost_Name";
  textRules->SetTerm(isWon ? "TimedBattleWon_Name" : lost, {{"Name", Battle().userBot().Name}});
  btnOK->GetInChildren<Label>(true)->SetTerm(isWon ? "Open_Name" : "Continue_Name");
  // When the time is over, the popup goes on as if the button had been tapped.
  timeBoardItem->SetTimeOfStopwatch(Battle().saveData.durationResult, Do(this, [this] { OnOKButtonClick(); }));
  // A redraw must not play the sound a second time.
  if (hasPlayedResult) return;
  hasPlayedResult = true;
  CoreGameSoundExt::PlaySound(isWon ? "YouWin" : "Lose2");
}

// The faces are only for show: about 15 random ones in 1.5 seconds. The real opponent appears when
// ShowScores reads it from the manager.
Routine EventInstantShowdownPopup::CRSearch() {
  constexpr float SECONDS_PER_FACE = 0.1f, SEARCH_SECONDS = 1.5f;
  SoundController::I->PlaySound(eSoundInfoType::reward_spin);
  for (float passed = 0; passed < SEARCH_SECONDS; passed += SECONDS_PER_FACE) {
    avatarItemOpponent->UpdateUI(Random::Game().Pick(ProfileConfig::I->Avatars()));
    co_await RealSeconds(SECONDS_PER_FACE);
  }
  SoundController::I->StopSoundOne(eSoundInfoType::reward_spin);
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  // Must be cleared before the choice below, since HandleSafeChoice refuses to close the popup
  // during a search.
  isSearching = false;
  const bool isStillPossible = Battle().CanStartBattle();  // The event may have ended during the search.
  if (isStillPossible) Battle().StartBattle();
  else HandleSafeChoice();
}

void EventInstantShowdownPopup::OnStartButtonClick() {
  // A second tap during the search would start a second routine, and with it a second battle.
  if (IsClosing() || isSearching) return;
  if (!GameManager::CheckNetwork()) return;  // No booster would count.
  isSearching = true;
  unknown->SetActive(false);
  StartRoutine(CRSearch());
}

void EventInstantShowdownPopup::OnPlayButtonClick() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void EventInstantShowdownPopup::OnOKButtonClick() {
  if (IsClosing()) return;
  // The outcome is asked once the popup is hidden. A defeat is claimed here, which gives nothing
  // but makes room for the next battle. A win is left unclaimed until the chest is opened.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (Battle().isPlayerWin()) BaseMenu::Show(EventInstantShowdownRewardPopup::identifier);
    else Battle().ClaimBattle();
  }});
}

void EventInstantShowdownPopup::HandleSafeChoice() {
  // Leaving a finished battle counts as tapping its button, so the result can't be passed over.
  // During a search the popup stays open.
  if (Battle().battleStatus() == eBattle::EndBattle) OnOKButtonClick();
  else if (!isSearching) BaseMenu::Hide(identifier, {});
}

// ---- Its chest

void EventInstantShowdownRewardPopup::Init(const MenuParams&) {
  chest->SetUI(eChestType::Chest13);
  // The idle motion follows only when the entrance is complete.
  chest->PlayAnimIn(0, Do(this, [this] { chest->PlayAnimIdle(); }));
}

void EventInstantShowdownRewardPopup::OnRewardButtonClick() {
  if (IsClosing()) return;
  // Claiming comes before anything is shown, so the popup that follows shows what was really
  // given. With an empty prize this one just closes.
  const GivenRewards prize = Battle().ClaimBattle();  // Empty if the next window has begun meanwhile, and has paid the prize.
  if (!prize.IsEmpty()) BaseChestRewardPopup::ShowGiven(prize, {.chestType = chest->Type()});
  BaseMenu::Hide(identifier);
}
