#include "engine/net/SocketIo.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

static constexpr float CONNECT_TIME = 20;
static constexpr double FIRST_DELAY = 1, LONGEST_DELAY = 5;
static constexpr char BETWEEN = '\x1e';
static constexpr ptrdiff_t MOST_AT_ONCE = 20;  // packets: the server takes no more

// Packets begin with what they are: the first digit is the connection's, the second one the channel's.
static constexpr const char *GREETING = "0", *END = "1", *PING = "2", *PONG = "3", *JOIN = "40", *LEAVE = "41", *EVENT = "42",
                            *REFUSED = "44", *TAKEN = "ok";

// ---- Opening and closing

void SocketIo::Open(const std::string& at, const std::string& name) {
  if (isWanted) return;
  server = at;
  channel = name;
  isWanted = true;
  delay = FIRST_DELAY;
  Greet();
}

void SocketIo::Close() {
  if (!isWanted) return;
  if (!session.empty()) {  // nobody waits for the answer
    HttpRequest end = Request("POST", CONNECT_TIME);
    end.body = END;
    Http::Send(end);
  }
  isWanted = false;
  Forget();
}

void SocketIo::Forget() {
  isOpen = isPosting = false;
  openings++;
  session.clear();
  waiting.clear();
  listening.Stop();
  posting.Stop();
}

// Tries again later, each time a little later.
void SocketIo::Lose() {
  bool wasOpen = isOpen;
  Forget();
  GreetLater(openings);
  if (wasOpen) Raise("disconnect", "");
}

Task<> SocketIo::GreetLater(int opening) {
  double wait = delay * Random::Engine().Range(0.5f, 1.5f);  // not all players at once
  delay = std::min(delay * 2, LONGEST_DELAY);
  co_await RealSeconds(wait);
  if (isWanted && opening == openings) Greet();
}

// ---- Requests

HttpRequest SocketIo::Request(const char* method, float timeout) const {
  HttpRequest request;
  request.address = server + "/socket.io/?EIO=4&transport=polling" + (session.empty() ? "" : "&sid=" + session);
  request.method = method;
  request.timeout = timeout;
  request.isSentOnce = true;
  if (request.method == "POST") request.headers["Content-Type"] = "text/plain;charset=UTF-8";
  return request;
}

void SocketIo::Greet() {
  listening = Http::Send(Request("GET", CONNECT_TIME), Do(this, [this, opening = openings](const HttpReply& reply) {
    if (opening != openings) return;
    if (reply.Ok()) Take(reply.body);
    if (opening != openings) return;
    if (session.empty()) return Lose();
    Post(JOIN + channel + ",");
    Listen();
  }));
}

void SocketIo::Listen() {
  listening = Http::Send(Request("GET", heldTime), Do(this, [this, opening = openings](const HttpReply& reply) {
    if (opening != openings) return;
    if (!reply.Ok()) return Lose();
    Take(reply.body);
    if (opening == openings) Listen();
  }));
}

void SocketIo::Post(const std::string& packet) {
  waiting.push_back(packet);
  if (!isPosting) PostNext();
}

// One after another, so that all arrive in their order.
void SocketIo::PostNext() {
  isPosting = !waiting.empty();
  if (!isPosting) return;
  HttpRequest request = Request("POST", CONNECT_TIME);
  auto end = waiting.begin() + std::min(std::ssize(waiting), MOST_AT_ONCE);
  request.body = Text::Join(std::vector(waiting.begin(), end), std::string(1, BETWEEN));
  waiting.erase(waiting.begin(), end);
  posting = Http::Send(request, Do(this, [this, opening = openings](const HttpReply& reply) {
    if (opening != openings) return;
    if (reply.Ok() && reply.body == TAKEN) PostNext();
    else Lose();
  }));
}

void SocketIo::Emit(const std::string& event, const std::string& record) {
  if (isOpen) Post(EVENT + channel + ",[" + nlohmann::json(event).dump() + "," + record + "]");
}

// ---- What comes

void SocketIo::Take(const std::string& packets) {
  int opening = openings;
  if (packets.empty() || !std::isdigit(uint8_t(packets[0]))) return Lose();
  for (size_t begin = 0; begin < packets.size() && opening == openings;) {
    size_t end = std::min(packets.find(BETWEEN, begin), packets.size());
    TakePacket(packets.substr(begin, end - begin));
    begin = end + 1;
  }
}

void SocketIo::TakePacket(const std::string& packet) {
  if (packet == PING) return Post(PONG);
  if (packet == END) return Lose();
  if (packet.starts_with(GREETING)) {
    auto greeting = nlohmann::json::parse(packet.substr(1), nullptr, false);
    if (!greeting.is_object() || !greeting["sid"].is_string()) return;
    session = greeting["sid"];
    auto seconds = [&](const char* name, float usual) {
      return greeting[name].is_number() && greeting[name] > 0 ? greeting[name].get<float>() / 1000 : usual;
    };
    heldTime = seconds("pingInterval", 25) + seconds("pingTimeout", 20);
    return;
  }
  std::string kind = packet.substr(0, 2), content = packet.substr(std::min<size_t>(2, packet.size()));
  if (!content.starts_with(channel + ",")) return;
  content.erase(0, channel.size() + 1);
  if (kind == LEAVE || kind == REFUSED) return Lose();
  if (kind == JOIN && !std::exchange(isOpen, true)) {
    delay = FIRST_DELAY;
    return Raise("connect", "");
  }
  if (kind != EVENT) return;
  content.erase(0, std::min(content.find('['), content.size()));  // a number before it asks for an acknowledgement
  auto event = nlohmann::ordered_json::parse(content, nullptr, false);
  if (event.is_array() && !event.empty() && event[0].is_string()) Raise(event[0], event.size() > 1 ? event[1].dump() : "{}");
  else Log::Warning("the server sent an event that can't be read");
}

// A handler may close the connection, or add others.
void SocketIo::Raise(const std::string& event, const std::string& record) {
  const std::vector<Handler>* found = handlers.Find(event);
  if (!found) return;
  std::vector<Handler> called = *found;
  for (const Handler& handler : called) handler(record);
}
