/*
 * Checks how times, prices and paid sums become text, and how a panel of rewards is filled,
 * granted and filled again. The text tests run tables of cases through GlobalInfo and PriceText
 * without a game. The others use RewardsInPanel, whose constructor starts the game and builds the
 * canvas and the panel. There Show fills the items, Row reads what is visible, and
 * HandleRewardItem grants from the same items, so Show has to come first.
 */
#include "cards/CollectionManager.h"
#include "collection/CardPacks.h"
#include "collection/CollectionOpenPackPopup.h"
#include "config/BoosterType.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/GlobalInfo.h"
#include "player/PlayerFixture.h"
#include "sales/ShopConfigExt.h"
#include "services/store/IAPPackages.h"
#include "services/store/PriceText.h"

using Reward = ePrimitiveRewardType;
constexpr auto ITEM = ePrimitiveRewardAddType::Item;
// Amounts of this kind are seconds: 600 is shown as 10m.
constexpr auto TIME = ePrimitiveRewardAddType::Time;

TEST(GlobalInfoTexts, TimesReadAsPeopleSayThem) {
  constexpr int64_t MINUTE = 60, HOUR = 3600, DAY = 86400;
  // Seconds, then the text with units, then the one with colons. The first keeps two units and
  // counts hours past a day: 86400 + 300 is still 24h 05m, but 90000 is 1d 1h. The second has a
  // field for days from 86400 on. A time below zero reads as zero.
  const std::tuple<int64_t, const char*, const char*> cases[] = {
      {0, "00s", "00"},
      {59, "59s", "59"},
      {MINUTE, "01m 00s", "01:00"},
      {5 * MINUTE + 9, "05m 09s", "05:09"},
      {HOUR, "01h 00m", "01:00:00"},
      {23 * HOUR + 5 * MINUTE + 30, "23h 05m", "23:05:30"},
      {DAY, "24h 00m", "01:00:00:00"},
      {DAY + 5 * MINUTE, "24h 05m", "01:00:05:00"},
      {DAY + HOUR, "1d 1h", "01:01:00:00"},
      {2 * DAY + 5, "2d 0h", "02:00:00:05"},
      {-70, "00s", "00"},
  };
  for (const auto& [seconds, text, colons] : cases) {
    EXPECT_EQ(GlobalInfo::GetTextFromTimeSpan(seconds), text);
    EXPECT_EQ(GlobalInfo::GetTimeFromTimeSpan_NoUnit(seconds), colons);
  }
}

TEST(GlobalInfoTexts, TimesAndPricesFollowTheLanguage) {
  struct {
    const char* currency;
    double price;
    const char *english, *german;
  } const prices[] = {{"USD", 1.99, "$1.99", "1,99\u00A0$"},           {"", 2.5, "$2.50", "2,50\u00A0$"},
                      {"EUR", 1.99, "1.99 EUR", "1,99\u00A0EUR"},      {"EUR", 1234.5, "1234.5 EUR", "1.234,50\u00A0EUR"},
                      {"VND", 22000, "22,000 VND", "22.000\u00A0VND"}, {"JPY", 160, "160 JPY", "160\u00A0JPY"}};
  for (const char* language : {"en", "de"}) {
    // Asserted, because with the wrong language loaded the comparisons below would say nothing.
    ASSERT_TRUE(Terms::SetLanguage(language));
    bool isGerman = language == std::string("de");
    for (const auto& each : prices) {
      PackageInfo pack;
      pack.Price = each.price;
      pack.Currency = each.currency;
      pack.DisplayPrice = each.english;
      // The booked text is the same in both languages, so that bookings don't depend on what the
      // player has chosen.
      EXPECT_EQ(PriceText::Of(pack), each.english) << "booked in " << language;
      // Only the spoken form follows the language. In German 1234.5 becomes 1.234,50, and a
      // no-break space keeps the currency on the same line.
      EXPECT_EQ(PriceText::Spoken(each.currency, each.price, PriceText::Of(pack)), isGerman ? each.german : each.english);
    }
    EXPECT_EQ(GlobalInfo::GetTextFromTimeSpan(3 * 86400 + 17 * 3600), isGerman ? "3T 17h" : "3d 17h");
    EXPECT_EQ(GlobalInfo::GetAmountText(TIME, 45 * 60), "45m");
  }
  // The language is shared by the whole program, so English is put back for later tests.
  Terms::SetLanguage("en");
}

