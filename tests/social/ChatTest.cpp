#include <gtest/gtest.h>

#include "cards/CollectionManager.h"
#include "engine/core/Text.h"
#include "framework/core/SaveGameManager.h"
#include "menus/main/MainMenu.h"
#include "online/accounts/AuthenManager.h"
#include "online/api/GiftBox.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamFounding.h"
#include "online/api/TeamManager.h"
#include "online/chat/ChatManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "social/chat/ChatMessages.h"
#include "support/Bed.h"
#include "support/Mate.h"
#include "support/ServerProcess.h"
#include "support/TestServer.h"

namespace {
// What a chat screen does, without its widgets.
struct Screen : Tracked {
  // Sent when the room is joined, so it must be set before the chat is started.
  std::string token;
  int connections = 0, losses = 0, sent = 0, failures = 0;
  JoinRoomMsg::Response joined;
  std::vector<ResponseMsgInfo> news;
  std::vector<int> deleted;

  // Runs at every connection, also after a loss, and starts the chain again: the info is asked
  // for, its answer asks for the room, and that answer fills joined. Being in the room therefore
  // depends on each step being answered.
  void OnConnected() {
    connections++;
    ChatManager::I->RegisterNewsMsg({this, &Screen::OnNews});
    ChatManager::I->RegisterUpdateMsg({this, &Screen::OnUpdate});
    ChatManager::I->RequestGetInfo(OnlineManager::I->UserId(), {this, &Screen::OnInfo});
  }
  void OnInfo(const ChatInfoMsg::Response&) {
    ChatManager::I->RequestJoinRoom(OnlineManager::I->UserId(), TeamManager::TeamID(), token, true, -1, 30,
                                    {this, &Screen::OnJoined}, {this, &Screen::OnFailed});
  }
  void OnJoined(const JoinRoomMsg::Response& reply) { joined = reply; }
  void OnNews(const ResponseMsgInfo& message) { news.push_back(message); }
  void OnUpdate(const RespUpdateMessage& change) { deleted.insert(deleted.end(), change.delIds.begin(), change.delIds.end()); }
  // Counts an answer only if it succeeded and carries the message back.
  void OnSent(const ChatMsg::Response& reply) { sent += reply.IsSuccess() && !reply.info.msgs.empty(); }
  void OnFailed() { failures++; }
  void OnDisconnected() { losses++; }
};

struct Chat : testing::Test {
  TestServer server;
  Screen screen;

  template <class T>
  static Task<> Take(Task<T> task, std::optional<T>* result) {
    T value = co_await task;
    *result = value;
  }
  // Turns a task into a plain value for the test. Take() awaits the task and writes into the local
  // variable, while the frames run here until the value is there.
  template <class T>
  T Result(Task<T> task) {
    std::optional<T> result;
    Take(task, &result);
    Bed::Until([&] { return result.has_value(); }, 20, "an answer");
    return *result;
  }
  // Order matters: the login gives the user id, the team gives the room, and the token has to be
  // in the screen before Init() can lead to a join. It returns nothing because ASSERT_TRUE needs
  // that.
  void Enter() {
    Bed::Start({.scene = "Main", .network = server.Network()});
    Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
    ASSERT_TRUE(Result(OnlineManager::I->PostJoinTeam("team-1")));
    screen.token = Result(OnlineManager::I->GetGameToken());
    ChatManager::I->Init({&screen, &Screen::OnConnected}, {&screen, &Screen::OnDisconnected});
    Bed::Until([&] { return ChatManager::I->Status() == CHAT_STATUS::Joined; }, 5, "the room");
  }
  // Looks through the news only, not through the messages that came with the join. Zero serves as
  // "not yet" in the waits.
  int Said(const std::string& text) {
    return int(
        std::ranges::count_if(screen.news, [&](const ResponseMsgInfo& each) { return each.msg.find(text) != std::string::npos; }));
  }
};
}  // namespace

