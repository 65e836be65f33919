// LayoutGroupRefresher.h: lets a clip or a layout order that everything below this object is laid out at once.
#pragma once
#include "engine/ui/Layout.h"

class LayoutGroupRefresher : public Component {
  FIELDS(LayoutGroupRefresher)
  void Refresh() { LayoutNow(object); }
};
