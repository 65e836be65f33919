// BaseUIComp.h: base of all components of the game's interface, menus and widgets alike.
#pragma once
#include "engine/scene/Component.h"

class BaseUIComp : public Component {
  FIELDS(BaseUIComp)
};
