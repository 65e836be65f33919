// BaseButton.h: a button of the game: a click vibrates, plays a sound, then runs the actions that were added.
//
//   buyButton->AddListener(Do(this, [=] { Buy(); }));
//   closeButton->AddSilentListener(Do(this, [=] { Close(); }));   // The popup that closes has a sound of its own.
//
// The method that a layout names for a button (click="Buy") is called, too, with the same vibration and sound.
#pragma once
#include "framework/sound/SoundInfo.h"
#include "framework/ui/BaseUIComp.h"

class Button;

class BaseButton : public BaseUIComp {
  FIELDS(BaseButton)
  eSoundInfoType soundInfoType = eSoundInfoType::common_button;

  Button* getButton();
  // `isShowOrHideMenu`: the action opens or closes a menu, whose own sound takes the place of the click: see
  // AddSilentListener. `delayPlaySound`: in seconds.
  void AddListener(Action<> onClick, bool isShowOrHideMenu = false, bool isPlaySound = true, bool isUseVibration = true,
                   float delayPlaySound = 0);
  // For actions with a sound of their own, such as opening or closing a menu: the button vibrates, but doesn't click.
  void AddSilentListener(Action<> onClick) { AddListener(std::move(onClick), true); }
  void PlaySoundButton(float delayPlaySound = 0);

  void Awake() override;

 private:
  struct Listener {
    Action<> onClick;
    bool isPlaySound, isUseVibration;
    float delayPlaySound;
  };
  void OnClick();

  Ref<Button> button;
  std::vector<Listener> listeners;
};
