// Widgets that many screens share.
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/layouts/Layouts.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/MessageMenu.h"
#include "menus/rewards/FlyPopup.h"
#include "menus/rewards/PackCollectionRewardItem.h"
#include "menus/widgets/GlobalInfo.h"
#include "player/PlayerFixture.h"

using Reward = ePrimitiveRewardType;

// The tests put shared widgets on a bare canvas, without the home or its menus, and read what the
// labels and pictures show after some time has run. The constructor starts the player first, then
// adds GlobalInfo, a camera and the canvas under which most of the widgets are created. A test
// that needs menu layers adds the CanvasManager to that canvas itself.
struct SharedWidgets : Player {
  Object* canvas;
  SharedWidgets() {
    Run();
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Object::Create("Camera")->Add<Camera>();
    canvas = Object::Create("Canvas")->Add<Canvas>()->object;
  }
};

TEST_F(SharedWidgets, BoardsCountDownWhileTheyAreSeen) {
  static int ended;
  // The callbacks capture nothing and so need a static counter. It outlives the test, so it is
  // cleared here in case the test is repeated in one process.
  ended = 0;
  auto* board = Instantiate(Layouts::Load("UI/Parts/TimeBoard"), canvas)->Get<TimeBoardItem>();
  board->SetTimeLocal(DateTime::UnixNow() + 3, [] { ended++; });
  EXPECT_EQ(board->textTime->Shown(), "03s");
  Bed::Run(2.5);
  EXPECT_EQ(board->textTime->Shown(), "02s");
  EXPECT_EQ(ended, 0);
  Bed::Run(2);
  EXPECT_EQ(board->textTime->Shown(), "0");
  EXPECT_EQ(ended, 1);
  // An end that already lies in the past is still reported, within two frames, and not silently
  // passed over.
  board->SetTimeLocal(DateTime::UnixNow() - 5, [] { ended++; });
  Bed::Frames(2);
  EXPECT_EQ(ended, 2);
  // Hidden, it forgets whom it had to call.
  board->SetTimeLocal(DateTime::UnixNow() + 1, [] { ended++; });
  board->SetActive(false);
  // One callback was set before hiding and one while hidden. Neither may run after the board is
  // shown again, so the counter stays at 2 though both times run out.
  board->SetTimeLocal(DateTime::UnixNow() + 1, [] { ended++; });
  board->SetActive(true);
  Bed::Run(3);
  EXPECT_EQ(ended, 2);
  board->SetFinished();
  EXPECT_EQ(board->textInfo->Shown(), "Finished");
  EXPECT_FALSE(board->textTime->object->ActiveSelf());
}

