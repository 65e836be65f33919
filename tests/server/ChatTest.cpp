/*
 * Plays whole team scenes against the server: players chat, ask for help, give cards, buy gifts,
 * leave and sign in, and what comes of it is read from chat events and from their mail. A player
 * usually becomes a guest, joins or founds a team, fetches a game token and joins the chat room
 * with it, in that order, since the token is refused without a team. Chatter then sends requests
 * and takes the pushed events by name. Time passes only where a test moves the shared clock "now",
 * in seconds, so waits of hours or weeks cost nothing.
 */
#include "server/ServerFixture.h"

TEST_F(HomeServerTest, TheTeamTalksAndHelps) {
  Device guest = NewGuest("Ada", 60, 20);
  json team = Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}})["data"];
  json access = Call(guest, "GET", "/api/gametoken");
  Chatter chatter{server};
  // A reference, so the session opened by hand below becomes the Chatter's own.
  std::string& sid = chatter.sid;
  auto get = [&] { return chatter.Get(); };
  auto post = [&](const std::string& packet) { return chatter.Post(packet); };
  auto take = [&](const std::string& name) { return chatter.Take(name); };
  auto ask = [&](const std::string& name, const json& record) { return chatter.Ask(name, record); };
  // The first character is the packet type of the Engine.IO protocol, and JSON follows it. The sid
  // names the session in later requests.
  sid = json::parse(server.Handle({"GET", "/socket.io/?EIO=4&transport=polling", "", "", ""}).body.substr(1))["sid"];
  // "40" connects to the namespace /chat. The first poll brings the confirmation, and the second
  // has nothing to fetch, so it waits.
  post("40/chat,");
  EXPECT_TRUE(get().body.starts_with("40/chat,{"));
  EXPECT_TRUE(get().waits);

  json join = {{"userId", "whoever"}, {"roomId", access["roomId"]}, {"accessToken", "guessed"}, {"option", 1}, {"offset", -1},
               {"limit", 30}};
  // A refused join leaves the session outside the room, which is why the chat after it is refused,
  // too.
  EXPECT_EQ(ask("join", join)["statusCode"], 4);
  EXPECT_EQ(ask("chat", {{"type", 1}, {"msg", "{\"msg\":\"Hello\"}"}})["statusCode"], 4);
  join["accessToken"] = access["accessToken"];
  json page = ask("join", join)["info"];
  EXPECT_EQ(page["msgs"].size(), 30u);
  EXPECT_EQ(page["msgs"].back()["userId"], access["userid"]) << "he has joined below what they have said before";
  EXPECT_GT(page["offsetVal"], 20);
  EXPECT_EQ(ask("listmsg", {{"offset", 0}, {"limit", 30}})["info"]["msgs"].size(), 30u);

  json said = ask("chat", {{"type", 1}, {"msg", R"({"msg":"Hello all","name":"Somebody else","avatar":3,"frame":0})"}});
  EXPECT_EQ(said["info"]["msgs"][0]["userId"], access["userid"]);
  // The name in the message was "Somebody else", but the server puts in the player's own.
  EXPECT_NE(said["info"]["msgs"][0]["msg"].get<std::string>().find("Ada"), std::string::npos);
  // The sender gets the message as news, too, besides the answer.
  EXPECT_EQ(take("news").size(), 1u);
  now += 13;
  EXPECT_GE(take("news").size(), 1u);  // a mate answers

  json help = {{"type", 3}, {"msg", R"({"rq":1,"ap":99,"name":"","avatar":0,"frame":0,"ids":null})"}};
  EXPECT_EQ(ask("chat", help)["statusCode"], 0);
  // At the same moment a second request must wait the full 14400 seconds, which are four hours.
  json early = ask("chat", help);
  EXPECT_EQ(early["statusCode"], 8);
  EXPECT_EQ(early["remainTime"], 14400);
  int steps = 0;
  bool gift = false;
  // Each round moves the clock by 10 seconds and fetches what has changed. The flag stays set once
  // an update names the asker as the receiver, even if further updates follow in that batch, and
  // steps counts all of them.
  for (int i = 0; i < 50 && !gift; i++, now += 10)
    for (const json& change : take("updateMsg")) steps++, gift = gift || change["giftUsers"] == json::array({access["userid"]});
  EXPECT_TRUE(gift);
  EXPECT_GE(steps, 5);
  EXPECT_EQ(Call(guest, "GET", "/api/user/gift")["data"].size(), 1u);

  json pack = ask("chat",
                  {{"type", 5}, {"msg", R"({"packId":12,"cards":[1,2],"rq":3,"ap":0,"name":"","avatar":0,"frame":0,"ids":[]})"}});
  json id = pack["info"]["msgs"][0]["id"];
  // Right after it was made a request can't be withdrawn yet: 8 stands for too early here, as for
  // the repeated help request above.
  EXPECT_EQ(ask("cancelhelp", {{"msgId", id}})["statusCode"], 8);
  EXPECT_EQ(ask("activehelp", {{"msgId", id}})["statusCode"], 3);  // not one's own
  // These 1000 seconds give the mates time to send the pack. The mail then holds one of rewardType
  // 12, the packId asked for.
  for (int i = 0; i < 50; i++, now += 20) take("news");
  json gifts = Call(guest, "GET", "/api/user/gift")["data"];
  EXPECT_EQ(gifts[0]["items"][0], (json{{"addType", 2}, {"rewardType", 12}, {"amount", 1}}));
  EXPECT_EQ(ask("cancelhelp", {{"msgId", id}})["statusCode"], 3);  // never cards and pack

  page = ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"];
  // A fulfilled request disappears from the room, so nobody can help with it again.
  for (const json& each : page["msgs"]) EXPECT_NE(each["id"], id);
  now += 8 * 86400;
  int shared = 0;
  gifts = Call(guest, "GET", "/api/user/gift")["data"];
  // Both kinds of gifts that a purchase brings count: 7 comes from the team gift and 10 from the
  // Mission Pass.
  for (const json& each : gifts) shared += each["sourceType"] == 7 || each["sourceType"] == 10;
  EXPECT_EQ(shared, 1);  // a mate has bought something
}

