// LayoutField.h: helpers of LayoutFile.cpp and LayoutLinks.cpp, which read layouts: a field that an attribute sets, and reports
// of faults in a file.
#pragma once
#include <pugixml.hpp>

#include "engine/scene/Component.h"

// Logs faults with the line on which they are.
class LayoutFaults {
 public:
  LayoutFaults(const std::string& name, const std::string& xml) : name(name), xml(xml) {}
  void Report(pugi::xml_node node, const std::string& what) const { ReportAt(node.offset_debug(), what); }
  void ReportAt(ptrdiff_t offset, const std::string& what) const;

 private:
  const std::string& name;
  const std::string& xml;
};

// A field of a component, or a value deeper inside it, such as "prizes.0.icon". The pointer to the value ends when a list on the
// way grows, so code that keeps a LayoutField longer calls FindAgain first.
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

// Makes sure that a map has this key, and gives the index of its entry. Reports a text that is no key of the map, and gives -1.
int InsertKey(const LayoutField& map, std::string_view key, pugi::xml_node node, const LayoutFaults& faults);

// True for a Ref, and for a list or array of them.
bool HoldsLinks(const ValueType& type);

// The object and all below it, each one before its children.
std::vector<Object*> AllInTree(Object* top);
