#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "engine/ui/InputField.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/session/BoosterType.h"
#include "menus/main/MainMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/SignInSheet.h"
#include "online/accounts/SocialLogoutPopup.h"
#include "online/api/GiftCodeHandler.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"
#include "startup/records/GameData.h"
#include "startup/records/GameDataProfile.h"
#include "startup/records/LevelUnlockData.h"
#include "support/Bed.h"
#include "support/TestServer.h"

namespace {
constexpr eTLocationType HERE = eTLocationType::progression;
constexpr eTEarnLocation REASON = eTEarnLocation::level_chest;

// The whole game against a server in this process.
struct Account : testing::Test {
  TestServer server;

  void Start(const std::string& data = "") {
    Bed::Start({.scene = "Main", .data = data, .network = server.Network()});
    Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
    Bed::Run(1);
  }
  int Seen(const std::string& start) {
    return int(std::ranges::count_if(server.Seen(), [&](const std::string& call) { return call.starts_with(start); }));
  }
  void SignIn(const std::string& name) {
    AuthenManager::I->LoginGoogle();
    Bed::WaitFor("SignInSheet", 5);
    static_cast<SignInSheet*>(BaseMenu::GetMenu(SignInSheet::identifier))->InputAccount->SetText(name);
    Bed::Run(0.6);
    Bed::Tap("SignInSheet/ButtonSignIn");
    Bed::Run(2);
  }
  // Another device of the same account writes its copy.
  void WriteFromTablet(const nlohmann::json& progress) {
    auto call = [&](const std::string& token, const char* path, const nlohmann::json& body) {
      return nlohmann::json::parse(server.Handle({"POST", path, body.dump(), token, OnlineManager::I->ProfileHash()}).body);
    };
    std::string tablet = call("", "/user-guest/create", nlohmann::json::object())["data"]["accessToken"];
    std::string identity = call("", "/home/signin", {{"account", "ada"}})["idToken"];
    std::string social = call("", "/user-gg/create", {{"idToken", identity}})["data"]["accessToken"];
    ASSERT_EQ(call(tablet, "/userData", {{"accessToken", social}, {"data", progress}})["statusCode"], 0);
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
  bool Upload() { return Result(OnlineManager::I->PostProfileBackup()) == OnlineManager::eBackup::Same; }
};
}  // namespace

TEST_F(Account, AGuestIsMadeOnceAndComesBack) {
  server.Next("/user-guest/create", {.times = 4, .http = 503});  // more than one call may take
  Start();
  std::string id = OnlineManager::I->UserId();
  EXPECT_EQ(Seen("POST /user-guest/create"), 5);
  EXPECT_EQ(Seen("POST /user-guest/authenticate"), 0);
  EXPECT_GE(Seen("POST /api/user/postUser"), 1);
  for (const auto& call : server.Requests())
    if (call.target == "/api/user/postUser")
      EXPECT_NE(nlohmann::json::parse(call.body).value("deviceId", ""), "") << "it takes some gifts once";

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

TEST_F(Account, ProgressFollowsTheAccountToAnotherDevice) {
  Start();
  GameData::I->SetCoin(500, HERE, REASON);
  for (int level = 0; level < 6; level++) {
    LevelUnlockData::I->SetStar(level, 3);
    LevelUnlockData::I->SetLevelUnlock(level, true);
    GameData::I->UnlockNextLevel(level);
  }
  OnlineManager::I->UpdateProfile(false);
  SignIn("ada");
  EXPECT_TRUE(AuthenManager::I->IsUserGoogle());
  EXPECT_FALSE(OnlineManager::I->ProfileHash().empty());
  std::string player = OnlineManager::I->UserId(), hash = OnlineManager::I->ProfileHash();

  // An upload whose answer is lost is recognised later, so that nobody is asked to choose between himself and himself.
  GameData::I->SetCoin(600, HERE, REASON);
  OnlineManager::I->UpdateResourceValue();
  server.Next("/userData", {.times = 3, .silent = true});
  EXPECT_FALSE(Upload());
  EXPECT_EQ(OnlineManager::I->ProfileHash(), hash);
  GameData::I->SetCoin(650, HERE, REASON);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(OnlineManager::eBackup::Same));

  // Out and in again as a new guest, with other progress: this is what a second device does.
  OnlineManager::I->AddToDeleteGiftTeamChest("claimed");
  server.Next("/api/user/gift", {.status = 1});
  EXPECT_FALSE(Result(AuthenManager::I->CreateGuestByLogoutSocial())) << "the gift would wait for the next sign-in";
  EXPECT_EQ(OnlineManager::I->UserId(), player);
  EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
  EXPECT_NE(OnlineManager::I->UserId(), player);
  EXPECT_EQ(GameData::I->Coin(), 650) << "the device keeps its progress";
  GameData::I->SetCoin(7, HERE, REASON);
  LevelUnlockData::I->SetStar(7, 2);
  OnlineManager::I->UpdateProfile(false);
  SignIn("ada");
  ASSERT_TRUE(OnlineManager::I->HasCloudData());
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 600);
  EXPECT_EQ(OnlineManager::I->DeviceData().resInt[0], 7);
  EXPECT_FALSE(Upload()) << "never over a copy that the player has not chosen against";

