// EventFestivalManager.cpp: counts the festival's balls, gives its prizes, and keeps the time of double balls.
#include "events/festival/EventFestivalManager.h"

#include "config/remote/RemoteGates.h"
#include "config/rewards/RewardKeepers.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "downloads/DLCManager.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "events/festival/EventFestivalBundlePopup.h"
#include "events/festival/EventFestivalInfoPopup.h"
#include "events/festival/EventFestivalMain.h"
#include "framework/core/HandIn.h"
#include "level/balls/BallStyle.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/tables/EventSlip.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "services/server/TimeOnline.h"

// Counts burst balls into a track of steps and keeps the stock of double time, both held in
// saveData. HandleConfig loads the looks and tables, and CheckAvailable puts a new player on the
// first step. A win must pass through OnPreWin, which may double the gathered balls, before
// OnLevelWon adds them to the present position. The home's bar catches up later:
// FinishAnimMilestone moves the seen position step by step until it equals the present one.
// ClaimCompleted pays full steps on its own account, so showing and paying don't depend on each
// other here.
FIELDS_OF(EventFestivalIAPConfig, reward1Type, reward1Amount, reward1AddType, reward2Type, reward2Amount, reward2AddType,
          reward2SecondRewardType, chinaAdsCount)
FIELDS_OF(EventFestivalManager::SaveData, hasShowInfoPopupFirstTime, numBuyIAP, doubleFestivalTime, doubleLength, formerDoubles,
          lastX2Status, claimedMilestones, currentMilestone, currentScore, lastMilestone, lastScore, themeType, bgType, packageName,
          watchedAdsCount, waitingDoubleTime, hasShownBundle, Named(isFinished, "isComplete"))
FIELDS_OF(EventFestivalManager, saveData, festivalConfig)
METHODS_OF(EventFestivalManager, IsComplete)
const eDynamicEventType EventFestivalManager::TYPE = eDynamicEventType::Festival;

// The total covers running and waiting time: 600 seconds still running and 900 waiting are told as
// 1500. The manager is looked up when the function is called, not while statics are set up.
static const HandIn doubleBalls = [] {
  RewardKeepers::DoubleFestivalTime = [] {
    const EventFestivalManager& festival = *EventFestivalManager::I;
    return festival.GetRemainTimeDoubleFestival() + festival.saveData.waitingDoubleTime;
  };
};

std::vector<PrimitiveRewardInfo> EventFestivalIAPConfig::Rewards() const {
  PrimitiveRewardInfo second(reward2Type, reward2Amount, reward2AddType);
  // The second type is set only if the table names one, so otherwise the reward keeps the value
  // from its constructor.
  if (reward2SecondRewardType != ePrimitiveRewardType::None) second.SecondRewardType = reward2SecondRewardType;
  return {PrimitiveRewardInfo(reward1Type, reward1Amount, reward1AddType), second};
}

EventFestivalManager::EventFestivalManager() {
  KeyDict = {{KEY_TYPE, ""}, {KEY_THEME_TYPE, ""}, {KEY_BG_TYPE, ""}, {KEY_PACKAGE_NAME, ""}};
  KeyUrlDict = {{KEY_CONFIG_EVENT_URL, ""}, {KEY_CONFIG_PACK_URL, ""}};
}

static int InfoPriority() { return EventFestivalManager::I->HasDataDLC() ? EventFestivalManager::I->GetPopupPriority() : 0; }

void EventFestivalManager::Awake() {
  Home::SetStep(eHomeStep::FestivalFly,
                {.run = &EventFestivalMain::CRShowAtHome, .skip = &EventFestivalMain::SkipAtHome, .kind = eHomeKind::Flight});
  Home::SetStep(eHomeStep::EventFestival,
                {.run = &EventFestivalInfoPopup::CRShowAtHome, .priority = &InfoPriority, .needsNetwork = true});
  Home::SetStep(eHomeStep::OfferFestivalBundle, {.run = &EventFestivalBundlePopup::CRShowAtHome,
                                                 .priority = &EventFestivalBundlePopup::PriorityAtHome,
                                                 .kind = eHomeKind::Offer,
                                                 .offer = TYPE});
}

// ---- The track

