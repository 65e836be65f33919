/*
 * Plays clips, parsed from XML text, on a small tree of objects and checks what they write and
 * when they raise events. ClipPlayer, Animator and Skeleton are tried in turn on the same set of
 * clips, and time passes through Engine::Frame or, for the skeleton, also by Advance. Tracks
 * change places, sizes and the fields of Listener; events call its methods, which write into the
 * shared text story. The fixture empties story before a test, and some tests do so again between
 * their steps. The last test covers the parser's messages.
 */
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Skeleton.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"
#include "support/Errors.h"

static std::string story;

// Tracks and events reach the fields and methods named in the lists below: Listener.count and
// alpha in a track, Tell, OnEnd and Leave in an event.
struct Listener : Component {
  FIELDS(Listener)
  int count = 0;
  float alpha = 1;
  void Tell(std::string what) { story += what + " "; }
  void OnEnd() { story += "end "; }
  void Leave() { SetActive(false); }
  Routine CRShow() {
    auto* player = Get<ClipPlayer>();
    co_await player->Play("Show");
    story += "shown ";
    // There is no such clip, and waiting for it has to end at once or the routine would hang here.
    co_await player->Play("None");
    story += "went on ";
  }
};
FIELDS_OF(Listener, count, alpha)
METHODS_OF(Listener, Tell, OnEnd, Leave)

struct Owner : Component {
  FIELDS(Owner)
  void OnEnable() override { GetInChildren<ClipPlayer>(true)->Play("Loop"); }
};
FIELDS_OF(Owner)

struct LateStarter : Component {
  FIELDS(LateStarter)
  void LateUpdate() override { Get<ClipPlayer>()->Play("Show"); }
};
FIELDS_OF(LateStarter)

static const char* const FILE_TEXT = R"(<Clips name="Popup Controller">
  <State name="Idle"/>
  <Clip name="Show" length="0.4">
    <Track of="Panel" scale="0:0 0.2:2 0.4:1" x="0:0 0.4:10/InQuad"/>
    <Track alpha="0:0 0.4:1" Listener.count="0:1 0.2:5/Step"/>
    <Event at="0" call="Tell" argument="a"/>
    <Event at="0.2" call="Tell" argument="b"/>
    <Event at="0.4" call="OnEnd"/>
  </Clip>
  <Clip name="Loop" wrap="Loop" length="0.2"><Track x="0:0 0.2:2"/><Event at="0.1" call="Tell" argument="l"/></Clip>
  <Clip name="Swing" wrap="PingPong" length="0.2">
    <Track x="0:0 0.2:2"/><Event at="0.05" call="Tell" argument="s"/>
  </Clip>
  <Clip name="Leave" length="0.2"><Event at="0.1" call="Leave"/><Event at="0.1" call="OnEnd"/></Clip>
  <State name="Open" clip="Show" next="Loop"/>
  <State name="Run" clip="Loop" speedName="speed" trigger="run"/>
  <Skin name="Red"><Part of="Panel" sprite="Red"/></Skin>
</Clips>)";

// Builds Popup with Panel below it. Members are made in the order they stand in, so object must
// come before panel and listener. The tracks find Panel by its name.
struct ClipTest : testing::Test {
  Object* object = Object::Create("Popup");
  Object* panel = Object::Create("Panel", object);
  Listener* listener = object->Add<Listener>();
  Res<ClipSet> clips = ClipSet::Parse(FILE_TEXT, "Popup");

  ClipTest() { story.clear(); }
  ~ClipTest() override { DestroyNow(object); }
  template <class T>
  T* Make() {
    T* player = object->Add<T>();
    player->clips = clips;
    return player;
  }
  void Frames(int count, float seconds = 0.1f) {
    for (int i = 0; i < count; i++) Engine::Frame(seconds);
  }
};

// Loop in 12 frames of 0.05 runs for 0.6 seconds, three rounds with one event each, and stands at
// its end, x = 2. Swing passes its event at 0.05 on the way out and at 0.35 on the way back. A
// single long frame has to raise just as many.
TEST_F(ClipTest, RaisesEveryEventInOrderHoweverLongTheFrames) {
  struct Case {
    const char* clip;
    float frame;
    int frames;
    const char* expected;
    float x;
  };
  const Case cases[] = {
      {"Show", 0.1f, 5, "a b end ", 0},   {"Show", 1, 2, "a b end ", 0},  {"Loop", 0.05f, 12, "l l l ", 2},
      {"Loop", 0.5f, 2, "l l l l l ", 2}, {"Swing", 0.05f, 8, "s s ", 0}, {"Swing", 0.4f, 1, "s s ", 0},
      {"Leave", 0.5f, 2, "", 0},  // it switches the object off before the clip can end
  };
  auto* player = Make<ClipPlayer>();
  for (const Case& test : cases) {
    story.clear();
    object->SetActive(true);
    // A clip leaves its last pose behind, which would otherwise spoil the check of x in the next
    // case.
    object->SetLocalPosition({});
    player->Play(test.clip, true);
    Frames(test.frames, test.frame);
    EXPECT_EQ(story, test.expected) << test.clip << " " << test.frame;
    EXPECT_NEAR(object->LocalPosition().x, test.x, 1e-4f) << test.clip << " " << test.frame;
  }
}

