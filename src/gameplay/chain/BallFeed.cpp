// BallFeed.cpp: goes through the lists of a path's record, and puts one after the other behind the chain.
#include "gameplay/chain/BallFeed.h"

#include <ranges>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"

namespace {
bool Contains(const std::vector<BallStyle>& styles, BallStyle style) { return std::ranges::find(styles, style) != styles.end(); }

// If the goal is to collect balls of some colors: as many of them are on their way as are still missing.
bool AreTargetsCovered() {
  // With another kind of goal nothing has to be covered, so a fixed list comes once and patterns
  // end at their ball limit alone.
  if (Session()->targetType != TargetType::Collect) return true;
  // AddWaitingBall counts a ball as it puts it, so a check right after that already includes it.
  // With 30 wanted and 12 collected, 17 balls on their way are too few and 18 are enough.
  for (const auto& [style, target] : Session()->targetCollectDict)
    if (IsColor(style) && LevelColors::I->BallsOf(style) < target.amount - target.current) return false;
  return true;
}

// When playing from the editor, an edited pattern comes before the file. A failed read is logged
// and goes no further, so the caller gets whatever balls the pattern held by then.
std::vector<FixedBallInfo> ReadPattern(int id) {
  if (Session()->IsPlayFromEditor)
    if (std::optional<PatternConfig> edited = EditedLevel::source.readPattern(id)) return std::move(edited->ballList);
  PatternConfig pattern;
  try {
    Json::Read(Resources::Read("Levels/LevelPatterns/" + std::to_string(id), ".txt"), pattern);
  } catch (const std::exception& error) {
    Log::Error("the ball pattern " + std::to_string(id) + " can't be read: " + error.what());
  }
  return std::move(pattern.ballList);
}
}  // namespace

// ---- The record

void BallFeed::Start(const PathInfo& path, bool hasActsNow, std::vector<BallStyle> removed) {
  *this = {};
  lists = path;
  hasActs = hasActsNow;
  // Must be set before FindColors, which leaves these colors out.
  removedColors = std::move(removed);
  FindColors(path.ballInfos);
  ReadPatterns();
  // Only acts come in the order of the record.
  if (!lists.centerFixedBallInfos.empty() && !hasActs) CoreGameRandom::CShuffle(lists.centerFixedBallInfos);
}

void BallFeed::FindColors(const std::vector<BallInfo>& balls) {
  for (const BallInfo& info : balls)
    if (IsColor(info.style) && !Contains(removedColors, info.style) && !Contains(colors, info.style)) colors.push_back(info.style);
}

void BallFeed::ReadPatterns() {
  for (PattenInfoItem& item : lists.patternInfo.patternIds)
    if (item.fixedBalls.empty()) item.fixedBalls = ReadPattern(item.patternId);
}

// Leaves the act, the filled-in patterns and the replaced colors as they are. `isMoreToCome` stays
// too, until the next PutNextList sets it.
void BallFeed::Restart() {
  stage = eStage::First;
  nextMiddleList = 0;
  patternBalls = 0;
}

BallStyle BallFeed::GetRandomColor() const {
  if (colors.empty()) return LevelColors::I->GetRandomColorBallStyle(BallStyle::None);
  return CoreGameRandom::CRandomItem(colors);
}

// ---- What comes next

void BallFeed::PutNextList(PathController& path) {
  if (hasActs && !IsNewFormat()) return PutAct(path);
  if (!IsNewFormat()) return PutOldFormat(path);
  // Read before the stage moves on. After that the stage is Middle, so the fixed list isn't due
  // again until Restart.
  const bool isFixedListDue = stage == eStage::First && !lists.fixedBalls.empty();
  stage = eStage::Middle;
  if (isFixedListDue) PutFixedList(path);
  else if (HasPatterns()) PutPattern(path);
  else isMoreToCome = false;
}

// The last entry of a list enters the path first.
void BallFeed::PutList(PathController& path, std::vector<FixedBallInfo>& balls) {
  // This changes the stored list, so a list that comes again keeps the colors it got the first
  // time.
  ReplaceRemovedColors(balls);
  for (const FixedBallInfo& ball : balls | std::views::reverse) path.AddWaitingBall(ball);
}

void BallFeed::ReplaceRemovedColors(std::vector<FixedBallInfo>& balls) const {
  if (removedColors.empty() || balls.empty()) return;
  if (colors.empty()) {
    Log::Warning("every colour of a path is to be left out: it keeps them all");
    return;
  }
  // This draw serves the first run, since the loop sees no change of color at its first ball.
  BallStyle replacement = CoreGameRandom::CRandomItem(colors);
  BallStyle colorBefore = balls.front().clearStyle;
  for (FixedBallInfo& ball : balls) {
    // Runs are told apart by the color before replacement. If A is removed, A A B A has three
    // runs: the first two balls share one draw, B stays, and the last ball gets a new draw.
    const BallStyle color = ball.clearStyle;
    const bool isNewRun = color != colorBefore;
    colorBefore = color;
    if (!IsColor(color)) continue;
    if (isNewRun) replacement = CoreGameRandom::CRandomItem(colors);
    // The path's own colors decide, so a color that the path doesn't list is replaced as well,
    // even if it isn't in `removedColors`.
    if (Contains(colors, color)) continue;
    // A ball whose style is something other than its color keeps that style, and only its
    // `clearStyle` changes.
    if (ball.style == color) ball.style = replacement;
    ball.clearStyle = replacement;
  }
}

