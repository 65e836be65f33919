// GreetAgain.h: lets the home greet once more although the player hasn't left it, because something new waits there: a new day
// has begun, the player is back after a while, or a gift has become due. It always waits until nothing else is on the screen.
#pragma once
#include "engine/scene/Component.h"

class HomeGreeting;
class HomeStage;
enum class eHomeStep : int;

class GreetAgain : public Component {
  FIELDS(GreetAgain)
  // See Home::ShowGift.
  void ShowGift(eHomeStep step) { lateGift = step; }

  void Awake() override;
  void OnEnable() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;

 private:
  void NoteReturn();
  void OnGreetingBegins() { isBack = isNetworkBack = false; }
  void OnInternetStatusChanged(bool online);
  bool IsHomeBusy() const;
  void GreetReturn();
  void ShowLateGift();
  void GiveLeftOut();

  Ref<HomeGreeting> greeting;
  Ref<HomeStage> stage;
  bool isBack = false;                // The player was away for a while, and no greeting has begun since.
  double leaveTime = 0;               // when the game went to sleep, in seconds since the start
  double returnTime = 0;              // when the player came back or the day changed, by Clock::RealTime
  bool isNetworkBack = false;         // A greeting without a network has left out some steps.
  std::optional<eHomeStep> lateGift;  // is due
};