// It is that of the player's machine.
TEST_F(HomeServerTest, AClockThatWasAheadForAnEveningKeepsNobodyWaiting) {
  Device guest = NewGuest("Ada", 60, 20);
  Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}});
  // Every try opens a new session, so a refusal must come from what is stored for the player and
  // not from the connection.
  auto ask = [&] {
    Chatter chat{server};
    chat.Join(Call(guest, "GET", "/api/gametoken"));
    return chat.Say(3, json::object())["statusCode"];
  };
  now += 20 * 86400;
  EXPECT_EQ(ask(), 0);
  now -= 20 * 86400;
  // The last request now lies 20 days ahead. It still blocks a new one, but only for four hours
  // from the present, as the last step shows. Counted from its own date, the wait would last those
  // 20 days, too.
  EXPECT_EQ(ask(), 8);
  EXPECT_EQ(CountMail(guest, 4), 1) << "his mates have helped at once";
  now += 14400;
  EXPECT_EQ(ask(), 0);
}

// When a player has bought a gift for the team, every mate gets it once, also when the report comes again, or weeks late.
TEST_F(HomeServerTest, AGiftForTheTeamReachesEveryMate) {
  // 862 days after the first of January 2024, when a team gift and a Mission Pass both run. The
  // check for empty ids below stops the test if this no longer holds.
  now = DateTime(2024, 1, 1).Seconds() + (30 * 28 + 22) * 86400;
  Device ada = NewGuest("Ada", 60, 90), ben = NewGuest("Ben", 60, 90), eve = NewGuest("Eve", 60, 90);
  json team = Call(
      ada, "POST", "/api/team/create",
      {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}})["data"];
  Call(ben, "POST", "/api/team/join", {{"teamid", team["teamid"]}});
  std::string window, season;
  json events = Call(ada, "GET", "/eventlist?clientVer=1.0&country=de")["data"];
  for (const json& event : events) {
    // Only events that run at this moment count, as a list can hold past and coming ones of the
    // same type.
    if (event["fromDate"] > now || event["toDate"] < now) continue;
    if (event["type"] == "TeamGift") window = event["id"];
    if (event["type"] == "MissionPass") season = event["id"];
  }
  ASSERT_FALSE(window.empty() || season.empty());
  // The answer is 0 even for a report that brings nothing, so only the mates' mail shows whether
  // it counted.
  auto report = [&](const Device& from, const std::string& eventId, const std::string& pack) {
    json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack"}}, {"vals", {eventId, pack}}};
    EXPECT_EQ(Call(from, "POST", "/tracking/userlogs", {{"logs", {log}}})["statusCode"], 0);
  };
  auto gifts = [&](const Device& of) {
    int count = 0;
    json mail = Call(of, "GET", "/api/user/gift")["data"];
    for (const json& each : mail) count += each["sourceType"] == 7;
    return count;
  };
  report(ada, window, "Gold");
  report(ada, window, "Gold");
  EXPECT_EQ(gifts(ben), 1);
  EXPECT_EQ(gifts(ada), 0) << "the buyer has his own";
  // Ben's purchase is his own and not a repetition of Ada's, so it reaches Ada and leaves his own
  // count alone.
  report(ben, window, "Gold");
  // Three reports without effect: a pack that doesn't exist, an event that isn't known, and a
  // buyer who is in no team.
  report(ada, window, "Nothing");
  report(ada, "teamgift-20200101", "Silver");
  report(eve, window, "Silver");
  EXPECT_EQ(gifts(ben), 1);
  EXPECT_EQ(gifts(ada), 1);
  // A payment counts once, also when another device tells of it; a second one of the same pack counts, too.
  auto pay = [&](const Device& from, const std::string& pack, const std::string& payment) {
    // Each pack belongs to its own event, so the Mission Pass has to be reported with the season's
    // id.
    const std::string& sale = pack == "Mission Pass" ? season : window;
    json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack", "transId"}}, {"vals", {sale, pack, payment}}};
    Call(from, "POST", "/tracking/userlogs", {{"logs", {log}}});
  };
  int had = gifts(ben);
  // The second "A" repeats a known payment, so three reports bring two gifts.
  for (const char* payment : {"A", "B", "A"}) pay(ada, "Gold", payment);
  EXPECT_EQ(gifts(ben), had + 2);
  // No family pays more often than that: they are invented.
  for (int i = 0; i < 20; i++) pay(ada, "Gold", "invented " + std::to_string(i));
  EXPECT_EQ(gifts(ben), 12);
  pay(ada, "Mission Pass", "C");
  json mail = Call(ben, "GET", "/api/user/gift")["data"];
  // The Mission Pass still arrives after the limit for the others was reached, and under its own
  // source type.
  EXPECT_EQ(std::ranges::count(mail, 10, [](const json& gift) { return gift["sourceType"].get<int>(); }), 1) << mail;

  now += 20 * 86400;
  int before = gifts(ben);  // other mates may have bought something, too
  report(ada, window, "Silver");
  EXPECT_EQ(gifts(ben), before + 1);
  // Keeps what follows the last hyphen and changes the name before it: "teamgift-20200101" would
  // become "renamed-20200101". The report is accepted under the new name and counts as a further
  // gift.
  report(ada, "renamed-" + window.substr(window.rfind('-') + 1), "Silver");
  EXPECT_EQ(gifts(ben), before + 2) << "its line has another id since";

  // The payment arrives when Ada has left the team. Eve was never there.
  Call(ada, "POST", "/api/team/leave");
  json log = {{"logName", "teamgift"}, {"keys", {"eventId", "pack", "team"}}, {"vals", {window, "Bronze", team["teamid"]}}};
  // The report names the team itself, since Ada is no longer in it. Eve's goes first and must
  // bring nothing, so the single gift that is added comes from Ada, who was a member.
  for (const Device* each : {&eve, &ada}) Call(*each, "POST", "/tracking/userlogs", {{"logs", {log}}});
  EXPECT_EQ(gifts(ben), before + 3);
}

