// BaseDynamicEvent.h: base of all events and offers that the server schedules.
#pragma once
#include "engine/scene/Component.h"

class BaseDynamicEvent : public Component {
  FIELDS(BaseDynamicEvent)
  virtual bool IsAvailable() const { return false; }  // running for this player now
};
