/*
 * Tries out widgets on small canvases: markup is written as a scene, then taps, drags, passing
 * time or new window sizes act on it, and the outcome is compared. Handlers add words to one
 * shared history string, which shows both what ran and in which order. Begin writes the scene,
 * starts the bed and empties the history, so it comes first in a test; only further assets, such
 * as clips, are put in place before it.
 */
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/DeviceInfo.h"
#include "engine/input/Input.h"
#include "engine/screen/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/screen/CanvasFollowDevice.h"
#include "framework/screen/UIScreenScale.h"
#include "framework/sound/SoundController.h"
#include "framework/spare/CenterGridLayoutGroup.h"
#include "framework/spare/HoldToTriggerButton.h"
#include "framework/spare/RadialLayoutGroup.h"
#include "framework/spare/StateController.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "framework/ui/StaysAt.h"
#include "framework/ui/SwipeHandler.h"
#include "menus/widgets/ButtonWatchAdsInfo.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"

static std::string history;

// Sits above the buttons in the markup, whose click='Buy' finds the method by the name registered
// below.
struct Shop : Component {
  FIELDS(Shop)
  void Buy() { history += "buy "; }
};
FIELDS_OF(Shop)
METHODS_OF(Shop, Buy)

struct Widgets : AssetFolder {
  // The files have to be there before Bed::Start loads the scene by its name. The history is
  // emptied last, as it is shared by the tests and may hold words from the one before.
  void Begin(const std::string& inCanvas, Int2 frame = {540, 960}) {
    Put("Scenes/Test.xml", "<Scene><Camera/><Canvas name='Canvas' with='CanvasScaler'>" + inCanvas + "</Canvas></Scene>");
    Put("Configs/GunConfig.json", "{}");  // vibration asks remote configuration, which has the chests of guns
    Bed::Start({.scene = "Test", .frame = frame});
    history.clear();
  }
};

TEST_F(Widgets, ButtonsPulseSoundAndAct) {
  Begin("<Shop at='fill'><Button name='buy' with='Image,BaseButton' size='300,100' click='Buy'/></Shop>");
  auto* sounds = Object::Create("Sounds")->Add<SoundController>();
  // A clip of its own, since the count below compares pointers and must not take a source with
  // another clip, or with none, for the button's.
  sounds->common_button.Clip = std::make_shared<AudioClip>();
  auto* button = Bed::Find("buy")->Get<BaseButton>();
  button->AddListener(Do(button, [] { history += "opened "; }), true);
  // One tap runs both handlers, the one from the markup before the one added in code. The
  // vibration is counted twice, the click sound once.
  Bed::Tap("buy");
  EXPECT_EQ(history, "buy opened ");
  EXPECT_EQ(DeviceInfo::VibrationCount(), 2);
  int played = 0;
  for (AudioSource* source : sounds->object->GetAllInChildren<AudioSource>()) played += source->clip == sounds->common_button.Clip;
  EXPECT_EQ(played, 1);  // what opens a menu has that menu's sound
}

TEST_F(Widgets, HeldButtonRepeatsUntilItIsGone) {
  Begin("<Shop at='fill'><Button name='buy' with='Image,HoldToTriggerButton' size='300,100' click='Buy'/></Shop>");
  Object* button = Bed::Find("buy");
  // The middle of the frame of 540 by 960, where the button lies. The finger stays down until the
  // release at the end of the test.
  Input::Press({270, 480});
  Bed::Run(0.5);
  EXPECT_EQ(history, "buy buy buy ");
  button->SetActive(false);
  button->SetActive(true);  // the popup was closed under the finger and opened again
  Bed::Run(0.5);
  EXPECT_EQ(history, "buy buy buy ");
  Input::Release();
}

