/*
 * Plays fingers, wheel and keys into the engine and checks what the interface makes of them. Input
 * is only queued by the calls to Input; Engine::Frame hands it to the widgets, so nearly every
 * step is followed by a frame. Screen builds a camera and a canvas for each test, Drag and Pixel
 * turn places on the canvas into touches, and clicks counts what buttons report. Time matters too:
 * a touch soon after another and near it may be ignored, so tests call LookAround where they need
 * a fresh start.
 */
#include <gtest/gtest.h>

#include "engine/core/Engine.h"
#include "engine/input/Input.h"
#include "engine/layouts/Layouts.h"
#include "engine/lists/ListView.h"
#include "engine/lists/PageView.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

namespace {
constexpr float FRAME = 1 / 60.0f;

// From then on touches count anywhere, whatever was clicked before.
void LookAround() {
  // 31 frames of 1/60 second are a little more than half a second.
  for (int i = 0; i < 31; i++) Engine::Frame(FRAME);
}

// Closes all scenes at the end of its scope, so a test may build several in a row, one for each
// window size.
struct Screen {
  Camera* camera;
  Canvas* canvas;
  Screen() {
    camera = Object::Create("Camera")->Add<Camera>();
    // Half the height that is seen, in world units. 19.2 units for 1920 canvas units make 100
    // canvas units one world unit, which the expected positions below rely on.
    camera->orthographicSize = 9.6f;
    canvas = Object::Create("Canvas")->Add<Canvas>();
    LookAround();
  }
  ~Screen() { Scene::CloseAll(); }
  template <class T>
  T* Add(Object* parent, const char* name, Vec2 position, Vec2 size) {
    Object* made = Object::CreateRect(name, parent);
    made->SetSize(size);
    made->SetAnchoredPosition(position);
    T* added = made->Add<T>();
    // Only images get this switched on. The check is made at compile time because other types need
    // not have such a field.
    if constexpr (std::is_same_v<T, Image>) added->catchesTouches = true;
    return added;
  }
};

// Places are units of the canvas from its middle; a frame is 540 x 960 pixels without a window.
Vec2 Pixel(float x, float y) { return {270 + x / 2, 480 + y / 2}; }

// Takes frames + 2 frames in all: one for the press, one for each step and one for the release.
// With the same place twice it is a plain click.
void Drag(Vec2 from, Vec2 to, int frames, float frame = FRAME) {
  Input::Press(from);
  Engine::Frame(frame);
  for (int i = 1; i <= frames; i++) {
    Input::MoveTo(Lerp(from, to, float(i) / float(frames)));
    Engine::Frame(frame);
  }
  Input::Release();
  Engine::Frame(frame);
}
}  // namespace

TEST(Canvas, FollowsItsCameraWheneverRead) {
  Screen screen;
  EXPECT_EQ(screen.canvas->object->Size(), Vec2(1080, 1920));
  Image* corner = screen.Add<Image>(screen.canvas->object, "Corner", {0, 0}, {100, 100});
  corner->object->SetAnchors({1, 1}, {1, 1});
  // The anchor is the upper right corner, 540 and 960 units from the middle, which is 5.4 and 9.6
  // in the world.
  EXPECT_NEAR(corner->object->Position().x, 5.4f, 1e-3f);
  EXPECT_NEAR(corner->object->Position().y, 9.6f, 1e-3f);
  screen.camera->object->SetPosition({1, 2});
  // No frame has run since the camera moved, so the place is worked out when it is read.
  EXPECT_NEAR(corner->object->Position().x, 6.4f, 1e-3f);
  screen.camera->orthographicSize = 4.8f;
  Engine::Frame(FRAME);
  // Half the height is 4.8 and half the width 2.7. With the camera at x 1 the corner is at 3.7.
  EXPECT_NEAR(corner->object->Position().x, 3.7f, 1e-3f);
}

// Shared by the tests, so those that compare it with a number of their own set it back first.
static int clicks = 0;
static void CountClick() { clicks++; }

