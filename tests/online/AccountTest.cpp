#include <gtest/gtest.h>

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "cards/CollectionManager.h"
#include "config/BoosterType.h"
#include "config/ReplacedLevels.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Encoding.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "liveops/rules/LiveOpsTrackingManager.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/main/MessageMenu.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/DataConflict.h"
#include "online/accounts/PlayerProgress.h"
#include "online/accounts/SignInSheet.h"
#include "online/accounts/SocialLogoutPopup.h"
#include "online/accounts/SyncDataPopup.h"
#include "online/api/ClaimedGifts.h"
#include "online/api/GiftBox.h"
#include "online/api/GiftCodeHandler.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"
#include "player/levels/LevelUnlockData.h"
#include "sales/GameIAP.h"
#include "services/ads/AdsManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/phone/AnalyticsService.h"
#include "startup/GameManager.h"
#include "support/Bed.h"
#include "support/Errors.h"
#include "support/TestServer.h"
#include "town/DecorationData.h"

namespace {
constexpr eTLocationType HERE = eTLocationType::progression;
constexpr eTEarnLocation REASON = eTEarnLocation::level_chest;

// The whole game against a server in this process.
struct Account : testing::Test {
  TestServer server;
  TestServer* playedWith = &server;

  void Start(const std::string& data = "") {
    Bed::Start({.scene = "Main", .data = data, .network = playedWith->Network()});
    Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
    Bed::Run(1);
  }
  int Seen(const std::string& start) {
    return int(std::ranges::count_if(server.Seen(), [&](const std::string& call) { return call.starts_with(start); }));
  }
  void SignIn(const std::string& name) {
    AuthenManager::I->LoginGoogle();
    Bed::WaitFor("SignInSheet", 5);
    for (const std::string& typed : {name, std::string("secret")}) {
      static_cast<SignInSheet*>(BaseMenu::GetMenu(SignInSheet::identifier))->InputAccount->SetText(typed);
      Bed::Run(0.6);
      Bed::Tap("SignInSheet/ButtonSignIn");
      Bed::Run(0.5);
    }
    Bed::Run(1.5);
  }
  // Another device of the same account writes its copy, over the one that it knows. It gives the new one's hash.
  std::string WriteFromTablet(const nlohmann::json& progress, const std::string& account = "ada",
                              const std::string& known = OnlineManager::I->ProfileHash()) {
    auto call = [&](const std::string& token, const char* path, const nlohmann::json& body) {
      return nlohmann::json::parse(server.Handle({"POST", path, body.dump(), token, known}).body);
    };
    std::string tablet = call("", "/user-guest/create", nlohmann::json::object())["data"]["accessToken"];
    std::string identity = call("", "/home/signin", {{"account", account}, {"word", "secret"}})["idToken"];
    std::string social = call("", "/user-gg/create", {{"idToken", identity}})["data"]["accessToken"];
    nlohmann::json written = call(tablet, "/userData", {{"accessToken", social}, {"data", progress}});
    EXPECT_EQ(written["statusCode"], 0);
    return written["data"].value("dataHash", "");
  }
  template <class T>
  T Result(Task<T> task, double seconds = 20) {
    std::optional<T> result;
    Take(task, &result);
    Bed::Until([&] { return result.has_value(); }, seconds, "an answer");
    return *result;
  }
  template <class T>
  static Task<> Take(Task<T> task, std::optional<T>* result) {
    T value = co_await task;
    *result = value;
  }
  // A gift that waits there: its id.
  std::string GetMail() {
    playedWith->Handle({"POST", "/giftcode/apply", R"({"code":"THANKYOU"})", UWRManager::TokenAuthorized()});
    Result(OnlineManager::I->UpdateGiftData());
    return OnlineManager::I->GiftInbox().at(0).giftId;
  }
  bool Upload() { return Result(OnlineManager::I->PostProfileBackup()) == eBackup::Same; }
};
}  // namespace

TEST_F(Account, AGuestIsMadeOnceAndComesBack) {
  server.Next("/user-guest/create", {.times = 4, .http = 503});  // more than one call may take
  Start();
  std::string id = OnlineManager::I->UserId();
  EXPECT_EQ(Seen("POST /user-guest/create"), 5);
  EXPECT_EQ(Seen("POST /user-guest/authenticate"), 0);
  EXPECT_GE(Seen("POST /api/user/postUser"), 1);

  // The key was refused: one new login, however many calls have failed.
  server.Next("/api/", {.times = 3, .http = 401});
  OnlineManager::I->PostProfile();
  Bed::Run(3);
  EXPECT_EQ(Seen("POST /user-guest/authenticate"), 1);
  EXPECT_TRUE(AuthenManager::IsAuthenedGuest());
  EXPECT_EQ(OnlineManager::I->UserId(), id);

  // An answer that is lost uses up the nonce; the next one is fetched.
  server.Next("/user-guest/authenticate", {.times = 3, .silent = true});
  AuthenManager::I->RestartAuthentication();
  Bed::Until([] { return AuthenManager::IsAuthenedGuest(); }, 60, "login after a lost answer");
  EXPECT_EQ(OnlineManager::I->UserId(), id);

  // A server that has lost its players gives this one a new account.
  server.Next("/user-guest/authenticate", {.status = 3});
  AuthenManager::I->RestartAuthentication();
  Bed::Run(3);
  EXPECT_TRUE(AuthenManager::IsAuthenedGuest());
  EXPECT_NE(OnlineManager::I->UserId(), id);
}

TEST_F(Account, AnUploadWhoseAnswerIsLostIsRecognised) {
  Start();
  GameData::I->SetCoin(500, HERE, REASON);
  SignIn("ada");
  EXPECT_TRUE(AuthenManager::I->IsUserGoogle());
  std::string player = OnlineManager::I->UserId(), hash = OnlineManager::I->ProfileHash();
  EXPECT_FALSE(hash.empty());
  GameData::I->SetCoin(600, HERE, REASON);
  server.Next("/userData", {.times = 3, .silent = true});
  EXPECT_FALSE(Upload());
  EXPECT_EQ(OnlineManager::I->ProfileHash(), hash);
  GameData::I->SetCoin(650, HERE, REASON);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(eBackup::Same));
  EXPECT_FALSE(AccountCopy::I->OwnsWhatWasAgreed()) << "50 coins are not in the copy";
  Bed::Run(30);
  EXPECT_TRUE(AccountCopy::I->OwnsWhatWasAgreed()) << "it is sent until it has arrived";

  // What the server stumbles over is sent again, what it refuses only with something new.
  GameData::I->SetCoin(630, HERE, REASON);
  server.Next("/userData", {.status = 1});
  EXPECT_FALSE(Upload());
  Bed::Run(30);
  EXPECT_TRUE(AccountCopy::I->OwnsWhatWasAgreed());
  auto leave = [] {
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    Bed::Run(30);
  };
  GameData::I->SetCoin(640, HERE, REASON);
  server.Next("/userData", {.status = 4});
  EXPECT_FALSE(Upload());
  int sent = Seen("POST /userData");
  leave();
  EXPECT_EQ(Seen("POST /userData"), sent);
  GameData::I->SetCoin(660, HERE, REASON);
  leave();
  EXPECT_EQ(Seen("POST /userData"), sent + 1);
  EXPECT_TRUE(AccountCopy::I->OwnsWhatWasAgreed());
  GameData::I->SetCoin(670, HERE, REASON);
  Engine::SetPaused(true);
  EXPECT_EQ(Seen("POST /userData"), sent + 2) << "it leaves with him: there may be no other frame";
  leave();
  sent = Seen("POST /userData");
  GameData::I->SetCoin(675, HERE, REASON);
  Task<eBackup> purchase = OnlineManager::I->PostProfileBackup();  // it waits for the disk as the player leaves
  Engine::SetPaused(true);
  EXPECT_EQ(Seen("POST /userData"), sent + 1);
  leave();
  GameData::I->SetCoin(670, HERE, REASON);

  OnlineManager::I->AddToDeleteGiftTeamChest("claimed");
  server.Next("/api/user/gift", {.status = 1});
  EXPECT_FALSE(Result(AuthenManager::I->SignOut())) << "the gift would wait for the next sign-in";
  EXPECT_EQ(OnlineManager::I->UserId(), player);
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  EXPECT_NE(OnlineManager::I->UserId(), player);
  EXPECT_EQ(GameData::I->Coin(), 670) << "the device keeps its progress";
}

