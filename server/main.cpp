// rollix-server: the home server as a program. It answers games on this computer; games on other computers reach it through
// ssh.
//
//   rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by] [--people NUMBER]
//
// --store      the database. Without it: ~/.local/share/rollix-server/server.db
// --developer  answers the designers' tools, too
// --port       another port, to try something out. Games know only the usual one
// --stand-by   waits while another server of the same user runs, and takes over when that one ends
// --people     how many people share one user name of this computer, such as a class. One person may make 20 players a day, and
//              write 20 messages a minute; with this, each user may do so many times as much
//
// The administrator can also give an order to the server that runs here:
//
//   rollix-server --new-word NAME          gives this player's account a new secret word, and signs out all its devices
//   rollix-server --delete-player NAME     everything that the server knows of this player
//   rollix-server --delete-message TEXT    from the chat, wherever somebody has written exactly this
//
// NAME is that of the account, or the one that others see. If it fits several players, the answer lists them, and the administrator
// types both names: rollix-server --new-word Ada Ada2
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>
#include <thread>

#include "HomeServer.h"
#include "calls/Caller.h"
#include "calls/Network.h"

static constexpr const char* USAGE =
    "rollix-server [--store FILE] [--developer] [--port NUMBER] [--stand-by] [--people NUMBER]\n"
    "rollix-server --new-word NAME [NAME] | --delete-player NAME [NAME] | --delete-message TEXT  [--port NUMBER]\n";

// What the administrator can tell a running server: the option, the call that it makes, and what this call's value is
// called.
struct Order {
  const char *option, *path, *member;
  bool isAboutPlayer = true;  // then a second name may follow
};
static constexpr Order ORDERS[] = {{"--new-word", "/home/newword", "account"},
                                   {"--delete-player", "/home/deleteplayer", "player"},
                                   {"--delete-message", "/home/deletemessage", "text", false}};

// ---- What was typed

struct Start {
  HomeServer::Options options;
  int port = HomeServer::PORT;
  Network::ePortTaken whilePortTaken = Network::ePortTaken::GiveUp;
  const Order* order = nullptr;  // if there is one, no server is started
  std::string orderValue;
  std::optional<std::string> seenAs;  // the player's second name, if the administrator has typed both
};

// The country that this computer is set to, in small letters: "de" for "de_DE.UTF-8". Empty for settings without a country,
// such as "C.UTF-8".
static std::string CountryOfComputer() {
  for (const char* name : {"LC_ALL", "LANG"}) {
    std::string locale = ::getenv(name) ?: "";
    size_t mark = locale.find('_');
    if (mark == std::string::npos || locale.size() < mark + 3) continue;
    return {char(::tolower(locale[mark + 1])), char(::tolower(locale[mark + 2]))};
  }
  return "";
}

static std::optional<int> ReadNumber(const std::string& option, const std::string& text, int most) {
  int number = 0;
  const char* end = text.data() + text.size();
  auto [read, error] = std::from_chars(text.data(), end, number);
  if (error == std::errc() && read == end && number > 0 && number <= most) return number;
  std::fprintf(stderr, "%s wants a number from 1 to %d, not \"%s\"\n", option.c_str(), most, text.c_str());
  return {};
}

// None when something can't be understood.
static std::optional<Start> ReadArguments(int count, char** arguments) {
  constexpr int LAST_PORT = 65535, MOST_PEOPLE = 1000;
  Start start;
  for (int i = 1; i < count; i++) {
    const std::string option = arguments[i];
    if (option == "--developer") {
      start.options.developer = true;
      continue;
    }
    if (option == "--stand-by") {
      start.whilePortTaken = Network::ePortTaken::Wait;
      continue;
    }

    // All others are followed by a value.
    if (++i == count) return {};
    const std::string value = arguments[i];
    auto order = std::ranges::find(ORDERS, option, &Order::option);
    if (order != std::end(ORDERS)) {
      start.order = order;
      start.orderValue = value;
      const bool isNameNext = i + 1 < count && !std::string_view(arguments[i + 1]).starts_with("--");
      if (order->isAboutPlayer && isNameNext) start.seenAs = arguments[++i];
    } else if (option == "--store") {
      start.options.store = value;
    } else if (option == "--port") {
      std::optional<int> port = ReadNumber(option, value, LAST_PORT);
      if (!port) return {};
      start.port = *port;
    } else if (option == "--people") {
      std::optional<int> people = ReadNumber(option, value, MOST_PEOPLE);
      if (!people) return {};
      start.options.people = *people;
    } else {
      return {};
    }
  }
  return start;
}