TEST(Pointer, ClicksReachTheTopWidgetThatCatchesThem) {
  Screen screen;
  auto* below = screen.Add<Image>(screen.canvas->object, "Below", {0, 0}, {200, 200})->object->Add<Button>();
  below->onClick.Add(&CountClick);
  Input::Press(Pixel(90, 90));
  Input::Release();  // within one frame
  Engine::Frame(FRAME);
  EXPECT_EQ(clicks, 1);
  EXPECT_TRUE(Input::PointerOverInterface());

  Image* cover = screen.Add<Image>(screen.canvas->object, "Cover", {0, 0}, {100, 100});
  Drag(Pixel(0, 0), Pixel(0, 0), 1);
  // The cover lies on top and catches the touch, though it has no button and does nothing with it.
  EXPECT_EQ(clicks, 1);
  cover->catchesTouches = false;
  Drag(Pixel(0, 0), Pixel(0, 0), 1);
  EXPECT_EQ(clicks, 2);
  // The button reaches 100 units from the middle. The finger is let go at 300, so this is no
  // click.
  Drag(Pixel(0, 0), Pixel(300, 0), 3);  // leaves the button
  EXPECT_EQ(clicks, 2);
  auto* group = screen.canvas->object->Add<CanvasGroup>();
  group->interactable = false;
  Drag(Pixel(0, 0), Pixel(0, 0), 1);
  EXPECT_EQ(clicks, 2);
  group->interactable = true;
  // The object is still there until the frame ends, but a press in that same frame must not reach
  // it any more.
  Destroy(below->object);
  Input::Press(Pixel(90, 90));
  Input::Release();
  Engine::Frame(FRAME);
  EXPECT_EQ(clicks, 2);  // touches skip what is about to go
}

TEST(Canvas, LiftedWidgetsAreAboveAllOthers) {
  Screen screen;
  clicks = 0;
  auto* button = screen.Add<Image>(screen.canvas->object, "Button", {0, 0}, {200, 200})->object->Add<Button>();
  button->onClick.Add(&CountClick);
  Image* cover = screen.Add<Image>(screen.canvas->object, "Cover", {0, 0}, {1080, 1920});
  auto* lift = button->object->Add<Canvas>();
  // A canvas inside another one changes nothing by itself. Only overrideSorting lifts the button
  // above the cover that comes after it.
  EXPECT_EQ(Pointer::Hit(Pixel(0, 0)), cover->object);
  lift->overrideSorting = true;
  lift->sortingOrder = 10;
  EXPECT_EQ(Pointer::Hit(Pixel(0, 0)), button->object);
  EXPECT_EQ(Pointer::Hit(Pixel(200, 0)), cover->object);
  lift->SetEnabled(false);
  EXPECT_EQ(Pointer::Hit(Pixel(0, 0)), cover->object);
  // Groups and masks: what lets touches through, and what is cut off.
  auto* group = cover->object->Add<CanvasGroup>();
  // The cover now lets touches through, and at x 200 there is no button below it, as that ends at
  // 100.
  group->blocksTouches = false;
  EXPECT_EQ(Pointer::Hit(Pixel(200, 0)), nullptr);
  group->blocksTouches = true;
  Image* inner = screen.Add<Image>(cover->object, "Inner", {0, 400}, {400, 100});
  EXPECT_EQ(Pointer::Hit(Pixel(190, 400)), inner->object);
  // A widget scaled to nothing can't be hit, though its rectangle keeps its size.
  inner->object->SetLocalScale(0);
  EXPECT_EQ(Pointer::Hit(Pixel(190, 400)), cover->object);
  inner->object->SetLocalScale(1);
  // Leaves 140 units on either side of the middle. At x 190 the inner image is cut off and can't
  // be hit, while the mask's own object still can.
  cover->object->Add<RectMask>()->padding = {400, 0, 400, 0};
  EXPECT_EQ(Pointer::Hit(Pixel(190, 400)), cover->object);
}

struct Closer : Component {
  FIELDS(Closer)
  Ref<Object> popup;
  void Close() { popup->SetActive(false); }
};
FIELDS_OF(Closer, popup)

