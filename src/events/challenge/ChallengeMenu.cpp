// ChallengeMenu.cpp: shows which levels of the day are won.
#include "events/challenge/ChallengeMenu.h"

#include "config/GlobalLooks.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/challenge/ChallengeManager.h"
#include "events/challenge/ChallengePopups.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/MessageMenu.h"
#include "menus/popups/Curtain.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

// Init hides the lamps and the play button behind a loading icon and asks the manager for the
// day's levels. The answer comes later, either to OnReady, which fills the screen, or to OnFailed,
// which leads home. OnReady lets each lamp ask the manager for the state of its own level, and the
// two functions of ChallengeLamp draw it, for this map as well as for ChallengePopup. When a new
// day begins, Init runs again with the parameters of the last opening.
FIELDS_OF(ChallengeLevelItem, challengeIndex, ImgBackground, Fire, Indicator, TextLevelName)
FIELDS_OF(ChallengeMenu, LevelItem, levels, imgBoss, IconLoading, btnQuickPlay, timeBoard, ribbon, blueRibbon, yellowRibbon,
          redRibbon)
METHODS_OF(ChallengeLevelItem, OnTap)
METHODS_OF(ChallengeMenu, OnQuickPlay, OnSetting)

// ---- The lamps

void ChallengeLamp::Show(Image* lamp, Object* fire, CHALLENGELEVEL_STATE state) {
  lamp->material = GlobalLooks::GetMaterialButtonGray(state != CHALLENGELEVEL_STATE::LOCK);
  fire->SetActive(state == CHALLENGELEVEL_STATE::CLEAR);
  // A flare from Light may still be running or waiting for its delay, and would go on changing the
  // scale that is set here. So Show has to come before Light: the other way round it would kill
  // the new flare.
  Tweens::Kill(fire);
  fire->SetLocalScale(1);
}

void ChallengeLamp::Light(Object* fire, float delay) {
  // The fire is already active, so it has to shrink at once, or it would burn at full size until
  // the delay is over.
  fire->SetLocalScale(0);
  Tweens::Scale(fire, 1, 0.5f).SetDelay(delay).SetEase(eEase::OutBack).OnStart([] { CoreGameSoundExt::PlayRising("TorchLit"); });
}

void ChallengeLevelItem::UpdateUI() {
  const CHALLENGELEVEL_STATE state = DailyChallenge().GetChallengeLevelState(challengeIndex);
  // isLit outlives the call, so a lamp flares up only when its level turns to CLEAR. On the first
  // call that goes for all won levels: lamp 0 starts after 0.3 seconds, lamp 4 after 0.9.
  const bool wasLit = isLit;
  isLit = state == CHALLENGELEVEL_STATE::CLEAR;
  TextLevelName->SetText(std::to_string(challengeIndex + 1));
  Indicator->SetActive(state == CHALLENGELEVEL_STATE::UNLOCK);
  ChallengeLamp::Show(ImgBackground, Fire, state);
  if (isLit && !wasLit) ChallengeLamp::Light(Fire, 0.3f + 0.15f * float(challengeIndex));  // One lamp after the other.
}

void ChallengeLevelItem::OnTap() {
  // Locked and won lamps ignore the tap. The state is asked anew, as it may have changed since the
  // lamp was drawn.
  if (DailyChallenge().GetChallengeLevelState(challengeIndex) == CHALLENGELEVEL_STATE::UNLOCK)
    ChallengePopup::Show(CHALLENGE_TYPE::PLAY);
}

// ---- The map

void ChallengeMenu::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &ChallengeMenu::OnEventChanged);
  Listen(GameData::OnDayPlayedChanged, &ChallengeMenu::OnNewDay);
}
void ChallengeMenu::OnNewDay() { Init(openedWith); }
void ChallengeMenu::OnEventChanged() {
  if (DailyChallenge().HasEnded()) DailyChallenge().GoHome();
}

void ChallengeMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  DailyChallenge().ShowTimeOn(*timeBoard);
  levels->SetActive(false);
  btnQuickPlay->SetActive(false);
  IconLoading->SetActive(true);
  // The answer may come after the player has left the map, or opened it again. Then it belongs to no opening or to a former
  // one.
  const int opening = timesOpened;
  // The lambda holds a copy of the count, while the menu's own count moves on. If opening 3 asks
  // and the answer comes during opening 4, the two differ and the answer is dropped.
  auto isSameOpening = [this, opening] { return ActiveInTree() && timesOpened == opening; };
  Action<> onComplete = Do(this, [=, this] {
    if (isSameOpening()) OnReady();
  });
  Action<> onFail = Do(this, [=, this] {
    if (isSameOpening()) OnFailed();
  });
  DailyChallenge().CheckChallenge(onComplete, onFail);
}

void ChallengeMenu::OnReady() {
  const eTitleBannerType look = DailyChallenge().saveData.titleBannerType;
  if (look == eTitleBannerType::Yellow) ribbon->SetSprite(yellowRibbon);
  else if (look == eTitleBannerType::Red) ribbon->SetSprite(redRibbon);
  else ribbon->SetSprite(blueRibbon);
  // The boss sleeps on blue days, until all lamps are lit.
  imgBoss->SetActive(look != eTitleBannerType::Blue || DailyChallenge().isClearMapChallenge());
  IconLoading->SetActive(false);
  levels->SetActive(true);
  for (const auto& item : LevelItem) item->UpdateUI();
  // A negative index means that no level is left to play, so the button stays hidden.
  btnQuickPlay->SetActive(DailyChallenge().GetCurrentChallengeIndex() >= 0);
}

void ChallengeMenu::OnFailed() {
  DailyChallenge().GoHome();
  // The message appears only if CheckNetwork returns true. Otherwise the player just lands at
  // home.
  if (GameManager::CheckNetwork()) MessageMenu::Show(eMessageText::ErrorAPI);
}

void ChallengeMenu::HandleSafeChoice() {
  Curtain::Close([] { DailyChallenge().GoHome(); });
}
void ChallengeMenu::OnQuickPlay() { DailyChallenge().PlayNext(); }
void ChallengeMenu::OnSetting() { BaseMenu::Show("Popup/SettingPopup"); }
