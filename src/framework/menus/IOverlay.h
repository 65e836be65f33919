// IOverlay.h: marks menus that only show something. Keys go to the menu below them.
#pragma once

class IOverlay {
 public:
  virtual ~IOverlay() = default;
};
