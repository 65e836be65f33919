// WindowChange.cpp: pays the last window of an event, and changes the record.
#include "liveops/WindowChange.h"

#include "framework/util/TrueWhile.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/FormerWindows.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/tables/DynamicEventConfigHandler.h"

WindowChange::WindowChange(BaseDynamicEvent& event)
    : event(event), lastWindow(event.Window()), wasLeftBefore(event.CurrentEventId().empty()) {}

bool WindowChange::Run() {
  const std::string segmentName = event.EventInfo->SetCurrentInfo("");
  if (!lastWindow.empty()) event.OwnRecord().Track(lastWindow, event.GetEventProgressPercent());

  // These two belong to no single window.
  const int numJoinEvent = event.Record().numJoinEvent;
  std::vector<BaseDynamicEventTrackData> trackList = event.Record().trackList;

  std::string formerRecord;
  if (!wasLeftBefore) formerRecord = FormerWindows::TakeBack(event.EventType(), event.EventInfo->IdTimeMode());
  const bool isNewToPlayer = formerRecord.empty();
  const bool keepsRecord = isNewToPlayer && event.GoesOnInNextWindow();
  const bool mayComeBack = !PayLastWindow();
  if (!keepsRecord) ChangeRecord(formerRecord, mayComeBack);

  BaseDynamicEventSaveData& record = event.OwnRecord();
  if (isNewToPlayer) {
    record.SetInfo(*event.EventInfo, lastWindow, segmentName, numJoinEvent, std::move(trackList));
  } else {
    record.numJoinEvent = numJoinEvent;
    record.trackList = std::move(trackList);
  }
  record.TrackProgressionUpdate(event.ProgressType());
  event.SetDataChanged();
  return isNewToPlayer;
}

void WindowChange::ChangeRecord(const std::string& formerRecord, bool mayComeBack) {
  const eDynamicEventType type = event.EventType();
  if (!wasLeftBefore && mayComeBack) FormerWindows::Keep(type, event.CurrentEventId(), event.GetData());
  event.HandleResetSaveData(formerRecord);
  LevelEventCollect::CollectInfo.Remove(type);  // What the running level has gathered was for the last window.
}

// ---- What the last window owes

// True if this has paid the player's place on a board before its time, since another line has replaced the window. Then the
// window's record must not come back: whenever the replaced line returned, the place would be paid again.
bool WindowChange::PayLastWindow() {
  const bool wasFinished = event.CheckEndCondition();
  {
    const TrueWhile paying(event.isPayingLastWindow);
    event.PayOwed(lastWindow);
  }
  const bool isBoard = event.ProgressType() == EVENT_PROGRESSION_TYPE::Leaderboard;
  const bool hasPaidPlace = isBoard && !wasFinished && event.CheckEndCondition();
  return hasPaidPlace && IsReplaced();
}

// Has another line of the calendar taken the days of the last window?
bool WindowChange::IsReplaced() const {
  const DynamicEventInfo& next = *event.EventInfo;
  const std::string line = DynamicEventInfo::IdTimeModeToNormalId(lastWindow);
  const std::optional<DynamicEventInfo> last = DynamicEventConfigHandler::I->LoadConfigStatusEventInfo(event.EventType(), line);
  return line != next.id && last && last->FromDate() <= next.ToDate() && next.FromDate() <= last->ToDate();
}
