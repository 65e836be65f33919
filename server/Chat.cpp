#include "Chat.h"

#include <algorithm>

#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

static constexpr const char* CHANNEL = "/chat,";
static constexpr const char* NOTHING = "6";  // a packet that says nothing
static constexpr int64_t PING = 25, PING_TIMEOUT = 20;  // seconds
static constexpr int64_t LONGEST_SILENCE = 60;          // seconds without a call, after which a session ends
static constexpr int MOST_MESSAGES = 1000;              // that a room keeps
static constexpr size_t MOST_TOKENS = 10000, MOST_CARDS = 50;
static constexpr size_t MOST_SESSIONS = 500, MOST_OF_PLAYER = 5;
static constexpr size_t MOST_STRANGERS = 100;    // sessions that haven't joined a room yet
static constexpr long MOST_PACKETS = 20;         // in one call. Each is a transaction, and all other callers wait meanwhile
// Bytes that a game hasn't fetched yet. 500 sessions with so many stay below what `serve` allows.
static constexpr size_t MOST_WAITING = 1 << 18;

static std::string Write(const json& data) { return data.dump(-1, ' ', false, json::error_handler_t::replace); }

// ---- Packets

static std::string Packet(const std::string& event, const json& data) {
  return std::string("42") + CHANNEL + Write(json{event, data});
}

void Chat::Session::Send(std::string packet) {
  waiting += packet.size();
  packets.push_back(std::move(packet));
  news->notify_all();
}

// Games join a room as soon as they have a session. So when there are too many sessions without a room, the oldest of those
// ends. When there are too many in all, the oldest of the person who has most of them ends.
std::string Chat::Begin() {
  std::vector<std::string> strangers;  // the oldest first
  for (const auto& [id, session] : sessions)
    if (session.player.empty()) strangers.push_back(id);
  std::ranges::sort(strangers, {}, [&](const std::string& id) { return sessions.at(id).begun; });
  if (strangers.size() >= MOST_STRANGERS) sessions.erase(strangers.front());
  if (sessions.size() >= MOST_SESSIONS) EndOldest(&Session::person, Busiest());
  std::string sid = world.NewId();
  Session& session = sessions[sid];
  begun++;
  session.begun = begun;
  session.seen = session.pinged = Now();
  session.news = std::make_shared<std::condition_variable_any>();
  return sid;
}

// Answers a GET or a POST of a session.
Reply Chat::Poll(const Request& request, Query query) {
  Reply reply;
  reply.type = "text/plain; charset=UTF-8";
  std::erase_if(sessions, [&](const auto& each) {
    const Session& session = each.second;
    return Now() - session.seen > LONGEST_SILENCE || session.waiting > MOST_WAITING;
  });
  std::string sid = query["sid"];
  if (sid.empty() && request.method == "GET") {
    sid = Begin();
    reply.body = "0" + json{{"sid", sid},
                            {"upgrades", json::array()},
                            {"pingInterval", PING * 1000},
                            {"pingTimeout", PING_TIMEOUT * 1000},
                            {"maxPayload", 100000}}
                           .dump();
    return reply;
  }
  auto found = sessions.find(sid);
  if (found == sessions.end()) {
    reply.http = 400;
    reply.body = R"({"code":1,"message":"Session ID unknown"})";
    return reply;
  }
  Session& session = found->second;
  session.seen = Now();
  if (request.method == "POST") {
    constexpr const char* END = "1";
    bool isTaken = TakePackets(session, request);
    if (isTaken) reply.body = "ok";
    else reply.http = 400;
    if (!isTaken || request.body == END) sessions.erase(sid);
    return reply;
  }
  if (!request.again) {
    session.polls++;
    session.news->notify_all();
  } else if (request.again != session.polls) {
    reply.body = NOTHING;  // the game has sent a newer GET, which waits in place of this one
    return reply;
  }
  HearMates(session.room);
  constexpr const char* PING_PACKET = "2";
  if (session.packets.empty() && Now() - session.pinged >= PING) session.Send(PING_PACKET);
  if (session.packets.empty()) reply.waits = session.polls;
  for (const std::string& packet : session.packets) reply.body += (reply.body.empty() ? "" : "\x1e") + packet;
  if (!session.packets.empty()) session.pinged = Now();
  session.packets.clear();
  session.waiting = 0;
  return reply;
}