// Two devices of one player, one after the other in this process.
struct TwoDevices : Account {
  const std::string phone = Bed::NewDataFolder(), tablet = Bed::NewDataFolder();
  void Use(const std::string& device) {
    Start(device);
    Bed::Until([] { return BaseMenu::IsShow("IngameMenu") || BaseMenu::IsShow("MainMenu"); }, 20, "the end of the start");
    if (BaseMenu::IsShow("IngameMenu")) {  // a newcomer's first level
      GameManager::I->StopGame(false);
      MainMenu::Return(false, false);
    }
    Bed::Run(1);
  }
  // As if the player had received the present for a first sign-in already, so that no window announces it.
  void UseWithoutPresent(const std::string& device) {
    Use(device);
    OnlineManager::I->Data.IsFirstTimeLoginSocial = true;
  }
  // The player signs in on the phone, which is in use. The tablet, which has a star of its own, takes over the phone's progress.
  void SignInOnBoth() {
    SignIn("ada");
    UseWithoutPresent(tablet);
    WinStar();
    SignIn("ada");
    Choose(true);
    UseWithoutPresent(tablet);
  }
  static void Pay(const char* transactionId) {
    const PackageInfo& pack = *GameIAP::GetPack(GameIAP::CoinPack1);
    GameIAP::I->GiveAgain({transactionId, {}, "", {pack.StoreId()}});
  }
  // After a sign-in, nothing else counts as won on this device.
  static void WinStar() { GameData::I->AddStar(1, HERE, REASON); }
  static int Paid() { return GameIAP::RewardsOf(*GameIAP::GetPack(GameIAP::CoinPack1)).front().Amount; }
  static void Choose(bool cloud) {
    Bed::WaitFor("SyncDataPopup", 10);
    Bed::Run(1);
    Bed::Tap(cloud ? "ButtonCloud" : "ButtonDevice");
    Bed::Run(1);
    Bed::Tap("ButtonConfirm");
    if (cloud) Bed::WaitFor("RestartGamePopup", 5);
    else Bed::Run(3);
  }
};

TEST_F(TwoDevices, TheWholeProgressComesAlong) {
  Use(phone);
  GameData& data = *GameData::I;
  data.SetCoin(500, HERE, REASON);
  for (int level = 0; level < 20; level++) {
    LevelUnlockData::I->BookPlay(level);
    LevelUnlockData::I->SetStar(level, 3);
    LevelUnlockData::I->SetLevelUnlock(level, true);
    data.UnlockNextLevel(level);
  }
  const int GUN = 3, CARD = 101;
  data.UnlockGun(GUN, true, {});
  data.AddStar(101, HERE, REASON);
  CollectionManager::I->IncreaseCardQuantity(CARD);
  DecorationData::I->SetHammerAmount(31);
  AdsManager::I->PurchaseRemoveAds();
  OnlineManager::I->Data.BlockList = {"rude"};  // as an older game has kept it
  ChatManager::I->OnAllDataLoaded();
  Pay("phone-1");
  SignIn("ada");
  int coins = data.Coin(), stars = data.GetStar();

  Use(tablet);
  GameData::I->SetCoin(7, HERE, REASON);
  WinStar();
  Pay("tablet-1");
  SignIn("ada");
  EXPECT_FALSE(Upload()) << "never over a copy that the player has not chosen against";
  Choose(true);
  EXPECT_EQ(GameData::I->Coin(), 7 + Paid()) << "this run ends as it was";

  std::string chosen = Files::Read(tablet + "/chosen_progress").value();
  for (const char* start : {"the first start", "one that follows a kill in mid-work"}) {
    Use(tablet);
    EXPECT_EQ(GameData::I->Coin(), coins + Paid()) << start;
    EXPECT_EQ(GameData::I->GetStar(), stars);
    EXPECT_EQ(GameData::I->MaxLevelPlayed(), 20);
    EXPECT_EQ(LevelUnlockData::I->GetPlayCount(5), 1);
    EXPECT_TRUE(GameData::I->IsUnlockGun(GUN));
    EXPECT_EQ(CollectionManager::I->GetCardQuantity(CARD), 1);
    EXPECT_EQ(DecorationData::I->HammerAmount(), 31);
    EXPECT_TRUE(AdsManager::I->IsAdsRemoved());
    EXPECT_TRUE(OnlineManager::I->IsBlockUser("rude"));
    EXPECT_TRUE(AuthenManager::I->IsUserGoogle());
    EXPECT_FALSE(Files::Exists(tablet + "/chosen_progress"));
    Bed::Run(5);
    EXPECT_FALSE(BaseMenu::IsShow(SyncDataPopup::identifier));
    EXPECT_TRUE(AccountCopy::I->OwnsWhatWasAgreed()) << "the copy has the tablet's payment, too";
    EXPECT_TRUE(Files::Write(tablet + "/chosen_progress", chosen));
  }
  Start(tablet);
  EXPECT_EQ(GameIAP::I->saveData.arrived.at(0).Amount, Paid()) << "he is told of the tablet's payment once";

  // The phone has done nothing since: it follows without a question.
  Use(phone);
  Bed::WaitFor("RestartGamePopup", 10);
  Use(phone);
  EXPECT_EQ(GameData::I->Coin(), coins + Paid());
}

TEST_F(TwoDevices, WhoeverChoosesThisDeviceKeepsItsPaymentsAndTheOthers) {
  Use(phone);
  GameData::I->SetCoin(500, HERE, REASON);
  Pay("phone-1");
  SignIn("ada");
  const PaidGoods& paid = OnlineManager::I->ProfileGame().paidGoods.at(0);
  EXPECT_EQ(paid.amounts.at(0), Paid()) << "older games on his other devices read nothing else";
  Use(tablet);
  GameData::I->SetCoin(7, HERE, REASON);
  WinStar();
  SignIn("ada");
  Bed::WaitFor("SyncDataPopup", 10);
  std::string guest = OnlineManager::I->UserId();
  server.Next("/userData", {.status = 1});
  Choose(false);
  EXPECT_TRUE(Result(OnlineManager::I->GetProfile()));
  EXPECT_EQ(OnlineManager::I->UserId(), guest) << "the cards that he has given would be lost";
  EXPECT_TRUE(Upload());
  EXPECT_NE(OnlineManager::I->UserId(), guest);
  EXPECT_EQ(GameData::I->Coin(), 7 + Paid());
  EXPECT_TRUE(AccountCopy::I->IsBackupAgreed());

  // A family's second account has nothing of that, and no question either: all that this device owns lies in Ada's copy.
  int adas = GameData::I->Coin();
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  WriteFromTablet({{"levelMax", 0}, {"resInt", {50, 0, 0, 0, 0}}}, "ben");
  SignIn("ben");
  Bed::WaitFor("RestartGamePopup", 10);
  Use(tablet);
  EXPECT_EQ(GameData::I->Coin(), 50);
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  SignIn("ada");
  Bed::WaitFor("RestartGamePopup", 10);
  Use(tablet);
  EXPECT_EQ(GameData::I->Coin(), adas);
}

// As an older game has noted it, or of a pack that is no longer sold.
TEST_F(TwoDevices, APaymentThatIsKnownByItsAmountsComesAlongEachTime) {
  for (const std::string& device : {phone, tablet}) {
    UseWithoutPresent(device);
    if (device == phone) SignIn("ada");
    Bed::Tap(Vec2(5, 5));
    GameData::I->SetCoin(70, HERE, REASON);
    WinStar();
    if (device == phone) {
      WriteFromTablet(
          {{"resInt", {9000, 0, 0, 0, 0}}, {"paidGoods", {{{"transactionId", "old-1"}, {"amounts", {1000, 0, 0, 0, 0}}}}}});
      Result(OnlineManager::I->GetProfileBackup());
    } else {
      SignIn("ada");
    }
    Choose(false);
    EXPECT_EQ(GameData::I->Coin(), 1070) << (device == phone ? "the first choice" : "the second one");
  }
}

