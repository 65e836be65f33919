// DuckRacePopup.h: the duck race on the screen: the invitation to it, and the five lanes with their ducks.
#pragma once
#include "config/ChestConfig.h"
#include "menus/widgets/EventPopup.h"

class AvatarItem;
class Button;
class ClipPlayer;
class Image;
class InstantDuelRewardColumn;
class Label;
class RawImage;
class TimeBoardItem;
struct BotPlayerData;

class DuckRaceInfoPopup : public EventPopup {
  FIELDS(DuckRaceInfoPopup)
  static constexpr const char* identifier = "Popup/EventTopRacerInfoPopup";
  Ref<TimeBoardItem> timeBoard;
  Ref<Label> text, txtStage;
  Ref<Button> play;
  Ref<Object> prize;  // Shows what the winner gets.

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // Starts a new race. If one is running, the popup only closes.
  void OnPlay();
  static void ShowNext();  // After a race: invites to the next one, if the event has time for it.
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  void OnEventChanged(bool) override { UpdateUI(); }
  void UpdateUI();
};

// DuckRaceTrack: a lane with its duck.
class DuckRaceTrack : public BaseUIComp {
  FIELDS(DuckRaceTrack)
  float moveDuration = 1;  // Seconds that the duck swims, whatever the number of steps.
  Ref<Image> board, medal;
  Ref<Object> road, duckRun;
  Ref<ClipPlayer> duckAnim;
  std::string idleAnimationName = "Duck_Idle", runAnimationName = "Duck_Run";
  Ref<Label> textUserName, textNode, textPlaces;
  Ref<AvatarItem> avatarItem;
  Res<class Sprite> othersBoard, ownBoard;

  void SetData(const BotPlayerData& player, int place);
  void OnDisable() override;
  void OnMedalClick();

 private:
  Vec2 GetProgress(int score) const;  // Where the duck swims then.
  int place = 0;                      // From 0.
};

// DuckRaceUVScroller: lets a picture of water flow.
class DuckRaceUVScroller : public BaseUIComp {
  FIELDS(DuckRaceUVScroller)
  Ref<RawImage> img;
  Vec2 speed;  // In widths and heights of the picture per second.

  void Update() override;
};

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
};
