// ListRoom.h: fills the empty room below the last row of a short list with a picture or an invitation. That is its first
// child, whose pivot must be its middle.
//
//   <ListRoom list="../Scroller" at="fill"><Image at="top" sprite="Home/Scene_Post" size="860,550"/></ListRoom>
#pragma once
#include "engine/scene/Component.h"

class ListView;

class ListRoom : public Component {
  FIELDS(ListRoom)
  Ref<ListView> list;
  // If there is little room the child shrinks, down to this scale. With less room, or without any row, it is hidden.
  float least = 0.6f;

  void LateUpdate() override;
};
