// OfferRules.cpp: reads the rules, and keeps the lines of the calendar up to date.
#include "liveops/rules/OfferRules.h"

#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/rules/BaseLiveOpsEvent.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"
#include "liveops/tables/DynamicEventConfigHandler.h"

// Keeps two lists, the rules and the calendar lines with the offers' tables, and for each a flag
// that says whether it is known. Both are filled from new content or else from saved data:
// TakeNewRules can fall back on an older table, and TryLoadSaveEvent takes saved lines. The kinds
// in TriggerPlaces decide which saved lines are loaded or switched off. LineOf joins the two lists
// by the rule's eventName and the line's id.
const Map<eDynamicEventType, std::string>& OfferRules::TriggerPlaces() {
  using enum eDynamicEventType;
  static const Map<eDynamicEventType, std::string> sTriggerLocation = {
      {HardLevel, "enterPopup/PrePlayPopup"}, {RemoveAds, "enterMainMenu"}, {OfferTravelDeal, "enterMainMenu"}};
  return sTriggerLocation;
}

// ---- The rules

// False if a date or number can't be read. Then the last rules stay.
bool OfferRules::Read(const std::vector<GOfferSettings>& settings) {
  return Guarded("the rules of offers", [&] {
    // The new list replaces the old one only after all settings are read, so a failure halfway
    // leaves the last rules whole. Settings that give no rule are passed over.
    std::vector<LiveOpsEventData> read;
    for (const GOfferSettings& setting : settings)
      if (std::optional<LiveOpsEventData> rule = LiveOpsEventData::FromSettings(setting)) read.push_back(*rule);
    liveopsEventList = std::move(read);
  });
}

void OfferRules::TakeNewRules(std::string& lastGoodTable) {
  const LiveOpsAPIsImpl& content = *LiveOpsAPIsImpl::I;
  if (Read(content.GetOfferSettings())) {
    hasRules = content.HasOfferSettings();
    if (hasRules) lastGoodTable = content.OfferTable();
  } else if (!hasRules && !lastGoodTable.empty()) {
    // The saved table is read only while no rules hold. Otherwise the failed Read has left the
    // present ones in place.
    hasRules = Read(GOfferSettings::ReadTable(lastGoodTable));
  }
}

const LiveOpsEventData* OfferRules::Find(int eventId) const {
  for (const LiveOpsEventData& rule : liveopsEventList)
    if (rule.eventId == eventId) return &rule;
  return nullptr;
}

// ---- The lines

// Lines of this kind that are missing in the calendar are saved as inactive, so that the next start without a network
// doesn't sell by them.
static void SwitchOffOthers(eDynamicEventType type, const std::vector<DynamicEventInfo>& listedLines) {
  std::vector<DynamicEventInfo> missing;
  for (const ConfigStatusData& saved : DynamicEventConfigHandler::I->LoadListConfigStatus(type)) {
    const bool isListed = std::ranges::count(listedLines, saved.eventId, &DynamicEventInfo::id) > 0;
    if (saved.info.IsStatusActive() && !isListed) missing.push_back(saved.info);
  }
  for (DynamicEventInfo& line : missing) {
    line.status.clear();
    DynamicEventConfigHandler::I->Remember(type, line);
  }
}

void OfferRules::TakeLines(const std::vector<DynamicEventInfo>& newLines) {
  dynamicEventList = newLines;
  // An empty list counts as known too. Then all saved lines of these kinds that are still active
  // are switched off.
  hasLines = true;
  for (const auto& [type, place] : TriggerPlaces()) SwitchOffOthers(type, dynamicEventList);
}

static bool HasAllTables(const ConfigStatusData& saved, const DynamicEventKeys& settings, const BaseDynamicEvent& event) {
  return std::ranges::all_of(settings.keys, [&](const DynamicEventKeyValue& setting) {
    // A key that isn't in KeyUrlDict needs no file.
    const bool isTable = event.KeyUrlDict.Contains(setting.key);
    const DownloadEventConfig* file = saved.Find(setting.key);
    return !isTable || (file && file->Status == eEventDownloadStatus::Successed);
  });
}

void OfferRules::TryLoadSaveEvent() {
  for (const auto& [type, place] : TriggerPlaces()) {
    const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
    if (!event) continue;
    for (const ConfigStatusData& saved : DynamicEventConfigHandler::I->LoadListConfigStatus(type)) {
      DynamicEventInfo line = saved.info;
      // This comes before the tests of CurInfo, which must be set before HasAllTables gets what it
      // points to.
      line.SetCurrentInfo("");
      const bool isComplete = line.CurInfo && line.IsStatusActive() && HasAllTables(saved, *line.CurInfo, *event);
      if (isComplete) dynamicEventList.push_back(line);
    }
  }
  // If nothing was found this is false, so OfferRuns::TakeNewRules may try again later.
  hasLines = !dynamicEventList.empty();
}

const DynamicEventInfo* OfferRules::LineOf(const LiveOpsEventData& rule) const {
  // The result points into dynamicEventList, so it holds only until that list changes.
  for (const DynamicEventInfo& line : dynamicEventList)
    if (line.id == rule.eventName) return &line;
  return nullptr;
}