bool EventFestivalManager::OwesAfterEnd() const {
  // Comparing counts is enough because steps are claimed in order, without gaps. With step 4 being
  // filled, three steps are full; if two are claimed, one prize is still owed.
  return HasEnded() && saveData.FullSteps(ConfigEvent) > int(saveData.claimedMilestones.size());
}

GivenRewards EventFestivalManager::ClaimCompleted() {
  // TakePrizes marks the steps as claimed while it collects, so a second call finds nothing and
  // returns early without giving anything.
  std::vector<PrimitiveRewardInfo> prizes = saveData.TakePrizes(ConfigEvent);
  if (prizes.empty()) return {};
  std::ranges::sort(prizes, {}, &PrimitiveRewardInfo::Type);
  return GiveMarked(prizes, eTLocationType::Event, eTEarnLocation::event_festival);
}

// ---- Levels

BallStyle EventFestivalManager::GatheredBall() const {
  // A track that is Full or Claimed takes no more balls. Beyond still does, though IsFinish counts
  // it as finished.
  const bool takesBalls = Track() == eFestivalTrack::Filling || Track() == eFestivalTrack::Beyond;
  return takesBalls ? LevelEventCollect::BallOf(NameOf(type)) : BallStyle::None;
}

eLevelLoss EventFestivalManager::LostByLeaving() const {
  // The gathered balls are counted as they stand, without doubling. With 24 balls in a step of 30,
  // leaving with 6 gathered loses a full step, and leaving with 5 doesn't. A limit of 0 has to be
  // ruled out, since any sum would reach it.
  const int gathered = LevelEventCollect::GetCollectAmount(TYPE), limit = GetLimitScore(saveData.currentMilestone);
  const bool wouldFillStep = gathered > 0 && limit > 0 && saveData.currentScore + gathered >= limit;
  return wouldFillStep ? eLevelLoss::FullTrack : eLevelLoss::None;
}

// Shows as many balls as the player has seen burst. A win has doubled that number already.
LevelStake EventFestivalManager::GetLevelStake(bool isWon) const {
  constexpr int PRIORITY = 160;
  // lastX2Status describes the last win, so it says something about this level only once the level
  // is won. If 14 balls burst, OnPreWin has made them 28, and the stake shows 14 with "×2".
  const bool isDoubled = isWon && saveData.lastX2Status;
  const int counted = LevelEventCollect::GetCollectAmount(TYPE);
  LevelStake stake = LevelStake::Of(GetFestivalSprite(), isDoubled ? counted / 2 : counted, PRIORITY);
  if (isDoubled) stake.amount += "×2";
  return stake;
}

// Remembered for OnPreWin, because the time may run out before the level is won.
void EventFestivalManager::OnLevelStart() { wasDoubleAtStart = HasDoubleFestival(); }

void EventFestivalManager::OnPreWin() {
  // Waiting time has to begin first, so that HasDoubleFestival already sees it and this win counts
  // twice. The doubling changes the collected amount itself, which OnLevelWon then reads: 9 balls
  // are added as 18.
  BeginWaitingDoubles();
  saveData.lastX2Status = wasDoubleAtStart || HasDoubleFestival();
  if (saveData.lastX2Status) LevelEventCollect::MultiplyCollect(TYPE, 2);
}

void EventFestivalManager::OnLevelWon(bool) {
  // The empty table needs its own test: without steps the track counts as Filling, so IsComplete
  // alone would let the win through.
  if (IsComplete() || ConfigEvent.empty()) return;
  SetDataChanged();
  AddScore(LevelEventCollect::GetCollectAmount(TYPE));
  // Asked after AddScore, since these balls may be the ones that fill the last step.
  if (IsFinish()) PauseDoubles();
}

void EventFestivalManager::AddScore(int balls) {
  // One win can fill several steps, and each of them is tracked by its own number.
  for (int full : saveData.AddBalls(balls, ConfigEvent)) EventTracking::TrackEventFestivalMilestone(GetEventFestivalType(), full);
}

// ---- What the bar still has to show

bool EventFestivalManager::CanShowAnimMain() const { return IsAvailable() && IsEventReady(true) && CalculatePlusScore() > 0; }