void Chat::EndOldest(std::string Session::* whose, const std::string& who, const Session* newest) {
  auto oldest = sessions.end();
  for (auto each = sessions.begin(); each != sessions.end(); ++each) {
    bool isTheirs = each->second.*whose == who && &each->second != newest;
    bool isOlder = oldest == sessions.end() || each->second.begun < oldest->second.begun;
    if (isTheirs && isOlder) oldest = each;
  }
  if (oldest == sessions.end()) return;
  oldest->second.news->notify_all();
  sessions.erase(oldest);
}

std::string Chat::Busiest() const {
  std::map<std::string, int> counts;
  for (const auto& [id, session] : sessions) counts[session.person]++;
  return std::ranges::max_element(counts, {}, [](const auto& each) { return each.second; })->first;
}

// Lets the computed teammates say what is due.
void Chat::HearMates(const std::string& room) {
  if (room.empty() || world.mates.IsTended(room)) return;
  try {
    Transaction change(database);
    world.mates.Tend(change, room);
    change.Commit();
  } catch (const std::exception& error) {  // perhaps the disk is full. The chat goes on without them
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
}

std::shared_ptr<std::condition_variable_any> Chat::News(const Request& request) {
  auto found = sessions.find(ReadQuery(request.target)["sid"]);
  return found == sessions.end() || !found->second.packets.empty() ? nullptr : found->second.news;
}

bool Chat::TakePackets(Session& session, const Request& request) {
  constexpr char BETWEEN = '\x1e';
  if (std::ranges::count(request.body, BETWEEN) >= MOST_PACKETS) return false;
  session.person = request.Person(session.player);
  for (size_t begin = 0; begin <= request.body.size() && session.waiting <= MOST_WAITING;) {
    size_t end = std::min(request.body.find(BETWEEN, begin), request.body.size());
    TakePacket(session, request.body.substr(begin, end - begin));
    begin = end + 1;
  }
  return true;
}

void Chat::TakePacket(Session& session, const std::string& packet) {
  std::string kind = packet.substr(0, 2);
  if (!packet.substr(std::min<size_t>(2, packet.size())).starts_with(CHANNEL)) return;
  if (kind == "40") session.Send(std::string("40") + CHANNEL + json{{"sid", world.NewId()}}.dump());
  if (kind == "41") session.room.clear();
  if (kind != "42") return;

  std::string event;
  json answer;
  try {
    json body = ReadBody("{\"event\":" + packet.substr(2 + std::string(CHANNEL).size()) + "}")["event"];
    if (!body.is_array() || body.size() != 2 || !body[0].is_string() || !body[1].is_object()) return;
    event = body[0];
    Transaction change(database);
    answer = OnEvent(change, session, event, body[1]);
    change.Commit();
    answer["statusCode"] = 0;
    answer["message"] = "";
  } catch (const Refusal& refusal) {
    answer["statusCode"] = refusal.status;
    answer["message"] = refusal.message;
    if (refusal.status == TooEarly) answer["remainTime"] = std::atoll(refusal.message.c_str());
  } catch (const std::exception& error) {
    std::fprintf(stderr, "chat: %s: %s\n", event.c_str(), error.what());
    answer = {{"statusCode", Failed}, {"message", "it went wrong"}};
  }
  if (!event.empty()) session.Send(Packet(event, answer));
}

// Sends an event to all who are in the room now, once the change is kept.
void Chat::Push(Transaction& change, const std::string& room, const char* event, const json& data) {
  std::string packet = Packet(event, data);
  for (const auto& [id, session] : sessions) {
    if (session.room != room) continue;
    change.Then([this, id = id, packet] { sessions.at(id).Send(packet); });
  }
}

// ---- What the game asks

static std::string SupportOf(const std::string& player) { return std::string(Chat::SUPPORT) + "-" + player; }

json Chat::GetToken(Call& call) {
  std::string team = world.teams.Of(call.player);
  if (team.empty()) throw Refusal{Invalid, "in no team"};
  std::erase_if(tokens, [&](const auto& each) { return each.second.until < Now() || tokens.size() > MOST_TOKENS; });
  std::string token = world.NewId(32);
  tokens[token] = {call.player, Now() + DAY};
  return {{"accessToken", token}, {"userid", call.player}, {"roomId", team}};
}

// Members of what a game has sent. If one is missing or has another type, it is 0 or empty.
static int64_t Whole(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_number_integer() ? found->get<int64_t>() : 0;
}

static std::string Word(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_string() ? found->get<std::string>() : "";
}

json Chat::OnEvent(Transaction& change, Session& session, const std::string& event, const json& data) {
  if (event == "getinfo") return {{"info", {{"keyVals", {{{"k", "SupportRoomId"}, {"v", SUPPORT}}}}}}};
  if (event == "join") return Enter(change, session, data);
  if (session.room.empty()) throw Refusal{Invalid, "join first"};
  if (event == "exit") return {{"info", {{"roomId", std::exchange(session.room, "")}}}};
  if (event == "listmsg") return {{"info", Page(session.room, data)}};
  if (event == "chat") return PostMessage(change, session, int(Whole(data, "type")), ReadBody(Word(data, "msg")));
  if (event == "activehelp") return ActiveHelp(change, session, Whole(data, "msgId"));
  if (event == "cancelhelp") return CancelHelp(change, session, Whole(data, "msgId"));
  throw Refusal{Failed, "unknown event"};
}

// If the clock was ahead when the player asked for something, the next request would have to wait until that time has come. So
// such times become the present. The time of the request itself stays, since its cards are known by it.
void Chat::PullBack(Transaction& change, const std::string& player) {
  change.Run("UPDATE player SET lastHelp = MIN(lastHelp, ?1), lastPack = MIN(lastPack, ?1), joined = MIN(joined, ?1) "
             "WHERE id = ?2 AND MAX(lastHelp, lastPack, joined) > ?1",
             Now(), player);
}
int64_t Chat::AgeOf(const json& message) const {
  int64_t age = Now() - message["created"].get<int64_t>();
  bool wasClockAhead = age < 0;
  return wasClockAhead ? DAY : age;
}

json Chat::Enter(Transaction& change, Session& session, const json& data) {
  auto token = tokens.find(Word(data, "accessToken"));
  if (token == tokens.end() || token->second.until < Now()) throw Refusal{Invalid, "unknown token"};
  std::string room = Word(data, "roomId"), player = token->second.player;
  if (room == SUPPORT) room = SupportOf(player);
  else if (room.empty() || room != world.teams.Of(player)) throw Refusal{Invalid, "not your team"};
  PullBack(change, player);
  session.room.clear();  // what the computed teammates say now, the game gets with the page below, and not as news, too
  world.mates.Tend(change, room);
  session.player = player;
  session.room = room;
  Hear(change, player, room);
  change.Then([this, &session] {
    // A player has a few devices, and each of them has one open room.
    size_t own = size_t(std::ranges::count(sessions, session.player, [](const auto& each) { return each.second.player; }));
    if (own > MOST_OF_PLAYER) EndOldest(&Session::player, session.player, &session);
  });
  return {{"info", Whole(data, "option") == 1 ? Page(room, data) : json::object()}};
}

static json ToMessage(const json& row) {
  return {{"id", row["id"]},     {"userId", row["author"]},      {"msg", row["body"]},
          {"type", row["type"]}, {"createdate", row["created"]}, {"lastupdate", row["updated"]}};
}
static json Messages(const std::string& room, const json& message) {
  json messages = json::array({message});
  return {{"info", {{"userId", message["userId"]}, {"roomId", room}, {"lastId", message["id"]}, {"msgs", messages}}}};
}

// A page of the room's messages, from the `offset` that the game asks for; -1 asks for the latest.
json Chat::Page(const std::string& room, const json& asked) {
  int64_t total = database.One("SELECT COUNT(*) AS count FROM message WHERE room = ?", room)["count"];
  int64_t limit = std::clamp<int64_t>(Whole(asked, "limit"), 0, 100), offset = Whole(asked, "offset");
  if (offset < 0) offset = std::max<int64_t>(0, total - limit);
  json messages = json::array();
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? ORDER BY id LIMIT ? OFFSET ?", room, limit, offset))
    messages.push_back(ToMessage(row));
  return {{"roomId", room}, {"totalCount", total}, {"offsetVal", offset}, {"msgs", messages}};
}

// A game wants to write something. The message gets only what its kind has, after a check. The author's name and picture are
// those that the server knows.
json Chat::PostMessage(Transaction& change, Session& session, int type, const json& said) {
  json author = database.One("SELECT * FROM player WHERE id = ?", session.player);
  json body = {{"name", author["username"]}, {"avatar", author["avatarId"]}, {"frame", author["frameId"]}};
  if (type == TEXT) {
    std::string text = Words::Trimmed(Word(said, "msg"));
    // The length comes first, since it takes a while to look for words in a long text.
    bool isShort = Text::Characters(text).size() <= PlayerText::LONGEST_MESSAGE;
    if (isShort) text = world.words.Readable(text, &PlayerText::IsForChat);
    if (!isShort || text.empty()) throw Refusal{Invalid, "1 to 80 letters"};
    body["msg"] = text;
  } else if (type == USER_NOTICE) {
    // The highest level ever, since the game may tell of it days later.
    int64_t notice = Whole(said, "nid"), highest = world.players.BestLevel(session.player);
    if (notice != OPENED_LEVEL_CHEST && notice != OPENED_STAR_CHEST && notice != BECAME_MEMBER) throw Refusal{Invalid, "nid"};
    int64_t level = std::clamp<int64_t>(Whole(said, "lv"), 0, highest);
    body = {{"nid", notice}, {"userId", session.player}, {"name", author["username"]}, {"lv", level}};
  } else if (type == HELP || type == PACK) {
    if (session.room.starts_with(SUPPORT)) throw Refusal{Invalid, "for teams"};
    if (type == PACK) body.update(ReadPack(said));
    int64_t wait = author[type == HELP ? "lastHelp" : "lastPack"].get<int64_t>() + HELP_WAIT - Now();
    if (wait > 0) throw Refusal{TooEarly, std::to_string(wait)};
    if (!world.limits.Count(change, session.person, type == HELP ? "help" : "pack"))
      throw Refusal{TooEarly, std::to_string(HELP_WAIT)};
    if (type == HELP) change.Run("UPDATE player SET lastHelp = ? WHERE id = ?", Now(), session.player);
    else change.Run("UPDATE player SET lastPack = ? WHERE id = ?", Now(), session.player);
    body.update({{"rq", HelpersFor(session.room, eMessage(type))}, {"ap", 0}, {"ids", json::array()}});
  } else {
    throw Refusal{Invalid, "type"};
  }
  if ((type == TEXT || type == USER_NOTICE) && !world.limits.CountMessage(session.person)) throw Refusal{TooEarly, "3"};
  json message = Say(change, session.room, session.player, eMessage(type), body, Now());
  if (type == TEXT) world.mates.Consider(session.room, session.player, message["id"], body);
  return Messages(session.room, message);
}

// Which pack of cards a player asks for, and which cards the player gives for it.
json Chat::ReadPack(const json& said) {
  int64_t pack = Whole(said, "packId");
  if (pack < FIRST_PACK || pack > LAST_PACK) throw Refusal{Invalid, "packId"};
  json cards = json::array();
  for (const json& card : said.value("cards", json::array()))
    if (card.is_number_integer() && cards.size() < MOST_CARDS) cards.push_back(card);
  return {{"packId", pack}, {"cards", cards}};
}

bool Chat::IsAlone(const std::string& room, const std::string& player) const {
  return std::none_of(sessions.begin(), sessions.end(),
                      [&](const auto& each) { return each.second.room == room && each.second.player != player; });
}

int64_t Chat::HelpersFor(const std::string& room, eMessage type) {
  return std::clamp<int64_t>(int64_t(world.teams.Members(room).size()) - 1, 1, type == PACK ? PACK_HELPERS : HELPERS);
}

json Chat::ActiveHelp(Transaction& change, Session& session, int64_t id) {
  json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type IN (?, ?)", session.room, id, HELP, PACK);
  if (row.is_null() || row["author"] == session.player) throw Refusal{NotThere, "no such request"};
  json ids = json::parse(row["body"].get<std::string>())["ids"];
  if (std::find(ids.begin(), ids.end(), json(session.player)) != ids.end()) throw Refusal{Exists, "helped already"};
  json answer = Messages(session.room, AddHelper(change, session.room, row, session.player));
  world.players.CountHelp(change, session.player);
  answer["helpScore"] = database.One("SELECT helpScore FROM player WHERE id = ?", session.player)["helpScore"];
  return answer;
}

// The event by which games hear that messages have changed. It always has all four lists.
static json Update(const json& changes) {
  json update;
  for (const char* list : {"updateMsgs", "delIds", "delUserMsgs", "giftUsers"}) update[list] = changes.value(list, json::array());
  return update;
}

// The cards of a request, as "3;4".
static std::string ListOf(const json& request, const char* name) {
  std::string cards;
  for (const json& card : json::parse(request["body"].get<std::string>()).value(name, json::array()))
    cards += (cards.empty() ? "" : ";") + card.dump();
  return cards;
}

json Chat::CancelHelp(Transaction& change, Session& session, int64_t id) {
  json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type = ? AND author = ?", session.room, id, PACK,
                          session.player);
  if (row.is_null()) throw Refusal{NotThere, "no such request"};
  int64_t wait = STOP_WAIT - AgeOf(row);
  if (wait > 0) throw Refusal{TooEarly, std::to_string(wait)};
  change.Run("DELETE FROM message WHERE room = ? AND id = ?", session.room, id);
  Push(change, session.room, "updateMsg", Update({{"delIds", {id}}}));
  json answer = Messages(session.room, ToMessage(row));
  std::string gift = GiveCardsBack(change, session.room, row);
  // The answer brings the cards at once. The game then passes over the gift with the same ones.
  answer["giftId"] = ListOf(row, "cards").empty() ? "" : gift;
  return answer;
}

