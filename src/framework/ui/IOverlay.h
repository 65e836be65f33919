// IOverlay.h: for menus that only show something: keys are for what lies below them.
#pragma once

class IOverlay {
 public:
  virtual ~IOverlay() = default;
};
