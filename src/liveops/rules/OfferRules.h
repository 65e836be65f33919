// OfferRules.h: what offers by rules are made of: the rules themselves, and the lines of the server's calendar that hold the
// offers' tables. Both come from the server, or from the last run of the game if there is no network.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"
#include "liveops/rules/LiveOpsEventData.h"

class OfferRules {
 public:
  // The kinds of offers that come by rules, with the place where each may be triggered.
  static const Map<eDynamicEventType, std::string>& TriggerPlaces();

  // Are both the rules and the lines known? A known list may be empty.
  bool AreKnown() const { return hasRules && hasLines; }

  // ---- The rules
  // Takes the rules that have arrived with the live-ops content. If they can't be read, the last good ones hold.
  // `lastGoodTable` keeps those for the next run of the game.
  void TakeNewRules(std::string& lastGoodTable);
  const std::vector<LiveOpsEventData>& All() const { return liveopsEventList; }
  const LiveOpsEventData* Find(int eventId) const;

  // ---- The lines
  // `lines` are all that the calendar has for offers by rules. Their tables are on this device.
  void TakeLines(const std::vector<DynamicEventInfo>& lines);
  // Without a network, the lines of the last run count if all their tables are on this device.
  void TryLoadSaveEvent();
  bool HasLines() const { return hasLines; }
  // The line that holds the tables of this rule. None if there is none now.
  const DynamicEventInfo* LineOf(const LiveOpsEventData& rule) const;

 private:
  [[nodiscard]] bool Read(const std::vector<GOfferSettings>& settings);

  std::vector<LiveOpsEventData> liveopsEventList;  // the rules
  std::vector<DynamicEventInfo> dynamicEventList;  // the lines
  bool hasRules = false, hasLines = false;
};