void EventFestivalManager::FinishAnimMilestone(int milestone) {
  // If the record is at step 4 with 5 balls and the bar has filled step 2, the seen position
  // becomes step 3 with 0 balls. Filling step 3 moves it to step 4, where the 5 balls are still
  // unseen. From the present step on there is no next one to go to, so everything counts as seen.
  if (milestone >= saveData.currentMilestone) return ForceFinishAnimMileston();
  saveData.SetSeenUpTo(milestone);
  SetDataChanged();
}

void EventFestivalManager::ForceFinishAnimMileston() {
  // Without unseen balls nothing is saved, and lastX2Status stays as it is. Otherwise it is
  // cleared along with the balls it belonged to.
  if (saveData.IsAllSeen()) return;
  saveData.SetAllSeen();
  saveData.lastX2Status = false;
  SetDataChanged();
}

// ---- Double balls

// The last step is full, so what is left waits for the next festival.
void EventFestivalManager::PauseDoubles() {
  // The event comes after the change, so listeners that ask for the remaining time get the new
  // value.
  saveData.Pause();
  SetDataChanged();
  OnDoubleFestivalTimeChanged();
}

void EventFestivalManager::BeginWaitingDoubles() {
  // Time stays in waitingDoubleTime until the festival is available, has a step to fill and the
  // server's time is known. Callers needn't check this: with nothing waiting, or too early, the
  // call changes nothing.
  const bool canBegin = IsAvailable() && Track() == eFestivalTrack::Filling && TimeOnline::IsServerTimeReady();
  if (saveData.waitingDoubleTime <= 0 || !canBegin) return;
  saveData.Begin();
  SetDataChanged();
  OnDoubleFestivalTimeChanged();
}

void EventFestivalManager::AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason) {
  // New time always goes through the waiting stock, even if it can begin at once. So 900 seconds
  // won on a full track simply stay there. They are tracked as earned either way.
  saveData.waitingDoubleTime += seconds;
  SetDataChanged();
  BeginWaitingDoubles();
  GameTracking::TrackResourceEarn(eTResource::double_festival, seconds, location, reason, "none");
}

bool EventFestivalManager::TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) {
  // Double time is recognised by its main type or by its second type, and the amount is taken as
  // seconds. For other rewards, false tells the caller that nothing was taken.
  const bool isDoubleTime = IsDoubleFestivalType(reward.Type) || reward.SecondRewardType == ePrimitiveRewardType::DoubleFestival;
  if (!isDoubleTime) return false;
  AddTimeDoubleFestival(reward.Amount, locationType, reason);
  return true;
}

// ---- The bundle

bool EventFestivalManager::CanShowButtonIAPMain() const {
  // The test is IsComplete, not IsFinish: a full last step whose prize is unclaimed doesn't hide
  // the bundle yet.
  return HasReached(RemoteGates::Now().Unlock_Level_Festival_Pack) && IsShowInMain() && IsEventReady(false) && !IsComplete() &&
         PrimitiveRewardInfo::GiveAnything(ConfigIAP.Rewards());
}

void EventFestivalManager::OnPackBought(const PackSale&) {
  // Raised before tracking, so the first purchase is reported as number 1. The step reported is
  // the one before the present step.
  saveData.numBuyIAP++;
  EventTracking::TrackEventFestivalSale(GetEventFestivalType(), saveData.currentMilestone - 1, saveData.numBuyIAP);
}

// ---- What is shown

std::string EventFestivalManager::GetLocalizeTextTitle() const {
  return type == eEventFestivalType::Laser ? "FestivalLaser_Name" : "FestivalBubble_Name";
}

// ---- The life of the event

std::vector<float> EventFestivalManager::GetEventProgress() const {
  if (ConfigEvent.empty()) return {};
  // Progress follows claimed steps, not balls: 3 of 12 give 0.25. The clamp matters when an edited
  // table has fewer steps than were claimed.
  return {Clamp01(float(saveData.claimedMilestones.size()) / float(ConfigEvent.size()))};
}

// The festival is explained before the home shows its first prizes, also to players who have seen the bundle already.
int EventFestivalManager::GetPopupPriority() const { return CanShowInfoPopup() && CheckUnlockCondition() ? HomeStep::EXPLAINS : 0; }