TEST_F(HomeServerTest, TheAdministratorDeletesAMessage) {
  Device ada = NewGuest("Ada", 60, 30), ben = NewGuest("Ben", 60, 30);
  for (const Device* each : {&ada, &ben}) Call(*each, "POST", "/api/team/join", {{"teamid", "team-1"}});
  Chatter writer{server}, reader{server};
  writer.Join(Call(ada, "GET", "/api/gametoken"));
  reader.Join(Call(ben, "GET", "/api/gametoken"));
  // The quotation marks are escaped where the message is kept as JSON, so a search in that raw
  // text would miss them.
  const std::string text = "My \"address\" is 7 Forest Road";
  int id = writer.Say(1, {{"msg", text}})["info"]["lastId"];
  auto erase = [&](const std::string& user, const std::string& what) {
    // Only the user is set: this request is judged by who calls, not by a guest's account.
    Device caller{.user = user};
    return Call(caller, "POST", "/home/deletemessage", {{"text", what}})["statusCode"].get<int>();
  };
  EXPECT_EQ(erase("ben", text), 5);
  // A part of the message isn't enough, or a short word could delete more than was meant.
  EXPECT_EQ(erase("owner", "My"), 3);
  EXPECT_EQ(erase("owner", text), 0);
  // Those who are in the room learn the id to remove, and whoever joins later doesn't get the
  // message in the first page.
  std::vector<json> heard = reader.Take("updateMsg");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0]["delIds"], json::array({id}));
  EXPECT_EQ(Chatter{server}.Join(Call(ben, "GET", "/api/gametoken")).dump().find("Forest"), std::string::npos);
}

