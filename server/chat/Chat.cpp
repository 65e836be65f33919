#include "chat/Chat.h"

#include <algorithm>

#include "World.h"
#include "chat/Company.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

Chat::Chat(World& world) : Part(world) {
  world.calls.Add("GET", "/api/gametoken", this, &Chat::GetToken);
  world.calls.Add("POST", "/home/deletemessage", this, &Chat::DeleteMessage, Calls::eCallers::Anybody);
}

// Members of what a game has sent. If one is missing or has another type, it is 0 or empty.
static int64_t NumberIn(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_number_integer() ? found->get<int64_t>() : 0;
}
static std::string TextIn(const json& data, const char* name) {
  auto found = data.find(name);
  return found != data.end() && found->is_string() ? found->get<std::string>() : "";
}

json Chat::OnEvent(Transaction& change, ChatVisitor& visitor, const std::string& event, const json& data) {
  if (event == "getinfo") return {{"info", {{"keyVals", {{{"k", "SupportRoomId"}, {"v", SUPPORT}}}}}}};
  if (event == "join") return Enter(change, visitor, data);
  if (visitor.room.empty()) throw Refusal{Invalid, "join first"};
  if (event == "exit") return {{"info", {{"roomId", std::exchange(visitor.room, "")}}}};
  if (event == "listmsg") return {{"info", PageOf(visitor.room, data)}};
  if (event == "chat") return PostMessage(change, visitor, int(NumberIn(data, "type")), ReadBody(TextIn(data, "msg")));
  if (event == "activehelp") return world.helpRequests.Help(change, visitor, NumberIn(data, "msgId"));
  if (event == "cancelhelp") return world.helpRequests.Cancel(change, visitor, NumberIn(data, "msgId"));
  throw Refusal{Failed, "unknown event"};
}

// ---- Joining a room

static std::string SupportOf(const std::string& player) { return std::string(Chat::SUPPORT) + "-" + player; }

// A game joins its team's room with this token.
json Chat::GetToken(Transaction&, Call& call) {
  const std::string team = world.teams.Of(call.player);
  if (team.empty()) throw Refusal{Invalid, "in no team"};
  const std::string token = world.NewId(32);
  tokens.Add(token, call.player, Now());
  return {{"accessToken", token}, {"userid", call.player}, {"roomId", team}};
}

// If the clock was ahead when the player asked for something, the next request would have to wait until that time has come.
// So such times become the present. The time of the request itself stays, since its cards are known by it.
void Chat::CorrectTimes(Transaction& change, const std::string& player) {
  change.Run("UPDATE player SET lastHelp = MIN(lastHelp, ?1), lastPack = MIN(lastPack, ?1), joined = MIN(joined, ?1) "
             "WHERE id = ?2 AND MAX(lastHelp, lastPack, joined) > ?1",
             Now(), player);
}

json Chat::Enter(Transaction& change, ChatVisitor& visitor, const json& data) {
  const std::string player = tokens.OwnerOf(TextIn(data, "accessToken"), Now());
  if (player.empty()) throw Refusal{Invalid, "unknown token"};
  std::string room = TextIn(data, "roomId");
  if (room == SUPPORT) room = SupportOf(player);
  else if (room.empty() || room != world.teams.Of(player)) throw Refusal{Invalid, "not your team"};
  CorrectTimes(change, player);
  visitor.room.clear();  // what the computed teammates say now, the game gets with the page below, and not as news, too
  world.mates.LetCatchUp(change, room);
  visitor.player = player;
  visitor.room = room;
  NoteRead(change, player, room);
  world.chatSessions.OnJoined(change, visitor);
  const bool wantsPage = NumberIn(data, "option") == 1;
  return {{"info", wantsPage ? PageOf(room, data) : json::object()}};
}

// A page of the room's messages, from the `offset` that the game asks for; -1 asks for the latest.
json Chat::PageOf(const std::string& room, const json& asked) {
  const int64_t total = database.One("SELECT COUNT(*) AS count FROM message WHERE room = ?", room)["count"];
  const int64_t limit = std::clamp<int64_t>(NumberIn(asked, "limit"), 0, 100);
  int64_t offset = NumberIn(asked, "offset");
  if (offset < 0) offset = std::max<int64_t>(0, total - limit);
  json messages = json::array();
  for (const json& row : database.Rows("SELECT * FROM message WHERE room = ? ORDER BY id LIMIT ? OFFSET ?", room, limit, offset))
    messages.push_back(Message(row).ToJson());
  return {{"roomId", room}, {"totalCount", total}, {"offsetVal", offset}, {"msgs", messages}};
}