  server.Next("/userData/resolveRestore", {.times = 3, .http = 503});
  AuthenManager::I->SyncData(true, false);
  Bed::Run(3);
  EXPECT_EQ(GameData::I->Coin(), 600);
  EXPECT_EQ(GameData::I->MaxLevelPlayed(), 6);
  EXPECT_EQ(LevelUnlockData::I->GetStar(7), 0);
  EXPECT_EQ(LevelUnlockData::I->GetStar(5), 3);

  // The answer was lost, so the next look finds a conflict that is none.
  EXPECT_EQ(OnlineManager::I->ProfileHash(), "");
  Bed::Run(400);  // until the servers count as open again
  Result(OnlineManager::I->GetProfileBackup());
  EXPECT_TRUE(OnlineManager::I->IsDataCloudSameAsDevice());
}

TEST_F(Account, ANewerCopyOutlivesAnOlderDevice) {
  Start();
  GameData::I->SetCoin(500, HERE, REASON);
  OnlineManager::I->UpdateProfile(false);
  SignIn("ada");
  nlohmann::json newer = {{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}};
  WriteFromTablet(newer);

  GameData::I->SetCoin(510, HERE, REASON);
  OnlineManager::I->UpdateProfile(false);
  EXPECT_FALSE(Upload());
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(OnlineManager::eBackup::Conflict));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 9000);

  // Only the player's choice goes over it.
  EXPECT_TRUE(Result(OnlineManager::I->OverwriteProfileBackup()));
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(OnlineManager::eBackup::Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 510);

  // What the taken levels have opened brought its gift on the device where they were won.
  newer["levelMax"] = 60;
  WriteFromTablet(newer);
  Result(OnlineManager::I->GetProfileBackup());
  OnlineManager::I->OverrideCloudToGameData();
  int hammers = GameData::I->GetBoosterAmount(BoosterType::Hammer);
  GameData::I->GiveUnlockGift(BoosterType::Hammer);
  EXPECT_EQ(GameData::I->GetBoosterAmount(BoosterType::Hammer), hammers);
}