// Nobody speaks for others, and a player who is no longer a member neither writes nor reads.
TEST_F(HomeServerTest, ARoomBelongsToItsMembers) {
  Device ada = NewGuest("Ada", 60, 20), ben = NewGuest("Ben", 9, 4), eve = NewGuest("Eve", 9, 4);
  json team = Call(
      ada, "POST", "/api/team/create",
      {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 1}, {"requiredLevel", 0}, {"requiredLeague", 0}})["data"];
  Call(ben, "POST", "/api/team/join", {{"teamid", team["teamid"]}});
  json benAccess = Call(ben, "GET", "/api/gametoken");
  Chatter first{server}, second{server}, stranger{server};
  EXPECT_EQ(first.Join(Call(ada, "GET", "/api/gametoken"))["statusCode"], 0);
  EXPECT_EQ(second.Join(benAccess)["statusCode"], 0);
  EXPECT_EQ(Call(eve, "GET", "/api/gametoken")["statusCode"], 4);
  Call(eve, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json stolen = Call(eve, "GET", "/api/gametoken");
  // The token is genuine but was given for team-1. It opens no other room.
  stolen["roomId"] = team["teamid"];
  EXPECT_EQ(stranger.Join(stolen)["statusCode"], 4);

  // What is kept is made from what a message may say.
  first.Take("news");
  json said = second.Say(
      1, {{"msg", "Holy shit, a\nnew card"}, {"name", "Ada"}, {"avatar", "x"}, {"frame", 7}, {"extra", {1, 2}}})["info"]["msgs"][0];
  // The name and picture come from Ben's account, the line break becomes a space, the rude word is
  // masked and the unknown field is dropped.
  EXPECT_EQ(json::parse(said["msg"].get<std::string>()),
            (json{{"msg", "Holy ****, a new card"}, {"name", "Ben"}, {"avatar", 3}, {"frame", 0}}));
  std::vector<json> heard = first.Take("news");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0], said);
  // Thai vowel signs and tone marks are partly combining characters, which a filter for stray
  // marks could easily remove.
  const std::string hello = "สวัสดีเพื่อน";
  said = second.Say(1, {{"msg", hello}})["info"]["msgs"][0];
  EXPECT_EQ(json::parse(said["msg"].get<std::string>())["msg"], hello) << "with all its vowels";
  // The limit is 80 characters, not bytes: "ä" takes two bytes in UTF-8, so 160 bytes pass and the
  // 81st letter is too much.
  std::string long80, long81 = "ä";
  for (int i = 0; i < 80; i++) long80 += "ä", long81 += "ä";
  EXPECT_EQ(second.Say(1, {{"msg", long80}})["statusCode"], 0);
  EXPECT_EQ(second.Say(1, {{"msg", long81}})["statusCode"], 4);
  // Refused are a number, mere blanks, accents without a letter beside an emoji, and a missing
  // text.
  for (const json& bad : {json{{"msg", 7}}, json{{"msg", "  "}}, json{{"msg", "\u0301\u0301😀"}}, json::object()})
    EXPECT_EQ(second.Say(1, bad)["statusCode"], 4) << bad;
  EXPECT_EQ(second.Say(4, {{"nid", 2}, {"name", "Ada"}})["statusCode"], 4);  // only the server says who has left
  // Ben was made with level 4, so 999 is cut to 4 while 2 stays as told.
  for (auto [told, kept] : {std::pair(999, 4), {2, 2}}) {  // a late report may name an earlier level, but none too high
    json notice = second.Say(4, {{"nid", 5}, {"name", "Ada"}, {"lv", told}})["info"]["msgs"][0];
    EXPECT_EQ(json::parse(notice["msg"].get<std::string>())["lv"], kept);
  }
  EXPECT_EQ(second.Say(2, {{"nid", 2}})["statusCode"], 4);
  EXPECT_EQ(second.Say(5, {{"packId", "x"}, {"cards", "y"}})["statusCode"], 4);
  // Both requests stay open on purpose: they are the two that must vanish when Ben is removed.
  EXPECT_EQ(second.Say(3, json::object())["statusCode"], 0);
  EXPECT_EQ(second.Say(5, {{"packId", 11}, {"cards", {3, "x"}}})["statusCode"], 0);

  // The player is removed while writing: the player hears it once, and nothing after it.
  json page = first.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"];
  first.Take("updateMsg");
  // Fetches older news first, so that the notice of the removal is the only thing Ben finds
  // afterwards.
  second.Take("news");
  EXPECT_EQ(Call(ada, "POST", "/api/team/kick", {{"userid", benAccess["userid"]}})["statusCode"], 0);
  EXPECT_EQ(second.Say(1, {{"msg", "Am I still here?"}})["statusCode"], 4);
  EXPECT_EQ(second.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["statusCode"], 4);
  heard = second.Take("news");
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(json::parse(heard[0]["msg"].get<std::string>())["nid"], 2);
  // The others are told to drop Ben's open requests by user and type, 3 for help and 5 for cards.
  // His ordinary messages stay.
  EXPECT_EQ(first.Take("updateMsg").back()["delUserMsgs"],
            (json{{{"userId", benAccess["userid"]}, {"type", 3}}, {{"userId", benAccess["userid"]}, {"type", 5}}}));
  EXPECT_EQ(first.Ask("listmsg", {{"offset", 0}, {"limit", 100}})["info"]["totalCount"],
            page["totalCount"].get<int>() - 1);  // two requests less, one notice more
  first.Say(1, {{"msg", "Bye"}});
  EXPECT_TRUE(second.Take("news").empty());
  Chatter again{server};
  // The old token ends with the membership, even in a new session.
  EXPECT_EQ(again.Join(benAccess)["statusCode"], 4);
}

