#include "World.h"
#include "engine/data/Encoding.h"
#include "server/ServerFixture.h"

TEST_F(HomeServerTest, AGuestComesBackWithItsSignature) {
  Device guest = NewGuest("Ada", 12, 5);
  auto login = [&](const std::string& nonce) {
    return Call({}, "POST", "/user-guest/authenticate", {{"id", guest.id}, {"sig", Encoding::Md5(guest.secret + nonce)}});
  };
  json back = login(guest.nonce);
  EXPECT_EQ(back["statusCode"], 0);
  EXPECT_EQ(back["data"]["user"]["token"], "");
  EXPECT_EQ(login(guest.nonce)["statusCode"], 4);  // each signature is good once
  json nonce = Call({}, "GET", "/user-guest/nonce?id=" + guest.id), other = Call({}, "GET", "/user-guest/nonce?id=" + guest.id);
  EXPECT_EQ(login(other["nonce"])["statusCode"], 0) << "a copied laptop asks at the same time";
  guest.token = login(nonce["nonce"])["data"]["accessToken"];
  json profile = Call(guest, "GET", "/api/user")["userData"];
  EXPECT_EQ(profile["username"], "Ada");
  EXPECT_EQ(profile["levelMax"], 5);

  EXPECT_EQ(Call({}, "POST", "/user-guest/authenticate", {{"id", "nobody"}, {"sig", "x"}})["statusCode"], 3);
  EXPECT_EQ(server.Handle({"GET", "/api/user", "", "stolen", ""}).http, 401);
}

TEST_F(HomeServerTest, ANewGameLearnsItsCountryBeforeItHasAnAccount) {
  EXPECT_EQ(Call({}, "GET", "/convert/ip")["countryCode"], "us");
}

TEST_F(HomeServerTest, TheCloudCopyTellsDevicesApart) {
  Device phone = NewGuest("Phone", 30, 12), tablet = NewGuest("Tablet", 3, 1);
  std::string social = Link(phone, "ada@example"), same = Link(tablet, "ada@example");
  json copy = {{"accessToken", social},
               {"data", {{"levelMax", 12}, {"resInt", {100, 1}}, {"unknown", {1, 2}}}},
               {"stats", {{"totalRV", 3}}}};
  EXPECT_EQ(Call(phone, "GET", "/userData?accessToken=" + social)["statusCode"], 3);
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  EXPECT_EQ(Post(phone, "Phone", 30, 12)["statusCode"], 0);

  json seen = Call(tablet, "GET", "/userData?accessToken=" + same)["data"];
  EXPECT_EQ(seen["userData"], copy["data"]);
  EXPECT_EQ(seen["userStats"], copy["stats"]);
  EXPECT_EQ(seen["dataHash"], phone.hash);
  json taken = Call(tablet, "POST", "/userData/resolveRestore",
                    {{"accessToken", same}, {"opt", 0}, {"userid", "x"}, {"dataHash", ""}});
  tablet.hash = taken["data"]["dataHash"];
  EXPECT_EQ(Call(tablet, "GET", "/api/user")["userData"]["username"], "Phone");

  copy["accessToken"] = same;
  copy["data"]["levelMax"] = 3;
  tablet.hash = Call(tablet, "POST", "/userData", copy)["data"]["dataHash"];
  EXPECT_EQ(Call(tablet, "GET", "/api/user")["userData"]["levelMax"], 3) << "rankings would show another progress";
  json refused = Post(phone, "Phone", 31, 12);
  EXPECT_EQ(refused["statusCode"], 5);
  EXPECT_EQ(refused["message"], "hash not match");

  // Nor does a copy go over one that its device has never seen.
  copy["accessToken"] = social;
  copy["data"]["resInt"] = {7, 7};
  EXPECT_EQ(Call(phone, "POST", "/userData", copy)["message"], "hash not match");
  phone.hash = "";
  EXPECT_EQ(Call(phone, "POST", "/userData", copy)["message"], "hash not match");
  EXPECT_EQ(Call(tablet, "GET", "/userData?accessToken=" + same)["data"]["userData"]["resInt"], (json{100, 1}));
  copy["accessToken"] = same;

  copy["data"]["resInt"] = {-1};
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
  copy["data"]["resInt"] = std::string(300000, 'x');
  EXPECT_EQ(Call(tablet, "POST", "/userData", copy)["statusCode"], 4);
}

