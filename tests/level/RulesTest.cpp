// What a shot does to a chain, and how levels end. Chains are written from the head on, each colour as its number.
#include <gtest/gtest.h>

#include <set>

#include "config/BoosterType.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Scene.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BossMissiles.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "level/guns/GoldMiningGunController.h"
#include "level/guns/GunColors.h"
#include "level/map/Adornments.h"
#include "level/map/Gates.h"
#include "level/powers/Bombs.h"
#include "level/session/LevelEvents.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"
#include "levelscreens/start/SellBoosterPopup.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
PathController* Path() { return Session()->curveControllers[0]; }

// A straight path, on which the chain hardly moves once its middle is above the gun.
LevelConfig Straight(const std::string& colors) {
  constexpr float HALF = 9;
  LevelConfig level;
  level.ballSpeed = level.nearSpeed = 1;
  level.gunStartAngle = 90;
  level.levelTargetInfos.emplace_back();
  level.towerInfos.emplace_back().SetPosition({0, -3, 0});
  PathInfo& path = level.pathInfos.emplace_back();
  std::vector<NodeInfo>& nodes = path.nodeGroups.emplace_back().nodeInfos;
  for (float x : {-HALF, -HALF / 3, HALF / 3, HALF}) nodes.emplace_back().SetPosition({x, 2.5f, 0});
  for (size_t i = colors.size(); i-- > 0;) path.fixedBalls.push_back({BallStyle(colors[i] - '0'), BallStyle(colors[i] - '0')});
  for (int color = 0; color < COLOR_COUNT; color++) path.ballInfos.push_back({BallStyle(color), 1});
  path.startCount = HALF / 0.45f + float(colors.size()) / 2;
  path.dangerLength = 1.9f * HALF;
  return level;
}

// The same, of which only so many balls roll in at first; the others wait for "Ace!".
LevelConfig WithRush(const std::string& colors, int first) {
  LevelConfig level = Straight(colors);
  level.pathInfos[0].startCount = first;
  level.pathInfos[0].aceCount = 25;
  return level;
}

void Play(const LevelConfig& level) {
  AutoPlayer::StartRecord(level);
  Bed::Until([] { return Session()->IsPlaying(); }, 20, "level");
}

// At the front or the rear side of a ball.
void Shoot(char color, int ball, bool behind) {
  BaseGun* gun = Session()->BaseGun;
  FixedBallInfo info{BallStyle(color - '0'), BallStyle(color - '0')};
  gun->GetCurrentBall()->SetData(nullptr, info);
  gun->GetCurrentBall()->object->physicsLayer = LAYER_SHOOTING_BALL;
  gun->Release(Path()->CalcPositionByDistance(Path()->BallAt(ball)->distance + (behind ? -0.12f : 0.12f)), true);
  LevelEvents::OnShoot();
}

const BallController* LastShot() { return BallController::InFlight().back(); }

// "12 3": a gap stands between its groups.
std::string Chain() {
  std::string colors;
  for (int i = 0; const BallController* ball = Path()->BallAt(i); i++) {
    if (i > 0 && !Path()->IsNear(ball, Path()->BallAt(i - 1))) colors += ' ';
    colors += char('0' + int(ball->fixedBallInfo.clearStyle));
  }
  return colors;
}
}  // namespace

TEST(Rules, ShotsEnterMatchAndCloseGaps) {
  struct {
    const char *before, *after;
    char shot;
    int ball;
    bool behind;
    int combo;
  } cases[] = {
      {"3435", "36435", '6', 1, false, 0},     {"3435", "34635", '6', 1, true, 0},    {"3435", "63435", '6', 0, false, 0},
      {"3435", "34356", '6', 3, true, 0},      {"31224", "311224", '1', 1, false, 0},       // two are no match
      {"311224", "3 224", '1', 1, false, 1},       // different colours stay apart
      {"311224", "3 224", '1', 2, true, 1},    {"3411455", "34455", '1', 2, true, 1},       // equal ones find each other
      {"3411445", "3 5", '1', 2, false, 2},        // and may match again
      {"63344114336", "66", '1', 5, false, 3},
  };
  Bed::Start({.scene = "Main"});
  for (const auto& each : cases) {
    Play(Straight(each.before));
    EXPECT_EQ(Chain(), each.before);
    Shoot(each.shot, each.ball, each.behind);
    Bed::Run(4);
    EXPECT_EQ(Chain(), each.after) << each.before;
    EXPECT_EQ(Session()->ComboCount, each.combo) << each.before;
  }
}

TEST(Rules, ASecondTapPartsNoMatch) {
  Bed::Start({.scene = "Main"});
  Play(Straight("311224"));
  Shoot('1', 1, true);
  Bed::Run(0.2f);
  Shoot('6', 2, false);
  Bed::Run(4);
  EXPECT_EQ(Chain(), "3 6224");
  EXPECT_EQ(Session()->ComboCount, 1);
}

// Bosses and tokens change colours whenever they like: also of a shot on its way in, of its neighbour, and of who is pulled back.
TEST(Rules, WhoIsColouredOnHisWayStillMatches) {
  auto joins = [](const BallController& ball) { return ball.isSnapping(); };
  auto isPulledBack = [](const BallController& ball) { return ball.needCheckMatchWhenPushBack; };
  struct {
    const char *before, *after;
    char shot;
    int ball;  // it joins behind this one
    bool (*isOnItsWay)(const BallController& ball);
    int changed;
    char to;
  } cases[] = {
      {"3114", "3 4", '6', 2, joins, 3, '1'},
      {"3164", "3 4", '1', 1, joins, 3, '1'},
      {"3411445", "3 5", '1', 2, isPulledBack, 1, '4'},
  };
  Bed::Start({.scene = "Main"});
  for (const auto& each : cases) {
    Play(Straight(each.before));
    Shoot(each.shot, each.ball, true);
    auto isOnItsWay = [&](const Ref<BallController>& ball) { return each.isOnItsWay(*ball); };
    Bed::Until([&] { return std::ranges::any_of(Path()->ballList, isOnItsWay); }, 2, each.before);
    FixedBallInfo info{BallStyle(each.to - '0'), BallStyle(each.to - '0')};
    Path()->BallAt(each.changed)->ChangeData(info);
    Bed::Run(4);
    EXPECT_EQ(Chain(), each.after) << each.before;
  }
}

