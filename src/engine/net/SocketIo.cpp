// The connection speaks the protocol Engine.IO 4 by "polling", and over it Socket.IO: texts that consist of packets. Each packet
// begins with one or two digits that say what it is.
#include "engine/net/SocketIo.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

namespace {
constexpr float CONNECT_SECONDS = 20;  // the longest wait for an answer that the server gives at once
constexpr double FIRST_DELAY = 1;      // seconds before the first try to connect again
constexpr double LONGEST_DELAY = 5;

// Packets of the connection.
constexpr const char* GREETING = "0";
constexpr const char* END = "1";
constexpr const char* PING = "2";
constexpr const char* PONG = "3";
// Packets of a channel; its name follows.
constexpr const char* JOIN = "40";
constexpr const char* LEAVE = "41";
constexpr const char* EVENT = "42";
constexpr const char* REFUSED = "44";

constexpr char BETWEEN_PACKETS = '\x1e';
constexpr ptrdiff_t MOST_PACKETS_AT_ONCE = 20;  // the server refuses more
constexpr const char* POST_TAKEN = "ok";        // the answer to a POST request that has arrived
}  // namespace

// ---- Connecting

void SocketIo::Open(const std::string& toServer, const std::string& toChannel) {
  if (isWanted) return;
  server = toServer;
  channel = toChannel;
  isWanted = true;
  delay = FIRST_DELAY;
  Greet();
}

void SocketIo::Close() {
  if (!isWanted) return;
  if (!session.empty()) {
    HttpRequest goodbye = Request("POST", CONNECT_SECONDS);
    goodbye.body = END;
    Http::Send(goodbye);
  }
  isWanted = false;
  Drop();
}

void SocketIo::Drop() {
  isOpen = false;
  isPosting = false;
  connection++;
  session.clear();
  waiting.clear();
  listening.Stop();
  posting.Stop();
}

void SocketIo::Lose(const std::string& reason) {
  const bool isFirstLoss = delay == FIRST_DELAY;  // The tries that follow mostly fail for the same reason.
  if (isFirstLoss) Log::Info("the connection to " + server + channel + " is lost: " + reason);
  const bool wasOpen = isOpen;
  Drop();
  GreetLater(connection);
  if (wasOpen) Raise("disconnect", "");
}

// Waits longer after each try that fails. The wait is random, so that not all players come back at the same moment.
Task<> SocketIo::GreetLater(int lostConnection) {
  const double wait = delay * Random::Engine().Range(0.5f, 1.5f);
  delay = std::min(delay * 2, LONGEST_DELAY);
  co_await RealSeconds(wait);
  if (isWanted && lostConnection == connection) Greet();
}

// Asks for a session, then joins the channel. The server's answer to that comes by Listen.
void SocketIo::Greet() {
  HttpRequest request = Request("GET", CONNECT_SECONDS);
  listening = Http::Send(request, Do(this, [this, own = connection](const HttpReply& reply) {
    if (own != connection) return;
    if (reply.Ok()) Take(reply.body);
    if (own != connection) return;  // the reply was none of the server's, or a handler has closed the connection
    if (session.empty()) return Lose(reply.Outcome() + ", without a session");
    Post(JOIN + channel + ",");
    Listen();
  }));
}

// ---- Sending

HttpRequest SocketIo::Request(const char* method, float timeout) const {
  HttpRequest request;
  request.address = server + "/socket.io/?EIO=4&transport=polling";
  if (!session.empty()) request.address += "&sid=" + session;
  request.method = method;
  request.timeout = timeout;
  request.isSentOnce = true;
  if (request.method == "POST") request.headers["Content-Type"] = "text/plain;charset=UTF-8";
  return request;
}

void SocketIo::Emit(const std::string& event, const std::string& record) {
  if (isOpen) Post(EVENT + channel + ",[" + nlohmann::json(event).dump() + "," + record + "]");
}

void SocketIo::Post(const std::string& packet) {
  waiting.push_back(packet);
  if (!isPosting) PostNext();
}

