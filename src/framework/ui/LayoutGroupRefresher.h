// LayoutGroupRefresher.h: lays out everything below it at once, after a menu has been filled.
#pragma once
#include "engine/ui/Layout.h"

class LayoutGroupRefresher : public Component {
  FIELDS(LayoutGroupRefresher)
  void Refresh() { LayoutNow(object); }
};