// Both have had the same prize; only one of them has claimed it.
TEST_F(HomeServerTest, AWaitingPrizeIsOfTheProgressThatGoesOn) {
  for (bool hasGuestClaimed : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "Ada" + std::to_string(hasGuestClaimed) + std::to_string(takesCopy);
      Device phone = NewGuest(name, 60, 30), guest = NewGuest(name + "2", 60, 30);
      json copy = {{"accessToken", Link(phone, name)}, {"data", json::object()}, {"stats", json::object()}};
      phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
      for (const Device* each : {&phone, &guest}) {
        Call(*each, "POST", "/giftcode/apply", {{"code", "WELCOME"}});
        json id = Call(*each, "GET", "/api/user/gift")["data"][0]["giftId"];
        if ((each == &guest) == hasGuestClaimed) Call(*each, "DELETE", "/api/user/gift", {{"giftIds", {id}}});
      }
      copy["accessToken"] = Link(guest, name);
      guest.hash = phone.hash;
      Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy);
      EXPECT_EQ(CountMail(guest, 11), hasGuestClaimed == takesCopy) << name;
    }
}

// Whichever progress goes on, no player is twice in the team, and none has lost it.
TEST_F(HomeServerTest, AnAccountKeepsItsTeamAndMail) {
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}}, code = {{"code", "welcome"}, {"deviceId", ""}};
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}};
  auto signIn = [&](Device& device, const std::string& name, bool takesCopy) {
    copy["accessToken"] = Link(device, name);
    json known = Call(device, "GET", "/userData?accessToken=" + copy["accessToken"].get<std::string>());
    if (known["statusCode"] == 0) device.hash = known["data"]["dataHash"];
    json settled = Call(device, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy);
    device.hash = settled["data"]["dataHash"];
    return settled["data"]["userid"].get<std::string>();
  };
  auto members = [&](const Device& device) { return Call(device, "GET", "/api/team/myTeam?option=1")["data"]["members"]; };
  for (bool takesCopy : {false, true}) {
    std::string one = takesCopy ? "Ada" : "Eve", other = one + "2";
    Device old = NewGuest(one, 60, 30), friendly = NewGuest(one + "sFriend", 60, 30), fresh = NewGuest(other, 3, 20);
    wishes["name"] = one + "s Team";
    std::string team = Call(old, "POST", "/api/team/create", wishes)["data"]["teamid"];
    Call(friendly, "POST", "/api/team/join", {{"teamid", team}});
    std::string player = signIn(old, one, false);
    Call(fresh, "POST", "/giftcode/apply", code);
    Call(fresh, "POST", "/api/team/join", {{"teamid", team}});
    EXPECT_EQ(members(friendly).size(), 3u);
    EXPECT_EQ(signIn(fresh, one, takesCopy), player);
    json now = members(fresh);
    ASSERT_EQ(now.size(), 2u) << now;
    EXPECT_EQ(now[0]["userid"], player);
    EXPECT_EQ(now[0]["role"], 1);
    EXPECT_EQ(Call(fresh, "GET", "/api/user/gift")["data"].size(), 1u);
    EXPECT_EQ(Call(old, "GET", "/api/user")["userData"]["userid"], player);

    // An account without a team gets the one of the device, lead included.
    Device alone = NewGuest(one + "3", 60, 30), leader = NewGuest(one + "4", 60, 30);
    player = signIn(alone, other, false);
    wishes["name"] = one + "s Other";
    Call(leader, "POST", "/api/team/create", wishes);
    EXPECT_EQ(signIn(leader, other, takesCopy), player);
    ASSERT_EQ(members(leader).size(), 1u);
    EXPECT_EQ(members(alone)[0]["role"], 1);
    EXPECT_EQ(members(alone)[0]["userid"], player);
    EXPECT_NE(signIn(leader, one + " too", false), player) << "each account has a player of its own";
  }
}

