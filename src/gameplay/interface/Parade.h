// Parade.h: some levels end a part of the journey. When they are won for the first time, all bosses whom one has met until there
// come back and bow to the march of the fight, under fireworks, before the result is shown. A tap ends it. The win has been booked
// long before.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/session/LevelConfig.h"

class Label;
class Skeleton;

struct ParadeInfo {
  FIELDS(ParadeInfo)
  int level = 0;
  std::string title, text;  // terms
  std::vector<BossStyle> cast;
};

class Parade : public Component {
  FIELDS(Parade)
  std::vector<ParadeInfo> parades;
  Ref<Object> stage;  // catches the tap
  Ref<Label> title, text;
  Ref<Object> fireworks, night;  // it falls over the level

  void OnEnable() override;
  void OnDisable() override;
  void OnTap();

 private:
  void OnWin();
  void End();
  void Clear();
  void EndNight();
  void LightFireworks();
  void PutOutFireworks();
  Routine CRShow(ParadeInfo show);
  Routine CRLeave();
  Skeleton* Enter(BossStyle who, size_t index, size_t count);

  RoutineHandle running, leaving;
  Ref<Object> rockets, sky;
  bool isRunning = false;  // the result waits
  std::vector<Ref<Object>> cast;
};
