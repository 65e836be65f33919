// What is bought is given exactly once, whatever the player taps and whenever the game is killed.
#include <gtest/gtest.h>

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/ads/AdsManager.h"
#include "services/messages/ProfileRecords.h"
#include "services/phone/AppStore.h"
#include "services/phone/StoreSheet.h"
#include "startup/GameManager.h"
#include "support/Apart.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "support/TestServer.h"

namespace {
constexpr const char* PACK = "Combo Pack 1";
constexpr int COINS = 700;

// One run of the game.
struct Game {
  // Declared as a member, so it exists before the constructor's body asks for its Network() and
  // lives as long as the run.
  TestServer server;
  explicit Game(const std::string& data = "") {
    Bed::Start({.scene = "Main", .data = data, .network = server.Network()});
    // An old folder may lead to either menu, so both count as started, but only once the loading
    // screen has gone.
    Bed::Until([] { return (BaseMenu::IsShow("IngameMenu") || BaseMenu::IsShow("MainMenu")) && !BaseMenu::IsShow("Loading"); }, 30,
               "the game");
  }
};

// Answers given inside an Apart run are counted in that run alone. A test that plays in its own
// process sees just its own answers.
int bought = 0, refused = 0;
// The sale fixes the goods at 700 coins whichever pack is named, so the tests can reckon with
// COINS for each of them. An order that is put off also answers with false and so counts as
// refused.
void Buy(const std::string& pack = PACK) {
  PackSale sale;
  sale.rewards = {PrimitiveRewardInfo(ePrimitiveRewardType::Coin, COINS)};
  auto answer = [](bool success, std::string) { (success ? bought : refused)++; };
  GameIAP::PurchaseItem(GameIAP::GetPack(pack), answer, "test", eDynamicEventType::None, eIAPLiveOpsType::Offer, sale);
}

// In the store's sheet, which is deaf at first.
void Answer(const std::string& button) {
  // A tap before this time has passed would not reach the button, so the wait is a little longer
  // than the deaf time.
  Bed::Run(StoreSheet::DEAF_SECONDS + 0.1);
  Bed::Tap("StoreSheet/" + button);
  Bed::Run(0.3);  // it fades
}

// Coins, and how often the pack was counted.
std::string Count() { return std::to_string(GameData::I->Coin()) + " " + std::to_string(GameData::I->GetPurchaseTime(PACK)); }
// Writes the expected text in the same form as Count() above. With 1000 coins before and one pack
// it is "1700 1", so a pack given twice shows in both numbers.
std::string Count(int coins, int packs) { return std::to_string(coins + packs * COINS) + " " + std::to_string(packs); }

std::string StoreFile() { return Files::DataFolder() + "store.json"; }
std::string storeBeforeConfirmation;
// Called when the purchase succeeds, while the store still holds it as unconfirmed. The copy is
// written back later to imitate a kill between the game's save and the store's confirmation.
void KeepStore(const std::string&, const IapBuyLiveOpsInfo&) { storeBeforeConfirmation = Files::Read(StoreFile()).value(); }

// One moment at which the game is killed. The function in it runs after Buy() and right before the
// end of the run, so whatever it leaves on disk is what the next start finds.
struct Kill {
  const char* name;
  int given;  // how often at the next start
  void (*before)();
};
const Kill KILLS[] = {
    {"while the store asks", 0, [] { Bed::WaitFor("StoreSheet"); }},
    {"as it is paid", 1,
     [] {
  Bed::WaitFor("StoreSheet");
  // Ends the payment in the store itself, without a tap on the sheet. No frame is run between this
  // and the kill, so the next start has to learn of the payment from the store's file. The order
  // just made by Buy() is the last in the list.
  AppStore::I->End(GameIAP::GetPack(PACK)->StoreId(), GameIAP::I->saveData.orders.back().name, AppStore::eEnd::Paid);
  Files::Finish(StoreFile());
}},
    {"before a late payment", 1,
     [] {
  Answer("later");
  Bed::Run(1);
}},
    {"saved, but not confirmed", 1,
     [] {
  GameIAP::OnPurchaseSuccess.Add(&KeepStore);
  Answer("buy");
  Bed::WaitFor("PurchasedSuccessPopup");
  // By now the store has had time to confirm, so its file is set back to the copy. The game's save
  // has the goods, the store offers them again, and the next start must not give them twice.
  EXPECT_TRUE(Files::Write(StoreFile(), storeBeforeConfirmation));
}},
    {"while it is shown", 1,
     [] {
  Answer("buy");
  Bed::WaitFor("PurchasedSuccessPopup");
}},
    {"after it was declined", 0,
     [] {
  Answer("fail");
  Bed::Run(1);
}},
};
}  // namespace

