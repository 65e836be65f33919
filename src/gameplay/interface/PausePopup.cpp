/*
 * Freezes time and sound while the popup is enabled, and passes its switches on to
 * SoundController. Init brings the switches in line with the stored settings, and from then on
 * each change is stored at once. Freezing and releasing hang on OnEnable and OnDisable rather than
 * on the buttons, so each way out releases the level. Quitting hides the popup first and goes on
 * from onComplete.
 */
#include "gameplay/interface/PausePopup.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/LevelEventCollect.h"
#include "gameplay/interface/PuzzleState.h"
#include "gameplay/interface/QuitPopup.h"
#include "gameplay/interface/ShowPopupController.h"
#include "menus/widgets/PopupDetour.h"

FIELDS_OF(PausePopup, buttonClose, buttonQuit, buttonMusic, buttonSound, buttonVibration, buttonColorblind, buttonSetting_Guide)
METHODS_OF(PausePopup, OnButtonGuideClick, OnButtonCloseClick, OnButtonQuitClick)

static constexpr const char* GUIDE = "Popup/GuidePopup";

// The four switches are connected here in code, which is why their handlers are not in METHODS_OF.
void PausePopup::Awake() {
  buttonMusic->onChanged.Add(this, &PausePopup::OnButtonMusicClick);
  buttonSound->onChanged.Add(this, &PausePopup::OnButtonSoundClick);
  buttonVibration->onChanged.Add(this, &PausePopup::OnButtonVibrationClick);
  buttonColorblind->onChanged.Add(this, &PausePopup::OnButtonColorBlindClick);
}

static void Click() { SoundController::I->PlayTapSound(eSoundInfoType::common_button); }

void PausePopup::OnButtonMusicClick(bool on) {
  SoundController::SetIsMusicOn(on);
  Click();
}
void PausePopup::OnButtonSoundClick(bool on) {
  // The setting changes before the tap sound is asked for, so that the tap falls under the new
  // setting.
  SoundController::SetIsSoundOn(on);
  Click();
}
void PausePopup::OnButtonVibrationClick(bool on) {
  SoundController::SetIsVibration(on);
  Click();
}
void PausePopup::OnButtonColorBlindClick(bool on) {
  SoundController::SetIsColorblind(on);
  Click();
}

void PausePopup::Init(const MenuParams&) {
  UpdateToggleStatus();
  // Without a guide popup to open, its button is hidden.
  buttonSetting_Guide->SetActive(BaseMenu::Exists(GUIDE));
}

// However it is closed, what it froze goes on.
void PausePopup::OnEnable() {
  Clock::SetTimeScale(0);
  if (SoundController::I) SoundController::I->PauseBackgroundMusic();
  if (CoreGameSound::I) CoreGameSound::I->PauseAll();
}

// The counterpart of OnEnable: whatever is stopped there has to be started again here.
void PausePopup::OnDisable() {
  Clock::SetTimeScale(1);
  if (SoundController::I) SoundController::I->ResumeBackgroundMusic();
  if (CoreGameSound::I) CoreGameSound::I->ResumeAll();
}

void PausePopup::UpdateToggleStatus() {
  buttonMusic->Set(SoundController::IsMusicOn(), false);
  buttonSound->Set(SoundController::IsSoundOn(), false);
  buttonVibration->Set(SoundController::IsVibration(), false);
  buttonColorblind->Set(SoundController::IsColorblind(), false);
}

void PausePopup::OnButtonCloseClick() { BaseMenu::Hide(identifier); }

void PausePopup::OnButtonGuideClick() {
  PopupDetour::Go(this, [] { BaseMenu::Show(GUIDE); });
}

// Who has something to lose is asked first.
void PausePopup::OnButtonQuitClick() {
  using eMode = PuzzleState::ePlayingMode;
  // A second tap while the popup closes would start another way out.
  if (IsClosing()) return;
  if (PuzzleState::PlayingMode == eMode::Challenge) return BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::OnChallengeQuit(); }});
  // A subscription level asks in any case, other modes only if something for an event has been
  // collected in this level. A Challenge has left by its own way above.
  bool asks = PuzzleState::PlayingMode == eMode::SubScription || LevelEventCollect::HasCollectInCurrentGameplay();
  if (asks) BaseMenu::Hide(identifier, {.onComplete = [] { QuitPopup::Show(QuitPopup::EReason::QUIT); }});
  else BaseMenu::Hide(identifier, {.onComplete = [] { QuitPopup::Quit(); }});
}
