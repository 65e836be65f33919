// Menus as a player and the code that shows them see them: the stack, the facade with its background, the dialogs.
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/IOverlay.h"
#include "online/accounts/ServerWait.h"
#include "services/analytics/TrackingManager.h"
#include "support/AssetFolder.h"
#include "support/Bed.h"

// The log that the tests compare: "+" for Init, "-" for Pop and "!" for HandleSafeChoice, each
// followed by the UIIdentifier. A test without the fixture has to clear it itself.
static std::string history;

struct TestMenu : BaseUIMenu {
  FIELDS(TestMenu)
  void Init(const MenuParams& initParams) override {
    history += "+" + UIIdentifier;
    // Closing itself or opening another menu happens here inside Init, while the call that opens
    // this menu is still at work.
    if (initParams.Get<std::string>(0) == "nothing to show") BaseMenu::Hide(UIIdentifier);
    if (initParams.Get<std::string>(0) == "greets") BaseMenu::Show("Popup/B");
    // Only a list that was given is logged, even an empty one: {"x", 5} adds "(2x)",
    // MenuParams::Empty() adds "(0)" and no list adds nothing.
    if (initParams) history += "(" + std::to_string(initParams.Count()) + initParams.Get<std::string>(0) + ")";
  }
  void Pop() override {
    history += "-" + UIIdentifier;
    BaseUIMenu::Pop();
  }
  // Leaves a mark and nothing else, so the menu stays open and a test can see which one Escape has
  // reached.
  void HandleSafeChoice() override { history += "!" + UIIdentifier; }
};
FIELDS_OF(TestMenu)

struct TestNote : TestMenu, IOverlay {
  FIELDS(TestNote)
};
FIELDS_OF(TestNote)

struct TapHistory : Component, IPointerClick {
  FIELDS(TapHistory)
  int* taps = nullptr;
  void OnPointerClick(PointerEvent&) override { ++*taps; }
};
FIELDS_OF(TapHistory)

struct Menus : AssetFolder {
  // The layouts and the scene have to be in place before Bed::Start opens the scene by its name.
  // The layout UI/Popup/A.xml is what the tests open as "Popup/A".
  Menus() {
    // The waits in the tests follow from these lengths: a popup takes 0.3 s to come in and 0.2 s
    // to go out.
    Put("Clips/TestController.xml", R"xml(<Clips><State name="Idle"/>
        <Clip name="Popup_Show" length="0.3"><Track alpha="0:0 0.3:1"/></Clip>
        <Clip name="Popup_Hide" length="0.2"><Track alpha="0:1 0.2:0"/></Clip></Clips>)xml");
    Put("UI/BGPopup.xml", "<BGPopup with='Image,CanvasGroup' imgBg='.' bg='.' at='fill' color='#000000A4'/>");
    Put("UI/Home.xml", "<TestMenu TrackMenu='true' at='fill'/>");
    for (const char* name : {"A", "B", "C"})
      Put("UI/Popup/" + std::string(name) + ".xml", "<TestMenu with='Image,CanvasGroup,Animator' UILayer='Popup' "
                                                    "clips='Clips/TestController' realTime='true' size='600,600'/>");
    Put("UI/Note.xml", "<TestNote UILayer='AlwaysOnTop' size='600,100'/>");
    Put("Scenes/Test.xml", "<Scene><Camera/><CanvasManager name='Canvas' with='Canvas' BGPopupTemplate='UI/BGPopup'/></Scene>");
    Bed::Start({.scene = "Test"});
    history.clear();
  }
  std::string TakeHistory() { return std::exchange(history, ""); }
  // The letters of the popups that can be seen, from the lowest to the highest. "-" is the dim background.
  static std::string Popups() {
    std::string letters;
    // The object of "Popup/B" is named "B", so its first letter is enough. Popup A below the
    // background and B above it give "A-B"; inactive ones are left out.
    for (Object* each : Bed::Find("UI/Popup")->Children())
      if (each->ActiveSelf()) letters += each == BGPopup::I->object ? '-' : each->name[0];
    return letters;
  }
};

