// rollix-server: the home server on this machine's own address; nobody else can reach it.
//
//   rollix-server [--store FILE] [--developer]
//
// --developer answers the calls of the designers' tools too.
#include <httplib.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "HomeServer.h"

static constexpr size_t LARGEST_BODY = 1 << 20;

// "de_DE.UTF-8" is Germany.
static std::string Country() {
  for (const char* name : {"LC_ALL", "LANG"}) {
    std::string locale = ::getenv(name) ?: "";
    size_t mark = locale.find('_');
    if (mark == std::string::npos || locale.size() < mark + 3) continue;
    return {char(::tolower(locale[mark + 1])), char(::tolower(locale[mark + 2]))};
  }
  return "us";
}

// Not the game's own folder, which players may empty.
static std::string DefaultStore() {
  std::string data = ::getenv("XDG_DATA_HOME") ?: "";
  if (data.empty()) data = std::string(::getenv("HOME") ?: "/tmp") + "/.local/share";
  std::filesystem::path folder = data + "/rollix-server";
  std::filesystem::create_directories(folder);
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  return folder / "server.db";
}

int main(int count, char** arguments) {
  HomeServer::Options options{.country = Country()};
  for (int i = 1; i < count; i++) {
    std::string option = arguments[i];
    if (option == "--developer") {
      options.developer = true;
    } else if (option == "--store" && i + 1 < count) {
      options.store = arguments[++i];
    } else {
      std::fprintf(stderr, "rollix-server [--store FILE] [--developer]\n");
      return 1;
    }
  }
  httplib::Server sockets;
  // The library would let two servers share the port.
  sockets.set_socket_options([](socket_t socket) {
    int yes = 1;
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  if (!sockets.bind_to_port("127.0.0.1", HomeServer::PORT)) {
    std::fprintf(stderr, "port %d is taken; perhaps by another rollix-server, which then serves\n", HomeServer::PORT);
    return 1;
  }
  if (options.store == ":memory:") options.store = DefaultStore();
  HomeServer server(std::move(options));

  auto answer = [&](const httplib::Request& request, httplib::Response& response) {
    HomeServer::Request asked{request.method, request.target, request.body, request.get_header_value("authorization"), request.get_header_value("x-data-hash")};
    HomeServer::Reply reply = server.Handle(asked);
    for (asked.again = true; reply.waits; reply = server.Handle(asked)) std::this_thread::sleep_for(std::chrono::milliseconds(100));
    response.status = reply.http;
    response.set_content(std::move(reply.body), reply.type);
  };
  sockets.new_task_queue = [] { return new httplib::ThreadPool(16); };
  sockets.set_payload_max_length(LARGEST_BODY);
  sockets.set_read_timeout(10);
  sockets.Get(".*", answer).Post(".*", answer).Put(".*", answer).Delete(".*", answer);
  return sockets.listen_after_bind() ? 0 : 1;
}
