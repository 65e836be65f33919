// FormerWindows.cpp: saves the records of windows that the player has left.
#include "liveops/FormerWindows.h"

#include <cassert>

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/calendar/eDynamicEventType.h"

static constexpr size_t KEPT_WINDOWS = 3;  // For each kind of event.

struct FormerWindow {
  FIELDS(FormerWindow)
  std::string id, record;
};

struct FormerWindowsSave : ISaveData {
  FIELDS(FormerWindowsSave)
  Map<eDynamicEventType, std::vector<FormerWindow>> windows;  // The window that was left last stands at the end.

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override { windows = Json::ReadNew<FormerWindowsSave>(data).windows; }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FormerWindows", this); }
};
FIELDS_OF(FormerWindow, id, record)
FIELDS_OF(FormerWindowsSave, windows)
static FormerWindowsSave formerWindows;

void FormerWindows::RegisterSaveData() { formerWindows.RegisterSaveData(); }

void FormerWindows::Keep(eDynamicEventType type, const std::string& window, std::string record) {
  assert(!window.empty());
  TakeBack(type, window);  // An older record of the same window is replaced.
  std::vector<FormerWindow>& kept = formerWindows.windows[type];
  kept.push_back({window, std::move(record)});
  if (kept.size() > KEPT_WINDOWS) kept.erase(kept.begin());
  formerWindows.SetDataChanged();
}

std::string FormerWindows::TakeBack(eDynamicEventType type, const std::string& window) {
  std::vector<FormerWindow>& kept = formerWindows.windows[type];
  auto found = std::ranges::find(kept, window, &FormerWindow::id);
  if (found == kept.end()) return {};
  std::string record = std::move(found->record);
  kept.erase(found);
  formerWindows.SetDataChanged();
  return record;
}
