// DuckRacePopup.h: the duck race on the screen: five lanes with their ducks, and what the player can do next.
#pragma once
#include "config/rewards/ChestConfig.h"
#include "menus/eventbase/EventPopup.h"

class Button;
class DuckRaceManager;
class DuckRaceTrack;
class InstantDuelRewardColumn;
class Label;
class TimeBoardItem;

class DuckRacePopup : public EventPopup {
  FIELDS(DuckRacePopup)
  static constexpr const char* identifier = "Popup/EventTopRacerPopup";
  static constexpr eChestType PRIZE_CHEST = eChestType::Chest11;
  std::vector<Ref<DuckRaceTrack>> RaceTrack;
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> textInfo, txtStage;
  Ref<Button> play;
  Ref<InstantDuelRewardColumn> rewardColumn;

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void OnEnable() override;
  void HandleSafeChoice() override;
  // Plays the next level, claims the prize, or leads to the next race.
  void OnPlay();
  void OnInfo();
  void ShowPrize(int place, const Object* at);

  // Opens after the level that has ended the race, and returns when the player has closed all that follows from it. Always
  // false: the home comes next in any case.
  static Task<bool> ShowFinish();

 private:
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override;
  void UpdateUI();
  void ShowDucks(const DuckRaceManager& race);
};
