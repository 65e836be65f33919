// InternetChecker.h: looks once a second whether there is a network.
#pragma once
#include "engine/scene/Component.h"

class InternetChecker : public Component {
  FIELDS(InternetChecker)
  static inline constinit Event<bool> OnInternetStatusChanged;
  static inline bool internetStatus = false;  // as it was last seen

  void Start() override { StartRoutine(CRCheck()); }

 private:
  Routine CRCheck();
};