// A player who taps on has not read the price yet; a result needs no more than a look.
TEST_F(Widgets, HastyTapsWaitLongerForAPriceThanForAResult) {
  // Each round takes a little over 0.3 seconds, so the number of taps measures the wait: nine are
  // nearly three seconds, four a little over one. A most of 0 gives the longer wait, so it does
  // not mean that there is none. The limit of 20 ends the loop if no tap is ever heard.
  for (auto [most, taps] : {std::pair("0", 9), std::pair("1.2", 4)}) {
    Begin(std::string("<Shop at='fill'><Button name='buy' with='Image,LateTaps' LateTaps.most='") + most +
          "' size='300,100' click='Buy'/></Shop>");
    int unheard = 0;
    for (; history.empty() && unheard < 20; unheard++) {
      Input::Press({270, 480});
      Bed::Frames();
      Input::Release();
      Bed::Run(0.3);
    }
    EXPECT_NEAR(unheard, taps, 1);
  }
}

TEST_F(Widgets, GroupsPlaceTheirChildren) {
  std::string seven = "<Object/><Object/><Object/><Object/><Object/><Object/><Object/>";
  Begin("<CenterGridLayoutGroup name='grid' size='400,400' constraint='FixedColumnCount' constraintCount='3' cellSize='100,100' "
        "childAlignment='MiddleCenter'>" +
        seven +
        "</CenterGridLayoutGroup>"
        "<RadialLayoutGroup name='ring' size='200,200' startAngle='90' distanceAngle='30'>"
        "<Object/><Object/><Object/></RadialLayoutGroup>");
  Object* grid = Bed::Find("grid");
  // Seven children in three columns leave one for the last row. It stands in the middle, below
  // child 4, and not at the left, below child 3.
  EXPECT_NEAR(grid->Child(6)->LocalPosition().x, grid->Child(4)->LocalPosition().x, 0.01f);
  EXPECT_NEAR(grid->Child(3)->LocalPosition().x, -100, 0.01f);
  EXPECT_NEAR(grid->Child(6)->LocalPosition().y, -100, 0.01f);
  Object* ring = Bed::Find("ring");
  // Three children 30 degrees apart are spread evenly around the start angle of 90: 60, 90 and
  // 120. Clockwise turns the order round, once a frame has passed for the layout.
  EXPECT_NEAR(AngleOf(ring->Child(0)->LocalPosition()), 60, 0.1f);
  EXPECT_NEAR(AngleOf(ring->Child(2)->LocalPosition()), 120, 0.1f);
  ring->Get<RadialLayoutGroup>()->isClockwise = true;
  Bed::Frames();
  EXPECT_NEAR(AngleOf(ring->Child(0)->LocalPosition()), 120, 0.1f);
}

TEST_F(Widgets, ClipEndIsToldOnceAndLate) {
  Put("Clips/Test.xml", "<Clips><Clip name='Blink' length='0.02'><Track scale='0:1 0.02:2'/></Clip></Clips>");
  Begin("<Object name='star' with='ClipPlayer' clips='Clips/Test'/>");
  auto* player = Bed::Find("star")->Get<ClipPlayer>();
  auto end = [&](const char* text) { return Action<>(Do(player, [=] { history += text; })); };
  HandleAnim::PlayAnim("Blink", player, false, end("first "));
  Bed::Run(0.1);
  HandleAnim::PlayAnim("Blink", player, true, end("second "));
  // The clip of 0.02 is long over, yet nothing has been told. By now 0.25 seconds have passed
  // since the first call, enough for its end to come, as the second call shows below; being
  // started anew has cancelled it.
  Bed::Run(0.15);
  EXPECT_EQ(history, "");
  EXPECT_TRUE(player->Enabled());
  Bed::Run(0.1);
  EXPECT_EQ(history, "second ");
  EXPECT_FALSE(player->Enabled());
  // A clip that does not exist and a blank name still tell their end, and at once, so that whoever
  // waits for it can go on.
  HandleAnim::PlayAnim("Missing", player, false, end("third "));
  HandleAnim::PlayAnim(" ", player, false, end("fourth"));
  EXPECT_EQ(history, "second third fourth");
}

