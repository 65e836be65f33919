// BallFeed.cpp: goes through the lists of a path's record, and puts one after the other behind the chain.
#include "level/chain/BallFeed.h"

#include <ranges>

#include "engine/core/Log.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/config/EditedLevel.h"
#include "level/config/LevelPatterns.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
// Turns the record of a path into waiting balls, one list at a time. Start copies the record and
// finds the usable colors; after that each call of PutNextList adds one portion and notes in
// `isMoreToCome` whether another will follow. The new format brings a fixed list once and then
// random patterns, the old one goes through its lists in order, and a level with acts repeats the
// list of the current act. Removed colors are replaced in the stored lists themselves, just before
// their balls enter the path.
bool Contains(const std::vector<BallStyle>& styles, BallStyle style) { return std::ranges::find(styles, style) != styles.end(); }

// If the goal is to collect balls of some colors: as many of them are on their way as are still missing.
bool AreTargetsCovered() {
  // Other goals don't depend on the supply of colors, so they never ask for more balls.
  if (Session()->targetType != TargetType::Collect) return true;
  // If 20 balls are wanted and 12 are collected, at least 8 of that color must be on their way.
  // Targets that aren't colors are passed over.
  for (const auto& [style, target] : Session()->targetCollectDict)
    if (IsColor(style) && LevelColors::I->BallsOf(style) < target.amount - target.current) return false;
  return true;
}

std::vector<FixedBallInfo> ReadPattern(int id) {
  std::optional<PatternConfig> pattern;
  // In a level played from the editor its own patterns come first, and a built-in one steps in
  // only where the editor has none.
  if (Session()->IsPlayFromEditor) pattern = EditedLevel::source.readPattern(id);
  if (!pattern) pattern = LevelPatterns::ReadBuiltIn(id);
  if (!pattern) Log::Error("there is no ball pattern " + std::to_string(id));
  return pattern ? std::move(pattern->ballList) : std::vector<FixedBallInfo>();
}
}  // namespace

// ---- The record

void BallFeed::Start(const PathInfo& path, bool hasActsNow, std::vector<BallStyle> removed) {
  *this = {};
  hasActs = hasActsNow;
  removedColors = std::move(removed);
  // Needs `removedColors`, so it must come after they are set.
  FindColors(path.ballInfos);
  fixedList = path.fixedBalls;
  patterns = path.patternInfo;
  ReadPatterns();
  if (hasActs) ArrangeActs(path);
  else ArrangeOldLists(path);
}

void BallFeed::ArrangeActs(const PathInfo& path) {
  // Empty lists stay in, because the number of an act is its index here: with two lists in the
  // middle, the acts are 0 to 3.
  lists.push_back(path.fixedBallInfos);
  for (const FixedBallInfos& middle : path.centerFixedBallInfos) lists.push_back(middle.fixedBallInfos);
  lists.push_back(path.fixedBallInfos_2);
}

void BallFeed::ArrangeOldLists(const PathInfo& path) {
  std::vector<FixedBallInfos> middle = path.centerFixedBallInfos;
  // Only the middle is shuffled; the first and the last list keep their places.
  if (!middle.empty()) CoreGameRandom::CShuffle(middle);
  if (!path.fixedBallInfos.empty()) lists.push_back(path.fixedBallInfos);
  // The index of the first middle list: 1 after a first list, 0 without one.
  if (!middle.empty()) firstRepeated = lists.size();
  for (FixedBallInfos& list : middle) lists.push_back(std::move(list.fixedBallInfos));
  // Without a last list the middle ends with an empty one, unless it is repeated.
  isRepeated = path.fixedBallsIsLoop;
  const bool hasEnd = !path.fixedBallInfos_2.empty() || (!middle.empty() && !isRepeated);
  if (hasEnd) lists.push_back(path.fixedBallInfos_2);
}

void BallFeed::FindColors(const std::vector<BallInfo>& balls) {
  for (const BallInfo& info : balls)
    if (IsColor(info.style) && !Contains(removedColors, info.style) && !Contains(colors, info.style)) colors.push_back(info.style);
}

void BallFeed::ReadPatterns() {
  // Balls that the record itself gives to an item take precedence over the pattern with its
  // number.
  for (PattenInfoItem& item : patterns.patternIds)
    if (item.fixedBalls.empty()) item.fixedBalls = ReadPattern(item.patternId);
}

// Begins again with the same lists: their order and the colors already replaced in them stay.
void BallFeed::Restart() {
  isFixedListDue = true;
  nextList = 0;
  patternBalls = 0;
}

BallStyle BallFeed::GetRandomColor() const {
  if (colors.empty()) return LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  return CoreGameRandom::CRandomItem(colors);
}

// ---- What comes next