// Their copies have fields alone; what support changes are fields, too.
TEST_F(TwoDevices, CopiesOfOlderAndNewerGames) {
  Use(phone);
  GameData::I->UnlockGun(3, true, {});
  SignIn("ada");
  Bed::Tap("BaseChestRewardPopup/ButtonClaim");
  Bed::Run(4);
  GameData::I->SetCoin(510, HERE, REASON);
  nlohmann::json older = {{"levelMax", 60},
                          {"totalStar", 70},
                          {"resInt", {9000, 0, 0, 0, 0}},
                          {"bestScores", std::vector<int>(60, 5630)},
                          {"paidGoods", {{{"transactionId", "old-1"}, {"amounts", {100, 0, 0, 0, 0}}}}}};
  WriteFromTablet(older);
  EXPECT_FALSE(Upload());
  Choose(true);
  Use(phone);
  EXPECT_EQ(GameData::I->Coin(), 9000);
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), 60);
  EXPECT_EQ(GameData::I->GetStar(), 70);
  int lowestReplaced = ReplacedLevels::I->editions[0].replaced[0];  // so the level before it is still the same
  for (const auto& edition : ReplacedLevels::I->editions) lowestReplaced = std::min(lowestReplaced, edition.replaced[0]);
  const int replaced = lowestReplaced - 1;  // by its index
  EXPECT_EQ(LevelUnlockData::I->GetScore(replaced - 1), 5630);
  EXPECT_EQ(LevelUnlockData::I->GetScore(replaced), 0) << "it is about the level that was there before";
  LevelUnlockData::I->SetScore(replaced, 3100);
  EXPECT_TRUE(GameData::I->IsUnlockGun(3)) << "it never lay in such a copy";
  int hammers = GameData::I->GetBoosterAmount(BoosterType::Hammer);
  GameData::I->GiveUnlockGift(BoosterType::Hammer);
  EXPECT_EQ(GameData::I->GetBoosterAmount(BoosterType::Hammer), hammers) << "its levels brought that gift where they were won";

  Bed::Until([] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
  EXPECT_TRUE(Upload());
  nlohmann::json helped = nlohmann::json::parse(Json::Write(OnlineManager::I->ProfileGame()));
  Result(OnlineManager::I->GetProfileBackup());
  helped["progress"] = OnlineManager::I->CloudData().progress;
  // Games from before 1 January 2027 know no editions of the levels, and send the scores back without theirs.
  helped.erase("levelEdition");
  helped["resInt"][0] = 12345;
  WriteFromTablet(helped);
  Result(OnlineManager::I->GetProfileBackup());
  Bed::WaitFor("RestartGamePopup", 10);
  Use(phone);
  EXPECT_EQ(GameData::I->Coin(), 12345);
  EXPECT_EQ(LevelUnlockData::I->GetScore(replaced), 3100);

  Bed::Until([] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
  helped["progress"] = "99 what nobody can read yet";
  WriteFromTablet(helped);
  EXPECT_FALSE(Upload());
  Bed::WaitFor("NewVersionPopup", 10);
  EXPECT_EQ(GameData::I->Coin(), 12345);
}

// "All there!" is swept away, as by a level that begins, or a late answer brings something behind it. What came by itself before
// the player's first touch is no reason to ask again.
TEST_F(TwoDevices, WhatComesAfterTheChoiceIsNotLost) {
  for (std::string account : {"swept", "late", "untouched"}) {
    const std::string device = Bed::NewDataFolder();
    const bool isUntouched = account == "untouched";
    UseWithoutPresent(device);
    SignIn(account);
    if (isUntouched) {
      Use(device);
      Bed::Until([] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
      GameData::I->SetCoin(510, HERE, REASON);
    }
    WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}}, account);
    Result(OnlineManager::I->GetProfileBackup());
    Bed::WaitFor("RestartGamePopup", 10);
    if (account == "swept") BaseMenu::PopAllLayer(eUILayer::Popup);
    if (isUntouched) Bed::Tap(Vec2(5, 5));
    else GameData::I->SetCoin(510, HERE, REASON);
    if (account != "swept") {
      Engine::SetPaused(true);  // as "Close game" does, or a phone that ends a sleeping game
      EXPECT_EQ(Files::Exists(device + "/chosen_progress"), isUntouched);
      Engine::SetPaused(false);
      Use(device);
    }
    if (!isUntouched) Bed::WaitFor("SyncDataPopup", 20);
    EXPECT_EQ(GameData::I->Coin(), isUntouched ? 9000 : 510);
    EXPECT_FALSE(Files::Exists(device + "/chosen_progress"));
  }
}

// The player signs in as "adda" by mistake, and then as "ada". That account has a copy already, or gets the player's own.
TEST_F(TwoDevices, ASlipInTheNameCostsNothing) {
  for (bool hasCopy : {true, false}) {
    const std::string device = Bed::NewDataFolder(), slip = hasCopy ? "adda" : "addda", name = hasCopy ? "ada" : "aada";
    UseWithoutPresent(device);
    Pay("guest-1");
    WinStar();
    WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}}, name, "");
    if (hasCopy) WriteFromTablet({{"levelMax", 3}, {"resInt", {60, 0, 0, 0, 0}}}, slip, "");
    SignIn(slip);
    if (hasCopy) Bed::WaitFor("SyncDataPopup", 10);
    SignIn(name);
    Bed::Run(1);
    Bed::WaitFor("SyncDataPopup", 10);
    EXPECT_EQ(static_cast<SyncDataPopup*>(BaseMenu::GetMenu(SyncDataPopup::identifier))->Cloud->TextLevel->values.Get("Level"),
              "40");
    Choose(true);
    Use(device);
    EXPECT_EQ(GameData::I->Coin(), 9000 + Paid());
  }
}

TEST_F(TwoDevices, AFullDiskTearsNoProgressApart) {
  ExpectError("No space left on device");
  Use(phone);
  SignIn("ada");
  int guns = SyncDataPopup::ChoiceOf(eChoice::Cloud).guns;
  Files::FailWrites(true);
  GameData::I->UnlockGun(3, true, {});
  GameData::I->SetCoin(7, HERE, REASON);
  EXPECT_TRUE(Upload());
  Files::FailWrites(false);
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 7);
  EXPECT_EQ(SyncDataPopup::ChoiceOf(eChoice::Cloud).guns, guns + 1);
}