// There is only one request at a time, so that all packets arrive in their order.
void SocketIo::PostNext() {
  isPosting = !waiting.empty();
  if (!isPosting) return;
  HttpRequest request = Request("POST", CONNECT_SECONDS);
  const auto end = waiting.begin() + std::min(std::ssize(waiting), MOST_PACKETS_AT_ONCE);
  request.body = Text::Join(std::vector(waiting.begin(), end), std::string(1, BETWEEN_PACKETS));
  waiting.erase(waiting.begin(), end);
  posting = Http::Send(request, Do(this, [this, own = connection](const HttpReply& reply) {
    if (own != connection) return;
    if (reply.Ok() && reply.body == POST_TAKEN) PostNext();
    else Lose("a message hasn't arrived, " + reply.Outcome());
  }));
}

// ---- Receiving

void SocketIo::Listen() {
  listening = Http::Send(Request("GET", heldTime), Do(this, [this, own = connection](const HttpReply& reply) {
    if (own != connection) return;
    if (!reply.Ok()) return Lose(reply.Outcome());
    Take(reply.body);
    if (own == connection) Listen();
  }));
}

// An answer that begins with no digit is not from the server. It may be the page by which a hotel asks for a login.
void SocketIo::Take(const std::string& packets) {
  const bool isFromServer = !packets.empty() && std::isdigit(uint8_t(packets[0]));
  if (!isFromServer) return Lose("the answer isn't the server's");
  const int own = connection;  // a packet, or its handler, may end the connection
  for (size_t begin = 0; begin < packets.size() && own == connection;) {
    const size_t end = std::min(packets.find(BETWEEN_PACKETS, begin), packets.size());
    TakePacket(packets.substr(begin, end - begin));
    begin = end + 1;
  }
}

void SocketIo::TakePacket(const std::string& packet) {
  if (packet == PING) return Post(PONG);
  if (packet == END) return Lose("the server has ended it");
  if (packet.starts_with(GREETING)) return TakeGreeting(packet.substr(1));

  const std::string kind = packet.substr(0, 2);
  std::string content = packet.substr(std::min<size_t>(2, packet.size()));
  if (!content.starts_with(channel + ",")) return;
  content.erase(0, channel.size() + 1);

  if (kind == LEAVE || kind == REFUSED) {
    Lose(kind == REFUSED ? "the server refuses the channel: " + content : "the server has closed the channel");
  } else if (kind == JOIN && !isOpen) {
    isOpen = true;
    delay = FIRST_DELAY;
    Raise("connect", "");
  } else if (kind == EVENT) {
    TakeEvent(std::move(content));
  }
}

// {"sid":"…","pingInterval":25000,"pingTimeout":20000}: the session, and how often the server speaks at least, in milliseconds.
void SocketIo::TakeGreeting(const std::string& json) {
  auto greeting = nlohmann::json::parse(json, nullptr, false);
  if (!greeting.is_object() || !greeting["sid"].is_string()) return;
  session = greeting["sid"];
  const auto seconds = [&](const char* name, float usual) {
    const auto& milliseconds = greeting[name];
    return milliseconds.is_number() && milliseconds > 0 ? milliseconds.get<float>() / 1000 : usual;
  };
  heldTime = seconds("pingInterval", 25) + seconds("pingTimeout", 20);
}

// ["name",{record}]; a number may stand before it, by which the server asks for a receipt. This server doesn't need any.
void SocketIo::TakeEvent(std::string content) {
  content.erase(0, std::min(content.find('['), content.size()));
  const auto event = nlohmann::ordered_json::parse(content, nullptr, false);
  const bool hasName = event.is_array() && !event.empty() && event[0].is_string();
  if (hasName) Raise(event[0], event.size() > 1 ? event[1].dump() : "{}");
  else Log::Warning("the server sent an event that can't be read");
}

void SocketIo::Raise(const std::string& event, const std::string& record) {
  const std::vector<Handler>* found = handlers.Find(event);
  if (!found) return;
  const std::vector<Handler> called = *found;  // a copy, since a handler may add others
  for (const Handler& handler : called) handler(record);
}
