// ListRoom.h: fills the room that a short list leaves below its last row, with a picture or an invitation: its first child,
// whose pivot is its middle.
//
//   <ListRoom list="../Scroller" at="fill"><Image at="top" sprite="Home/Scene_Post" size="860,550"/></ListRoom>
#pragma once
#include "engine/scene/Component.h"

class ListView;

class ListRoom : public Component {
  FIELDS(ListRoom)
  Ref<ListView> list;
  float least = 0.6f;  // it shrinks so far; where there is less room, or no row, it is not shown

  void LateUpdate() override;
};