// ---- Messages

json Chat::DeleteMessage(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  std::vector<json> found = database.Rows(
      "SELECT room, id FROM message WHERE type = ? AND json_valid(body) AND json_extract(body, '$.msg') = ?", TEXT,
      Words::Trimmed(call.Text("text", 400)));
  if (found.empty()) throw Refusal{NotThere, "nobody has written exactly this"};
  for (const json& message : found) {
    change.Run("DELETE FROM message WHERE room = ? AND id = ?", message["room"], message["id"]);
    Push(change, message["room"], "updateMsg", Update({{"delIds", {message["id"]}}}));  // so it disappears from open games at once
  }
  change.Then([this] { database.RenewCopy(); });
  return {{"done", found.size() == 1 ? "The message is deleted." : std::to_string(found.size()) + " messages are deleted."}};
}

json Chat::Say(Transaction& change, const std::string& room, const std::string& author, eMessage type, const json& body,
               int64_t time) {
  // The id of a deleted message isn't used again.
  change.Run("INSERT INTO lastid VALUES(?, (SELECT IFNULL(MAX(id), 0) + 1 FROM message WHERE room = ?)) "
             "ON CONFLICT(room) DO UPDATE SET id = id + 1",
             room, room);
  int64_t id = database.One("SELECT id FROM lastid WHERE room = ?", room)["id"];
  change.Run("INSERT INTO message VALUES(?, ?, ?, ?, ?, ?, ?)", room, id, author, type, Write(body), time, time);
  // Old messages go. But requests for packs stay, since players' cards lie in them.
  change.Run("DELETE FROM message WHERE room = ? AND id <= ? AND type <> ?", room, id - MOST_MESSAGES, PACK);
  json message = ToMessage(database.One("SELECT * FROM message WHERE room = ? AND id = ?", room, id));
  Push(change, room, "news", message);
  for (const auto& [sid, session] : sessions)
    if (session.room == room) Hear(change, session.player, room);
  return message;
}

