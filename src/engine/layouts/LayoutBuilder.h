// LayoutBuilder.h: builds the template that the XML text of a layout describes. Layouts.h explains all words that may stand
// there.
#pragma once
#include "engine/layouts/LayoutFields.h"
#include "engine/layouts/LayoutFile.h"

class LayoutBuilder {
 public:
  // Both texts must live as long as this.
  LayoutBuilder(const std::string& name, const std::string& xml) : faults(name, xml), fields(faults, links) { file.name = name; }
  // To be called once. Faults in the text are logged with their line, and what they concern is left out.
  LayoutFile Build();

 private:
  Object* Create(pugi::xml_node node, Object* parent);
  Object* CopyFile(pugi::xml_node node, Object* parent, const std::string& name);
  bool NeedsRect(pugi::xml_node node, const Object* parent) const;
  void AddComponents(const LayoutSpot& spot);
  void AddComponent(const LayoutSpot& spot, std::string_view name);

  void SetAttributes(const LayoutSpot& spot);
  void Set(const LayoutSpot& spot, std::string_view name, std::string_view value);
  bool SetStyle(const LayoutSpot& spot, std::string_view name);
  bool SetLasting(Object* object, std::string_view value);
  bool SetEnabled(const LayoutSpot& spot, std::string_view component, std::string_view value);

  LayoutFile file;
  const XmlFaults faults;
  LayoutLinks links{faults};
  LayoutFields fields;
  pugi::xml_document styles;  // read when a style is first needed
};