TEST_F(Menus, StackOpensClosesAndReusesMenus) {
  BaseUIMenu* first = CanvasManager::Push("Popup/A", {"x", 5});
  CanvasManager::Push("Popup/B", MenuParams::Empty());
  // Home closes the open popups, the highest first, before its own Init runs.
  CanvasManager::Push("Home");
  EXPECT_EQ(TakeHistory(), "+Popup/A(2x)+Popup/B(0)-Popup/B-Popup/A+Home");
  EXPECT_EQ(CanvasManager::Push("Popup/A"), first);
  EXPECT_NE(CanvasManager::Push("Popup/A"), first);  // another one, as the first is open
  // Of two open menus with one identifier the older closes: first goes inactive, and GetMenu finds
  // the second, which is also the current one.
  EXPECT_TRUE(CanvasManager::Pop("Popup/A"));
  EXPECT_FALSE(first->ActiveInTree());
  EXPECT_EQ(CanvasManager::GetMenu("Popup/A"), CanvasManager::GetCurrentMenu());

  CanvasManager::Push("Note");
  TakeHistory();
  Bed::Key("Escape");  // not for what only floats there
  Bed::Key("Escape");  // too soon
  Bed::Run(0.2);
  CanvasManager::ShowSystemLoadingPopup(true);
  Bed::Key("Escape");
  EXPECT_TRUE(Bed::Find("SystemLoadingPopup/WaitText"));
  CanvasManager::ShowSystemLoadingPopup(false);
  CanvasManager::PopTop(eUILayer::Popup);
  // Of four presses two leave a mark. The first passes the note and reaches Popup/A, the second is
  // too early, the third is stopped by the loading sign, and this one reaches Home because PopTop
  // has closed Popup/A.
  Bed::Key("Escape");
  EXPECT_EQ(TakeHistory(), "!Popup/A-Popup/A!Home");

  // The home menu counts while it is on top of its own layer, whatever lies above.
  BaseUIMenu* home = CanvasManager::GetMenu("Home");
  home->ResetActiveTime();
  Bed::Run(2);
  EXPECT_NEAR(home->MenuActiveTime, 2, 0.05f);
  home->CanDestroy = true;
  Object::Create("Tracking")->Add<TrackingManager>();
  CanvasManager::Pop("Home");
  EXPECT_EQ(TrackingManager::I->WaitingEvents().back().GetParams().Get("name").ToText(), "Home");
  CanvasManager::DestroyAllUICanDestroy();
  EXPECT_EQ(CanvasManager::GetMenu("Home"), nullptr);
  EXPECT_NE(CanvasManager::GetMenu("Popup/A"), nullptr);
  EXPECT_THROW(CanvasManager::Push("Popup/Missing"), std::runtime_error);
}

TEST_F(Menus, ChangedLayoutsShowAtOnce) {
  CanvasManager::Push("Popup/A", {"x"});
  CanvasManager::Pop("Popup/A");
  BaseMenu::Show("Popup/B", {"y"});
  CanvasManager::Push("Popup/A");
  TakeHistory();
  // Each Put rebuilds the open menu within the call, with the parameters of its last opening: "y"
  // for Popup/B, none for Popup/A. No "-" is logged, so the old ones don't go through Pop.
  for (const char* name : {"A", "B"}) Put("UI/Popup/" + std::string(name) + ".xml", "<TestMenu UILayer='Popup' size='300,300'/>");
  EXPECT_EQ(TakeHistory(), "+Popup/A+Popup/B(1y)");
  EXPECT_EQ(Popups(), "-BA");
  EXPECT_EQ(CanvasManager::GetMenu("Popup/B")->object->Size(), Vec2(300, 300));
  EXPECT_EQ(CanvasManager::GetCurrentMenu(), CanvasManager::GetMenu("Popup/A"));
  EXPECT_TRUE(CanvasManager::Pop("Popup/A"));
  EXPECT_EQ(CanvasManager::Push("Popup/A")->object->Size(), Vec2(300, 300));
}

