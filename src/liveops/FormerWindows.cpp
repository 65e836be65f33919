#include "liveops/FormerWindows.h"

#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "liveops/eDynamicEventType.h"

static constexpr size_t MOST = 3;

struct FormerWindow {
  FIELDS(FormerWindow)
  std::string id, record;
};

struct FormerWindowsSave : ISaveData {
  FIELDS(FormerWindowsSave)
  Map<eDynamicEventType, std::vector<FormerWindow>> windows;  // the last one at the end

  std::string GetData() override { return Json::Write(*this); }
  void SetData(const std::string& data) override { windows = Json::ReadNew<FormerWindowsSave>(data).windows; }
  void RegisterSaveData() override { SaveGameManager::I->RegisterMandatoryData("FormerWindows", this); }
};
FIELDS_OF(FormerWindow, id, record)
FIELDS_OF(FormerWindowsSave, windows)
static FormerWindowsSave formerWindows;

void FormerWindows::RegisterSaveData() { formerWindows.RegisterSaveData(); }

void FormerWindows::Keep(eDynamicEventType type, const std::string& window, std::string record) {
  TakeBack(type, window);
  std::vector<FormerWindow>& kept = formerWindows.windows[type];
  kept.push_back({window, std::move(record)});
  if (kept.size() > MOST) kept.erase(kept.begin());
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
