// LiveOpsEventData.cpp: reads a rule from the server's table, and checks its conditions.
#include "liveops/rules/LiveOpsEventData.h"

#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "liveops/rules/NumberCondition.h"
#include "player/GameData.h"

// Builds rules from rows of the table and answers whether, and with which content, an offer may
// come. FromSettings turns the texts of a row into dates, numbers and lists once, and the checks
// then work on those. The checks by segment use chances out of FULL_CHANCE, while the others
// compare the player's progress, coins and days with the rule. RulesInPlay narrows the rules down
// to those with the earliest start and finds the one that follows another.
static constexpr int FULL_CHANCE = 10000;

// ---- From the table

static int64_t ReadDate(const std::string& text) {
  for (const char* form : {"yyyy-MM-dd", "yyyy-MM-dd HH:mm:ss", "yyyy-MM-dd HH:mm"})
    if (auto date = DateTime::Parse(text, form)) return date->Seconds();
  throw std::runtime_error("\"" + text + "\" is no date like 2025-03-12");
}

// Reads a list such as "50;30;20" or "50,30,20", up to the first empty piece.
static std::vector<int> ReadNumbers(const std::string& text) {
  std::vector<int> numbers;
  // One semicolon anywhere makes it the separator for the whole text, so a comma is then no longer
  // split and its piece has to be readable as a number.
  const char separator = text.find(';') == std::string::npos ? ',' : ';';
  for (const std::string& piece : Text::Split(text, separator)) {
    if (piece.empty()) break;
    std::optional<int64_t> number = Text::ToInt(piece);
    if (!number) throw std::runtime_error("\"" + piece + "\" in \"" + text + "\" is no number");
    numbers.push_back(int(*number));
  }
  return numbers;
}

std::optional<LiveOpsEventData> LiveOpsEventData::FromSettings(const GOfferSettings& setting) {
  std::optional<eDynamicEventType> type = Parse<eDynamicEventType>(setting.Type, true);
  // This comes before the dates are read, so a row of an unknown kind is passed over even if its
  // dates would throw.
  if (!type) return {};
  LiveOpsEventData rule;
  rule.eventId = setting.OfferId;
  rule.eventName = std::to_string(setting.OfferId) + "_" + setting.OfferName;
  rule.eventType = *type;
  rule.isLinkEvent = setting.URL.empty();
  rule.startDate = ReadDate(setting.OpeningDate);
  rule.endDate = ReadDate(setting.CloseDate);
  if (setting.RepeatCycle == "weekend") rule.timeMode = eTimeMode::Weekend;
  if (setting.RepeatCycle.starts_with("daily")) {
    rule.timeMode = eTimeMode::Daily;
    // "daily3" lasts 3 days. Plain "daily" leaves nothing behind the word, which is no number, and
    // so lasts 1 day.
    rule.timeValue = int(Text::ToInt(setting.RepeatCycle.substr(5)).value_or(1));
  }
  rule.duration = setting.Duration;
  rule.reqNewDay = setting.ReqNewDay > 0;
  rule.reqNewLevel = setting.ReqNewLevel > 0;
  rule.iapEnd = setting.IAPEnd > 0;
  rule.displayOrder = setting.DisplayOrder;
  rule.persistent = setting.Persistent != 0;
  rule.onetimeId = setting.OneTime;
  rule.previousEvent = setting.Previous;
  rule.nextEvent = setting.Next;
  // Without this flag both lists stay empty, and DrawLinkEvent then returns 0.
  if (setting.RandomOffer != 0) {
    rule.randomRates = ReadNumbers(setting.Rate);
    rule.randomEvents = ReadNumbers(setting.OfferIdRad);
  }
  rule.teamCheck = setting.TeamCheck > 0;
  rule.levelProgression = setting.LevelProgression;
  rule.levelLoop = setting.LevelLoop;
  rule.loginCheck = setting.CheckLoginDate;
  rule.coinCheck = setting.CoinCheck;
  const GOfferSettings& s = setting;  // Shorter, for the two long lines.
  // The lists are filled only if their check is on. An empty list lets everyone through, whereas a
  // list of zeros would shut everyone out.
  if (s.PaySegCheck != 0) rule.paySegPercent = {s.PaySeg1, s.PaySeg2, s.PaySeg3, s.PaySeg4, s.PaySeg5, s.PaySeg6, s.PaySeg7};
  if (s.ActivitySegCheck != 0) rule.activitySegPercent = {s.ActivitySeg1, s.ActivitySeg2, s.ActivitySeg3, s.ActivitySeg4};
  return rule;
}

// ---- Conditions