// Prizes that are paid by themselves come in the account's progress, too: they are no reason to ask which progress the player
// wants.
TEST_F(TwoDevices, OnlyWhatHeDidHimselfIsAQuestion) {
  Use(phone);
  SignIn("ada");
  for (bool hasPlayed : {false, true}) {
    Use(phone);
    Bed::Until([] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
    if (hasPlayed) Bed::Tap(Vec2(5, 5));
    GameData::I->SetCoin(GameData::I->Coin() + 5, HERE, REASON);
    SaveGameManager::I->Save();
    if (!hasPlayed) Use(phone);  // the player has only looked
    WriteFromTablet({{"levelMax", 40}, {"resInt", {9000 + hasPlayed, 0, 0, 0, 0}}});
    Result(OnlineManager::I->GetProfileBackup());
    Bed::WaitFor(hasPlayed ? "SyncDataPopup" : "RestartGamePopup", 10);
  }
}

// Ada has won a level at the school's computer, and has signed out. The next child there gets her own progress. She is asked only if
// somebody has won stars since: a prize of Ada's that came overnight lies in Ada's account, too.
TEST_F(TwoDevices, AnotherChildsProgressIsAQuestionOnlyForItsStars) {
  for (int stars : {0, 3}) {
    UseWithoutPresent(stars == 0 ? phone : tablet);
    WriteFromTablet({{"levelMax", 9}, {"resInt", {400, 0, 0, 0, 0}}}, "eve", "");
    GameData::I->AddStar(30, HERE, REASON);
    SignIn("ada" + std::to_string(stars));
    ASSERT_TRUE(Result(AuthenManager::I->SignOut()));
    GameData::I->SetCoin(GameData::I->Coin() + 5000, HERE, REASON);
    GameData::I->AddStar(stars, HERE, REASON);
    SignIn("eve");
    Bed::WaitFor(stars == 0 ? "RestartGamePopup" : "SyncDataPopup", 10);
  }
  EXPECT_FALSE(static_cast<SyncDataPopup*>(BaseMenu::GetMenu(SyncDataPopup::identifier))->Device->Tag->ActiveSelf())
      << "5000 coins of another child must not tempt her";
}

// The phone is lost right after the claim, whether the server has deleted the mail or not.
TEST_F(TwoDevices, ClaimedMailComesAlongAsClaimed) {
  for (bool isDeleted : {false, true}) {
    const std::string lost = Bed::NewDataFolder(), next = Bed::NewDataFolder(), name = isDeleted ? "ada" : "ben";
    Use(lost);
    SignIn(name);
    std::string gift = GetMail();
    int before = GameData::I->Coin();
    if (!isDeleted) server.Next("/api/user/gift", {.status = 1});
    GiftBox::I->Claim({gift});
    int coins = GameData::I->Coin();
    EXPECT_GT(coins, before);
    Bed::Run(2);
    EXPECT_EQ(ClaimedGifts::I->Waiting().empty(), isDeleted);

    Use(next);
    WinStar();
    SignIn(name);
    Choose(true);
    Use(next);
    EXPECT_EQ(GameData::I->Coin(), coins);
    Result(OnlineManager::I->UpdateGiftData());
    EXPECT_TRUE(OnlineManager::I->GiftInbox().empty());
  }
}

// The player opens the mail before the phone hears of the tablet, also on a slow line, and then takes the tablet's progress, in
// which the mail is still unopened.
TEST_F(TwoDevices, MailLiesThereAgainWithTheOtherProgress) {
  for (bool isSlow : {false, true}) {
    const std::string device = Bed::NewDataFolder(), account = isSlow ? "ada" : "ben";
    UseWithoutPresent(device);
    SignIn(account);
    Result(OnlineManager::I->GetProfileBackup());
    nlohmann::json further = nlohmann::json::parse(Json::Write(OnlineManager::I->CloudData()));
    further["resInt"][0] = 9000;
    std::string gift = GetMail();
    WriteFromTablet(further, account);
    if (isSlow) server.Next("/userData", {.times = 3, .silent = true});
    GiftBox::I->Claim({gift});
    Bed::Run(2);
    Bed::Tap("BaseChestRewardPopup/ButtonClaim");
    Bed::WaitFor("SyncDataPopup", 60);
    OnlineManager::I->Data.GiftInbox = {{.giftId = "7"}};  // It was claimed on the tablet, and is gone from the server.
    Choose(true);
    Use(device);
    Result(OnlineManager::I->UpdateGiftData());
    ASSERT_EQ(OnlineManager::I->GiftInbox().size(), 1u) << account;
    EXPECT_EQ(OnlineManager::I->GiftInbox()[0].giftId, gift);
  }
}

// The next player on this device hears everybody, and the account brings its own muted players back.
TEST_F(TwoDevices, MutedPlayersComeAndGoWithTheAccount) {
  Use(phone);
  OnlineManager* online = OnlineManager::I;
  online->Data.IsFirstTimeLoginSocial = true;  // without its present
  SignIn("ada");
  Result(online->GetProfileBackup());
  online->BlockUser("loud");
  ASSERT_TRUE(Result(AuthenManager::I->SignOut()));
  EXPECT_FALSE(online->IsBlockUser("loud"));
  SignIn("ada");
  Bed::Until([&] { return online->IsBlockUser("loud"); }, 20, "the account's muted players");

  // The account is lost before its copy has heard of another one.
  Bed::Until([&] { return AccountCopy::I->HasAgreedWith(AuthenManager::I->GetSocialId()); }, 20, "the agreement");
  online->BlockUser("rude");
  AuthenManager::I->SignOutHere();
  EXPECT_FALSE(online->IsBlockUser("rude"));
  SignIn("ada");
  Bed::Until([&] { return online->IsBlockUser("rude"); }, 20, "who was muted last");
}

// What is muted here since both agreed is in no copy. What was lifted on the other device stays so.
TEST_F(TwoDevices, WhomHeMutesStaysMuted) {
  OnlineManager* online = nullptr;
  auto use = [&](const std::string& device) {
    UseWithoutPresent(device);
    online = OnlineManager::I;
  };
  use(phone);
  GameData::I->SetCoin(500, HERE, REASON);
  online->BlockUser("loud");
  SignInOnBoth();
  online = OnlineManager::I;
  EXPECT_TRUE(online->IsBlockUser("loud"));
  online->BlockUser("rude");
  SaveGameManager::I->Save();

  use(phone);
  online->UnblockUser("loud");
  Bed::Until([&] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
  Bed::Tap(Vec2(5, 5));
  GameData::I->SetCoin(900, HERE, REASON);
  EXPECT_TRUE(Upload());
  use(tablet);
  Bed::WaitFor("RestartGamePopup", 10);
  use(tablet);
  EXPECT_EQ(GameData::I->Coin(), 900);
  EXPECT_TRUE(online->IsBlockUser("rude"));
  EXPECT_FALSE(online->IsBlockUser("loud"));
}

// The player joins a race on the phone and puts it away. Nothing was won yet, but the tablet must know that the player takes part.
TEST_F(TwoDevices, WhatWasOnlyBegunComesAlong) {
  UseWithoutPresent(phone);
  SignInOnBoth();
  UseWithoutPresent(phone);
  Bed::Until([] { return AccountCopy::I->IsBackupAgreed(); }, 20, "the account's copy");
  Bed::Tap(Vec2(5, 5));
  GameData::I->CountJoinedEvent();
  Engine::SetPaused(true);
  Bed::Run(1);
  Engine::SetPaused(false);
  Bed::Run(3);
  UseWithoutPresent(tablet);
  Bed::WaitFor("RestartGamePopup", 10);
  UseWithoutPresent(tablet);
  EXPECT_EQ(GameData::I->Data.joinedEvents, 1);
}

// The server's data comes back from an older day, or another server answers.
TEST_F(TwoDevices, AnOldCopyTakesNothingAway) {
  using enum eBackup;
  UseWithoutPresent(phone);
  SignIn("ada");
  auto copyWith = [&](int coins) {
    Bed::Tap(Vec2(5, 5));
    GameData::I->SetCoin(coins, HERE, REASON);
    EXPECT_TRUE(Upload());
    Result(OnlineManager::I->GetProfileBackup());
    return nlohmann::json::parse(Json::Write(OnlineManager::I->CloudData()));
  };
  const nlohmann::json yesterday = copyWith(500);
  nlohmann::json byTablet = yesterday, newest = copyWith(700);
  for (nlohmann::json* copy : {&byTablet, &newest}) (*copy)["writes"]["devices"].push_back({{"name", "tablet"}, {"count", 1}});
  byTablet["resInt"][0] = 550;
  newest["resInt"][0] = 900;
  newest.erase("progress");

  WriteFromTablet(yesterday);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(Conflict));
  Bed::Run(5);
  EXPECT_FALSE(BaseMenu::IsShow("RestartGamePopup") || BaseMenu::IsShow(SyncDataPopup::identifier));
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 700) << "this device's progress has taken its place";

  byTablet.erase("progress");
  WriteFromTablet(byTablet);
  Result(OnlineManager::I->GetProfileBackup());
  Choose(false);
  EXPECT_EQ(GameData::I->Coin(), 700);

  newest["writes"]["devices"][0]["count"] = 100;
  WriteFromTablet(newest);
  Result(OnlineManager::I->GetProfileBackup());
  Bed::WaitFor("RestartGamePopup", 10);
  Use(phone);
  EXPECT_EQ(GameData::I->Coin(), 900);

  // A server that doesn't know the player signs the player out. What was won here since is still a question when the player comes back.
  newest["resInt"][0] = 50;
  WriteFromTablet(newest);
  server.Next("/user-gg/authenticate", {.status = 3});
  Start(phone);
  Home::SetStep(eHomeStep::WelcomeBack, {.run = [] { return Home::CRWaitToShowPopup("Popup/SettingPopup"); }});
  Bed::WaitFor("MessageMenu", 20);
  Bed::Run(1.5);
  EXPECT_TRUE(BaseMenu::IsShow("MessageMenu") && !CanvasManager::IsPopupShown()) << "nothing greets him before he has read it";
  Bed::WaitFor("SettingPopup", 10);
  Bed::Run(1);
  Bed::Tap("SettingPopup/closeButton");
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
  WinStar();
  SignIn("ada");
  Bed::WaitFor("SyncDataPopup", 10);
}

