#include "events/festival/EventFestivalManager.h"

#include "config/AddRewards.h"
#include "config/RewardKeepers.h"
#include "config/ePrimitiveRewardType.h"
#include "config/remote/RemoteGates.h"
#include "downloads/DLCManager.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "events/festival/EventFestivalBundlePopup.h"
#include "events/festival/EventFestivalInfoPopup.h"
#include "events/festival/EventFestivalMain.h"
#include "framework/core/HandIn.h"
#include "gameplay/balls/BallStyle.h"
#include "liveops/EventSlip.h"
#include "liveops/EventTracking.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/LevelStake.h"
#include "liveops/StepProgress.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "online/transport/TimeOnline.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(EventFestivalConfig, milestone, amount, reward1Type, reward1Amount, reward1AddType)
FIELDS_OF(EventFestivalIAPConfig, reward1Type, reward1Amount, reward1AddType, reward2Type, reward2Amount, reward2AddType,
          reward2SecondRewardType, chinaAdsCount)
FIELDS_OF(EventFestivalManager::SaveData, hasShowInfoPopupFirstTime, numBuyIAP, doubleFestivalTime, doubleLength, formerDoubles,
          lastX2Status, claimedMilestones, currentMilestone, currentScore, lastMilestone, lastScore, themeType, bgType, packageName,
          watchedAdsCount, waitingDoubleTime, hasShownBundle, Named(isFinished, "isComplete"))
FIELDS_OF(EventFestivalManager, saveData, festivalConfig)
METHODS_OF(EventFestivalManager, IsComplete)
const eDynamicEventType EventFestivalManager::TYPE = eDynamicEventType::Festival;

static const HandIn doubleBalls = [] {
  RewardKeepers::DoubleFestivalTime = [] {
    const EventFestivalManager& festival = *EventFestivalManager::I;
    return festival.GetRemainTimeDoubleFestival() + festival.saveData.waitingDoubleTime;
  };
};

