// BaseButton.h: a button with the game's click: a short pulse, a sound, then what it is for.
//
//   closeButton->AddListener(Do(this, [=] { Close(); }), true);
//
// The method that a layout names (click="Buy") gets pulse and sound too.
#pragma once
#include "framework/sound/SoundInfo.h"
#include "framework/ui/BaseUIComp.h"

class Button;

class BaseButton : public BaseUIComp {
  FIELDS(BaseButton)
  eSoundInfoType soundInfoType = eSoundInfoType::common_button;

  Button* getButton();
  // `isShowOrHideMenu`: it opens or closes a menu, which has a sound of its own.
  void AddListener(Action<> onClick, bool isShowOrHideMenu = false, bool isPlaySound = true, bool isUseVibration = true,
                   float delayPlaySound = 0);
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
