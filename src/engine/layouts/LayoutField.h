// LayoutField.h: a field that an attribute or element of a layout sets, and other helpers for the files that read layouts.
#pragma once
#include "engine/layouts/XmlFaults.h"
#include "engine/scene/Component.h"

// An element of the file, and the object that it makes.
struct LayoutSpot {
  pugi::xml_node node;
  Object* object;
};

// A field of a component, or a value deeper inside it, such as "prizes.0.icon". The pointer to the value ends when a list on
// the way grows, so code that keeps a LayoutField longer calls FindAgain first.
class LayoutField {
 public:
  LayoutField() = default;
  LayoutField(Component* component, std::string path)
      : component(component), path(std::move(path)), place(FindValue(component->Type(), component, this->path)) {}

  // False when there is no such field.
  explicit operator bool() const { return bool(place); }
  const ValueType& Type() const { return *place.type; }
  void* Value() const { return place.value; }

  LayoutField FindAgain() const { return {component, path}; }
  LayoutField Member(std::string_view name) const { return {component, path + "." + std::string(name)}; }
  LayoutField Item(size_t index) const { return Member(std::to_string(index)); }

  // For messages: "PausePopup.title".
  std::string Name() const { return component->Type().name + "." + path; }
  // Fields are equal when they are the same field of the same component.
  auto operator<=>(const LayoutField& other) const { return std::tie(component, path) <=> std::tie(other.component, other.path); }

 private:
  Component* component = nullptr;
  std::string path;
  ValuePlace place;
};

// Makes sure that a map has this key, and gives the index of its entry. Reports a text that is no key of the map, and gives
// -1.
int InsertKey(const LayoutField& map, std::string_view key, pugi::xml_node node, const XmlFaults& faults);

// True for a Ref, and for a list or array of them.
bool HoldsLinks(const ValueType& type);

// The object and all below it, each one before its children.
std::vector<Object*> AllInTree(Object* top);
