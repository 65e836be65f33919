#include "menus/popups/SettingPopup.h"

#include "engine/ui/Button.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "startup/GameManager.h"

FIELDS_OF(SettingPopup, ButtonSound, ButtonMusic, ButtonVibration, ButtonColorblind, ButtonNightMode, nightModeRow)

static constexpr float ROW = 142;  // height of a setting

// The click comes first, so that it is heard when sound goes off.
template <void (*SET)(bool)>
static void Change(bool on) {
  SoundController::I->PlaySound(eSoundInfoType::common_button);
  SET(on);
}

void SettingPopup::Awake() {
  bool night = GameManager::I->hasShowNight;
  nightModeRow->SetActive(night);
  if (!night) object->SetSize(object->Size() - Vec2(0, ROW));
  ButtonSound->onChanged.Add(&Change<&SoundController::SetIsSoundOn>);
  ButtonMusic->onChanged.Add(&Change<&SoundController::SetIsMusicOn>);
  ButtonVibration->onChanged.Add(&Change<&SoundController::SetIsVibration>);
  ButtonColorblind->onChanged.Add(&Change<&SoundController::SetIsColorblind>);
  ButtonNightMode->onChanged.Add(&Change<&SoundController::SetIsNightMode>);
}

void SettingPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  ButtonSound->Set(SoundController::IsSoundOn(), false);
  ButtonMusic->Set(SoundController::IsMusicOn(), false);
  ButtonVibration->Set(SoundController::IsVibration(), false);
  ButtonColorblind->Set(SoundController::IsColorblind(), false);
  ButtonNightMode->Set(SoundController::IsNightMode(), false);
}

void SettingPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
