// Chat rooms over held GETs. A session begins with GET /socket.io/?transport=polling; each later GET with its `sid` waits
// for packets, each POST brings some. Packets are text, several are joined by \x1e:
//
//   0{"sid":…}   the server's greeting       2, 3   its ping, and the answer       1   the end
//   40/chat,     opens the room's channel, 41/chat, closes it
//   42/chat,["join",{…}]                     an event with one record; the reply is an event of the same name
//
// The mates are computed like all neighbours, but what they say is written down, so that it stays said.
#include <algorithm>

#include "HomeServer.h"

static constexpr const char* CHANNEL = "/chat,";
static constexpr int64_t PING = 25, SILENCE = 60;          // seconds
static constexpr int64_t SLOT = 300, DAY = 86400;          // a mate may say something in each slot
static constexpr int64_t FIRST_MONDAY = 1704067200;
static constexpr int MOST_MESSAGES = 1000;                 // of a room
static constexpr size_t MOST_SESSIONS = 1000, MOST_TOKENS = 10000, LONGEST_TEXT = 80, MOST_CARDS = 50;

// ---- Packets

HomeServer::Reply HomeServer::Poll(const Request& request, std::map<std::string, std::string> query) {
  Reply reply;
  reply.type = "text/plain; charset=UTF-8";
  std::erase_if(sessions, [&](const auto& each) { return Now() - each.second.seen > SILENCE; });
  std::string sid = query["sid"];
  if (sid.empty() && request.method == "GET" && sessions.size() < MOST_SESSIONS) {
    sid = NewId();
    Session& session = sessions[sid];
    session.seen = session.pinged = Now();
    session.news = std::make_shared<std::condition_variable_any>();
    json greeting = {{"sid", sid}, {"upgrades", json::array()}, {"pingInterval", PING * 1000}, {"pingTimeout", 20000}, {"maxPayload", 100000}};
    reply.body = "0" + greeting.dump();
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
    for (size_t begin = 0; begin <= request.body.size();) {
      size_t end = std::min(request.body.find('\x1e', begin), request.body.size());
      TakePacket(session, request.body.substr(begin, end - begin));
      begin = end + 1;
    }
    reply.body = "ok";
    if (request.body == "1") sessions.erase(sid);
    return reply;
  }
  try {
    if (!session.room.empty() && tended[session.room] != Now()) AsOne([&] { Tend(session.room); });
  } catch (const std::exception& error) {  // the mates keep quiet; the players go on
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
  if (session.packets.empty() && Now() - session.pinged >= PING) session.packets.push_back("2");
  reply.waits = session.packets.empty();
  for (const std::string& packet : session.packets) reply.body += (reply.body.empty() ? "" : "\x1e") + packet;
  if (!session.packets.empty()) session.pinged = Now();
  session.packets.clear();
  return reply;
}

void HomeServer::AwaitNews(const Request& request) {
  std::unique_lock guard(lock);
  auto found = sessions.find(ReadQuery(request.target)["sid"]);
  if (found == sessions.end() || !found->second.packets.empty()) return;
  auto news = found->second.news;  // the session may end meanwhile
  news->wait_for(guard, std::chrono::seconds(1));
}

void HomeServer::TakePacket(Session& session, const std::string& packet) {
  std::string kind = packet.substr(0, 2);
  if (!packet.substr(std::min<size_t>(2, packet.size())).starts_with(CHANNEL)) return;
  session.news->notify_all();  // it waits for this call's end
  if (kind == "40") session.packets.push_back(std::string("40") + CHANNEL + json{{"sid", NewId()}}.dump());
  if (kind == "41") session.room.clear();
  if (kind != "42") return;

  std::string event;
  json answer;
  try {
    json body = ReadBody("{\"event\":" + packet.substr(2 + std::string(CHANNEL).size()) + "}")["event"];
    if (!body.is_array() || body.size() != 2 || !body[0].is_string() || !body[1].is_object()) return;
    event = body[0];
    AsOne([&] { answer = OnChat(session, event, body[1]); });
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
  if (!event.empty()) session.packets.push_back(std::string("42") + CHANNEL + json{event, answer}.dump(-1, ' ', false, json::error_handler_t::replace));
}

void HomeServer::Push(const std::string& room, const char* event, const json& data) {
  std::string packet = std::string("42") + CHANNEL + json{event, data}.dump(-1, ' ', false, json::error_handler_t::replace);
  for (auto& [id, session] : sessions)
    if (session.room == room) pushed.emplace_back(id, packet);
}

// As a whole or not at all. Nobody hears of it before it is kept.
void HomeServer::AsOne(const std::function<void()>& work) {
  Database::Together together(database);
  pushed.clear();
  work();
  together.Keep();
  for (auto& [id, packet] : std::exchange(pushed, {})) {
    Session& session = sessions[id];
    session.packets.push_back(std::move(packet));
    session.news->notify_all();
  }
}

// ---- What the game asks

json HomeServer::GetChatToken(Call& call) {
  std::string team = TeamOf(call.player);
  if (team.empty()) throw Refusal{Invalid, "in no team"};
  std::erase_if(chatTokens, [&](const auto& each) { return each.second.second < Now() || chatTokens.size() > MOST_TOKENS; });
  std::string token = NewId(32);
  chatTokens[token] = {call.player, Now() + DAY};
  return {{"accessToken", token}, {"userid", call.player}, {"roomId", team}};
}

static int64_t Whole(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_number_integer() ? found->get<int64_t>() : 0;
}

static std::string Word(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_string() ? found->get<std::string>() : "";
}

json HomeServer::OnChat(Session& session, const std::string& event, const json& data) {
  if (event == "getinfo") return {{"info", {{"keyVals", {{{"k", "SupportRoomId"}, {"v", "support"}}}}}}};
  if (event == "join") {
    auto token = chatTokens.find(Word(data, "accessToken"));
    if (token == chatTokens.end() || token->second.second < Now()) throw Refusal{Invalid, "unknown token"};
    std::string room = Word(data, "roomId"), player = token->second.first;
    if (room == "support") room += "-" + player;  // everybody has his own
    else if (room.empty() || room != TeamOf(player)) throw Refusal{Invalid, "not your team"};
    session.room.clear();  // what the mates say now is on the page already
    Tend(room);
    session.player = player;
    session.room = room;
    return {{"info", Whole(data, "option") == 1 ? Page(room, int(Whole(data, "offset")), int(Whole(data, "limit"))) : json::object()}};
  }
  if (session.room.empty()) throw Refusal{Invalid, "join first"};
  if (event == "exit") {
    std::string room = std::exchange(session.room, "");
    return {{"info", {{"roomId", room}}}};
  }
  if (event == "listmsg") return {{"info", Page(session.room, int(Whole(data, "offset")), int(Whole(data, "limit")))}};
  if (event == "chat") return PostMessage(session, int(Whole(data, "type")), ReadBody(Word(data, "msg")));
  if (event == "activehelp") return ActiveHelp(session, Whole(data, "msgId"));
  if (event == "cancelhelp") return CancelHelp(session, Whole(data, "msgId"));
  throw Refusal{Failed, "unknown event"};
}

static json ToMessage(const json& row) {
  return {{"id", row["id"]}, {"userId", row["author"]}, {"msg", row["body"]}, {"type", row["type"]}, {"createdate", row["created"]}, {"lastupdate", row["updated"]}};
}
static json Messages(const std::string& room, const json& message) {
  return {{"info", {{"userId", message["userId"]}, {"roomId", room}, {"lastId", message["id"]}, {"msgs", json::array({message})}}}};
}

// Messages by their place in the room's history; -1 asks for the latest.
json HomeServer::Page(const std::string& room, int offset, int limit) {
  int total = database.One("SELECT COUNT(*) AS count FROM message WHERE room = ?", room)["count"];
  limit = std::clamp(limit, 0, 100);
  if (offset < 0) offset = std::max(0, total - limit);
  json messages = json::array();
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? ORDER BY id LIMIT ? OFFSET ?", room, limit, offset)) messages.push_back(ToMessage(row));
  return {{"roomId", room}, {"totalCount", total}, {"offsetVal", offset}, {"msgs", messages}};
}

// Only what a message of its kind has, checked; who says it is what the server knows of him.
json HomeServer::PostMessage(Session& session, int type, const json& said) {
  bool help = type == HELP, pack = type == PACK, support = session.room.starts_with("support");
  json author = database.One("SELECT * FROM player WHERE id = ?", session.player);
  json body = {{"name", author["username"]}, {"avatar", author["avatarId"]}, {"frame", author["frameId"]}};
  if (type == TEXT) {
    std::string text = Word(said, "msg");
    for (char& letter : text)
      if (uint8_t(letter) < ' ') letter = ' ';
    size_t letters = size_t(std::count_if(text.begin(), text.end(), [](char letter) { return (letter & 0xc0) != 0x80; }));
    if (text.find_first_not_of(' ') == text.npos || letters > LONGEST_TEXT) throw Refusal{Invalid, "1 to 80 letters"};
    body["msg"] = Masked(text);
  } else if (type == USER_NOTICE) {
    int64_t notice = Whole(said, "nid");
    if (notice != OPENED_LEVEL_CHEST && notice != OPENED_STAR_CHEST && notice != BECAME_MEMBER) throw Refusal{Invalid, "nid"};
    body = {{"nid", notice}, {"userId", session.player}, {"name", author["username"]}, {"lv", author["levelMax"]}};
  } else if (help || pack) {
    if (support) throw Refusal{Invalid, "for teams"};
    if (pack) {
      body["packId"] = Whole(said, "packId");
      if (body["packId"] < FIRST_PACK || body["packId"] > LAST_PACK) throw Refusal{Invalid, "packId"};
      body["cards"] = json::array();
      for (const json& card : said.value("cards", json::array()))
        if (card.is_number_integer() && body["cards"].size() < MOST_CARDS) body["cards"].push_back(card);
    }
    int64_t wait = author[help ? "lastHelp" : "lastPack"].get<int64_t>() + HELP_WAIT - Now();
    if (wait > 0) throw Refusal{TooEarly, std::to_string(wait)};
    database.Run(help ? "UPDATE player SET lastHelp = ? WHERE id = ?" : "UPDATE player SET lastPack = ? WHERE id = ?", Now(), session.player);
    body.update({{"rq", HelpersFor(session.room, type)}, {"ap", 0}, {"ids", json::array()}});
  } else {
    throw Refusal{Invalid, "type"};
  }
  json message = Say(session.room, session.player, type, body, Now());
  if (type == TEXT) Consider(session, message["id"], body);
  return Messages(session.room, message);
}

int64_t HomeServer::HelpersFor(const std::string& room, int type) {
  return std::clamp<int64_t>(int64_t(Members(room).size()) - 1, 1, type == PACK ? PACK_HELPERS : HELPERS);
}

// One of the mates may answer; players among themselves are not always interrupted.
void HomeServer::Consider(const Session& session, int64_t id, const json& body) {
  const json& lines = Content("chat.json");
  if (session.room.starts_with("support")) return answers.push_back({Now() + 3, session.room, lines.at("support").at("answer")});
  uint32_t mix = Mix(id, Now());
  bool alone = std::none_of(sessions.begin(), sessions.end(), [&](const auto& each) { return each.second.room == session.room && each.second.player != session.player; });
  if (!alone && (mix >> 20) % 4) return;

  std::string said = body["msg"];
  for (char& letter : said) letter = char(::tolower(uint8_t(letter)));
  std::vector<std::string> fitting, any;
  for (const json& answer : lines.at("answers")) {
    if (!answer.contains("to")) any.push_back(answer.at("text"));
    for (const json& word : answer.value("to", json::array()))
      if (said.find(word.get<std::string>()) != std::string::npos) fitting.push_back(answer.at("text"));
  }
  const auto& from = fitting.empty() ? any : fitting;
  if (from.empty()) return;
  std::string text = from.at(mix % from.size());
  if (size_t name = text.find("{name}"); name != text.npos) text.replace(name, 6, body["name"].get<std::string>());
  answers.push_back({Now() + 4 + mix % 9, session.room, text});
}

json HomeServer::ActiveHelp(Session& session, int64_t id) {
  json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type IN (3, 5)", session.room, id);
  if (row.is_null() || row["author"] == session.player) throw Refusal{NotThere, "no such request"};
  json ids = json::parse(row["body"].get<std::string>())["ids"];
  if (std::find(ids.begin(), ids.end(), json(session.player)) != ids.end()) throw Refusal{Exists, "helped already"};
  json message = AddHelper(session.room, row, session.player);
  database.Run("UPDATE player SET helpScore = helpScore + 1 WHERE id = ?", session.player);
  json answer = Messages(session.room, message);
  answer["helpScore"] = database.One("SELECT helpScore FROM player WHERE id = ?", session.player)["helpScore"];
  return answer;
}

json HomeServer::CancelHelp(Session& session, int64_t id) {
  json row = database.One("SELECT * FROM message WHERE room = ? AND id = ? AND type = 5 AND author = ?", session.room, id, session.player);
  if (row.is_null()) throw Refusal{NotThere, "no such request"};
  if (Now() - row["created"].get<int64_t>() < STOP_WAIT) throw Refusal{TooEarly, std::to_string(row["created"].get<int64_t>() + STOP_WAIT - Now())};
  database.Run("DELETE FROM message WHERE room = ? AND id = ?", session.room, id);
  Push(session.room, "updateMsg", {{"updateMsgs", json::array()}, {"delIds", {id}}, {"delUserMsgs", json::array()}, {"giftUsers", json::array()}});
  json answer = Messages(session.room, ToMessage(row));
  answer["giftId"] = GiveCardsBack(session.room, row);
  return answer;
}

// ---- Messages

std::string HomeServer::NameOf(const std::string& player) {
  json row = database.One("SELECT username FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["username"];
  size_t number = player.rfind('-');
  return number == player.npos ? "Rollix" : Computed(std::atoi(player.c_str() + number + 1), Now()).name;
}

int HomeServer::AvatarOf(const std::string& player) {
  json row = database.One("SELECT avatarId FROM player WHERE id = ?", player);
  if (!row.is_null()) return row["avatarId"];
  size_t number = player.rfind('-');
  return number == player.npos ? 0 : Computed(std::atoi(player.c_str() + number + 1), Now()).avatar;
}

json HomeServer::Say(const std::string& room, const std::string& author, int type, const json& body, int64_t time) {
  // The id of a message that was deleted doesn't come again.
  database.Run("INSERT INTO lastid VALUES(?, (SELECT IFNULL(MAX(id), 0) + 1 FROM message WHERE room = ?)) ON CONFLICT(room) DO UPDATE SET id = id + 1", room, room);
  int64_t id = database.One("SELECT id FROM lastid WHERE room = ?", room)["id"];
  database.Run("INSERT INTO message VALUES(?, ?, ?, ?, ?, ?, ?)", room, id, author, type, body.dump(-1, ' ', false, json::error_handler_t::replace), time, time);
  database.Run("DELETE FROM message WHERE room = ? AND id <= ? AND type <> 5", room, id - MOST_MESSAGES);  // cards lie in these
  json message = ToMessage(database.One("SELECT * FROM message WHERE room = ? AND id = ?", room, id));
  Push(room, "news", message);
  return message;
}

void HomeServer::Notice(const std::string& room, eNotice notice, const std::string& player, int level) {
  if (room.empty()) return;
  json body = {{"nid", notice}, {"userId", player}, {"name", NameOf(player)}, {"lv", level}, {"rank", 0}, {"note", notice == BOUGHT_PASS ? "MissionPass_Name" : ""}};
  Say(room, player, ROOM_NOTICE, body, Now());
}

// What comes of a request tells which cards were given for it, and when: perhaps the player's game has never heard that it was made.
static std::map<std::string, std::string> CardsGiven(const json& request) {
  std::string cards;
  for (const json& card : json::parse(request["body"].get<std::string>()).value("cards", json::array())) cards += (cards.empty() ? "" : ";") + card.dump();
  return {{"given", cards}, {"givenAt", request["created"].dump()}};
}

// By mail, so that no lost answer takes them with it. The gift's id; empty when he has given none.
std::string HomeServer::GiveCardsBack(const std::string& room, const json& request) {
  std::string player = request["author"], cause = "cards-" + room + "-" + request["id"].dump();
  std::map<std::string, std::string> info = CardsGiven(request);
  if (info["given"].empty()) return "";
  Team team = FindTeam(room);
  info.insert({{"sender", team.name}, {"teamIcon", std::to_string(team.icon)}, {"cards", info["given"]}});
  Give(player, {cause, 4, json::array(), info});
  return database.One("SELECT id FROM gift WHERE player = ? AND cause = ?", player, cause)["id"];
}

// He hears that he has left, and nothing more. What he has asked for is asked no longer, and cards that he gave for it come back.
void HomeServer::LeaveRoom(const std::string& room, const std::string& player) {
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? AND author = ? AND type = 5", room, player)) GiveCardsBack(room, row);
  database.Run("DELETE FROM message WHERE room = ? AND author = ? AND type IN (3, 5)", room, player);
  json asked = {{{"userId", player}, {"type", HELP}}, {{"userId", player}, {"type", PACK}}};
  Push(room, "updateMsg", {{"updateMsgs", json::array()}, {"delIds", json::array()}, {"delUserMsgs", asked}, {"giftUsers", json::array()}});
  for (auto& [id, session] : sessions)
    if (session.player == player && session.room == room) session.room.clear();
}

json HomeServer::AddHelper(const std::string& room, json row, const std::string& helper) {
  json body = json::parse(row["body"].get<std::string>());
  body["ids"].push_back(helper);
  body["ap"] = body["ids"].size();
  row["body"] = body.dump();
  row["updated"] = Now();
  json change = {{"updateMsgs", {ToMessage(row)}}, {"delIds", json::array()}, {"delUserMsgs", json::array()}, {"giftUsers", json::array()}};
  if (body["ap"] < body["rq"]) {
    database.Run("UPDATE message SET body = ?, updated = ? WHERE room = ? AND id = ?", row["body"], Now(), room, row["id"]);
  } else {
    database.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    change["delIds"].push_back(row["id"]);
    Gift gift{"help-" + room + "-" + row["id"].dump() + "-" + row["created"].dump(), 4, Content("rewards.json").at("help"), {{"sender", NameOf(helper)}, {"avatar", std::to_string(AvatarOf(helper))}}};
    if (row["type"] == PACK) gift.items = json::array({{{"addType", 2}, {"rewardType", body.value("packId", 11)}, {"amount", 1}}}), gift.info.merge(CardsGiven(row));
    if (!database.One("SELECT id FROM player WHERE id = ?", row["author"]).is_null() && Give(row["author"], gift)) change["giftUsers"].push_back(row["author"]);
  }
  Push(room, "updateMsg", change);
  return ToMessage(row);
}

// ---- The mates

void HomeServer::Tend(const std::string& room) {
  if (room.empty() || std::exchange(tended[room], Now()) == Now()) return;
  std::vector<std::string> due;
  std::erase_if(answers, [&](const Answer& each) {
    bool now = each.room == room && each.due <= Now();
    if (now) due.push_back(each.text);
    return now;
  });
  if (room.starts_with("support")) {
    if (database.One("SELECT id FROM message WHERE room = ?", room).is_null()) due.push_back(Content("chat.json").at("support").at("greeting"));
    for (const std::string& text : due) Say(room, "support", TEXT, {{"msg", text}, {"name", "Rollix"}, {"avatar", 0}, {"frame", 0}}, Now());
    return;
  }
  std::vector<Player> mates = Members(room);
  TellRanks(room, mates);
  std::erase_if(mates, [](const Player& each) { return !each.computed; });
  if (mates.empty()) return;
  for (const std::string& text : due) {
    const Player& mate = mates[std::hash<std::string>()(text) % mates.size()];
    Say(room, mate.id, TEXT, {{"msg", text}, {"name", mate.name}, {"avatar", mate.avatar}, {"frame", mate.frame}}, Now());
  }
  Talk(room, mates);
  HelpOut(room, mates);
}

static bool IsNight(int64_t time) {
  time_t seconds = time;
  tm parts{};
  ::localtime_r(&seconds, &parts);
  return parts.tm_hour < 7 || parts.tm_hour > 22;
}

// The last day at most, so that the first page is full.
void HomeServer::Talk(const std::string& room, const std::vector<Player>& mates) {
  int64_t sound = int64_t(std::hash<std::string>()(room) >> 32), last = Now() / SLOT - DAY / SLOT;
  if (json row = database.One("SELECT slot FROM talk WHERE room = ?", room); !row.is_null()) last = std::max(last, row["slot"].get<int64_t>());
  const json &chat = Content("chat.json"), &lines = chat.at("lines");
  std::string mood = FindTeam(room).mood;
  std::vector<std::string> own;
  for (const json& line : lines)
    if (line.value("mood", mood) == mood) own.push_back(line.at("text"));
  if (own.empty()) own.push_back("Hello everyone!");

  int64_t slot = last + 1, said = database.One("SELECT IFNULL(MAX(id), 0) AS last FROM message WHERE room = ?", room)["last"];
  for (;; slot++) {
    uint32_t mix = Mix(sound, slot);
    int64_t time = slot * SLOT + mix % SLOT;
    if (time > Now()) break;
    const Player& mate = mates[(mix >> 9) % mates.size()];
    if (mate.joined > time) continue;
    json body = {{"name", mate.name}, {"avatar", mate.avatar}, {"frame", mate.frame}};
    uint32_t what = (mix >> 16) % 100;
    if (what < 50 || IsNight(time)) continue;
    int number = std::atoi(mate.id.c_str() + 10), level = Computed(number, time).level;
    json climbed = {{"nid", REACHED_LEVEL}, {"userId", mate.id}, {"name", mate.name}, {"lv", level}, {"rank", 0}, {"note", ""}};
    if (what >= 84 && what < 92 && level > Computed(number, time - DAY).level &&
        database.One("SELECT id FROM message WHERE room = ? AND author = ? AND body = ?", room, mate.id, climbed.dump()).is_null()) {
      said = Say(room, mate.id, ROOM_NOTICE, climbed, time)["id"];
    } else if (what < 92) {
      body["msg"] = own.at(size_t(++said * 7 + sound) % own.size());  // all have their turn
      said = Say(room, mate.id, TEXT, body, time)["id"];
    } else if (time > Now() - 3600) {  // the others have had their help
      bool pack = what >= 97;
      body.update({{"rq", HelpersFor(room, pack ? PACK : HELP)}, {"ap", 0}, {"ids", json::array()}});
      if (pack) body.update({{"packId", 11 + int(mix >> 28) % 3}, {"cards", json::array()}});
      Say(room, mate.id, pack ? PACK : HELP, body, time);
    }
  }
  database.Run("INSERT OR REPLACE INTO talk VALUES(?, ?)", room, slot - 1);

  // Once a week a mate's purchase brings something for everybody.
  int64_t week = (Now() - FIRST_MONDAY) / (7 * DAY), bought = FIRST_MONDAY + week * 7 * DAY + Mix(sound, -week) % (7 * DAY);
  const Player& buyer = mates[size_t(week) % mates.size()];
  bool pass = week % 2;
  for (const json& player : database.Rows("SELECT id FROM player WHERE team = ? AND joined < ?", room, bought)) {
    if (bought > Now()) break;
    Gift gift{"mate-" + std::to_string(week), pass ? 10 : 7, Content("rewards.json").at(pass ? "pass" : "teamGift"),
              {{"sender", buyer.name}, {"avatar", std::to_string(buyer.avatar)}, {"teamIcon", std::to_string(FindTeam(room).icon)}}};
    if (Give(player["id"], gift)) Notice(room, pass ? BOUGHT_PASS : BOUGHT_TEAM_GIFT, buyer.id);
  }
}

// A player's request is helped one by one within minutes, a mate's within the hour.
void HomeServer::HelpOut(const std::string& room, const std::vector<Player>& mates) {
  for (json row : database.Rows("SELECT * FROM message WHERE room = ? AND type IN (3, 5)", room)) {
    try {
      HelpWith(room, row, mates);
    } catch (const std::exception& error) {  // one that can't be read must not stop the others
      std::fprintf(stderr, "chat: %s: %s\n", row["body"].dump().c_str(), error.what());
      database.Run("DELETE FROM message WHERE room = ? AND id = ?", room, row["id"]);
    }
  }
}

void HomeServer::HelpWith(const std::string& room, json row, const std::vector<Player>& mates) {
  std::string author = row["author"];
  bool neighbour = std::any_of(mates.begin(), mates.end(), [&](const Player& each) { return each.id == author; });
  json body = json::parse(row["body"].get<std::string>());
  int64_t needed = body.at("rq"), due = row["created"];
  for (int64_t helped = 0; helped < needed; helped++) {
    due += neighbour ? 3600 / needed : 30 + Mix(row["id"], helped) % 61;
    if (due > Now()) break;
    if (helped < int64_t(body.at("ids").size())) continue;
    for (size_t i = 0; i < mates.size(); i++) {
      const std::string& helper = mates[(size_t(row["id"].get<int64_t>()) + i) % mates.size()].id;
      if (helper == author || std::find(body["ids"].begin(), body["ids"].end(), json(helper)) != body["ids"].end()) continue;
      json message = AddHelper(room, row, helper);
      row["body"] = message["msg"];
      body = json::parse(row["body"].get<std::string>());
      break;
    }
  }
}