// Only the atlas of the present theme.
std::vector<std::string> EventFestivalManager::Atlases() const {
  const bool isLaser = saveData.themeType == eThemeEventFestivalType::Laser;
  // The laser theme's atlas goes by "FireBall"; the other themes use their own names. If the
  // inherited list lacks that name, the result is empty.
  const std::string atlas = DLCManager::GetName(TYPE, isLaser ? "FireBall" : NameOf(saveData.themeType));
  std::vector<std::string> atlases = DynamicEvent::Atlases();
  std::erase_if(atlases, [&atlas](const std::string& name) { return name != atlas; });
  return atlases;
}

// Full steps are paid by the table of the festival in which they were filled.
void EventFestivalManager::PayOwed(const std::string& window) {
  // Step 0 means that the player never began, as CheckInitMilestone sets 1.
  if (saveData.currentMilestone == 0 || IsComplete()) return;
  // ClaimCompleted reads ConfigEvent, so the old table must be in place before the call. It stays
  // there until HandleConfig loads another.
  ConfigEvent = FestivalSteps(GetConfigOf<EventFestivalConfig>(window, KEY_CONFIG_EVENT_URL));
  ClaimCompleted();
}

// While the festival was out of the calendar, its balls couldn't be doubled. What was left when it was taken out begins again
// with OnRunning.
void EventFestivalManager::GoOnAfter(int64_t pause) {
  // The time left is measured at the moment the pause began. With the stopwatch at 10000 and a
  // pause of 3600, that is 6400: if 600 seconds were left then, they are kept, although they would
  // have run out by now.
  const int64_t beginOfPause = TimeOnline::Stopwatch() - pause;
  if (saveData.RemainingSeconds(beginOfPause) > 0) saveData.Pause(beginOfPause);
}

void EventFestivalManager::TakeOver(const SaveData& last) {
  // The flag belongs to a level of the former festival. Of the old record, only the double balls
  // are carried over here, not the track.
  wasDoubleAtStart = false;
  saveData.DoubleBalls::TakeOver(last, std::max(last.EndOfWindow(), last.startTimePlay), saveData.EndOfWindow());
}

// A look that only newer games know becomes the plain one.
template <class T>
static T LookNamed(const char* setting, const std::string& name) {
  const std::optional<T> known = Parse<T>(name);
  // An empty name quietly gives the plain look, while an unknown one is reported too.
  if (!known && !name.empty()) NoSuchName(setting, name, NamesOf(T())).Tell();
  return known.value_or(T());
}

bool EventFestivalManager::HandleConfig() {
  const std::optional<eEventFestivalType> ball = Parse<eEventFestivalType>(KeyDict.Get(KEY_TYPE));
  if (!ball) {
    Log::Error(Text::Format("Event {0}: {1} is empty!", NameOf(TYPE), KEY_TYPE));
    NoSuchName(KEY_TYPE, KeyDict.Get(KEY_TYPE), NamesOf(type)).Tell();
  }
  // Without a known ball the former type stays and the tables are still read, but the result is
  // false. Success needs a known ball, at least one step and at least one pack.
  type = ball.value_or(type);
  saveData.themeType = LookNamed<eThemeEventFestivalType>(KEY_THEME_TYPE, KeyDict.Get(KEY_THEME_TYPE));
  saveData.bgType = LookNamed<eBgEventFestivalType>(KEY_BG_TYPE, KeyDict.Get(KEY_BG_TYPE));
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  ConfigEvent = FestivalSteps(GetConfig<EventFestivalConfig>(KEY_CONFIG_EVENT_URL));
  const std::vector<EventFestivalIAPConfig> packs = GetConfig<EventFestivalIAPConfig>(KEY_CONFIG_PACK_URL);
  if (!packs.empty()) ConfigIAP = packs[0];
  return ball && !ConfigEvent.empty() && !packs.empty();
}

void EventFestivalManager::OnRunning() {
  // This comes first because it may finish the track. PauseDoubles then sets the time aside, and
  // BeginWaitingDoubles leaves it there, since it begins only on a track that is Filling.
  AddScore(0);  // An edited table may need fewer balls: then those that the player has gathered fill more steps.
  if (IsFinish() && TimeOnline::IsServerTimeReady()) PauseDoubles();
  BeginWaitingDoubles();
}

void EventFestivalManager::CheckAvailable() {
  // The first step is set only once there is a table, and before the base class does its own
  // check.
  if (!ConfigEvent.empty()) saveData.CheckInitMilestone();
  DynamicEvent::CheckAvailable();
}