// Notes that the player has read the room up to its newest message.
void Chat::Hear(Transaction& change, const std::string& player, const std::string& room) {
  if (room.starts_with(SUPPORT)) return;
  change.Run("INSERT OR REPLACE INTO heard VALUES(?, ?, (SELECT IFNULL(MAX(id), 0) FROM message WHERE room = ?))", player, room,
             room);
}

bool Chat::HasNews(const std::string& player) {
  return database.Has("SELECT message.id FROM message JOIN player ON player.id = author "
                      "WHERE room = (SELECT team FROM player WHERE id = ?) AND author <> ? AND type IN (?, ?, ?) AND message.id > "
                      "IFNULL((SELECT heard.id FROM heard WHERE player = ? AND heard.room = message.room), 0)",
                      player, player, TEXT, HELP, PACK, player);
}

void Chat::Notice(Transaction& change, const std::string& room, eNotice notice, const std::string& player, int level) {
  if (room.empty()) return;
  json body = {{"nid", notice}, {"userId", player}, {"name", world.players.NameOf(player)},
               {"lv", level},   {"rank", 0},        {"note", notice == BOUGHT_PASS ? "MissionPass_Name" : ""}};
  Say(change, room, player, ROOM_NOTICE, body, Now());
}

// For the gift that a request ends with: which cards the player has given for it, and when the request was made. The player's
// game may never have heard that it was made. And the progress that has paid the cards knows them by this time.
static std::map<std::string, std::string> CardsGiven(const json& request) {
  return {{"given", ListOf(request, "cards")}, {"givenAt", request["created"].dump()}};
}