TEST(Pointer, FingersAreSoftAndMayBeQuick) {
  Screen screen;
  clicks = 0;
  auto* button = screen.Add<Image>(screen.canvas->object, "Button", {0, 0}, {200, 200})->object->Add<Button>();
  button->onClick.Add(&CountClick);
  for (int tap = 0; tap < 2; tap++) {  // two taps while a frame was late
    Input::Press(Pixel(0, 0));
    Input::Release();
  }
  // Both taps are waiting when this long frame begins. They must neither melt into one nor get
  // lost by the end of the next frame.
  Engine::Frame(0.2f);
  Engine::Frame(FRAME);
  EXPECT_EQ(clicks, 2);
  // The edge is at 100, so the finger ends 20 units outside and has moved 25. That is still a
  // click, unlike the way to 300 in the test of the top widget.
  Drag(Pixel(95, 0), Pixel(120, 0), 4);  // rolls off the edge while it gives way
  EXPECT_EQ(clicks, 3);
  EXPECT_EQ(button->object->LocalScale(), Vec3(1, 1, 1));

  // What a tap closes is still under the finger until the frame ends: nothing shoots at what lies below.
  auto* closer = button->object->Add<Closer>();
  // The button closes itself, so its own click takes away what the finger is on.
  closer->popup = button->object;
  button->onClick.Add(closer, &Closer::Close);
  Input::Press(Pixel(0, 0));
  Engine::Frame(FRAME);
  Input::Release();
  Engine::Frame(FRAME);
  EXPECT_FALSE(button->ActiveInTree());
  // Game code that asks in this frame still learns that the touch belonged to the interface,
  // although the button is gone.
  EXPECT_TRUE(Input::PointerUp() && Input::PointerOverInterface());
  Engine::Frame(FRAME);
  EXPECT_FALSE(Input::PointerOverInterface());
}

// In a wide window the interface grows with the height, and so does the way that tells a drag from a click, or one click from the next.
struct LetsGo : Component, IPointerDown {
  FIELDS(LetsGo)
  void OnPointerDown(PointerEvent&) override { Pointer::LetGo(object); }
};
FIELDS_OF(LetsGo)

TEST(Pointer, WhatLetsGoOfAFingerDoesNotStayPressed) {
  Screen screen;
  Object* box = screen.Add<Image>(screen.canvas->object, "Box", {0, 0}, {200, 200})->object;
  box->Add<LetsGo>();  // It reacts before the button hears of the press.
  auto* button = box->Add<Button>();
  Input::Press(Pixel(0, 0));
  Engine::Frame(FRAME);
  // The press is let go during the button's own press event, so the button must not be left
  // waiting for a release.
  EXPECT_FALSE(button->Pressed());
  Input::Release();
  Engine::Frame(FRAME);
}

TEST(Pointer, DistancesGrowWithTheInterfaceInAnyWindow) {
  for (Int2 size : {Int2(540, 960), Int2(540, 1200), Int2(960, 540), Int2(1260, 540)}) {
    Device::SetFrameSize(size);
    Screen screen;
    // Pixels for one canvas unit; the tighter side decides. A frame of 540 x 960 gives 0.5, one of
    // 960 x 540 gives 540 / 1920 = 0.28.
    float unit = std::min(float(size.x) / 1080, float(size.y) / 1920);
    Vec2 middle = Vec2(float(size.x), float(size.y)) / 2;
    Image* list = screen.Add<Image>(screen.canvas->object, "List", {0, 0}, {2000, 2000});
    list->object->Add<ScrollView>()->content = Object::CreateRect("Content", list->object);
    screen.Add<Image>(list->object->Child(0), "Row", {0, 0}, {2000, 2000})->object->Add<Button>()->onClick.Add(&CountClick);
    // In canvas units: 20 is still a click on the row, 40 already drags the list and must not
    // click.
    for (float way : {20.0f, 40.0f}) {
      clicks = 0;
      Drag(middle, middle + Vec2(0, way * unit), 3);
      EXPECT_EQ(clicks, way < 30) << size.x << "x" << size.y << ": " << way;
    }
    Image* other = screen.Add<Image>(screen.canvas->object, "Other", {0, 0}, {2000, 2000});
    other->object->Add<Button>();
    // Lets the drags above grow old, so that the next touch is judged alone.
    LookAround();
    Drag(middle, middle, 1);
    other->SetActive(false);
    // The touched widget has just gone. Near the touch, at 50 units, a second one is ignored; at
    // 70 it counts. Both are scaled by unit, so the limit grows with the interface.
    EXPECT_FALSE(Pointer::Counts(middle + Vec2(50 * unit, 0))) << size.x << "x" << size.y;
    EXPECT_TRUE(Pointer::Counts(middle + Vec2(70 * unit, 0))) << size.x << "x" << size.y;
  }
  // An empty size gives up the forced one, which would otherwise stay for later tests.
  Device::SetFrameSize({});
}