TEST_F(Account, WhatWasPaidForGoesOnWithEitherProgress) {
  Start();
  auto copy = [](int coins, const std::vector<nlohmann::json>& paid) {
    return nlohmann::json{{"levelMax", 0}, {"resInt", {coins, 0, 0, 0, 0}}, {"paidGoods", paid}};
  };
  auto payment = [](const char* id, int coins) { return nlohmann::json{{"transactionId", id}, {"amounts", {coins, 0, 0, 0, 0}}}; };
  auto coins = [](int amount) {
    GameData::I->SetCoin(amount, HERE, REASON);
    OnlineManager::I->UpdateProfile(false);
  };
  auto compared = [&] { return int(Result(OnlineManager::I->GetProfileBackup())); };
  constexpr int SAME = int(OnlineManager::eBackup::Same), CONFLICT = int(OnlineManager::eBackup::Conflict);
  SignIn("ada");
  coins(500);

  // Both buy the same pack: but for the payments, their copies are alike, and nobody is asked.
  std::vector<int> before = OnlineManager::Resources();
  coins(600);
  OnlineManager::I->NotePaidGoods("phone-1", before);
  WriteFromTablet(copy(600, {payment("tablet-1", 100)}));
  EXPECT_EQ(compared(), CONFLICT);
  EXPECT_TRUE(OnlineManager::I->IsDataCloudSameAsDevice());
  AuthenManager::I->SyncData(true, false);
  Bed::Run(3);
  EXPECT_EQ(GameData::I->Coin(), 700);
  EXPECT_EQ(compared(), SAME);
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 700) << "it is safe only there";

  // The tablet buys once more, and the phone's progress is chosen, twice by a hurried player.
  WriteFromTablet(copy(900, {payment("tablet-1", 100), payment("tablet-2", 300)}));
  EXPECT_EQ(compared(), CONFLICT);
  EXPECT_TRUE(Result(OnlineManager::I->OverwriteProfileBackup()));
  EXPECT_TRUE(Result(OnlineManager::I->OverwriteProfileBackup()));
  EXPECT_EQ(GameData::I->Coin(), 1000);

  // Signed out and in again it is no stranger: what was paid for meanwhile comes along, also when the tablet has used it up.
  WriteFromTablet(copy(0, {payment("phone-1", 100), payment("tablet-1", 100), payment("tablet-2", 300), payment("tablet-3", 50)}));
  AuthenManager::I->LogoutSocial();
  SignIn("ada");
  EXPECT_EQ(OnlineManager::I->DeviceData().resInt[0], 1050);
  EXPECT_TRUE(Result(OnlineManager::I->OverwriteProfileBackup()));
  EXPECT_EQ(GameData::I->Coin(), 1050);

  // Who begins anew with this account gets only what is left of it.
  WriteFromTablet(copy(20, {payment("tablet-4", 700)}));
  AuthenManager::I->LogoutSocial();
  OnlineManager::I->Data.ProfileGame.paidGoods.clear();
  OnlineManager::I->Data.ProfileGame.purse = "new phone";
  coins(7);
  SignIn("ada");
  EXPECT_TRUE(Result(OnlineManager::I->OverwriteProfileBackup()));
  EXPECT_EQ(GameData::I->Coin(), 27);
}

// A tablet that two children share: what one has paid for isn't given to the other.
TEST_F(Account, WhatWasPaidForBelongsToOneAccount) {
  Start();
  auto pay = [](const char* id, int coins) {
    std::vector<int> before = OnlineManager::Resources();
    GameData::I->SetCoin(GameData::I->Coin() + coins, HERE, REASON);
    OnlineManager::I->NotePaidGoods(id, before);
  };
  auto coinsOf = [&](const char* account) {  // who signs in and chooses his account
    EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
    SignIn(account);
    AuthenManager::I->SyncData(true, false);
    Bed::Run(3);
    EXPECT_TRUE(Upload());
    return GameData::I->Coin();
  };
  GameData::I->SetCoin(500, HERE, REASON);
  SignIn("ben");
  EXPECT_TRUE(Upload());
  int bens = GameData::I->Coin();
  EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
  SignIn("ada");
  pay("ada-1", 100);
  server.Next("/userData", {.times = 3, .silent = true});
  EXPECT_FALSE(Upload()) << "her copy has it, though nobody has heard so";
  EXPECT_TRUE(Upload());
  int adas = GameData::I->Coin();
  EXPECT_EQ(coinsOf("ben"), bens);

  // A guest's payment goes to who signs in first.
  EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
  pay("guest-1", 30);
  SignIn("ben");
  AuthenManager::I->SyncData(true, false);
  Bed::Run(3);
  EXPECT_TRUE(Upload());
  EXPECT_EQ(GameData::I->Coin(), bens + 30);
  EXPECT_EQ(coinsOf("ada"), adas);
  EXPECT_EQ(coinsOf("ben"), bens + 30);
}