// The cards come by mail, so that they aren't lost together with an answer. Gives the gift's id; empty if the player has given
// no cards.
std::string Chat::GiveCardsBack(Transaction& change, const std::string& room, const json& request) {
  std::string player = request["author"], cause = "cards-" + room + "-" + request["id"].dump();
  std::map<std::string, std::string> info = CardsGiven(request);
  info["cards"] = info["given"].empty() ? ListOf(request, "kept") : info["given"];
  if (info["cards"].empty()) return "";
  Team team = world.teams.Find(room);  // which may be gone
  info.insert({{"sender", team.id.empty() ? "Rollix" : team.name}, {"teamIcon", std::to_string(team.icon)}});
  world.gifts.Give(change, player, {cause, Gift::Help, json::array(), info});
  return world.gifts.Waiting(player, cause);
}

void Chat::KeepCards(Transaction& change, const std::string& player) {
  change.Run("UPDATE message SET body = json_set(body, '$.kept', json_extract(body, '$.cards'), '$.cards', json('[]')) "
             "WHERE author = ? AND type = ? AND json_valid(body) AND json_array_length(body, '$.cards') > 0",
             player, PACK);
  change.Run("UPDATE gift SET info = (SELECT json_group_array(json(value)) FROM json_each(info) "
             "WHERE json_extract(value, '$.name') <> 'given') WHERE player = ? AND json_valid(info) AND info GLOB '*\"given\"*'",
             player);
}

