// OfflineNotice.h: tells the player, once in each run, that buttons are missing at home because there is no network. If there is
// one, but the servers don't answer, it tells that as well, since the events end and no new ones come.
#pragma once
#include "engine/scene/Component.h"

class OfflineNotice : public Component {
  FIELDS(OfflineNotice)
  // The home has just chosen which buttons it shows.
  void Check();
  // Another text has just told the player that there is no network.
  static void Skip() { hasTold = true; }
  void OnEnable() override;

 private:
  Routine CRTell();
  static bool IsServerMissed();
  static inline bool hasTold = false;
  RoutineHandle telling;
};
