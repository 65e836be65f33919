// ChallengePopups.cpp: what comes between the levels of the daily challenge.
#include "events/challenge/ChallengePopups.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/ChallengeMenu.h"
#include "events/challenge/EventDailyChallengePopup.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/QuitPopup.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "sales/GameAds.h"
#include "startup/GameManager.h"

// Leads the player from one level of the challenge to the next, and invites to the event at home.
// ChallengePopup::Init notes the type and whether the map lies below, and the buttons and the safe
// choice decide by these two where to go. When another screen or a level follows, it starts in
// onComplete, after the popup has been hidden. The states of the levels and the moves between
// screens come from DailyChallenge(). ChallengeAlertPopup is either an invitation or a display of
// rewards, depending on what it was opened with.
ENUM_NAMES(CHALLENGE_TYPE)
FIELDS_OF(ChallengePopup, LevelItems, description, timeBoard, ButtonPlay, ButtonContinue, ButtonReplay, ButtonPlayOn_Hint,
          ButtonQuit)
FIELDS_OF(ChallengeAlertPopup, start, complete, itemRewards, closeButton, timeBoard)
FIELDS_OF(ChallengeButtonMain)
METHODS_OF(ChallengePopup, OnPlay, OnHint, OnQuit)
METHODS_OF(ChallengeAlertPopup, OnPlayOn, OnClaim)
eDynamicEventType ChallengeButtonMain::eventType() const { return ChallengeManager::TYPE; }

// ---- Between the levels

void ChallengePopup::Show(CHALLENGE_TYPE type) { BaseMenu::Show(identifier, {type}); }

void ChallengePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  type = initParams.Get(0, CHALLENGE_TYPE::PLAY);
  DailyChallenge().ShowTimeOn(*timeBoard);
  // Noted once at the opening, because OnQuit needs it later to know whether there is a level to
  // leave or just a popup to close.
  isOverMap = BaseMenu::IsShow(ChallengeMenu::identifier);
  const int nextLevel = DailyChallenge().GetCurrentChallengeIndex();
  const bool isAfterWin = type == CHALLENGE_TYPE::PLAY && !isOverMap;
  for (int i = 0; i < int(LevelItems.size()); i++) {
    const Object& item = *LevelItems[size_t(i)];
    ChallengeLamp::Show(item.Find("lamp")->Get<Image>(), item.Find("fire"), DailyChallenge().GetChallengeLevelState(i));
    // The next level is the one after the level just won: if it is 3, lamp 2 flares up. If it is
    // 0, the comparison is with -1 and no lamp matches. Over the map nothing was won just now, so
    // the lamps burn without a flare.
    const bool wasWonJustNow = isAfterWin && i == nextLevel - 1;
    if (wasWonJustNow) ChallengeLamp::Light(item.Find("fire"), 0.4f);
  }
  ButtonPlay->SetActive(type == CHALLENGE_TYPE::PLAY);
  ButtonContinue->SetActive(type == CHALLENGE_TYPE::WARNING);
  ButtonReplay->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonPlayOn_Hint->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonQuit->SetActive(type == CHALLENGE_TYPE::WARNING);
  const char* term = "ChallengeNext_Name";
  if (type == CHALLENGE_TYPE::FAIL) term = "ChallengeFailed_Name";
  else if (type == CHALLENGE_TYPE::WARNING) term = "UI_challenge_quit_desc";
  // Levels count from 0, but the player reads them from 1: index 2 becomes "3".
  description->SetTerm(term, {{"Level", std::to_string(nextLevel + 1)}});
}

// After a warning the safe choice is to stay in the level.
void ChallengePopup::HandleSafeChoice() {
  if (type == CHALLENGE_TYPE::WARNING) BaseMenu::Hide(identifier);
  else OnQuit();
}

void ChallengePopup::OnPlay() {
  switch (type) {
    case CHALLENGE_TYPE::WARNING: return BaseMenu::Hide(identifier);  // The level goes on.
    case CHALLENGE_TYPE::PLAY: return BaseMenu::Hide(identifier, {.onComplete = [] { DailyChallenge().PlayNext(); }});
    case CHALLENGE_TYPE::FAIL:
      // The level starts again whatever the ad reports, so a missing ad can't hold the player up.
      return BaseMenu::Hide(identifier,
                            {.onComplete = [] { GameAds::ShowInterAds([](bool) { DailyChallenge().PlayNext(); }, "lose_quit"); }});
  }
}

