// StateController.h: several looks of a menu, which are written in its layout. Each state sets some fields of some objects,
// and ApplyState chooses one.
//
//   <field.states>
//     <State name="won"><valueList><Value target="title" property="Label.color" value="#FFD91F"/></valueList></State>
//   </field.states>
#pragma once
#include "engine/scene/Component.h"

struct PropertiesBase {
  FIELDS(PropertiesBase)
  Ref<Object> target;
  std::string property;  // "active", or a field of a component, for example "Label.color"
  std::string value;     // written as in layouts
};

class StateController : public Component {
  FIELDS(StateController)
  struct State {
    FIELDS(State)
    int id = 0;
    std::string name;
    std::vector<PropertiesBase> valueList;
  };
  std::vector<State> states;
  void ApplyState(int index);
};
