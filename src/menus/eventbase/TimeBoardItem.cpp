/*
 * Counts down to an end time and shows what remains, or shows a fixed text instead. The SetTime
 * methods differ in clock, unit and the moment of the callback; they pack these into a Count and
 * pass it to Begin, which replaces the running count with a new CRCountTime routine. SetText stops
 * the count before it shows its text, and ShowOnly switches between the labels.
 */
#include "menus/eventbase/TimeBoardItem.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "player/times/FreeAgain.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(TimeBoardItem, textTime, textInfo, Optional(textReach), Optional(clockAnimation))

// ---- Counting

static int64_t SecondsOnline() { return TimeOnline::Now(); }
static int64_t SecondsOfStopwatch() { return TimeOnline::Stopwatch(); }
static int64_t DateOnline() { return TimeOnline::DateUtcNow().ticks; }
static int64_t DateLocal() { return TimeLocal::DateUtcNow().ticks; }
static int64_t SecondsLocal() { return TimeLocal::Now(); }

void TimeBoardItem::SetTimeOnline(int64_t endTime, Action<> callback) { Begin({endTime, 1, &SecondsOnline, true}, callback); }
void TimeBoardItem::SetTimeOfStopwatch(int64_t endTime, Action<> callback) {
  Begin({endTime, 1, &SecondsOfStopwatch, true}, callback);
}
void TimeBoardItem::SetTimeOnline(DateTime endTime, Action<> callback) {
  // Dates are counted in ticks, so DateTime::SECOND is what turns the difference into seconds for
  // the text.
  Begin({endTime.ticks, DateTime::SECOND, &DateOnline, true}, callback);
}
void TimeBoardItem::SetTimeOnlineNotDelayCallBack(int64_t endTime, Action<> callback) {
  Begin({endTime, 1, &SecondsOnline, false}, callback);
}
void TimeBoardItem::SetTimeLocal(int64_t endTime, Action<> callback) { Begin({endTime, 1, &SecondsLocal, true}, callback); }
void TimeBoardItem::SetTimeLocal(DateTime endTime, Action<> callback) {
  Begin({endTime.ticks, DateTime::SECOND, &DateLocal, true}, callback);
}
void TimeBoardItem::SetTimeLocalNotDelayCallBack(DateTime endTime, Action<> callback) {
  Begin({endTime.ticks, DateTime::SECOND, &DateLocal, false}, callback);
}
// The countdown begins as soon as the server's time is here.
static Routine CRWaitForServer(TimeBoardItem* board, const FreeAgain* turn, Action<> callback) {
  while (turn->NeedsServer()) co_await Seconds(1);
  board->SetUntilFree(*turn, callback);
}

void TimeBoardItem::SetUntilFree(const FreeAgain& turn, Action<> callback) {
  if (!turn.NeedsServer()) return SetTimeOnline(turn.NextTime(), std::move(callback));
  // Must come before the routine starts, since SetText stops all routines of the board.
  SetText("NeedsServer_Name", true);
  // The routine holds only a pointer to `turn`, which must therefore outlive the wait.
  if (ActiveInTree()) crTime = StartRoutine(CRWaitForServer(this, &turn, std::move(callback)));
}

void TimeBoardItem::Begin(const Count& count, const Action<>& callback) {
  // A board that isn't active in the tree starts no count, and the callback isn't called for it.
  if (!ActiveInTree()) return PlayClockAnimation("ClockIdle");
  crTime.Stop();
  crTime = StartRoutine(CRCountTime(count, callback));
}

Routine TimeBoardItem::CRCountTime(Count count, Action<> callback) {
  ShowOnly(textTime);
  PlayClockAnimation("Timer");
  int64_t remaining = count.end - count.now();
  // With the end at 103 and the clock at 100, the text shows 3, 3, 2, 1 and reaches "0" at about
  // 104. If the end has passed already, the loop is skipped and the text is "0" at once.
  while (remaining > 0) {
    textTime->SetText(GlobalTexts::GetTextFromTimeSpan(remaining / count.perSecond));
    // Read before the wait: so the board runs a second behind, and never calls back early.
    remaining = count.end - count.now();
    co_await Seconds(1);
  }
  textTime->SetText("0");
  if (count.delayCallBack) co_await EndOfFrame();
  callback();
}

void TimeBoardItem::DisableCountTime() {
  crTime.Stop();
  StopAllRoutines();
}

// ---- Texts

void TimeBoardItem::ShowOnly(const Ref<Label>& label) {
  // An empty label matches none of those present, so all are hidden; SetActiveTextTime(false) uses
  // this.
  for (const Ref<Label>& each : {textTime, textInfo, textReach})
    if (each) each->SetActive(each == label);
  // The clock is hidden only while the level is shown. Without the first test, a layout that lacks
  // `textReach` would lose its clock whenever the label passed is empty too.
  if (clockAnimation) clockAnimation->SetActive(!textReach || label != textReach);
}

void TimeBoardItem::SetText(const std::string& text, bool isLocalize) {
  DisableCountTime();
  ShowOnly(textInfo);
  textInfo->SetText(isLocalize ? GlobalTexts::GetTranslation(text, true) : text);
}

void TimeBoardItem::SetStart() {
  SetText("Start_Name", true);
  PlayClockAnimation("ClockIdle");
}
void TimeBoardItem::SetFinished() {
  SetText("Finished_Name", true);
  PlayClockAnimation("ClockIdle");
}
void TimeBoardItem::SetNoInternet() {
  SetText("NoInternet2_Name", true);
  PlayClockAnimation("ClockIdle");
}

void TimeBoardItem::SetTextReach(const std::string& reachString) {
  if (!textReach) return;
  ShowOnly(textReach);
  textReach->SetText(reachString);
}
bool TimeBoardItem::HasShowReach() const { return textReach && textReach->object->ActiveSelf(); }

void TimeBoardItem::SetActiveTextTime(bool status) { ShowOnly(status ? textTime : Ref<Label>()); }
void TimeBoardItem::SetTextFollowInput(int64_t remainTime) { textTime->SetText(GlobalTexts::GetTextFromTimeSpan(remainTime)); }
void TimeBoardItem::UpdateAmountTimeText(int, bool) { textTime->SetActive(true); }

void TimeBoardItem::PlayClockAnimation(const std::string& nameAnimation) {
  if (!clockAnimation || !clockAnimation->ActiveInTree()) return;
  clockAnimation->Stop();
  clockAnimation->Play(nameAnimation);
}