// Ada and Ben take turns at one computer. Then the administrator brings yesterday's data back.
TEST_F(TwoDevices, WhatWasWonSinceTheServersOlderDataGoesOn) {
  for (bool isBenThere : {true, false}) {
    const std::string computer = Bed::NewDataFolder(), ada = isBenThere ? "ada" : "eve";
    UseWithoutPresent(computer);
    SignIn(ada);
    Result(OnlineManager::I->GetProfileBackup());
    const nlohmann::json yesterday = nlohmann::json::parse(Json::Write(OnlineManager::I->CloudData()));
    Bed::Tap(Vec2(5, 5));
    GameData::I->AddStar(30, HERE, REASON);
    EXPECT_TRUE(Upload());
    const std::string hash = OnlineManager::I->ProfileHash();
    ASSERT_TRUE(Result(AuthenManager::I->SignOut()));
    if (isBenThere) {
      WriteFromTablet({{"levelMax", 9}, {"resInt", {400, 0, 0, 0, 0}}}, "ben", "");
      SignIn("ben");
      Bed::WaitFor("RestartGamePopup", 10);
      Use(computer);
      EXPECT_EQ(GameData::I->Coin(), 400);
      ASSERT_TRUE(Result(AuthenManager::I->SignOut()));
    }
    WriteFromTablet(yesterday, ada, hash);
    SignIn(ada);
    if (isBenThere) {
      Bed::WaitFor("RestartGamePopup", 10);
      Use(computer);
    }
    Bed::Run(5);
    EXPECT_FALSE(BaseMenu::IsShow(SyncDataPopup::identifier));
    EXPECT_EQ(GameData::I->GetStar(), 30);
    EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(eBackup::Same));
    EXPECT_EQ(OnlineManager::I->CloudData().totalStar, 30) << "the server has it again, for the player's other devices";
  }
}

TEST_F(TwoDevices, WhoDeletesAllSparesThoseWhoSignedOutHere) {
  UseWithoutPresent(phone);
  auto kept = [&] {
    SaveGameManager::I->Save();
    return std::ranges::count_if(Files::List(phone), [](const std::string& name) { return name.starts_with("account_"); });
  };
  for (const char* name : {"ada", "ben"}) {
    SignIn(name);
    ASSERT_TRUE(Result(AuthenManager::I->SignOut()));
  }
  EXPECT_EQ(kept(), 2);
  SignIn("ada");
  EXPECT_TRUE(Result(AccountCopy::I->DeleteProfileBackup()));
  EXPECT_EQ(kept(), 1);
}

// On a line that brings all but the copy.
TEST_F(TwoDevices, NobodyWaitsLongForWhatHeHasNotAskedFor) {
  Use(phone);
  SignIn("ada");
  Bed::Tap("BaseChestRewardPopup/ButtonClaim");
  Bed::Run(4);
  WriteFromTablet({{"levelMax", 60}, {"resInt", {9000, 0, 0, 0, 0}}});
  server.Next("/userData", {.times = 5, .silent = true});
  OnlineManager::I->PostProfile();
  Bed::WaitFor("SimpleLoading", 5);
  Bed::Run(4);
  EXPECT_FALSE(BaseMenu::IsShow("SimpleLoading"));
  Bed::WaitFor("RestartGamePopup", 120);
}

// Both devices play and pay at random, and answers get lost. Each payment stays, once; what the player has won goes only when the
// player chooses so.
TEST_F(TwoDevices, NothingGoesWithoutAQuestion) {
  Random random(5);
  const std::string* devices[] = {&phone, &tablet};
  size_t now = 0, payments = 0;
  std::map<int, int> before;  // each sum that the player has won, and the sum before it
  std::set<int> refused;  // sums that the player has chosen against
  auto won = [](int coins, const std::vector<PaidGoods>& paid) { return coins - Paid() * int(paid.size()); };
  auto wonHere = [&] { return won(GameData::I->Coin(), OnlineManager::I->ProfileGame().paidGoods); };
  auto isIn = [&](int old, int sum) {
    while (sum != old && before.contains(sum)) sum = before[sum];
    return sum == old;
  };
  auto settle = [&] {
    for (bool isClosed = true; isClosed;) {
      Bed::Run(5);
      bool isAsked = BaseMenu::IsShow(SyncDataPopup::identifier), choosesCloud = random.Range(0, 2) == 0;
      if (isAsked) {
        const ProfileFullInfo& copy = OnlineManager::I->CloudData();
        refused.insert(choosesCloud ? wonHere() : won(copy.resInt[0], copy.paidGoods));
        Choose(choosesCloud);
      }
      isClosed = BaseMenu::IsShow("Popup/RestartGamePopup");
      if (!isClosed) break;
      int old = wonHere();
      Use(*devices[now]);
      bool isRefused = std::ranges::any_of(refused, [&](int sum) { return isIn(old, sum); });
      EXPECT_TRUE(isAsked || isRefused || isIn(old, wonHere())) << old << " went for " << wonHere();
    }
  };
  for (now = 0; now < 2; now++) {
    UseWithoutPresent(*devices[now]);
    SignIn("ada");
    settle();
  }
  for (int step = 0; step < 40; step++) {
    int act = random.Range(0, 6);
    if (act < 2) {
      now = (now + size_t(act)) % 2;
      Use(*devices[now]);
      settle();
    } else if (act < 4) {
      int old = wonHere();
      Bed::Tap(Vec2(5, 5));
      GameData::I->SetCoin(GameData::I->Coin() + random.Range(1, 100000), HERE, REASON);
      before[wonHere()] = old;
    } else if (act < 5) {
      Pay(("paid-" + std::to_string(++payments)).c_str());
    } else {
      if (random.Range(0, 2) == 0) server.Next("/userData", {.times = 3, .silent = true});
      Engine::SetPaused(true);
      Bed::Frames(random.Range(1, 90));
      Engine::SetPaused(false);
      settle();
    }
    SaveGameManager::I->Save();
  }
  for (int visit = 0; visit < 4; visit++) {
    now = size_t(visit) % 2;
    Use(*devices[now]);
    Bed::Run(20);
    settle();
  }
  std::set<std::string> held;
  for (const PaidGoods& paid : OnlineManager::I->ProfileGame().paidGoods) EXPECT_TRUE(held.insert(paid.transactionId).second);
  EXPECT_EQ(held.size(), payments);
}

// After a year, the list of payments has left out the older ones. A device that still has them doesn't bring their goods again, but what it
// alone has paid comes along, however long ago that was.
TEST_F(Account, OldPaymentsAreKnownWithoutTheirNames) {
  Start();
  const PackageInfo& pack = *GameIAP::GetPack(GameIAP::CoinPack1);
  auto payment = [&](const char* device, int number) {
    const std::string name = device + ("-" + std::to_string(1767312000 + number)) + "-" + std::to_string(number) + "-4077";
    return PaidGoods{.transactionId = name, .amounts = {}, .account = "", .order = {pack.StoreId()}};
  };
  ProfileFullInfo tablet;
  for (int i = 1; i <= 2000; i++) {
    OnlineManager::I->Data.ProfileGame.paidGoods.push_back(payment("0123abcd", i));
    if (i <= 50) tablet.paidGoods.push_back(payment("0123abcd", i));
  }
  tablet.paidGoods.push_back(payment("tablet00", 3));
  SignIn("ada");
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(eBackup::Same));
  const ProfileFullInfo& copy = OnlineManager::I->CloudData();
  EXPECT_EQ(copy.paidGoods.size(), 300u);
  const std::vector<PaidGoods> missing = copy.Missing(tablet, AuthenManager::I->GetSocialId());
  ASSERT_EQ(missing.size(), 1u);
  EXPECT_TRUE(missing[0].transactionId.starts_with("tablet00"));
}

TEST_F(Account, ARefusedProgressIsNoSecret) {
  Start();
  server.Next("/userData", {.status = 3});  // The account has no copy yet.
  server.Next("/userData", {.status = 4});
  SignIn("ada");
  Bed::WaitFor("MessageMenu", 5);
  EXPECT_EQ(static_cast<MessageMenu*>(BaseMenu::GetMenu(MessageMenu::identifier))->TextMessage->term,
            "MessageConnectedWithoutCopy_Name");
  BaseMenu::Show(SocialLogoutPopup::identifier);
  Bed::Run(1);
  Bed::Tap("SocialLogoutPopup/yes");
  Bed::Run(2);
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
  EXPECT_EQ(static_cast<MessageMenu*>(BaseMenu::GetMenu(MessageMenu::identifier))->TextMessage->term, "MessageNotUploaded_Name");
}

TEST_F(Account, WhoSignsOutWhileAnotherDeviceIsAheadChoosesFirst) {
  Start();
  SignIn("ada");
  server.Next("/userData", {.times = 3, .http = 503});
  EXPECT_FALSE(Upload());
  WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}});
  BaseMenu::Show(SocialLogoutPopup::identifier);
  Bed::Run(1);
  Bed::Tap("SocialLogoutPopup/yes");
  Bed::Run(3);
  EXPECT_TRUE(AccountCopy::I->HasCloudData());
  EXPECT_TRUE(AuthenManager::I->IsAuthenedSocial()) << "else his choice can't be told to the server";
}

