// AreaMenuMain_FlyItemHandler.h: lets what was won in a level fly into the button of its feature, one button after another.
//
// A button that has something to show calls Register as the home opens, waits for CRWaitToFly, and then plays its clip. The
// goods are the player's already: a flight that never comes costs only the view.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;

class AreaMenuMain_FlyItemHandler : public BaseUIComp {
  FIELDS(AreaMenuMain_FlyItemHandler)
  static constexpr const char *ITEM_FLY_LEFT_ANIM = "ButtonItemFlyLeft", *ITEM_FLY_RIGHT_ANIM = "ButtonItemFlyRight";
  static constexpr float INTERVAL_TIME = 0.4f;
  static constexpr float MOST_TIME = 1.2f;  // until the last one sets out

  int priority = 0;  // lower ones fly first

  static inline bool canFly = true;
  // The home opens: nothing flies until its queue says so.
  static void ResetRegister();
  static bool AnyFlying();

  void Register();
  float GetWaitTime();
  // Until it is this button's turn.
  Routine CRWaitToFly();

  void PlayAnim(bool isLeft, Action<> onUpdateProgress, Action<> onEndProgress);
  void PlayAnim(const std::string& animationName, Action<> onUpdateProgress, Action<> onEndProgress);
  // Ends the flight: the rest of its actions is run.
  void Stop();
  bool IsFlying() const { return isFlying; }

  // By the clip.
  void UpdateProgress();
  void PlaySoundStart();
  void PlaySoundEffect();

  void Awake() override;
  void OnDisable() override { Stop(); }

 private:
  static inline std::vector<Ref<AreaMenuMain_FlyItemHandler>> registedItems;
  static inline bool isSorted = false;
  Ref<ClipPlayer> anim;
  Action<> onUpdateProgress, onEndProgress;
  bool isFlying = false;
};