static void Throw(BallStyle becomes, const BallController* at) {
  Object* thrown = Object::Create("Cream");
  thrown->SetActive(false);
  auto* changer = thrown->Add<BallChanger>();
  changer->becomes = becomes;
  changer->checkLayer = 1u << LAYER_BALL;
  thrown->SetPosition(at->object->Position());
  thrown->SetActive(true);
}

TEST(Rules, ABossMakesAChameleonAPlainBall) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("3456");
  level.pathInfos[0].fixedBalls[1].style = BallStyle::Discolour;
  Play(level);
  Throw(BallStyle(1), Path()->BallAt(2));
  Bed::Run(1);
  EXPECT_EQ(Path()->BallAt(2)->fixedBallInfo.style, BallStyle(1));
  for (int color = 0; color < COLOR_COUNT; color++)
    EXPECT_EQ(LevelColors::I->BallsOf(BallStyle(color)), std::ranges::count(Chain(), char('0' + color))) << color;
}

TEST(Rules, AGapClosesWhenABossMakesItsEndsEqual) {
  struct {
    int hit;
    BallStyle becomes;
    const char* after;
  } cases[] = {{1, BallStyle(5), "3556"}, {2, BallStyle(4), "3446"}, {2, BallStyle(2), "34 26"}};
  Bed::Start({.scene = "Main"});
  for (auto [hit, becomes, after] : cases) {
    Play(Straight("341156"));
    for (int i = 0; i < 2; i++) Path()->BallAt(2)->DestroyBall({.by = BallStyle::Bomb});
    Path()->Settle(false, 2);
    EXPECT_EQ(Chain(), "34 56");
    Throw(becomes, Path()->BallAt(hit));
    Bed::Run(2);
    EXPECT_EQ(Chain(), after);
  }
}

// The last ball to be seen stands before the gate, and a shot has taken the place behind it, from which nothing comes out.
TEST(Rules, AChainThatIsBackAtItsGateComesOut) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("343546");
  level.ballSpeed = level.nearSpeed = 60;
  Play(level);
  for (int i = 0; BallController* ball = Path()->BallAt(i); i++) {
    ball->targetDistance = i == 0 ? 0.39f : 0;
    ball->distance = i == 1 ? -0.14f : ball->targetDistance;
  }
  Path()->UpdateGroup();
  Bed::Run(5);
  EXPECT_GT(Path()->BallAt(0)->distance, 1);
  EXPECT_EQ(Chain(), "343546");
}

// Powers go on for a moment when a popup has stopped the chains.
TEST(Rules, GapsThatOpenUnderAPopupCloseAfterIt) {
  Bed::Start({.scene = "Main"});
  Play(Straight("3411445"));
  SellBoosterPopup::Show({.type = BoosterType::Clock});
  for (int i = 0; i < 2; i++) Path()->BallAt(2)->DestroyBall({.by = BallStyle::Bomb});
  Path()->UpdateGroup();
  Path()->CloseUp(false);
  Bed::Run(1);
  EXPECT_EQ(Chain(), "34 445");
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Bed::Run(3);
  EXPECT_EQ(Chain(), "3 5");
}

// Lightning takes what was one run when it set out, and tells only where the first of them was.
TEST(Rules, EachGapOfABlowCloses) {
  Bed::Start({.scene = "Main"});
  Play(Straight("32242445"));
  for (int i : {4, 2, 1}) Path()->BallAt(i)->DestroyBall({.by = BallStyle::Bomb});
  Path()->Settle(false, 1);
  Bed::Run(3);
  EXPECT_EQ(Chain(), "3 5");
}

// They count as one group already when the last bit of the gap is still open.
TEST(Rules, BallsThatMeetWhileAnotherGapClosesBurst) {
  for (float gap : {0.0f, 0.04f}) {
    Bed::Start({.scene = "Main"});
    Play(Straight("115516443456"));
    for (int i : {8, 3, 2}) Path()->BallAt(i)->DestroyBall({.by = BallStyle::Bomb});
    Path()->Settle(false);
    for (const Ref<BallController>& ball : Path()->groups[0].ballHolders)
      for (float* place : {&ball->distance, &ball->targetDistance}) *place += Session()->ballSize - gap;  // a quick chain
    Path()->UpdateGroup();
    Bed::Run(3);
    EXPECT_EQ(Chain(), "6 56") << gap;
  }
}

TEST(Rules, LevelsEnd) {
  using Level = LevelConfig&;
  auto oneShot = [](Level level) { level.stepLimit = true, level.stepCount = 1; };
  auto collectOne = [](BallStyle style) {  // in place of the reds
    return [style](Level level) {
      level.levelTargetInfos = {{TargetType::Collect, style, 1}};
      for (FixedBallInfo& ball : level.pathInfos[0].fixedBalls)
        if (ball.style == BallStyle::Red) ball.style = ball.clearStyle = style;
    };
  };
  struct {
    const char* name;
    const char* chain;
    char shot;  // at the head; 0: none
    eLoseReason reason;  // None: won
    int cleared;         // balls that events may count: not those of the closing show
    std::function<void(Level)> change;
  } cases[] = {
      {"cleared", "11", '1', eLoseReason::None, 3, [](Level) {}},
      {"collected", "3342", '3', eLoseReason::None, 3,
       [](Level level) { level.levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 3}}; }},
      {"a stone rolled into the hole", "113", '1', eLoseReason::None, 4, collectOne(BallStyle::Stone)},
      {"a coin picked up", "113", '1', eLoseReason::None, 4, collectOne(BallStyle::Coin)},
      {"last shot", "11", '1', eLoseReason::None, 3, oneShot},
      {"out of shots", "12", '3', eLoseReason::OutOfShoot, 0, oneShot},
      {"held out", "12", 0, eLoseReason::None, 0,
       [](Level level) { level.levelTargetInfos = {{TargetType::Living, BallStyle::Orange, 3}}; }},
      {"in the hole", "12", 0, eLoseReason::UpToTheHole, 0, [](Level level) { level.ballSpeed = level.nearSpeed = 200; }},
      {"all swallowed", "12", 0, eLoseReason::None, 0,
       [](Level level) { level.endless = true, level.ballSpeed = level.nearSpeed = 200; }},
  };
  Bed::Start({.scene = "Main"});
  static int cleared;
  LevelEvents::OnDestroyBall.Add([](BallStyle) { cleared++; });
  for (const auto& each : cases) {
    cleared = 0;
    LevelConfig level = Straight(each.chain);
    each.change(level);
    Play(level);
    if (each.shot) Shoot(each.shot, 0, true);
    Bed::Until([] { return Session()->IsEnd(); }, 20, each.name);
    bool wins = each.reason == eLoseReason::None;
    EXPECT_EQ(Session()->IsWin(), wins) << each.name;
    EXPECT_EQ(Session()->LoseReason, each.reason) << each.name;
    Bed::WaitFor(wins ? "CompletePopup" : "OutOfMovePopup", 20);
    EXPECT_EQ(cleared, each.cleared) << each.name;
  }
}

