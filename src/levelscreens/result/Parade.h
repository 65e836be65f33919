// Parade.h: a show after certain levels, which end a part of the journey. When the player wins such a level for the first
// time, all bosses that the player has met so far come back and bow, under fireworks. After that comes the result. A tap
// ends the show.
#pragma once
#include "engine/scene/Component.h"
#include "level/config/LevelConfig.h"

class Label;
class Skeleton;

struct ParadeInfo {
  FIELDS(ParadeInfo)
  int level = 0;  // its number
  std::string title, text;  // terms
  std::vector<BossStyle> cast;  // the bosses, in the order in which they appear
};

class Parade : public Component {
  FIELDS(Parade)
  std::vector<ParadeInfo> parades;
  Ref<Object> stage;  // covers the screen, and takes the tap
  Ref<Label> title, text;
  Ref<Object> fireworks, night;  // templates. The night is a dark layer over the level.

  void OnEnable() override;
  void OnDisable() override;
  void OnTap();

 private:
  void OnWin();
  Routine CRShow(ParadeInfo show);
  void BeginNight();
  void LightFireworks();
  Skeleton* Enter(BossStyle boss, size_t index, size_t count);
  struct StagePlace {
    Vec2 place;
    float scale;  // 1, or less if the rows are narrow
  };
  static StagePlace PlaceInRows(size_t index, size_t count);
  // ---- Its end
  Routine CRLeave();  // The player has tapped: all leave quickly.
  void End();  // The stage fades away.
  void SendCastAway();
  void EndNight();
  void PutOutFireworks();

  RoutineHandle running, leaving;  // CRShow and CRLeave
  Ref<Object> rockets, sky;  // the fireworks and the night that are shown now
  bool isRunning = false;  // The result waits for the end of the show.
  std::vector<Ref<Object>> cast;  // the bosses that have appeared
};
