// ArcheryArenaPopups.h: the archery arena at the end of a level: an arrow hits the target after a win that scores, and a player
// who is about to lose the row of wins may pay to go on.
#pragma once
#include "framework/menus/BaseUIMenu.h"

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
  void HandleSafeChoice() override;  // A tap anywhere calls it, too.
  // Comes between a win that has scored and its result. Always false: the result follows in any case.
  static Task<bool> ShowAfterWin();

 private:
  Routine CRPlayArrow();
};

class EventArcheryArenaQuitPopup : public BaseUIMenu {
  FIELDS(EventArcheryArenaQuitPopup)
  static constexpr const char* identifier = "Popup/EventArcheryArenaQuitPopup";
  static constexpr int COIN_COST = 900;  // The price of going on.
  static constexpr int MORE_SHOTS = 5;   // What the player gets for it.
  Ref<Label> txtAddScore, costText;
  Ref<ShotsLeft> shotsLeft;
  Ref<StreakNodeUIController> streakLine;

  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override { Answer(eAnswer::GiveUp); }
  void OnPlayOn();
  // Asks the player before a loss becomes final. True if the player has paid: then the level goes on.
  static Task<bool> AskBeforeLoss();

 private:
  enum class eAnswer : int { GiveUp, PlayOn };
  void CloseWhenOver();
  void Answer(eAnswer chosen);
  std::optional<eAnswer> answer;  // Empty until the player has chosen, and the popup has closed.
};