TEST(GlobalInfoTexts, PaymentsAreReportedInSteps) {
  // Paid, next step, step reached. A sum that is exactly on a step is its own next one: 5 gives 5
  // and 5, while 5.01 gives 10 and 5. Below 5 the step reached is 1, even for 0.
  const std::tuple<float, float, float> cases[] = {{0, 5, 1}, {4.99f, 5, 1}, {5, 5, 5}, {5.01f, 10, 5}, {12, 15, 10}};
  for (const auto& [paid, next, now] : cases) {
    EXPECT_EQ(GlobalInfo::GetNextValueTrackIAP(paid), next) << paid;
    EXPECT_EQ(GlobalInfo::GetIAPValueToTrack(paid), now) << paid;
  }
}

struct RewardsInPanel : Player {
  Ref<Object> panel;
  GlobalInfo::Items items;

  // The order matters: the frame is hung into Canvas/UI/Popup, so the canvas must exist before it,
  // and the panel goes into the frame's content.
  RewardsInPanel() {
    Run();
    Instantiate(Layouts::Parse("<Camera backgroundColor='#2E86AB'/>", "Camera"));
    Instantiate(Layouts::Parse("<CanvasManager with='Canvas,CanvasScaler'/>", "Canvas"));
    Instantiate(Layouts::Load("Prefabs/GlobalInfo"));
    Object* frame = Instantiate(Layouts::Load("UI/Parts/Panel"), Bed::Find("Canvas/UI/Popup"));
    panel = Instantiate(Layouts::Load("UI/Parts/RewardPanel"), frame->Find("content"));
  }
  void Show(const std::vector<PrimitiveRewardInfo>& rewards, const GlobalInfo::PanelOptions& options) {
    GlobalInfo::UpdateRewardItemChest(rewards, items, panel, options);
    // Pairs items and rewards by index, so the panel must return them in the order of the rewards
    // and never more of them than there are rewards.
    for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(rewards[i]);
  }
  // What stands in a row: "150x + 3h"
  std::string Row(const char* name) {
    Bed::Frames(1);
    Object* row = panel->Find(name);
    // The children of a hidden row are still added to the text, so a result of just "hidden" also
    // proves that the row is empty.
    std::string text = row->ActiveSelf() ? "" : "hidden";
    for (Object* child : row->Children()) {
      auto* item = child->Get<RewardItemBase>();
      // A child without a RewardItemBase is taken for the sign between two rewards.
      text += (text.empty() ? "" : " ") + (item ? item->textAmount->Shown() : std::string("+"));
    }
    return text;
  }
};

TEST_F(RewardsInPanel, ShowsFiveRewardsInTwoRowsAndGrantsAll) {
  GameData::I->SetMaxLevelPlayed(100);
  // With three to a line, five rewards are split into 3 and 2. The signs stand in the first row
  // only.
  Show({PrimitiveRewardInfo(Reward::Coin, 1500), PrimitiveRewardInfo(Reward::Hammer, 2),
        PrimitiveRewardInfo(Reward::Bomb, 600, TIME), PrimitiveRewardInfo(Reward::RocketBall, 1),
        PrimitiveRewardInfo(Reward::Star, 3)},
       {.isCheckLstChilds = true, .isUseImgPlus = true, .maxLenghtLine = 3, .offsetXSize = 80});
  EXPECT_EQ(Row("GroupReward1"), "1,500 + x2 + 10m");
  EXPECT_EQ(Row("GroupReward2"), "x1 x3");

  int coins = GameData::I->Coin(), hammers = GameData::I->GetBoosterAmount(BoosterType::Hammer), stars = GameData::I->GetStar();
  GlobalInfo::HandleRewardItem(items, REASON, HERE);
  EXPECT_EQ(GameData::I->Coin(), coins + 1500);
  EXPECT_EQ(GameData::I->GetBoosterAmount(BoosterType::Hammer), hammers + 2);
  // The rocket ball isn't among the plain booster amounts but has a record of its own.
  EXPECT_EQ(GameData::I->GetRandomBoosterSave(BoosterType::RocketBall)->amount, 1);
  EXPECT_EQ(GameData::I->GetStar(), stars + 3);
  // 600 seconds were granted; ten are left over for the time that passes during the test.
  EXPECT_GT(BoosterTimeData::I->GetTime(BoosterType::ColorBomb), DateTime::UtcNow().AddSeconds(590));
  // Copies jump out of the panel and are gone.
  Bed::WaitFor("ItemRewardFlyPopup/RewardItemTime", 0.1);
  Bed::Until([] { return !Bed::Find("ItemRewardFlyPopup"); }, 2, "the end of the flight");
}