TEST_F(Menus, BackgroundFollowsThePopupOnTop) {
  CanvasGroup* dim = BGPopup::I->bg;
  BaseMenu::Show("Popup/A");
  // Unlike Push, Show doesn't open a second one while the first is open.
  EXPECT_EQ(BaseMenu::Show("Popup/A"), nullptr);
  // Half of the 0.3 s clip: the popup's alpha is near 0.5, and the background is still coming in,
  // too.
  Bed::Run(0.15);
  EXPECT_GT(dim->alpha, 0);
  EXPECT_LT(dim->alpha, 1);
  EXPECT_LT(BaseMenu::GetMenu("Popup/A")->Get<CanvasGroup>()->alpha, 0.7f);
  BaseMenu::Show("Popup/B");
  Bed::Run(0.6);
  EXPECT_EQ(dim->alpha, 1);
  EXPECT_EQ(Popups(), "A-B");

  BaseMenu::Hide("Popup/B");
  Bed::Run(0.1);
  EXPECT_EQ(Popups(), "A-B");  // still on its way out
  Bed::Run(0.4);
  EXPECT_EQ(Popups(), "-A");
  EXPECT_TRUE(BGPopup::isShow);

  // It fades after the last one, and between two that follow each other there is no flash.
  BaseMenu::Hide("Popup/A");
  // The popup needs 0.2 s to go out; the other 0.15 s are enough for the background to have begun
  // its fade.
  Bed::Run(0.35);
  EXPECT_LT(dim->alpha, 0.9f);
  BaseMenu::Show("Popup/B");
  Bed::Run(0.6);
  EXPECT_EQ(dim->alpha, 1);
  EXPECT_EQ(Popups(), "-B");
  float brightest = 1;
  // Keeps the lowest alpha of the background over the frames, as a lower one means a brighter
  // screen. The lambda refers to locals of the test, so it is taken away again before they end.
  Bed::afterFrame = [&] { brightest = std::min(brightest, dim->alpha); };
  // The next popup opens as soon as this one has gone, before the background begins to fade, so
  // its alpha has to stay 1 throughout.
  BaseMenu::Hide("Popup/B", {.onComplete = [] { BaseMenu::Show("Popup/A"); }});
  Bed::Run(1);
  Bed::afterFrame = {};
  EXPECT_EQ(brightest, 1);
  BaseMenu::Show("Popup/B", {}, {.isDisableCurPopup = true});
  BaseMenu::Show("Popup/A", {}, {.isDisableCurPopup = true});

  // While this is set, the background outlasts the last popup. It is static, so it is cleared by
  // hand further down.
  BGPopup::isHoldBG = true;
  BaseMenu::Hide("Popup/A");
  Bed::Run(0.3);
  EXPECT_TRUE(BGPopup::isShow);
  BaseMenu::Show("Popup/A");
  Bed::Run(0.6);
  EXPECT_EQ(dim->alpha, 1);  // the next one in a row has it, too
  BaseMenu::Hide("Popup/A");
  Bed::Run(0.3);
  BGPopup::isHoldBG = false;
  BaseMenu::Show("Popup/B", {}, {.isForceDisableBg = true});
  Bed::Run(0.6);
  EXPECT_EQ(Popups(), "-B");
  EXPECT_EQ(dim->alpha, 1);
  BaseMenu::Show("Home");
  EXPECT_FALSE(BGPopup::isShow);
  Bed::Run(0.4);
  EXPECT_EQ(Popups(), "");
}

// The background moves on before it has come in at its last place.
TEST_F(Menus, NothingCoversPopupsThatOpenQuickly) {
  BaseMenu::Show("Popup/A");
  Bed::Run(0.6);
  BaseMenu::Show("Popup/B");
  Bed::Run(0.1);
  BaseMenu::Show("Popup/C");
  Bed::Run(0.6);
  EXPECT_EQ(Popups(), "AB-C");
}

TEST_F(Menus, NoDarknessStaysWhenALevelIsLeftWhileItFades) {
  BaseMenu::Show("Popup/A");
  Bed::Run(0.6);
  BaseMenu::Hide("Popup/A");
  Bed::Run(0.35);
  EXPECT_EQ(Popups(), "-");
  // Stops the fade halfway. The background must still disappear, so its end can't hang on the
  // tween alone.
  Tweens::KillAll();
  Bed::Run(0.4);
  EXPECT_EQ(Popups(), "");
}

TEST_F(Menus, APopupThatAMenuOpensAtOnceHasItsBackground) {
  BaseMenu::Show("Popup/A");
  // Home's Init shows Popup/B while the outer Show is still at work. Popup/A closes, and whatever
  // the outer call does to the background must not take it from Popup/B.
  BaseMenu::Show("Home", {"greets"});
  Bed::Run(0.6);
  EXPECT_EQ(Popups(), "-B");
  EXPECT_EQ(BGPopup::I->bg->alpha, 1);
}