std::vector<PrimitiveRewardInfo> EventFestivalIAPConfig::Rewards() const {
  PrimitiveRewardInfo second(reward2Type, reward2Amount, reward2AddType);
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

int EventFestivalManager::GetLimitScore(int milestone) const { return StepProgress::LimitOf(LimitScore, milestone); }

std::optional<PrimitiveRewardInfo> EventFestivalManager::GetRewardMilestone(int milestone) const {
  auto step = std::ranges::find(ConfigEvent, milestone, &EventFestivalConfig::milestone);
  if (step == ConfigEvent.end()) return {};
  return PrimitiveRewardInfo::ConvertToCoin(step->Reward1());
}
std::optional<PrimitiveRewardInfo> EventFestivalManager::GetLastRewardMilestone() const {
  if (ConfigEvent.empty()) return {};
  return PrimitiveRewardInfo::ConvertToCoin(ConfigEvent.back().Reward1());
}

bool EventFestivalManager::IsFinish() const {
  int last = int(ConfigEvent.size());
  return IsBeyond() || (last > 0 && saveData.currentMilestone == last && saveData.currentScore >= GetLimitScore(last));
}

bool EventFestivalManager::IsComplete() const {
  return IsFinish() && !IsBeyond() && saveData.claimedMilestones.size() >= ConfigEvent.size();
}

// None without a table.
int EventFestivalManager::FullSteps() const {
  int steps = int(ConfigEvent.size());
  return IsFinish() ? steps : std::min(saveData.currentMilestone - 1, steps);
}

bool EventFestivalManager::OwesAfterEnd() const { return HasEnded() && FullSteps() > int(saveData.claimedMilestones.size()); }

GivenRewards EventFestivalManager::ClaimCompleted() {
  std::vector<PrimitiveRewardInfo> rewards;
  std::vector<int>& claimed = saveData.claimedMilestones;
  while (int(claimed.size()) < FullSteps()) {
    AddRewards(rewards, {PrimitiveRewardInfo::ConvertToCoin(ConfigEvent[claimed.size()].Reward1())});
    claimed.push_back(int(claimed.size()) + 1);
  }
  if (rewards.empty()) return {};
  std::ranges::sort(rewards, {}, &PrimitiveRewardInfo::Type);
  return EndClaim(rewards, eTLocationType::Event, eTEarnLocation::event_festival);
}

// ---- Levels

BallStyle EventFestivalManager::GatheredBall() const {
  return IsFinish() && !IsBeyond() ? BallStyle::None : LevelEventCollect::BallOf(NameOf(type));
}

eLevelLoss EventFestivalManager::LostByLeaving() const {
  int gathered = LevelEventCollect::GetCollectAmount(TYPE), limit = GetLimitScore(saveData.currentMilestone);
  return gathered > 0 && limit > 0 && saveData.currentScore + gathered >= limit ? eLevelLoss::FullTrack : eLevelLoss::None;
}

// The balls of the level, as the player has seen them burst: the win has doubled them.
LevelStake EventFestivalManager::GetLevelStake(bool isWon) const {
  bool isDoubled = isWon && saveData.lastX2Status;
  LevelStake stake = LevelStake::Of(GetFestivalSprite(), LevelEventCollect::GetCollectAmount(TYPE) / (isDoubled ? 2 : 1), 160);
  if (isDoubled) stake.amount += "×2";
  return stake;
}

void EventFestivalManager::OnPreWin() {
  BeginWaitingDoubles();
  if (HasDoubleFestival()) LevelEventCollect::MultiplyCollect(TYPE, 2);
}

void EventFestivalManager::OnLevelWon(bool) {
  if (IsComplete() || ConfigEvent.empty()) return;
  saveData.lastX2Status = HasDoubleFestival();
  SetDataChanged();
  AddScore(LevelEventCollect::GetCollectAmount(TYPE));
  if (IsFinish()) KeepDoubles();
}

void EventFestivalManager::AddScore(int balls) {
  StepProgress progress{saveData.currentMilestone, saveData.currentScore};
  progress.Add(balls, LimitScore, [this](int full) { EventTracking::TrackEventFestivalMilestone(GetEventFestivalType(), full); });
  saveData.currentMilestone = progress.step;
  saveData.currentScore = progress.amount;
}

// ---- What the bar still has to show

int EventFestivalManager::CalculatePlusScore() const {
  return StepProgress{saveData.currentMilestone, saveData.currentScore}.Since({saveData.lastMilestone, saveData.lastScore},
                                                                              LimitScore);
}
bool EventFestivalManager::CanShowAnimMain() const { return IsAvailable() && IsEventReady(true) && CalculatePlusScore() > 0; }

void EventFestivalManager::FinishAnimMilestone(int milestone) {
  if (milestone >= saveData.currentMilestone) return ForceFinishAnimMileston();
  saveData.lastMilestone = milestone + 1;
  saveData.lastScore = 0;
  SetDataChanged();
}

void EventFestivalManager::ForceFinishAnimMileston() {
  if (saveData.lastMilestone == saveData.currentMilestone && saveData.lastScore == saveData.currentScore) return;
  saveData.lastMilestone = saveData.currentMilestone;
  saveData.lastScore = saveData.currentScore;
  saveData.lastX2Status = false;
  SetDataChanged();
}

// ---- Double balls

int64_t EventFestivalManager::GetRemainTimeDoubleFestival() const {
  int64_t now = TimeOnline::Stopwatch();
  return std::max<int64_t>(0, Lasting::End(saveData.doubleFestivalTime, saveData.doubleLength, saveData.formerDoubles, now) - now);
}

// Nothing counts any more: what is left of them begins anew with the next festival.
void EventFestivalManager::KeepDoubles() {
  saveData.waitingDoubleTime += int(GetRemainTimeDoubleFestival());
  saveData.doubleFestivalTime = saveData.doubleLength = 0;
  saveData.formerDoubles.clear();
  OnDoubleFestivalTimeChanged();
}

void EventFestivalManager::BeginWaitingDoubles() {
  bool canBegin = IsAvailable() && !IsFinish() && !IsComplete() && TimeOnline::IsServerTimeReady();
  if (saveData.waitingDoubleTime <= 0 || !canBegin) return;
  Lasting::Extend(saveData.doubleFestivalTime, saveData.doubleLength, saveData.formerDoubles,
                  std::exchange(saveData.waitingDoubleTime, 0), TimeOnline::Stopwatch());
  SetDataChanged();
  OnDoubleFestivalTimeChanged();
}

void EventFestivalManager::AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason) {
  saveData.waitingDoubleTime += seconds;
  SetDataChanged();
  BeginWaitingDoubles();
  GameTracking::TrackResourceEarn(eTResource::double_festival, seconds, location, reason, "none");
}

bool EventFestivalManager::TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) {
  if (!IsDoubleFestivalType(reward.Type) && reward.SecondRewardType != ePrimitiveRewardType::DoubleFestival) return false;
  AddTimeDoubleFestival(reward.Amount, locationType, reason);
  return true;
}

// ---- The bundle

bool EventFestivalManager::CanShowButtonIAPMain() const {
  return HasReached(RemoteGates::Now().Unlock_Level_Festival_Pack) && IsShowInMain() && IsEventReady(false) && !IsComplete() &&
         PrimitiveRewardInfo::GiveAnything(ConfigIAP.Rewards());
}

