// What special balls do when they are hit, and that they leave a level in order.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scene.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/powers/ColoursEffect.h"
#include "level/powers/ExtraProp.h"
#include "level/powers/RocketBullet.h"
#include "level/session/CoreGame.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
// Only the first path is looked at. Positions given to BallAt in these tests are counted along it,
// while CountOf goes through the balls of the whole session.
PathController* Path() { return Session()->curveControllers[0]; }

// Returns only once the session is playing, so a test may hit balls right after it. The limit of
// 20 keeps a level that never gets there from blocking the run.
void Play(const std::string& chain) {
  AutoPlayer::StartTrial(chain);
  Bed::Until([] { return Session()->IsPlaying(); }, 20, "level");
}

// Joins the style names in chain order with single spaces. Only the style goes in, so a cover
// doesn't show, nor do the colours inside a crystal. An empty path gives an empty text.
std::string Chain() {
  std::string styles;
  for (const Ref<BallController>& ball : Path()->ballList)
    styles += (styles.empty() ? "" : " ") + NameOf(ball->fixedBallInfo.style);
  return styles;
}

// Counts afresh from the balls themselves, without asking LevelColors, so that it can serve as a
// check on the tally kept there.
int CountOf(BallStyle color) {
  int count = 0;
  for (const BallController* ball : Session()->GetAllBalls()) {
    const FixedBallInfo& info = ball->fixedBallInfo;
    // A crystal holds two colours and counts for each: Crystall:Green:Blue adds one to green and
    // one to blue, and one with the same colour twice would add two. Other balls count by
    // clearStyle, and only if they are colour balls or diamonds.
    if (info.style == BallStyle::Crystall) count += (info.extraParams[0] == int(color)) + (info.extraParams[1] == int(color));
    else if (ball->IsColorBall() || info.style == BallStyle::Diamonds) count += info.clearStyle == color;
  }
  return count;
}
}  // namespace

// In every frame, the gun's colours are those that are there.
struct TallyWatch : Component {
  FIELDS(TallyWatch)
  std::string before;
  // Throws in the first frame in which the kept tally and the balls disagree, so a wrong count
  // shows where it arises and not only at the end of the level.
  void LateUpdate() override {
    if (!Session()->isLevelLoaded() || Session()->IsEnd()) return;
    for (int color = 0; color < COLOR_COUNT; color++) {
      int counted = LevelColors::I->BallsOf(BallStyle(color)), there = CountOf(BallStyle(color));
      if (counted != there)
        throw std::runtime_error(Text::Format("{0} balls of colour {1} are counted, {2} are there: ", counted, color, there) +
                                 before + " / " + Chain());
    }
    // Stored only after every colour has agreed. The message above therefore shows the chain of
    // the last good frame, a slash and the chain of now, which tells what happened in between.
    before = Chain();
    // A running power may have marked balls that it is about to take. With none running, a mark
    // that is still set belongs to nobody.
    if (SpecialAction::Any()) return;
    for (const BallController* ball : Session()->GetAllBalls())
      if (ball->destroyBy)
        throw std::runtime_error("no power wants this ball, and none may take it: " + NameOf(ball->fixedBallInfo.style));
  }
};
FIELDS_OF(TallyWatch)

