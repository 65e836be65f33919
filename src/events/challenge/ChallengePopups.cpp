// ChallengePopups.cpp: the screens of the daily challenge.
#include "events/challenge/ChallengePopups.h"

#include "config/GlobalLooks.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/EventDailyChallengePopup.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/QuitPopup.h"
#include "menus/main/Home.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"

ENUM_NAMES(CHALLENGE_TYPE)
FIELDS_OF(ChallengePopup, LevelItems, description, timeBoard, ButtonPlay, ButtonContinue, ButtonReplay, ButtonPlayOn_Hint,
          ButtonQuit)
FIELDS_OF(ChallengeAlertPopup, start, complete, itemRewards, closeButton, timeBoard)
FIELDS_OF(ChallengeLevelItem, challengeIndex, ImgBackground, Fire, Indicator, TextLevelName)
FIELDS_OF(ChallengeMenu, LevelItem, levels, imgBoss, IconLoading, btnQuickPlay, timeBoard, ribbon, blueRibbon, yellowRibbon,
          redRibbon)
FIELDS_OF(ChallengeButtonMain)
METHODS_OF(ChallengePopup, OnPlay, OnHint, OnQuit)
METHODS_OF(ChallengeAlertPopup, OnPlayOn, OnClaim)
METHODS_OF(ChallengeLevelItem, OnTap)
METHODS_OF(ChallengeMenu, OnQuickPlay, OnSetting)
eDynamicEventType ChallengeButtonMain::eventType() const { return ChallengeManager::TYPE; }

static ChallengeManager& Challenge() { return *ChallengeManager::I; }

static void LightLamp(Object* fire, float delay) {
  fire->SetLocalScale(0);
  Tweens::Scale(fire, 1, 0.5f).SetDelay(delay).SetEase(eEase::OutBack).OnStart([] { CoreGameSoundExt::PlayRising("TorchLit"); });
}

static void PlayNext() {
  Curtain::Close(Do(&Challenge(), [] { Challenge().StartCurrentLevelChallenge(); }));
}

// ---- Between the levels

void ChallengePopup::Show(CHALLENGE_TYPE type) { BaseMenu::Show(identifier, {type}); }

void ChallengePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  type = initParams.Get(0, CHALLENGE_TYPE::PLAY);
  Challenge().ShowTimeOn(*timeBoard);
  const int nextLevel = Challenge().GetCurrentChallengeIndex();
  const bool comesFromMap = BaseMenu::IsShow(ChallengeMenu::identifier);
  const bool isAfterWin = type == CHALLENGE_TYPE::PLAY && !comesFromMap;
  for (size_t i = 0; i < LevelItems.size(); i++) {
    const CHALLENGELEVEL_STATE state = Challenge().GetChallengeLevelState(int(i));
    LevelItems[i]->Find("lamp")->Get<Image>()->material = GlobalLooks::GetMaterialButtonGray(state != CHALLENGELEVEL_STATE::LOCK);
    Object* fire = LevelItems[i]->Find("fire");
    fire->SetActive(state == CHALLENGELEVEL_STATE::CLEAR);
    Tweens::Kill(fire);
    fire->SetLocalScale(1);
    const bool wasWonJustNow = isAfterWin && int(i) == nextLevel - 1;
    if (wasWonJustNow) LightLamp(fire, 0.4f);
  }
  ButtonPlay->SetActive(type == CHALLENGE_TYPE::PLAY);
  ButtonContinue->SetActive(type == CHALLENGE_TYPE::WARNING);
  ButtonReplay->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonPlayOn_Hint->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonQuit->SetActive(type == CHALLENGE_TYPE::WARNING);
  const char* term = "ChallengeNext_Name";
  if (type == CHALLENGE_TYPE::FAIL) term = "ChallengeFailed_Name";
  else if (type == CHALLENGE_TYPE::WARNING) term = "UI_challenge_quit_desc";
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
    case CHALLENGE_TYPE::PLAY: return BaseMenu::Hide(identifier, {.onComplete = [] { PlayNext(); }});
    case CHALLENGE_TYPE::FAIL:
      return BaseMenu::Hide(identifier, {.onComplete = [] { GameAds::ShowInterAds([](bool) { PlayNext(); }, "lose_quit"); }});
  }
}

void ChallengePopup::OnHint() {
  Action<bool> onAnswer = Do(this, [this](bool isWatched) {
    if (!isWatched) return;
    Challenge().TakeHelp();
    if (IsClosing()) return;
    BaseMenu::Hide(identifier, {.onComplete = [] { BaseMenu::Show("Popup/HintPopup", {Action<>(&PlayNext)}); }});
  });
  GameAds::ShowReward(onAnswer, identifier, "button_hint_challenge");
}

void ChallengePopup::OnQuit() {
  if (BaseMenu::IsShow(ChallengeMenu::identifier)) return BaseMenu::Hide(identifier);
  if (type != CHALLENGE_TYPE::WARNING) {
    IngameMenu::CloseCurtain();
    return BaseMenu::Hide(identifier, {.onComplete = [] { Challenge().ShowMap(); }});
  }
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (GameRemoteConfig::I->IsShowAdsBackToMain()) GameAds::ShowInterAds([](bool) { QuitPopup::Quit(); }, "pause_quit");
    else QuitPopup::Quit();
  }});
}