TEST_F(Account, WhoseKeyHasExpiredSignsOutWithOneTap) {
  Start();
  SignIn("ada");
  server.Next("/userData", {.times = 3, .http = 401});
  BaseMenu::Show(SocialLogoutPopup::identifier);
  Bed::Run(1);
  Bed::Tap("SocialLogoutPopup/yes");
  Bed::Run(8);
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
}

// The player has deleted the account on the tablet.
TEST_F(Account, WhoseAccountIsGoneHearsOfItInThisRun) {
  Start();
  SignIn("ada");
  std::string tablet = nlohmann::json::parse(server.Handle({"POST", "/user-guest/create", "{}"}).body)["data"]["accessToken"];
  nlohmann::json key = {{"accessToken", AuthenManager::I->GetSocialAccessToken()}};
  server.Handle({"DELETE", "/userData", key.dump(), tablet});
  GameData::I->SetCoin(900, HERE, REASON);
  EXPECT_FALSE(Upload());
  Bed::Until([] { return AuthenManager::I->IsLossUntold(); }, 60, "the loss");
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
}

// The administrator has given the account a new word, and the game hears of it with its next call. Progress stays here, the name
// waits in the account.
TEST_F(Account, ANewWordSignsTheGameOut) {
  Start();
  GameDataProfile::I->SetUserName("Wolke");
  SignIn("ada");
  const int coins = GameData::I->Coin();
  server.Handle({"POST", "/home/newword", R"({"account":"ada"})"});
  OnlineManager::I->PostProfile();
  Bed::Until([] { return AuthenManager::I->IsUserGuest(); }, 20, "the end of the sign-in");
  Bed::Run(1);
  EXPECT_TRUE(AuthenManager::I->IsLossUntold()) << "the player reads it at home";
  EXPECT_GE(GameData::I->Coin(), coins);
  EXPECT_NE(GameDataProfile::I->UserName(), "Wolke");
  const std::string key = AuthenManager::GameAccessToken(eUserAuthenType::Guest);
  const nlohmann::json seen = nlohmann::json::parse(server.Handle({"GET", "/api/user", "", key}).body);
  EXPECT_EQ(seen["userData"]["username"], GameDataProfile::I->UserName()) << "others see this device's player under that name, too";
}

// The administrator has brought back a copy of the database that is older than this device's sign-in.
TEST_F(Account, AServerThatHasForgottenTheKeySignsTheGameOut) {
  Start();
  SignIn("ada");
  server.Next("/user-gg/authenticate", {.times = 5, .status = 4});
  AuthenManager::I->RestartAuthentication();
  Bed::Until([] { return AuthenManager::I->IsUserGuest(); }, 60, "the end of the sign-in");
  EXPECT_TRUE(AuthenManager::I->IsLossUntold());
}

// A class shares an account, and all start their games in the same minute. Each login uses up the nonce of the others.
TEST_F(Account, OtherLoginsSignNobodyOut) {
  Start();
  SignIn("ada");
  auto ask = [&](const char* method, const std::string& path, const nlohmann::json& body = nlohmann::json::object()) {
    return nlohmann::json::parse(server.Handle({method, path, body.dump()}).body);
  };
  const std::string identity = ask("POST", "/home/signin", {{"account", "ada"}, {"word", "secret"}})["idToken"];
  const nlohmann::json classmate = ask("POST", "/user-gg/create", {{"idToken", identity}})["data"]["user"];
  const std::string id = classmate["id"], key = classmate["token"];
  server.Next("/user-gg/authenticate", {.times = 2, .status = 4});  // The first two tries come too late.
  AuthenManager::I->RestartAuthentication();
  for (int second = 0; second < 40; second++) {
    Bed::Run(1);
    const std::string nonce = ask("GET", "/user-gg/nonce?id=" + id)["nonce"];
    if (!AuthenManager::I->IsAuthenedSocial())
      ask("POST", "/user-gg/authenticate", {{"id", id}, {"sig", Encoding::Md5(key + nonce)}});
  }
  EXPECT_TRUE(AuthenManager::I->IsAuthenedSocial());
}

// It has no keys of single devices, and a name belongs to one user of its computer.
TEST_F(Account, AnOlderServerIsUnderstood) {
  Start();
  server.Next("/home/signin", {.status = 11});
  AuthenManager::I->LoginGoogle();
  Bed::WaitFor("SignInSheet", 5);
  auto& sheet = *static_cast<SignInSheet*>(BaseMenu::GetMenu(SignInSheet::identifier));
  sheet.InputAccount->SetText("ada");
  Bed::Run(0.6);
  Bed::Tap("SignInSheet/ButtonSignIn");
  Bed::Run(1);
  EXPECT_EQ(sheet.TextContent->term, "SignInSheetTaken_Name");
  Bed::Tap("SignInSheet/ButtonCancel");
  Bed::Run(2);

  SignIn("eve");
  server.Next("/home/signout", {.times = 3, .http = 503});
  EXPECT_FALSE(Result(AuthenManager::I->SignOut())) << "the server still takes this device for hers";
  EXPECT_TRUE(AuthenManager::I->IsUserGoogle());
  server.Next("/home/signout", {.times = 3, .http = 404});
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
}

// The window stays as it is under the player's finger, whatever the server tells. A copy that has changed since is a new question.
TEST_F(Account, NobodyChoosesACopyThatHasChanged) {
  Start();
  SignIn("ada");
  MainMenu::Return(false, false);
  Bed::WaitFor("BaseChestRewardPopup", 10);
  Bed::Run(1);
  Bed::Tap("BaseChestRewardPopup/ButtonClaim");
  Bed::Run(4);
  GameData::I->SetCoin(510, HERE, REASON);
  std::string hash = WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}});
  Result(OnlineManager::I->GetProfileBackup());
  Bed::WaitFor("SyncDataPopup", 5);
  Bed::Run(1);
  Bed::Tap("ButtonDevice");
  WriteFromTablet({{"levelMax", 40}, {"resInt", {9500, 0, 0, 0, 0}}}, "ada", hash);
  OnlineManager::I->PostProfile();
  Engine::SetPaused(true);
  Engine::SetPaused(false);
  Bed::Run(3);
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 9000) << "as he reads there";
  Bed::Tap("ButtonConfirm");
  Bed::Run(3);
  Bed::WaitFor("SyncDataPopup", 5);
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 9500);

  // A player who leaves this window leaves the account. Without an answer from the server the player stays, and is asked again.
  std::string player = OnlineManager::I->UserId();
  server.Next("/home/signout", {.times = 3, .http = 503});
  Bed::Run(1);
  Bed::Tap("SyncDataPopup/closeButton");
  Bed::Run(3);
  EXPECT_FALSE(AuthenManager::I->IsUserGuest());
  EXPECT_FALSE(BaseMenu::IsShow(SyncDataPopup::identifier));
  Bed::WaitFor("SyncDataPopup", 20);
  Bed::Run(1);
  Bed::Tap("SyncDataPopup/closeButton");
  Bed::Run(5);
  EXPECT_TRUE(AuthenManager::I->IsUserGuest());
  EXPECT_NE(OnlineManager::I->UserId(), player);
  EXPECT_EQ(GameData::I->Coin(), 510);
  EXPECT_FALSE(BaseMenu::IsShow(SyncDataPopup::identifier));
  EXPECT_FALSE(DataConflict::IsConflictDataServer()) << "each level would lead him home";
}