TEST_F(Account, WhatWasBoughtForGoodIsNotRefunded) {
  Start();
  auto buyGuns = [](int price) {
    GameData::I->CoinSpend(price, eTLocationType::collection, eTSpendReason::buy_gun);
    OnlineManager::I->NoteSpentForGood(price);
  };
  SignIn("ada");
  GameData::I->SetCoin(2000, HERE, REASON);
  buyGuns(100);  // known to the copy, though nobody has heard so
  server.Next("/userData", {.times = 3, .silent = true});
  EXPECT_FALSE(Upload());
  EXPECT_TRUE(Upload());

  // Out, guns for the coins that the copy holds, too, and in again: there is nothing to choose.
  EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
  buyGuns(1400);
  SignIn("ada");
  EXPECT_TRUE(OnlineManager::I->IsDataCloudSameAsDevice());
  AuthenManager::I->SyncData(true, false);
  Bed::Run(3);
  EXPECT_EQ(GameData::I->Coin(), 500);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(OnlineManager::eBackup::Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 500) << "it is paid for once";

  // More than it holds takes all of it. What was paid for with money still comes along.
  EXPECT_TRUE(Result(AuthenManager::I->CreateGuestByLogoutSocial()));
  GameData::I->SetCoin(800, HERE, REASON);
  buyGuns(700);
  std::vector<int> before = OnlineManager::Resources();
  GameData::I->SetCoin(1100, HERE, REASON);
  OnlineManager::I->NotePaidGoods("phone-1", before);
  SignIn("ada");
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 1000) << "the choice shows what it gives";
  AuthenManager::I->SyncData(true, false);
  Bed::Run(3);
  EXPECT_EQ(GameData::I->Coin(), 1000);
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
  EXPECT_TRUE(OnlineManager::I->HasCloudData());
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

TEST_F(Account, NobodyChoosesACopyThatHasChanged) {
  Start();
  SignIn("ada");
  MainMenu::Return(false, false);
  WriteFromTablet({{"levelMax", 40}, {"resInt", {9000, 0, 0, 0, 0}}});
  Result(OnlineManager::I->GetProfileBackup());
  Bed::WaitFor("SyncDataPopup", 5);
  OnlineManager::I->PostProfile();  // the server tells that there is a newer one, which can't be had now
  server.Next("/userData", {.times = 3, .http = 503});
  Bed::Run(3);
  EXPECT_FALSE(OnlineManager::I->HasCloudData());
  EXPECT_FALSE(BaseMenu::IsShow("Popup/SyncDataPopup"));
}

TEST_F(Account, UploadsWaitForEachOther) {
  Start();
  SignIn("ada");
  server.Next("/userData", {.delay = 2});
  std::optional<OnlineManager::eBackup> first;
  for (int coins : {520, 530}) {
    GameData::I->SetCoin(coins, HERE, REASON);
    OnlineManager::I->UpdateProfile(false);
    if (coins == 520) Take(OnlineManager::I->PostProfileBackup(), &first);
  }
  EXPECT_TRUE(Upload());
  EXPECT_TRUE(first == OnlineManager::eBackup::Same);
  EXPECT_EQ(int(Result(OnlineManager::I->GetProfileBackup())), int(OnlineManager::eBackup::Same));
  EXPECT_EQ(OnlineManager::I->CloudData().resInt[0], 530);
}