// With the last balls many stones are free at once. All of them count before anybody judges.
TEST(Rules, WhoGoesOnShootingWinsAllTheSame) {
  Bed::Start({.scene = "Main"});
  Play(Straight("11"));
  Shoot('1', 0, false);
  for (int shot = 0; shot < 30; shot++) {
    Bed::Run(0.25f);
    Session()->BaseGun->Release({0.3f, 2, 0}, false);
  }
  EXPECT_TRUE(Session()->IsWin());
}

// The duel is decided as soon as one of the two has reached the goal.
TEST(Rules, NobodyShootsOnWhenADuelIsDecided) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  for (auto& [style, target] : Session()->opponentTargetCollectDict) target.current = target.amount;
  Session()->BaseGun->Release({0, 0, 0}, false);
  EXPECT_TRUE(BallController::InFlight().empty());
  EXPECT_FALSE(LevelBoosters::I->Accepts(BoosterType::Clock));
}

TEST(Rules, WhoseChainIsEatenLosesTheDuel) {
  Bed::Start({.scene = "Main"});
  static int won = 0, lost = 0;
  LevelEvents::OnWinPVP.Add([] { won++; });
  LevelEvents::OnLosePVP.Add([] { lost++; });
  for (bool isBot : {true, false}) {
    AutoPlayer::StartMatch(1);
    AutoPlayer::WaitForPlay();
    auto path = std::ranges::find(Session()->curveControllers, isBot, [](const auto& each) { return each->isBotPath; });
    (*path)->drive.pathSpeed = (*path)->drive.pathNearSpeed = 100;
    Bed::Until([] { return Session()->IsEnd(); }, 20, "the end");
    EXPECT_EQ(Session()->winner, isBot ? Session()->BaseGun : Session()->OpponentGun);
    Bed::Until([=] { return won + lost == (isBot ? 1 : 2); }, 5, "the result");
  }
  EXPECT_EQ(won, 1);
}

// Everybody sees the gun before it may shoot.
TEST(Rules, AFingerThatIsEarlyShootsAllTheSame) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartRecord(Straight("0112200"));
  Bed::Until([] { return !Session()->IsPlayingOpeningSequence(); }, 20, "the chain");
  ASSERT_FALSE(Session()->IsPlaying());
  static int shots = 0;
  LevelEvents::OnShoot.Add([] { shots++; });
  Bed::Drag({300, 1000}, {400, 1000}, 8);
  EXPECT_TRUE(Session()->IsPlaying());
  EXPECT_EQ(shots, 1);
}

TEST(Rules, InADuelOnlyOnesOwnChainAlarms) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  for (bool isBot : {true, false}) {
    auto path = std::ranges::find(Session()->curveControllers, isBot, [](const auto& each) { return each->isBotPath; });
    (*path)->drive.trueDangerLength = 0;
    (*path)->drive.pathNearSpeed = 100;  // it will be there in a moment
    EXPECT_GE((*path)->Danger(), 0);
    EXPECT_EQ(Session()->Danger() >= 0, !isBot);
  }
}

TEST(Rules, StonesThatRollTogetherAllCount) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1100000000");
  for (int i = 0; i < 8; i++) level.pathInfos[0].fixedBalls[size_t(i)] = {BallStyle::Stone, BallStyle::Stone};
  level.levelTargetInfos = {{TargetType::Collect, BallStyle::Stone, 8}};
  level.stepLimit = true;
  level.stepCount = 1;
  Play(level);
  Shoot('1', 0, true);
  Bed::Until([] { return Session()->IsEnd(); }, 20, "the end");
  EXPECT_TRUE(Session()->IsWin());
  EXPECT_TRUE(Path()->ballList.empty());
}

// By whatever it is fed.
TEST(Rules, AChainComesOnceMoreWhenSomethingWantedGotLost) {
  Bed::Start({.scene = "Main"});
  void (*feedings[])(PathInfo&) = {
      [](PathInfo&) {},
      [](PathInfo& path) { path.fixedBallInfos = std::exchange(path.fixedBalls, {}); },
      [](PathInfo& path) { path.patternInfo = {3, {{1, 100, std::exchange(path.fixedBalls, {})}}}; },
  };
  for (auto feed : feedings) {
    LevelConfig level = Straight("113");
    level.pathInfos[0].fixedBalls[0] = {BallStyle::Stone, BallStyle::Stone};
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::Stone, 1}};
    feed(level.pathInfos[0]);
    Play(level);
    Path()->ballList.back()->DestroyBall({.isForced = true});
    Shoot('1', 0, true);
    auto hasStone = [] { return Path()->BallAt(2) && Path()->BallAt(2)->fixedBallInfo.style == BallStyle::Stone; };
    Bed::Until(hasStone, 5, "second chain");
    Path()->drive.pathSpeed = 2;
    Bed::Until([] { return Path()->BallAt(0)->distance > 1; }, 5, "ball to roll");
  }
}

