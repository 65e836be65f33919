// rollix-server: the home server on this machine's own address. From others players reach it by ssh alone.
//
//   rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by] [--people NUMBER]
//
// --developer answers the calls of the designers' tools too. Another port is for trying it; games know only the usual one.
// --stand-by waits while another rollix-server of this user serves, and takes over when that ends.
// --people says how many play as one user of this machine, such as a class. Nobody may make more than 20 players a day, or write more
// than 20 messages a minute: they may so many times as much.
//
//   rollix-server --forget-word NAME [--port NUMBER]
//
// tells the server that runs here to forget the secret word of this account, for a player who has forgotten it, too.
#include <httplib.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <charconv>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <mutex>
#include <optional>
#include <thread>

#include "Caller.h"
#include "HomeServer.h"
#include "Threads.h"

// ---- How it was started

// "de_DE.UTF-8" is Germany; "C.UTF-8" is nowhere.
static std::string Country() {
  for (const char* name : {"LC_ALL", "LANG"}) {
    std::string locale = ::getenv(name) ?: "";
    size_t mark = locale.find('_');
    if (mark == std::string::npos || locale.size() < mark + 3) continue;
    return {char(::tolower(locale[mark + 1])), char(::tolower(locale[mark + 2]))};
  }
  return "";
}

// Not the game's own folder, which players may empty.
static std::string DefaultStore() {
  std::string data = ::getenv("XDG_DATA_HOME") ?: "";
  if (data.empty()) {
    std::string home = ::getenv("HOME") ?: "";
    if (const passwd* user = home.empty() ? ::getpwuid(::getuid()) : nullptr) home = user->pw_dir;
    data = (home.empty() ? "." : home) + "/.local/share";
  }
  std::filesystem::path folder = data + "/rollix-server";
  std::filesystem::create_directories(folder);
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  return folder / "server.db";
}

// It holds the secrets of all accounts: only its owner may read it, also one that was open to others before.
static void KeepPrivate(const std::string& store) {
  ::umask(077);
  for (const char* part : {"", "-wal", "-shm", ".copy"}) ::chmod((store + part).c_str(), 0600);
}

struct Start {
  HomeServer::Options options;
  int port = HomeServer::PORT;
  bool standsBy = false;
  std::string forgetsWordOf;  // an account; then no server is started
};

static std::optional<int> ReadNumber(const std::string& option, const std::string& text, int most) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error == std::errc() && end == text.data() + text.size() && number > 0 && number <= most) return number;
  std::fprintf(stderr, "%s wants a number from 1 to %d, not \"%s\"\n", option.c_str(), most, text.c_str());
  return {};
}

static std::optional<Start> ReadArguments(int count, char** arguments) {
  Start start;
  if (std::string country = Country(); !country.empty()) start.options.country = country;
  else start.options.isCountryKnown = false;
  start.options.owner = LoginOf(::getuid());
  for (int i = 1; i < count; i++) {
    std::string option = arguments[i];
    std::optional<int> number;
    if (option == "--developer") start.options.developer = true;
    else if (option == "--stand-by") start.standsBy = true;
    else if (option == "--store" && i + 1 < count) start.options.store = arguments[++i];
    else if (option == "--forget-word" && i + 1 < count) start.forgetsWordOf = arguments[++i];
    else if (option == "--port" && i + 1 < count && (number = ReadNumber(option, arguments[++i], 65535))) start.port = *number;
    else if (option == "--people" && i + 1 < count && (number = ReadNumber(option, arguments[++i], 1000)))
      start.options.people = *number;
    else return {};
  }
  return start;
}

static std::unique_ptr<HomeServer> Open(HomeServer::Options options) {
  try {
    if (options.store == ":memory:") options.store = DefaultStore();
    KeepPrivate(options.store);
    options.shelf = options.store + ".files";
    return std::make_unique<HomeServer>(std::move(options));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return nullptr;
  }
}

static int ForgetWord(const std::string& account, int port) {
  httplib::Client server("127.0.0.1", port);
  httplib::Result reply = server.Post("/home/forgetword", json{{"account", account}}.dump(), "application/json");
  json answer = reply ? json::parse(reply->body, nullptr, false) : json();
  if (!answer.is_object()) {
    std::fprintf(stderr, "no server answers at port %d\n", port);
    return 1;
  }
  if (answer["statusCode"] != 0) {
    std::fprintf(stderr, "%s\n", answer.value("message", "it went wrong").c_str());
    return 1;
  }
  std::string name = answer["account"];
  std::printf("%s has no secret word now. Whoever signs in as %s next chooses a new one.\n", name.c_str(), name.c_str());
  return 0;
}