// A player whose finger trembles touches twice: the second touch belongs to the first one.
TEST(Pointer, ASecondTouchDoesNotHitWhatHasJustAppeared) {
  Screen screen;
  clicks = 0;
  auto* opens = screen.Add<Image>(screen.canvas->object, "Opens", {0, 0}, {200, 200})->object->Add<Button>();
  Image* opened = screen.Add<Image>(screen.canvas->object, "Opened", {0, 0}, {1000, 1000});
  opened->object->Add<Button>()->onClick.Add(&CountClick);
  opened->SetActive(false);
  auto* closer = opens->object->Add<Closer>();
  closer->popup = opens->object;
  opens->onClick.Add(closer, &Closer::Close);
  // Tells whether the game would have seen the press; that has to be asked before the next frame
  // runs.
  auto touch = [](Vec2 at) {
    Input::Press(at);
    Engine::Frame(FRAME);
    bool isHeard = Input::PointerDown();
    Input::Release();
    Engine::Frame(FRAME);
    return isHeard;
  };
  EXPECT_TRUE(touch(Pixel(0, 0)));
  // 57 units from the first touch, while the next one at (100, 0) is far enough away to count.
  EXPECT_FALSE(touch(Pixel(40, 40))) << "whatever plays below would take it";
  EXPECT_TRUE(touch(Pixel(100, 0)));
  opened->SetActive(true);
  // This is 102 units from the latest touch but only 20 from the first. So it isn't enough to
  // compare with the latest one.
  EXPECT_FALSE(touch(Pixel(0, 20)));
  EXPECT_EQ(clicks, 0);
  touch(Pixel(0, 100));
  touch(Pixel(0, 100));
  EXPECT_EQ(clicks, 2) << "elsewhere, and twice on one thing, they count at once";
  LookAround();
  touch(Pixel(0, 0));
  EXPECT_EQ(clicks, 3);
}

// What one tap switches on stays on; only designers click that fast.
TEST(Pointer, ASecondTouchDoesNotSwitchBack) {
  Screen screen;
  auto* box = screen.Add<Image>(screen.canvas->object, "Box", {0, 0}, {600, 200})->object->Add<Toggle>();
  auto touch = [](float x, int finger = 0) {
    Input::Press(Pixel(x, 0), finger);
    Engine::Frame(FRAME);
    Input::Release(finger);
    Engine::Frame(FRAME);
  };
  touch(0);
  // 250 units away and still ignored: on one toggle it is the widget that counts, not the
  // distance.
  touch(250);
  EXPECT_TRUE(box->isOn);
  LookAround();
  Input::Press(Pixel(0, 0));
  // Both fingers go down before a frame runs. If each counted, the box would be switched off and
  // on again and end as it began.
  Input::Press(Pixel(100, 0), 1);
  Engine::Frame(FRAME);
  Input::Release();
  Input::Release(1);
  Engine::Frame(FRAME);
  EXPECT_FALSE(box->isOn) << "two fingers are one touch, too";
  LookAround();
  // From here on quick touches count. Off, on and off again ends at off; if only the first one
  // counted, the box would be left on.
  Pointer::CountAll(screen.canvas);
  touch(0);
  touch(0);
  EXPECT_FALSE(box->isOn);
}

// As on a slow disk. Who has touched something in vain for long touches it again; both must not count.
TEST(Pointer, AHeldTouchCountsAfterwardsUnlessItIsOld) {
  Screen screen;
  clicks = 0;
  screen.Add<Image>(screen.canvas->object, "Button", {0, 0}, {200, 200})->object->Add<Button>()->onClick.Add(&CountClick);
  auto frames = [](int count) {
    for (int i = 0; i < count; i++) Engine::Frame(FRAME);
  };
  // Touches are kept back as long as this lives, so the test ends the hold by destroying it.
  auto hold = std::make_unique<Input::Hold>();
  // When the hold ends the first touch is 120 frames old, two seconds, and the second 30. Only the
  // younger one becomes a click.
  for (int wait : {90, 30}) {
    Input::Press(Pixel(0, 0));
    Input::Release();
    frames(wait);
  }
  EXPECT_EQ(clicks, 0);
  hold.reset();
  frames(3);
  EXPECT_EQ(clicks, 1);
  EXPECT_TRUE(Input::Touches().empty());
}

