// Handlers and callbacks that destroy, switch, move and stop anything at any moment. The memory checks of this build are
// what is tested; at the end nothing may be left behind.
#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "engine/tweens/Tween.h"

// A fixed seed, so that the same numbers are drawn in each run.
static Random chance(7);
// These references turn empty when their object is destroyed, and the test sweeps the empty ones
// out after each frame. Until then DoSomething may pick one.
static std::vector<Ref<Object>> objects;
static std::vector<Tween> tweens;
static Res<ClipSet> clips;
static int depth = 0;

static void DoSomething();

// Whatever happens to such an object leads back into DoSomething, also in the middle of being
// switched off or destroyed.
struct Troublemaker : Component {
  FIELDS(Troublemaker)
  void OnClip() { DoSomething(); }
  void OnTriggerEnter(Collider*) override { DoSomething(); }
  void OnDisable() override { DoSomething(); }
  void OnDestroy() override { DoSomething(); }
};
FIELDS_OF(Troublemaker)
METHODS_OF(Troublemaker, OnClip)

static void MakeObject(Object* parent) {
  Object* object = Object::Create("Thing", parent);
  object->SetPosition({chance.Range(0.0f, 5.0f), chance.Range(0.0f, 5.0f)});
  object->Add<Troublemaker>();
  object->Add<CircleCollider>()->isTrigger = true;
  object->Add<Animator>()->clips = clips;
  objects.push_back(object);
}

static Tween MakeTween(Object* object) {
  // The upper end of a whole-number range is left out, so this is 0 or 1. The path names one point
  // twice, which makes a piece without length.
  Tween tween = chance.Range(0, 2) ? Tweens::Move(object, {1, 2}, chance.Range(0.0f, 0.3f))
                                   : Tweens::Path(object, {{1, 2}, {3, 4}, {3, 4}}, 0.2f);
  return tween.SetLoops(chance.Range(-1, 4), eLoopType(chance.Range(0, 3)))
      .SetDelay(chance.Range(0.0f, 0.1f))
      .SetSpeedBased(chance.Range(0, 5) == 0)
      .OnStart(&DoSomething)
      .OnStep(&DoSomething)
      .OnComplete(&DoSomething)
      .OnKill(&DoSomething);
}

static void DoSomething() {
  // Callbacks call this again from within. The limit allows six levels at once, and the second
  // check keeps the picks below from an empty list.
  if (depth > 5 || objects.empty()) return;
  depth++;
  auto any = [] { return objects[size_t(chance.Range(0, int(objects.size())))]; };
  Ref<Object> object = any(), other = any();
  // A copy, because nested calls may add to the list and move its elements. It may be an empty
  // tween or one that has ended.
  Tween tween = tweens.empty() ? Tween() : tweens[size_t(chance.Range(0, int(tweens.size())))];
  // Drawn once, so one kind of trouble happens per call, and nothing below touches the object
  // after it was destroyed. An empty reference gives -1, which matches nothing.
  int what = object ? chance.Range(0, 14) : -1;
  if (what == 0) MakeObject(chance.Range(0, 3) ? nullptr : object.Get());
  if (what == 1 && chance.Range(0, 4) == 0) Destroy(object);
  if (what == 2 && chance.Range(0, 4) == 0) DestroyNow(object);
  if (what == 3) object->SetActive(!object->ActiveSelf());
  // An object set beneath its own child would close a ring in the tree.
  if (what == 4 && other && !other->IsChildOf(object)) object->SetParent(other);
  if (what == 5 || what == 6) tweens.push_back(MakeTween(object));
  if (what == 7) tween.Kill();
  if (what == 8) tween.Complete();
  if (what == 9) Tweens::Kill(object);
  if (what == 10) Tweens::Complete(object);
  if (what == 11)
    tweens.push_back(
        Tweens::Sequence().Append(tween).AppendCall(&DoSomething).Join(MakeTween(object)).SetLoops(2, eLoopType::Yoyo));
  if (what >= 12 && object->ActiveInTree())
    object->Get<Animator>()->Play(what == 12 ? "Once" : "Loop", true, 1).OnComplete(&DoSomething);
  depth--;
}

TEST(Chaos, LeavesNothingBehind) {
  clips = ClipSet::Parse(R"(<Clips>
    <Clip name="Once" length="0.1"><Track x="0:0 0.1:1"/><Event at="0.05" call="OnClip"/></Clip>
    <Clip name="Loop" length="0.07" wrap="Loop"><Track active="0:true 0.05:false"/><Event at="0" call="OnClip"/></Clip>
    <State name="Once" next="Loop"/>
  </Clips>)",
                         "Chaos");
  for (int frame = 0; frame < 3000; frame++) {
    while (objects.size() < 30) MakeObject(nullptr);
    for (int i = 0; i < 3; i++) DoSomething();
    // Frames may also have almost no length, or be longer than a whole round of either clip.
    Engine::Frame(chance.Range(0.0f, 0.1f));
    std::erase_if(objects, [](const Ref<Object>& object) { return !object; });
    std::erase_if(tweens, [](const Tween& tween) { return !tween.Running(); });
    // Closing everything runs the handlers too, and they may make new objects meanwhile.
    if (objects.size() > 60) Scene::CloseAll();
    if (tweens.size() > 200) Tweens::KillAll();
  }
  // Above the limit DoSomething returns at once, so the handlers that run while cleaning up make
  // nothing new.
  depth = 100;  // no more trouble
  Scene::CloseAll();
  Tweens::KillAll();
  // One more frame for whatever is put off until then. After it no collider may be found in a huge
  // circle, and no tween may be counted.
  Engine::Frame(0.1f);
  EXPECT_TRUE(Physics::OverlapCircle({0, 0}, 1e6f).empty());
  EXPECT_EQ(Tweens::Count(), 0u);
}
