// rollix-server: the home server on this machine's own address; nobody else can reach it.
//
//   rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by]
//
// --developer answers the calls of the designers' tools too. Another port is for trying it; games know only the usual one.
// --stand-by waits while another rollix-server serves, and takes over when that ends.
#include <arpa/inet.h>
#include <httplib.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <condition_variable>
#include <csignal>
#include <cstdlib>
#include <deque>
#include <filesystem>
#include <fstream>
#include <thread>

#include "HomeServer.h"

static constexpr size_t LARGEST_BODY = 1 << 20, LARGEST_PICTURE = 32 << 20;  // developers send whole pictures

// As many threads as there are callers: each one who waits for news of his team holds a thread for himself.
class Threads : public httplib::TaskQueue {
  using Taken = decltype(std::declval<httplib::TaskQueue&>().enqueue({}));  // newer libraries ask whether there was room

 public:
  Taken enqueue(std::function<void()> task) override {
    std::lock_guard guard(lock);
    tasks.push_back(std::move(task));
    if (idle >= tasks.size() || count >= MOST) {
      wake.notify_one();
    } else {
      count++;
      std::thread([this] { Work(); }).detach();
    }
    return Taken(true);
  }
  void shutdown() override {
    std::unique_lock guard(lock);
    ends = true;
    wake.notify_all();
    over.wait(guard, [this] { return count == 0; });
  }

 private:
  void Work() {
    std::unique_lock guard(lock);
    while (true) {
      idle++;
      bool called = wake.wait_for(guard, std::chrono::seconds(10), [this] { return ends || !tasks.empty(); });
      idle--;
      if (!called || tasks.empty()) break;
      std::function<void()> task = std::move(tasks.front());
      tasks.pop_front();
      guard.unlock();
      task();
      guard.lock();
    }
    if (--count == 0) over.notify_all();
  }

  static constexpr size_t MOST = 1000;
  std::mutex lock;
  std::condition_variable wake, over;
  std::deque<std::function<void()>> tasks;
  size_t count = 0, idle = 0;
  bool ends = false;
};

// A page in a browser could lead its own name to this address, and read what it is not meant to: such callers name another
// host, or the page that they come from.
static bool IsFromHere(const httplib::Request& request) {
  std::string host = request.get_header_value("Host");
  host = host.substr(0, host.rfind(':'));
  return (host == "127.0.0.1" || host == "localhost") && !request.has_header("Origin");
}

// The system lists each connection from both ends.
static int64_t UserIn(const char* list, const char* prefix, const httplib::Request& request, int port) {
  char ends[120];
  in_addr address{};
  ::inet_pton(AF_INET, request.remote_addr.c_str(), &address);
  std::snprintf(ends, sizeof ends, " %s%08X:%04X %s%08X:%04X ", prefix, address.s_addr, unsigned(request.remote_port), prefix,
                htonl(INADDR_LOOPBACK), unsigned(port));
  std::ifstream connections(list);
  for (std::string line; std::getline(connections, line);) {
    size_t at = line.find(ends);
    long user = -1, inode = 0;
    // Behind them: the state, queues, timers.
    if (at == line.npos || std::sscanf(line.c_str() + at, "%*s %*s %*s %*s %*s %*s %ld %*s %ld", &user, &inode) != 2) continue;
    if (inode) return user;  // else nobody holds that end any more, and any user may stand there
  }
  return -1;
}

// The machine's user whose program calls; -1 when it can't be told.
static int64_t UserOf(const httplib::Request& request, int port) {
  int64_t user = UserIn("/proc/net/tcp", "", request, port);
  return user >= 0 ? user : UserIn("/proc/net/tcp6", "0000000000000000FFFF0000", request, port);  // ::ffff:127.0.0.1
}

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
  for (const char* part : {"", "-wal", "-shm", ".head"}) ::chmod((store + part).c_str(), 0600);
}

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

int main(int count, char** arguments) {
  HomeServer::Options options;
  if (std::string country = Country(); !country.empty()) options.country = country;
  else options.isCountryKnown = false;
  int port = HomeServer::PORT;
  bool standsBy = false;
  for (int i = 1; i < count; i++) {
    std::string option = arguments[i];
    if (option == "--developer") {
      options.developer = true;
    } else if (option == "--stand-by") {
      standsBy = true;
    } else if (option == "--store" && i + 1 < count) {
      options.store = arguments[++i];
    } else if (option == "--port" && i + 1 < count) {
      port = std::atoi(arguments[++i]);
    } else {
      std::fprintf(stderr, "rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by]\n");
      return 1;
    }
  }
  httplib::Server sockets;
  EndOnSignals(sockets);
  // The library would let two servers share the port, and only five callers knock at the same time.
  static socket_t door = -1;
  sockets.set_socket_options([](socket_t socket) {
    door = socket;
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  for (bool isFirst = true; !sockets.bind_to_port("127.0.0.1", port); isFirst = false) {
    if (isFirst) std::fprintf(stderr, "port %d is taken; perhaps by another rollix-server, which then serves\n", port);
    if (!standsBy) return 1;
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
  }
  ::listen(door, SOMAXCONN);
  bool isDeveloper = options.developer;
  std::unique_ptr<HomeServer> server;
  try {
    if (options.store == ":memory:") options.store = DefaultStore();
    KeepPrivate(options.store);
    options.shelf = options.store + ".files";
    server = std::make_unique<HomeServer>(std::move(options));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }

  auto answer = [&](const httplib::Request& request, httplib::Response& response) {
    HomeServer::Request asked{request.method, request.target, request.body, request.get_header_value("authorization"),
                              request.get_header_value("x-data-hash")};
    if (request.method != "GET") asked.user = UserOf(request, port);
    HomeServer::Reply reply = server->Handle(asked);
    if (!reply.waits) {
      response.status = reply.http;
      response.set_content(std::move(reply.body), reply.type);
      return;
    }
    // The answer follows in pieces, since only then the library tells whether somebody still waits for it.
    asked.again = reply.waits;
    response.set_chunked_content_provider(reply.type, [&server, asked](size_t, httplib::DataSink& sink) {
      HomeServer::Reply later;
      do {
        server->AwaitNews(asked);
        if (isEnding || !sink.is_writable()) return false;
        later = server->Handle(asked);
      } while (later.waits);
      if (later.http != 200) later.body = "1";  // the session has ended
      sink.write(later.body.data(), later.body.size());
      sink.done();
      return true;
    });
  };
  sockets.new_task_queue = [] { return new Threads; };
  sockets.set_payload_max_length(isDeveloper ? LARGEST_PICTURE : LARGEST_BODY);
  sockets.set_read_timeout(10);
  sockets.set_keep_alive_timeout(1);
  sockets.set_tcp_nodelay(true);
  sockets.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
    if (IsFromHere(request)) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    return httplib::Server::HandlerResponse::Handled;
  });
  sockets.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
  return sockets.listen_after_bind() ? 0 : 1;
}