// ---- Its end

static std::atomic<bool> isEnding = false;

// Whoever ends it lets the calls that run come to their end, and the database close. Before it serves, there are none.
static void EndOnSignals(httplib::Server& sockets) {
  static sigset_t signals;
  sigemptyset(&signals);
  for (int signal : {SIGTERM, SIGINT}) sigaddset(&signals, signal);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);  // in all threads: they are begun later
  std::thread([&sockets] {
    int signal;
    sigwait(&signals, &signal);
    isEnding = true;
    if (!sockets.is_running()) std::_Exit(0);
    sockets.stop();
  }).detach();
}

// ---- How long the head of a call may be

static constexpr size_t LARGEST_HEAD = 16 << 10;  // letters; a game's has 300
static thread_local size_t headLetters = 0;  // what this thread's caller has sent of it so far
static thread_local bool isReadingHead = false;

static void BeginHead() { headLetters = 0, isReadingHead = true; }
static void EndHead() { isReadingHead = false; }

// The library keeps all that a caller sends before the first empty line, and has no setting that limits it: within seconds one caller could
// take the server's whole memory. But the library reads with the system's function `recv`, and the linker prefers a function of that name in
// the program itself. So this one is called instead. It counts the letters of a head, and breaks the connection off when there are too many.
extern "C" ssize_t recv(int socket, void* letters, size_t size, int flags) {
  if (isReadingHead && headLetters > LARGEST_HEAD) {
    errno = ECONNABORTED;
    return -1;
  }
  ssize_t count = ::recvfrom(socket, letters, size, flags, nullptr, nullptr);
  if (isReadingHead && count > 0) headLetters += size_t(count);
  return count;
}

// One thread serves a connection from its first call to its last one.
class Connections : public Threads {
 public:
  using Threads::Threads;
  Taken enqueue(std::function<void()> serve) override {
    return Threads::enqueue([serve = std::move(serve)] {
      BeginHead();
      serve();
    });
  }
};

// ---- Calls

// False: somebody else has the port.
static bool TakePort(httplib::Server& sockets, int port, bool standsBy) {
  // The library would let two servers share the port, and only five callers knock at the same time.
  static socket_t door = -1;
  sockets.set_socket_options([](socket_t socket) {
    door = socket;
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    int most = 64 << 10;  // letters that wait for each caller; the system would take megabytes for who doesn't read
    ::setsockopt(socket, SOL_SOCKET, SO_SNDBUF, &most, sizeof most);
  });
  for (bool isFirst = true; !sockets.bind_to_port("127.0.0.1", port); isFirst = false) {
    if (isFirst) std::fprintf(stderr, "port %d is taken; perhaps by another rollix-server, which then serves\n", port);
    // Those who play with somebody else's server have their accounts there: this one can't take over.
    int64_t user = UserOfServer(port);
    if (!standsBy || (user >= 0 && user != int64_t(::getuid()))) return false;
    sockets.stop();  // after a failed try newer versions of the library refuse all others until this is called
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
  }
  ::listen(door, SOMAXCONN);
  if (UserOfServer(port) < 0) std::fprintf(stderr, "players can't be told apart here: the kernel misses its module tcp_diag\n");
  return true;
}

// No game packs what it sends, asks for parts of a file, or sends without saying how much: a few letters of such a call could take all the
// memory that there is.
static bool IsPlain(const httplib::Request& request) {
  for (const char* name : {"Content-Encoding", "Transfer-Encoding", "Range"})
    if (request.has_header(name)) return false;
  return request.method == "GET" || request.method == "HEAD" || request.has_header("Content-Length");
}

// A page in a browser could lead its own name to this address, and read what it is not meant to: such callers name another
// host, or the page that they come from.
static bool IsFromHere(const httplib::Request& request) {
  std::string host = request.get_header_value("Host");
  host = host.substr(0, host.rfind(':'));
  return (host == "127.0.0.1" || host == "localhost") && !request.has_header("Origin");
}

// While many call at once, each user of this machine is answered one call after another: whatever he starts, others wait for few of
// his calls.
static HomeServer::Reply DecideInTurn(HomeServer& server, const HomeServer::Request& asked, const httplib::Request& request,
                                      int port) {
  constexpr int FEW = 4;
  static std::atomic<int> callers = 0;
  struct Counted {
    Counted() { callers++; }
    ~Counted() { callers--; }
  };
  static std::mutex lock;
  static std::map<std::string, std::mutex> turns;  // by user
  std::unique_lock<std::mutex> turn;
  if (callers >= FEW) {
    std::string user = asked.user ? *asked.user : LoginOfCaller(request.remote_addr, request.remote_port, port);
    std::unique_lock guard(lock);
    std::mutex& own = turns[user];
    guard.unlock();
    turn = std::unique_lock(own);
  }
  Counted caller;
  return server.Decide(asked);
}

