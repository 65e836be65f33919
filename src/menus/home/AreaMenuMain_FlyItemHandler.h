// AreaMenuMain_FlyItemHandler.h: lets items that the player has won in a level fly into the home's button of their event,
// one button after another. It stands on the button's clip player.
//
// A button that has items to show calls Register when the home opens, waits for CRWaitToFly, and then plays the flight by
// PlayAnim. The player owns the items already: if a flight never comes, only the show is lost.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;

class AreaMenuMain_FlyItemHandler : public BaseUIComp {
  FIELDS(AreaMenuMain_FlyItemHandler)
  static constexpr const char *ITEM_FLY_LEFT_ANIM = "ButtonItemFlyLeft", *ITEM_FLY_RIGHT_ANIM = "ButtonItemFlyRight";
  static constexpr float INTERVAL_TIME = 0.4f;  // seconds between two buttons
  static constexpr float MOST_TIME = 1.2f;      // seconds until the last of many buttons begins

  int priority = 0;  // Buttons with lower numbers come first.

  static inline bool canFly = true;  // The home's greeting has come to the flights.
  // The home opens: all registrations end, and nothing flies until the greeting has come to it.
  static void ResetRegister();
  // Does any button still wait for its flight, or play it?
  static bool AnyFlying();

  void Register();
  // Seconds from the beginning of all flights to this one.
  float GetWaitTime() const;
  Routine CRWaitToFly();

  // `isLeft`: the button stands in the left column. `onUpdateProgress` runs when the items arrive, `onEndProgress` when the
  // flight is over.
  void PlayAnim(bool isLeft, Action<> onUpdateProgress, Action<> onEndProgress);
  void PlayAnim(const std::string& animationName, Action<> onUpdateProgress, Action<> onEndProgress);
  // Ends the flight at once, and runs those of its two actions that haven't run yet.
  void Stop();
  // Also true while the button is registered and waits.
  bool IsFlying() const { return isFlying; }

  // ---- Called by the clip
  void UpdateProgress();
  void PlaySoundStart();
  void PlaySoundEffect();

  void Awake() override;
  void OnDisable() override { Stop(); }

 private:
  static void PutInOrder();
  void RunUpdateAction();
  void RunEndAction();
  static inline std::vector<Ref<AreaMenuMain_FlyItemHandler>> registedItems;  // registered buttons
  static inline bool isSorted = false;                                        // registedItems are in their order
  Ref<ClipPlayer> anim;
  Action<> onUpdateProgress, onEndProgress;
  bool isFlying = false;
};