// Rows of 50 and 100 units take turns, so every two of them are 150 high and the expected
// positions can be worked out by hand.
struct Numbers : Component, IListSource {
  FIELDS(Numbers)
  Ref<ListRow> row;
  int count = 1000;
  int RowCount(ListView*) override { return count; }
  float RowSize(ListView*, int index) override { return index % 2 ? 100 : 50; }
  ListRow* MakeRow(ListView* list, int) override { return list->Take<ListRow>(row); }
};
FIELDS_OF(Numbers, row)

TEST(ListView, HasOnlyTheRowsThatAreSeen) {
  Screen screen;
  Image* view = screen.Add<Image>(screen.canvas->object, "View", {0, 0}, {400, 600});
  auto* scroll = view->object->Add<ScrollView>();
  scroll->content = Object::CreateRect("Content", view->object);
  auto* list = view->object->Add<ListView>();
  Object* row = Object::CreateTemplate("Row");
  row->MakeRect();
  auto* numbers = Object::Create("Numbers")->Add<Numbers>();
  numbers->row = row->Add<ListRow>();
  list->SetSource(numbers);
  // 1000 rows are 75000 high. The view shows 600 of that, and the first eight rows fill it
  // exactly, so the last one seen is 7.
  EXPECT_FLOAT_EQ(list->ScrollSize(), 500 * 150 - 600);
  EXPECT_EQ(list->LastVisible(), 7);
  list->JumpTo({.row = 501, .rowPart = 0.5f, .viewPart = 0.5f});
  // Above row 501 are 250 pairs and one row of 50. Its middle is 50 further down, and half the
  // view, 300, is taken off to bring it to the centre: 37300.
  EXPECT_FLOAT_EQ(list->ScrollPosition(), 250 * 150 + 50 + 50 - 300);
  EXPECT_TRUE(list->RowAt(501));
  EXPECT_FALSE(list->RowAt(0));
  // Rows between the start and the goal are not kept, however far the jump went.
  EXPECT_LE(scroll->content->ChildCount(), 18);
  numbers->count = 400;
  list->ReloadInPlace();
  // 400 rows can be scrolled by 29400 only, so the old place at 37300 is moved to the new end.
  EXPECT_FLOAT_EQ(list->ScrollPosition(), list->ScrollSize());
  list->Reload();

  // Rows lie in their order, whatever way they came; a finger stops a jump, and whoever waits for it hears.
  static int ended;
  ended = 0;
  list->JumpTo({.row = 300}, 0.5f, eEase::Linear, [] { ended++; });
  for (int i = 0; i < 10; i++) Engine::Frame(FRAME);
  // Starts while the first jump is a third of its way. That one ends here and still calls its
  // function, so both are counted.
  list->JumpTo({.row = 10}, 0.1f, eEase::Linear, [] { ended++; });
  for (int i = 0; i < 10; i++) Engine::Frame(FRAME);
  EXPECT_EQ(ended, 2);
  EXPECT_FLOAT_EQ(list->ScrollPosition(), 750);
  int before = -1;
  for (Object* child : scroll->content->Children()) {
    // Rows that are not in use may remain among the children, switched off, with an index that
    // means nothing for the order.
    if (!child->ActiveSelf()) continue;
    EXPECT_GT(child->Get<ListRow>()->index, before);
    before = child->Get<ListRow>()->index;
  }
  list->JumpTo({.row = 300}, 5, eEase::Linear, [] { ended++; });
  Drag(Pixel(0, 0), Pixel(0, 50), 3);
  EXPECT_EQ(ended, 3);
  // The jump was on its way to 22500. The finger stops it near its start, and its function is
  // called all the same.
  EXPECT_LT(list->ScrollPosition(), 3000);
  list->Reload();

  // A flick carries on, slows down and stops; beyond the end the content comes back.
  Drag(Pixel(0, -200), Pixel(0, 200), 6);
  // Read at once after the release, because the list keeps moving with each frame.
  float released = list->ScrollPosition();
  clicks = 0;
  list->RowAt(list->FirstVisible() + 2)->object->Add<Image>()->catchesTouches = true;
  auto* button = list->RowAt(list->FirstVisible() + 2)->object->Add<Button>();
  button->onClick.Add(&CountClick);
  // The list is still gliding, so the row's place is taken from where it is now, turned into
  // pixels of the frame.
  Vec2 place = screen.camera->WorldToScreen(button->object->ToWorld(button->object->LocalRect().Center()));
  for (int tap = 0; tap < 2; tap++) {  // the first one only stops the list
    EXPECT_EQ(clicks, 0);
    Drag(place, place, 1);
  }
  EXPECT_EQ(clicks, 1);
  list->Reload();
  Drag(Pixel(0, -200), Pixel(0, 200), 6);
  EXPECT_NEAR(released, 450, 30);  // all of the finger's way, and the first step of the flick
  for (int i = 0; i < 300; i++) Engine::Frame(FRAME);
  EXPECT_GT(list->ScrollPosition(), released + 100);
  EXPECT_EQ(scroll->Velocity(), Vec2());
  list->Reload();
  Drag(Pixel(0, 0), Pixel(0, -600), 6);
  // The start of the list gives way under the finger but then pulls back, and two seconds later it
  // is at 0 again.
  EXPECT_LT(list->ScrollPosition(), -100);
  for (int i = 0; i < 120; i++) Engine::Frame(FRAME);
  EXPECT_NEAR(list->ScrollPosition(), 0, 0.5f);

  // Few rows grow, within their bound, also with the view.
  numbers->count = 6;
  // Six rows are 450 high and may grow by a quarter, to 562.5, which doesn't fill the view of 600.
  // In a view of 500 they grow just enough to fill it.
  list->stretch = 0.25f;
  list->Reload();
  EXPECT_FLOAT_EQ(list->PositionOf(5) + list->SizeOf(5), 450 * 1.25f);
  view->object->SetHeight(500);
  Engine::Frame(FRAME);
  EXPECT_FLOAT_EQ(list->PositionOf(5) + list->SizeOf(5), 500);
}