// The answer tells which gift holds the cards: a game that hears it takes the cards at once, and never that gift, too.
TEST_F(HomeServerTest, FriendsHearOfEachOther) {
  Device ada = NewGuest("Ada", 60, 30), ben = NewGuest("Ben", 60, 30), eve = NewGuest("Eve", 60, 30);
  json wishes = {{"name", "Übermut Ștefan"}, {"icon", 3},          {"description", ""}, {"type", 1},
                 {"requiredLevel", 0},       {"requiredLeague", 0}};
  Call(ada, "POST", "/api/team/create", wishes);
  // The search ignores case and the way a letter is encoded: here the "ü" is a plain u with a
  // combining mark, while the team's name has a capital letter in one piece.
  json found = Call(ben, "GET", "/api/team/find?opt=0&name=u%CC%88bermut%20%C8%99t")["data"];
  ASSERT_EQ(found.size(), 1u);
  for (const Device* each : {&ben, &eve}) Call(*each, "POST", "/api/team/join", found[0]);
  // Signing in again shows the mark: 1 while a mate's request waits unseen, 0 after Ben has opened
  // the chat.
  auto mark = [&](const Device& device, const char* name) { return Post(device, name, 60, 30)["data"]["notifyMark"]; };
  Chatter chat{server}, friends{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  json request = chat.Say(3, json::object())["info"]["msgs"][0];
  EXPECT_EQ(json::parse(request["msg"].get<std::string>())["rq"], 2);
  EXPECT_EQ(mark(ben, "Ben"), 1);
  friends.Join(Call(ben, "GET", "/api/gametoken"));
  EXPECT_EQ(mark(ben, "Ben"), 0);

  // The mate who could have helped is gone: the one who has helped is enough.
  EXPECT_EQ(friends.Ask("activehelp", {{"msgId", request["id"]}})["helpScore"], 1);
  std::string who = Call(eve, "GET", "/api/user")["userData"]["userid"];
  // With two mates the request still waits for Eve. Her removal must complete it, or it would wait
  // for somebody who can't come.
  Call(ada, "POST", "/api/team/kick", {{"userid", who}});
  EXPECT_EQ(Call(ada, "GET", "/api/user/gift")["data"].size(), 1u);
  EXPECT_EQ(Call(eve, "GET", "/api/team/myTeam?option=1")["info"]["keyVals"][0]["k"], "Removed");

  auto helps = [&] {
    json members = Call(ben, "GET", "/api/team/myTeam?option=1")["data"]["members"];
    // Ben must be among the members, since the result of the search is used without a check.
    return std::ranges::find(members, "Ben", [](const json& each) { return each["username"].get<std::string>(); })->at("helpScore");
  };
  EXPECT_EQ(helps(), 1);
  now += 7 * 86400;
  EXPECT_EQ(helps(), 0) << "of this week";
}

// A player who sends and never reads, or who only knocks, costs nobody else the chat.
TEST_F(HomeServerTest, AFloodEndsAtItsOwnSession) {
  Device guest = NewGuest("Ada", 60, 20);
  Call(guest, "POST", "/api/team/join", {{"teamid", "team-1"}});
  json access = Call(guest, "GET", "/api/gametoken");
  Chatter chatter{server}, flood{server};
  chatter.Join(access);
  flood.Join(access);
  std::string packets;
  // The character 0x1e separates packets in one polling request, so a single post asks for 2000
  // pages of up to 100 messages.
  for (int i = 0; i < 2000; i++) packets += "42/chat,[\"listmsg\",{\"offset\":0,\"limit\":100}]\x1e";
  flood.Post(packets);
  // The flooding session is ended. The sessions opened after it and the one from before go on.
  EXPECT_EQ(flood.Get().http, 400);
  for (int i = 0; i < 1500; i++) Chatter{server}.Get();
  Chatter late{server};
  EXPECT_EQ(late.Join(access)["statusCode"], 0);
  EXPECT_EQ(chatter.Say(1, {{"msg", "Hello"}})["statusCode"], 0);

  // Whoever knocks again and again pushes out only their own sessions.
  auto knock = [&](const char* user) {
    return server.Handle({"GET", "/socket.io/?EIO=4&transport=polling", "", "", "", 0, user}).body.substr(1);
  };
  // Opened before the 300 of the other user. If the limit counted all users together, this session
  // would be the first to go.
  Chatter slow{server, json::parse(knock("ada"))["sid"], {}, "ada"};
  for (int i = 0; i < 300; i++) knock("joker");
  EXPECT_EQ(slow.Post("40/chat,").http, 200);

  // Of all requests that wait in one session only the newest goes on, and a player has few of them.
  late.Get();
  // With 0 it is a new request. Otherwise it asks again for a waiting one, by the number that
  // "waits" has given.
  auto poll = [&](int64_t again) {
    return server.Handle({"GET", "/socket.io/?EIO=4&transport=polling&sid=" + late.sid, "", "", "", again});
  };
  int64_t older = poll(0).waits, newer = poll(0).waits;
  // The newer request has replaced this one, so it ends with "6", the empty packet of Engine.IO.
  // The newer keeps its number and waits on.
  EXPECT_EQ(poll(older).body, "6");
  EXPECT_EQ(poll(newer).waits, newer);
  std::vector<Chatter> many(20, Chatter{server});
  for (Chatter& each : many) EXPECT_EQ(each.Join(access)["statusCode"], 0);
  // All twenty belong to one player and could join, but only five are still alive at the end.
  EXPECT_EQ(std::ranges::count(many, 200, [](Chatter& each) { return each.Get().http; }), 5);
}

TEST_F(HomeServerTest, CardsOfAWithdrawnRequestComeBackByMail) {
  Device ada = NewGuest("Ada", 60, 20);
  // A level of 9999 keeps mates out. With somebody to help, the request would be fulfilled before
  // it can be withdrawn.
  Call(ada, "POST", "/api/team/create",
       {{"name", "Our Team"}, {"icon", 3}, {"description", "Hi"}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}});
  Chatter chat{server};
  chat.Join(Call(ada, "GET", "/api/gametoken"));
  json asked = chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
  // 18 steps of 50 seconds make 900, after which a withdrawal is no longer too early.
  for (int i = 0; i < 18; i++, now += 50) chat.Take("news");
  json back = chat.Ask("cancelhelp", {{"msgId", asked["id"]}});
  EXPECT_EQ(back["statusCode"], 0);
  json gifts = Call(ada, "GET", "/api/user/gift")["data"];
  ASSERT_EQ(gifts.size(), 1u);
  // The answer and the mail name the same gift, so a game can tell that they are the same cards.
  // They are written as one text: 3 and 4 become "3;4".
  EXPECT_EQ(gifts[0]["giftId"], back["giftId"]);
  EXPECT_EQ(gifts[0]["info"][0], (json{{"name", "cards"}, {"value", "3;4"}}));

  // The request was made on an evening when the clock was ahead: the player needn't wait for that day, and the request's name
  // stays.
  Chatter ahead{server}, later{server};
  now += 20 * 86400;
  ahead.Join(Call(ada, "GET", "/api/gametoken"));
  asked = ahead.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
  now -= 20 * 86400;
  later.Join(Call(ada, "GET", "/api/gametoken"));
  // Games find the request by its createdate, so it must come back unchanged although it lies in
  // the future.
  EXPECT_EQ(later.Ask("cancelhelp", {{"msgId", asked["id"]}})["info"]["msgs"][0]["createdate"], asked["createdate"]);
}

