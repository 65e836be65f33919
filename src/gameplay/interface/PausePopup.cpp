#include "gameplay/interface/PausePopup.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(PausePopup, buttonClose, buttonQuit, buttonMusic, buttonSound, buttonVibration, buttonColorblind)
METHODS_OF(PausePopup, OnButtonCloseClick, OnButtonQuitClick)

void PausePopup::Awake() {
  buttonMusic->onChanged.Add(this, &PausePopup::OnButtonMusicClick);
  buttonSound->onChanged.Add(this, &PausePopup::OnButtonSoundClick);
  buttonVibration->onChanged.Add(this, &PausePopup::OnButtonVibrationClick);
  buttonColorblind->onChanged.Add(this, &PausePopup::OnButtonColorBlindClick);
}

static void Click() { SoundController::I->PlaySound(eSoundInfoType::common_button); }

void PausePopup::OnButtonMusicClick(bool on) {
  SoundController::SetIsMusicOn(on);
  Click();
}
void PausePopup::OnButtonSoundClick(bool on) {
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
}

// However it is closed, what it froze goes on.
void PausePopup::OnEnable() {
  Clock::SetTimeScale(0);
  if (SoundController::I) SoundController::I->PauseBackgroundMusic();
  if (CoreGameSound::I) CoreGameSound::I->PauseAll();
}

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

void PausePopup::OnButtonQuitClick() {
  RollixController::I->SetExit();
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::I->ShowGameover(false); }});
}