TEST_F(Chat, MatesHearEachOtherAtOnce) {
  Enter();
  // As many as the screen has asked for in its request to join.
  EXPECT_EQ(screen.joined.info.msgs.size(), 30u);
  EXPECT_EQ(ChatManager::I->GetParamVal("SupportRoomId"), "support");

  Mate ben(server, "Ben");
  ben.Join("team-1");
  ben.Say("Hello from the other game");
  Bed::Until([&] { return Said("Hello from the other game"); }, 2, "his message");
  ben.Say("And another");
  // In Socket.IO's format 42 is an event, /chat its namespace and 7 the number under which the
  // server wants it acknowledged. The message is JSON inside JSON, hence the doubled escapes.
  server.Next("/socket.io/", {.body = R"(42/chat,7["news",{"id":9000,"userId":"x","type":1,"msg":"{\"msg\":\"Heard?\"}"}])"});
  Bed::Until([&] { return Said("Heard?"); }, 5, "an event that asks for an acknowledgement");

  // Posts in one breath: each gets its own answer.
  ChatManager::I->RequestChat("And \"hello\" to you", {&screen, &Screen::OnSent}, {&screen, &Screen::OnFailed});
  // Posted between two chat lines but without a callback to the screen. So sent reaches 2 and not
  // 3, and the notice is recognised by its "nid":5 in the news.
  ChatManager::I->OnUserChestReward(true);
  ChatManager::I->RequestChat("How are you?", {&screen, &Screen::OnSent}, {&screen, &Screen::OnFailed});
  Bed::Until([&] { return Said("How are you") && Said("\"nid\":5"); }, 2, "my own");
  EXPECT_EQ(screen.sent, 2);
  EXPECT_TRUE(ben.Heard("to you"));

  // The connection breaks: what was on its way is told to have failed, and the room is entered anew.
  server.Next("/socket.io/", {.times = 2, .http = 503});
  // The failure must be told once, when the loss is noticed. The later checks count on from it: 1
  // here, 2 after the page and 3 after the release.
  ChatManager::I->RequestChat("Into the void", {&screen, &Screen::OnSent}, {&screen, &Screen::OnFailed});
  Bed::Until([&] { return screen.losses == 1; }, 60, "the loss");
  EXPECT_EQ(screen.failures, 1);
  ChatManager::I->OnUserChestReward(false);  // waits for the way back
  EXPECT_EQ(ChatManager::I->Data.QueueUserNotices.size(), 1u);
  // The second connection alone isn't enough. The notice that waited must also have gone out, and
  // only then is the queue empty.
  Bed::Until([&] { return screen.connections == 2 && Said("\"nid\":6"); }, 15, "the way back");
  EXPECT_TRUE(ChatManager::I->Data.QueueUserNotices.empty());

  // A hotel's page answers in the server's place.
  server.Next("/socket.io/", {.body = "<html>Welcome! Room number?</html>"});
  ChatManager::I->RequestChat("From my room", {&screen, &Screen::OnSent}, {&screen, &Screen::OnFailed});
  Bed::Until([&] { return screen.losses == 2; }, 5, "the second loss");
  EXPECT_EQ(screen.failures, 2);
  Bed::Until([&] { return screen.connections == 3; }, 15, "the way back");

  ChatManager::I->Release();
  EXPECT_EQ(ChatManager::I->Status(), CHAT_STATUS::Disconnected);
  // No frame runs before the check, so a request after the release has to fail at once instead of
  // waiting for a connection.
  ChatManager::I->RequestChat("Anybody?", {&screen, &Screen::OnSent}, {&screen, &Screen::OnFailed});
  EXPECT_EQ(screen.failures, 3);
  size_t before = screen.news.size();
  // A minute is far longer than the way back took above, so a chat that still tried to reconnect
  // would be caught.
  Bed::Run(60);
  EXPECT_EQ(screen.news.size(), before);
  EXPECT_EQ(screen.connections, 3);
}

