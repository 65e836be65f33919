// XmlFaults.h: logs the faults of an XML file, each with its line: "UI/Menu.xml:12: there is no layout "Row"".
#pragma once
#include <pugixml.hpp>
#include <string>
#include <string_view>

class XmlFaults {
 public:
  // `name` is that of the file, without extension. `xml`, its text, must live as long as this.
  XmlFaults(std::string name, std::string_view xml) : name(std::move(name)), xml(xml) {}
  void Report(pugi::xml_node node, const std::string& what) const { ReportAt(node.offset_debug(), what); }
  // `offset` counts the bytes before the fault.
  void ReportAt(ptrdiff_t offset, const std::string& what) const;
  // Reads the text into the document. Reports a text that is no XML, and gives false.
  bool Load(pugi::xml_document& document) const;

 private:
  const std::string name;
  const std::string_view xml;
};
