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

static void LightUp(Object* fire, float delay) {
  fire->SetLocalScale(0);
  Tweens::Scale(fire, 1, 0.5f).SetDelay(delay).SetEase(eEase::OutBack).OnStart([] { CoreGameSoundExt::PlayRising("TorchLit"); });
}

static void PlayNext() {
  Curtain::Close(Do(&Challenge(), [] { Challenge().StartCurrentLevelChallenge(); }));
}

// ---- Its levels

void ChallengePopup::Show(CHALLENGE_TYPE type) { BaseMenu::Show(identifier, {type}); }

void ChallengePopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  type = initParams.Get(0, CHALLENGE_TYPE::PLAY);
  Challenge().ShowTimeOn(*timeBoard);
  int current = Challenge().GetCurrentChallengeIndex();
  bool isWon = type == CHALLENGE_TYPE::PLAY && !BaseMenu::IsShow(ChallengeMenu::identifier);
  for (size_t i = 0; i < LevelItems.size(); i++) {
    CHALLENGELEVEL_STATE state = Challenge().GetChallengeLevelState(int(i));
    LevelItems[i]->Find("lamp")->Get<Image>()->material = GlobalLooks::GetMaterialButtonGray(state != CHALLENGELEVEL_STATE::LOCK);
    Object* fire = LevelItems[i]->Find("fire");
    fire->SetActive(state == CHALLENGELEVEL_STATE::CLEAR);
    Tweens::Kill(fire);
    fire->SetLocalScale(1);
    if (isWon && int(i) == current - 1) LightUp(fire, 0.4f);
  }
  ButtonPlay->SetActive(type == CHALLENGE_TYPE::PLAY);
  ButtonContinue->SetActive(type == CHALLENGE_TYPE::WARNING);
  ButtonReplay->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonPlayOn_Hint->SetActive(type == CHALLENGE_TYPE::FAIL);
  ButtonQuit->SetActive(type == CHALLENGE_TYPE::WARNING);
  description->SetTerm(type == CHALLENGE_TYPE::FAIL      ? "ChallengeFailed_Name"
                       : type == CHALLENGE_TYPE::WARNING ? "UI_challenge_quit_desc"
                                                         : "ChallengeNext_Name",
                       {{"Level", std::to_string(current + 1)}});
}

// A warned player stays.
void ChallengePopup::HandleSafeChoice() {
  if (type == CHALLENGE_TYPE::WARNING) BaseMenu::Hide(identifier);
  else OnQuit();
}

void ChallengePopup::OnPlay() {
  auto play = [] { PlayNext(); };
  if (type == CHALLENGE_TYPE::WARNING) BaseMenu::Hide(identifier);
  else if (type == CHALLENGE_TYPE::PLAY) BaseMenu::Hide(identifier, {.onComplete = play});
  else BaseMenu::Hide(identifier, {.onComplete = [] { GameAds::ShowInterAds([](bool) { PlayNext(); }, "lose_quit"); }});
}

void ChallengePopup::OnHint() {
  Action<bool> help = Do(this, [this](bool watched) {
    if (!watched) return;
    Challenge().TakeHelp();
    if (IsClosing()) return;
    BaseMenu::Hide(identifier, {.onComplete = [] { BaseMenu::Show("Popup/HintPopup", {Action<>(&PlayNext)}); }});
  });
  GameAds::ShowReward(help, identifier, "button_hint_challenge");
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

// ---- Its beginning and its end

void ChallengeAlertPopup::ShowComplete(const std::vector<PrimitiveRewardInfo>& rewards) { BaseMenu::Show(identifier, {rewards}); }

void ChallengeAlertPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  Challenge().SetHasShownNotify(true);
  const auto* given = initParams ? initParams.As<std::vector<PrimitiveRewardInfo>>(0) : nullptr;
  isComplete = given;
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
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [won = GivenRewards::Of(rewards)] {
    Challenge().GoHome();
    BaseChestRewardPopup::ShowGiven(won);
  })});
}

int ChallengeAlertPopup::PriorityAtHome() {
  return Challenge().isShowPopupEvent() && Challenge().IsShowInMain() && !Challenge().isAfterLoss;
}

Routine ChallengeAlertPopup::CRShowAtHome() { return Home::CRWaitToShowPopup(identifier); }

// ---- The pyramid

void ChallengeLevelItem::UpdateUI() {
  CHALLENGELEVEL_STATE state = Challenge().GetChallengeLevelState(challengeIndex);
  bool wasLit = std::exchange(isLit, state == CHALLENGELEVEL_STATE::CLEAR);
  TextLevelName->SetText(std::to_string(challengeIndex + 1));
  ImgBackground->material = GlobalLooks::GetMaterialButtonGray(state != CHALLENGELEVEL_STATE::LOCK);
  Indicator->SetActive(state == CHALLENGELEVEL_STATE::UNLOCK);
  Fire->SetActive(isLit);
  Tweens::Kill(Fire.Get());
  Fire->SetLocalScale(1);
  if (isLit && !wasLit) LightUp(Fire, 0.3f + 0.15f * float(challengeIndex));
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
  int opening = timesOpened;
  auto isShown = [this, opening] { return ActiveInTree() && timesOpened == opening; };
  Action<> ready = Do(this, [=, this] {
    if (isShown()) OnReady();
  });
  Action<> failed = Do(this, [=, this] {
    if (isShown()) OnFailed();
  });
  Challenge().CheckChallenge(ready, failed);
}

void ChallengeMenu::OnReady() {
  eTitleBannerType look = Challenge().saveData.titleBannerType;
  ribbon->SetSprite(look == eTitleBannerType::Yellow ? yellowRibbon : look == eTitleBannerType::Red ? redRibbon : blueRibbon);
  imgBoss->SetActive(look != eTitleBannerType::Blue ||
                     Challenge().isClearMapChallenge());  // he wakes on hard days, and from the last lamp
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

// ---- Its button

void ChallengeButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventDailyChallengePopup::identifier);
}

void ChallengeButtonMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  Challenge().ShowTimeOn(*timeBoard);
}
