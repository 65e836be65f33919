/*
 * Queued packets wait on a session's line until its game polls for them. A call first clears out
 * silent and flooded sessions, then finds its own by `sid`. A POST is split into packets, and an
 * event among them runs in a transaction of its own, with the answer queued on the same line. A
 * GET takes what is queued, or waits until the line's condition is notified. Pushes to a room are
 * queued only once their transaction is kept.
 */
#include "chat/ChatSessions.h"

#include <algorithm>

#include "World.h"

namespace home {

// ---- Packets

static constexpr const char* CHANNEL = "/chat,";

static std::string EventPacket(const std::string& event, const json& data) {
  // Text that isn't valid UTF-8 gets replacement characters, where dump would otherwise throw.
  // "join" with {"a":1} becomes 42/chat,["join",{"a":1}].
  return std::string("42") + CHANNEL + json{event, data}.dump(-1, ' ', false, json::error_handler_t::replace);
}

// The receivers are chosen now but served after the commit, so a player who leaves the room later
// in the same change still hears this. A session may have ended by then, hence the second search.
void ChatSessions::Push(Transaction& change, const std::string& room, const char* event, const json& data) {
  const std::string packet = EventPacket(event, data);
  for (const auto& [id, line] : sessions) {
    if (line.visitor.room != room) continue;
    change.Then([this, id = id, packet] {
      auto found = sessions.find(id);
      if (found != sessions.end()) found->second.Send(packet);
    });
  }
}

// ---- Beginning and end

// Games join a room as soon as they have a session, so there may be only a few without a room. Where there are too many,
// the person with the most sessions loses the oldest of them. So nobody can keep other players out with new sessions.
std::string ChatSessions::Begin(const Request& request) {
  constexpr size_t MOST = 500, MOST_STRANGERS = 100;
  auto isStranger = [](const ChatLine& line) { return line.visitor.player.empty(); };
  const int64_t strangers = std::ranges::count_if(sessions, [&](const auto& each) { return isStranger(each.second); });
  if (size_t(strangers) >= MOST_STRANGERS) EndOfBusiest(isStranger);
  if (sessions.size() >= MOST) EndOfBusiest([](const ChatLine&) { return true; });
  const std::string sid = world.NewId();
  begun++;
  sessions.try_emplace(sid, begun, Now()).first->second.visitor.person = request.Person("");
  return sid;
}

// At least one session must be meant, or there is no maximum to read. If one person has 3 such
// sessions and another 2, the first loses the oldest of the 3.
void ChatSessions::EndOfBusiest(const Condition& isMeant) {
  std::map<std::string, int> counts;
  for (const auto& [id, line] : sessions)
    if (isMeant(line)) counts[line.visitor.person]++;
  const std::string busiest = std::ranges::max_element(counts, {}, [](const auto& each) { return each.second; })->first;
  EndOldest([&](const ChatLine& line) { return isMeant(line) && line.visitor.person == busiest; });
}

void ChatSessions::EndOldest(const Condition& isMeant) {
  auto oldest = sessions.end();
  for (auto each = sessions.begin(); each != sessions.end(); ++each) {
    const bool isOlder = oldest == sessions.end() || each->second.number < oldest->second.number;
    if (isOlder && isMeant(each->second)) oldest = each;
  }
  if (oldest == sessions.end()) return;
  // A GET may still wait for this line, so it is woken while the line exists; its session is then
  // unknown.
  oldest->second.News()->notify_all();
  sessions.erase(oldest);
}

// ---- Calls

static std::string Greeting(const std::string& sid) {
  return "0" + json{{"sid", sid},
                    {"upgrades", json::array()},
                    {"pingInterval", ChatLine::PING * 1000},
                    {"pingTimeout", ChatLine::PING_TIMEOUT * 1000},
                    {"maxPayload", 100000}}
                   .dump();
}

static Reply PacketReply(const std::string& packets) { return {.body = packets, .type = "text/plain; charset=UTF-8"}; }

Reply ChatSessions::Answer(const Request& request) {
  // This comes before the search, since it may erase the caller's own session, which then counts
  // as unknown.
  std::erase_if(sessions, [&](const auto& each) { return each.second.IsSilent(Now()) || each.second.IsFlooded(); });
  const std::string sid = ReadQuery(request.target)["sid"];
  if (sid.empty() && request.method == "GET") return PacketReply(Greeting(Begin(request)));
  auto found = sessions.find(sid);
  if (found == sessions.end()) {
    Reply unknown = PacketReply(R"({"code":1,"message":"Session ID unknown"})");
    unknown.http = 400;
    return unknown;
  }
  ChatLine& line = found->second;
  line.OnCall(Now());
  return request.method == "POST" ? TakeMore(sid, line, request) : GivePackets(line, request);
}

Reply ChatSessions::TakeMore(const std::string& sid, ChatLine& line, const Request& request) {
  constexpr const char* END = "1";
  const bool isTaken = TakePackets(line, request);
  // From here on `line` may be gone, so only `sid` and the result are used.
  if (!isTaken || request.body == END) sessions.erase(sid);
  if (isTaken) return PacketReply("ok");
  Reply refusal = PacketReply("");
  refusal.http = 400;
  return refusal;
}

Reply ChatSessions::GivePackets(ChatLine& line, const Request& request) {
  constexpr const char* NOTHING = "6";
  // Numbers begin with 1, so 0 marks a GET that hasn't waited yet. If a second GET gets 2 while
  // the first waits as 1, BeginPoll wakes the first, which ends with "6".
  const int64_t poll = request.again != 0 ? request.again : line.BeginPoll();
  if (!line.IsNewest(poll)) return PacketReply(NOTHING);  // the game has sent a newer GET, which waits in place of this one
  // The mates come first, since what they say may queue packets here; a ping is added only if
  // there are still none.
  HearMates(line.visitor.room);
  line.PingIfDue(Now());
  Reply reply = PacketReply(line.TakePackets(Now()));
  if (reply.body.empty()) reply.waits = poll;
  return reply;
}

// Lets the computed teammates say what is due.
void ChatSessions::HearMates(const std::string& room) {
  if (room.empty() || world.mates.HaveCaughtUp(room)) return;
  try {
    Transaction change(database);
    world.mates.LetCatchUp(change, room);
    change.Commit();
  } catch (const std::exception& error) {  // perhaps the disk is full. The chat goes on without them
    std::fprintf(stderr, "chat: %s\n", error.what());
  }
}

std::shared_ptr<std::condition_variable_any> ChatSessions::News(const Request& request) {
  auto found = sessions.find(ReadQuery(request.target)["sid"]);
  return found == sessions.end() || found->second.HasPackets() ? nullptr : found->second.News();
}

// ---- What games send

bool ChatSessions::TakePackets(ChatLine& line, const Request& request) {
  constexpr long MOST = 20;  // in one call. Each is a transaction, and all other callers wait meanwhile
  // 20 packets have 19 separators, so the 21st is too many. Counting comes first, so none of a
  // refused call's packets is handled.
  if (std::ranges::count(request.body, ChatLine::BETWEEN) >= MOST) return false;
  line.visitor.person = request.Person(line.visitor.player);
  // With "a\x1eb", `begin` goes from 0 to 2 and then to 4, past the size of 3. An empty body gives
  // one empty packet, which TakePacket ignores. Once the line is flooded, the rest is dropped.
  for (size_t begin = 0; begin <= request.body.size() && !line.IsFlooded();) {
    const size_t end = std::min(request.body.find(ChatLine::BETWEEN, begin), request.body.size());
    TakePacket(line, request.body.substr(begin, end - begin));
    begin = end + 1;
  }
  return true;
}

void ChatSessions::TakePacket(ChatLine& line, const std::string& packet) {
  // A packet of one character has an empty rest. So the ping's answer "3" stops at the next line;
  // Answer has already noted the call.
  const std::string kind = packet.substr(0, 2), rest = packet.substr(kind.size());
  if (!rest.starts_with(CHANNEL)) return;
  if (kind == "40") line.Send(std::string("40") + CHANNEL + json{{"sid", world.NewId()}}.dump());
  if (kind == "41") line.visitor.room.clear();
  if (kind == "42") TakeEvent(line, rest.substr(std::string(CHANNEL).size()));
}

// `text` is as ["join",{…}].
void ChatSessions::TakeEvent(ChatLine& line, const std::string& text) {
  // This stays empty until the text has the right form, so nothing is sent back for a malformed
  // one.
  std::string event;
  json answer;
  try {
    const json read = ReadBody("{\"event\":" + text + "}")["event"];
    if (!read.is_array() || read.size() != 2 || !read[0].is_string() || !read[1].is_object()) return;
    event = read[0];
    Transaction change(database);
    answer = world.chat.OnEvent(change, line.visitor, event, read[1]);
    change.Commit();
    // Success is written only after the commit, so an event that couldn't be kept is answered as a
    // failure.
    answer["statusCode"] = 0;
    answer["message"] = "";
  } catch (const Refusal& refusal) {
    answer = {{"statusCode", refusal.status}, {"message", refusal.message}};
    if (refusal.status == TooEarly) answer["remainTime"] = std::atoll(refusal.message.c_str());
  } catch (const std::exception& error) {
    std::fprintf(stderr, "chat: %s: %s\n", event.c_str(), error.what());
    answer = {{"statusCode", Failed}, {"message", "it went wrong"}};
  }
  if (!event.empty()) line.Send(EventPacket(event, answer));
}

// ---- Who is in which room

std::vector<std::string> ChatSessions::PlayersIn(const std::string& room) const {
  std::vector<std::string> players;
  for (const auto& [id, line] : sessions)
    if (line.visitor.room == room) players.push_back(line.visitor.player);
  return players;
}

void ChatSessions::OnJoined(Transaction& change, const ChatVisitor& visitor) {
  constexpr int64_t MOST_OF_PLAYER = 5;
  // A player's sixth session ends the oldest of the other five. The new one is spared by its
  // address, since it may itself be the oldest, and TakeEvent still needs its line for the answer.
  change.Then([this, &visitor] {
    auto isOwn = [&](const ChatLine& line) { return line.visitor.player == visitor.player; };
    const int64_t own = std::ranges::count_if(sessions, [&](const auto& each) { return isOwn(each.second); });
    if (own > MOST_OF_PLAYER) EndOldest([&](const ChatLine& line) { return isOwn(line) && &line.visitor != &visitor; });
  });
}

// Only the room is cleared: the session goes on, keeps its player, and still delivers what is
// queued.
void ChatSessions::Leave(const std::string& player, const std::string& room) {
  for (auto& [id, line] : sessions)
    if (line.visitor.player == player && line.visitor.room == room) line.visitor.room.clear();
}

void ChatSessions::LeaveAll(const std::string& player) {
  for (auto& [id, line] : sessions)
    if (line.visitor.player == player) line.visitor.room.clear();
}

void ChatSessions::End(const std::string& player) {
  std::erase_if(sessions, [&](const auto& each) {
    const bool isPlayers = each.second.visitor.player == player;
    if (isPlayers) each.second.News()->notify_all();
    return isPlayers;
  });
}

void ChatSessions::Rename(const std::string& fromPlayer, const std::string& toPlayer, const std::string& fromRoom,
                          const std::string& toRoom) {
  // The two checks are independent, since other players in the renamed room must go along with it.
  for (auto& [id, line] : sessions) {
    if (line.visitor.player == fromPlayer) line.visitor.player = toPlayer;
    if (line.visitor.room == fromRoom) line.visitor.room = toRoom;
  }
}

}  // namespace home