TEST(SpecialBalls, TakeTheirHits) {
  // A digit after a colour repeats the ball, but Lava2 and Barrel2 are one ball that a hit turns
  // into Lava or Barrel. Positions count from 0. In the row with GainBomb, 8 is that bomb, after
  // seven greens and the stone. Two greens, the bomb, the red, the CircleBall and one blue go, so
  // 18 balls become 12, and the stone stays.
  struct {
    const char *before, *hits, *after;  // "1:Blue": the second ball, by blue
  } cases[] = {
      {"Red Cloud Blue", "1:Red", "Red WhiteCloud Blue"},
      {"Red Cloud Blue", "1:Red 1:Red", "Red Blue"},
      {"Red Lava2 Blue", "1:Red", "Red Lava Blue"},
      {"Red2 Barrel2 Red2", "2:Red", "Red Red Barrel Red Red"},
      {"Red2 Barrel2 Red2", "2:Red 2:Red", "Red Red Red Red Red"},  // the only colour there is
      {"Red Shell Blue", "1:Red", "Red Shell Blue"},
      {"Red Ghost Blue", "1:Red 1:Red", "Red Blue"},
      {"Red Crystall:Green:Blue Blue", "1:Green", "Red Crystall Blue"},
      {"Red Crystall:Green:Blue Blue", "1:Green 1:Blue", "Red Blue"},
      {"Red Blue+ChainTowLayer Red", "1:Red 1:Red", "Red Blue Red"},
      {"Red Blue+ChainTowLayer Red", "1:Red 1:Red 1:Red", "Red Red"},
      {"Red Blue+Ice Red", "1:Red 1:Red", "Red Red"},
      {"Green7 Stone GainBomb Red CircleBall Blue7", "8:Red", "Green Green Green Green Green Stone Blue Blue Blue Blue Blue Blue"},
      {"Red Blue2 Green Stone", "1:Bomb", "Red Blue Green Stone"},
  };
  Bed::Start({.scene = "Main"});
  for (const auto& each : cases) {
    Play(each.before);
    // Each position is looked up in the chain that the former hit has left. With "1:Red 1:Red" the
    // first hit opens a ghost and the second takes it.
    for (const std::string& hit : Text::Split(each.hits, ' ')) {
      std::vector<std::string> parts = Text::Split(hit, ':');
      Path()->BallAt(std::stoi(parts[0]))->DestroyBall({.by = *Parse<BallStyle>(parts[1])});
      Path()->UpdateGroup();
    }
    // Two frames let what a hit sets off come to its result before the chain is read.
    Bed::Frames(2);
    EXPECT_EQ(Chain(), each.after) << each.before << ", " << each.hits;
    // A hit that changes or removes a colour must also reach LevelColors, whatever the ball looks
    // like afterwards.
    for (int color = 0; color < COLOR_COUNT; color++)
      EXPECT_EQ(LevelColors::I->BallsOf(BallStyle(color)), CountOf(BallStyle(color)))
          << each.before << ", " << each.hits << ": " << color;
  }
}

// What opens closes again.
TEST(SpecialBalls, ShellsAndGhostsRecover) {
  Bed::Start({.scene = "Main"});
  for (const char* style : {"Shell", "Ghost"}) {
    Play(std::string("Red ") + style + " Blue");
    auto hit = [] { Path()->BallAt(1)->DestroyBall({.by = BallStyle::Red}); };
    hit();
    // Longer than it stays open: by now it has closed, so the next hit only opens it again and all
    // three balls remain.
    Bed::Run(6.1);
    hit();
    EXPECT_EQ(Path()->ballList.size(), 3u) << style;
    // Shorter than it stays open: the third hit finds it open and takes it, so two balls remain.
    // Together the two waits pin the open time between 5.5 and 6.1.
    Bed::Run(5.5);
    hit();
    EXPECT_EQ(Path()->ballList.size(), 2u) << style;
  }
}

// A shot that touches one and matches beside it only opens it.
TEST(SpecialBalls, OneShotHitsOnce) {
  Bed::Start({.scene = "Main"});
  for (const char* style : {"Shell", "Ghost"}) {
    // Positions 4 and 5 are the blue pair and 6 is the shell or ghost. The shot at 5 makes three
    // blues and lies against 6, so the touch and the match beside it both reach that ball.
    AutoPlayer::StartTrial(std::string("gun:Blue:Blue Red2 Yellow2 Blue2 ") + style + " Green2 Red2 Green3");
    AutoPlayer::WaitForPlay();
    AutoPlayer::Fire(5);
    Bed::Run(1.5);
    // The three blues are gone and the ball is still there. If touch and match counted as two
    // hits, the second would take it.
    EXPECT_EQ(Chain(), std::string("Red Red Yellow Yellow ") + style + " Green Green Red Red Green Green Green");
  }
}