// Each row has a folder of its own. Its first run buys and is killed, and two later runs open the
// same folder. The coins from before the purchase are the result of the first run, and the later
// counts are measured against them.
TEST(Purchase, IsGivenOnceWheneverTheGameIsKilled) {
  // All rows side by side.
  std::vector<std::string> folders, before;
  std::vector<Apart> runs;
  for (const Kill& kill : KILLS) {
    folders.push_back(Bed::NewDataFolder());
    // The closure refers to the vector, so the last folder must still be this row's when the run
    // reads it.
    runs.emplace_back([&]() -> std::string {
      Game game(folders.back());
      std::string coins = std::to_string(GameData::I->Coin());
      SaveGameManager::I->Save();  // Otherwise the order could be saved by chance, with the rest of a new game.
      Buy();
      kill.before();
      Apart::EndNow(coins);
    });
  }
  // All results are taken before the loop below clears the runs, as each folder must be left by
  // one run before the next opens it.
  for (Apart& run : runs) before.push_back(run.Result());
  // The first start may still have to give the goods. The second proves that they were noted as
  // given, since it must show the same count.
  for (int start = 1; start <= 2; start++) {
    runs.clear();
    for (const std::string& folder : folders)
      runs.emplace_back([&]() -> std::string {
        Game game(folder);
        if (bought) return "nobody is left who would show it";
        Apart::EndNow(Count());
      });
    for (size_t i = 0; i < runs.size(); i++)
      EXPECT_EQ(runs[i].Result(), Count(std::stoi(before[i]), KILLS[i].given)) << KILLS[i].name << ", start " << start;
  }
}

// In one run each orders the same, to be paid later. An older game has given their orders no names.
TEST(Purchase, EachGetsWhatHeHasOrdered) {
  for (bool isNamed : {true, false}) {
    std::string folder = Bed::NewDataFolder();
    Apart ordering([&]() -> std::string {
      Game game(folder);
      std::string coins = std::to_string(GameData::I->Coin());
      Buy();
      Answer("later");
      // Makes the first order hers by hand. The second, made after she has signed out, belongs to
      // the player who stays.
      GameIAP::I->saveData.orders.back().account = "mother";
      AuthenManager::EventOnUserTypeChanged(eUserAuthenType::Guest);  // she has signed out
      Buy();
      Answer("later");
      if (!isNamed) {
        std::string store = Files::Read(StoreFile()).value();
        for (PackOrder& order : GameIAP::I->saveData.orders) {
          // The quotes make sure that a whole name is matched. The name is taken out of the
          // store's file and the game's order alike, as neither side of an older game has one. If
          // the file didn't hold it, replace() would throw.
          const std::string quoted = "\"" + order.name + "\"";
          store.replace(store.find(quoted), quoted.size(), "\"\"");
          order.name.clear();
        }
        EXPECT_TRUE(Files::Write(StoreFile(), store));
      }
      // The orders were edited directly, so the game is told of the change before it saves.
      GameIAP::I->SetDataChanged();
      SaveGameManager::I->Save();
      Apart::EndNow(coins);
    });
    int before = std::stoi(ordering.Result());
    // Two starts without her must show one pack, the player's own, and must leave her order
    // waiting. At the third she is back and the count is 2, which is 1400 coins above the first
    // run.
    for (bool isSheBack : {false, false, true}) {
      Apart playing([&]() -> std::string {
        Game game(folder);
        if (isSheBack) {
          // Throws if the earlier starts have dropped her order. Without an account it no longer
          // belongs to somebody else, and OnPlayerChanged() makes the game look through the orders
          // again.
          GameIAP::I->saveData.orders.at(0).account.clear();
          GameIAP::I->OnPlayerChanged();
          Bed::Run(1);
        }
        Apart::EndNow(Count());
      });
      EXPECT_EQ(playing.Result(), Count(before, isSheBack ? 2 : 1)) << (isNamed ? "named" : "of an older game");
    }
  }
}

TEST(Purchase, WhatNobodyRemembersIsWorthItsPrice) {
  std::string folder = Bed::NewDataFolder();
  Apart ordering([&]() -> std::string {
    Game game(folder);
    Buy();
    Answer("later");
    // With the order goes the sale, and so the knowledge of the 700 coins. The store still pays
    // later, and only the pack's price is left to reckon with.
    GameIAP::I->saveData.orders.clear();  // lost with a save
    GameIAP::I->SetDataChanged();
    SaveGameManager::I->Save();
    Apart::EndNow(std::to_string(GameData::I->Coin()));
  });
  int before = std::stoi(ordering.Result());
  Apart playing([&]() -> std::string {
    Game game(folder);
    // The coins that the price is worth are taken off here, so the result equals the number before
    // the purchase just when they were given once.
    Apart::EndNow(std::to_string(GameData::I->Coin() - int(IAPPackages::I->CoinsFor(GameIAP::GetPack(PACK)->Price))));
  });
  EXPECT_EQ(std::stoi(playing.Result()), before);
}