void EventFestivalManager::OnPackBought(const PackSale&) {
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
  return {Clamp01(float(saveData.claimedMilestones.size()) / float(ConfigEvent.size()))};
}

// Before its first prizes, which then fly from the bar; also to who has seen the bundle already.
int EventFestivalManager::GetPopupPriority() const { return CanShowInfoPopup() && CheckUnlockCondition() ? HomeStep::EXPLAINS : 0; }

// Its theme's, where there is one.
std::vector<std::string> EventFestivalManager::Atlases() const {
  bool isLaser = saveData.themeType == eThemeEventFestivalType::Laser;
  std::string own = DLCManager::GetName(TYPE, isLaser ? "FireBall" : NameOf(saveData.themeType));
  std::vector<std::string> all = DynamicEvent::Atlases();
  std::erase_if(all, [&own](const std::string& name) { return name != own; });
  return all;
}

// What is full is paid, by the table of its own festival.
void EventFestivalManager::PayOwed(const std::string& window) {
  if (saveData.currentMilestone == 0 || IsComplete()) return;
  SetSteps(GetConfigOf<EventFestivalConfig>(window, KEY_CONFIG_EVENT_URL));
  ClaimCompleted();
}

// Double balls that he could not use go on in the next one.
void EventFestivalManager::TakeOver(const SaveData& last) {
  int64_t unused = last.doubleFestivalTime - std::max(last.EndTime(), last.startTimePlay);
  saveData.waitingDoubleTime = last.waitingDoubleTime + int(std::max<int64_t>(0, unused));
  if (int64_t rest = saveData.doubleFestivalTime - saveData.EndTime(); rest > 0) {  // it has gone on
    saveData.doubleFestivalTime -= rest;
    saveData.doubleLength = std::max<int64_t>(0, saveData.doubleLength - rest);
  }
}

void EventFestivalManager::SetSteps(std::vector<EventFestivalConfig> steps) {
  ConfigEvent = std::move(steps);
  LimitScore.clear();
  for (EventFestivalConfig& step : ConfigEvent) {
    LimitScore.push_back(step.amount);
    step.milestone = int(LimitScore.size());  // one that gives nothing was left out
  }
}

template <class T>
static bool ReadName(const std::string& name, T& into) {
  std::optional<T> value = Parse<T>(name);
  if (value) into = *value;
  return value.has_value();
}

EventSlip EventFestivalManager::Problem() const {
  return FirstSlip(KEY_CONFIG_EVENT_URL, ConfigEvent, [](const EventFestivalConfig& step) {
    return step.amount < 1 ? "amount is " + std::to_string(step.amount) + ", so this step fills by itself; from 1 on" : "";
  });
}

bool EventFestivalManager::HandleConfig() {
  const std::string theme = KeyDict.Get(KEY_THEME_TYPE), background = KeyDict.Get(KEY_BG_TYPE);
  bool isKnown = ReadName(KeyDict.Get(KEY_TYPE), type);
  if (!isKnown) {
    Log::Error(Text::Format("Event {0}: {1} is empty!", NameOf(TYPE), KEY_TYPE));
    NoSuchName(KEY_TYPE, KeyDict.Get(KEY_TYPE), NamesOf(type)).Tell();
  }
  isKnown = isKnown && (theme.empty() || ReadName(theme, saveData.themeType)) &&
            (background.empty() || ReadName(background, saveData.bgType));
  saveData.packageName = KeyDict.Get(KEY_PACKAGE_NAME);
  SetSteps(GetConfig<EventFestivalConfig>(KEY_CONFIG_EVENT_URL));
  std::vector<EventFestivalIAPConfig> packs = GetConfig<EventFestivalIAPConfig>(KEY_CONFIG_PACK_URL);
  if (!packs.empty()) ConfigIAP = packs[0];
  Problem().Tell();
  return isKnown && !ConfigEvent.empty() && !packs.empty();
}

// What he has gathered may fill more by this table than by the last one.
void EventFestivalManager::OnRunning() {
  AddScore(0);
  if (IsFinish() && TimeOnline::IsServerTimeReady()) KeepDoubles();
  BeginWaitingDoubles();
}

void EventFestivalManager::CheckAvailable() {
  CheckInitMilestone();
  DynamicEvent::CheckAvailable();
}

void EventFestivalManager::CheckInitMilestone() {
  if (ConfigEvent.empty()) return;
  for (int* milestone : {&saveData.currentMilestone, &saveData.lastMilestone})
    if (*milestone == 0) *milestone = ConfigEvent[0].milestone;
}
