/*
 * Checks the order in which components wake, start, update and end, and what becomes of their
 * links, listeners, routines and permits on the way. Components write what happens to them into
 * strings or counters, and the tests drive time by hand with Engine::Frame. Some of these records
 * are static because they must outlive the object that wrote them, so they have to be reset
 * wherever an earlier run could show through. Many cases destroy or move objects at awkward
 * moments, such as inside a handler or while a routine waits.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/routines/Semaphore.h"
#include "engine/scene/Scene.h"
#include "support/Errors.h"

static std::string story;

struct Teller : Component {
  FIELDS(Teller)
  std::string mark;
  Ref<Object> link;
  void Say(const char* what) { story += mark + what + " "; }
  void Awake() override { Say("Awake"); }
  void OnEnable() override { Say("Enable"); }
  void Start() override { Say("Start"); }
  void Update() override { Say("Update"); }
  void OnDisable() override { Say("Disable"); }
  void OnDestroy() override { Say("Destroy"); }
};
FIELDS_OF(Teller, mark, link)

TEST(LifeCycle, CloneWakesAsAWholeAndKeepsItsOwnLinks) {
  Object* original = Object::CreateTemplate("Thing");
  Object* part = Object::Create("Part", original);
  auto* top = original->Add<Teller>();
  auto* below = part->Add<Teller>();
  top->mark = "a";
  below->mark = "b";
  top->link = part;
  below->link = original;
  story.clear();

  Object* copy = Instantiate(original);
  EXPECT_EQ(copy->name, "Thing(Clone)");
  // The whole tree is awake before its first part is enabled, so OnEnable may rely on what other
  // parts set up in Awake.
  EXPECT_EQ(story, "aAwake bAwake aEnable bEnable ");
  // Links within the original are turned to the matching objects of the copy, both downwards and
  // upwards.
  EXPECT_EQ(copy->Get<Teller>()->link.Get(), copy->Child(0));
  EXPECT_EQ(copy->Child(0)->Get<Teller>()->link.Get(), copy);

  story.clear();
  Engine::Frame(0.1f);
  // Start waits for the first frame and comes before any Update in it.
  EXPECT_EQ(story, "aStart bStart aUpdate bUpdate ");

  story.clear();
  Ref<Teller> kept = copy->Get<Teller>();
  Destroy(copy);
  EXPECT_TRUE(kept);
  Engine::Frame(0.1f);
  // Destroy takes effect at the end of the frame, so the object gets one more Update. Until then
  // kept still holds.
  EXPECT_EQ(story, "aUpdate bUpdate aDisable bDisable aDestroy bDestroy ");
  EXPECT_FALSE(kept);
  // A link to something gone throws when it is used, instead of reaching freed memory.
  EXPECT_THROW(kept->Say(""), MissingReference);
}

struct Hearer : Component {
  FIELDS(Hearer)
  static inline Event<int> OnNews;
  int whileEnabled = 0, always = 0;
  // Added in Awake, this listener stays while the component is disabled. The one from Listen goes
  // whenever it is switched off.
  void Awake() override { OnNews.Add(this, &Hearer::CountAll); }
  void OnEnable() override { Listen(OnNews, &Hearer::Count); }
  void Count(int news) { whileEnabled += news; }
  void CountAll() { always++; }
};
FIELDS_OF(Hearer)

TEST(LifeCycle, ListensWhileItIsEnabled) {
  auto* hearer = Object::Create("Hearer")->Add<Hearer>();
  Hearer::OnNews(1);
  for (int i = 0; i < 20; i++) {  // each time anew, and once
    hearer->SetActive(false);
    hearer->SetActive(true);
  }
  Hearer::OnNews(10);
  hearer->SetEnabled(false);
  // Called by hand on a disabled component, this must not subscribe it, or the 100 would be
  // counted.
  hearer->OnEnable();
  Hearer::OnNews(100);
  // 1 + 10: twenty rounds of switching leave a single listener, and the 100 comes while it is
  // disabled. The other counter hears all three.
  EXPECT_EQ(hearer->whileEnabled, 11);
  EXPECT_EQ(hearer->always, 3);

  hearer->SetEnabled(true);
  {
    Event<> passing;  // gone before its listener
    hearer->Listen(passing, &Hearer::CountAll);
    passing();
  }
  // Switching off drops the listeners, one of which belongs to an event that no longer exists.
  hearer->SetActive(false);
  EXPECT_EQ(hearer->always, 4);
  DestroyNow(hearer->object);
  // Destroying the component removes its lasting listener too. The event is static and would
  // otherwise keep calling a dead object.
  EXPECT_TRUE(Hearer::OnNews.Empty());
}

// GivesAway: when it is switched off, it moves a part of its object elsewhere, as to a pool.
struct GivesAway : Component {
  FIELDS(GivesAway)
  Ref<Object> part, elsewhere;
  int steps = 0;
  void OnDisable() override {
    if (part) part->SetParent(elsewhere);
  }
  Routine CRCount() {
    while (true) {
      steps++;
      co_await NextFrame();
    }
  }
};
FIELDS_OF(GivesAway)

TEST(LifeCycle, StopsTheRoutinesOfWhatAHandlerMovesAway) {
  auto* whole = Object::Create("Whole")->Add<GivesAway>();
  auto* part = Object::Create("Part", whole->object)->Add<GivesAway>();
  whole->part = part->object;
  whole->elsewhere = Object::Create("Pool");
  // The pool is inactive, so the part stays switched off after its move.
  whole->elsewhere->SetActive(false);
  // A routine runs up to its first wait as soon as it starts, so steps is already 1 here.
  RoutineHandle counting = part->StartRoutine(part->CRCount());
  // The handler takes the part out of the tree while that tree is being switched off. Its routine
  // must stop all the same, although the part is no longer below whole.
  whole->SetActive(false);
  EXPECT_FALSE(counting.Running());
  Engine::Frame(0.1f);
  EXPECT_EQ(part->steps, 1);
}

struct Worker : Component {
  FIELDS(Worker)
  std::string steps;
  bool open = false;

  Routine CRInner() {
    steps += "i";
    co_await NextFrame();
    steps += "j";
  }
  // Ends without waiting, so awaiting it must not cost a frame: j and 3 appear in the same one.
  Routine CRNothing() { co_return; }
  Routine CRWork() {
    steps += "1";
    co_await NextFrame();
    steps += "2";
    co_await CRInner();
    co_await CRNothing();
    steps += "3";
    co_await Seconds(0.25);
    steps += "4";
    co_await Until([this] { return open; });
    steps += "5";
    // The condition already holds, so the error follows in the same frame as the 5.
    co_await Until([this] { return open; });
    throw std::runtime_error("on purpose");
  }
  Task<int> Answer() {
    co_await Seconds(0.15);
    co_return 42;
  }
  Routine CRAsk() {
    int answer = co_await Answer();
    steps += std::to_string(answer);
  }
};
FIELDS_OF(Worker)

TEST(Routine, WaitsInOrderAndEndsWithItsObject) {
  ExpectError("on purpose");
  ExpectError("a routine can't start: \"Worker\" is not active");
  Object* object = Object::Create("Worker");
  auto* worker = object->Add<Worker>();
  RoutineHandle routine = worker->StartRoutine(worker->CRWork());
  EXPECT_EQ(worker->steps, "1");
  Engine::Frame(0.1f);
  EXPECT_EQ(worker->steps, "12i");
  Engine::Frame(0.1f);
  EXPECT_EQ(worker->steps, "12ij3");
  // With steps of 0.1 the wait of 0.25 ends in the third frame. The fourth shows that the closed
  // condition holds the routine back.
  for (int i = 0; i < 4; i++) Engine::Frame(0.1f);
  EXPECT_EQ(worker->steps, "12ij34");
  worker->open = true;
  Log::Clear();
  Engine::Frame(0.1f);
  EXPECT_EQ(worker->steps, "12ij345");
  EXPECT_FALSE(routine.Running());
  EXPECT_EQ(Log::Lines().back().text, "error in a routine: on purpose");

  worker->steps.clear();
  worker->StartRoutine(worker->CRAsk());
  for (int i = 0; i < 3; i++) Engine::Frame(0.1f);
  EXPECT_EQ(worker->steps, "42");

  routine = worker->StartRoutine(worker->CRWork());
  object->SetActive(false);
  EXPECT_FALSE(routine.Running());
  Engine::Frame(0.1f);
  // The 42 is left from before, and the new run adds its 1 at the start. Switched off, it doesn't
  // get to the 2.
  EXPECT_EQ(worker->steps, "421");
  worker->StartRoutine(worker->CRAsk());  // logs: not active
  EXPECT_EQ(worker->steps, "421");
  DestroyNow(object);
}

// What popups do: wait for a routine of something that lives on.
struct Caller : Component {
  FIELDS(Caller)
  Ref<Worker> worker;
  static inline int resumed = 0;
  // Read after the wait, so going on in a destroyed caller would touch freed memory.
  std::string own = "a member that goes with it";

  Routine CRCall() {
    co_await worker->CRInner();
    resumed += int(own.size());
  }
  Task<> Call() {
    co_await worker->CRInner();
    resumed += int(own.size());
  }
};
FIELDS_OF(Caller, worker)

TEST(Routine, NeverGoesOnInADestroyedObject) {
  Object* lasting = Object::Create("Worker");
  auto* worker = lasting->Add<Worker>();
  Caller::resumed = 0;
  // The destroyed round has to come first: resumed is not reset between rounds, and the second one
  // raises it.
  for (bool destroyed : {true, false}) {
    Object* popup = Object::Create("Popup");
    auto* caller = popup->Add<Caller>();
    caller->worker = worker;
    caller->Call();
    // The worker runs this routine and lives on, but the code belongs to the caller and must end
    // with it.
    RoutineHandle elsewhere = worker->StartRoutine(caller->CRCall());
    if (destroyed) DestroyNow(popup);
    for (int i = 0; i < 3; i++) Engine::Frame(0.1f);
    EXPECT_EQ(Caller::resumed > 0, !destroyed);
    EXPECT_FALSE(elsewhere.Running());
    if (!destroyed) DestroyNow(popup);
  }
  DestroyNow(lasting);
}

struct Stopper {
  RoutineHandle* routine;
  // Runs while the routine's own frame is being torn down, and so stops a routine that is already
  // stopping.
  ~Stopper() { routine->Stop(); }
};
static Routine CRGuarded(RoutineHandle* own) {
  Stopper stopper{own};
  co_await Seconds(100);
}

static Routine CRCount(int* ended, double seconds) {
  co_await Seconds(seconds);
  ++*ended;
}

TEST(Routine, BearsOddWaitsAndStops) {
  Object* object = Object::Create("Worker");
  auto* worker = object->Add<Worker>();
  // The body runs to its wait before the handle is assigned. That works because the pointer is not
  // followed until the Stopper goes.
  RoutineHandle guarded = worker->StartRoutine(CRGuarded(&guarded));
  guarded.Stop();
  EXPECT_FALSE(guarded.Running());

  int ended = 0;
  // NaN compares false with any number and could upset waits that are sorted by time. Neither it
  // nor a negative wait may block the others; five frames of 0.1 cover the longest, 0.3.
  for (double seconds : {0.3, std::nan(""), 0.1, -1.0, 0.2}) worker->StartRoutine(CRCount(&ended, seconds));
  for (int i = 0; i < 5; i++) Engine::Frame(0.1f);
  EXPECT_EQ(ended, 5);
  DestroyNow(object);
}

struct Visitor : Component {
  FIELDS(Visitor)
  static inline std::string entered;

  Task<> Visit(Semaphore* museum) {
    // The permit lives in the task's frame and goes back when that frame is destroyed, whether the
    // task ends or is stopped.
    const Semaphore::Permit permit = co_await museum->Wait();
    entered += object->name;
    co_await Seconds(1);
  }
};
FIELDS_OF(Visitor)

TEST(Semaphore, PermitsOfTasksThatAreStoppedGoToTheNext) {
  auto museum = std::make_unique<Semaphore>(1);
  std::vector<Object*> visitors;
  for (const char* name : {"a", "b", "c"}) {
    visitors.push_back(Object::Create(name));
    visitors.back()->Add<Visitor>()->Visit(museum.get());
  }
  Engine::Frame(0.1f);
  EXPECT_EQ(Visitor::entered, "a");
  // The order matters: b must leave the queue first, or it would be next when a gives up the
  // permit.
  DestroyNow(visitors[1]);  // leaves the queue
  DestroyNow(visitors[0]);  // leaves the museum
  for (int i = 0; i < 15; i++) Engine::Frame(0.1f);
  EXPECT_EQ(Visitor::entered, "ac");
  museum.reset();  // while a permit is out
  DestroyNow(visitors[2]);
  for (int i = 0; i < 15; i++) Engine::Frame(0.1f);
}

TEST(LifeCycle, WhatLeavesADestroyedObjectStaysVisible) {
  Object *popup = Object::Create("Popup"), *home = Object::Create("Home");
  Object *row = Object::Create("Row", popup), *destroyed = Object::Create("Destroyed", popup);
  Object* part = Object::Create("Part", row);
  Ref<Object> gone = destroyed;
  Destroy(popup);
  Destroy(destroyed);
  for (Object* each : {row, destroyed}) each->SetParent(home);
  // Moved away before the frame ends, the row escapes its parent's end, and so does the part below
  // it. An object that was itself destroyed does not.
  EXPECT_FALSE(row->Ending() || part->Ending());
  EXPECT_TRUE(destroyed->Ending());
  Engine::Frame(0.1f);
  EXPECT_FALSE(gone);
  EXPECT_EQ(home->ChildCount(), 1);
  DestroyNow(home);
}

struct Adder : Teller {
  FIELDS(Adder)
  void Awake() override {
    Say("Begin");
    // An Adder is a Teller, so it finds itself here and adds nothing.
    object->GetOrAdd<Teller>();
    object->Add<Teller>()->mark = "new";
    Say("End");
  }
};
FIELDS_OF(Adder)

struct SceneOpener : Component {
  FIELDS(SceneOpener)
  void OnDestroy() override {
    Scene::CloseAll();
    Scene::Open("Next");
  }
};
FIELDS_OF(SceneOpener)

TEST(LifeCycle, HandlersMayAddAndChangeScenes) {
  story.clear();
  Object* object = Object::Create("Adder");
  object->Add<Adder>();
  // The new Teller wakes and is enabled within Add, before its mark is set, so the story has no
  // "new". The Adder's own Enable comes once its Awake is through.
  EXPECT_EQ(story, "Begin Awake Enable End Enable ");

  Object::Create("Opener")->Add<SceneOpener>();
  // Two openers make the second one close scenes after the first has already opened Next, all
  // within the outer CloseAll.
  Object::Create("Opener")->Add<SceneOpener>();
  Scene::CloseAll();
  EXPECT_EQ(Scene::Current()->name, "Next");
  EXPECT_TRUE(Scene::Current()->Roots().empty());
  Engine::Frame(0.1f);
}

// The back of a card that has turned about its y axis is seen mirrored.
TEST(Object, ATurnedCardStaysAsItIsInAnotherParent) {
  Object *hand = Object::Create("Hand"), *table = Object::Create("Table"), *card = Object::Create("Card", hand);
  // Seen flat, a half turn about y looks like a mirrored x axis. Moving the card must keep the
  // turn and not trade it for a scale of -1.
  card->SetLocalAngles({0, 180, 30});
  card->SetParent(table);
  EXPECT_EQ(card->LocalAngles().y, 180);
  EXPECT_NEAR(card->LocalAngle(), 30, 0.01f);
  EXPECT_NEAR(card->LocalScale().x, 1, 0.001f);
  EXPECT_NEAR(card->LocalScale().y, 1, 0.001f);
  DestroyNow(hand);
  DestroyNow(table);
}