TEST_F(HomeServerTest, WhoDeletesHisDataIsGone) {
  Device guest = NewGuest("Ada_77", 9000, 900), mate = NewGuest("Ben", 10, 30), linked = NewGuest("Eve_77", 8000, 900);
  for (const Device* each : {&guest, &mate, &linked}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  std::string token = Link(linked, "eve");
  linked.hash = Call(linked, "POST", "/userData", {{"accessToken", token}, {"data", json::object()}})["data"]["dataHash"];
  Call(guest, "POST", "/giftcode/apply", {{"code", "welcome"}, {"deviceId", ""}});
  for (int i = 0; i < 2; i++) {  // the first answer was lost
    EXPECT_EQ(Call(guest, "DELETE", "/userData", {{"accessToken", ""}})["statusCode"], 0);
    EXPECT_EQ(Call(linked, "DELETE", "/userData", {{"accessToken", token}})["statusCode"], 0);
  }
  std::string ranking = "/api/leaderboards/getGlobalRankings?eventName=leaderboard_player&season=&limit=3&skip=0";
  std::string left = Call(mate, "GET", ranking).dump() + Call(mate, "GET", "/api/team/myTeam?option=1").dump();
  EXPECT_EQ(left.find("_77"), left.npos) << left;
  EXPECT_TRUE(Call(guest, "GET", "/api/user/gift")["data"].empty());
}

// She has left the school, and her laptop with her.
TEST_F(HomeServerTest, TheAdministratorDeletesAPlayer) {
  Device ada = NewGuest("Ada_77", 9000, 900), mate = NewGuest("Ben", 10, 30);
  for (const Device* each : {&ada, &mate}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Call(ada, "POST", "/userData", {{"accessToken", Link(ada, "ada")}, {"data", {{"username", "Ada_77"}, {"levelMax", 900}}}});
  auto erase = [&](const std::string& user, const std::string& name) {
    Device caller{.user = user};
    return Call(caller, "POST", "/home/deleteplayer", {{"player", name}})["statusCode"].get<int>();
  };
  EXPECT_EQ(erase("ben", "Ada_77"), 5);
  EXPECT_EQ(erase("owner", "Adda"), 3);
  EXPECT_EQ(erase("owner", "ada_77"), 0);
  EXPECT_EQ(Call(mate, "GET", "/api/team/myTeam?option=1").dump().find("_77"), std::string::npos);
  Device other = NewGuest("Ada", 60, 20);
  EXPECT_EQ(Call(other, "GET", "/userData?accessToken=" + Link(other, "ada"))["statusCode"], 3) << "a new account with that name";
}

// Otherwise another device of the deleted account would go on as its player, and claim her new mail.
TEST_F(HomeServerTest, ADeletedAccountShutsAllOut) {
  Device phone = NewGuest("Ada", 60, 30), tablet = NewGuest("Tablet", 60, 30);
  for (Device* each : {&phone, &tablet}) {
    std::string token = Link(*each, "ada");
    json known = Call(*each, "GET", "/userData?accessToken=" + token);
    if (known["statusCode"] == 0) each->hash = known["data"]["dataHash"];
    each->hash = Call(*each, "POST", "/userData", {{"accessToken", token}, {"data", json::object()}})["data"]["dataHash"];
  }
  auto who = [&](const Device& device) { return Call(device, "GET", "/api/user")["userData"]["userid"].get<std::string>(); };
  std::string ada = who(phone);
  ASSERT_EQ(who(tablet), ada);
  Call(phone, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(tablet, "GET", "/api/gametoken");
  EXPECT_EQ(Call(phone, "DELETE", "/userData", {{"accessToken", Link(phone, "ada")}})["statusCode"], 0);
  EXPECT_NE(who(phone), ada);
  EXPECT_EQ(Call(tablet, "GET", "/api/user")["statusCode"], 401);  // its game logs in anew
  json login = {{"id", tablet.id}, {"sig", Encoding::Md5(tablet.secret + tablet.nonce)}};
  tablet.token = Call({}, "POST", "/user-guest/authenticate", login)["data"]["accessToken"];
  EXPECT_NE(who(tablet), ada);
  Call(phone, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Chatter chat{server};
  EXPECT_EQ(chat.Join(access)["statusCode"], 4);
}

// A guest who signs in to an account may have written before: to the team, and to the support.
TEST_F(HomeServerTest, AGuestsWordsAreHisAccounts) {
  Device phone = NewGuest("Ada", 60, 30), tablet = NewGuest("Guest", 60, 30), mate = NewGuest("Ben", 60, 30);
  json copy = {{"accessToken", Link(phone, "ada")}, {"data", json::object()}};
  phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
  for (const Device* each : {&phone, &tablet, &mate}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  auto enter = [&](const Device& who, bool isSupport) {
    json access = Call(who, "GET", "/api/gametoken");
    if (isSupport) access["roomId"] = "support";
    Chatter chat{server};
    json joined = chat.Join(access);
    return std::pair(chat, joined["info"]["msgs"].dump());
  };
  for (const Device* each : {&phone, &tablet}) {
    now += 60;
    for (bool isSupport : {false, true})
      enter(*each, isSupport).first.Say(1, {{"msg", each == &phone ? "First letter" : "Second one"}});
  }
  now += 60;
  copy["accessToken"] = Link(tablet, "ada");
  tablet.hash = phone.hash;
  Call(tablet, "POST", "/userData/resolveRestore", copy);
  std::string letters = enter(phone, true).second;
  EXPECT_LT(letters.find("First letter"), letters.find("Second one")) << letters;
  EXPECT_NE(letters.find("Second one"), letters.npos) << letters;
  EXPECT_NE(enter(mate, false).second.find("Second one"), std::string::npos);

  Call(phone, "DELETE", "/userData", {{"accessToken", Link(phone, "ada")}});
  std::string left = enter(mate, false).second;
  for (const char* own : {"First letter", "Second one"}) EXPECT_EQ(left.find(own), left.npos) << left;
}

// Anybody who knows the secret word gets in, as whichever user of the machine, and nobody else does.
TEST_F(HomeServerTest, AnAccountOpensWithItsWord) {
  Device ada = NewGuest("Ada", 60, 30), eve = NewGuest("Eve", 9, 3);
  ada.user = "class", eve.user = "class";
  EXPECT_EQ(SignIn(ada, "Ada")["needs"], "new");
  EXPECT_EQ(SignIn(ada, "Ada", "cat")["statusCode"], 4) << "too short";
  std::string own = Link(ada, "Ada", " Käfer ");
  EXPECT_EQ(SignIn(eve, "ada")["needs"], "word");
  EXPECT_EQ(SignIn(eve, "ada", "kafer")["needs"], "right word");
  EXPECT_EQ(SignIn(eve, "ada", "kafer")["idToken"], "");
  Device laptop{.user = "ada"};
  EXPECT_EQ(SignIn(laptop, "ada", "KÄFER")["needs"], "") << "capitals don't count";
  EXPECT_EQ(Call(eve, "POST", "/user-gg/create", {{"idToken", "guessed"}})["statusCode"], 4);

  // Two ask for a new name at the same time: the second one hears that it has its word by now.
  EXPECT_EQ(SignIn(ada, "New")["needs"], "new");
  EXPECT_EQ(SignIn(eve, "New")["needs"], "new");
  EXPECT_EQ(SignIn(ada, "New", "first")["needs"], "");
  EXPECT_EQ(SignIn(eve, "New", "second")["needs"], "right word");
  // A deleted account leaves its name to others.
  Call(ada, "DELETE", "/userData", {{"accessToken", own}});
  EXPECT_EQ(SignIn(eve, "Ada")["needs"], "new");
}

// Other users still get in, and on the next day so does the one who guessed.
TEST_F(HomeServerTest, WhoGuessesWordsShutsOutOnlyThemselves) {
  Device ada{.user = "ada"}, joker{.user = "joker"};
  for (const char* name : {"Ada", "Ben"}) Link(ada, name, "secret");
  for (int i = 0; i < 20; i++) EXPECT_EQ(SignIn(joker, "Ada", "word " + std::to_string(i))["needs"], "right word");
  EXPECT_EQ(SignIn(joker, "Ada", "secret")["needs"], "tomorrow");
  EXPECT_EQ(SignIn(joker, "Ben", "secret")["needs"], "");
  EXPECT_EQ(SignIn(ada, "Ada", "secret")["needs"], "");
  now += 86400;
  EXPECT_EQ(SignIn(joker, "Ada", "secret")["needs"], "");
}

// Limits come before the slow calculation: however many tries come at once, only twenty words are hashed.
TEST_F(HomeServerTest, NobodyKeepsTheServerBusyWithWords) {
  Device ada{.user = "ada"}, joker{.user = "joker"};
  Link(ada, "Ada");
  now += 2 * 86400;  // nobody remembers the right word
  int hashed = 0;
  auto begin = [&](const std::string& name, const std::string& word) {
    const std::string body = json{{"account", name}, {"word", word}}.dump();
    hashed += bool(server.Decide({"POST", "/home/signin", body, "", "", 0, joker.user}).slowWork);
  };
  for (int i = 0; i < 100; i++) begin("Ada", "word " + std::to_string(i));
  EXPECT_EQ(hashed, 20);
  for (int i = 0; i < 100; i++) begin("New " + std::to_string(i), "secret");
  EXPECT_EQ(hashed, 40);

  // A word that was right is remembered, and takes back what the same user has typed wrongly.
  for (int i = 0; i < 100; i++) {
    if (i % 19 != 0) EXPECT_EQ(SignIn(ada, "Ada", "slip")["needs"], "right word") << i;
    else EXPECT_EQ(SignIn(ada, "Ada", "secret")["needs"], "") << i;
  }
  const std::string right = json{{"account", "Ada"}, {"word", "secret"}}.dump();
  EXPECT_FALSE(server.Decide({"POST", "/home/signin", right, "", "", 0, "somebody"}).slowWork);
}

struct KeysTest : HomeServerTest {
  // A game that is signed in to an account. Games from before 2 January 2027 don't say who they are when they log in
  // the account.
  struct SignedIn {
    Device guest;
    std::string id, key, token;  // of the account
    bool isOlder = false;
    Device Asker() const { return isOlder ? Device() : guest; }
  };
  SignedIn Enter(const std::string& name, const std::string& word = "secret", bool isOlder = false) {
    SignedIn game{.guest = NewGuest(name, 60, 30), .isOlder = isOlder};
    json data = Call(game.Asker(), "POST", "/user-gg/create", SignIn({}, name, word))["data"];
    game.id = data["user"]["id"], game.key = data["user"]["token"], game.token = data["accessToken"];
    return game;
  }
  // The game takes the account's copy, or writes its first one.
  void Follow(SignedIn& game) {
    json known = Call(game.guest, "GET", "/userData?accessToken=" + game.token);
    const bool isFirst = known["statusCode"] == 3;
    json written = Call(game.guest, "POST", isFirst ? "/userData" : "/userData/resolveRestore",
                        {{"accessToken", game.token}, {"data", {{"levelMax", 30}}}});
    game.guest.hash = written["data"]["dataHash"];
  }
  json LogIn(const Device& asker, const std::string& kind, const std::string& id, const std::string& key) {
    std::string nonce = Call({}, "GET", kind + "/nonce?id=" + id).value("nonce", "");
    return Call(asker, "POST", kind + "/authenticate", {{"id", id}, {"sig", Encoding::Md5(key + nonce)}});
  }
  // As at each start: first the guest, then the account. Gives the answer to the second login.
  json Start(SignedIn& game) {
    game.guest.token = LogIn({}, "/user-guest", game.guest.id, game.guest.secret)["data"]["accessToken"];
    json answer = LogIn(game.Asker(), "/user-gg", game.id, game.key);
    if (answer["statusCode"] != 0) return answer;
    game.token = answer["data"]["accessToken"];
    const std::string newKey = answer["data"]["user"]["token"];
    if (!newKey.empty()) game.key = newKey;
    return answer;
  }
  std::string Player(const Device& device) { return Call(device, "GET", "/api/user")["userData"].value("userid", ""); }
  // Somebody has only the guest's key, as from a copy of the folder, and the hash of the account's copy.
  std::string PlayerOfGuest(const SignedIn& game) {
    return Player(
        {.token = LogIn({}, "/user-guest", game.guest.id, game.guest.secret)["data"]["accessToken"], .hash = game.guest.hash});
  }
  int Status(const Device& device, const char* method, const std::string& target, const json& body = {}) {
    return server.Handle({method, target, body.is_null() ? "" : body.dump(), device.token, device.hash}).http;
  }
};

// Each account has a player of its own, and only its own key opens it.
TEST_F(KeysTest, AGuestAloneIsNeverTheAccountsPlayer) {
  SignedIn own = Enter("Ada");
  const std::string first = Player(own.guest);
  Follow(own);
  const std::string ada = Player(own.guest);
  EXPECT_EQ(ada, first) << "the first device's player becomes the account's";
  EXPECT_NE(PlayerOfGuest(own), ada) << "the hash of the copy is no key";
  for (int start = 0; start < 2; start++) {
    EXPECT_EQ(Start(own)["data"]["user"]["token"], "");
    EXPECT_EQ(Player(own.guest), ada);
  }

  // Two laptops were copied with the same guest. Each signs in to an account of its own.
  SignedIn ben = Enter("Ben"), eve = ben;
  eve.guest.token = LogIn({}, "/user-guest", ben.guest.id, ben.guest.secret)["data"]["accessToken"];
  json data = Call(eve.guest, "POST", "/user-gg/create", SignIn({}, "Eve", "secret"))["data"];
  eve.id = data["user"]["id"], eve.key = data["user"]["token"], eve.token = data["accessToken"];
  Follow(ben), Follow(eve);
  EXPECT_NE(Player(ben.guest), Player(eve.guest));
  Start(ben), Start(eve);
  EXPECT_NE(Player(ben.guest), Player(eve.guest));

  // Until it is settled whose progress goes on, the game is still its guest. Then it tells the copy's hash.
  SignedIn tablet = Enter("Ada");
  const std::string guest = Player(tablet.guest);
  EXPECT_NE(guest, ada);
  tablet.guest.hash = own.guest.hash;
  EXPECT_EQ(Player(tablet.guest), ada);
}

// Somebody who knew the old word is signed in on another device, reads the team's chat, and is just signing in on a third one.
TEST_F(KeysTest, ANewWordEndsWhateverGoesOnInTheAccountsName) {
  SignedIn own = Enter("Ada"), other = Enter("Ada");
  Follow(own), Follow(other);
  const std::string ada = Player(own.guest);
  EXPECT_EQ(Player(other.guest), ada);
  Call(other.guest, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(other.guest, "GET", "/api/gametoken");
  Chatter chat{server};
  chat.Join(access);
  json identity = SignIn({}, "Ada", "secret");

  auto order = [&](const char* user, const char* name) {
    return Call({.user = user}, "POST", "/home/newword", {{"account", name}});
  };
  EXPECT_EQ(order("joker", "Ada")["statusCode"], 5);
  EXPECT_EQ(order("owner", "Adda")["statusCode"], 3);
  NewGuest("Wanderer", 60, 30);
  EXPECT_EQ(order("owner", "wanderer")["message"], "'wanderer' plays without an account");
  for (int i = 0; i < 20; i++) EXPECT_EQ(SignIn(own.guest, "Ada", "guess")["needs"], "right word");
  // The old word is still being hashed as the new one comes.
  std::string told;
  const HomeServer::Request slow{"POST", "/home/signin", R"({"account":"ada","word":"secret"})", "", "", 0, "another"};
  now += 2 * 86400;  // nobody remembers the right word
  HomeServer::Reply late = server.Handle(slow, [&](const HomeServer::Request& request) {
    if (!request.workedOut.empty() && told.empty()) told = order("owner", "ada")["done"];
    return server.Decide(request);
  });
  EXPECT_EQ(json::parse(late.body)["needs"], "right word");

  const std::string before = "The account Ada has a new secret word: ", after = ". All its devices are signed out.";
  ASSERT_TRUE(told.starts_with(before) && told.ends_with(after)) << told;
  const std::string word = told.substr(before.size(), told.size() - before.size() - after.size());
  EXPECT_EQ(SignIn(own.guest, "Ada", "secret")["needs"], "right word");
  EXPECT_EQ(SignIn(own.guest, "Ada", word)["needs"], "");
  EXPECT_EQ(Call({}, "POST", "/user-gg/create", identity)["statusCode"], 4);

  EXPECT_EQ(chat.Get().http, 400);
  EXPECT_EQ(Chatter{server}.Join(access)["statusCode"], 4);
  for (SignedIn each : {own, other}) {
    EXPECT_EQ(Status(each.guest, "GET", "/api/user"), 401) << "its game asks why at once";
    json login = Start(each);
    EXPECT_EQ(login["statusCode"], 3);
    EXPECT_EQ(login["message"], "signed out");
    EXPECT_EQ(Status(each.guest, "GET", "/userData?accessToken=" + each.token), 401);
    EXPECT_NE(Player(each.guest), ada) << "it is its guest again";
  }
  SignedIn back = Enter("Ada", word);
  Follow(back);
  EXPECT_EQ(Player(back.guest), ada);
  EXPECT_EQ(Call(back.guest, "GET", "/api/team/myTeam")["data"]["teamid"], "team-1");
}

// Somebody has copied the game's folder from a computer at which the player has signed out since.
TEST_F(KeysTest, ACopiedFolderOpensNothingAfterASignOut) {
  SignedIn school = Enter("Ada"), home = Enter("Ada");
  Follow(home), Follow(school);
  const std::string ada = Player(home.guest);
  SignedIn copied = school;
  EXPECT_EQ(Start(copied)["statusCode"], 0);
  EXPECT_EQ(Player(copied.guest), ada);
  for (int i = 0; i < 2; i++)  // the first answer was lost
    EXPECT_EQ(Call(school.guest, "POST", "/home/signout", {{"accessToken", school.token}})["statusCode"], 0);
  for (const Device& each : {copied.guest, school.guest}) EXPECT_EQ(Status(each, "GET", "/api/user"), 401);
  EXPECT_EQ(Start(copied)["message"], "signed out");
  EXPECT_NE(Player(copied.guest), ada);
  EXPECT_EQ(Status(home.guest, "DELETE", "/userData", {{"accessToken", school.token}}), 401);
  EXPECT_EQ(Start(home)["statusCode"], 0);
  EXPECT_EQ(Player(home.guest), ada);

  // Who leaves the choice between two progresses is still the guest of before, with team and mail.
  SignedIn curious = Enter("Ada");
  const std::string guest = Player(curious.guest);
  EXPECT_EQ(Call(curious.guest, "POST", "/home/signout", {{"accessToken", curious.token}})["statusCode"], 0);
  EXPECT_EQ(Player(curious.guest), guest);
  EXPECT_EQ(Start(curious)["message"], "signed out");
  EXPECT_EQ(Player(curious.guest), guest);
  // A server that has started since knows no tokens. The game has to log in before it can sign out.
  EXPECT_EQ(Status(home.guest, "POST", "/home/signout", {{"accessToken", "of another run"}}), 401);
}

TEST_F(KeysTest, TheDeviceThatWasUnusedForLongestMakesRoom) {
  std::vector<SignedIn> games;
  for (int i = 0; i < 50; i++, now += 60) {
    games.push_back(Enter("Class"));
    if (i < 2) Follow(games.back());
  }
  EXPECT_EQ(Player(games[1].guest), Player(games[0].guest));
  EXPECT_EQ(Start(games[0])["statusCode"], 0);
  now += 60;
  games.push_back(Enter("Class"));
  for (size_t i = 0; i < games.size(); i++) EXPECT_EQ(Start(games[i])["statusCode"], i == 1 ? 3 : 0) << i;
  EXPECT_NE(Player(games[1].guest), Player(games[0].guest));
}

// All start their games in the same minute, and each asks for a nonce before the first of them logs in.
TEST_F(KeysTest, AClassLogsInAtOnce) {
  constexpr size_t CHILDREN = 30;
  std::vector<SignedIn> games;
  std::vector<std::string> nonces;
  for (size_t i = 0; i < CHILDREN; i++) games.push_back(Enter("Class"));
  for (const SignedIn& game : games) nonces.push_back(Call({}, "GET", "/user-gg/nonce?id=" + game.id)["nonce"]);
  for (size_t i = 0; i < CHILDREN; i++) {
    const json signature = {{"id", games[i].id}, {"sig", Encoding::Md5(games[i].key + nonces[i])}};
    EXPECT_EQ(Call(games[i].guest, "POST", "/user-gg/authenticate", signature)["statusCode"], 0) << i;
  }
}

// Their guests go on as the account until the game is updated. Then it gets a key of its own, and the one that several have shared ends with
// its last user.
TEST_F(KeysTest, GamesOfTheLastVersionGoOn) {
  SignedIn phone = Enter("Ada", "secret", true), tablet = phone;
  Follow(phone);
  const std::string ada = Player(phone.guest);
  tablet.guest = NewGuest("Tablet", 9, 3);  // with the same key, as before each device had its own
  Follow(tablet);
  for (SignedIn* each : {&phone, &tablet}) {
    EXPECT_EQ(Start(*each)["data"]["user"]["token"], "");
    each->guest.hash.clear();
    EXPECT_EQ(Player(each->guest), ada);
  }

  const SignedIn older = phone;
  phone.isOlder = false;
  Start(phone);
  EXPECT_NE(phone.key, older.key);
  EXPECT_EQ(Player(phone.guest), ada);
  SignedIn killed = older;  // before it could save the new key
  killed.isOlder = false;
  EXPECT_EQ(Start(killed)["statusCode"], 0);
  Start(phone);
  EXPECT_NE(PlayerOfGuest(phone), ada);
  EXPECT_EQ(Start(tablet)["statusCode"], 0);

  EXPECT_EQ(Call(tablet.guest, "POST", "/home/signout", {{"accessToken", tablet.token}})["statusCode"], 0);
  EXPECT_EQ(Start(tablet)["message"], "signed out");
  EXPECT_NE(Player(tablet.guest), ada);
  EXPECT_EQ(Start(phone)["statusCode"], 0);
  EXPECT_EQ(Player(phone.guest), ada);

  // The player signs out in the first run after the update. Somebody may have copied the game's folder before that.
  SignedIn laptop = Enter("Eve", "secret", true);
  Follow(laptop);
  const SignedIn copied = laptop;
  laptop.isOlder = false;
  Start(laptop);
  EXPECT_EQ(Call(laptop.guest, "POST", "/home/signout", {{"accessToken", laptop.token}})["statusCode"], 0);
  EXPECT_EQ(Start(laptop)["message"], "signed out");
  laptop = copied;
  EXPECT_EQ(Start(laptop)["message"], "signed out");
}

// Servers from before 1 January 2027 knew no words: a name belonged to the machine's user who had taken it, and all devices shared one key.
TEST(HomeServer, AnAccountOfTheLastVersionGetsItsWordFromItsMaker) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-words-" + std::to_string(::getpid()) + ".db");
  {
    home::World world({.store = store});
    home::Transaction change(world.database);
    change.Run("CREATE TABLE taken(name TEXT PRIMARY KEY, login TEXT)");
    change.Run("ALTER TABLE account ADD COLUMN secret TEXT");
    for (auto [name, login] : {std::pair("Ada", "class"), {"Papa", "its owner"}, {"Zoe", "class"}}) {
      change.Run("INSERT INTO account(id, kind, secret, nonce, subject, created) "
                 "VALUES(?1, 'google', 'key of ' || ?1, 'once', ?1, 1)",
                 name);
      change.Run("INSERT INTO taken VALUES(?, ?)", name, login);
    }
    change.Commit();
  }
  for (bool isFirstStart : {true, false}) {
    HomeServer server({.store = store, .owner = "owner", .wordCost = 1, .seed = 1});
    auto ask = [&](const char* path, const char* user, const json& body) {
      return json::parse(server.Handle({"POST", path, body.dump(), "", "", 0, user}).body);
    };
    auto needs = [&](const char* user, const char* name, const char* word = "") {
      json answer = ask("/home/signin", user, {{"account", name}, {"word", word}});
      return answer["statusCode"] == 0 ? answer["needs"].get<std::string>() : "refused";
    };
    if (!isFirstStart) {
      EXPECT_EQ(needs("stranger", "ada", "secret"), "");
      continue;
    }
    for (const char* user : {"class", "owner"}) EXPECT_EQ(needs(user, "ada"), "first") << user;
    EXPECT_EQ(needs("papa", "Papa"), "first") << "made at the server's own computer, by somebody of that name";
    EXPECT_EQ(needs("class", "Papa"), "word");
    EXPECT_EQ(needs("stranger", "ada", "secret"), "right word");
    EXPECT_EQ(needs("", "ada", "secret"), "refused") << "who can't be told just now";
    json login = {{"id", "Ada"}, {"sig", Encoding::Md5("key of Adaonce")}};
    EXPECT_EQ(ask("/user-gg/authenticate", "stranger", login)["statusCode"], 0) << "a device that was signed in";
    EXPECT_EQ(needs("owner", "ada", "secret"), "");
    EXPECT_EQ(needs("class", "ada"), "word");

    // Games from before 1 January 2027 send no word. They hear "somebody else's name", and the player types more.
    auto old = [&](const char* user, const char* typed) { return ask("/home/signin", user, {{"account", typed}}); };
    for (auto [user, typed, status] : {std::tuple("class", "Zoe", 0),
                                       {"stranger", "Zoe", 11},
                                       {"class", "Ada", 11},
                                       {"class", "Ada guess", 11},
                                       {"class", "ada SECRET", 0},
                                       {"class", "adda secret", 11},  // a slip makes no account whose name tells the word
                                       {"class", "Zoe Baker", 11},  // nor does it choose a word for Zoe's account
                                       {"stranger", "Newcomer", 0},
                                       {"class", "Newcomer", 11}}) {
      json answer = old(user, typed);
      EXPECT_EQ(answer["statusCode"], status) << user << ": " << typed;
      EXPECT_EQ(answer.value("idToken", "").empty(), status != 0) << user << ": " << typed;
    }
    EXPECT_EQ(needs("stranger", "newcomer"), "first");
    EXPECT_EQ(needs("class", "Zoe"), "first");
  }
  home::Database kept(store);
  std::string word = kept.One("SELECT word FROM signin WHERE account = 'Ada'")["word"];
  EXPECT_GT(word.size(), 64u);
  EXPECT_EQ(word.find("secret"), word.npos) << "in the clear";
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}

TEST_F(HomeServerTest, CapitalsMakeNoSecondAccount) {
  auto account = [&](const std::string& typed) {
    json identity = SignIn({}, typed, "secret");
    return Call({}, "POST", "/user-gg/create", identity)["data"]["user"]["id"].dump();
  };
  std::string ada = account("Ada");
  EXPECT_EQ(account("ada"), ada);
  EXPECT_EQ(account("Яна"), account("яна"));
  EXPECT_EQ(account("Việt"), account("VIÊ\u0323T")) << "some keyboards type accents by themselves";

  // A server from before 1 January 2027 has made two: each is found as it is written, the oldest in any other way.
  std::string store = testing::TempDir() + "twins.db";
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
  {
    home::World world({.store = store, .clock = [this] { return now; }});
    home::Transaction change(world.database);
    for (const char* name : {"EVE", "Eve"})
      change.Run("INSERT INTO account(id, kind, nonce, subject, created) VALUES(?1, 'google', '', ?1, ?2)", name, ++now);
    change.Commit();
  }
  HomeServer older{{.store = store, .wordCost = 1, .clock = [this] { return now; }}};
  for (auto [typed, found] : {std::pair("eve", "EVE"), {"Eve", "Eve"}, {"EVE", "EVE"}}) {
    std::string identity = older.Handle({"POST", "/home/signin", json{{"account", typed}, {"word", "secret"}}.dump(), "", ""}).body;
    EXPECT_EQ(json::parse(older.Handle({"POST", "/user-gg/create", identity, "", ""}).body)["data"]["user"]["id"], found) << typed;
  }

  std::string longest;  // as the game's field takes it
  for (int i = 0; i < 40; i++) longest += "ไ";
  EXPECT_GT(account(longest).size(), 5u);
}

// Nothing would reach the account any more: the copy lies aside, and the next device sends its own.
TEST(HomeServer, AnUnreadableCopyCountsAsNone) {
  std::string store = std::filesystem::temp_directory_path() / ("rollix-copy-" + std::to_string(::getpid()) + ".db");
  auto server = std::make_unique<HomeServer>(HomeServer::Options{.store = store, .seed = 1});
  auto call = [&](const json& guest, const char* method, const std::string& path, const json& body) {
    return json::parse(server->Handle({method, path, body.is_null() ? "" : body.dump(), guest["accessToken"], ""}).body);
  };
  json guest = call({{"accessToken", ""}}, "POST", "/user-guest/create", {})["data"];
  json identity = call(guest, "POST", "/home/signin", {{"account", "ada"}, {"word", "secret"}});
  std::string token = call(guest, "POST", "/user-gg/create", identity)["data"]["accessToken"];
  json copy = {{"accessToken", token}, {"data", {{"levelMax", 3}}}};
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 0);
  copy["data"]["levelMax"] = 4;
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 5);
  {
    home::Database other(store);
    home::Transaction damage(other);
    damage.Run("UPDATE backup SET data = '{\"levelMax\":'");
    damage.Commit();
  }
  EXPECT_EQ(call(guest, "GET", "/userData?accessToken=" + token, {})["statusCode"], 3);
  EXPECT_EQ(call(guest, "POST", "/userData", copy)["statusCode"], 0);
  EXPECT_EQ(call(guest, "GET", "/userData?accessToken=" + token, {})["data"]["userData"]["levelMax"], 4);
  server.reset();
  for (const char* part : {"", ".copy"}) std::filesystem::remove(store + part);
}
