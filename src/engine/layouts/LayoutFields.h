// LayoutFields.h: writes what a layout says into the fields of components: from attributes such as text="Hello", and from
// elements, which hold what is too long for an attribute. Layouts.h explains both.
#pragma once
#include "engine/layouts/LayoutField.h"
#include "engine/layouts/LayoutLinks.h"

class LayoutFields {
 public:
  LayoutFields(const XmlFaults& faults, LayoutLinks& links) : faults(faults), links(links) {}

  // For "field", "record.field" and "Component.field". The component that the element's tag names comes before the others.
  // None if no component has such a field.
  static LayoutField Find(const LayoutSpot& spot, std::string_view name);
  // A Ref is left to LayoutLinks, since its target may not exist yet. Reports what doesn't fit, and leaves the field as it
  // is.
  void Set(const LayoutSpot& spot, const LayoutField& field, std::string_view text);
  // For a list, map or record: <field.prizes><PrizeInfo icon="…"/></field.prizes>. `element` is <field.…>.
  void SetFromElement(const LayoutSpot& spot, pugi::xml_node element);

  // What the tags of such elements begin with.
  static constexpr std::string_view PREFIX = "field.";
  // The message for a name that means nothing. `type` is that of the component or record.
  static std::string NoField(std::string_view type, std::string_view name);

 private:
  void SetItems(const LayoutSpot& element, const LayoutField& field);
  void SetItem(const LayoutSpot& item, const LayoutField& field);
  void SetRecord(const LayoutSpot& item, const LayoutField& field, const TypeInfo& record);

  const XmlFaults& faults;
  LayoutLinks& links;
};