void Chat::LeaveRoom(Transaction& change, const std::string& room, const std::string& player) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND author = ? AND type = ?", room, player, PACK))
    GiveCardsBack(change, room, row);
  change.Run("DELETE FROM message WHERE room = ? AND author = ? AND type IN (?, ?)", room, player, HELP, PACK);
  json asked = {{{"userId", player}, {"type", HELP}}, {{"userId", player}, {"type", PACK}}};
  Push(change, room, "updateMsg", Update({{"delUserMsgs", asked}}));
  for (auto& [id, session] : sessions)
    if (session.player == player && session.room == room) session.room.clear();
}

void Chat::Rename(Transaction& change, const std::string& from, const std::string& to) {
  change.Run(
      "UPDATE message SET author = replace(author, ?1, ?2), body = replace(body, ?1, ?2) WHERE author = ?1 OR instr(body, ?1)",
      from, to);
  JoinSupport(change, SupportOf(from), SupportOf(to));
  change.Then([this, from, to] {
    for (auto& [id, session] : sessions) {
      if (session.player == from) session.player = to;
      if (session.room == SupportOf(from)) session.room = SupportOf(to);
    }
    for (auto& [token, owner] : tokens)
      if (owner.player == from) owner.player = to;
  });
}

// Puts the messages of two support rooms together, in the order in which they were written. If the first room has only the
// support's greeting, there is nothing to hand on.
void Chat::JoinSupport(Transaction& change, const std::string& from, const std::string& into) {
  if (!database.Has("SELECT id FROM message WHERE room = ? AND author <> ?", from, SUPPORT)) return;
  int64_t last = database.One("SELECT MAX(id) AS id FROM message WHERE room IN (?, ?)", from, into)["id"];
  change.Run("INSERT INTO message SELECT ?2, ?3 + ROW_NUMBER() OVER (ORDER BY created, id), author, type, body, created, updated "
             "FROM message WHERE room IN (?1, ?2)",
             from, into, last);
  change.Run("DELETE FROM message WHERE room IN (?, ?) AND id <= ?", from, into, last);
  change.Run("INSERT OR REPLACE INTO lastid SELECT room, MAX(id) FROM message WHERE room = ?", into);
}

