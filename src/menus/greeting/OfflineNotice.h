// OfflineNotice.h: tells the player, once in each run, that buttons are missing at home because there is no network.
#pragma once
#include "engine/scene/Component.h"

class OfflineNotice : public Component {
  FIELDS(OfflineNotice)
  // The home has just chosen which buttons it shows.
  void Check();

 private:
  Routine CRTell();
  static inline bool hasTold = false;
  RoutineHandle telling;
};
