#include "calls/Network.h"

#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <thread>

#include "calls/Caller.h"
#include "calls/HeadLimit.h"
#include "calls/Threads.h"

// The library gives each connection to one thread, from its first call to its last one.
class Connections : public Threads {
 public:
  using Threads::Threads;
  Taken enqueue(std::function<void()> serveConnection) override {
    return Threads::enqueue([serveConnection = std::move(serveConnection)] {
      HeadLimit::Begin();
      serveConnection();
    });
  }
};

// ---- The port

Network::Network(int port) : port(port) {}

bool Network::TakePort(ePortTaken whileTaken) {
  sockets.set_socket_options([this](socket_t socket) {
    door = socket;
    // The library's own options would let two servers share the port.
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // What waits in the system for one caller. By itself the system would keep megabytes for a caller who doesn't read.
    int unread = 64 << 10;
    ::setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &unread, sizeof unread);
  });

  for (bool isFirst = true; !sockets.bind_to_port("127.0.0.1", port); isFirst = false) {
    if (isFirst) std::fprintf(stderr, "port %d is taken; perhaps by another rollix-server, which then serves\n", port);
    if (whileTaken == ePortTaken::GiveUp) return false;
    // The players of another user's server have their accounts there: this server can't take over.
    int64_t user = UserOfServer(port);
    if (user >= 0 && user != int64_t(::getuid())) return false;
    // After a failed try, newer versions of the library refuse each later one until this is called.
    sockets.stop();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
  }

  ::listen(door, SOMAXCONN);  // the library lets only five callers wait at the same time
  if (UserOfServer(port) < 0) std::fprintf(stderr, "players can't be told apart here: the kernel misses its module tcp_diag\n");
  return true;
}

bool Network::End() {
  isEnding = true;
  if (!sockets.is_running()) return false;
  sockets.stop();
  return true;
}

// ---- Which calls are answered

// A web page could make a player's browser call this address, and read what isn't meant for it. Such a call names another
// host, or the page that it comes from. No game does.
static bool IsFromWebPage(const httplib::Request& request) {
  std::string host = request.get_header_value("Host");
  host = host.substr(0, host.rfind(':'));
  return (host != "127.0.0.1" && host != "localhost") || request.has_header("Origin");
}

// No game packs what it sends, asks for parts of a file, or sends a body without saying how long it is. In such calls a few
// bytes could make the library use up all memory.
static bool IsTricky(const httplib::Request& request) {
  for (const char* name : {"Content-Encoding", "Transfer-Encoding", "Range"})
    if (request.has_header(name)) return true;
  bool mayHaveBody = request.method != "GET" && request.method != "HEAD";
  return mayHaveBody && !request.has_header("Content-Length");
}

void Network::RefuseStrangers() {
  // The library calls this as soon as it has read a call's head.
  sockets.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    HeadLimit::End();
    if (!IsFromWebPage(request) && !IsTricky(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    // This answer breaks off, which ends the connection. Otherwise the rest of the refused call would be read as the next
    // call, which then seems to come from a game.
    response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink&) { return false; });
    return httplib::Server::HandlerResponse::Handled;
  });
  // And this once it has sent an answer: the next thing that it reads is another head.
  sockets.set_logger([](const httplib::Request&, const httplib::Response&) { HeadLimit::Begin(); });
}

void Network::SetLimits(eCallers callers) {
  // The copy of an account may be as large as this. And if 900 callers each send a body and never end it, all of them together
  // take less memory than `serve` allows.
  constexpr size_t LARGEST_BODY = 384 << 10, LARGEST_PICTURE = 32 << 20;
  sockets.set_payload_max_length(callers == eCallers::Developers ? LARGEST_PICTURE : LARGEST_BODY);
  // A game takes this HTTP error for a server that is broken, and sends the same again and again. So it gets a refusal that it
  // reads.
  sockets.set_error_handler([](const httplib::Request&, httplib::Response& response) {
    constexpr int TOO_LARGE = 413;
    if (response.status != TOO_LARGE) return;
    response.status = 200;
    response.set_content(json{{"statusCode", home::Invalid}, {"message", "too large"}}.dump(), "application/json");
  });
  sockets.new_task_queue = [port = port] { return new Connections([port] { EndCallsOfBusiest(port); }); };
  sockets.set_read_timeout(10);  // seconds
  sockets.set_keep_alive_timeout(1);  // seconds
  sockets.set_tcp_nodelay(true);
}

bool Network::Serve(HomeServer& server, eCallers callers) {
  SetLimits(callers);
  RefuseStrangers();
  auto answer = [&](const httplib::Request& request, httplib::Response& response) { Answer(server, request, response); };
  sockets.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
  return sockets.listen_after_bind();
}

// ---- Answers

void Network::Answer(HomeServer& server, const httplib::Request& request, httplib::Response& response) {
  Visit visit{.server = server,
              .request = {request.method, request.target, request.body, request.get_header_value("authorization"),
                          request.get_header_value("x-data-hash")},
              .findUser = [address = request.remote_addr, callersPort = request.remote_port, port = port] {
    return LoginOfCaller(address, callersPort, port);
  }};
  // The server looks up which user of the computer has sent the request only where that matters: where something changes, where
  // a chat begins, and for the copy of an account, which may belong to another user.
  const bool isCopy = request.target.starts_with("/userData");
  const bool isNewChat = request.target.starts_with("/socket.io/") && !request.has_param("sid");
  if (request.method != "GET" || isCopy || isNewChat) visit.request.user = visit.findUser();

  HomeServer::Reply reply = Ask(visit);
  if (reply.waits) {
    visit.request.again = reply.waits;
    SendLater(visit, reply.type, response);
  } else {
    Send(std::move(reply), response);
  }
}

HomeServer::Reply Network::Ask(const Visit& visit) {
  return visit.server.Handle(visit.request, [&](const HomeServer::Request& request) {
    const Turns::Turn turn = turns.Await([&] { return request.user ? *request.user : visit.findUser(); });
    return visit.server.Decide(request);
  });
}

void Network::Send(HomeServer::Reply reply, httplib::Response& response) {
  constexpr size_t LARGE = 64 << 10;  // bytes
  response.status = reply.http;
  if (reply.body.size() <= LARGE) {
    response.set_content(std::move(reply.body), reply.type);
    return;
  }
  const std::shared_ptr<const std::string> body = largeAnswers.Share(std::move(reply.body));
  response.set_content_provider(body->size(), reply.type, [body](size_t begin, size_t length, httplib::DataSink& sink) {
    sink.write(body->data() + begin, length);
    return true;
  });
}

// A caller who waits for news of a team gets them in a second piece of the answer: only while an answer is being sent, the
// library can tell whether the caller is still there.
void Network::SendLater(const Visit& visit, const std::string& type, httplib::Response& response) {
  response.set_chunked_content_provider(type, [this, visit](size_t, httplib::DataSink& sink) {
    HomeServer::Reply reply;
    do {
      visit.server.AwaitNews(visit.request);
      if (isEnding || !sink.is_writable()) return false;
      reply = Ask(visit);
    } while (reply.waits);
    constexpr std::string_view SESSION_ENDED = "1";  // a packet of the chat: see ChatSessions.h
    const std::string_view packet = reply.http == 200 ? std::string_view(reply.body) : SESSION_ENDED;
    sink.write(packet.data(), packet.size());
    sink.done();
    return true;
  });
}