// The coroutine owns wait, which is passed by value, but name is only a pointer and has to outlive
// it, as literals do. True means closed by Hide, false means swept away with the layer.
static Task<> Tell(Task<bool> wait, const char* name) {
  bool isAnswered = co_await wait;
  history += std::string(" ") + name + (isAnswered ? " answered" : " swept away");
}

TEST_F(Menus, WhoWaitsForOneHearsHowItHasClosed) {
  // The second wait for an open popup queues up: Popup/A opens again only after the first has been
  // answered.
  Task<> first = Tell(BaseMenu::ShowAndWait("Popup/A"), "first"), second = Tell(BaseMenu::ShowAndWait("Popup/A"), "second");
  // Hides itself in Init, yet whoever waits for it has to get an answer.
  Task<> empty = Tell(BaseMenu::ShowAndWait("Popup/B", {"nothing to show"}), "empty");
  Bed::Run(0.5);
  EXPECT_TRUE(TakeHistory().ends_with(" empty answered"));
  BaseMenu::Hide("Popup/A");
  Bed::Run(0.5);
  EXPECT_EQ(TakeHistory(), "-Popup/A first answered+Popup/A");
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Bed::Frames(2);
  EXPECT_EQ(TakeHistory(), "-Popup/A second swept away");
}

TEST_F(Menus, ClosingOnesTakeNoTouches) {
  BaseMenu::Show("Popup/B", {"nothing to show"});
  EXPECT_FALSE(BGPopup::isShow);
  int taps = 0;
  BaseUIMenu* menu = BaseMenu::Show("Popup/A");
  Image* image = Object::CreateRect("buy", menu->object)->Add<Image>();
  image->catchesTouches = true;
  image->object->Add<TapHistory>()->taps = &taps;
  Bed::Run(0.4);
  Bed::Tap("buy");
  EXPECT_EQ(taps, 1);
  BaseMenu::Hide("Popup/A");
  // The tap goes to the place where the button still is during the 0.2 s of closing. Neither it
  // nor Escape may have an effect.
  Vec2 place = Bed::PlaceOf("buy");
  Bed::Tap(place);
  Bed::Key("Escape");
  Bed::Run(0.4);
  EXPECT_EQ(taps, 1);
  EXPECT_EQ(TakeHistory().find('!'), std::string::npos);
  BaseMenu::Show("Popup/A");
  Bed::Run(0.4);
  Bed::Tap("buy");
  EXPECT_EQ(taps, 2);
}

TEST_F(Menus, HidingTwiceEndsOnce) {
  int ended = 0;
  auto count = Do(CanvasManager::I.Get(), [&] { ended++; });
  BaseMenu::Show("Popup/A");
  BaseMenu::Hide("Popup/A", {.onComplete = count});
  BaseMenu::Hide("Popup/A", {.onComplete = count});
  Bed::Run(0.1);
  // Closed by something else and opened anew, while the first hiding still runs.
  BaseMenu::PopAllLayer(eUILayer::Popup);
  BaseMenu::Show("Popup/A");
  Bed::Run(0.3);
  // Two callbacks, each called once, although the menu was swept away in between. The end of the
  // old hiding must not close the menu that has been opened anew.
  EXPECT_EQ(ended, 2);
  EXPECT_TRUE(BaseMenu::IsShow("Popup/A"));
  BaseMenu::Hide("Popup/A", {.isDestroy = true, .onComplete = count});
  Bed::Run(0.3);
  EXPECT_EQ(ended, 3);
  EXPECT_EQ(BaseMenu::GetMenu("Popup/A"), nullptr);
  BaseMenu::Hide("Popup/A", {.onComplete = count});
  EXPECT_EQ(ended, 3);
}

TEST_F(Menus, BannerLeavesTheRestToMenus) {
  CanvasManager::SetAdsBannerSize(false, 150);
  EXPECT_EQ(CanvasManager::UIRectTrans()->Size(), Vec2(1080, 1770));
  EXPECT_EQ(CanvasManager::AdsRectTrans()->Size(), Vec2(1080, 150));
  EXPECT_LT(CanvasManager::AdsRectTrans()->Position().y, CanvasManager::UIRectTrans()->Position().y);
  CanvasManager::SetAdsBannerSizeByRatio(true, 0.1f);
  // The ratio is taken of the width: 0.1 * 1080 = 108, and 1920 - 108 = 1812. With the fixed
  // height above it was 1920 - 150 = 1770.
  EXPECT_EQ(CanvasManager::UIRectTrans()->Size().y, 1812);
  EXPECT_GT(CanvasManager::AdsRectTrans()->Position().y, CanvasManager::UIRectTrans()->Position().y);
}

