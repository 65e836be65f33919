// How fights with bosses go, and end. The automatic player wins them in PlayTest.
#include <gtest/gtest.h>

#include "config/BoosterType.h"
#include "engine/animation/Skeleton.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/ending/LevelClock.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "levelscreens/result/ShowPopupController.h"
#include "player/levels/LevelUnlockData.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
BaseBoss* Meet(const std::string& boss) {
  AutoPlayer::StartLevel(AutoPlayer::LevelWith(boss));
  AutoPlayer::WaitForPlay();
  return BaseBoss::current;
}
}  // namespace

TEST(Boss, HeartsComeFromItsLevelOrFromTheTable) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("LavaMonster");
  struct {
    int id, hp, hearts;
  } cases[] = {{4, 0, 4}, {4, 7, 7}, {99, 0, 3}};
  for (auto [id, hp, hearts] : cases) {
    BossInfos info;
    info.id = id, info.hp = hp;
    boss->SetData(info);
    EXPECT_EQ(boss->maxHp, hearts) << id;
  }
}

// The game may end while the boss still falls. Neither a chain at the hole nor a popup that closes takes the win away.
TEST(Boss, TheLastHitWins) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("ForestMonster");
  boss->OnHit();
  boss->OnHit();  // it still blinks
  EXPECT_EQ(boss->hp, boss->maxHp - 1);
  Bed::Run(4);
  boss->hp = 1;
  const int level = Session()->LevelIndex - 1, wins = LevelUnlockData::I->GetWinCount(level);
  boss->OnHit();
  EXPECT_TRUE(Session()->IsWin());
  EXPECT_EQ(LevelUnlockData::I->GetWinCount(level), wins + 1);
  Session()->StartRoutine(Session()->CheckGameoverOnHeadReachTheHole(Session()->curveControllers[0]));
  BaseMenu::Show("Popup/PausePopup");
  Bed::Run(0.5);
  BaseMenu::Hide("Popup/PausePopup");
  Bed::Run(1);
  EXPECT_FALSE(Session()->isMoving() || Session()->CanShoot());
  EXPECT_TRUE(boss->ActiveInTree() && Session()->IsWin());
  Bed::Until([] { return Bed::Find("CompletePopup"); }, 20, "popup of the win");
}

// Before it can be hit again it has gone to the next of its places, and after the last one back to the first. It looks solid
// only when it can be hit.
TEST(Boss, WhoIsHitGoesElsewhere) {
  Bed::Start({.scene = "Main"});
  for (const char* name : {"ForestMonster", "MechanicalMonster"}) {  // the second one takes longest to enter
    BaseBoss* boss = Meet(name);
    BossInfos info;
    info.hp = 9;
    info.places.resize(2);
    info.places[0].SetPosition({-1, 2, 0});
    info.places[1].SetPosition({1, -1, 0});
    Vec2 home = boss->object->Position();
    boss->SetData(info);
    Bed::Run(3);
    for (Vec2 next : {Vec2(-1, 2), Vec2(1, -1), home}) {
      boss->OnHit();
      auto* look = boss->figure->Get<SortingGroup>();
      Bed::Until([&] { return boss->box->Enabled() || look->color.a == 1; }, 4, "end of the blinking");
      EXPECT_TRUE(boss->box->Enabled() && look->color.a == 1) << name;
      EXPECT_LT((Vec2(boss->object->Position()) - next).Length(), 0.01f) << name;
    }
  }
}

// Each part of the hearts has its own balls, and those of the next one come at once.
TEST(Boss, HeartsCallTheNextAct) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("ForestMonster");
  PathController* path = Session()->curveControllers.at(0);
  const PathInfo& info = Session()->levelConfig->pathInfos.at(0);
  ASSERT_TRUE(Session()->levelConfig->actsFollowHearts);
  auto comesNext = [&](const std::vector<FixedBallInfo>& act) {
    size_t count = path->ballList.size(), same = 0;
    while (same < act.size() && same < count && path->ballList[count - 1 - same]->fixedBallInfo.clearStyle == act[same].clearStyle)
      same++;
    return same == act.size();
  };
  EXPECT_TRUE(comesNext(info.fixedBallInfos));
  auto hitUntil = [&](int act) {
    int taken = (boss->maxHp * act + 2) / 3;  // each of the three acts lasts for a third of the boss's hearts
    boss->hp = boss->maxHp - taken + 1;
    boss->OnHit();
  };
  hitUntil(1);
  EXPECT_TRUE(comesNext(info.centerFixedBallInfos.at(0).fixedBallInfos));
  EXPECT_TRUE(path->IsRushDue()) << "everybody sees it coming";
  Bed::Run(0.6);
  EXPECT_TRUE(path->IsPushing());
  Bed::Run(3.4);
  hitUntil(2);
  EXPECT_TRUE(comesNext(info.fixedBallInfos_2));
}

