/*
 * Moves real objects by tweens and sequences, steps the engine by frames of chosen length, and
 * compares what the objects show with numbers worked out by hand. Callbacks append words to the
 * shared story, so a test that reads it empties it first and can check order and count in one
 * comparison. Mover is the component the tweens act on: it has an alpha to fade and a routine that
 * waits for a tween.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/tweens/Tween.h"

static std::string story;
// The space after the word is why the expected stories end in one.
static void Tell(std::string_view what) { story += std::string(what) + " "; }

struct Mover : Component {
  FIELDS(Mover)
  float alpha = 1;
  std::string steps;
  // The move and the wait both last 0.3 s, so "arrived" before "waited" shows that tweens are told
  // before routines go on. Awaiting a tween resumes the routine when it has ended.
  Routine CRMove() {
    Tweens::MoveX(object, 5, 0.3f).OnComplete(Do(this, [=] { Tell("arrived"); }));
    co_await Seconds(0.3);
    Tell("waited");
    co_await Tweens::MoveLocal(object, {0, 1}, 0.2f).SetEase(eEase::OutBack);
    Tell("back");
  }
};
FIELDS_OF(Mover, alpha)

static Mover* MakeMover() { return Object::Create("Mover")->Add<Mover>(); }
static void Frames(int count, float seconds = 0.1f) {
  for (int i = 0; i < count; i++) Engine::Frame(seconds);
}

// Every tween runs 0.2 s a run, in frames of 0.1 s; the story has its x and its callbacks.
TEST(Tween, LoopsAndCallbacks) {
  struct Case {
    const char* name;
    std::function<Tween(Tween)> set;
    const char* expected;
  };
  // The first 0 comes from the frame without length. A restart shows 0 and not 10 after its first
  // run, because at 0.2 s it already stands at the start of the second. The curve gives 0, 2 and 0
  // at its three keys, so x is 0, 20 and 0.
  const Case cases[] = {
      {"once", [](Tween t) { return t; }, "start 0 5 10 step complete kill "},
      {"restart", [](Tween t) { return t.SetLoops(2); }, "start 0 5 step 0 5 10 step complete kill "},
      {"yoyo", [](Tween t) { return t.SetLoops(2, eLoopType::Yoyo); }, "start 0 5 step 10 5 0 step complete kill "},
      {"adding", [](Tween t) { return t.SetLoops(2, eLoopType::Incremental); }, "start 0 5 step 10 15 20 step complete kill "},
      {"relative", [](Tween t) { return t.SetRelative().SetDelay(0.1f); }, "start 1 6 11 step complete kill "},
      {"speed", [](Tween t) { return t.SetSpeedBased(); }, "start 0 10 step complete kill "},
      {"curve", [](Tween t) { return t.SetEase(Curve::Linear({{0, 0}, {1, 2}, {2, 0}})); }, "start 0 20 0 step complete kill "},
  };
  for (const Case& test : cases) {
    Mover* mover = MakeMover();
    story.clear();
    // With SetSpeedBased this number is units a second: 10 units at 1e6 are over within the first
    // 0.1 s frame.
    float seconds = std::string(test.name) == "speed" ? 1e6f : 0.2f;
    // The case is applied after the linear ease, so that the curve case can replace it.
    Tween tween = test.set(Tweens::MoveX(mover->object, 10, seconds).SetEase(eEase::Linear))
                      .OnStart(Do(mover, [] { Tell("start"); }))
                      .OnUpdate(Do(mover, [=] { Tell(Text::Number(mover->object->Position().x, "0.#")); }))
                      .OnStep(Do(mover, [] { Tell("step"); }))
                      .OnComplete(Do(mover, [] {
      Tell("complete");
    })).OnKill(Do(mover, [] { Tell("kill"); }));
    Engine::Frame(0);  // the frame that it is made in
    if (std::string(test.name) == "relative") mover->object->SetPosition({1, 0});  // read when the delay ends
    // The longest case lasts 0.4 s; the frames left over show that nothing is told after the kill.
    Frames(6);
    EXPECT_EQ(story, test.expected) << test.name;
    EXPECT_FALSE(tween.Running());
    DestroyNow(mover->object);
  }
}

TEST(Tween, EndsByKillCompletionOrWithItsTarget) {
  Mover* mover = MakeMover();
  // Ten units in one second make one unit a frame, so x counts the frames that have passed.
  auto start = [&] {
    story.clear();
    mover->object->SetPosition({0, 0});
    return Tweens::MoveX(mover->object, 10, 1).SetEase(eEase::Linear).SetId("move").OnComplete([] { Tell("complete"); }).OnKill([] {
      Tell("kill");
    });
  };
  auto x = [&] { return std::round(mover->object->Position().x); };

  // Each of these stops it where it is.
  const std::function<void(Tween)> kills[] = {[](Tween tween) { tween.Kill(); }, [&](Tween) { Tweens::Kill(mover->object); },
                                              [](Tween) { Tweens::Kill("move"); }, [](Tween) { Tweens::KillAll(); }};
  // Two frames bring x to 2. The second Kill and the frame after it must neither move the object
  // nor tell "kill" again.
  for (const auto& kill : kills) {
    Tween tween = start();
    Frames(2);
    kill(tween);
    EXPECT_FALSE(tween.Running());
    tween.Kill();
    Frames(1);
    EXPECT_EQ(x(), 2);
    EXPECT_EQ(story, "kill ");
  }

  // Three yoyo runs go there, back and there again, so completing it leaves x at 10.
  Tween tween = start().SetLoops(3, eLoopType::Yoyo);
  Tween other = Tweens::Fade(mover, 0, 1);
  tween.Complete();
  EXPECT_EQ(x(), 10);
  EXPECT_EQ(story, "complete kill ");
  EXPECT_TRUE(other.Running());  // the component's own is not the object's
  // start() has emptied the story, so these words are this tween's own: even an endless one can be
  // completed.
  start().SetLoops(-1).Complete();
  EXPECT_EQ(story, "complete kill ");

  // It outlives deactivation, not destruction.
  tween = start();
  mover->SetActive(false);
  Frames(5);
  EXPECT_EQ(x(), 5);
  Destroy(mover->object);
  Frames(2);
  EXPECT_FALSE(tween.Running());
  EXPECT_FALSE(other.Running());
  // The story is still as start() left it: a tween that ends with its target tells neither
  // "complete" nor "kill".
  EXPECT_EQ(story, "");
}

TEST(Tween, RoutinesFindItEnded) {
  Mover* mover = MakeMover();
  story.clear();
  mover->StartRoutine(mover->CRMove());
  // 20 frames are 0.33 s, past the first move but not the second, which needs 0.5 s in all. The
  // next 14 frames reach 0.57 s.
  Frames(20, 1 / 60.0f);
  EXPECT_EQ(story, "arrived waited ");
  Frames(14, 1 / 60.0f);
  EXPECT_EQ(story, "arrived waited back ");
  EXPECT_EQ(mover->object->Position(), Vec3(0, 1));
}

TEST(Tween, Properties) {
  Mover* mover = MakeMover();
  Object* object = mover->object;
  object->SetLocalAngle(350);
  // The shortest way from 350 to 30 is 40 degrees onward, so half of it is 370: the angle isn't
  // wrapped while it turns.
  Tweens::Rotate(object, 30, 1).SetEase(eEase::Linear);
  Tweens::Scale(object, 3, 1).SetEase(eEase::Linear);
  Tweens::Fade(mover, 0, 1).SetEase(eEase::Linear);
  int64_t shown = 0;
  // The end is beyond 32 bits and finer than a float can hold, so arriving at it exactly needs
  // whole 64-bit numbers.
  Tweens::Value(mover, 0, 3'000'000'001, 1, [&](int64_t value) { shown = value; }).SetEase(eEase::Linear);
  // With game time stopped, just the jump goes on, as it runs on real time. After 0.75 s it has
  // gone 3 of 4 units and is at the top of its second hop, 2 high.
  Clock::SetTimeScale(0);
  Tweens::Jump(object, {4, 0}, 2, 2, 1).SetEase(eEase::Linear).SetRealTime();
  Frames(3, 0.25f);
  EXPECT_EQ(object->Position(), Vec3(3, 2));
  EXPECT_EQ(object->LocalAngle(), 350);
  Clock::SetTimeScale(1);
  Frames(1, 0.5f);
  EXPECT_EQ(object->Position(), Vec3(4, 0));
  EXPECT_EQ(object->LocalAngle(), 370);
  EXPECT_EQ(object->LocalScale(), Vec3(2, 2, 2));
  EXPECT_EQ(mover->alpha, 0.5f);
  Frames(1, 0.6f);
  EXPECT_EQ(shown, 3'000'000'001);

  Ref<SpriteRenderer> picture = object->Add<SpriteRenderer>();
  Tweens::Tint(picture, Color(0, 0, 0, 1), 1).SetEase(eEase::Linear);
  Tweens::Fade(picture, 0, 1).SetEase(eEase::Linear);  // made last, writes last
  Frames(1, 0.5f);
  // The tint holds alpha at 1 while it darkens the colour; the 0.5 is the fade's, written over it.
  EXPECT_EQ(picture->color, Color(0.5f, 0.5f, 0.5f, 0.5f));

  // A shake ends where it began.
  Tweens::Shake(object, 0.5f, {1, 1}, 20);
  // 0.2 s is inside the shake of 0.5 s; five more frames pass its end.
  Frames(2);
  EXPECT_NE(object->Position(), Vec3(4, 0));
  Frames(5);
  EXPECT_EQ(object->Position(), Vec3(4, 0));
}

TEST(Tween, PathKeepsItsPace) {
  Mover* mover = MakeMover();
  // The first section is three times as long as the second.
  Tweens::Path(mover->object, {{6, 0}, {8, 0}}, 8).SetEase(eEase::Linear);
  Engine::Frame(0);
  float last = 0;
  for (int i = 0; i < 40; i++) {
    Frames(1, 0.2f);
    // Eight units in 8 s are 0.2 a frame. If both sections got the same time, the steps would be
    // 0.3 and then 0.1, well outside the tolerance.
    EXPECT_NEAR(mover->object->Position().x - last, 0.2f, 0.02f);
    last = mover->object->Position().x;
  }
  EXPECT_EQ(mover->object->Position(), Vec3(8, 0));
}

TEST(Sequence, RunsInOrder) {
  Mover* mover = MakeMover();
  Object* object = mover->object;
  auto say = [=](const char* what) { return Do(mover, [=] { Tell(what); }); };
  // Append goes to the end, Join starts with the part appended last, and an inserted call has its
  // own time. So x goes right from 0 to 0.3 s and left until 0.6, inner speaks at 0.7, and the
  // last interval ends at 0.8.
  auto make = [&] {
    story.clear();
    object->SetPosition({0, 0});
    Sequence inner = Tweens::Sequence().AppendInterval(0.1f).AppendCall(say("inner"));
    return Tweens::Sequence()
        .Append(Tweens::MoveX(object, 1, 0.3f).SetEase(eEase::Linear).OnComplete(say("right")))
        .Join(Tweens::MoveY(object, 1, 0.1f).OnComplete(say("up")))
        .InsertCall(0.2f, say("at0.2"))
        .AppendCall(say("between"))
        .Append(Tweens::MoveX(object, 0, 0.3f).SetEase(eEase::Linear).OnComplete(say("left")))
        .Append(inner)
        .AppendInterval(0.1f)
        .OnComplete(say("end"));
  };
  const char* order = "up at0.2 right between left inner end ";

  Sequence sequence = make();
  EXPECT_FLOAT_EQ(sequence.Duration(), 0.8f);
  Frames(3);
  EXPECT_NEAR(object->Position().x, 1, 1e-5f);
  Frames(5);
  EXPECT_EQ(story, order);

  // One long frame passes the same things in the same order.
  make();
  Frames(1, 2);
  EXPECT_EQ(story, order);
  EXPECT_EQ(object->Position(), Vec3(0, 1));

  // Loops begin again from the first start value, and the way back meets the same places.
  make().SetLoops(2);
  Frames(1, 0.8f);
  // 0.15 s into the second run is half of the way right.
  Frames(1, 0.15f);
  EXPECT_NEAR(object->Position().x, 0.5f, 1e-4f);
  // Stopped halfway, or it would go on moving the same object as the next one.
  Tweens::KillAll();
  make().SetLoops(2, eLoopType::Yoyo);
  // 0.65 s back from the end at 0.8 is the place at 0.15, so x is 0.5 again.
  Frames(1, 0.8f + 0.65f);
  EXPECT_NEAR(object->Position().x, 0.5f, 1e-4f);
  Frames(1, 0.2f);
  EXPECT_EQ(object->Position(), Vec3(0, 0));

  // An adding loop goes on from where the last run ended.
  Tweens::Sequence().Append(Tweens::RotateBy(object, 90, 0.1f)).SetLoops(4, eLoopType::Incremental);
  Frames(5);
  EXPECT_EQ(object->LocalAngle(), 360);

  // It can grow while it runs.
  story.clear();
  sequence = Tweens::Sequence().AppendInterval(0.2f);
  Frames(1);
  // Added at 0.1 s, before the sequence ends at 0.2, this puts the call at 0.4: silent after three
  // frames, told in the fourth.
  sequence.AppendInterval(0.2f).AppendCall(say("late"));
  Frames(2);
  EXPECT_EQ(story, "");
  Frames(1);
  EXPECT_EQ(story, "late ");

  // Killing all that it moves kills it.
  sequence = make();
  Frames(2);
  Tweens::Kill(object);
  EXPECT_FALSE(sequence.Running());
  Frames(10);
  EXPECT_EQ(story, "up at0.2 ");
}

TEST(Sequence, KnowsHowLongItsPartsLast) {
  Object* object = MakeMover()->object;
  object->SetLocalAngle(350);
  // By speed: 20 degrees on the shortest way, then 30 units.
  const Sequence inner = Tweens::Sequence().Append(Tweens::Rotate(object, 10, 100).SetSpeedBased());
  const Sequence outer = Tweens::Sequence().Append(inner).Append(Tweens::Path(object, {{30, 0}}, 100).SetSpeedBased());
  EXPECT_NEAR(inner.Duration(), 0.2f, 1e-5f);
  EXPECT_NEAR(outer.Duration(), 0.5f, 1e-5f);
  // The outer one follows its part's growth, but the path keeps its place from 0.2 to 0.5 s. The
  // inner one now ends at 0.7, and so does the whole; had the path moved along, it would be 1.
  inner.AppendInterval(0.5f);
  EXPECT_NEAR(outer.Duration(), 0.7f, 1e-5f);
}

TEST(Sequence, TakesBackOnTheWayBackWhatWasSetAtOnce) {
  Object* object = MakeMover()->object;
  // A tween without length has no values in between, so passing its place at 0.1 s on the way back
  // must restore the scale of 1 it found.
  Tweens::Sequence().AppendInterval(0.1f).Append(Tweens::Scale(object, 2, 0)).AppendInterval(0.1f).SetLoops(2, eLoopType::Yoyo);
  Frames(2);
  EXPECT_EQ(object->LocalScale().x, 2);
  Frames(2);
  EXPECT_EQ(object->LocalScale().x, 1);
}

TEST(Tween, DelayedCallsRunOnRealTime) {
  story.clear();
  Clock::SetTimeScale(0);
  Tweens::DelayedCall(0.2f, [] { Tell("real"); });
  // The last argument puts the call on game time, so it has waited for nothing until the scale is
  // 1 again.
  Tweens::DelayedCall(0.2f, [] { Tell("game"); }, false);
  Tweens::DelayedCall(0.2f, [] { Tell("never"); }).Kill();
  Frames(4);
  EXPECT_EQ(story, "real ");
  Clock::SetTimeScale(1);
  Frames(3);
  EXPECT_EQ(story, "real game ");
}

TEST(Ease, Values) {
  struct Case {
    int number;
    float t, expected;
  };
  // Some can be checked by hand: number 5 is t squared, number 6 its mirror, 1 - 0.5 * 0.5 = 0.75.
  // Numbers 26 and 27 leave the range from 0 to 1 on purpose.
  const Case cases[] = {{0, 0.3f, 0.3f},      {1, 0.3f, 0.3f},     {5, 0.5f, 0.25f},      {6, 0.5f, 0.75f}, {7, 0.25f, 0.125f},
                        {8, 0.5f, 0.125f},    {16, 0.5f, 0.5f},    {17, 0, 1 / 1024.0f},  {20, 0.6f, 0.2f}, {24, 1, 1},
                        {26, 0.5f, -0.0877f}, {27, 0.5f, 1.0877f}, {30, 0.5f, 0.765625f}, {32, 0.3f, 0.3f}, {37, 0.3f, 0.3f}};
  for (const Case& test : cases)
    EXPECT_NEAR(EaseValue(test.t, eEase(test.number)), test.expected, 2e-3f) << NameOf(eEase(test.number));
}