TEST_F(Account, GiftsAreClaimedOnceWhateverIsLost) {
  Start();
  using enum GiftCodeHandler::eResult;
  auto redeem = [&](const char* code) { return Result(GiftCodeHandler::PostApplyGiftCode(code)); };
  int coins = GameData::I->Coin();
  EXPECT_EQ(int(redeem("WELCOME")), int(Accepted));
  EXPECT_EQ(int(redeem("WELCOME")), int(Accepted)) << "the first answer may have been lost";
  EXPECT_EQ(int(redeem("NOTHING")), int(Refused));
  EXPECT_EQ(GameData::I->Coin(), coins + 200);

  // The code is accepted, but its gift can't be fetched: it waits.
  server.Next("/api/user/gift", {.times = 3, .http = 503});
  EXPECT_EQ(int(redeem("THANKYOU")), int(Accepted));
  EXPECT_EQ(GameData::I->Coin(), coins + 200);
  Bed::Run(400);  // until the servers count as open again
  Result(OnlineManager::I->UpdateGiftData());
  ASSERT_EQ(OnlineManager::I->GiftInbox().size(), 1u);
  EXPECT_TRUE(OnlineManager::I->HasNewGiftInbox());

  // Claimed twice by a hurried player, while the server doesn't hear of it.
  std::string id = OnlineManager::I->GiftInbox()[0].giftId;
  server.Next("/api/user/gift", {.times = 3, .http = 503});
  OnlineManager::I->ClaimGifts({id});
  int claimed = GameData::I->Coin();
  EXPECT_GE(claimed, coins + 300);
  OnlineManager::I->ClaimGifts({id});
  EXPECT_EQ(GameData::I->Coin(), claimed);
  Bed::Run(400);
  EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty());
  EXPECT_TRUE(OnlineManager::I->Data.DeleteGiftIds.empty());
}

TEST_F(Account, RankingsComeInPages) {
  Start();
  auto page = Result(OnlineManager::I->GetRankingPlayerOnline(false, true, true));
  ASSERT_TRUE(page);
  EXPECT_EQ(page->topRankings.size(), 100u);
  EXPECT_EQ(page->memberRanking.userid, OnlineManager::I->UserId());
  EXPECT_TRUE(OnlineManager::I->CanLoadMorePlayerCache(100, true, true));
  EXPECT_FALSE(OnlineManager::I->CanLoadMorePlayerCache(80, true, true));
  page = Result(OnlineManager::I->GetRankingPlayerOnline(true, true, true));
  EXPECT_EQ(page->topRankings.size(), 200u);
  int asked = Seen("GET /api/leaderboards/getGlobal");
  EXPECT_EQ(Result(OnlineManager::I->GetRankingPlayerOnline(false, true, true))->topRankings.size(), 200u);
  EXPECT_EQ(Seen("GET /api/leaderboards/getGlobal"), asked);
  OnlineManager::I->ClearOnlineDataCache();
  EXPECT_EQ(Result(OnlineManager::I->GetRankingPlayerOnline(false, true, true))->topRankings.size(), 100u);

  EXPECT_TRUE(Result(OnlineManager::I->GetRankingTeamOnline(true))->IsSuccess());
  EXPECT_TRUE(OnlineManager::I->GetRankingTeamCache(true));
  OnlineManager::I->UpdateEventRanking();
  Bed::Run(1);
  EXPECT_TRUE(OnlineManager::I->EventRanking().IsValid());
}

TEST_F(Account, AFailedQuestionLeavesTheTeamAlone) {
  Start();
  GameData::I->SetMaxLevelPlayed(30);
  auto teams = Result(OnlineManager::I->GetFindTeamAll(false));
  ASSERT_TRUE(teams && !teams->empty());
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[0].teamid)));
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam((*teams)[1].teamid)))
      << "a second tap finds the team that the first has brought";
  EXPECT_EQ(TeamManager::TeamID(), (*teams)[0].teamid);

  OnlineManager::I->ClearOnlineDataCache();
  server.Next("/api/team/myTeam", {.status = 1});
  EXPECT_FALSE(Result(TeamManager::UpdateMyTeamInfo()));
  EXPECT_TRUE(TeamManager::IsInTeam());
  EXPECT_EQ(Result(OnlineManager::I->PostLeaveTeam()), (*teams)[0].name);
  EXPECT_FALSE(TeamManager::IsInTeam());
}