// Where two stand, the level goes on until both have fallen.
TEST(Boss, TheLastOneOfTwoDecides) {
  Bed::Start({.scene = "Main"});
  BaseBoss* first = Meet("ForestMonster");
  BossInfos info;
  info.style = BossStyle::DesertMonster;
  info.hp = 2;
  info.places.emplace_back().SetPosition(first->object->Position());  // there is no room for two
  Object* placed = GamePoolManager::OtherPool()->Spawn(RollixGlobalConfig::I->bossDict.Get(info.style), {2, 3, 0});
  placed->Get<BaseBoss>()->SetData(info);
  Bed::Run(1);
  placed->Get<BaseBoss>()->OnHit();
  Bed::Run(4);
  EXPECT_EQ(placed->Position().x, 2);
  placed->Get<BaseBoss>()->OnHit();
  Bed::Run(5);
  ASSERT_FALSE(placed->ActiveInTree() || Session()->IsEnd());
  EXPECT_EQ(BossFight::TotalHearts(), first->maxHp + info.hp);
  EXPECT_TRUE(Session()->IsPlaying() && BaseBoss::current == first);
  Bed::Until([&] { return first->box->Enabled(); }, 8, "the other one in the open");
  first->hp = 1;
  first->OnHit();
  Bed::Until([] { return Session()->IsWin(); }, 8, "win");
}

// The second boss's acts begin when the first boss falls, however many hearts are left: the chains hurry, and the second boss comes
// down.
TEST(Boss, WhoIsLeftAloneHasTheLastActs) {
  Bed::Start({.scene = "Main"});
  BaseBoss *cinder = Meet("JokerMonster"), *jinx = nullptr;
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss != cinder) jinx = boss;
  ASSERT_TRUE(jinx);
  PathController* path = Session()->curveControllers.at(0);
  float speed = path->drive.pathSpeed;
  Vec2 ring = cinder->object->Position(), home = jinx->object->Position();
  for (int i = 0; i < 2; i++) {
    EXPECT_EQ(Vec2(jinx->object->Position()), home);
    EXPECT_EQ(path->drive.pathSpeed, speed);
    cinder->hp = 1 + (i == 0);
    cinder->OnHit();
    Bed::Run(4);
  }
  EXPECT_FLOAT_EQ(path->drive.pathSpeed, 2 * speed);
  Bed::Until([&] { return jinx->box->Enabled() && Vec2(jinx->object->Position()) != home; }, 8, "the other one in the ring");
  EXPECT_LT((Vec2(jinx->object->Position()) - ring).Length(), 1);
  Bed::Until([&] { return !path->IsPushing() && !path->IsRushDue(); }, 8, "the end of his first storm");
  jinx->hp = 2;
  jinx->OnHit();
  EXPECT_TRUE(path->IsRushDue()) << "his last hearts bring one more";
  Bed::Run(4);
  EXPECT_FLOAT_EQ(path->drive.pathSpeed, 2 * speed);
}

// The hammer waits above the boss, and goes where the boss goes.
TEST(Boss, AHammerStrikesOnlyWhenItHurts) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("ForestMonster");
  BossInfos info;
  info.places.emplace_back().SetPosition({-1.6f, -1, 0});
  boss->SetData(info);
  Bed::Run(3);
  boss->OnHit();
  LevelBoosters::I->ActiveHammer(boss->object->Position(), false);
  Bed::Run(2.5);
  EXPECT_EQ(boss->hp, boss->maxHp - 1);
  Bed::Run(2);
  EXPECT_EQ(boss->hp, boss->maxHp - 2);
}

// The last second ends while it is raised.
TEST(Boss, AHammerThatIsOnItsWayStillWins) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("SnowMonster");
  boss->hp = 1;
  Session()->levelConfig->levelBossTime = 1;
  LevelClock::I->Begin();
  Bed::Run(0.9f);
  LevelBoosters::I->ActiveHammer(boss->object->Position(), false);
  Bed::Until([] { return Session()->IsEnd(); }, 8, "the end");
  EXPECT_TRUE(Session()->IsWin());
}

// A plain ball flies through a boss who can't be hit yet; a bomb stays with the boss until it hurts.
TEST(Boss, ABombIsNotLostOnWhoComesIn) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("ForestMonster");
  Bed::Run(3);
  BaseGun* gun = Session()->BaseGun;
  boss->object->SetPosition(gun->object->Position() + Vec3(0, 1.5f, 0));  // before the chain
  LevelBoosters::I->UseBooster(BoosterType::ColorBomb);
  Bed::Run(0.5);
  boss->OnHit();
  gun->Release(boss->object->Position(), false);
  Bed::Run(0.25);
  boss->object->SetPosition(gun->object->Position() + Vec3(2.5f, 1, 0));  // the next ball is there before the bomb
  gun->Release(boss->object->Position(), false);
  Bed::Run(3.15);
  EXPECT_EQ(boss->hp, boss->maxHp - 1);
  EXPECT_TRUE(Session()->IsCurveOnCombo()) << "it may win yet";
  Bed::Run(0.5);
  EXPECT_EQ(boss->hp, boss->maxHp - 2);
}