TEST_F(Chat, WaitsForTheNextRequestFollowTheServer) {
  Enter();
  ChatManager& chat = *ChatManager::I;
  EXPECT_TRUE(chat.IsAskHelpEnable());
  chat.SyncRemainAskPackWithServer(600);
  EXPECT_EQ(chat.GetRemainAskPackCooldown(), 600);
  chat.SetLastAskHelpTime(ChatManager::GetCurrentTimestamp() + 5000);  // the clock was set back
  // The last request seems to lie 5000 seconds ahead. The rest is held to one full cooldown, or
  // the player would wait for the clock to catch up as well.
  EXPECT_EQ(chat.GetRemainAskHelpCooldown(), chat.Chat_AskHelpCooldown);
  // The queue holds ten. The eleventh pushes out the oldest, level 0, so level 1 is now in front.
  for (int i = 0; i < 11; i++) chat.StoreUserNotice({5, "Ada", i});
  EXPECT_EQ(chat.Data.QueueUserNotices.size(), 10u);
  EXPECT_EQ(chat.Data.QueueUserNotices[0].lv, 1);
  chat.RequestJoinRoom("", "another team", "", false);
  EXPECT_TRUE(chat.Data.QueueUserNotices.empty());

  // The room tells of the player's own request for a pack, also when its answer was lost. A clock that is wrong pays none twice. An
  // older game on the player's other device, which knows only the newest, pays none again, nor does this one after it.
  for (int i = 0; i < 5; i++) CollectionManager::I->IncreaseCardQuantity(101);
  ResponseMsgInfo asked;
  asked.userId = OnlineManager::I->UserId();
  asked.type = ChatMsg::MSG_TYPE_PACK;
  asked.msg = R"({"cards":[101]})";
  int64_t now = ChatManager::GetCurrentTimestamp();
  // Everything up to this mark counts as paid. Of the six times below, 0, -9000, 999999 and 20 are
  // newer and cost a card each, so 5 cards become 1. The other two cost nothing.
  chat.SetData("{\"lastPaidPack\":" + std::to_string(now - 99999) + "}");  // of an older game
  // The first round saves and reads the data unchanged. The second hides one field after each
  // booking, as an older game would lose it, and none of the same requests may then cost a card
  // again.
  for (int i = 0; i < 2; i++)
    for (int ahead : {0, -9000, 999999, -99999, -200000, 20}) {
      asked.createdate = now + ahead;
      chat.BookRequest(asked);
      chat.SetData(i == 0 ? chat.GetData() : Text::Replace(chat.GetData(), "paidUntil", "unknown"));
    }
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 1) << "the cards of four requests are taken once";
  // The time far ahead was paid for but not taken as the mark, since all real requests after it
  // would then pass as paid.
  EXPECT_EQ(chat.Data.lastPaidPack, now + 20);
}

// A player who signs in with another progress finds mail of the one before.
TEST_F(Chat, CardsComeBackToTheProgressThatHasGivenThem) {
  Enter();
  for (int i = 0; i < 3; i++) CollectionManager::I->IncreaseCardQuantity(101);
  const std::string cards = R"({"name":"cards","value":"101"})", given = R"(,{"name":"given","value":"101"})",
                    givenAt = R"(,{"name":"givenAt","value":")" + std::to_string(ChatManager::GetCurrentTimestamp()) + "\"}";
  // Prepares one gift with the given facts, fetches the mail and tells how many gifts the player
  // is shown.
  auto look = [&](const std::string& info) {
    server.Next("/api/user/gift", {.body = R"({"statusCode":0,"data":[{"giftId":"back","sourceType":4,"info":[)" + info + "]}]}"});
    EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
    return OnlineManager::I->GiftInbox().size();
  };
  EXPECT_EQ(look(cards), 1u) << "of an older server, which doesn't name the request";
  EXPECT_EQ(look(cards + givenAt), 0u) << "another one has given it";
  // The gift names the cards of a request this progress hasn't booked. It is booked now, which
  // takes one card, 3 to 2. From then on the time alone is enough to know the gift as its own.
  EXPECT_EQ(look(cards + givenAt + given), 1u) << "its own request, of which it has never heard";
  EXPECT_EQ(look(cards + givenAt), 1u);
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 2);
  // Copied before the claim, to be put back as the list of a device that hasn't heard of it.
  const std::vector<OnlineGiftInfo> mail = OnlineManager::I->GiftInbox();
  GiftBox::I->Claim({"back"});
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 3);

  // Another device's progress, which has claimed it, is taken over by a device whose list still has it.
  OnlineManager::I->Data.GiftInbox = mail;
  // The second claim of the same gift brings no card, but still clears it from the list.
  GiftBox::I->Claim({"back"});
  EXPECT_TRUE(OnlineManager::I->GiftInbox().empty()) << "nobody asks for it again";
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 3);
}