// It takes single balls along, but not one of three that a shot is just bringing together.
TEST(SpecialBalls, ARocketTearsNoMatchApart) {
  Bed::Start({.scene = "Main"});
  AutoPlayer::StartTrial("gun:Blue:Blue Red2 Yellow2 Blue2 Green2 Red2 Green3");
  AutoPlayer::WaitForPlay();
  AutoPlayer::Fire(5);
  // This is the moment wanted here: the shot is already in the list, but its match hasn't been
  // cleared yet.
  Bed::Until([] { return std::ranges::any_of(Path()->ballList, [](const auto& ball) { return ball->isSnapping(); }); }, 3,
             "the shot");
  // The rocket is made by hand and its touches are called directly, so that they fall into that
  // moment and come in a fixed order.
  auto* rocket = Object::Create("Rocket")->Add<RocketBullet>();
  // From the back to the front, as the removal of a ball shifts those behind it: 4 is a blue of
  // the coming match, 3 the second yellow.
  for (int ball : {4, 3}) rocket->OnTriggerEnter(Path()->BallAt(ball)->Get<Collider>());
  // No frame passes before this. One yellow is taken as a single ball, while the three blues go
  // together, and the shot counts as a match with a combo of 1, not as a miss.
  EXPECT_EQ(Chain(), "Red Red Yellow Green Green Red Red Green Green Green");
  EXPECT_EQ(Session()->ComboCount, 1);
  EXPECT_FALSE(Session()->ShotFailed);
}

// The only shot goes to the third of five snowy blues, and the level must end as won, not as out
// of shots. The second round adds a goal for blue that is already met, so the snow decides there
// too.
TEST(SpecialBalls, TheSnowOfTheLastShotCounts) {
  Bed::Start({.scene = "Main"});
  for (const char* goals : {"SceneSnow=1", "Blue=1 SceneSnow=1"}) {
    AutoPlayer::StartTrial(std::string(goals) + " shots=1 gun:Blue:Blue Red2 Blue5+Snow Yellow2 Green3 Red2");
    AutoPlayer::WaitForPlay();
    // Only the second round has this goal. With 1 of 1 it is met before the shot.
    if (Session()->targetCollectDict.Contains(BallStyle::Blue)) Session()->targetCollectDict[BallStyle::Blue].current = 1;
    AutoPlayer::Fire(4);
    // Waits for either end, so a loss shows as a failed expectation and not as a wait that runs
    // out.
    Bed::Until([] { return Session()->IsEnd(); }, 10, "the end");
    EXPECT_TRUE(Session()->IsWin()) << goals;
  }
}

// Whatever sets a power off, it takes others along, and comes to its end.
TEST(SpecialBalls, PowersSetEachOtherOff) {
  Bed::Start({.scene = "Main"});
  for (const char* power : {"GainBomb", "GainRocket", "Thunder", "ColoursBall", "Bommerang"})
    for (BallStyle by : {BallStyle::Blue, BallStyle::Bomb, BallStyle::Thunder, BallStyle::GainRocket}) {
      // Before the power lie 6 blue, 1 yellow, 2 red, 2 green, 1 yellow and 1 red, which puts it
      // at position 13 of 25 balls.
      Play(std::string("Blue6 Yellow Red2 Green2 Yellow Red ") + power + " Blue Green2 Yellow2 Red Green5");
      Path()->BallAt(13)->DestroyBall({.by = by, .isHit = true});
      Path()->UpdateGroup();
      std::string what = std::string(power) + " by " + NameOf(by);
      Bed::Frames(2);
      // A power is finished only when no action runs and no stop for colours is left. One that
      // doesn't let go of the chain fails here.
      Bed::Until([] { return !SpecialAction::Any() && !LevelStop::Any(eStop::Colours); }, 9, what);
      // Fewer than 24 of 25 means that at least one more ball has gone than the power itself.
      EXPECT_LT(Path()->ballList.size(), 24u) << what;
      EXPECT_FALSE(Session()->IsEnd()) << what;
    }
}

