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
  Clock::SetTimeScale(0);
  RollixController::I->isMoving = false;
  RollixController::I->IsPlaying = false;
  UpdateToggleStatus();
  if (SoundController::I) SoundController::I->PauseBackgroundMusic();
}

void PausePopup::Pop() {
  BaseUIMenu::Pop();
  Clock::SetTimeScale(1);
}

void PausePopup::UpdateToggleStatus() {
  buttonMusic->Set(SoundController::IsMusicOn(), false);
  buttonSound->Set(SoundController::IsSoundOn(), false);
  buttonVibration->Set(SoundController::IsVibration(), false);
  buttonColorblind->Set(SoundController::IsColorblind(), false);
}

void PausePopup::OnButtonCloseClick() {
  if (SoundController::I) SoundController::I->ResumeBackgroundMusic();
  BaseMenu::Hide(identifier, {.onComplete = [] {
    RollixController::I->IsPlaying = true;
    RollixController::I->isMoving = true;
    CoreGameSound::I->ResumeAll();
  }});
}

void PausePopup::OnButtonQuitClick() {
  if (SoundController::I) SoundController::I->ResumeBackgroundMusic();
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::I->ShowGameover(false); }});
}