// Whose chain has run dry doesn't wait for the other side's.
TEST(Rules, InAMatchEachSideIsFedForItself) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  for (const Ref<PathController>& path : Session()->curveControllers) {
    path->feed.Stop();
    for (const Ref<BallController>& ball : std::vector(path->ballList)) path->RemoveBall(ball);
    path->UpdateGroup();
    Session()->CheckResult(false);
    Bed::Until([&] { return !path->ballList.empty(); }, 5, "chain");
  }
}

// They leave the chain as soon as it moves, and nothing is left of it.
TEST(Rules, AListOfStonesHoldsUpNobody) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1122");
  PathInfo& path = level.pathInfos[0];
  path.centerFixedBallInfos = {{1, std::exchange(path.fixedBalls, {})}};
  path.fixedBallInfos.assign(3, {BallStyle::Stone, BallStyle::Stone});
  Play(level);
  EXPECT_EQ(Chain(), "1122");
}

// After a revival a shot may lie in the gate, with those that it has joined. It can't save a won level, but a lost one.
TEST(Rules, AWinDoesNotWaitForWhatLiesInTheGate) {
  Bed::Start({.scene = "Main"});
  for (bool wins : {true, false}) {
    LevelConfig level = WithRush("11343434343434343434343434", 21);
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::Yellow, wins ? 3 : 4}};
    level.stepLimit = true;
    level.stepCount = 1;
    Play(level);
    Path()->ballList.back()->joining.emplace();
    Shoot('1', 0, true);
    Bed::Run(5);
    EXPECT_EQ(Session()->IsWin(), wins);
    EXPECT_FALSE(Session()->IsLose());
  }
}

// A token lets the chain run backward while the mouth already bites: nothing is lost, and the gun is free at once.
TEST(Rules, AHeadThatLeavesTheMouthHasLostNothing) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("12");
  level.ballSpeed = level.nearSpeed = 200;
  Play(level);
  SpecialAction power = SpecialAction::Begin();
  Bed::Until([] { return Path()->isDragonNear(); }, 20, "the mouth");
  Bed::Run(0.1);
  EXPECT_FALSE(Session()->CanShoot());
  for (int i : {0, 1}) Path()->BallAt(i)->distance = Path()->BallAt(i)->targetDistance -= 6;
  Bed::Frames(3);
  EXPECT_TRUE(Session()->CanShoot());
  EXPECT_FALSE(Session()->IsHitHole());
  power = {};
  Bed::Run(1);
  EXPECT_FALSE(Session()->IsEnd());
  Bed::Until([] { return Session()->IsLose(); }, 20, "the mouth again");
}

// The player's last shot has pushed the chain to the mouth, and the player holds the hammer already.
TEST(Rules, WhoHoldsABoosterMayStillSaveTheChain) {
  Bed::Start({.scene = "Main"});
  for (bool strikes : {true, false}) {
    Play(Straight("1212"));
    LevelBoosters::I->UseBooster(BoosterType::Hammer);
    for (int i = 0; BallController* ball = Path()->BallAt(i); i++)
      ball->distance = ball->targetDistance = Path()->totalLength - 0.7f - float(i) * Session()->ballSize;
    Bed::Run(1);
    ASSERT_TRUE(Path()->isDragonNear());
    EXPECT_FALSE(Session()->IsEnd());
    if (strikes) LevelBoosters::I->ActiveHammer(Path()->BallAt(0)->object->Position(), false);
    LevelBoosters::I->CancelBooster();
    Bed::Run(2);
    EXPECT_EQ(Session()->IsLose(), !strikes);
  }
}

// A power is still at work when the chain arrives. Five more shots would not save it, so nobody sells them.
TEST(Rules, WhoIsOutOfShotsAtTheMouthHasLost) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1212");
  level.ballSpeed = level.nearSpeed = 200;
  level.stepLimit = true;
  level.stepCount = 1;
  Play(level);
  Session()->levelConfig->stepCount = Session()->RemainShoot = 0;
  SpecialAction power = SpecialAction::Begin();
  Session()->CheckResult(false);
  Bed::Until([] { return Path()->isDragonNear(); }, 20, "the mouth");
  Bed::Run(0.1);
  power = {};
  Bed::Until([] { return Session()->IsLose(); }, 5, "the loss");
  EXPECT_TRUE(Session()->IsHitHole());
}

// Its last match needs one ball more, for which there is no room before the mouth. Another chain still runs.
TEST(Rules, AShotThatBurstsHasPushedNobodyIntoTheMouth) {
  Bed::Start({.scene = "Main"});
  for (auto [before, after] : {std::pair("2113333333", "2 3333333"), {"11", ""}}) {
    LevelConfig level = Straight(before);
    level.pathInfos[0].startCount = 12;
    std::vector<NodeInfo>& road = level.pathInfos[0].nodeGroups[0].nodeInfos;
    for (size_t i = 0; i < road.size(); i++) road[i].SetPosition({-9 + 11 * float(i) / 3, 2.5f, 0});
    PathInfo& other = level.pathInfos.emplace_back(Straight("4545").pathInfos[0]);
    for (NodeInfo& node : other.nodeGroups[0].nodeInfos) node.SetPosition(node.GetPosition() + Vec3(0, 1.2f, 0));
    Play(level);
    for (int i = 0; i < 3 && Path()->BallAt(i); i++)
      Path()->BallAt(i)->distance = Path()->BallAt(i)->targetDistance = Path()->totalLength - 1.2f - float(i) * Session()->ballSize;
    Bed::Frames(2);
    EXPECT_FALSE(Path()->isDragonNear());
    Shoot('1', 1, false);
    Bed::Until([] { return Path()->isDragonNear(); }, 2, "the mouth");
    Bed::Run(2);
    EXPECT_EQ(Chain(), after);
    EXPECT_FALSE(Session()->IsEnd()) << before;
    EXPECT_TRUE(Session()->CanShoot()) << before;
  }
}

