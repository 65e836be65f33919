// drive: runs the game by a script, without a window.
//
//   drive [--data FOLDER] [--size WxH] [--scene NAME] SCRIPT       "-" reads the script from the standard input
//
// The home server answers the game, as in a real run. With --data it keeps its own file beside that folder.
//
// One command a line; "#" starts a remark. The first command that fails ends the run: the last line says why, and the
// exit code is 1.
//
//   seed 7                       of all random sources
//   wait 2.5                     seconds of the game
//   wait menu PausePopup 10      until the menu is open, at most so many seconds; also `wait PausePopup/resumeButton 10`
//   tap PausePopup/resumeButton  a widget by path, or a point: `tap 540,960`
//   drag 540,300 540,900 0.3     from, to, seconds
//   key Escape
//   type Hello there
//   level 3                      starts this level
//   trial Red3 Cloud Blue2       a small level with these balls: see AutoPlayer.h
//   fire 4                       the gun shoots at this ball of the first chain
//   prop Bomb 4                  puts a token on this ball
//   autoplay                     the automatic player ends the running level; prints the result
//   shot end.png                 a picture
//   print GameData.Coin          a field or property
//   clock +1d                    moves the device clock; s, m, h or d
//   online off                   and `online on`
//   kill                         ends the process at once
#include <unistd.h>

#include <fstream>
#include <iostream>
#include <sstream>

#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Scenes.h"
#include "engine/net/Http.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/TestServer.h"

namespace {
double Number(const std::string& text) {
  auto number = Text::ToFloat(text);
  if (!number) throw BedError("\"" + text + "\" is no number");
  return *number;
}

Vec2 Point(const std::string& text) {
  Vec2 point;
  if (!FromText(text, point)) throw BedError("\"" + text + "\" is no point");
  return point;
}

// "+1d" or "-90m" in seconds.
double TimeSpan(const std::string& text) {
  static const Map<char, double> units = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
  const double* unit = text.empty() ? nullptr : units.Find(text.back());
  if (!unit) throw BedError("\"" + text + "\" is no time: write +90s, +5m, +2h or +1d");
  return Number(text.substr(text[0] == '+', text.size() - 1 - (text[0] == '+'))) * *unit;
}

using Words = std::vector<std::string>;

void Wait(Words words) {
  if (words.size() > 1 && words[0] == "menu") words.erase(words.begin());
  if (auto seconds = Text::ToFloat(words[0])) Bed::Run(*seconds);
  else Bed::WaitFor(words[0], words.size() > 1 ? Number(words[1]) : 10);
}

struct Command {
  const char* name;
  size_t words;  // that it needs at least
  void (*run)(const Words& words, const std::string& rest);
};
const Command COMMANDS[] = {
    {"seed", 1, [](const Words& words, const std::string&) { Random::SeedAll(uint64_t(Number(words[0]))); }},
    {"wait", 1, [](const Words& words, const std::string&) { Wait(words); }},
    {"tap", 1,
     [](const Words& words, const std::string&) {
       if (words[0].find(',') == std::string::npos) Bed::Tap(words[0]);
       else Bed::Tap(Point(words[0]));
     }},
    {"drag", 2,
     [](const Words& words, const std::string&) {
       Bed::Drag(Point(words[0]), Point(words[1]), words.size() > 2 ? Number(words[2]) : 0.3);
     }},
    {"key", 1, [](const Words& words, const std::string&) { Bed::Key(words[0]); }},
    {"type", 1, [](const Words&, const std::string& rest) { Bed::Type(rest); }},
    {"level", 1, [](const Words& words, const std::string&) { AutoPlayer::StartLevel(int(Number(words[0]))); }},
    {"trial", 1, [](const Words&, const std::string& rest) { AutoPlayer::StartTrial(rest); }},
    {"fire", 1, [](const Words& words, const std::string&) { AutoPlayer::Fire(int(Number(words[0]))); }},
    {"prop", 2, [](const Words& words, const std::string&) { AutoPlayer::AddProp(words[0], int(Number(words[1]))); }},
    {"autoplay", 0, [](const Words&, const std::string&) { std::cout << AutoPlayer::Play().ToText() << std::endl; }},
    {"shot", 1, [](const Words&, const std::string& rest) { Bed::Shot(rest); }},
    {"print", 1, [](const Words& words, const std::string&) { std::cout << Bed::Print(words[0]) << std::endl; }},
    {"clock", 1, [](const Words& words, const std::string&) { DateTime::MoveDeviceClock(TimeSpan(words[0])); }},
    {"online", 1,
     [](const Words& words, const std::string&) {
       if (words[0] != "on" && words[0] != "off") throw BedError("online takes on or off");
       Http::SetOffline(words[0] == "off");
     }},
    {"kill", 0, [](const Words&, const std::string&) { std::cout.flush(), _exit(0); }},
};

void RunLine(const std::string& line) {
  std::istringstream stream(line);
  std::string name, rest;
  if (!(stream >> name) || name[0] == '#') return;
  std::getline(stream >> std::ws, rest);
  Words words;
  std::istringstream parts(rest);
  for (std::string word; parts >> word;) words.push_back(word);
  for (const Command& command : COMMANDS) {
    if (command.name != name) continue;
    if (words.size() < command.words) throw BedError("something is missing after \"" + name + "\"");
    return command.run(words, rest);
  }
  throw BedError("there is no command \"" + name + "\"");
}
}  // namespace

int main(int count, char** arguments) {
  Bed::Options options;
  options.scene = Scenes::FIRST;
  std::string script;
  for (int i = 1; i < count; i++) {
    std::string word = arguments[i];
    bool hasValue = i + 1 < count;
    if (word == "--data" && hasValue) options.data = arguments[++i];
    else if (word == "--scene" && hasValue) options.scene = arguments[++i];
    else if (word == "--size" && hasValue) FromText(Text::Replace(arguments[++i], "x", ","), options.frame);
    else script = word;
  }
  std::ifstream file(script);
  if (script.empty() || (script != "-" && !file)) {
    std::cerr << "drive [--data FOLDER] [--size WxH] [--scene NAME] SCRIPT" << std::endl;
    return 1;
  }
  std::istream& lines = script == "-" ? std::cin : file;
  int number = 0;
  while (options.data.ends_with('/')) options.data.pop_back();
  try {
    DateTime::SetDeviceClock(DateTime::Parse(options.time).value());  // the server's first day
    TestServer server({.store = options.data.empty() ? ":memory:" : options.data + ".server"});
    options.network = server.Network();
    Bed::Start(options);
    for (std::string line; std::getline(lines, line);) {
      number++;
      RunLine(line);
    }
  } catch (const std::exception& error) {
    std::cerr << script << ":" << number << ": " << error.what() << std::endl;
    return 1;
  }
}