// Lists are filled anew whenever a server answers, also under a finger.
TEST(ListView, ATapCountsOnlyForTheRowThatWasPressed) {
  Screen screen;
  Image* view = screen.Add<Image>(screen.canvas->object, "View", {0, 0}, {400, 600});
  view->object->Add<ScrollView>()->content = Object::CreateRect("Content", view->object);
  auto* list = view->object->Add<ListView>();
  Object* row = Object::CreateTemplate("Row");
  row->MakeRect();
  row->Add<Image>()->catchesTouches = true;
  row->Add<Button>();
  auto* numbers = Object::Create("Numbers")->Add<Numbers>();
  numbers->row = row->Add<ListRow>();
  numbers->count = 3;
  list->SetSource(numbers);
  for (int i = 0; i < 3; i++) list->RowAt(i)->Get<Button>()->onClick.Add(&CountClick);
  // Runs the given change between press and release. The finger is 100 units below the top of the
  // view, inside row 1, which lies from 50 to 150.
  auto tap = [&](auto meanwhile) {
    clicks = 0;
    Input::Press(Pixel(0, 200));
    Engine::Frame(FRAME);
    meanwhile();
    Engine::Frame(FRAME);
    Input::Release();
    Engine::Frame(FRAME);
    return clicks;
  };
  ListRow* second = list->RowAt(1);
  EXPECT_EQ(tap([] {}), 1);
  // A reload may have put other content under the finger, so the release must not act on it, even
  // though the same row object comes back.
  EXPECT_EQ(tap([&] { list->ReloadInPlace(); }), 0);
  EXPECT_EQ(list->RowAt(1), second) << "rows come back in their order";
  EXPECT_EQ(tap([&] {
    numbers->count = 4;
    list->MeasureAgain();
  }),
            1)
      << "a new one below it changes nothing";
  EXPECT_TRUE(list->RowAt(3));
}