TEST(Purchase, CardsOfAnOldSaveAreRewards) {
  Game game;
  // The old form keeps cards in lists of their own. Reading moves 107 behind the listed reward as
  // a second one, with the number in Amount.
  GameIAP::I->SetData(R"({"orders":[{"sale":{"rewards":[{"Type":0,"Amount":5}],"cards":[107]}}],"arrivedCards":[3]})");
  const PackSale& sale = GameIAP::I->saveData.orders.at(0).sale;
  ASSERT_EQ(sale.rewards.size(), 2u);
  EXPECT_TRUE(IsCardType(sale.rewards[1].Type));
  EXPECT_EQ(sale.rewards[1].Amount, 107);
  // Writes the data in the new form and reads that. If the old list were still written out, the
  // arrived card would be added a second time.
  GameIAP::I->SetData(GameIAP::I->GetData());
  EXPECT_EQ(GameIAP::I->saveData.arrived.size(), 1u) << "read once";
}

TEST(Purchase, SeveralAtOnceAreEachAnsweredOnce) {
  Game game;
  int coins = GameData::I->Coin();
  Buy();
  Buy();  // the second tap of a hurried player
  // The second request is turned down at once, while the first is still open. Later the counter
  // goes to 2 with the answer "later" and to 3 with "cancel".
  EXPECT_EQ(refused, 1);
  // The sheet has only just opened and is still deaf, so a tap meant for the button beneath can't
  // buy.
  EXPECT_THROW(Bed::Tap("StoreSheet/buy"), BedError);  // where the price was
  Answer("later");
  EXPECT_EQ(refused, 2);
  Buy("Combo Pack 2");
  Answer("buy");
  Bed::Tap("PurchasedSuccessPopup/yes");
  Bed::Run(1);
  EXPECT_EQ(bought, 1);
  // Only the second pack has been paid, as the first is still waiting. 700 coins are added here,
  // and 1400 once the third is bought.
  EXPECT_EQ(GameData::I->Coin(), coins + COINS);
  Buy("Combo Pack 3");
  Answer("cancel");
  Bed::Run(0.5);
  EXPECT_EQ(refused, 3);
  Buy("Combo Pack 3");  // it can be asked for again
  Answer("buy");
  Bed::Run(0.5);
  EXPECT_EQ(GameData::I->Coin(), coins + 2 * COINS);
}

// Whichever pack has brought the game without ads, or is about to, and also when the player has deleted all data.
TEST(Purchase, NobodyPaysTwiceForAGameWithoutAds) {
  std::string folder = Bed::NewDataFolder();
  auto ads = [] { return AdsManager::I->IsAdsRemoved() ? std::string("none") : "ads"; };
  // Three starts in one folder, each expecting "before, after". First another pack is ordered and
  // put off, then its payment has come, then the save has been deleted. In none of them may the
  // second pack ask for a price.
  for (const char* expected : {"ads, ads", "none, none", "ads, none"}) {
    Apart playing([&]() -> std::string {
      Game game(folder);
      // The expected text also chooses the first start. It is made a string because two plain
      // pointers would compare addresses.
      if (expected == std::string("ads, ads")) {
        Buy(GameIAP::RemoveAdsNormal);
        Answer("later");
      }
      std::string before = ads();
      Buy(GameIAP::RemovePopupAds);
      Bed::Run(1);
      std::string after = BaseMenu::IsShow(StoreSheet::identifier) ? "a price" : ads();
      // Wipes the save for the third start, which therefore begins with ads. Asking for the pack
      // must then bring back what was paid, without the store's sheet.
      if (before == "none") SaveGameManager::I->DeleteAll(true);
      Apart::EndNow(before + ", " + after);
    });
    EXPECT_EQ(playing.Result(), expected);
  }
}

// Where any purchase removes the ads, they stay away when the player's goods are given again in another progress.
TEST(Purchase, GoodsThatAreGivenAgainRemoveTheAds) {
  Game game;
  GameManager::I->getRemoveAdsWhenBuyAnyPackage = true;
  const PackageInfo& pack = *GameIAP::GetPack(GameIAP::CoinPack1);
  // If the ads were gone already, the check at the end would prove nothing.
  ASSERT_FALSE(GameAds::IsAdsRemovedSaveData());
  GameIAP::I->GiveAgain({.transactionId = "paid elsewhere", .order = {pack.StoreId()}});
  EXPECT_TRUE(GameAds::IsAdsRemovedSaveData());
}

TEST(Purchase, ADamagedMemoryOfTheStoreIsKept) {
  Game game;
  // JSON that breaks off in the middle, as after an interrupted write.
  ASSERT_TRUE(Files::Write(StoreFile(), "{ \"receipts\": [ {"));
  ExpectError("the store's memory is damaged");
  // Opening again with the same products makes the store read its file. The damaged one is moved
  // aside under a new name, so its content can still be looked at.
  AppStore::I->Open(AppStore::I->Products());
  EXPECT_FALSE(Files::Exists(StoreFile()));
  EXPECT_TRUE(Files::Exists(StoreFile() + ".damaged"));
}