// A shot whose ball has gone is back in the pool, where another orb may take it.
TEST(SpecialBalls, AnOrbReturnsNoShotOfAnother) {
  Bed::Start({.scene = "Main"});
  Play("Red2 ColoursBall Green2 Blue Green2 Yellow2 Blue Red2 Green5");
  // Position 2 is the orb. Set off by blue, it shoots at the balls of that colour, of which the
  // chain has exactly two.
  Path()->BallAt(2)->DestroyBall({.by = BallStyle::Blue, .isHit = true});
  Bed::Until([] { return FindAll<EffectColoursBall_Shoot>().size() == 2; }, 5, "a shot at each blue ball");
  const std::vector<BallController*> balls = Session()->GetAllBalls();
  // destroyBy is set on a ball that a power has claimed, so this finds the target of one of the
  // two shots.
  const auto target = std::ranges::find_if(balls, [](const BallController* ball) { return bool(ball->destroyBy); });
  ASSERT_NE(target, balls.end());
  (*target)->DestroyBall({.by = BallStyle::Bomb});
  // The bomb has taken the target away from its shot. These frames give the shot time to go back
  // to the pool.
  Bed::Frames(2);
  const EffectColoursBall_Rotate* orb = FindAll<EffectColoursBall_Rotate>().front();
  // The pool may hand out the very object that the orb has just lost. From here on it belongs to
  // somebody else.
  Ref<EffectColoursBall_Shoot> shotOfAnother = GamePoolManager::FxPool()->Spawn(orb->shoot, orb->object->Position());
  Bed::Until([] { return !LevelStop::Any(eStop::Colours); }, 9, "the end of the orb");
  // When the orb ends, it must clear away only shots that are still its own. Otherwise this one
  // would be switched off with them.
  EXPECT_TRUE(shotOfAnother->ActiveInTree());
}

// Tokens act when their ball goes.
TEST(SpecialBalls, TokensActOnce) {
  // Here digits are run lengths: "after" is the chain 2.5 after the white ball has gone, and
  // "speed" the multiplier right after it. Bomb takes three balls on each side, two yellows and a
  // green, two reds and a blue, which leaves Green4 Blue4.
  struct {
    ExtraPropType type;
    const char* after;
    float speed;
  } cases[] = {
      {ExtraPropType::Slow, "Green5 Yellow2 Red2 Blue5", 0.5f},
      {ExtraPropType::Stop, "Green5 Yellow2 Red2 Blue5", 0},
      {ExtraPropType::Back, "Green5 Yellow2 Red2 Blue5", -1},
      {ExtraPropType::Strike, "Green5 Yellow2 Red2 Blue5", 1},
      {ExtraPropType::Bomb, "Green4 Blue4", 1},
      {ExtraPropType::Color, "Green4 Blue4", 1},
      {ExtraPropType::Thunder, "Green5 Yellow2 Red2", 1},
  };
  Bed::Start({.scene = "Main"});
  for (const auto& each : cases) {
    std::string name = NameOf(each.type);
    Play("Green5 Yellow2 White Red2 Blue5 speed=1");
    // Five greens and two yellows lie before it, so 7 is the white ball. It is the only white one,
    // so no match goes with it.
    BallController* ball = Path()->BallAt(7);
    ball->AddProp({each.type, 1});
    Bed::Run(1);
    ball->DestroyBall({.by = BallStyle::White});
    Path()->UpdateGroup();
    // Read at once, since the effect on the speed passes: 3.5 later it must be back at 1.
    EXPECT_EQ(Path()->drive.speedMultiplier, each.speed) << name;
    Bed::Run(2.5);
    std::string chain;
    int run = 0;
    // BallAt gives null past the last ball, which ends the loop.
    for (int i = 0; const BallController* at = Path()->BallAt(i); i++) {
      const BallController* next = Path()->BallAt(i + 1);
      run++;
      // A run goes on only while the next ball has the same style and lies near. A gap splits it,
      // so five greens torn apart might read Green2 Green3 and not Green5.
      if (next && next->fixedBallInfo.style == at->fixedBallInfo.style && Path()->IsNear(at, next)) continue;
      // The exchange hands out the length and sets run back to 0 for the next style.
      chain += (chain.empty() ? "" : " ") + NameOf(at->fixedBallInfo.style) + std::to_string(std::exchange(run, 0));
    }
    EXPECT_EQ(chain, each.after) << name;
    Bed::Run(1);
    EXPECT_EQ(Path()->drive.speedMultiplier, 1) << name;
  }
}

// This token hangs on the looks of its ball, which may go on to another ball.
TEST(SpecialBalls, ATokenStaysOnADyedBall) {
  Bed::Start({.scene = "Main"});
  for (bool isDyed : {true, false}) {
    Play("Green5 White Red5 speed=1");
    BallController* ball = Path()->BallAt(5);
    ball->AddProp({ExtraPropType::Back, 1});
    Bed::Run(1);
    // Fetched before the ball changes, because the checks afterwards are about this same object
    // and not about whatever propObject holds by then.
    Ref<Object> sign = ball->propObject->object;
    if (isDyed) ball->Dye(BallStyle::Blue);
    else ball->Clear();
    EXPECT_EQ(sign->ActiveSelf(), isDyed);
    if (!isDyed) continue;
    // A dyed ball may get other looks. The sign must hang on those it has now, or it would vanish
    // with the old ones.
    EXPECT_TRUE(sign->IsChildOf(ball->mainObject));
    ball->DestroyBall({.by = BallStyle::Blue});
    EXPECT_EQ(Path()->drive.speedMultiplier, -1) << "its power";
  }
}