TEST_F(SharedWidgets, RewardsShowTheirPictureAndAmount) {
  // The flag heap says which picture is expected: the pile of coins from imgCoin or the plain
  // imgReward. 49 coins get the plain one and 999 the pile. The layouts also differ in text: 1000
  // reads "1,000" on one and "x1,000" on the other.
  struct {
    const char* layout;
    PrimitiveRewardInfo info;
    const char* text;
    bool heap;
  } cases[] = {
      {"RewardItem", PrimitiveRewardInfo(Reward::Coin, 49), "x49", false},
      {"RewardItem", PrimitiveRewardInfo(Reward::Coin, 999), "x999", true},
      {"RewardItem", PrimitiveRewardInfo(Reward::Coin, 1000), "1,000", true},
      {"BannerRewardItem", PrimitiveRewardInfo(Reward::Coin, 1000), "x1,000", true},
      {"RewardItemTime", PrimitiveRewardInfo(Reward::Bomb, 3600, ePrimitiveRewardAddType::Time), "1h", false},
  };
  for (const auto& each : cases) {
    auto* item = Instantiate(Layouts::Load(std::string("Prefabs/Rewards/") + each.layout), canvas)->Get<RewardItemBase>();
    item->SetUI(each.info);
    EXPECT_EQ(item->textAmount->Shown(), each.text);
    EXPECT_EQ(item->imgCoin->object->ActiveSelf(), each.heap) << each.text;
    // Exactly one of the two pictures may be active, so this is the reverse of the check before.
    EXPECT_NE(item->imgReward->object->ActiveSelf(), each.heap) << each.text;
  }
  auto* time = Instantiate(Layouts::Load("Prefabs/Rewards/RewardItemTime"), canvas)->Get<RewardItemBase>();
  time->SetUI(PrimitiveRewardInfo(Reward::Bomb, 1800, ePrimitiveRewardAddType::Time));
  // PlayAnimX2 takes the amount after doubling, 2 * 1800 = 3600 seconds, and its result is used as
  // the time to run before the text is read.
  Bed::Run(time->PlayAnimX2(3600));
  EXPECT_EQ(time->textAmount->Shown(), "1h") << "a video has doubled it";
  auto* pack = Instantiate(Layouts::Load("Prefabs/Rewards/RewardItemPack"), canvas)->Get<PackCollectionRewardItem>();
  pack->SetUI(PrimitiveRewardInfo(Reward::Silver, 1, ePrimitiveRewardAddType::CollectionPack));
  EXPECT_FALSE(pack->textAmount->object->ActiveSelf());
  EXPECT_TRUE(pack->starObjects[2]->ActiveSelf());
  EXPECT_FALSE(pack->starObjects[3]->ActiveSelf());
  // The error is announced before the call that causes it. A name that is no reward type has to be
  // reported, not break the item.
  ExpectError("Can't parse Sword into ePrimitiveRewardType!");
  pack->SetUI("Sword", 2);
}

// A page is full of buttons, with room for one line. Then a list scrolls, and the room is elsewhere.
TEST_F(SharedWidgets, FloatingLinesHideNoButton) {
  canvas->Add<CanvasManager>();
  Object* page = CanvasManager::UIRectTrans()->Child(int(eUILayer::Menu));
  constexpr float ROW_HEIGHT = 200;
  std::vector<Object*> rows;
  for (float height = 0; height < page->Size().y; height += ROW_HEIGHT) {
    Object* row = rows.emplace_back(Object::CreateRect("Row", page));
    row->SetSize({page->Size().x, ROW_HEIGHT});
    // The offset is measured between centres. On a page 2000 high, row 0 sits at -900 and row 9 at
    // 900, so the rows cover the page without gaps.
    row->SetAnchoredPosition({0, height + (ROW_HEIGHT - page->Size().y) / 2});
    row->Add<Image>();
    row->Add<Button>();
  }
  MessageMenu::Show(eMessageText::ConnectProblem);
  // The message is shown once, before this loop. In the second round row 3 is back and row 6 is
  // gone, so the line that is already on screen has to move.
  for (const size_t freeRow : {3, 6}) {
    for (size_t i = 0; i < rows.size(); i++) rows[i]->SetActive(i != freeRow);
    Bed::Run(1.2);
    const Rect line = Bed::Find("MessageMenu/Rect")->WorldBounds();
    for (const Object* row : rows) EXPECT_FALSE(row->ActiveInTree() && row->WorldBounds().Overlaps(line)) << freeRow;
  }
}

// Two rewards may land on different buttons within a moment.
TEST_F(SharedWidgets, EachButtonShrinksAgainAfterARewardHasLandedOnIt) {
  // The using declaration makes Bump callable from the test through this derived type.
  struct Landing : FlyPopup {
    using FlyPopup::Bump;
  };
  Object* first = Object::Create("First");
  Object* second = Object::Create("Second");
  Landing::Bump(first);
  Bed::Run(0.1);
  // The second bump starts while the first may still be running. If it took over the first one's
  // animation, the first button would stay enlarged.
  Landing::Bump(second);
  Bed::Run(0.5);
  EXPECT_FLOAT_EQ(first->ExtraScale(), 1);
  EXPECT_FLOAT_EQ(second->ExtraScale(), 1);
}