bool LiveOpsEventData::CheckNumberCompareCondition(const std::string& condition, int number) {
  return NumberCondition(condition).IsMetBy(number);
}

// A segment behind the end of the list has no chance. The caller must not pass a negative one, as
// only the upper end is checked.
static int ChanceOf(const std::vector<int>& percents, int segment) {
  return segment < int(percents.size()) ? percents[size_t(segment)] : 0;
}

bool LiveOpsEventData::CanValidateSegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const {
  // A player who is beyond the highest level will never meet the rule. Lowest levels don't matter here: the player may
  // still reach them.
  const bool hasHighestLevel = NumberCondition(levelProgression).IsUpperLimit();
  // The level after the highest one played is compared, since that is the one the player has
  // reached.
  if (hasHighestLevel && !Meets(levelProgression, GameData::I->MaxLevelPlayed() + 1)) return false;
  return (paySegPercent.empty() || ChanceOf(paySegPercent, int(paySegment)) > 0) &&
         (activitySegPercent.empty() || ChanceOf(activitySegPercent, int(activitySegment)) > 0);
}

bool LiveOpsEventData::TryActiveBySegment(eUserPaySegment paySegment, eUserActivitySegment activitySegment) const {
  auto isDrawn = [](const std::vector<int>& percents, int segment) {
    return percents.empty() || Random::Game().Range(0, FULL_CHANCE) < ChanceOf(percents, segment);
  };
  // The two draws are independent, so their chances multiply: 5000 and 2000 let the offer come
  // about once in 10 times.
  const bool isDrawnByPayment = isDrawn(paySegPercent, int(paySegment));
  const bool isDrawnByActivity = isDrawn(activitySegPercent, int(activitySegment));
  return isDrawnByPayment && isDrawnByActivity;
}

bool LiveOpsEventData::CanTriggerByCondition(int levelIndex, int maxProgress, bool inTeam, int currentCoin, int loginDay) const {
  // `levelIndex` counts from 0 but the rule's levels count from 1, hence the 1 added for
  // `levelLoop`. `maxProgress` is compared as it is.
  return (!teamCheck || inTeam) && Meets(levelProgression, maxProgress) && (coinCheck < 1 || currentCoin >= coinCheck) &&
         Meets(loginCheck, loginDay) && Meets(levelLoop, levelIndex + 1);
}

int LiveOpsEventData::DrawLinkEvent() const {
  int sum = 0;
  for (int rate : randomRates) sum += std::max(rate, 0);
  if (sum == 0) return 0;
  int draw = Random::Game().Range(0, sum);
  // Each rate takes up a stretch of the sum. With rates 50, 30 and 20, a draw of 60 passes the
  // first, leaves 10, and falls into the second. The sum covers all rates, so a draw that lands on
  // a rate without an id ends in 0.
  for (size_t i = 0; i < std::min(randomRates.size(), randomEvents.size()); i++) {
    const int rate = std::max(randomRates[i], 0);
    if (draw < rate) return randomEvents[i];
    draw -= rate;
  }
  return 0;
}

// ---- The rules of one kind

void RulesInPlay::Add(const LiveOpsEventData& rule, bool hasContent) {
  if (!rules.empty()) {
    const int64_t earliestStart = rules[0]->startDate;
    if (rule.startDate > earliestStart) return;
    // An earlier start puts all rules gathered so far out of play: after starts of 10, 10 and 12,
    // the list holds the first two, and a start of 8 then removes both.
    if (rule.startDate < earliestStart) rules.clear();
  }
  const bool counts = rule.isLinkEvent ? !rules.empty() : hasContent;
  if (counts) rules.push_back(&rule);
}

const LiveOpsEventData* RulesInPlay::Find(int eventId) const {
  for (const LiveOpsEventData* rule : rules)
    if (rule->eventId == eventId) return rule;
  return nullptr;
}

const LiveOpsEventData* RulesInPlay::After(int eventId) const {
  const LiveOpsEventData* last = eventId > 0 ? Find(eventId) : nullptr;
  if (last) {
    const bool isInChain = last->nextEvent != 0 || last->previousEvent != 0;
    // In a chain 7, 8, 9, rule 8 follows 7 and nothing follows 9, whose `nextEvent` is 0. A rule
    // outside any chain follows itself and so can repeat.
    return isInChain ? Find(last->nextEvent) : last;
  }
  // Reached with id 0, or when the last rule is no longer in play. A rule outside any chain has no
  // previous one either, so the first in table order wins.
  for (const LiveOpsEventData* rule : rules)
    if (rule->previousEvent == 0) return rule;
  return nullptr;
}