void ChallengePopup::OnHint() {
  Action<bool> onAnswer = Do(this, [this](bool isWatched) {
    if (!isWatched) return;
    // The help is granted before the check for closing. If the popup is already on its way out
    // when the video ends, the player still gets what was earned, and only the hint popup is left
    // out. That popup receives the action that starts the level.
    DailyChallenge().TakeHelp();
    if (IsClosing()) return;
    BaseMenu::Hide(identifier,
                   {.onComplete = [] { BaseMenu::Show("Popup/HintPopup", {Action<>([] { DailyChallenge().PlayNext(); })}); }});
  });
  GameAds::ShowReward(onAnswer, identifier, "button_hint_challenge");
}

void ChallengePopup::OnQuit() {
  // Opened over the map, the popup only has to disappear, as the map is still there.
  if (isOverMap) return BaseMenu::Hide(identifier);
  if (type != CHALLENGE_TYPE::WARNING) {
    // After a win or a loss the curtain hides the level first, then the map takes its place.
    IngameMenu::CloseCurtain();
    return BaseMenu::Hide(identifier, {.onComplete = [] { DailyChallenge().ShowMap(); }});
  }
  // Here the player really leaves a running level. Both branches end in QuitPopup::Quit; the
  // setting only decides whether an ad comes before it.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (GameRemoteConfig::I->IsShowAdsBackToMain()) GameAds::ShowInterAds([](bool) { QuitPopup::Quit(); }, "pause_quit");
    else QuitPopup::Quit();
  }});
}

// ---- The invitation, and the end of a day

void ChallengeAlertPopup::ShowComplete(const std::vector<PrimitiveRewardInfo>& rewards) { BaseMenu::Show(identifier, {rewards}); }

void ChallengeAlertPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  DailyChallenge().SetHasShownNotify(true);
  // ShowComplete passes the rewards. Without them the popup invites.
  const auto* given = initParams ? initParams.As<std::vector<PrimitiveRewardInfo>>(0) : nullptr;
  // What counts is whether a list was passed, not what is in it: an empty list still gives the
  // display of rewards.
  isComplete = given != nullptr;
  rewards = given ? *given : std::vector<PrimitiveRewardInfo>();
  start->SetActive(!isComplete);
  complete->SetActive(isComplete);
  closeButton->SetActive(!isComplete);
  DailyChallenge().ShowTimeOn(*timeBoard);
  // An invitation is finished here. The items and the sound belong to the rewards alone.
  if (!isComplete) return;
  GlobalRewards::UpdateRewardItemChest(rewards, items, itemRewards, {});
  // Items and rewards are matched by position, so there must not be more items than rewards.
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(rewards[i]);
  CoreGameSoundExt::PlaySound("LevelClearReward");
}

void ChallengeAlertPopup::HandleSafeChoice() {
  if (isComplete) OnClaim();
  else BaseMenu::Hide(identifier);
}

void ChallengeAlertPopup::OnPlayOn() {
  BaseMenu::Hide(identifier, {.onComplete = [] { BaseMenu::Show(EventDailyChallengePopup::identifier); }});
}

void ChallengeAlertPopup::OnClaim() {
  // The safe choice leads here as well, so a second call can come while the popup is closing. It
  // must not start the way home twice.
  if (IsClosing()) return;
  IngameMenu::CloseCurtain();
  // The action carries its own copy of the rewards, made at the tap. The way home comes first, and
  // the chest is shown after it.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [given = GivenRewards::Of(rewards)] {
    DailyChallenge().GoHome();
    BaseChestRewardPopup::ShowGiven(given);
  })});
}

int ChallengeAlertPopup::PriorityAtHome() {
  // One failed condition is enough for priority 0. After a loss, for example, the invitation
  // doesn't come even if the event is running.
  const bool canInvite = DailyChallenge().isShowPopupEvent() && DailyChallenge().IsShowInMain() && !DailyChallenge().isAfterLoss;
  return canInvite ? 1 : 0;
}

Routine ChallengeAlertPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }

// ---- The button on the home

void ChallengeButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  // The base class handles the tap in any case, but the calendar opens only if CheckNetwork
  // returns true.
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventDailyChallengePopup::identifier);
}

void ChallengeButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  DailyChallenge().ShowTimeOn(*timeBoard);
}