TEST_F(RewardsInPanel, NoSignHangsAfterTheLastReward) {
  GlobalInfo::PanelOptions options = {.isUseImgPlus = true, .maxLenghtLine = 3};
  Show({PrimitiveRewardInfo(Reward::Coin, 20), PrimitiveRewardInfo(Reward::TNT, 1)}, options);
  EXPECT_EQ(Row("GroupReward1"), "x20 + x1");
  EXPECT_EQ(Row("GroupReward2"), "hidden");
  // The second call reuses items and panel, and must take away both the second reward and the sign
  // before it.
  Show({PrimitiveRewardInfo(Reward::Coin, 20)}, options);  // the same panel again
  EXPECT_EQ(Row("GroupReward1"), "x20");
}

TEST_F(RewardsInPanel, OpensThePackOfCards) {
  Show({PrimitiveRewardInfo(Reward::Coin, 100), PrimitiveRewardInfo(Reward::Silver, 1)}, {});
  GlobalInfo::HandleRewardItem(items, REASON, HERE);
  EXPECT_EQ(GameData::I->Coin(), 100);
  // Coins are paid at once, but a pack is only put in the queue. It is opened later by
  // ShowWaiting.
  EXPECT_EQ(CollectionManager::I->NextPack(), ECollectionPack::SILVER);
  // Set by hand, so that neither the level nor the card tutorial stands in the way of the popup.
  CollectionManager::I->saveData.isUnlocked = CollectionManager::I->saveData.isCardTutorialCompleted = true;
  CardPacks::ShowWaiting();
  Bed::WaitFor("CollectionOpenPackPopup", 1);
}

TEST_F(RewardsInPanel, KindsHaveTheirTemplates) {
  GlobalInfo::Items five;
  // Each template is named after its place, so the name of the chosen object tells which one was
  // picked.
  for (int i = 0; i < 5; i++) five.push_back(Object::Create(std::to_string(i))->Add<RewardItemBase>());
  GlobalInfo::Items two = {five[0], five[1]}, three = {five[0], five[1], five[2]};
  // In a list of three, place 1 is for times and place 2 for Gold; a list of two has no place 2,
  // so Gold takes 0. The list of five, used with isInfinityUI, tells more kinds apart: a Hammer is
  // at 3 as an item but at 0 as a time.
  struct {
    const GlobalInfo::Items& list;
    Reward type;
    ePrimitiveRewardAddType addType;
    bool isInfinityUI;
    const char* chosen;
  } cases[] = {
      {three, Reward::Gold, ITEM, false, "2"}, {two, Reward::Gold, ITEM, false, "0"},   {three, Reward::Bomb, TIME, false, "1"},
      {five, Reward::Coin, ITEM, true, "0"},   {five, Reward::Hammer, ITEM, true, "3"}, {five, Reward::Laser, TIME, true, "1"},
      {five, Reward::Rocket, TIME, true, "2"}, {five, Reward::Hammer, TIME, true, "0"}, {five, Reward::Gold, ITEM, true, "4"},
  };
  for (const auto& each : cases)
    EXPECT_EQ(GlobalInfo::GetItemReward(each.list, each.type, each.addType, -1, each.isInfinityUI)->object->name, each.chosen)
        << NameOf(each.type);
}

TEST_F(RewardsInPanel, TheShopShowsTwoPacksOfEachKind) {
  std::vector<ShopConfigExt> packs;
  // The kind is read from the name. The first two coin packs and the first two bundles are shown,
  // the third of each is not, and the names that are neither stay off.
  for (const char* name : {"Coin Pack 1", "Coin Pack 2", "Coin Pack 3", "Weekend Sale", "Remove Pop-up-Ads", "Hidden",
                           "Starter Bundle", "Pop Bundle", "Greate Bundle"})
    packs.emplace_back().Name = name;
  GlobalInfo::UpdateConfigExt(packs, {"Hidden"});
  std::string shown;
  // One sign for each pack in the order of the list, so a failure shows at a glance which pack is
  // wrong.
  for (const ShopConfigExt& pack : packs) shown += pack.AlwaysShow ? "+" : "-";
  EXPECT_EQ(shown, "++----++-");
}
