// DuckRaceTrack.h: what the river of the duck race is made of.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ClipPlayer;
class Image;
class Label;
class RawImage;
struct BotPlayerData;

// DuckRaceTrack: a lane with its duck.
class DuckRaceTrack : public BaseUIComp {
  FIELDS(DuckRaceTrack)
  static constexpr float SECONDS_BEFORE_SWIM = 0.5f;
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