TEST_F(Chat, WhoNeverHearsOfHisRequestGivesTheCardsAllTheSame) {
  Enter();
  for (int i = 0; i < 3; i++) CollectionManager::I->IncreaseCardQuantity(101);
  ChatManager::I->RequestHelpCollectionPack(12, {101});
  // Released before the answer can come, so the game doesn't know whether the request has arrived.
  // The cards are not taken yet and stay at 3.
  ChatManager::I->Release();
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 3);
  DateTime::MoveDeviceClock(1200);  // the mates have filled it
  // The gift in the mail proves the request, and the card is paid then, 3 to 2. The second fetch
  // finds the same gift and must neither take another nor list it twice.
  for (int i = 0; i < 2; i++) EXPECT_TRUE(Result(OnlineManager::I->UpdateGiftData()));
  EXPECT_EQ(OnlineManager::I->GiftInbox().size(), 1u);
  EXPECT_EQ(CollectionManager::I->saveData.cardQuantityDict.At(101), 2);
}

// Servers count helps, or don't; answers are lost, or come after the team's page has told the count.
TEST_F(Chat, EachHelpPaysOnce) {
  Enter();
  ChatManager& chat = *ChatManager::I;
  // Tells the coins since its last call. The earlier number lives in the lambda itself, which is
  // why it is mutable.
  auto paid = [before = GameData::I->Coin()]() mutable {
    int now = GameData::I->Coin(), coins = now - before;
    before = now;
    return coins;
  };
  // The first number is the server's count after the help, the second the count before it. One new
  // help is worth 5 coins.
  EXPECT_EQ(chat.ThankForHelp(1, 0), 5);
  chat.ThankForLostHelps(1);
  EXPECT_EQ(paid(), 5);
  chat.ThankForLostHelps(2);  // its answer was lost
  EXPECT_EQ(paid(), 5);
  chat.ThankForLostHelps(3);  // the page was quicker than the answer
  // The page has already told of the third help and paid for it, so its late answer brings
  // nothing.
  EXPECT_EQ(chat.ThankForHelp(3, 2), 0);
  EXPECT_EQ(paid(), 5);
  // A count of 0 can't show whether the help was paid before, so each such answer pays.
  for (int i = 0; i < 2; i++) EXPECT_EQ(chat.ThankForHelp(0, chat.CountOfHelps()), 5) << "a server that doesn't count";
  // Called only to move the mark past these 10 coins.
  paid();
  OnlineManager::I->Data.ProfileGame.userid = "another account";
  // The 40 belong to the other account's past. They are taken as its starting point without pay,
  // and only the forty-first earns 5.
  chat.ThankForLostHelps(40);
  EXPECT_EQ(paid(), 0);
  EXPECT_EQ(chat.ThankForHelp(41, 40), 5);
}

TEST_F(Chat, AFoundedTeamIsPaidForAlsoAfterAKill) {
  std::string data = Bed::NewDataFolder();
  auto start = [&] {
    Bed::Start({.scene = "Main", .data = data, .network = server.Network()});
    GameData::I->SetMaxLevelPlayed(30);
    Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
    Bed::Run(2);
  };
  start();
  GameData::I->CoinEarn(1000, eTLocationType::progression, eTEarnLocation::team_help);
  int coins = GameData::I->Coin();
  TeamBodyData wanted;
  wanted.name = "Early Birds";
  // The server founds the team but its answer never arrives. The task is not awaited below, as the
  // game is to end while it is still open.
  server.Next("/api/team/create", {.silent = true});
  OnlineManager::I->PostCreateTeam(wanted);
  Bed::Frames(3);
  // The first start finds the team on the server and settles the price. The second finds the same
  // team and must not pay again.
  for (int i = 0; i < 2; i++) {
    start();
    EXPECT_TRUE(Result(TeamManager::UpdateMyTeamInfo()));
    EXPECT_EQ(TeamManager::TeamName(), "Early Birds");
    EXPECT_EQ(GameData::I->Coin(), coins - TeamFounding::PRICE) << "once";
  }
}