void BallFeed::PutNextList(PathController& path) {
  // Acts and old lists share `lists`, but acts choose by number and old lists by `nextList`.
  if (!IsNewFormat()) return hasActs ? PutAct(path) : PutOldList(path);
  const bool isFixedListNext = isFixedListDue && !fixedList.empty();
  isFixedListDue = false;
  if (isFixedListNext) PutFixedList(path);
  else if (HasPatterns()) PutPattern(path);
  else isMoreToCome = false;
}

// The last entry of a list enters the path first.
void BallFeed::PutList(PathController& path, std::vector<FixedBallInfo>& balls) {
  // This changes the stored list, so a list that comes again keeps the colors it was given the
  // first time.
  ReplaceRemovedColors(balls);
  for (const FixedBallInfo& ball : balls | std::views::reverse) path.AddWaitingBall(ball);
}

void BallFeed::ReplaceRemovedColors(std::vector<FixedBallInfo>& balls) const {
  if (removedColors.empty() || balls.empty()) return;
  if (colors.empty()) {
    Log::Warning("every colour of a path is to be left out: it keeps them all");
    return;
  }
  // Each run of one color gets one replacement, so it stays a run. If red is removed from red,
  // red, blue, red, the first two become the same color, and the last one is drawn anew.
  BallStyle replacement = CoreGameRandom::CRandomItem(colors);
  BallStyle colorBefore = balls.front().clearStyle;
  for (FixedBallInfo& ball : balls) {
    const BallStyle color = ball.clearStyle;
    const bool isNewRun = color != colorBefore;
    colorBefore = color;
    // A ball without a color isn't changed, but it does end the run before it.
    if (!IsColor(color)) continue;
    if (isNewRun) replacement = CoreGameRandom::CRandomItem(colors);
    if (Contains(colors, color)) continue;
    // A ball whose style differs from its color keeps the style and changes only the color below
    // it.
    if (ball.style == color) ball.style = replacement;
    ball.clearStyle = replacement;
  }
}

// ---- New format

void BallFeed::PutFixedList(PathController& path) {
  PutList(path, fixedList);
  isMoreToCome = HasPatterns();
  if (isMoreToCome) return;
  // Without patterns the fixed list must be enough to reach the level's goal, so it may come several times.
  constexpr int MOST_REFILLS = 4;
  // The goal is checked before each refill, so the list comes five times at most, the first time
  // included.
  for (int refill = 0; refill < MOST_REFILLS && !AreTargetsCovered(); refill++) PutList(path, fixedList);
}

void BallFeed::PutPattern(PathController& path) {
  isMoreToCome = true;
  path.lastNormalBallRandomId = BallStyle::None;  // Balls without a color of their own are drawn anew in each pattern.
  std::vector<FixedBallInfo>* pattern = GetRandomPattern();
  if (!pattern) return;
  ReplaceRemovedColors(*pattern);
  const int mostBalls = patterns.maxBall;
  const bool isLimited = mostBalls > 0;
  for (const FixedBallInfo& ball : *pattern | std::views::reverse) {
    // Only balls that the path has really taken count toward the limit.
    if (path.AddWaitingBall(ball)) patternBalls++;
    // The limit alone doesn't stop the supply: balls go on coming until the goal is covered as
    // well. Without a limit the patterns never run out.
    const bool isEnough = isLimited && patternBalls >= mostBalls && AreTargetsCovered();
    if (!isEnough) continue;
    isMoreToCome = false;
    return;
  }
}

std::vector<FixedBallInfo>* BallFeed::GetRandomPattern() {
  std::vector<PattenInfoItem>& items = patterns.patternIds;
  int totalWeight = 0;
  for (const PattenInfoItem& item : items) totalWeight += std::max(0, item.weight);
  // The chance of an item is its share of the total. With weights 1 and 3 the roll is 0 to 3: 0
  // takes the first item, while 1 to 3 lose 1 and then fall below 3, which takes the second.
  int roll = CoreGameRandom::Range(0, totalWeight);
  for (PattenInfoItem& item : items) {
    if (roll < item.weight) return &item.fixedBalls;
    roll -= item.weight;
  }
  return nullptr;
}

// ---- Old format, and acts

void BallFeed::PutOldList(PathController& path) {
  if (nextList < lists.size()) {
    PutList(path, lists[nextList]);
    nextList++;
  }
  const bool isAtEnd = nextList == lists.size();
  // With a first list, two in the middle and a last one, the index goes from 4 back to 1, so the
  // last list is repeated along with the middle.
  if (isAtEnd && isRepeated) nextList = firstRepeated;
  isMoreToCome = nextList < lists.size();
}

void BallFeed::PutAct(PathController& path) {
  std::vector<FixedBallInfo>& balls = lists[size_t(act)];
  PutList(path, balls);
  // The same list comes again until another act begins; only an empty one ends the supply.
  isMoreToCome = !balls.empty();
}