TEST_F(ClipTest, WritesWhileItRunsAndLeavesItsEndPose) {
  auto* player = Make<ClipPlayer>();
  player->Play("Show");
  Frames(1);
  EXPECT_EQ(panel->LocalScale(), Vec3(1, 1, 1));
  EXPECT_NEAR(listener->alpha, 0.25f, 1e-5f);
  // A quarter of the time is over, and InQuad squares it: 10 * 0.25 * 0.25 = 10 / 16. The tracks
  // without an ease are straight, and Step holds 1 until the key at 0.2.
  EXPECT_NEAR(panel->LocalPosition().x, 10 / 16.0f, 1e-5f);
  EXPECT_EQ(listener->count, 1);
  Frames(1);
  EXPECT_EQ(listener->count, 5);
  Frames(2);
  EXPECT_EQ(panel->LocalScale(), Vec3(1, 1, 1));
  EXPECT_EQ(listener->alpha, 1);
  listener->alpha = 0.5f;
  Frames(1);
  // The clip has ended, so the player no longer writes over what others set.
  EXPECT_EQ(listener->alpha, 0.5f);

  // A fade leads from the present pose.
  player->CrossFade("Show", 0.1f);
  Frames(1, 0.05f);
  // Half of the fade is over: the pose before had 0.5, and the clip has 0.05 / 0.4 = 0.125 by now.
  EXPECT_NEAR(listener->alpha, (0.5f + 0.125f) / 2, 1e-5f);

  // In real time it does not stand still with the game.
  Clock::SetTimeScale(0);
  player->realTime = true;
  player->Play("Show", true);
  Frames(5);
  EXPECT_EQ(listener->alpha, 1);
  // The time scale is shared by the whole engine and would stop the clips of later tests.
  Clock::SetTimeScale(1);
}

// Owner starts the player below it from its own OnEnable, while the tree is still being switched
// on. That start must not get lost.
TEST_F(ClipTest, WhoIsSwitchedOnStartsItsParts) {
  object->SetActive(false);
  auto* player = panel->Add<ClipPlayer>();
  player->clips = clips;
  object->Add<Owner>();
  object->SetActive(true);
  EXPECT_TRUE(player->IsPlaying("Loop"));
}

// The clip is started as late as LateUpdate, and its first key, a scale of 0, must still be
// written within this frame.
TEST_F(ClipTest, IsNeverDrawnBeforeItsFirstPose) {
  Make<ClipPlayer>();
  object->Add<LateStarter>();
  Frames(1);
  EXPECT_EQ(panel->LocalScale().x, 0);
}

TEST_F(ClipTest, WhoWaitsGoesOn) {
  auto* player = Make<ClipPlayer>();
  listener->StartRoutine(listener->CRShow());
  Frames(3);
  EXPECT_EQ(story, "a b ");
  Log::Clear();
  // The clip reaches its length of 0.4. The last event, the waiting routine and the return from
  // the missing clip all fall into this frame, in that order.
  Frames(1);
  EXPECT_EQ(story, "a b end shown went on ");
  EXPECT_EQ(Log::Lines().at(0).text, "\"Popup\" has no clip \"None\"");

  // A delayed call of the same length comes after the last event.
  story.clear();
  player->Play("Show");
  // Both are due at 0.4. If the call came first, Leave would switch the object off and "end" would
  // be missing.
  Tweens::DelayedCall(player->LengthOf("Show"), Do(listener, [this] { listener->Leave(); }));
  Frames(5);
  EXPECT_EQ(story, "a b end ");
  EXPECT_FALSE(object->ActiveInTree());
  object->SetActive(true);

  // The different amounts tell which callbacks ran. A missing clip completes at once, one that is
  // replaced never reports, and neither does one that loops.
  int done = 0;
  player->Play("None").OnComplete(Do(listener, [&] { done += 1; }));
  EXPECT_EQ(done, 1);
  player->Play("Show").OnComplete(Do(listener, [&] { done += 10; }));
  Frames(1);
  player->Play("Loop").OnComplete(Do(listener, [&] { done += 100; }));  // replaces it
  Frames(5);
  EXPECT_EQ(done, 1);
}