TEST(SystemDialog, AnswersOnceAndCoversTheRest) {
  Bed::Start();
  Object::Create("Camera")->Add<Camera>();
  Object::Create("Canvas")->Add<Canvas>()->object->Add<CanvasManager>();
  history.clear();
  auto answer = Do(CanvasManager::I.Get(), [](bool yes) { history += yes ? "yes " : "no "; });
  CanvasManager::OpenSystemPopupConfirm("Title", "Text", "Yes", "No", answer);
  Bed::Frames();
  Bed::Tap("SystemDialog/yesButton");
  Bed::Tap("SystemDialog/noButton");  // it is on its way out
  Bed::Run(0.4);
  EXPECT_FALSE(Bed::Find("SystemDialog"));
  CanvasManager::OpenSystemPopupConfirm("Title", "Text", "Yes", "No", answer);
  Bed::Run(0.2);
  // Escape counts as "no".
  Bed::Key("Escape");
  Bed::Run(0.4);
  CanvasManager::OpenSystemPopupInfo("Title", "Text", "OK", Do(CanvasManager::I.Get(), [] { history += "seen"; }));
  Bed::Frames();
  EXPECT_FALSE(Bed::Find("SystemDialog/noButton"));
  Bed::Tap("SystemDialog/yesButton");
  EXPECT_EQ(history, "yes no seen");
}

TEST(MenuParams, TellsNoListFromAnEmptyOneAndTypesApart) {
  EXPECT_FALSE(MenuParams());
  EXPECT_TRUE(MenuParams::Empty());
  Ref<Button> button = Object::Create("Button")->Add<Button>();
  int calls = 0;
  MenuParams params = {"text", 3, button, Do(button.Get(), [&] { calls++; }), eUILayer::Popup, nullptr, std::vector<int>{1, 2}};
  EXPECT_EQ(params.Count(), 7u);
  EXPECT_EQ(params.Get<std::string>(0), "text");
  EXPECT_EQ(params.Get<int>(1), 3);
  // Is asks for the very type: an int doesn't pass for a float. A component, however, is also
  // found by its base classes and interfaces.
  EXPECT_FALSE(params.Is<float>(1));
  EXPECT_EQ(params.As<Pressable>(2), button.Get());
  EXPECT_EQ(params.As<IPointerDown>(2), button.Get());
  params.Get<Action<>>(3)();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(params.Get(4, eUILayer::Menu), eUILayer::Popup);
  EXPECT_EQ(params.Get(5, 7), 7);
  EXPECT_EQ(params.As<std::vector<int>>(6)->size(), 2u);
  // Index 7 is one past the end: the answer is false, not an exception.
  EXPECT_FALSE(params.Is<int>(7));
  DestroyNow(button->object);
  // The list doesn't keep the button alive; a destroyed one reads as null.
  EXPECT_EQ(params.As<Button>(2), nullptr);
}

// The next wait begins while the last one's sign is on its way out: it covers the screen again, without a flash.
TEST_F(Menus, WaitsThatFollowEachOtherShareTheirSign) {
  Put("UI/SimpleLoading.xml", "<TestMenu with='Image,CanvasGroup,SelfFade' UILayer='AlwaysOnTop' at='fill'/>");
  auto wait = std::make_optional<ServerWait>();
  Bed::Run(0.5);
  BaseUIMenu* sign = CanvasManager::IsSpecificUIShown("SimpleLoading");
  ASSERT_TRUE(sign);
  wait.reset();
  Bed::Run(0.1);
  wait.emplace();
  Bed::Frames();
  EXPECT_GT(sign->Get<CanvasGroup>()->alpha, 0.4f);
  Bed::Run(0.5);
  // The end of the first fade must not take away the sign that is in use again.
  EXPECT_EQ(CanvasManager::IsSpecificUIShown("SimpleLoading"), sign);
  EXPECT_FALSE(sign->IsClosing());
  EXPECT_EQ(sign->Get<CanvasGroup>()->alpha, 1);

  wait.reset();
  Tweens::KillAll();  // as who leaves a level
  Bed::Run(0.5);
  EXPECT_FALSE(CanvasManager::IsSpecificUIShown("SimpleLoading"));
}