TEST(PageView, TakesSidewaysDragsOfTheListInside) {
  Screen screen;
  Image* view = screen.Add<Image>(screen.canvas->object, "Pager", {0, 0}, {1000, 1000});
  auto* pager = view->object->Add<ScrollView>();
  pager->horizontal = true;
  pager->vertical = false;
  pager->content = Object::CreateRect("Content", view->object);
  pager->content->SetAnchors({0, 0}, {0, 1});
  pager->content->SetPivot({0, 0.5f});
  // Switched off while PageView is added, so that its pages are set before it wakes up.
  view->object->SetActive(false);
  auto* pages = view->object->Add<PageView>();
  pages->maxPage = 3;
  pages->startPage = 1;
  view->object->SetActive(true);
  Image* page = screen.Add<Image>(pager->content, "Page", {0, 0}, {10, 10});
  pages->SetPage(page->object, 1);
  auto* inner = page->object->Add<ScrollView>();
  inner->content = Object::CreateRect("Inner", page->object);
  inner->content->SetSize({1000, 3000});
  EXPECT_NEAR(page->object->Position().x, -5, 0.01f);  // its left edge, as its pivot is there

  auto settle = [] {
    for (int i = 0; i < 60; i++) Engine::Frame(FRAME);
  };
  // The way is mostly sideways, so the inner list, which scrolls up and down, hands it to the
  // pages. 150 of 1000 units turn the page only because they are quick.
  Drag(Pixel(200, 0), Pixel(50, 20), 4);  // a quick swipe
  settle();
  EXPECT_EQ(pages->CurrentPage(), 2);
  // Each page is as wide as the view, so page 2 stands at -2000.
  EXPECT_NEAR(pager->ContentPosition().x, -2000, 1);
  pages->ScrollTo(1, false);
  Drag(Pixel(200, 0), Pixel(50, 20), 30);  // too slow, and not far enough
  settle();
  EXPECT_EQ(pages->CurrentPage(), 1);
  // Caught on its way, it goes on when it is let go.
  pages->ScrollTo(0);
  for (int i = 0; i < 12; i++) Engine::Frame(FRAME);
  Input::Press(Pixel(0, 0));
  Engine::Frame(FRAME);
  // The press stops the glide, and the position has to stay the same for as long as the finger
  // rests.
  float caught = pager->ContentPosition().x;
  Engine::Frame(FRAME);
  EXPECT_EQ(pager->ContentPosition().x, caught);
  EXPECT_FALSE(pages->Gliding());
  Input::Release();
  settle();
  EXPECT_EQ(pager->ContentPosition().x, 0);
  pages->ScrollTo(1, false);
  float before = inner->ContentPosition().y;
  // Mostly upwards this time: the inner list keeps the drag and the pages stay where they are.
  Drag(Pixel(0, 0), Pixel(20, 200), 6);
  EXPECT_GT(inner->ContentPosition().y, before + 100);
  EXPECT_NEAR(pager->ContentPosition().x, -1000, 1);
  // If the list inside disappears while it passes a drag on, the pages are let go.
  Input::Press(Pixel(200, 0));
  Engine::Frame(FRAME);
  Input::MoveTo(Pixel(100, 0));
  Engine::Frame(FRAME);
  EXPECT_TRUE(pager->Dragging());
  inner->SetEnabled(false);
  // Asked without a frame between, so switching the list off must end the drag that it passes on
  // at once.
  EXPECT_FALSE(pager->Dragging());
  Input::Release();
  settle();
  Input::Scroll({0, 3});  // a wheel does not turn pages
  settle();
  EXPECT_NEAR(pager->ContentPosition().x, -1000, 1);

  // Another width ends a glide. Whoever has waited for its end hears of that.
  static int arrived;
  arrived = -1;
  pages->onSettled.Add([](int page, bool) { arrived = page; });
  // The glide has just begun when the width changes. It is cut short at page 2, now at 2 * 800,
  // and the listener is told of that page.
  pages->ScrollTo(2);
  Engine::Frame(FRAME);
  view->object->SetWidth(800);
  Engine::Frame(FRAME);
  EXPECT_EQ(arrived, 2);
  EXPECT_NEAR(pager->ContentPosition().x, -1600, 1);
  // One that came while the pages were switched off, as behind a level, counts as they come back.
  view->object->SetActive(false);
  Engine::Frame(FRAME);
  view->object->SetWidth(600);
  Engine::Frame(FRAME);
  view->object->SetActive(true);
  Engine::Frame(FRAME);
  EXPECT_NEAR(pager->ContentPosition().x, -1200, 1);
}

