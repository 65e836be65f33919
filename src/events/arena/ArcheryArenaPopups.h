// ArcheryArenaPopups.h: the arena around a level: the arrow that hits after a win, and the row of wins that a loss would end.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Button;
class Label;
class ShotsLeft;
class StreakNodeUIController;

class EventArcheryArenaRewardPopup : public BaseUIMenu {
  FIELDS(EventArcheryArenaRewardPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaRewardPopup";
  Ref<Label> txtScoreReward;
  Ref<StreakNodeUIController> streakLine;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;  // also a tap anywhere
  // Between a win and its result, when it has scored.
  static Task<bool> ShowAfterWin();

 private:
  Routine CRHear();
};

class EventArcheryArenaQuitPopup : public BaseUIMenu {
  FIELDS(EventArcheryArenaQuitPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaQuitPopup";
  static constexpr int COIN_COST = 900;
  static constexpr int MORE_SHOTS = 5;
  Ref<Label> txtAddScore, costText;
  Ref<ShotsLeft> shotsLeft;
  Ref<StreakNodeUIController> streakLine;

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override { Answer(false); }
  void OnPlayOn();
  // Before a loss is final: true when he has paid to go on.
  static Task<bool> AskBeforeLoss();

 private:
  void CloseWhenOver();
  void Answer(bool playsOn);
  std::optional<bool> answer;  // does he play on? None until he has said so
};