// What is one player's, on the device where another one plays next.
TEST_F(TwoDevices, TeamAndReportsBelongToTheirPlayer) {
  Use(tablet);
  GameData::I->SetMaxLevelPlayed(30);
  OnlineManager::I->Data.IsFirstTimeLoginSocial = true;  // without its present
  SignIn("ada");
  auto teams = Result(OnlineManager::I->GetFindTeamAll(ePage::First));
  ASSERT_TRUE(teams && !teams->empty());
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[0].teamid)));
  EXPECT_TRUE(Upload());

  // Her phone owns the same: both agree without a word.
  Result(OnlineManager::I->GetProfileBackup());
  nlohmann::json same = nlohmann::json::parse(Json::Write(OnlineManager::I->CloudData()));
  same["writes"]["devices"].push_back({{"name", "phone"}, {"count", 1}});
  WriteFromTablet(same);
  server.Next("/userData/resolveRestore", {.delay = 2});
  Result(OnlineManager::I->GetProfileBackup());
  Bed::Run(1);
  GameData::I->SetCoin(GameData::I->Coin() + 200, HERE, REASON);
  Bed::Run(4);
  EXPECT_EQ(Seen("POST /userData/resolveRestore"), 1);
  EXPECT_FALSE(AccountCopy::I->OwnsWhatWasAgreed()) << "a code has brought coins before the answer came";
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);

  std::vector<UserLiveOpsLogBodyData>& reports = LiveOpsTrackingManager::I->Data.QueueLogs;
  auto waiting = [&] { return std::ranges::count(reports, "teamgift", &UserLiveOpsLogBodyData::logName); };
  Bed::Run(10);
  server.Next("/tracking/userlogs", {.times = 6, .http = 404});  // at once, and as the player signs out
  LiveOpsTrackingManager::I->PostLog_TeamGift("gift", "pack", "");
  ChatManager::I->SetLastAskHelpTime(ChatManager::GetCurrentTimestamp());
  Bed::Run(1);
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  EXPECT_FALSE(TeamManager::IsInTeam());
  EXPECT_TRUE(ChatManager::I->IsAskHelpEnable()) << "the next child at this computer hasn't asked yet";
  TeamManager::NoteRemoved();
  LiveOpsTrackingManager::I->PostLog_EventUser("theirs", "", {}, "");
  Bed::Run(10);
  EXPECT_EQ(waiting(), 1) << "it would go to the guest's team";
  EXPECT_EQ(reports.size(), 1u);

  SignIn("ada");
  Bed::Run(5);
  EXPECT_FALSE(BaseMenu::IsShow(SyncDataPopup::identifier));
  EXPECT_FALSE(BaseMenu::IsShow("Popup/RestartGamePopup"));
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid) << "asked for at once";
  EXPECT_EQ(waiting(), 0);
  OnlineManager::I->UpdateNewUserIdGuest("somebody");
  TeamManager::LeaveTeam();
  EXPECT_FALSE(TeamManager::TakeRemoved()) << "it was the guest's";
}

// Two home servers, which know nothing of each other.
TEST_F(TwoDevices, WhoChangesTheServerTakesHisProgressAlong) {
  TestServer club({.seed = 2});
  Use(phone);
  GameData::I->SetMaxLevelPlayed(30);
  SignIn("ada");
  auto teams = Result(OnlineManager::I->GetFindTeamAll(ePage::First));
  ASSERT_TRUE(teams && !teams->empty());
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[0].teamid)));
  GiftBox::I->Claim({GetMail()});
  EXPECT_TRUE(Upload());
  int coins = GameData::I->Coin();

  playedWith = &club;
  Use(phone);
  Bed::WaitFor("MessageMenu", 10);
  EXPECT_TRUE(AuthenManager::I->IsUserGuest()) << "there \"ada\" may be somebody else";
  EXPECT_EQ(GameData::I->Coin(), coins);
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), 30);
  EXPECT_FALSE(TeamManager::IsInTeam());
  club.Handle({"POST", "/giftcode/apply", R"({"code":"THANKYOU"})", UWRManager::TokenAuthorized()});
  Result(OnlineManager::I->UpdateGiftData());
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty()) << "he has had it";
  Bed::Tap(Vec2(5, 5));
  GameData::I->SetCoin(coins + 200, HERE, REASON);
  WinStar();
  SaveGameManager::I->Save();

  playedWith = &server;
  Use(phone);
  EXPECT_FALSE(TeamManager::IsInTeam());
  SignIn("ada");
  Choose(false);
  EXPECT_EQ(GameData::I->Coin(), coins + 200);
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);
  EXPECT_TRUE(AccountCopy::I->OwnsWhatWasAgreed());
}

// Each user of a computer may have a server, and whoever comes first runs theirs for all.
TEST_F(TwoDevices, AGuestIsKnownAgainAtEachServer) {
  TestServer brothers({.seed = 2});
  std::map<TestServer*, std::string> players;
  for (int day = 0; day < 4; day++) {
    playedWith = day % 2 == 0 ? &server : &brothers;
    Use(phone);
    const std::string& player = players.try_emplace(playedWith, OnlineManager::I->UserId()).first->second;
    EXPECT_EQ(OnlineManager::I->UserId(), player) << day;
  }
}

TEST_F(Account, WhoseAccountAnswersNoMoreCanLeaveIt) {
  Start();
  SignIn("ada");
  server.Next("/user-gg/authenticate", {.times = 1000, .status = 1});
  AuthenManager::I->RestartAuthentication();
  BaseMenu::Show(SocialLogoutPopup::identifier);
  Bed::Run(1);
  Bed::Tap("SocialLogoutPopup/yes");
  Bed::Until([] { return AuthenManager::I->IsUserGuest(); }, 20, "the end of the sign-in");
  Bed::Run(1);
  EXPECT_TRUE(BaseMenu::IsShow("MessageMenu"));
  EXPECT_TRUE(AuthenManager::IsAuthenedGuest());
}

TEST_F(Account, UploadsWaitForEachOther) {
  Start();
  SignIn("ada");
  server.Next("/userData", {.delay = 2});
  std::optional<eBackup> first;
  for (int coins : {520, 530}) {
    GameData::I->SetCoin(coins, HERE, REASON);
    if (coins == 520) Take(OnlineManager::I->PostProfileBackup(), &first);
  }
  EXPECT_TRUE(Upload());
  EXPECT_TRUE(first == eBackup::Same);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(eBackup::Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 530);

  // After one more upload the player still hears at once what another device has written.
  GameData::I->SetCoin(540, HERE, REASON);
  EXPECT_TRUE(Upload());
  WriteFromTablet({{"levelMax", 40}});
  Result(OnlineManager::I->PostProfile());
  EXPECT_FALSE(AccountCopy::I->IsBackupAgreed());
}

TEST_F(Account, AnAnswerAboutTheCopyCountsOnlyWhileItIsSo) {
  Start();
  SignIn("ada");
  using enum eBackup;
  std::optional<eBackup> looked;
  server.Next("/userData", {.delay = 3});
  Take(OnlineManager::I->GetProfileBackup(), &looked);
  GameData::I->SetCoin(777, HERE, REASON);
  EXPECT_TRUE(Upload());
  EXPECT_FALSE(looked) << "the new copy has overtaken the answer about the old one";
  Bed::Run(5);
  EXPECT_EQ(int(looked.value()), int(Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 777);

  for (const char* none : {"null", "{}", R"({"statusCode":0})", "<html>Welcome on board</html>"}) {
    server.Next("/userData", {.body = none});
    EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(Failed)) << none;
    EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 777);
  }

  WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}});
  server.Next("/userData", {.delay = 2});
  Take(OnlineManager::I->GetProfileBackup(), &looked);
  AuthenManager::I->LogoutSocial();
  Bed::Run(4);
  EXPECT_EQ(int(looked.value()), int(Failed));
  EXPECT_FALSE(AccountCopy::I->HasCloudData()) << "who has signed out is asked nothing";
}

// Nobody asks for one after the other: each login brings a key that is refused at once.
TEST_F(Account, AServerThatRefusesEachKeyIsLeftInPeace) {
  Start();
  server.Next("/api/", {.times = 100000, .http = 401});
  OnlineManager::I->PostProfile();
  Bed::Run(60);
  EXPECT_LE(Seen("POST /user-guest/authenticate"), 3);
}

TEST_F(Account, GiftsAreClaimedOnceWhateverIsLost) {
  Start();
  using enum GiftCodeHandler::eResult;
  auto redeem = [&](const char* code) { return Result(GiftCodeHandler::PostApplyGiftCode(code)); };
  int coins = GameData::I->Coin();
  EXPECT_EQ(int(redeem("WELCOME")), int(Accepted));
  EXPECT_EQ(int(redeem("WELCOME")), int(HadBefore));
  EXPECT_EQ(int(redeem("NOTHING")), int(Refused));
  EXPECT_EQ(GameData::I->Coin(), coins + 200);

  // The code is accepted, but its gift can't be fetched: it waits. The player has no mailbox yet, and keeps the code.
  server.Next("/api/user/gift", {.times = 3, .http = 503});
  EXPECT_EQ(int(redeem("THANKYOU")), int(NoAnswer));
  EXPECT_EQ(GameData::I->Coin(), coins + 200);
  Bed::Run(400);  // until the servers count as open again
  Result(OnlineManager::I->UpdateGiftData());
  ASSERT_EQ(OnlineManager::I->GiftInbox().size(), 1u);
  EXPECT_TRUE(OnlineManager::I->HasNewGiftInbox());

  // Claimed twice by a hurried player, while the server doesn't hear of it.
  std::string id = OnlineManager::I->GiftInbox()[0].giftId;
  server.Next("/api/user/gift", {.times = 3, .http = 503});
  GiftBox::I->Claim({id});
  int claimed = GameData::I->Coin();
  EXPECT_GE(claimed, coins + 300);
  GiftBox::I->Claim({id});
  EXPECT_EQ(GameData::I->Coin(), claimed);
  Bed::Run(400);
  EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty());
  EXPECT_TRUE(ClaimedGifts::I->Waiting().empty());
}

