// CalendarChoice.h: chooses a line of the server's calendar for each kind of event. Several lines of a kind may hold on the
// same day, since some are only for players of a trial.
#pragma once
#include "liveops/calendar/DynamicEventInfo.h"

// The line of the calendar that was chosen for a kind of event.
struct EventInfoData {
  eDynamicEventType type{};
  std::optional<DynamicEventInfo> eventInfo;  // None if there is no such event now.
  bool isLoadFromSave = false;                // The line comes from this device, not from the server.
  int tag = 0;                                // The bits of eEventTagType: which kinds of trials the line belongs to.
  std::vector<DynamicEventTagInfo> tagInfo;   // These trials.
};

class CalendarChoice {
 public:
  // Takes the lines whose time has come. Offers by rules are left out: DynamicLiveOpsManager chooses theirs.
  CalendarChoice(const std::vector<DynamicEventInfo>& lines, const std::vector<DynamicEventTagInfo>& trials);
  // The choice may depend on answers of other systems. Is it known to which segments the player belongs? Have the remote
  // settings arrived, which tell the players of a trial?
  bool NeedsSegments() const;
  bool NeedsRemoteSettings() const;
  // The line for this player. Lines that belong to trials go first, then the one that was changed last. None if no line
  // fits.
  const EventInfoData* For(eDynamicEventType type) const;

 private:
  std::vector<EventInfoData> lines;
};
