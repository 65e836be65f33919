// DuckRacePopup.h: the duck race: the invitation to it, and the five lanes.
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
  Ref<Object> prize;          // of the winner

  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  // A new race begins; in one that runs it only explains.
  void OnPlay();
  static void ShowNext();  // a race is over: the next one, as long as the event lasts
  static int PriorityAtHome();
  static Routine CRShowAtHome();

 private:
  void OnEventChanged(bool) override { UpdateUI(); }
  void UpdateUI();
};

// A lane, with the duck on its way.
class DuckRaceTrack : public BaseUIComp {
  FIELDS(DuckRaceTrack)
  float moveDuration = 1;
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
  Vec2 GetProgress(int score) const;
  int place = 0;  // from 0
};

// The river flows below buoys, lanes and piers.
class DuckRaceUVScroller : public BaseUIComp {
  FIELDS(DuckRaceUVScroller)
  Ref<RawImage> img;
  Vec2 speed;  // in its pictures a second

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
  // Plays on, claims the prize, or begins anew.
  void OnPlay();
  void OnInfo();
  void ShowPrize(int place, const Object* at);

  // After the level that has ended the race. What follows waits for the prize.
  static Task<bool> ShowFinish();

 private:
  void OnEventChanged(bool isAvailable) override;
  void OnNextWindow() override;
  void UpdateUI();
};