// "Ace!" is said at once. What was on its way then still meets what it was aimed at, and nobody puts the rush off by shooting on.
TEST(Rules, WaitingBallsRushInWhenTheShotsHaveLanded) {
  Bed::Start({.scene = "Main"});
  Play(WithRush("34354" + std::string(30, '1'), 3));
  auto shootAside = [] { Session()->BaseGun->Release({-9, -3, 0}, false); };
  shootAside();
  const BallController* shot = LastShot();
  int score = Session()->Score;
  Path()->CheckAceClear(false);
  int granted = Session()->Score;
  EXPECT_GT(granted, score);
  for (int frame = 0; shot->isShootMoving(); frame++) {
    EXPECT_FALSE(Path()->isAcePush());
    Path()->CheckAceClear(false);
    if (frame == 14) shootAside();
    Bed::Frames(1);
  }
  EXPECT_EQ(Session()->Score, granted);
  Bed::Run(0.2);
  EXPECT_FALSE(Path()->isAcePush());
  shootAside();
  const BallController* late = LastShot();
  while (late->isShootMoving()) {
    EXPECT_FALSE(Path()->isAcePush());
    shootAside();
    Bed::Frames(1);
  }
  Bed::Frames(2);
  EXPECT_TRUE(Path()->isAcePush());

  // A player who shoots at the chain meanwhile still meets what is shown.
  Bed::Frames(15);
  float head = Path()->drive.headDistance;
  shootAside();
  for (const BallController* during = LastShot(); during->isShootMoving();) Bed::Frames(1);
  EXPECT_LT(Path()->drive.headDistance - head, Session()->ballHalfSize);
  EXPECT_TRUE(Path()->isAcePush());
  Bed::Until([] { return !Path()->isAcePush(); }, 5, "the end of the rush");
  EXPECT_GT(Path()->drive.headDistance - head, 10 * Session()->ballSize);
}

// Also if only a few balls are left in sight because a gap closes.
TEST(Rules, InAMatchOnlyThePlayersOwnChainFillsTheBomb) {
  Bed::Start({.scene = "Main"});
  for (bool isBot : {true, false}) {
    AutoPlayer::StartMatch(1);
    AutoPlayer::WaitForPlay();
    LevelBoosters::I->bomb.isBombUnlocked = true;
    LevelBoosters::I->SetBombActivationCounter(0);
    PathController* path = *std::ranges::find(Session()->curveControllers, isBot, [](const auto& each) { return each->isBotPath; });
    constexpr int IN_SIGHT = 3;
    for (const Ref<BallController>& ball : path->ballList)
      ball->distance = ball->targetDistance = std::max(0.0f, float(IN_SIGHT - ball->IndexOnPath) - 0.5f) * Session()->ballSize;
    path->UpdateGroup();
    path->AddListPushBack(path->BallAt(0));
    Bed::Frames(1);
    EXPECT_TRUE(path->IsRushDue());
    EXPECT_EQ(LevelBoosters::I->bomb.BombActivationCounter() > 0, !isBot);
  }
}

TEST(Rules, AceIsForWhoHasClearedAllChains) {
  Bed::Start({.scene = "Main"});
  for (int others : {0, 5}) {
    LevelConfig level = WithRush("345" + std::string(30, '1'), 3);
    if (others > 0) level.pathInfos.push_back(WithRush("2424242424", others).pathInfos[0]);
    Play(level);
    int score = Session()->Score;
    Path()->CheckAceClear(false);
    EXPECT_GT(Session()->Score, score);
    EXPECT_EQ(bool(Bed::Find("AceClearText")), others == 0);
  }
}

TEST(Rules, WhoIsLeftOfARushRacesOnNoMore) {
  Bed::Start({.scene = "Main"});
  Play(WithRush("34354" + std::string(30, '1'), 3));
  Path()->RushIn();
  Bed::Run(0.3);
  EXPECT_TRUE(Path()->isAcePush());
  while (BallController* ball = Path()->BallAt(2)) {
    Path()->RemoveBall(ball);
    ball->DestroyHolder(false);
  }
  Path()->UpdateGroup();
  float head = Path()->drive.headDistance;
  Bed::Run(2);
  EXPECT_LT(Path()->drive.headDistance - head, Session()->ballSize);
}

// What flew when a level was left holds up nothing in the next one.
TEST(Rules, ShotsEndWithTheirLevel) {
  Bed::Start({.scene = "Main"});
  Play(Straight("12345"));
  for (int i = 0; i < 6; i++) {
    Session()->BaseGun->Release(Session()->BaseGun->object->Position() + Vec3(0, -1, 0), true);
    BallController::InFlight().back()->flight.currentMoveSpeed = 0.1f;
  }
  Play(Straight("1"));
  EXPECT_TRUE(BallController::InFlight().empty());
}

// A head stops a shot, but not those at the last balls of its chain.
TEST(Rules, NoHeadHidesTheLastBalls) {
  for (const char* chain : {"12345", "12"}) {
    Bed::Start({.scene = "Main"});
    LevelConfig level = Straight(chain);
    level.pathInfos[0].startCount = 19;  // right above the gun
    Play(level);
    Session()->BaseGun->Release(Path()->dragonHead->object->Position(), false);
    Bed::Run(0.5);
    EXPECT_EQ(Path()->head.isStunIgnore(), std::string_view(chain).size() > 3) << chain;
  }
}

TEST(Rules, AHookPassesADazedHead) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartLevel(AutoPlayer::LevelWith("GoldMiner"));
  AutoPlayer::WaitForPlay();
  for (BallController* ball : Session()->GetAllBalls()) ball->SetCollider(false);
  Path()->SetStun();
  auto* miner = Session()->BaseGun->Get<GoldMiningGunController>();
  Vec3 head = Path()->dragonHead->object->Position();
  float way = (head - miner->object->Position()).Length();
  miner->Aim(head);
  miner->Release(head, false);
  Bed::Until([&] { return miner->currentLength > way + 0.5f; }, 3, "the hook to come out behind it");
}

TEST(Rules, AMouthOfTwoRoadsLooksBetweenThem) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("0101");
  level.pathInfos[0].startCount = 2;
  level.pathInfos.push_back(level.pathInfos[0]);
  for (float side : {-1, 1})
    for (float far = 3; auto& node : level.pathInfos[side > 0].nodeGroups[0].nodeInfos)
      node.SetPosition({side * far, far, 0}), far--;
  Play(level);
  const auto& paths = Session()->curveControllers;
  EXPECT_EQ(paths[0]->endGate.Get(), paths[1]->endGate.Get());
  EXPECT_NEAR(paths[0]->endGate->rootHole->Angle(), -90, 1);
}

