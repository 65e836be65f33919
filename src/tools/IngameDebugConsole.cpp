// IngameDebugConsole.cpp: shows the newest lines of the log over the game.
#include "tools/IngameDebugConsole.h"

#include "engine/core/Log.h"
#include "engine/ui/Label.h"

FIELDS_OF(IngameDebugConsole, text, lines)

void IngameDebugConsole::Update() {
  const std::vector<LogLine> log = Log::Lines();
  const size_t count = std::min(log.size(), size_t(lines));
  std::string newest;
  for (size_t i = log.size() - count; i < log.size(); i++) newest += log[i].text + "\n";
  if (newest != text->text) text->SetText(newest);
}