// ---- What players write

// The message gets only what its kind has, after a check. The author's name and picture are those that the server knows.
json Chat::PostMessage(Transaction& change, const ChatVisitor& visitor, int kind, const json& said) {
  json body;
  switch (kind) {
    case TEXT: body = TextBody(visitor, said); break;
    case USER_NOTICE: body = NoticeBody(visitor, said); break;
    case HELP:
    case PACK: body = world.helpRequests.Begin(change, visitor, eMessage(kind), said); break;
    default: throw Refusal{Invalid, "type"};
  }
  const json author = database.One("SELECT username, avatarId, frameId FROM player WHERE id = ?", visitor.player);
  body["name"] = author["username"];
  if (kind != USER_NOTICE) {
    body["avatar"] = author["avatarId"];
    body["frame"] = author["frameId"];
  }
  const Message message = Say(change, visitor.room, visitor.player, eMessage(kind), body, Now());
  if (kind == TEXT) world.mateAnswers.Consider(visitor.room, visitor.player, message.id, body);
  return message.ToAnswer();
}

json Chat::TextBody(const ChatVisitor& visitor, const json& said) {
  std::string text = Words::Trimmed(TextIn(said, "msg"));
  // The length comes first, since it takes a while to look for words in a long text.
  const bool isShort = Text::Characters(text).size() <= PlayerText::LONGEST_MESSAGE;
  if (isShort) text = world.words.Readable(text, &PlayerText::IsForChat);
  if (!isShort || text.empty()) throw Refusal{Invalid, "1 to 80 letters"};
  if (!world.limits.CountMessage(visitor.person)) throw Refusal{TooEarly, "3"};
  return {{"msg", text}};
}

// A player tells the team of a chest that was opened, or of having joined the club.
json Chat::NoticeBody(const ChatVisitor& visitor, const json& said) {
  const int64_t notice = NumberIn(said, "nid");
  const bool mayTell = notice == OPENED_LEVEL_CHEST || notice == OPENED_STAR_CHEST || notice == BECAME_MEMBER;
  if (!mayTell) throw Refusal{Invalid, "nid"};
  if (!world.limits.CountMessage(visitor.person)) throw Refusal{TooEarly, "3"};
  // Up to the highest level ever, since the game may tell of it days later.
  const int64_t level = std::clamp<int64_t>(NumberIn(said, "lv"), 0, world.players.BestLevel(visitor.player));
  return {{"nid", notice}, {"userId", visitor.player}, {"lv", level}};
}

// ---- Messages

Message Chat::Say(Transaction& change, const std::string& room, const std::string& author, eMessage kind, const json& body,
                  int64_t time) {
  constexpr int MOST = 1000;  // messages that a room keeps
  // The id of a deleted message isn't used again.
  change.Run("INSERT INTO lastid VALUES(?, (SELECT IFNULL(MAX(id), 0) + 1 FROM message WHERE room = ?)) "
             "ON CONFLICT(room) DO UPDATE SET id = id + 1",
             room, room);
  const int64_t id = database.One("SELECT id FROM lastid WHERE room = ?", room)["id"];
  change.Run("INSERT INTO message VALUES(?, ?, ?, ?, ?, ?, ?)", room, id, author, kind,
             body.dump(-1, ' ', false, json::error_handler_t::replace), time, time);
  // Old messages go. But requests for packs stay, since players' cards lie in them.
  change.Run("DELETE FROM message WHERE room = ? AND id <= ? AND type <> ?", room, id - MOST, PACK);

  const Message message(database.One("SELECT * FROM message WHERE room = ? AND id = ?", room, id));
  world.chatSessions.Push(change, room, "news", message.ToJson());
  for (const std::string& player : world.chatSessions.PlayersIn(room)) NoteRead(change, player, room);
  return message;
}

void Chat::SayAsSupport(Transaction& change, const std::string& room, json body, int64_t time) {
  Sign(body, {.name = "Rollix"});
  Say(change, room, SUPPORT, TEXT, body, time);
}

void Chat::Notice(Transaction& change, const std::string& room, eNotice notice, const std::string& player, int level) {
  if (room.empty()) return;
  const json body = {{"nid", notice}, {"userId", player}, {"name", world.players.NameOf(player)},
                     {"lv", level},   {"rank", 0},        {"note", notice == BOUGHT_PASS ? "MissionPass_Name" : ""}};
  Say(change, room, player, ROOM_NOTICE, body, Now());
}