TEST_F(Widgets, SwipesAreQuickAndFlat) {
  Begin("<SwipeHandler/>");
  SwipeHandler::OnSwipe.Add([](bool right) { history += right ? "right " : "left "; });
  // 250 to the left with a drift of only 40 counts as a swipe. The third drag is quick as well,
  // but goes 200 up for 120 across, so it is not flat enough.
  Bed::Drag({600, 900}, {350, 940}, 0.4);
  EXPECT_EQ(history, "left ");
  Bed::Drag({300, 900}, {700, 900}, 1.6);  // too slow
  Bed::Drag({300, 900}, {420, 1100}, 0.2);
  EXPECT_EQ(history, "left ");
  Bed::Drag({300, 900}, {900, 900}, 0.3);
  EXPECT_EQ(history, "left right ");
}

TEST_F(Widgets, LooksAreAppliedByName) {
  Begin("<StateController name='card'><field.states><State name='won'><valueList>"
        "<Value target='title' property='Label.color' value='#FF0000'/><Value target='title' property='active' value='false'/>"
        "</valueList></State></field.states><Label name='title'/></StateController>");
  Object* title = Bed::Find("card/title");
  // Index 0 is the state 'won'. Both of its values go to the child 'title': one to a field of its
  // Label, the other to the object itself.
  Bed::Find("card")->Get<StateController>()->ApplyState(0);
  EXPECT_EQ(title->Get<Label>()->color, Color(1, 0, 0));
  EXPECT_FALSE(title->ActiveSelf());
}

TEST_F(Widgets, CanvasFitsLongAndWideScreens) {
  Begin("<Object name='piece'/>");
  auto* scaler = Bed::Find("Canvas")->Get<CanvasScaler>();
  scaler->mode = eCanvasScale::ConstantPixelSize;
  auto* fit = scaler->object->Add<UIScreenScale>();
  // The factor is the longer side divided by 1920, but goes no higher than 1.21875: for 2340 that
  // is the exact quotient, while 2400 would give 1.25. The squarer 1536 by 2048 scales as well but
  // leaves the base at 1.
  struct {
    Int2 size;
    float factor, base;
  } cases[] = {{{1080, 1920}, 1, 1},
               {{2340, 1080}, 1.21875f, 1.21875f},
               {{1080, 2400}, 1.21875f, 1.21875f},
               {{1536, 2048}, 2048 / 1920.0f, 1}};
  for (auto& each : cases) {
    Device::SetFrameSize(each.size);
    fit->UpdateScale();
    EXPECT_NEAR(scaler->scaleFactor, each.factor, 1e-4f);
    EXPECT_NEAR(UIScreenScale::BaseScaleValue, each.base, 1e-4f);
  }
  Device::SetFrameSize({1000, 2000});
  auto* follow = scaler->object->Add<CanvasFollowDevice>();
  follow->IsInvert = true;
  // 2000 / 1000 is 2, halfway between 1.5 and 2.5, so match lies halfway between 1 and 0.
  follow->Resolutions = {{1.5f, 1}, {2.5f, 0}};
  follow->FixCamSizeFollowScreen();
  EXPECT_NEAR(scaler->match, 0.5f, 1e-4f);
}

