// InternetChecker.h: looks once a second whether the device has a network, and tells when that changes.
#pragma once
#include "engine/scene/Component.h"

class InternetChecker : public Component {
  FIELDS(InternetChecker)
  static inline constinit Event<bool> OnInternetStatusChanged;
  static bool internetStatus() { return isOnline; }  // as it was last seen

  void Start() override;

 private:
  Routine CRCheck();
  static inline bool isOnline = false;
};