// What lies under a portal is in nobody's way, and who joins the chain beside it never crosses the field to its other end.
TEST(Rules, APortalIsNoWall) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1212121212");
  constexpr float ENTRY = 2.5f, EXIT = 6;
  std::vector<NodeGroup>& roads = level.pathInfos[0].nodeGroups;
  roads.clear();
  for (float height : {ENTRY, EXIT})
    for (std::vector<NodeInfo>& nodes = roads.emplace_back().nodeInfos; float x : {-9, -6, -3, 0})
      nodes.emplace_back().SetPosition({height == ENTRY ? x : -x - 9, height, 0});
  Play(level);
  float portal = Path()->portalDistance[0];
  EXPECT_FALSE(ShotRays::FirstHit({0, -2}, {0, 1}, 20).Get<BallController>()) << "which nobody sees";
  int beside = 0;
  while (Path()->BallAt(beside)->distance > portal - Session()->ballSize) beside++;
  EXPECT_GT(beside, 2);
  Shoot('3', beside, false);
  const BallController* shot = LastShot();
  Bed::Until([&] {
    float height = shot->object->Position().y;
    EXPECT_TRUE(height < ENTRY + 0.5f || height > EXIT - 0.5f);
    return !shot->isShootMoving() && !shot->isSnapping();
  }, 5, "its place");
  EXPECT_GE(shot->IndexOnPath, 0);
}

// Nobody sees what rolls through a tunnel: the gun doesn't count on it.
TEST(Rules, ATunnelHidesItsColours) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1113111");
  AdornmentInfo& tunnel = level.adornmentInfos.emplace_back();
  tunnel.style = AdornmentStyle::TreeHole;
  tunnel.layer = 15;
  tunnel.SetPosition({0, 2.5f, 0});
  Play(level);
  BaseGun* gun = Session()->BaseGun;
  for (BallController* loaded : {gun->GetCurrentBall(), gun->GetNextBall()}) loaded->SetData(nullptr, {BallStyle(3), BallStyle(3)});
  ASSERT_NEAR(Path()->BallAt(3)->object->Position().x, 0, 0.3f);
  for (int i = 0; i < 20; i++) EXPECT_EQ(GunColors::I->GetRandomStartBallStyle(gun), BallStyle(1));
}

// Two chains run side by side, and a bomb in the lower one tears a hole into the upper one, too.
TEST(Rules, ABombLetsTheGapsOfAllChainsClose) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1212121212121");
  PathInfo& upper = level.pathInfos.emplace_back(Straight("3333333333333").pathInfos[0]);
  for (NodeInfo& node : upper.nodeGroups[0].nodeInfos) node.SetPosition(Vec3(node.GetPosition()) + Vec3(0, 0.6f, 0));
  Play(level);
  BallController* bomb = Path()->BallAt(6);
  const PathController* above = Session()->curveControllers[1];
  ASSERT_EQ(above->ballList.size(), 13u);
  GainBombBall::Active(bomb->object->Position(), bomb, false);
  ASSERT_LT(above->ballList.size(), 13u);
  Bed::Until([above] { return above->ballList.empty(); }, 5, "the match of those that were left");
}

// The last second and the hole in one moment: who has held out has won.
TEST(Rules, NobodyLosesAfterTheLastSecond) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("12");
  level.levelTargetInfos = {{TargetType::Living, BallStyle::Orange, 3}};
  Play(level);
  SpecialAction power = SpecialAction::Begin();  // still at work
  Bed::Until([] { return LevelClock::I->IsUp(); }, 20, "the last second");
  Session()->SetGameover(eLoseReason::UpToTheHole, false);
  EXPECT_FALSE(Session()->IsEnd());
  EXPECT_FALSE(Session()->CanShoot()) << "who goes on tapping would put it off";
  power = {};
  Bed::Until([] { return Session()->IsWin(); }, 20, "the win");
}

// Plates and gaps catch what misses a button, but not who has begun to aim before.
TEST(Rules, AMissedButtonDoesNotShoot) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartLevel(4);  // its shots are limited
  AutoPlayer::WaitForPlay();
  auto drag = [](Vec2 from, Vec2 to) {
    Input::Press(RollixController::MainCamera->WorldToScreen(from));
    Bed::Frames(2);
    Input::MoveTo(RollixController::MainCamera->WorldToScreen(to));
    Bed::Frames(2);
    Input::Release();
    Bed::Run(0.5);
    return Session()->RemainShoot;
  };
  const auto& boosters = IngameMenu::I->boosterItemList;
  Vec2 pause = Bed::Find("IngameMenu/pauseButton")->Position(), score = Bed::Find("IngameMenu/scoreText")->Position(),
       shots = Bed::Find("IngameMenu/shotGroup")->Position(),
       between = (boosters[0]->object->Position() + boosters[1]->object->Position()) * 0.5f;
  int left = Session()->RemainShoot;
  for (Vec2 place : {pause - Vec2(0.36f, 0), score, shots, between})
    EXPECT_EQ(drag(place, place), left) << place.x << ' ' << place.y;
  EXPECT_EQ(drag({}, score), left - 1);
}

// A finger that is down before play begins is pressed as it does: on the gun's other place, or anywhere to aim.
TEST(Rules, AFingerThatWaitsIsPressedAsPlayBegins) {
  Bed::Start({.scene = "Main"});
  for (bool hops : {true, false}) {
    AutoPlayer::StartLevel(AutoPlayer::LevelWith("Holders"));
    Bed::Until([] { return Session()->Phase() == eLevelPhase::Push; }, 20, "the chains");
    const Object* other = Session()->gunHolders[1];
    Input::Press(RollixController::MainCamera->WorldToScreen(hops ? Vec2(other->Position()) : Vec2(0, 0.5f)));
    AutoPlayer::WaitForPlay();
    Bed::Frames(2);
    EXPECT_EQ(Session()->BaseGun->holder.Get() == other, hops);
    Input::Release();
    Bed::Frames(2);
    EXPECT_EQ(BallController::InFlight().empty(), hops);
  }
}