void Chat::Forget(Transaction& change, const std::string& player) {
  change.Then([this, player] {
    std::erase_if(tokens, [&](const auto& each) { return each.second.player == player; });
    for (auto& [id, session] : sessions)
      if (session.player == player) session.room.clear();
  });
  json all = {{{"userId", player}, {"type", 0}}};
  for (const json& row : database.Rows("SELECT DISTINCT room FROM message WHERE author = ?", player))
    Push(change, row["room"], "updateMsg", Update({{"delUserMsgs", all}}));
  change.Run("DELETE FROM message WHERE author = ? OR room = ?", player, SupportOf(player));
}

json Chat::AddHelper(Transaction& change, const std::string& room, json row, const std::string& helper) {
  json body = json::parse(row["body"].get<std::string>());
  if (!helper.empty()) body["ids"].push_back(helper);
  body["ap"] = body["ids"].size();
  body["rq"] = std::min(body["rq"].get<int64_t>(), HelpersFor(room, eMessage(row["type"])));
  row["body"] = body.dump();
  row["updated"] = Now();
  json changes = {{"updateMsgs", {ToMessage(row)}}};
  if (body["ap"] < body["rq"]) {
    change.Run("UPDATE message SET body = ?, updated = ? WHERE room = ? AND id = ?", row["body"], Now(), room, row["id"]);
  } else {
    // This comes before the request is deleted: if it fails, the request stays.
    bool isGiven = ThankFor(change, room, row);
    if (isGiven) changes["giftUsers"] = {row["author"]};
    change.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    changes["delIds"] = {row["id"]};
  }
  Push(change, room, "updateMsg", Update(changes));
  return ToMessage(row);
}

void Chat::CompleteRequests(Transaction& change, const std::string& room) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (?, ?)", room, HELP, PACK)) {
    json body = json::parse(row["body"].get<std::string>(), nullptr, false);
    if (body.is_object() && body.value("rq", 0) > HelpersFor(room, eMessage(row["type"]))) AddHelper(change, room, row, "");
  }
}

// Gives a player what a request brings once enough have helped. False: the author is a computed player, who needs nothing.
bool Chat::ThankFor(Transaction& change, const std::string& room, const json& row) {
  std::string author = row["author"];
  if (!database.Has("SELECT id FROM player WHERE id = ?", author)) return false;
  std::string cause = "help-" + room + "-" + row["id"].dump() + "-" + row["created"].dump();
  std::string last = json::parse(row["body"].get<std::string>())["ids"].back();
  bool isPack = row["type"] == PACK;
  int pack = json::parse(row["body"].get<std::string>()).value("packId", FIRST_PACK + 1);
  Gift gift{
      cause,
      Gift::Help,
      isPack ? json::array({{{"addType", 2}, {"rewardType", pack}, {"amount", 1}}}) : world.content.Read("rewards.json").at("help"),
      {{"sender", world.players.NameOf(last)}, {"avatar", std::to_string(world.players.AvatarOf(last))}}};
  if (isPack) gift.info.merge(CardsGiven(row));
  return world.gifts.Give(change, author, gift);
}

}  // namespace home