static HomeServer::Reply Handle(HomeServer& server, const HomeServer::Request& asked, const httplib::Request& request, int port) {
  return server.Keep(
      HomeServer::Finish(asked, [&](const HomeServer::Request& each) { return DecideInTurn(server, each, request, port); }));
}

// A large answer that many ask for, such as a picture, is held once: each of them may take his time to read it.
static void SetLarge(httplib::Response& response, HomeServer::Reply& reply) {
  static std::mutex lock;
  static std::map<size_t, std::weak_ptr<const std::string>> held;
  std::unique_lock guard(lock);
  std::erase_if(held, [](const auto& each) { return each.second.expired(); });
  std::weak_ptr<const std::string>& known = held[std::hash<std::string>()(reply.body)];
  std::shared_ptr<const std::string> body = known.lock();
  if (!body || *body != reply.body) known = body = std::make_shared<const std::string>(std::move(reply.body));
  guard.unlock();
  response.set_content_provider(body->size(), reply.type, [body](size_t begin, size_t length, httplib::DataSink& sink) {
    return sink.write(body->data() + begin, length), true;
  });
}

static void Answer(HomeServer& server, int port, const httplib::Request& request, httplib::Response& response) {
  HomeServer::Request asked{request.method, request.target, request.body, request.get_header_value("authorization"),
                            request.get_header_value("x-data-hash")};
  bool isCopy = request.target.starts_with("/userData");  // it may bring another player to this device, which is counted
  if (request.method != "GET" || isCopy) asked.user = LoginOfCaller(request.remote_addr, request.remote_port, port);
  HomeServer::Reply reply = Handle(server, asked, request, port);
  if (!reply.waits) {
    constexpr size_t LARGE = 64 << 10;
    response.status = reply.http;
    if (reply.body.size() > LARGE) SetLarge(response, reply);
    else response.set_content(std::move(reply.body), reply.type);
    return;
  }
  // The answer follows in pieces, since only then the library tells whether somebody still waits for it.
  asked.again = reply.waits;
  response.set_chunked_content_provider(reply.type, [&server, asked](size_t, httplib::DataSink& sink) {
    HomeServer::Reply later;
    do {
      server.AwaitNews(asked);
      if (isEnding || !sink.is_writable()) return false;
      later = server.Handle(asked);
    } while (later.waits);
    if (later.http != 200) later.body = "1";  // the session has ended
    sink.write(later.body.data(), later.body.size());
    sink.done();
    return true;
  });
}

static bool Serve(httplib::Server& sockets, HomeServer& server, int port, bool isDeveloper) {
  // An account's copy has less, and 900 callers who send one and never end it have no more than ./serve allows. Developers send pictures.
  constexpr size_t LARGEST_BODY = 384 << 10, LARGEST_PICTURE = 32 << 20;
  sockets.new_task_queue = [port] { return new Connections([port] { EndCallsOfBusiest(port); }); };
  sockets.set_payload_max_length(isDeveloper ? LARGEST_PICTURE : LARGEST_BODY);
  sockets.set_read_timeout(10);
  sockets.set_keep_alive_timeout(1);
  sockets.set_tcp_nodelay(true);
  sockets.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    EndHead();
    if (IsFromHere(request) && IsPlain(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    // An answer that breaks off ends the connection: what such a caller still sends would be read as the next call, from nobody.
    response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink&) { return false; });
    return httplib::Server::HandlerResponse::Handled;
  });
  sockets.set_logger(
      [](const httplib::Request&, const httplib::Response&) { BeginHead(); });  // the answer is sent: the next call may come
  auto answer = [&](const httplib::Request& request, httplib::Response& response) { Answer(server, port, request, response); };
  sockets.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
  return sockets.listen_after_bind();
}

int main(int count, char** arguments) {
  std::optional<Start> start = ReadArguments(count, arguments);
  if (!start) {
    std::fprintf(stderr, "rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by] [--people NUMBER]\n"
                         "rollix-server --forget-word NAME [--port NUMBER]\n");
    return 1;
  }
  if (!start->forgetsWordOf.empty()) return ForgetWord(start->forgetsWordOf, start->port);
  httplib::Server sockets;
  EndOnSignals(sockets);
  if (!TakePort(sockets, start->port, start->standsBy)) return 1;
  std::unique_ptr<HomeServer> server = Open(start->options);
  return server && Serve(sockets, *server, start->port, start->options.developer) ? 0 : 1;
}