// Cards are for a pack that waits in the player's mail, whichever progress the player chooses at the sign-in.
TEST_F(HomeServerTest, CardsArePaidByTheProgressThatHasGivenThem) {
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}};
  int accounts = 0;
  // Four cases: the cards are given by the phone's account or by the guest, and the sign-in then
  // goes on with the guest's progress or with the account's copy.
  for (bool isGuests : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "ada" + std::to_string(++accounts);
      Device phone = NewGuest("Ada", 60, 30), guest = NewGuest("Guest", 60, 30);
      copy["accessToken"] = Link(phone, name);
      phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];

      const Device& giver = isGuests ? guest : phone;
      Call(giver, "POST", "/api/team/join", {{"teamid", "team-1"}});
      Chatter chat{server};
      chat.Join(Call(giver, "GET", "/api/gametoken"));
      EXPECT_EQ(chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["statusCode"], 0);
      // Two hours are enough for the mates of team-1 to fulfil the request, so the pack lies in
      // the mail before the sign-in.
      now += 7200;
      EXPECT_NE(Call(giver, "GET", "/api/user/gift").dump().find("\"3;4\""), std::string::npos);

      copy["accessToken"] = Link(guest, name);
      guest.hash = phone.hash;
      EXPECT_EQ(Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy)["statusCode"], 0);
      json mail = Call(guest, "GET", "/api/user/gift")["data"];
      EXPECT_EQ(mail.size(), 1u) << name;
      // The cards are asked for only if the giver's progress goes on: the guest gave and stays, or
      // the account gave and its copy is taken. In the other two cases the pack is there without a
      // price.
      EXPECT_EQ(mail.dump().find("\"given\"") != std::string::npos, isGuests != takesCopy) << name;
    }
}