// ---- The invitation, and the end of a day

void ChallengeAlertPopup::ShowComplete(const std::vector<PrimitiveRewardInfo>& rewards) { BaseMenu::Show(identifier, {rewards}); }

void ChallengeAlertPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  Challenge().SetHasShownNotify(true);
  // ShowComplete passes the rewards. Without them the popup invites.
  const auto* given = initParams ? initParams.As<std::vector<PrimitiveRewardInfo>>(0) : nullptr;
  isComplete = given != nullptr;
  rewards = given ? *given : std::vector<PrimitiveRewardInfo>();
  start->SetActive(!isComplete);
  complete->SetActive(isComplete);
  closeButton->SetActive(!isComplete);
  Challenge().ShowTimeOn(*timeBoard);
  if (!isComplete) return;
  GlobalRewards::UpdateRewardItemChest(rewards, items, itemRewards, {});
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
  if (IsClosing()) return;
  IngameMenu::CloseCurtain();
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [given = GivenRewards::Of(rewards)] {
    Challenge().GoHome();
    BaseChestRewardPopup::ShowGiven(given);
  })});
}

int ChallengeAlertPopup::PriorityAtHome() {
  const bool canInvite = Challenge().isShowPopupEvent() && Challenge().IsShowInMain() && !Challenge().isAfterLoss;
  return canInvite ? 1 : 0;
}

Routine ChallengeAlertPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }

// ---- The map

void ChallengeLevelItem::UpdateUI() {
  const CHALLENGELEVEL_STATE state = Challenge().GetChallengeLevelState(challengeIndex);
  const bool wasLit = isLit;
  isLit = state == CHALLENGELEVEL_STATE::CLEAR;
  TextLevelName->SetText(std::to_string(challengeIndex + 1));
  ImgBackground->material = GlobalLooks::GetMaterialButtonGray(state != CHALLENGELEVEL_STATE::LOCK);
  Indicator->SetActive(state == CHALLENGELEVEL_STATE::UNLOCK);
  Fire->SetActive(isLit);
  Tweens::Kill(Fire.Get());
  Fire->SetLocalScale(1);
  if (isLit && !wasLit) LightLamp(Fire, 0.3f + 0.15f * float(challengeIndex));  // One lamp after the other.
}

void ChallengeLevelItem::OnTap() {
  if (Challenge().GetChallengeLevelState(challengeIndex) == CHALLENGELEVEL_STATE::UNLOCK)
    ChallengePopup::Show(CHALLENGE_TYPE::PLAY);
}

void ChallengeMenu::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &ChallengeMenu::OnEventChanged);
  Listen(GameData::OnDayPlayedChanged, &ChallengeMenu::OnNewDay);
}
void ChallengeMenu::OnNewDay() { Init(openedWith); }
void ChallengeMenu::OnEventChanged() {
  if (Challenge().HasEnded()) Challenge().GoHome();
}

void ChallengeMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  Challenge().ShowTimeOn(*timeBoard);
  levels->SetActive(false);
  btnQuickPlay->SetActive(false);
  IconLoading->SetActive(true);
  // The answer may come after the player has left the map, or opened it again. Then it belongs to no opening or to a former
  // one.
  const int opening = timesOpened;
  auto isSameOpening = [this, opening] { return ActiveInTree() && timesOpened == opening; };
  Action<> onComplete = Do(this, [=, this] {
    if (isSameOpening()) OnReady();
  });
  Action<> onFail = Do(this, [=, this] {
    if (isSameOpening()) OnFailed();
  });
  Challenge().CheckChallenge(onComplete, onFail);
}

void ChallengeMenu::OnReady() {
  const eTitleBannerType look = Challenge().saveData.titleBannerType;
  if (look == eTitleBannerType::Yellow) ribbon->SetSprite(yellowRibbon);
  else if (look == eTitleBannerType::Red) ribbon->SetSprite(redRibbon);
  else ribbon->SetSprite(blueRibbon);
  // The boss sleeps on blue days, until all lamps are lit.
  imgBoss->SetActive(look != eTitleBannerType::Blue || Challenge().isClearMapChallenge());
  IconLoading->SetActive(false);
  levels->SetActive(true);
  for (const auto& item : LevelItem) item->UpdateUI();
  btnQuickPlay->SetActive(Challenge().GetCurrentChallengeIndex() >= 0);
}

void ChallengeMenu::OnFailed() {
  Challenge().GoHome();
  if (GameManager::CheckNetwork()) MessageMenu::Show(eMessageText::ErrorAPI);
}

void ChallengeMenu::HandleSafeChoice() {
  Curtain::Close([] { Challenge().GoHome(); });
}
void ChallengeMenu::OnQuickPlay() { PlayNext(); }
void ChallengeMenu::OnSetting() { BaseMenu::Show("Popup/SettingPopup"); }

// ---- The button on the home

void ChallengeButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventDailyChallengePopup::identifier);
}

void ChallengeButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  Challenge().ShowTimeOn(*timeBoard);
}
