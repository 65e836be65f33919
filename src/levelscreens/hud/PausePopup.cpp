// PausePopup.cpp: stops the time, switches settings, and lets the player leave the level.
#include "levelscreens/hud/PausePopup.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/ButtonToggle.h"
#include "level/effects/CoreGameSound.h"
#include "levelscreens/hud/QuitPopup.h"
#include "levelscreens/result/ShowPopupController.h"
#include "liveops/LevelEventCollect.h"
#include "menus/popups/SettingPopup.h"
#include "menus/widgets/PopupDetour.h"
#include "player/levels/PuzzleState.h"
#include "startup/GameManager.h"

// Holds the level still while the popup is enabled, and offers settings, the guide and the way
// out. OnEnable and OnDisable are a pair: what one stops, the other starts again. The four toggles
// go through Flip, which changes a setting in SoundController and then redraws the buttons from
// there, so the popup keeps no copy of its own. When the player quits, the next step waits in
// onComplete until this popup has been hidden.
FIELDS_OF(PausePopup, buttonClose, buttonQuit, buttonMusic, buttonSound, buttonVibration, buttonColorblind, buttonSetting_Guide)
METHODS_OF(PausePopup, OnButtonGuideClick, OnButtonCloseClick, OnButtonQuitClick)

static constexpr const char* GUIDE = "Popup/GuidePopup";

void PausePopup::Awake() {
  buttonMusic->OnClick.Add(this, &PausePopup::OnButtonMusicClick);
  buttonSound->OnClick.Add(this, &PausePopup::OnButtonSoundClick);
  buttonVibration->OnClick.Add(this, &PausePopup::OnButtonVibrationClick);
  buttonColorblind->OnClick.Add(this, &PausePopup::OnButtonColorBlindClick);
}

// Each handler passes the present state and the setter. If music is on, Flip gets true and calls
// SetIsMusicOn(false).
void PausePopup::OnButtonMusicClick() { Flip(SoundController::IsMusicOn(), &SoundController::SetIsMusicOn); }
void PausePopup::OnButtonSoundClick() { Flip(SoundController::IsSoundOn(), &SoundController::SetIsSoundOn); }
void PausePopup::OnButtonVibrationClick() { Flip(SoundController::IsVibration(), &SoundController::SetIsVibration); }
void PausePopup::OnButtonColorBlindClick() {
  Flip(SoundController::IsColorblind(), &SoundController::SetIsColorblind);
  SettingPopup::TellOfColourHelp();
}

void PausePopup::Flip(bool isOn, void (*set)(bool)) {
  set(!isOn);
  // The setting is already changed when the tap sound is asked for, so a tap that turns sound on
  // comes after the switch.
  SoundController::I->PlayTapSound(eSoundInfoType::common_button);
  UpdateToggleStatus();
}

// The states are read anew at each opening. The guide button is only there if the guide's popup
// exists.
void PausePopup::Init(const MenuParams&) {
  UpdateToggleStatus();
  buttonSetting_Guide->SetActive(BaseMenu::Exists(GUIDE));
}

// Here and in OnDisable, so that time and sounds go on however the popup is closed.
void PausePopup::OnEnable() {
  Clock::SetTimeScale(0);
  if (SoundController::I) SoundController::I->PauseBackgroundMusic();
  if (CoreGameSound::I) CoreGameSound::I->PauseAll();
}

void PausePopup::OnDisable() {
  // Time returns to the normal scale of 1, not to a scale remembered from before the pause.
  Clock::SetTimeScale(1);
  if (SoundController::I) SoundController::I->ResumeBackgroundMusic();
  if (CoreGameSound::I) CoreGameSound::I->ResumeAll();
}

void PausePopup::UpdateToggleStatus() {
  buttonMusic->SetState(SoundController::IsMusicOn());
  buttonSound->SetState(SoundController::IsSoundOn());
  buttonVibration->SetState(SoundController::IsVibration());
  buttonColorblind->SetState(SoundController::IsColorblind());
}

void PausePopup::OnButtonCloseClick() {
  // A second tap while the popup closes must not hide it again.
  if (IsClosing()) return;
  BaseMenu::Hide(identifier);
  BGPopup::Leave();
}

void PausePopup::OnButtonGuideClick() {
  PopupDetour::Go(this, [] { BaseMenu::Show(GUIDE); });
}

// Something would be lost with the level: what events have gathered, or the medal for winning at the first try.
static bool HasSomethingToLose() {
  // A first try only counts here while events can collect. What has been gathered already counts
  // in either case.
  const bool isFirstTry = LevelEventCollect::CanCollect() && GameManager::IsFirstTryCurLevel;
  return isFirstTry || LevelEventCollect::HasCollectInCurrentGameplay();
}

void PausePopup::OnButtonQuitClick() {
  using eMode = PuzzleState::ePlayingMode;
  if (IsClosing()) return;
  // A challenge has its own way out and never reaches QuitPopup.
  if (PuzzleState::PlayingMode == eMode::Challenge)
    return BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::OnChallengeQuit(); }});
  // SubScription mode asks in every case, other modes only if something is at stake. On a second
  // try with nothing gathered, the level ends without a question.
  const bool mustAsk = PuzzleState::PlayingMode == eMode::SubScription || HasSomethingToLose();
  if (mustAsk) BaseMenu::Hide(identifier, {.onComplete = [] { QuitPopup::Show(QuitPopup::EReason::QUIT); }});
  else BaseMenu::Hide(identifier, {.onComplete = [] { QuitPopup::Quit(); }});
}