// One hit breaks the cover and leaves the ball. The dye that follows must not bring the cover
// back.
TEST(SpecialBalls, BrokenCoversStayAway) {
  Bed::Start({.scene = "Main"});
  for (const char* cover : {"Ice", "Snow", "ChainOneLayer"}) {
    Play(std::string("Green2 Blue+") + cover + " Red2");
    BallController* ball = Path()->BallAt(2);
    ball->DestroyBall({.by = BallStyle::Blue});
    ball->Dye(BallStyle::Yellow);
    EXPECT_FALSE(ball->obstacle) << cover;
  }
}

// "Random:Green" doesn't mean green: it is the name of a group.
TEST(SpecialBalls, AGroupOfFairiesAndBallsSharesOneColour) {
  Bed::Start({.scene = "Main"});
  // Several rounds, as the balls of a group could also have the same colour by mere chance.
  for (int level = 0; level < 5; level++) {
    Play("Red2 FairyRandom3:Green Blue2 Random2:Green FairyRandom:Green Yellow2 Green2");
    // Positions 2 to 4 are the first fairies, 7 and 8 the plain balls and 9 the last fairy. The
    // blues at 5 and 6 aren't part of the group.
    for (int i : {3, 4, 7, 8, 9})
      EXPECT_EQ(Path()->BallAt(i)->fixedBallInfo.clearStyle, Path()->BallAt(2)->fixedBallInfo.clearStyle) << i;
  }
}

// While the player aims a hammer or a clock runs, the chain stands. So does the time of what rides on it.
TEST(SpecialBalls, TokensAndChameleonsWaitForTheChain) {
  Bed::Start({.scene = "Main"});
  for (BoosterType type : {BoosterType::Hammer, BoosterType::Clock}) {
    Play("Green5 Discolour Yellow5 speed=1");
    BallController *rider = Path()->BallAt(2), *chameleon = Path()->BallAt(5);
    rider->AddProp({ExtraPropType::Slow, 1});
    const BallStyle color = chameleon->fixedBallInfo.clearStyle;
    // Five turns make 29.5 of standing and only 1 of moving. If time ran on while the chain
    // stands, the colour would have changed and the token would have run out.
    for (int turn = 0; turn < 5; turn++) {
      LevelBoosters::I->UseBooster(type);
      Bed::Run(5.9);
      EXPECT_EQ(chameleon->fixedBallInfo.clearStyle, color) << NameOf(type);
      LevelBoosters::I->CancelBooster();
      Bed::Run(0.2);
    }
    EXPECT_TRUE(rider->propObject) << NameOf(type);
  }
}

// A token is due each time that the chain has come far enough, also after a loss, and soon after the last one.
TEST(SpecialBalls, TokensComeOnAfterALoss) {
  Bed::Start({.scene = "Main"});
  Play("Green5 Yellow5 Red5 Blue5 speed=1 props=1");
  auto tokens = [] { return std::ranges::count_if(Path()->ballList, [](const auto& ball) { return bool(ball->propObject); }); };
  Session()->SetGameover(eLoseReason::OutOfShoot, false);
  Bed::WaitFor("OutOfMovePopup", 20);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Session()->ContinuePlayWhenOutOfBall(5);
  Bed::Run(0.5);
  // Counts the way on by hand, without waiting for the chain to travel: 0.8 of the path here and
  // 0.3 below make 1.1.
  Path()->drive.CountStep(Path()->totalLength * 0.8f);
  Bed::Run(0.2);
  EXPECT_EQ(tokens(), 1);
  Path()->drive.CountStep(Path()->totalLength * 0.3f);
  Bed::Run(0.2);
  // The second token is due but still held back, as the first has only just come. It appears after
  // a further wait of 1.
  EXPECT_EQ(tokens(), 1);
  Bed::Run(1);
  EXPECT_EQ(tokens(), 2);
}