TEST_F(Account, TheServerForgetsAGiftOnlyWhenItIsSavedHere) {
  ExpectError("No space left on device");
  Start();
  std::string id = GetMail();
  Files::FailWrites(true);
  GiftBox::I->Claim({id});
  Bed::Run(3);
  EXPECT_EQ(Seen("DELETE /api/user/gift"), 0);
  Files::FailWrites(false);
  EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
  EXPECT_EQ(Seen("DELETE /api/user/gift"), 1);
}

// While the phone has no memory left for a request, the server can't be told. Later it hears of the claim all the same.
TEST_F(Account, AnErrorDoesNotKeepTheMailAway) {
  constexpr const char* NO_MEMORY = "no memory is left for a request";
  ExpectError(NO_MEMORY);
  Start();
  const std::string gift = GetMail();
  Http::SetFake([network = server.Network(), NO_MEMORY](const HttpRequest& request) {
    if (request.method == "DELETE") throw std::runtime_error(NO_MEMORY);
    return network(request);
  });
  GiftBox::I->Claim({gift});
  Bed::Run(1);
  Http::SetFake(server.Network());
  EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
  EXPECT_TRUE(ClaimedGifts::I->Waiting().empty());
}

// The server gives each player a prize, so two people at one tablet get one each. One progress takes it only once, whoever plays
// it.
TEST_F(Account, AProgressTakesAPrizeOnce) {
  const std::string own = Bed::NewDataFolder();
  for (bool isAnother : {false, true}) {
    if (isAnother) Start();
    else Start(own);
    SignIn(isAnother ? "eve" : "ada");
    int before = GameData::I->Coin();
    EXPECT_EQ(int(Result(GiftCodeHandler::PostApplyGiftCode("WELCOME"))), int(GiftCodeHandler::eResult::Accepted));
    EXPECT_EQ(GameData::I->Coin(), before + 200);
  }
  Start(own);
  int coins = GameData::I->Coin();
  EXPECT_TRUE(Result(AuthenManager::I->SignOut()));
  Bed::Until([] { return AuthenManager::IsAuthenedGuest(); }, 20, "the guest's login");
  constexpr int HELPS = 300;  // of mates, in some weeks
  for (int i = 0; i < HELPS; i++) ClaimedGifts::I->Add(std::to_string(i));
  ClaimedGifts::I->SetDeleted(HELPS);
  EXPECT_EQ(int(Result(GiftCodeHandler::PostApplyGiftCode("WELCOME"))), int(GiftCodeHandler::eResult::HadBefore));
  EXPECT_EQ(GameData::I->Coin(), coins);
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty());
}

TEST_F(Account, MailThatHeClaimsWhileHeSignsOutIsGone) {
  Start();
  SignIn("ada");
  std::string gift = GetMail();
  std::optional<bool> isOut;
  GameData::I->SetCoin(GameData::I->Coin() + 5, HERE, REASON);
  server.Next("/userData", {.delay = 3});
  Take(AuthenManager::I->SignOut(), &isOut);
  Bed::Run(1);
  GiftBox::I->Claim({gift});
  int coins = GameData::I->Coin();
  Bed::Until([&] { return isOut.has_value(); }, 20, "the end of signing out");
  EXPECT_TRUE(*isOut);
  SignIn("ada");
  Bed::Run(3);
  ASSERT_TRUE(AccountCopy::I->HasCloudData());
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], coins) << "what he claimed is his account's";
  Result(OnlineManager::I->UpdateGiftData());
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty());
}

TEST_F(Account, RankingsComeInPages) {
  Start();
  auto page = Result(OnlineManager::I->GetRankingPlayerOnline(ePage::First, ePlayerRanking::CurrentSeason));
  ASSERT_TRUE(page);
  EXPECT_EQ(page->topRankings.size(), 100u);
  EXPECT_EQ(page->memberRanking.userid, OnlineManager::I->UserId());
  EXPECT_TRUE(OnlineManager::I->CanLoadMorePlayerCache(100, ePlayerRanking::CurrentSeason));
  EXPECT_FALSE(OnlineManager::I->CanLoadMorePlayerCache(80, ePlayerRanking::CurrentSeason));
  page = Result(OnlineManager::I->GetRankingPlayerOnline(ePage::Next, ePlayerRanking::CurrentSeason));
  EXPECT_EQ(page->topRankings.size(), 200u);
  int asked = Seen("GET /api/leaderboards/getGlobal");
  EXPECT_EQ(Result(OnlineManager::I->GetRankingPlayerOnline(ePage::First, ePlayerRanking::CurrentSeason))->topRankings.size(),
            200u);
  EXPECT_EQ(Seen("GET /api/leaderboards/getGlobal"), asked);
  // A score is sent while the player scrolls: the pages seen so far are out of date
  OnlineManager::I->ClearOnlineDataCache();
  page = Result(OnlineManager::I->GetRankingPlayerOnline(ePage::Next, ePlayerRanking::CurrentSeason));
  EXPECT_EQ(page->topRankings.size(), 100u);
  EXPECT_EQ(page->topRankings[0].rank, 1);

  EXPECT_TRUE(Result(OnlineManager::I->GetRankingTeamOnline(true))->IsSuccess());
  EXPECT_TRUE(OnlineManager::I->GetRankingTeamCache(true));
  OnlineManager::I->UpdateEventRanking();
  Bed::Run(1);
  EXPECT_TRUE(OnlineManager::I->EventRanking().IsValid());
}

TEST_F(Account, AFailedQuestionLeavesTheTeamAlone) {
  Start();
  GameData::I->SetMaxLevelPlayed(30);
  auto teams = Result(OnlineManager::I->GetFindTeamAll(ePage::First));
  ASSERT_TRUE(teams && !teams->empty());
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[0].teamid)));
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);
  EXPECT_FALSE(Result(OnlineManager::I->PostJoinTeam((*teams)[1].teamid)))
      << "a second tap finds the team that the first has brought";
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);

  OnlineManager::I->ClearOnlineDataCache();
  server.Next("/api/team/myTeam", {.status = 1});
  EXPECT_FALSE(Result(TeamManager::UpdateMyTeamInfo()));
  EXPECT_TRUE(TeamManager::IsInTeam());
  TeamManager::SetMyTeamFullInfo({});  // as at a start, where nobody knows it before
  Bed::Run(31);
  EXPECT_TRUE(TeamManager::IsInTeam()) << "it is asked for until it is known";
  OnlineManager::I->SetDateJoinTeam(DateTime::UtcNow().AddDays(-3).Format());
  EXPECT_EQ(Result(OnlineManager::I->PostLeaveTeam()), (*teams)[0].name);
  EXPECT_FALSE(TeamManager::IsInTeam());
  std::string told = Files::Read(AnalyticsService::LogFile("app")).value_or("");
  EXPECT_TRUE(Text::Contains(told, "team_day=3")) << told;
}

TEST_F(Account, AnOldAnswerDoesntTakeTheNewTeamAway) {
  Start();
  GameData::I->SetMaxLevelPlayed(30);
  auto teams = Result(OnlineManager::I->GetFindTeamAll(ePage::First));
  OnlineManager::I->ClearOnlineDataCache();
  server.Next("/api/team/myTeam", {.delay = 2});
  Task<bool> early = TeamManager::UpdateMyTeamInfo();  // The answer will say: no team.
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[0].teamid)));
  TeamManager::UpdateMyTeamInfo();  // as the page of the new team does when it opens
  EXPECT_TRUE(Result(early));
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);
  EXPECT_TRUE(TeamManager::IsMyTeamInfoUpdated()) << "the page waits for it";
}

TEST_F(Account, AnUpdatedGameAsksForTheCountryAgain) {
  Start();
  auto isKnown = [] { return Text::Contains(OnlineManager::I->GetData(), R"("IsUpdateCountry":true)"); };
  Bed::Until(isKnown, 20, "the country");
  GameData::I->Data.currentSaveVersion = 2;
  GameData::I->SetDataChanged();
  SaveGameManager::I->Load();
  Bed::Frames(2);
  EXPECT_FALSE(isKnown());
}
