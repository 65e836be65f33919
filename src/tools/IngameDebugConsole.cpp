#include "tools/IngameDebugConsole.h"

#include "engine/core/Log.h"
#include "engine/ui/Label.h"

FIELDS_OF(IngameDebugConsole, text, lines)

void IngameDebugConsole::Update() {
  std::vector<LogLine> log = Log::Lines();
  std::string newest;
  for (size_t i = log.size() - std::min(log.size(), size_t(lines)); i < log.size(); i++) newest += log[i].text + "\n";
  if (newest != text->text) text->SetText(newest);
}