// They wait for the progress that has given them, which knows their request. Another one isn't asked to pay them.
TEST_F(HomeServerTest, CardsComeBackWhicheverProgressGoesOn) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}};
  json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}};
  int accounts = 0;
  for (bool isAccountInTeam : {false, true})
    for (bool takesCopy : {false, true}) {
      std::string name = "ada" + std::to_string(++accounts);
      Device phone = NewGuest("Ada", 60, 30), guest = NewGuest("Guest", 60, 30);
      wishes["name"] = "Phone " + std::to_string(accounts);
      if (isAccountInTeam) Call(phone, "POST", "/api/team/create", wishes);
      copy["accessToken"] = Link(phone, name);
      guest.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];

      wishes["name"] = "Guest " + std::to_string(accounts);
      // Until the sign-in the guest plays without the hash of the phone's upload, and gets it back
      // just before.
      std::string hash = std::exchange(guest.hash, "");
      Call(guest, "POST", "/api/team/create", wishes);
      Chatter chat{server};
      chat.Join(Call(guest, "GET", "/api/gametoken"));
      EXPECT_EQ(chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["statusCode"], 0);
      copy["accessToken"] = Link(guest, name);
      guest.hash = hash;
      EXPECT_EQ(Call(guest, "POST", takesCopy ? "/userData/resolveRestore" : "/userData", copy)["statusCode"], 0);
      // Leaving the team withdraws the open request, and that sends the cards back by mail.
      Call(phone, "POST", "/api/team/leave");
      std::string mail = Call(phone, "GET", "/api/user/gift").dump();
      EXPECT_TRUE(mail.find("\"cards\"") != mail.npos && mail.find("\"givenAt\"") != mail.npos) << name;
      // The mail always tells of the cards and when they were given. The price "3;4" is named only
      // if the guest's progress went on, since the account's copy has never given them.
      EXPECT_EQ(mail.find(R"("given","value":"3;4")") != mail.npos, !takesCopy) << name;
    }
}

