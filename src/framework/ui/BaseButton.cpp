/*
 * Gathers the actions of a button in a list and runs them behind a single click handler. Each
 * entry carries its own choice of vibration and sound, which come before its action.
 */
#include "framework/ui/BaseButton.h"

#include "engine/ui/Button.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(BaseButton, soundInfoType)

void BaseButton::Awake() {
  const bool hasMethodOfLayout = getButton() && button->click;
  if (hasMethodOfLayout) AddListener({});  // For the vibration and the sound alone.
}

Button* BaseButton::getButton() {
  // Looked up at first use, so AddListener also works before Awake has run.
  if (!button) button = Get<Button>();
  return button;
}

void BaseButton::AddListener(Action<> onClick, bool isShowOrHideMenu, bool isPlaySound, bool isUseVibration, float delayPlaySound) {
  if (!getButton()) return;
  // Only the first entry registers the handler; otherwise one click would run the whole list
  // several times.
  if (listeners.empty()) button->onClick.Add(this, &BaseButton::OnClick);
  // isShowOrHideMenu silences the click even if isPlaySound is true.
  listeners.push_back({std::move(onClick), isPlaySound && !isShowOrHideMenu, isUseVibration, delayPlaySound});
}

void BaseButton::OnClick() {
  for (const Listener& listener : std::vector(listeners)) {  // A copy, since an action may add others.
    if (listener.isUseVibration) SoundController::RunVibration(eHaptic::LightImpact);
    if (listener.isPlaySound) PlaySoundButton(listener.delayPlaySound);
    listener.onClick();
  }
}

void BaseButton::PlaySoundButton(float delayPlaySound) {
  if (!SoundController::I) return;
  // Only a delayed sound goes through PlaySound; with 0 or less it is played as a tap.
  if (delayPlaySound > 0) SoundController::I->PlaySound(soundInfoType, 1, delayPlaySound);
  else SoundController::I->PlayTapSound(soundInfoType);
}