TEST(Dropdown, OpensAtOneTapAndTakesTheNext) {
  Screen screen;
  auto* dropdown = Instantiate(Layouts::Load("UI/Parts/Dropdown"), screen.canvas->object)->Get<Dropdown>();
  dropdown->SetOptions({"a", "b", "c"});
  for (int choice : {1, 2}) {
    int before = dropdown->value;
    Drag(Pixel(60, -30), Pixel(60, -30), 1);
    // The tap that opens the list must not also choose the entry that appears under the finger.
    EXPECT_EQ(dropdown->value, before);
    ASSERT_TRUE(dropdown->list->ActiveSelf());
    // Without the pause the next tap could be taken for a trembling second touch and be ignored.
    LookAround();
    // The entry's world position is turned into canvas units, as Pixel expects them.
    Vec2 entry = screen.canvas->object->ToLocal(dropdown->list->FindDeep("Option " + std::to_string(choice))->Position());
    Drag(Pixel(entry.x, entry.y), Pixel(entry.x, entry.y), 1);
    EXPECT_EQ(dropdown->value, choice);
    EXPECT_FALSE(dropdown->list->ActiveSelf());
    LookAround();
  }
}

// Returns the character to put in; 0 refuses it.
static char32_t NoDigits(const std::string&, int, char32_t character) {
  return character >= '0' && character <= '9' ? 0 : character;
}

TEST(InputField, TakesTypedTextWithinItsLimits) {
  Screen screen;
  Image* back = screen.Add<Image>(screen.canvas->object, "Field", {0, 0}, {400, 100});
  auto* field = back->object->Add<InputField>();
  field->label = screen.Add<Label>(back->object, "Label", {0, 0}, {360, 80});
  field->label->wrap = false;
  field->validate = &NoDigits;
  // Counted in UTF-16 units. The digit is refused, a, b and é take 3 and the emoji takes 2, so the
  // x finds no room.
  field->characterLimit = 5;
  Drag(Pixel(0, 0), Pixel(0, 0), 1);
  ASSERT_TRUE(field->Focused());
  Input::TypeText("a1bé\U0001f600x");
  Engine::Frame(FRAME);
  EXPECT_EQ(field->Text(), "abé\U0001f600");
  Input::PressKey(eKey::Backspace);
  Engine::Frame(FRAME);
  Input::ReleaseKey(eKey::Backspace);
  // Backspace has removed the whole emoji. The caret now goes in front of é, which is where the z
  // is put.
  Input::PressKey(eKey::Left);
  Engine::Frame(FRAME);
  Input::TypeText("z");
  Engine::Frame(FRAME);
  EXPECT_EQ(field->Text(), "abzé");

  // A refused character doesn't erase what is selected.
  Input::PressKey(eKey::LeftShift);
  // With shift held, Home selects everything before the caret, "abz". A typed letter would replace
  // it.
  Input::PressKey(eKey::Home);
  Engine::Frame(FRAME);
  Input::ReleaseKey(eKey::LeftShift);
  Input::TypeText("7");
  Engine::Frame(FRAME);
  EXPECT_EQ(field->Text(), "abzé");
  Input::PressKey(eKey::Escape);
  Engine::Frame(FRAME);
  EXPECT_FALSE(field->Focused());
  EXPECT_FALSE(Input::KeyDown(eKey::Escape));  // it was the field's: no menu goes back

  // The caret of a long text stays in sight, and the start comes back afterwards.
  field->characterLimit = 0;
  // With no check and a limit of 0, which means none, the long text goes in whole.
  field->validate = nullptr;
  field->SetText("a text that is much longer than its field has room for");
  float start = field->label->object->Position().x;
  field->Focus();
  Engine::Frame(FRAME);
  Vec2 caret = field->label->object->ToWorld(field->label->Arranged().CaretAt(field->Text().size()));
  // The label is 360 units wide around the middle, so its right edge is at 1.8 in the world. The
  // text is moved to the left until the caret fits.
  EXPECT_LE(caret.x, 1.81f);
  EXPECT_LT(field->label->object->Position().x, start - 1);
  // A click outside the field takes the focus away, and with it the shift of the label.
  Drag(Pixel(0, 500), Pixel(0, 500), 1);
  EXPECT_FALSE(field->Focused());
  EXPECT_FLOAT_EQ(field->label->object->Position().x, start);
}