// ---- New format

void BallFeed::PutFixedList(PathController& path) {
  PutList(path, lists.fixedBalls);
  isMoreToCome = HasPatterns();
  if (isMoreToCome) return;
  // Without patterns the fixed list must be enough to reach the level's goal, so it may come several times.
  constexpr int MOST_REFILLS = 4;
  for (int refill = 0; refill < MOST_REFILLS && !AreTargetsCovered(); refill++) PutList(path, lists.fixedBalls);
}

void BallFeed::PutPattern(PathController& path) {
  isMoreToCome = true;
  path.lastNormalBallRandomId = BallStyle::None;  // Balls without a color of their own are drawn anew in each pattern.
  std::vector<FixedBallInfo>* pattern = GetRandomPattern();
  // This call then puts no ball, but `isMoreToCome` is already true, so the next call draws again.
  if (!pattern) return;
  ReplaceRemovedColors(*pattern);
  const int mostBalls = lists.patternInfo.maxBall;
  const bool isLimited = mostBalls > 0;
  for (const FixedBallInfo& ball : *pattern | std::views::reverse) {
    if (path.AddWaitingBall(ball)) patternBalls++;
    // Only balls that the path accepted count. With a limit of 50, 45 so far and a pattern of 8,
    // the feed ends after 5 more, and the first 3 entries stay out. If the targets aren't covered
    // by then, it goes on past the limit. A limit of 0 sets no end at all.
    const bool isEnough = isLimited && patternBalls >= mostBalls && AreTargetsCovered();
    if (!isEnough) continue;
    isMoreToCome = false;
    return;
  }
}

std::vector<FixedBallInfo>* BallFeed::GetRandomPattern() {
  std::vector<PattenInfoItem>& patterns = lists.patternInfo.patternIds;
  int totalWeight = 0;
  for (const PattenInfoItem& item : patterns) totalWeight += std::max(0, item.weight);
  int roll = CoreGameRandom::Range(0, totalWeight);
  for (PattenInfoItem& item : patterns) {
    // Each weight is a stretch of the roll. With weights 2, 0 and 3, a roll of 3 passes the first,
    // becomes 1, passes the second, and lands in the third.
    if (roll < item.weight) return &item.fixedBalls;
    roll -= item.weight;
  }
  return nullptr;
}

// ---- Old format

void BallFeed::PutOldFormat(PathController& path) {
  const bool hasMiddle = !lists.centerFixedBallInfos.empty();
  const bool hasLast = !lists.fixedBallInfos_2.empty();
  const bool hasFirst = !lists.fixedBallInfos.empty();
  if (stage == eStage::First && hasFirst) {
    PutList(path, lists.fixedBallInfos);
    // An only list leaves the stage at First, so a looping record puts it again with the next
    // call.
    const bool isOnlyList = !hasMiddle && !hasLast;
    isMoreToCome = !isOnlyList || lists.fixedBallsIsLoop;
    if (!isOnlyList) stage = eStage::Middle;
    return;
  }
  if (stage == eStage::First) stage = eStage::Middle;
  // The stage can move several steps in one call, so a record with nothing but a last list puts it
  // at once.
  if (stage == eStage::Middle && hasMiddle) return PutMiddleList(path);
  if (stage == eStage::Middle && hasLast) stage = eStage::Last;
  if (stage == eStage::Last) return PutLastList(path);
  isMoreToCome = false;
}

void BallFeed::PutMiddleList(PathController& path) {
  PutList(path, lists.centerFixedBallInfos[nextMiddleList].fixedBallInfos);
  isMoreToCome = true;
  nextMiddleList++;
  if (nextMiddleList < lists.centerFixedBallInfos.size()) return;
  nextMiddleList = 0;
  const bool isMiddleRepeated = lists.fixedBallsIsLoop && lists.fixedBallInfos_2.empty();
  // This happens without a last list, too, if nothing repeats: the next call then puts an empty
  // list and ends the feed.
  if (!isMiddleRepeated) stage = eStage::Last;
}

void BallFeed::PutLastList(PathController& path) {
  PutList(path, lists.fixedBallInfos_2);
  // A loop returns to the middle lists if there are some, so the first list isn't repeated then.
  // Without them it begins at First.
  isMoreToCome = lists.fixedBallsIsLoop;
  if (!isMoreToCome) stage = eStage::Done;
  else stage = lists.centerFixedBallInfos.empty() ? eStage::First : eStage::Middle;
}

// ---- Acts

void BallFeed::PutAct(PathController& path) {
  std::vector<FixedBallInfos>& middle = lists.centerFixedBallInfos;
  const bool isFirst = act == 0;
  // With three middle lists, acts 1 to 3 take those and act 4 takes the last list. The act doesn't
  // advance here, so its list repeats until GoToAct.
  const bool isLast = act > int(middle.size());
  std::vector<FixedBallInfo>* balls = &lists.fixedBallInfos_2;
  if (isFirst) balls = &lists.fixedBallInfos;
  else if (!isLast) balls = &middle[size_t(act) - 1].fixedBallInfos;
  PutList(path, *balls);
  isMoreToCome = !balls->empty();
}