// A shot that still flew when the level was lost must not take the boss away from one that goes on.
TEST(Boss, AHitAfterALossDoesNotCount) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("ForestMonster");
  boss->hp = 1;
  Session()->SetGameover(eLoseReason::UpToTheHole, false);
  boss->OnHit();
  Bed::Run(0.5);
  BaseMenu::Hide("Popup/OutOfMovePopup");
  Session()->Revive();
  Bed::Run(2);
  ASSERT_TRUE(boss->ActiveInTree() && Session()->IsPlaying());
  boss->OnHit();
  Bed::Until([] { return Session()->IsWin(); }, 8, "win");
}

static Task<bool> SellMore() {
  ADD_FAILURE() << "nobody can buy time";
  co_return false;
}

TEST(Boss, ItWinsWhenTimeRunsOut) {
  Bed::Start({.scene = "Main"});
  ShowPopupController::SetShow(eLevelEnd::OtherLoss, &SellMore);
  for (auto [flies, isBitten] : {std::pair(true, false), {true, true}, {false, false}}) {
    BaseBoss* boss = Meet("SnowMonster");
    Session()->levelConfig->levelBossTime = 1;
    LevelClock::I->Begin();
    if (flies) {  // the last hit comes too late, but was shot in time
      boss->hp = 1;
      BaseGun* gun = Session()->BaseGun;
      boss->object->SetPosition(gun->object->Position() + Vec3(0, 1.9f, 0));
      Bed::Run(0.5);
      gun->Release(boss->object->Position(), false);
      BallController::InFlight().back()->flight.currentMoveSpeed = 0.5f;
    }
    if (isBitten) {  // meanwhile a chain reaches its hole
      Bed::Run(1);
      Session()->SetGameover(eLoseReason::UpToTheHole, false);
    } else if (flies) {
      Bed::Until([] { return Session()->IsWin(); }, 8, "win");
      continue;
    }
    Bed::Until([] { return Bed::Find("GameoverPopup"); }, 10, "end without an offer to go on");
    EXPECT_EQ(Session()->LoseReason, eLoseReason::OutOfTime);
  }
}

// A butt moves a chain, but neither one that a token holds, nor any into its hole.
TEST(Boss, AButtSparesWhoIsHeldOrNearTheHole) {
  Bed::Start({.scene = "Main"});
  BaseBoss* boss = Meet("MooseMonster");
  PathController *held = Session()->curveControllers.at(0), *free = Session()->curveControllers.at(1);
  held->drive.speedMultiplier = 0;
  auto moved = [&](PathController* path) {
    float before = path->drive.headDistance;
    boss->countTime = 20;
    Bed::Run(1.6);
    return path->drive.headDistance - before;
  };
  constexpr float JUMP = 0.35f;  // it rolls less than half of that meanwhile
  EXPECT_GT(moved(free), JUMP);
  EXPECT_EQ(moved(held), 0);
  free->drive.trueDangerLength = 0;
  EXPECT_LT(moved(free), JUMP);
}

// What they do to balls, the gun's colours know of.
TEST(Boss, ColoursStayCounted) {
  Bed::Start({.scene = "Main"});
  for (const char* name : {"ForestMonster", "SnowMonster", "MineMonster", "MechanicalMonster", "JokerMonster", "HermitMonster"}) {
    Meet(name);
    Bed::Run(1);
    std::vector<std::pair<Ref<BallController>, BallStyle>> before;
    for (BallController* ball : Session()->GetAllBalls()) before.emplace_back(ball, ball->fixedBallInfo.style);
    for (BaseBoss* boss : FindAll<BaseBoss>()) boss->countTime = 20;
    auto isHarmed = [](const auto& each) {
      const FixedBallInfo& now = each.first->fixedBallInfo;
      return now.style != each.second || now.obstacle == ExtraObstacleType::Snow;
    };
    Bed::Until([&] { return std::ranges::any_of(before, isHarmed); }, 5, name);
    for (int color = 0; color < COLOR_COUNT; color++) {
      auto there = std::ranges::count(Session()->GetAllBalls(), BallStyle(color),
                                      [](BallController* ball) { return ball->fixedBallInfo.style; });
      EXPECT_EQ(LevelColors::I->BallsOf(BallStyle(color)), there) << name << ", colour " << color;
    }
  }
}