// Nothing came back, and the player tries another name: the team that was founded is there.
TEST_F(Chat, AFoundedTeamIsPaidForAlsoAfterALostAnswer) {
  Bed::Start({.scene = "Main", .network = server.Network()});
  Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
  GameData::I->CoinEarn(1000, eTLocationType::progression, eTEarnLocation::team_help);
  GameData::I->SetMaxLevelPlayed(30);
  int coins = GameData::I->Coin();
  Bed::Run(2);
  EXPECT_TRUE(Result(TeamManager::UpdateMyTeamInfo()));
  TeamBodyData wanted;
  wanted.name = "Early Birds";
  server.Next("/api/team/create", {.times = 3, .silent = true});
  EXPECT_FALSE(Result(OnlineManager::I->PostCreateTeam(wanted)));
  wanted.name = "Night Owls";
  // Refused because the player already has a team, the one whose founding got no answer. The game
  // learns of it here, pays its price once and keeps the first name.
  EXPECT_FALSE(Result(OnlineManager::I->PostCreateTeam(wanted)));
  EXPECT_EQ(TeamManager::TeamName(), "Early Birds");
  EXPECT_EQ(GameData::I->Coin(), coins - TeamFounding::PRICE);
}

// It doesn't know that a player may leave a team for another one in the same call.
TEST_F(Chat, AnOlderServerSwitchesTeamsInTwoSteps) {
  // The request is taken by value so that it can be changed. Under another key the server
  // overlooks the wish to leave, and the switch has to succeed all the same.
  auto older = [answer = server.Network()](HttpRequest request) {
    request.body = Text::Replace(request.body, "\"leave\"", "\"unknown\"");
    return answer(request);
  };
  Bed::Start({.scene = "Main", .network = older});
  Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
  ASSERT_TRUE(Result(OnlineManager::I->PostJoinTeam("team-1")));
  EXPECT_TRUE(Result(OnlineManager::I->PostJoinTeam("team-2", "team-1")));
  EXPECT_EQ(TeamManager::TeamID(), "team-2");
}

// The server has got the first one, but its answer was lost.
TEST_F(Chat, WhatWasWrittenTwiceIsSentTwice) {
  Bed::Start({.scene = "Main", .network = server.Network()});
  ResponseMsgInfo words;
  words.userId = OnlineManager::I->UserId();
  words.type = ChatMsg::MSG_TYPE_CHAT;
  words.msg = Json::Write(ChatMsg::MsgChatInfo{"Hello"});
  ChatMessages messages;
  messages.OpenRoom("Early Birds");
  // The same words twice, both without an id from the server, so nothing but their order tells
  // them apart.
  for (int i = 0; i < 2; i++) messages.Write(words, "Early Birds");
  words.id = 7;
  // The server's list has one of them. It may replace a single waiting entry, here the first. If
  // equal text replaced both, the second message would be lost.
  messages.Replace({words});
  ASSERT_EQ(messages.Shown().size(), 2u);
  EXPECT_EQ(messages.Shown()[0]->info.id, 7);
  EXPECT_EQ(messages.Shown()[1]->state, ChatItemData::eState::Waiting);
  messages.OpenRoom("the support");
  // Another room shows nothing of the first, yet the unsent message is still remembered for its
  // own room.
  EXPECT_TRUE(messages.Shown().empty() && messages.HasUnsent("Early Birds"));
}