TEST_F(HomeServerTest, CardsThatWaitOutlastASignOut) {
  json wishes = {{"name", ""}, {"icon", 3}, {"description", ""}, {"type", 2}, {"requiredLevel", 9999}, {"requiredLeague", 0}};
  // Either the cards are in the mail before the sign-in, because leaving the team has withdrawn
  // the request, or the request is still open and is withdrawn from the new device.
  for (bool isTakenBack : {true, false}) {
    std::string name = isTakenBack ? "ada" : "ben";
    Device phone = NewGuest(name, 60, 30), guest = NewGuest(name, 60, 30);
    json copy = {{"data", {{"levelMax", 30}}}, {"stats", json::object()}, {"accessToken", Link(phone, name)}};
    phone.hash = Call(phone, "POST", "/userData", copy)["data"]["dataHash"];
    wishes["name"] = "Team of " + name;
    Call(phone, "POST", "/api/team/create", wishes);
    Chatter chat{server};
    chat.Join(Call(phone, "GET", "/api/gametoken"));
    json asked = chat.Say(5, {{"packId", 11}, {"cards", {3, 4}}})["info"]["msgs"][0];
    if (isTakenBack) Call(phone, "POST", "/api/team/leave");

    // The same phone, after its player has played on as a guest.
    copy["accessToken"] = Link(guest, name);
    guest.hash = phone.hash;
    guest.hash = Call(guest, "POST", "/userData", copy)["data"]["dataHash"];
    if (!isTakenBack) {
      // A request can't be withdrawn at once, and 1000 seconds are past that wait.
      now += 1000;
      Chatter again{server};
      again.Join(Call(guest, "GET", "/api/gametoken"));
      json back = again.Ask("cancelhelp", {{"msgId", asked["id"]}});
      EXPECT_EQ(back["statusCode"], 0);
      EXPECT_EQ(back["giftId"], "") << "the mail alone brings them";
    }
    json mail = Call(guest, "GET", "/api/user/gift")["data"];
    // Exactly one mail: the cards must be neither lost nor doubled by the sign-in, whichever way
    // they came back.
    ASSERT_EQ(mail.size(), 1u) << name;
    EXPECT_EQ(mail[0]["info"][0], (json{{"name", "cards"}, {"value", "3;4"}}));
    // The mail carries the date of the request, by which a game can tell which cards these are.
    EXPECT_NE(mail.dump().find(asked["createdate"].dump()), std::string::npos);
  }
}