// ---- A lost level goes on

namespace {
// The chain stands in three groups near the hole, and the player has just paid.
void Revive() {
  constexpr float GAP = 1;
  for (int i = 0; BallController* ball = Path()->BallAt(i); i++)
    ball->distance = ball->targetDistance = Path()->totalLength - 1.5f - float(i) * Session()->ballSize - float(i / 4) * GAP;
  Path()->UpdateGroup();
  Bed::Frames(2);
  Session()->SetGameover(eLoseReason::UpToTheHole, false);
  Bed::WaitFor("OutOfMovePopup", 20);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Session()->Revive();
}
}  // namespace

TEST(Rules, ARevivalClosesNoGap) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("121212121212");
  level.ballSpeed = level.nearSpeed = 40;
  Play(level);
  Revive();
  const auto gap = [] { return Path()->BallAt(3)->targetDistance - Path()->BallAt(4)->targetDistance; };
  const float before = gap();
  Bed::Run(3);
  EXPECT_NEAR(gap(), before, 0.01f);
  EXPECT_GT(before, 1);
}

// The hole glows whenever the chain comes near it, but the danger is announced only once.
TEST(Rules, TheHoleWarnsAgainAfterARevival) {
  Bed::Start({.scene = "Main"});
  static int announced = 0;
  LevelEvents::OnTriggerDangerPoint.Add([](bool) { announced++; });
  Play(Straight("121212121212"));
  Path()->drive.trueDangerLength = 5;
  auto isGlowing = [] { return bool(Bed::Find("HoleWarning")); };
  Revive();
  Bed::Run(2);
  EXPECT_FALSE(isGlowing());
  for (int i = 0; BallController* ball = Path()->BallAt(i); i++)
    ball->distance = ball->targetDistance = Path()->totalLength - 1.5f - float(i) * Session()->ballSize;
  Path()->UpdateGroup();
  Bed::Frames(3);
  EXPECT_TRUE(isGlowing());
  EXPECT_EQ(announced, 1);
}

TEST(Rules, AGlidingGunGoesOnItsWay) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartLevel(AutoPlayer::LevelWith("Slide"));
  AutoPlayer::WaitForPlay();
  auto distance = [] { return Vec2(Session()->gunHolders[1]->Position() - Session()->BaseGun->object->Position()).Length(); };
  const float start = distance();
  Bed::Until([&] { return distance() < start * 0.8f; }, 5, "the gun to glide");
  Session()->SetGameover(eLoseReason::OutOfShoot, false);
  Bed::WaitFor("OutOfMovePopup", 20);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  const float stopped = distance();
  Session()->ContinuePlayWhenOutOfBall(5);
  Bed::Until([&] { return distance() != stopped; }, 2, "the gun to go on");
  EXPECT_LT(distance(), stopped);
}

// The eye has aimed at where it was.
TEST(Rules, WhoTapsAGlidingGunSwapsItsBalls) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartLevel(AutoPlayer::LevelWith("Slide"));
  AutoPlayer::WaitForPlay();
  for (int i = 0; i < 12; i++) {
    const BaseGun* gun = Session()->BaseGun;
    const BallController* next = gun->GetNextBall();
    Vec2 seen = gun->object->Position();
    Bed::Run(0.4);
    Input::Press(RollixController::MainCamera->WorldToScreen(seen));
    Bed::Frames(2);
    Input::Release();
    Bed::Frames(2);
    EXPECT_EQ(gun->GetCurrentBall(), next) << i;
    EXPECT_TRUE(BallController::InFlight().empty()) << i;
  }
}

// A frame may hold a press and where the mouse went next, or its release and the way on.
TEST(Rules, AFastMouseMeansWhereItWasPressedAndLetGo) {
  Bed::Start({.scene = "Main"});
  Play(Straight("0123"));
  auto at = [](Vec2 place) { return RollixController::MainCamera->WorldToScreen(place); };
  const BaseGun* gun = Session()->BaseGun;
  Vec2 place = gun->object->Position(), above = place + Vec2(0, 3), aside = place + Vec2(-4, 1);
  const BallController *first = gun->GetCurrentBall(), *next = gun->GetNextBall();
  Input::Press(at(place));
  Input::MoveTo(at(aside));
  Bed::Frames(2);
  Input::Release();
  Bed::Run(0.5);
  EXPECT_TRUE(gun->GetCurrentBall() == next && gun->GetNextBall() == first) << "they are swapped, not shot";

  Input::Press(at(above));
  Bed::Frames(2);
  Input::Release();
  Input::MoveTo(at(aside));
  Bed::Frames(4);
  ASSERT_FALSE(BallController::InFlight().empty());
  EXPECT_NEAR(LastShot()->object->Position().x, place.x, 0.05f);
  EXPECT_NEAR(Input::PointerPosition().x, at(aside).x, 1) << "it goes on in the next frame";
}

// A level names its scenery by kind; each world has a picture of its own for it.
TEST(Rules, EachWorldHasItsPlants) {
  Bed::Start({.scene = "Main"});
  std::set<const Sprite*> pictures;
  for (MapStyle world : {MapStyle::Desert1, MapStyle::Snow1}) {
    LevelConfig level = Straight("12");
    level.mapStyle = world;
    level.adornmentInfos.emplace_back().style = AdornmentStyle::Plant1;
    Play(level);
    auto* plant = FindFirst<AdornmentSpriteOnly>();
    ASSERT_TRUE(plant && plant->Get<SpriteRenderer>()->sprite);
    pictures.insert(plant->Get<SpriteRenderer>()->sprite.Get());
  }
  EXPECT_EQ(pictures.size(), 2u);
}

TEST(Rules, ASecondJourneyThroughTheWorldsHasAnotherLight) {
  Bed::Start({.scene = "Main"});
  for (auto [number, isDay] : {std::pair(60, true), {61, false}, {1, true}}) {
    AutoPlayer::StartLevel(number);
    EXPECT_EQ(Session()->background->color == Color(), isDay) << number;
  }
}

