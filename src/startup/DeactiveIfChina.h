// DeactiveIfChina.h: hides its object in the edition for the Chinese market.
#pragma once
#include "engine/scene/Component.h"

class DeactiveIfChina : public Component {
  FIELDS(DeactiveIfChina)
  void Awake() override;
};
