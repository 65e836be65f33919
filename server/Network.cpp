#include "Network.h"

#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <optional>
#include <thread>

#include "Caller.h"
#include "Threads.h"

// ---- How long the head of a call may be

static constexpr size_t LARGEST_HEAD = 16 << 10;  // bytes; a game's call has some 300
static thread_local size_t headSize = 0;          // what the caller of this thread has sent of its head so far
static thread_local bool isReadingHead = false;

static void BeginHead() {
  headSize = 0;
  isReadingHead = true;
}
static void EndHead() { isReadingHead = false; }

// The HTTP library keeps everything that a caller sends before the first empty line, and has no setting that limits it:
// within seconds, one caller could take all memory. But the library reads with the system's function `recv`, and the linker
// prefers a function of that name in the program itself. So the library calls this one, which breaks the connection off when
// a head is too long.
extern "C" ssize_t recv(int socket, void* bytes, size_t size, int flags) {
  if (isReadingHead && headSize > LARGEST_HEAD) {
    errno = ECONNABORTED;
    return -1;
  }
  ssize_t count = ::recvfrom(socket, bytes, size, flags, nullptr, nullptr);
  if (isReadingHead && count > 0) headSize += size_t(count);
  return count;
}

// The library gives each connection to one thread, from its first call to its last one.
class Connections : public Threads {
 public:
  using Threads::Threads;
  Taken enqueue(std::function<void()> serveConnection) override {
    return Threads::enqueue([serveConnection = std::move(serveConnection)] {
      BeginHead();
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
    EndHead();
    if (!IsFromWebPage(request) && !IsTricky(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    // This answer breaks off, which ends the connection. Otherwise the rest of the refused call would be read as the next
    // call, which then seems to come from a game.
    response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink&) { return false; });
    return httplib::Server::HandlerResponse::Handled;
  });
  // And this once it has sent an answer: the next thing that it reads is another head.
  sockets.set_logger([](const httplib::Request&, const httplib::Response&) { BeginHead(); });
}

void Network::SetLimits(eCallers callers) {
  // The copy of an account is smaller than this. And if 900 callers each send a body and never end it, all of them together
  // take less memory than `serve` allows.
  constexpr size_t LARGEST_BODY = 384 << 10, LARGEST_PICTURE = 32 << 20;
  sockets.set_payload_max_length(callers == eCallers::Developers ? LARGEST_PICTURE : LARGEST_BODY);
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
  HomeServer::Request asked{request.method, request.target, request.body, request.get_header_value("authorization"),
                            request.get_header_value("x-data-hash")};
  // To find out who calls takes a moment, so it is done only where it matters: where something changes, and for the copy of
  // an account, which may belong to another user.
  bool isCopy = request.target.starts_with("/userData");
  if (request.method != "GET" || isCopy) asked.user = LoginOfCaller(request.remote_addr, request.remote_port, port);

  constexpr size_t LARGE = 64 << 10;  // bytes
  auto decide = [&](const HomeServer::Request& each) { return DecideInTurn(server, each, request); };
  HomeServer::Reply reply = server.Handle(asked, decide);
  if (reply.waits) return AnswerLater(server, asked, reply, response);
  response.status = reply.http;
  if (reply.body.size() > LARGE) SendShared(response, reply);
  else response.set_content(std::move(reply.body), reply.type);
}

// While many call at once, the server answers each user of this computer one call after another. So whatever one user
// starts, the others never wait for more than a few of that user's calls.
HomeServer::Reply Network::DecideInTurn(HomeServer& server, const HomeServer::Request& asked, const httplib::Request& request) {
  constexpr int FEW = 4;
  std::unique_lock<std::mutex> turn;
  if (callers >= FEW) {
    std::string user = asked.user ? *asked.user : LoginOfCaller(request.remote_addr, request.remote_port, port);
    std::unique_lock guard(turnsLock);
    std::mutex& turnOfUser = turns[user];
    guard.unlock();
    turn = std::unique_lock(turnOfUser);
  }

  struct Counted {
    explicit Counted(std::atomic<int>& count) : count(count) { count++; }
    ~Counted() { count--; }
    std::atomic<int>& count;
  };
  Counted caller(callers);
  return server.Decide(asked);
}

// A caller who waits for news of a team gets them in a second piece of the answer: only while an answer is being sent, the
// library can tell whether the caller is still there.
void Network::AnswerLater(HomeServer& server, const HomeServer::Request& asked, const HomeServer::Reply& reply,
                          httplib::Response& response) {
  HomeServer::Request again = asked;
  again.again = reply.waits;
  response.set_chunked_content_provider(reply.type, [this, &server, again](size_t, httplib::DataSink& sink) {
    HomeServer::Reply later;
    do {
      server.AwaitNews(again);
      if (isEnding || !sink.is_writable()) return false;
      later = server.Handle(again);
    } while (later.waits);
    constexpr const char* SESSION_ENDED = "1";  // a packet of the chat: see Chat.h
    if (later.http != 200) later.body = SESSION_ENDED;
    sink.write(later.body.data(), later.body.size());
    sink.done();
    return true;
  });
}

// Many callers may ask for the same large answer, such as a picture, and each may take a long time to read it. So all of
// them read from one copy in memory.
void Network::SendShared(httplib::Response& response, HomeServer::Reply& reply) {
  std::unique_lock guard(sharedLock);
  std::erase_if(shared, [](const auto& each) { return each.second.expired(); });
  std::weak_ptr<const std::string>& known = shared[std::hash<std::string>()(reply.body)];
  std::shared_ptr<const std::string> body = known.lock();
  bool isNew = !body || *body != reply.body;
  if (isNew) {
    body = std::make_shared<const std::string>(std::move(reply.body));
    known = body;
  }
  guard.unlock();
  response.set_content_provider(body->size(), reply.type, [body](size_t begin, size_t length, httplib::DataSink& sink) {
    sink.write(body->data() + begin, length);
    return true;
  });
}