// The game goes on asking, less and less often, and says so once.
TEST_F(Chat, ARefusedRoomIsNoReasonToNag) {
  int joins = 0, messages = 0;
  bool wasThere = false;
  auto refuse = [&, answer = server.Network()](HttpRequest request) {
    size_t room = request.body.find("\"roomId\":\"team-1\"");
    // The text up to the digit is 15 characters long, so the 1 of team-1 becomes a 9 and the
    // server is asked for a room that isn't the player's. The length of the body stays the same.
    // Other requests pass unchanged.
    if (request.body.find("[\"join\"") != request.body.npos && room != request.body.npos) joins++, request.body[room + 15] = '9';
    return answer(request);
  };
  std::string data = Bed::NewDataFolder();
  Bed::Start({.scene = "Main", .data = data, .network = refuse});
  Bed::Run(5);
  GameData::I->SetIsFirstPlay(false);  // no newcomer, who would have to play first
  GameData::I->SetMaxLevelPlayed(30);
  SaveGameManager::I->Save();
  // Starts again on the saved progress, so that the game no longer treats the player as new.
  Bed::Start({.scene = "Main", .data = data, .network = refuse});
  Bed::Until([] { return AuthenManager::IsAuthenedGuest() && !OnlineManager::I->IsUserIdEmpty(); }, 20, "login");
  ASSERT_TRUE(Result(OnlineManager::I->PostJoinTeam("team-1")));
  Bed::Run(10);
  MainMenu::ChooseAreaMenu(eAreaMenu::Team);
  for (int second = 0; second < 120; second++) {
    Bed::Run(1);
    bool isThere = Bed::Find("MessageMenu");
    // Counts the moments at which the popup appears, not the seconds it stays open: it must be
    // there now and not have been there a second ago.
    messages += isThere && !wasThere;
    wasThere = isThere;
  }
  // At least four show that the game keeps asking. At most eight show that it slows down: one
  // request every ten seconds would make about thirteen.
  EXPECT_GE(joins, 4);
  EXPECT_LE(joins, 8);
  EXPECT_EQ(messages, 1);
}

// The same over real sockets, against the server's own program.
TEST(SocketIo, TheServerSpeaksFirst) {
  std::string data = Bed::NewDataFolder();
  // Gives ports from 20000 to 39999, so that test processes running side by side seldom meet.
  // Process 41234 takes 21234.
  int port = 20000 + ::getpid() % 20000;
  ServerProcess server(port, data + "/server.db");
  struct Ears : Tracked {
    int connections = 0, losses = 0;
    std::vector<std::string> infos;
    void OnConnect() { connections++; }
    void OnLoss() { losses++; }
    void OnInfo(const std::string& record) { infos.push_back(record); }
  } ears;
  Bed::Start({.data = data, .isLive = true});
  SocketIo socket;
  // The handlers are set before Open(), so that the first event can't be missed.
  socket.On("connect", {&ears, &Ears::OnConnect});
  socket.On("disconnect", {&ears, &Ears::OnLoss});
  socket.On("getinfo", {&ears, &Ears::OnInfo});
  socket.Open("http://127.0.0.1:" + std::to_string(port), "/chat");
  auto wait = [&](auto condition) {  // of the real clock, which the server lives by
    // Up to 3000 turns with 10 milliseconds of sleep each, so at least half a minute before it
    // gives up. The condition is asked once more at the end, as the loop may have ended either
    // way.
    for (int i = 0; i < 3000 && !condition(); i++, ::usleep(10000)) Bed::Frames();
    return condition();
  };
  EXPECT_TRUE(wait([&] { return ears.connections == 1; }));
  // Sent without waiting in between. Each of the three must get its own answer.
  for (int i = 0; i < 3; i++) socket.Emit("getinfo", "{\"opt\":" + std::to_string(i) + "}");
  EXPECT_TRUE(wait([&] { return ears.infos.size() == 3; }));
  // The server's program ends without a farewell, and the socket has to notice by itself and
  // report the loss once.
  server.Kill();
  EXPECT_TRUE(wait([&] { return ears.losses == 1; }));
  EXPECT_FALSE(socket.IsOpen());
}