void Chat::TellChanges(Transaction& change, const std::string& room, const json& changes) {
  json all;  // games want to find all four lists
  for (const char* list : {"updateMsgs", "delIds", "delUserMsgs", "giftUsers"}) all[list] = changes.value(list, json::array());
  world.chatSessions.Push(change, room, "updateMsg", all);
}

// For the server's administrator: deletes a text everywhere where somebody has written exactly this.
json Chat::DeleteMessage(Transaction& change, Call& call) {
  if (!world.IsOwner(call.request)) throw Refusal{NotApproved, "only the user who runs the server may do this"};
  const std::vector<json> found = database.Rows(
      "SELECT room, id FROM message WHERE type = ? AND json_valid(body) AND json_extract(body, '$.msg') = ?", TEXT,
      Words::Trimmed(call.Text("text", 400)));
  if (found.empty()) throw Refusal{NotThere, "nobody has written exactly this"};
  for (const json& message : found) {
    change.Run("DELETE FROM message WHERE room = ? AND id = ?", message["room"], message["id"]);
    TellChanges(change, message["room"], {{"delIds", {message["id"]}}});  // so it disappears from open games at once
  }
  change.Then([this] { database.RenewCopy(); });
  return {{"done", found.size() == 1 ? "The message is deleted." : std::to_string(found.size()) + " messages are deleted."}};
}

std::set<std::string> Chat::TextsSince(const std::string& room, int64_t time) {
  std::set<std::string> texts;
  for (const json& row : database.Rows("SELECT json_extract(body, '$.msg') AS text FROM message "
                                       "WHERE room = ? AND type = ? AND created > ? AND json_valid(body)",
                                       room, TEXT, time))
    texts.insert(row["text"].get<std::string>());
  return texts;
}

// ---- What players have read

// The player has read the room up to its newest message.
void Chat::NoteRead(Transaction& change, const std::string& player, const std::string& room) {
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

bool Chat::IsAlone(const std::string& room, const std::string& player) const {
  return std::ranges::all_of(world.chatSessions.PlayersIn(room), [&](const std::string& each) { return each == player; });
}

// ---- Players who come, go and change

void Chat::LeaveRoom(Transaction& change, const std::string& room, const std::string& player) {
  world.helpRequests.EndAllOf(change, room, player);
  world.chatSessions.Leave(player, room);
}

void Chat::Rename(Transaction& change, const std::string& from, const std::string& to) {
  change.Run(
      "UPDATE message SET author = replace(author, ?1, ?2), body = replace(body, ?1, ?2) WHERE author = ?1 OR instr(body, ?1)",
      from, to);
  JoinSupport(change, SupportOf(from), SupportOf(to));
  change.Then([this, from, to] {
    world.chatSessions.Rename(from, to, SupportOf(from), SupportOf(to));
    tokens.HandOn(from, to);
  });
}

// Puts the messages of two support rooms together, in the order in which they were written. If the first room has only the
// support's greeting, there is nothing to hand on.
void Chat::JoinSupport(Transaction& change, const std::string& from, const std::string& into) {
  if (!database.Has("SELECT id FROM message WHERE room = ? AND author <> ?", from, SUPPORT)) return;
  const int64_t last = database.One("SELECT MAX(id) AS id FROM message WHERE room IN (?, ?)", from, into)["id"];
  change.Run("INSERT INTO message SELECT ?2, ?3 + ROW_NUMBER() OVER (ORDER BY created, id), author, type, body, created, updated "
             "FROM message WHERE room IN (?1, ?2)",
             from, into, last);
  change.Run("DELETE FROM message WHERE room IN (?, ?) AND id <= ?", from, into, last);
  change.Run("INSERT OR REPLACE INTO lastid SELECT room, MAX(id) FROM message WHERE room = ?", into);
}

void Chat::ShutOut(Transaction& change, const std::string& player) {
  change.Then([this, player] {
    tokens.Forget(player);
    world.chatSessions.End(player);
  });
}

void Chat::Forget(Transaction& change, const std::string& player) {
  change.Then([this, player] {
    tokens.Forget(player);
    world.chatSessions.LeaveAll(player);
  });
  const json all = {{{"userId", player}, {"type", 0}}};
  for (const json& row : database.Rows("SELECT DISTINCT room FROM message WHERE author = ?", player))
    TellChanges(change, row["room"], {{"delUserMsgs", all}});
  change.Run("DELETE FROM message WHERE author = ? OR room = ?", player, SupportOf(player));
}

}  // namespace home
