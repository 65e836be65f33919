// Effects must not change what happens in a level, and small texts and panels keep their manners.
#include <gtest/gtest.h>

#include "engine/data/Terms.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/effects/FlyingIcons.h"
#include "level/guns/GunColors.h"
#include "level/session/RollixController.h"
#include "levelscreens/effects/FloatingTexts.h"
#include "levelscreens/hud/HoldOutBar.h"
#include "levelscreens/hud/IngameMenu.h"
#include "menus/widgets/PopInObjects.h"
#include "player/GameData.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

// The level must be in play before the coins are set and the path is fetched from the session.
static PathController* StartFirstLevel() {
  Bed::Start({.scene = "Main"});
  AutoPlayer::WaitForPlay();
  GameData::I->Data.Coin = 5000;  // enough for a revival
  return Session()->curveControllers[0];
}

// A ball counts only if it is active and its scale is over 0.9, so neither those waiting out of
// sight nor those still shrinking or growing are seen.
static size_t SeenBalls(const PathController* path) {
  return size_t(std::count_if(path->ballList.begin(), path->ballList.end(), [](const Ref<BallController>& ball) {
    return ball->object->ActiveSelf() && ball->object->LocalScale().x > 0.9f;
  }));
}

TEST(LevelEffects, AnEatenChainComesBackWhole) {
  PathController* path = StartFirstLevel();
  // Both speeds are raised so that the chain reaches its end well within the limit of 60.
  path->drive.pathSpeed = path->drive.pathNearSpeed = 8;
  Bed::Until([] { return Session()->IsLose(); }, 60, "the loss");
  // Number and place of the balls at the loss, to be compared with those after the revival.
  size_t balls = path->ballList.size();
  float head = path->ballList[0]->targetDistance;
  Bed::WaitFor("OutOfMovePopup", 3);
  EXPECT_EQ(SeenBalls(path), 0u);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  int score = Session()->Score;
  Session()->Revive();
  // Slow enough that the chain's own advance stays within the tolerance of the place checked
  // below.
  path->drive.pathSpeed = path->drive.pathNearSpeed = 0.1f;
  Bed::Frames(4);
  path->BallAt(3)->DestroyBall({.by = BallStyle::Bomb});  // while they are still on their way
  BallController* shot = GunColors::I->SpawnStartBall(nullptr);  // comes to lie before them
  shot->PathController = path;
  // One ball size before the first ball, in both values: during the return distance and
  // targetDistance may differ, and the shot has to join the same movement.
  shot->distance = path->BallAt(0)->distance + Session()->ballSize;
  shot->targetDistance = path->BallAt(0)->targetDistance + Session()->ballSize;
  path->InsertBall(shot, 0);
  path->AddListPushBack(shot);
  // The dragon's head goes with whichever ball is first, so it must already be at the shot.
  EXPECT_NEAR(path->dragonHead->distance, path->ballList[0]->distance, 0.6f);
  Bed::Run(4);
  EXPECT_EQ(Session()->Score, score);  // nobody has cleared the chain
  EXPECT_TRUE(Session()->IsPlaying());
  // One ball was destroyed and one added, so the number is the old one.
  EXPECT_EQ(path->ballList.size(), balls);
  for (const Object* look : path->dragonHead->object->Children()) EXPECT_EQ(Vec2(look->LocalPosition()), Vec2());
  // The old first ball is second now, behind the shot. The revival has put it back by half the
  // length of the path.
  EXPECT_NEAR(path->ballList[1]->distance, head - path->totalLength / 2, 0.6f);
  EXPECT_GT(SeenBalls(path), 5u);

  // A level started after all this must show nothing of it: the content of every ball lies at its
  // centre.
  AutoPlayer::StartLevel(2);
  AutoPlayer::WaitForPlay();
  for (const BallController* ball : Session()->GetAllBalls()) EXPECT_EQ(Vec2(ball->content->LocalPosition()), Vec2());
}

TEST(LevelEffects, AWinComesToItsEndWhileBallsStillWait) {
  PathController* path = StartFirstLevel();
  // The last ball must still be hidden, or the win wouldn't come while balls wait.
  ASSERT_FALSE(path->ballList.back()->object->ActiveSelf());
  Session()->SetWin(false);
  // Offers the skip while the win is still running its course. Once the popup is there, the button
  // must no longer take a touch.
  IngameMenu::I->ShowSkipText();
  Bed::WaitFor("CompletePopup", 15);
  EXPECT_FALSE(IngameMenu::I->closing->touchToSkip->Get<Button>()->interactable);  // its coins are booked
}

TEST(Effects, TextsPanelsAndIconsKnowTheirLimits) {
  Bed::Start();
  auto* praise = Object::Create("Praise")->Add<ComplimentText>();
  praise->Text = praise->ContentText = praise->object->Add<TextRenderer>();
  praise->Contents = {"Good", "Great"};
  // Seven is beyond the two contents and gets the last one, Great. The wanted x of 5 is brought in
  // to 3.71.
  praise->Init(7, {5, 1, 0}, 120);
  EXPECT_EQ(praise->ContentText->text, Terms::Get("Great_Name"));
  EXPECT_FLOAT_EQ(praise->object->Position().x, 3.71f);

  // A second request right after the first does not start it anew.
  Object* holder = Object::Create("Holder");
  // Kept off while it is put together, so that the component doesn't come alive without its
  // effectObj.
  holder->SetActive(false);
  auto* panel = holder->Add<EffectScaleObj>();
  panel->effectObj = Object::Create("Panel", holder);
  holder->SetActive(true);
  EXPECT_FALSE(panel->IsContentShowing());
  Bed::Run(0.6);
  panel->ShowEffect();
  Bed::Run(0.3);
  panel->ShowEffect();
  // The panel has reached its full size 0.3 after the first request. A restart by the second one
  // would have made it small again.
  EXPECT_FLOAT_EQ(panel->effectObj->LocalScale().x, 1);
  Bed::Run(3.5);
  // It closes by itself, without a call.
  EXPECT_FALSE(panel->IsContentShowing());

  auto* icon = Object::CreateRect("Icon", holder)->Add<PowerFlyItem>();
  icon->powerImg = Object::CreateRect("Picture", icon->object)->Add<Image>();
  icon->shadow = Object::CreateRect("Shadow", icon->object)->Add<Image>();
  icon->StartItemFly(1);
  Bed::Frames(1);
  EXPECT_FALSE(icon->isFlying);  // its curve is 0 from the start
}

// The bar of levels that are won by holding out: whole seconds, and the last mark is the end.
TEST(HoldOutBar, MarksDivideTheTime) {
  using Points = std::vector<int>;
  // 90 is cut at a sixth, a third and two thirds, while 100 below gives even quarters.
  EXPECT_EQ(HoldOutBar::LivingNodes(90, 4), (Points{15, 30, 60, 90}));
  EXPECT_EQ(HoldOutBar::LivingNodes(100, 4), (Points{25, 50, 75, 100}));
  // A sixth of 61 is 10.17, a third 20.33 and two thirds 40.67. All are cut down to whole numbers,
  // while the last mark stays exactly at 61.
  EXPECT_EQ(HoldOutBar::LivingNodes(61, 4), (Points{10, 20, 40, 61}));
}