// Levels come from outside too: what the game doesn't have is missing, and the rest can be played.
TEST(Rules, UnknownThingsAreLeftOut) {
  Bed::Start({.scene = "Main"});
  LevelConfig level = Straight("1122");
  level.pathInfos[0].fixedBalls[1].style = BallStyle(777);
  level.pathInfos[0].fixedBalls[2].obstacle = ExtraObstacleType(77);
  level.adornmentInfos.emplace_back().style = AdornmentStyle(7777);
  level.bossInfos.emplace_back().style = BossStyle(77);
  level.mapItems.emplace_back().spriteName = "../Nothing";
  level.customBg = level.customLine = "../Nothing";
  level.mapStyle = MapStyle(777);
  Play(level);
  EXPECT_EQ(Chain(), "112");
  Shoot('1', 0, true);
  Bed::Run(3);
  EXPECT_EQ(Chain(), "2");
  std::string log;
  for (const LogLine& line : Log::Lines()) log += line.text + "\n";
  for (const char* missing : {"777", "boss", "Nothing"}) EXPECT_NE(log.find(missing), std::string::npos) << missing;
}

namespace {
void Load(char color) {
  BaseGun* gun = Session()->BaseGun;
  for (BallController* ball : {gun->GetCurrentBall(), gun->GetNextBall()}) {
    ball->SetData(nullptr, {BallStyle(color - '0'), BallStyle(color - '0')});
    ball->object->physicsLayer = LAYER_SHOOTING_BALL;
  }
}

// In forty draws.
std::string NextColors() {
  std::set<char> colors;
  for (int i = 0; i < 40; i++) colors.insert(char('0' + int(GunColors::I->GetRandomStartBallStyle(Session()->BaseGun))));
  return {colors.begin(), colors.end()};
}
}  // namespace

TEST(GunColors, OneOfTwoBallsCanBurstSomething) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartTrial("Red80 Blue9 Green9 Yellow9");
  AutoPlayer::WaitForPlay();
  EXPECT_EQ(Session()->BaseGun->GetCurrentBall()->fixedBallInfo.style, BallStyle::Red);  // loaded before the chain was seen
  EXPECT_EQ(NextColors(), "3");  // others are not to be seen yet

  // A short push leaves most colours behind the gate.
  LevelConfig few = Straight("11442222222");
  few.pathInfos[0].startCount = 4;
  for (uint64_t seed = 1; seed <= 6; seed++) {
    Random::SeedAll(seed);
    Play(few);
    for (const BallController* ball : {Session()->BaseGun->GetCurrentBall(), Session()->BaseGun->GetNextBall()})
      EXPECT_NE(ball->fixedBallInfo.style, BallStyle(2)) << seed;
  }

  // One row hides another.
  LevelConfig level = Straight("4141441414141441414");
  level.pathInfos.push_back(Straight("2222222").pathInfos[0]);
  for (NodeInfo& node : level.pathInfos[1].nodeGroups[0].nodeInfos) node.SetPosition(node.GetPosition() + Vec3(0, 1, 0));
  Play(level);
  Load('1');
  EXPECT_EQ(NextColors(), "4");
  Load('4');
  EXPECT_EQ(NextColors(), "12") << "the gun has a ball of the other colour already";

  // A run that the shot will take is none for the next one.
  Play(Straight("5511443355"));
  Load('2');
  EXPECT_EQ(NextColors(), "1345");
  Shoot('4', 4, true);
  Load('2');
  EXPECT_EQ(NextColors(), "135");
  // Nor are those that close up behind it.
  Play(Straight("5514411455"));
  Load('2');
  Shoot('4', 4, true);
  Load('2');
  EXPECT_EQ(NextColors(), "5");
  // Of a single ball it makes two, and the third one comes.
  Play(Straight("5141515141"));
  Load('2');
  Shoot('4', 2, true);
  Load('2');
  EXPECT_EQ(NextColors(), "4");
}

TEST(GunColors, WhatTheGunHoldsStaysUntilItsColourIsGone) {
  Bed::Start({.scene = "Main"});
  Play(WithRush("34114452" + std::string(30, '6'), 21));
  Load('2');
  auto holds = [](char color) {
    BaseGun* gun = Session()->BaseGun;
    return gun->GetCurrentBall()->fixedBallInfo.style == BallStyle(color - '0');
  };
  Path()->RushIn();
  Bed::Until([] { return !Path()->isAcePush(); }, 5, "the end of the rush");
  EXPECT_TRUE(holds('2'));
  Shoot('1', 2, false);
  Bed::Run(0.1);
  EXPECT_TRUE(holds('2'));
  Bed::Run(4);  // the gap closes, and bursts again
  ASSERT_TRUE(Chain().starts_with("3 52")) << Chain();
  EXPECT_TRUE(holds('2'));
  Path()->BallAt(2)->DestroyBall({});
  Bed::Frames(2);
  EXPECT_FALSE(holds('2'));
}

// What only the rival still has is of no use to the player.
TEST(GunColors, InADuelEachGunAsksItsOwnChain) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartMatch(1);
  AutoPlayer::WaitForPlay();
  PathController* own = *std::ranges::find(Session()->curveControllers, false, [](const auto& each) { return each->isBotPath; });
  auto colorOf = [](const BallController* ball) { return ball->fixedBallInfo.clearStyle; };
  BallStyle gone = colorOf(own->BallAt(0));
  std::vector<Ref<BallController>> balls = own->ballList;
  for (const Ref<BallController>& ball : balls) {
    if (colorOf(ball) != gone) continue;
    own->RemoveBall(ball);
    ball->Clear();
    ball->DestroyHolder(false);
  }
  own->UpdateGroup();
  ASSERT_GT(LevelColors::I->BallsOf(gone), 0);
  Load(char('0' + int(gone)));
  Bed::Frames(1);
  const BallController* loaded = Session()->BaseGun->GetCurrentBall();
  BallStyle color = colorOf(loaded);
  EXPECT_GT(std::ranges::count(own->ballList, color, colorOf), 0);
  Bed::Frames(10);
  EXPECT_EQ(colorOf(loaded), color);
}