TEST_F(Widgets, WhatStaysAtAThingFollowsItIntoAnotherWindow) {
  Begin(
      "<Image name='corner' at='topRight' pos='-60,-60' size='80,80'/><Image name='hand'/><Image name='beside' at='left' pos='40,0'/>");
  Object *corner = Bed::Find("corner"), *hand = Bed::Find("hand"), *beside = Bed::Find("beside");
  auto isAt = [](const Object* thing, Vec2 place) { return (Vec2(thing->Position()) - place).Length() < 1e-3f; };
  StaysAt::Set(hand, corner);
  StaysAt::Beside(beside, corner);
  // Taken in the corner's own coordinates and before the window changes, because that is the
  // distance which has to stay the same.
  Vec2 away = corner->ToLocal(beside->Position());
  for (Int2 size : {Int2(900, 1000), Int2(432, 960)}) {
    Device::SetFrameSize(size);
    Bed::Frames(2);
    EXPECT_TRUE(isAt(hand, corner->Position()));
    EXPECT_TRUE(isAt(beside, corner->ToWorld(away)));
  }
  corner->SetActive(false);
  StaysAt::Set(beside, corner);
  EXPECT_TRUE(isAt(beside, corner->Position())) << "also where it is switched off";
  StaysAt::Set(hand, {1, 2});  // of the level
  StaysAt::Free(beside);
  // Once it is free, its own anchored position holds and no longer the corner's place, while the
  // hand stays at its fixed point.
  Vec2 own = beside->AnchoredPosition();
  Device::SetFrameSize({900, 1000});
  Bed::Frames(2);
  EXPECT_TRUE(isAt(hand, {1, 2}));
  EXPECT_EQ(beside->AnchoredPosition(), own);
}

TEST_F(Widgets, PanelsGrowWithWideScreensAsFarAsTheyFit) {
  Begin("<Object name='room' size='1440,1920'><Shop with='Image,PanelGrowth' size='700,700'>"
        "<Button name='buy' with='Image' at='bottomLeft' size='80,80' click='Buy'/>"
        "<Image name='below' at='bottom' pos='0,-436' size='200,60' scale='0' active='false'/></Shop></Object>");
  Object* panel = Bed::Find("room/Shop");
  Bed::Frames();
  EXPECT_EQ(panel->ExtraScale(), PanelGrowth::MOST);
  Bed::Tap("buy");  // it is where it is seen
  EXPECT_EQ(history, "buy ");
  panel->Find("below")->SetActive(true);  // on its way in, with the next opening
  panel->SetActive(false);
  panel->SetActive(true);
  Bed::Frames();
  // The lower image now counts, although its scale is still 0. It reaches 350 + 436 = 786 below
  // the centre; half the room, less a margin of 24, leaves 936, so the panel grows by about 1.19.
  EXPECT_NEAR(panel->ExtraScale(), (960 - 24) / 786.0f, 1e-3f);
  panel->Parent()->SetSize({1080, 1920});
  Bed::Frames();
  EXPECT_EQ(panel->ExtraScale(), 1);

  // The x is the upper edge and the y the lower one, both counted from the bottom of a room 1920
  // high.
  auto edges = [panel] {  // of what is drawn, in the room
    float y = panel->AnchoredPosition().y;
    return Vec2(y + 350 * panel->ExtraScale() + 960, y - 786 * panel->ExtraScale() + 960);
  };
  // At rest the lower edge would be at 960 - 786 = 174, below the floor, so the panel has to move
  // up by at least 126. Its top then stands at 1436, well within 1920, and no shrinking is needed.
  panel->Get<PanelGrowth>()->SetFloor(300);
  Bed::Frames();
  EXPECT_EQ(panel->ExtraScale(), 1);  // there is room above
  EXPECT_GE(edges().y, 300);
  panel->Parent()->SetSize({1080, 1300});
  Bed::Frames();
  // The full height is 350 + 786 = 1136, but between the floor at 300 and the top at 1300 there
  // are only 1000, so moving is not enough.
  EXPECT_LT(panel->ExtraScale(), 1);
  // edges() assumes half a room to be 960; here it is 650, so the one is taken off and the other
  // added.
  EXPECT_GE(edges().y - 960 + 650, 300);
  EXPECT_LE(edges().x - 960 + 650, 1300);
  panel->Get<PanelGrowth>()->SetFloor(0);
  Bed::Frames();
  EXPECT_EQ(panel->AnchoredPosition().y, 0);
}
