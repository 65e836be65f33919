/*
 * Parses XML and turns byte offsets into line numbers for the log.
 */
#include "engine/layouts/XmlFaults.h"

#include "engine/core/Log.h"

void XmlFaults::ReportAt(ptrdiff_t offset, const std::string& what) const {
  const auto end = xml.begin() + std::clamp<ptrdiff_t>(offset, 0, ptrdiff_t(xml.size()));
  const auto line = 1 + std::count(xml.begin(), end, '\n');
  Log::Error(name + ".xml:" + std::to_string(line) + ": " + what);
}

bool XmlFaults::Load(pugi::xml_document& document) const {
  const pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
  if (!result) ReportAt(result.offset, result.description());
  return bool(result);
}