// What searches for wanted balls leaves colours alone of which there are enough.
TEST(SpecialBalls, TakeWhatIsStillMissing) {
  Bed::Start({.scene = "Main"});
  for (const char* power : {"Thunder", "Sprite"}) {
    Play(std::string("Blue2 Yellow Red Yellow2 White ") + power + " White speed=1 Blue=1 Red=1");
    // Blue is met, so red alone is missing, and the only red ball lies at position 3. A power that
    // took a blue instead would leave the level unwon, and the wait below would run out.
    Session()->targetCollectDict[BallStyle::Blue].current = 1;
    Path()->BallAt(7)->DestroyBall({.by = BallStyle::White});
    Bed::Until([] { return Session()->IsWin(); }, 10, std::string("the last red ball, by ") + power);
  }
}

// Most of the run before the stone still waits in the gate. The bolt takes what has come out, and the others follow.
TEST(SpecialBalls, ABoltFindsNothingInTheGate) {
  // How many balls lie outside the gate, the thunder at the front included.
  constexpr int OUT = 7;
  Bed::Start({.scene = "Main"});
  Play("Thunder Green14 Blue2 Stone speed=1 Stone=1");
  for (int i = 0; BallController* ball = Path()->BallAt(i); i++) {
    // Seven ball sizes for the first ball, one for the seventh and 0 for all from position 7 on.
    // Both distances are set alike, so that no ball is still on its way to another place.
    ball->distance = ball->targetDistance = float(std::max(OUT - i, 0)) * Session()->ballSize;
    if (i >= OUT) ball->HideObject();
  }
  Path()->UpdateGroup();
  Path()->BallAt(0)->DestroyBall({.by = BallStyle::Blue});
  // Of 18 balls the thunder and the six greens outside go, which leaves 11. The eight greens in
  // the gate belong to the same run and must stay.
  Bed::Until([] { return Path()->ballList.size() == 11; }, 3, "the bolt");
  // The new first ball starts at 0. That it gets beyond 1 shows that the chain moves on with
  // nothing left outside.
  Bed::Until([] { return Path()->BallAt(0)->distance > 1; }, 5, "the others");
}

// Every kind at once, in the hands of the automatic player: the gun only gets colours that are there, every power comes to
// its end, and so does the level.
struct EveryKind : testing::TestWithParam<int> {};
// The end of the range is left out: the seeds are 1 to 4.
INSTANTIATE_TEST_SUITE_P(SpecialBalls, EveryKind, testing::Range(1, 5));

// Three checks work together: TallyWatch throws during play, the wait at the end catches a power
// that doesn't finish, and the log is searched for warnings.
TEST_P(EveryKind, LeavesTheLevelInOrder) {
  Bed::Start({.scene = "Main", .seed = uint64_t(GetParam())});
  const char* kinds[] = {"Sprite",
                         "Cloud",
                         "Sand",
                         "Lava2",
                         "Discolour",
                         "Diamonds",
                         "Bubble",
                         "Shell",
                         "Crystall",
                         "Ghost",
                         "Barrel2",
                         "Grass",
                         "Honeycomb",
                         "OctopusBall",
                         "CircleBall",
                         "Coin2",
                         "GainBomb",
                         "GainRocket",
                         "Thunder",
                         "ColoursBall",
                         "Bommerang",
                         "Red+ChainTowLayer",
                         "Blue+VineOneLayer",
                         "Green+Ice",
                         "Yellow+Snow"};
  std::vector<std::string> order(std::begin(kinds), std::end(kinds));
  Random::Game().Shuffle(order);
  const char* colors[] = {"Red2", "Blue2", "Green2", "Yellow2"};
  std::string chain = "speed=20";
  // A pair of plain balls goes before each of the 25 kinds, and the colours take turns: red, blue,
  // green, yellow and red again.
  for (size_t i = 0; i < order.size(); i++) chain += std::string(" ") + colors[i % 4] + " " + order[i];
  Play(chain);
  Object::Create("TallyWatch")->Add<TallyWatch>();
  AutoPlayer::Play();
  Bed::Until([] { return !SpecialAction::Any() && !LevelStop::Any(eStop::Colours); }, 20, "the last power");
  for (const LogLine& line : Log::Lines())
    if (line.level == eLog::Warning) ADD_FAILURE() << line.text;
}
