// PinatasPopup.h: the piñata, the candies so far, and the gifts that they open. Gifts that are reached are given as it opens.
#pragma once
#include "menus/popups/BurstPopup.h"

class Label;
class PinatasProgress;
class TimeBoardItem;
enum class eDynamicEventType : int;

class PinatasPopup : public BaseUIMenu {
  FIELDS(PinatasPopup)
  static constexpr const char* identifier = "Popup/PinatasPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<PinatasProgress> pinatasProgress;
  Ref<Label> text;

  // The first parameter is called after it was closed by its button.
  void Init(const MenuParams& initParams) override;
  // Once, to who has never seen it, and whenever a gift is reached.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  void HandleSafeChoice() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnPlay();

 private:
  void ShowText();
  void OnAvailableChanged(eDynamicEventType type, bool isAvailable);
  Routine CRShowProgress(int shown);
  std::string window;
  GivenRewards given;  // to be shown once the bar is full
  Action<> callback;
};

// It takes two blows, and bursts.
class PinatasRewardPopup : public BurstPopup {
  FIELDS(PinatasRewardPopup)
  static constexpr const char* identifier = "Popup/PinatasRewardPopup";
  Ref<Object> whole, burst;  // `burst`: what is seen from then on
  void HandleSafeChoice() override;

 protected:
  void Open() override;
  void PlayOpenSound() override;

 private:
  Routine CROpen();
  void Burst();
};
