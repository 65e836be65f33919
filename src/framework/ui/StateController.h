// StateController.h: a set of looks that are authored in the layout: each state sets some fields of some objects.
//
//   <field.states>
//     <State name="won"><valueList><Value target="title" property="Label.color" value="#FFD91F"/></valueList></State>
//   </field.states>
#pragma once
#include "engine/scene/Component.h"

struct PropertiesBase {
  FIELDS(PropertiesBase)
  Ref<Object> target;
  std::string property;  // "active", or a component's field: "Label.color"
  std::string value;     // as in layouts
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