// ---- The database

// It doesn't lie in the game's own folder, since players may empty that one to begin anew.
static std::string DefaultStore() {
  std::string data = ::getenv("XDG_DATA_HOME") ?: "";
  if (data.empty()) {
    std::string home = ::getenv("HOME") ?: "";
    const passwd* user = home.empty() ? ::getpwuid(::getuid()) : nullptr;
    if (user) home = user->pw_dir;
    data = (home.empty() ? "." : home) + "/.local/share";
  }
  std::filesystem::path folder = data + "/rollix-server";
  std::filesystem::create_directories(folder);
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  return folder / "server.db";
}

// The database holds the secrets of all accounts. Only the user who runs the server may read it, even if others could
// before.
static void KeepPrivate(const std::string& store) {
  ::umask(077);
  for (const char* part : {"", "-wal", "-shm", ".copy"}) ::chmod((store + part).c_str(), 0600);
}

// None when the database can't be used.
static std::unique_ptr<HomeServer> OpenServer(HomeServer::Options options) {
  try {
    if (options.store == ":memory:") options.store = DefaultStore();
    KeepPrivate(options.store);
    options.shelf = options.store + ".files";
    options.owner = LoginOf(::getuid());
    std::string country = CountryOfComputer();
    options.isCountryKnown = !country.empty();
    if (options.isCountryKnown) options.country = country;
    return std::make_unique<HomeServer>(std::move(options));
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return nullptr;
  }
}

// ---- Orders

// Gives the order to the server that runs here, and prints what it answers.
static bool GiveOrder(const Start& start) {
  constexpr std::chrono::minutes LONGEST_ANSWER(2);  // A new word must not get lost because a small computer is busy.
  httplib::Client server("127.0.0.1", start.port);
  server.set_read_timeout(LONGEST_ANSWER);
  json body = {{start.order->member, start.orderValue}};
  if (start.seenAs) body["seenAs"] = *start.seenAs;
  httplib::Result reply = server.Post(start.order->path, body.dump(-1, ' ', false, json::error_handler_t::replace),
                                      "application/json");
  json answer = reply ? json::parse(reply->body, nullptr, false) : json();
  if (!answer.is_object()) {
    std::fprintf(stderr, "no server answers at port %d\n", start.port);
    return false;
  }
  bool isDone = answer["statusCode"] == 0;
  std::string told = answer.value(isDone ? "done" : "message", "it went wrong");
  // Players choose their names, which must do nothing in the administrator's terminal.
  std::erase_if(told, [](char letter) { return std::iscntrl(uint8_t(letter)) && letter != '\n'; });
  std::fprintf(isDone ? stdout : stderr, "%s\n", told.c_str());
  return isDone;
}

// ---- The end

// When somebody ends this program, the running calls come to their end first, and the database is closed. Somebody who
// doesn't want to wait for that ends it once more. Call this function before any other thread begins: threads inherit that
// these signals don't end them.
static void EndOnSignals(Network& network) {
  static sigset_t signals;
  sigemptyset(&signals);
  sigaddset(&signals, SIGTERM);
  sigaddset(&signals, SIGINT);
  pthread_sigmask(SIG_BLOCK, &signals, nullptr);
  std::thread([&network] {
    int signal;
    sigwait(&signals, &signal);
    bool isServing = network.End();
    if (isServing) sigwait(&signals, &signal);
    std::_Exit(0);
  }).detach();
}

int main(int count, char** arguments) {
  std::optional<Start> start = ReadArguments(count, arguments);
  if (!start) {
    std::fputs(USAGE, stderr);
    return 1;
  }

  if (start->order) return GiveOrder(*start) ? 0 : 1;

  Network network(start->port);
  EndOnSignals(network);
  // The port comes first: while another server has it, that one may be using the database.
  if (!network.TakePort(start->whilePortTaken)) return 1;
  std::unique_ptr<HomeServer> server = OpenServer(start->options);
  if (!server) return 1;

  auto callers = start->options.developer ? Network::eCallers::Developers : Network::eCallers::Players;
  return network.Serve(*server, callers) ? 0 : 1;
}