TEST_F(ClipTest, StatesFollowEachOther) {
  auto* animator = Make<Animator>();
  // Make hands over the clips after the component was added. Once switched on again, the animator
  // stands in Idle, the first state of the file.
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(animator->clips->name, "Popup Controller");
  EXPECT_EQ(animator->CurrentState(), "Idle");
  EXPECT_FLOAT_EQ(animator->LengthOf("Show"), 0.4f);

  animator->Play("Open");
  Frames(2);
  animator->Play("Open");  // it is in there already
  EXPECT_NEAR(animator->NormalizedTime(), 0.5f, 1e-5f);
  // 0.2 + 0.25 is 0.05 more than the clip's length. The rest goes into the next state, where x = 2
  // * 0.05 / 0.2 = 0.5.
  Frames(1, 0.25f);
  EXPECT_EQ(animator->CurrentState(), "Loop");
  EXPECT_NEAR(object->LocalPosition().x, 0.5f, 1e-3f);  // 0.05 s into it

  animator->Play("Open", true, 0, 1);  // the end pose at once
  // A frame of no length writes the pose without moving on.
  Frames(1, 0);
  EXPECT_EQ(listener->alpha, 1);

  animator->SetFloat("speed", 0.5f);
  animator->SetTrigger("run");
  object->SetLocalPosition({});
  // The state takes its speed from the number called speed: 0.2 seconds at half speed are 0.1 in
  // the clip, and x is 1.
  Frames(2);
  EXPECT_NEAR(object->LocalPosition().x, 1, 1e-3f);
  EXPECT_EQ(animator->CurrentState(), "Run");

  // Layers run beside each other.
  animator->Play("Show", false, 2);
  Frames(1);
  EXPECT_EQ(animator->CurrentState(0), "Run");
  EXPECT_NEAR(listener->alpha, 0.25f, 1e-5f);
}

TEST_F(ClipTest, FiguresChangeSkinsAndReturnToTheirSetupPose) {
  auto* picture = panel->Add<SpriteRenderer>();
  panel->SetLocalPosition({3, 4});
  auto red = std::make_shared<Sprite>();
  // Puts a sprite of the test's own into the skin, to compare with later. The set was parsed for
  // this test alone, so changing it disturbs no other.
  const_cast<ClipSkin*>(clips->FindSkin("Red"))->parts[0].second = Res<Sprite>(red);
  Object* figure = Object::CreateTemplate("Figure");
  auto* skeleton = figure->Add<Skeleton>();
  skeleton->clips = clips;
  skeleton->skin = "Red";
  // The copy gets the exact name again, since tracks and skins look for Panel by it.
  Instantiate(panel, figure)->name = "Panel";
  // From here on both pointers mean the copy; the template has only served to make it.
  skeleton = Instantiate(figure)->Get<Skeleton>();
  picture = skeleton->GetInChildren<SpriteRenderer>();
  EXPECT_EQ(picture->sprite, Res<Sprite>(red));

  std::string ended;
  struct Ear : Component {
    std::string heard;
    void Hear(const std::string& clip) { heard += clip + " "; }
  } ear;
  skeleton->onEnd.Add(&ear, &Ear::Hear);
  skeleton->Play("Show");
  Frames(1);
  EXPECT_NE(picture->object->LocalPosition(), Vec3(3, 4));
  // Being replaced counts as an end here, and so does ClearAll below, though Loop never ends by
  // itself.
  skeleton->Play("Loop", true);  // an end, too
  EXPECT_EQ(ear.heard, "Show ");
  skeleton->Advance(0.1f);
  EXPECT_NEAR(skeleton->object->LocalPosition().x, 1, 1e-5f);
  skeleton->ClearAll();
  EXPECT_EQ(ear.heard, "Show Loop ");
  // Taken away so that the setup pose has something to bring back: the skin's picture as well as
  // the place.
  picture->sprite = nullptr;
  skeleton->SetToSetupPose();
  EXPECT_EQ(picture->object->LocalPosition(), Vec3(3, 4));
  EXPECT_EQ(picture->sprite, Res<Sprite>(red));
}

TEST(ClipSet, FaultsNameTheirLineAndAreLeftOut) {
  ExpectError("Some.xml:");
  ExpectError("Broken.xml:1");
  Log::Clear();
  Res<ClipSet> clips = ClipSet::Parse(R"(<Clips>
    <Clip name="A" length="x">
      <Track of="B" scale="0:0 0.1:1/NoEase" wings="0:1"/>
      <Wrong/>
    </Clip>
    <State name="S" clip="C"/>
  </Clips>)",
                                      "Some");
  ASSERT_TRUE(clips);
  // The faulty key and the unknown property are dropped, while the good key 0:0 keeps its track.
  // The clip is found as "a" although it is named "A".
  EXPECT_EQ(clips->Find("a", true)->tracks.size(), 1u);
  std::string all;
  for (const LogLine& line : Log::Lines()) all += line.text + "\n";
  EXPECT_EQ(all, "Some.xml:3: scale: \"0.1:1/NoEase\" is no key\n"
                 "Some.xml:3: \"wings\" is no property\n"
                 "Some.xml:4: <Wrong> is unknown\n"
                 "Some.xml:2: length=\"x\" is no number\n"
                 "Some.xml:6: there is no clip \"C\"\n");
  // Text that is no proper XML gives no set at all, unlike the single faults above.
  EXPECT_FALSE(ClipSet::Parse("<Clips><Clip></Clips>", "Broken"));
}
