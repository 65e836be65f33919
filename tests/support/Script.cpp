// Script.cpp: the commands of scripts, and the starts of the game that a script needs.
#include "support/Script.h"

#include <sys/mman.h>
#include <unistd.h>

#include <fstream>
#include <iostream>
#include <limits>
#include <set>
#include <sstream>

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/layouts/Layouts.h"
#include "engine/layouts/Scenes.h"
#include "engine/scene/Scene.h"
#include "engine/screen/Device.h"
#include "engine/ui/SafeArea.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "online/api/OnlineManager.h"
#include "online/api/TeamManager.h"
#include "player/GameData.h"
#include "sales/GameIAP.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/BadLine.h"
#include "support/DrawTwice.h"
#include "support/Ears.h"
#include "support/FileCopies.h"
#include "support/Greetings.h"
#include "support/Mate.h"
#include "support/Monkey.h"
#include "support/OtherGame.h"
#include "support/ScriptLine.h"
#include "support/TestServer.h"
#include "support/TextFaults.h"
#include "support/Touching.h"
#include "support/Tuned.h"
#include "support/Veteran.h"

namespace {
using namespace ScriptLine;
constexpr float SLOW = 1.2f;     // Seconds that a beginner looks before each shot.
constexpr double ARRIVAL = 0.7;  // Seconds after which a menu has finished opening.

// What one start of the game passes on to the next, which runs in another process.
struct Progress {
  // Index of the next line to play. PlayOnce raises it before a line runs, so while a line runs it
  // is that line's number, counted from 1.
  size_t line = 0;
  // The device's time in UTC at which the next start begins. PlayOnce writes it anew when a start
  // ends.
  std::string time = Bed::Options().time;
  bool online = true;
  // Which steps LeaveOutGreetings takes out: one set of ranges for Usual, another for None,
  // nothing for All. It travels between processes as a number.
  enum class eGreetings { Usual, None, All } greetings = eGreetings::Usual;
  int shots = 0;
  double played = 0;  // Seconds of play in earlier starts.
  // What the script has kept by name, and beside it the settings that must outlast a start, such
  // as "zone", "login", "mate" or "monkey left". A new setting of this kind needs no field of its
  // own.
  Map<std::string, std::string> kept;

  // Writes six fixed lines, then a name and its value by turns. A name or value must not hold a
  // line break, or all pairs after it would shift.
  std::string ToText() const {
    std::string text = Text::Format("{0}\n{1}\n{2}\n{3}\n{4}\n{5}", line, time, int(online), int(greetings), shots, played);
    for (const auto& [name, value] : kept) text += "\n" + name + "\n" + value;
    return text;
  }
  // Takes only text that ToText has written, since the six fixed lines are read without a check.
  // Their order must match the one in ToText.
  static Progress Of(const std::string& text) {
    Words lines = Text::Split(text, '\n');
    Progress progress{
        size_t(*Text::ToInt(lines[0])), lines[1], lines[2] == "1", eGreetings(*Text::ToInt(lines[3])), int(*Text::ToInt(lines[4])),
        *Text::ToFloat(lines[5]),       {}};
    // The pairs begin after the six fixed lines. A name with no line after it is dropped.
    for (size_t i = 6; i + 1 < lines.size(); i += 2) progress.kept.Set(lines[i], lines[i + 1]);
    return progress;
  }
};
// The state of the present start. The process that plays changes its own copy, and the process
// that started it learns of this only through the text that PlayOnce returns.
Progress now;
// By how many seconds the device's clock is ahead of the server's.
int64_t WrongBy() { return *Text::ToInt(now.kept.Get("wrong", "0")); }
// The whole script from the beginning, or, for the second player and for lines typed by hand, what
// HasLine has added so far.
std::vector<std::string> lines;
Script::Options options;
// This isn't part of Progress, so an `allow` holds until the present start ends and must be given
// again after a restart.
Words allowed;  // The game may log errors that contain one of these texts.
// Tells PlayOnce whether to leave its loop, and how. It is changed in the process that plays, so
// the next start finds GoOn again without a reset.
enum class eNext { GoOn, Kill, Restart } next = eNext::GoOn;
std::optional<OtherGame> other;   // Exists only in the first player's process.
OtherGame::Seat* seat = nullptr;  // Exists only in the second player's process.

// ---- Arguments

// Reads a time zone. Returns its hours east of Greenwich. For a zone with a name it returns NAN, and sets the system to that
// zone.
float MoveTo(const std::string& zone) {
  std::optional<double> hours = Text::ToFloat(zone);
  // The variable belongs to this process, which is why PlayOnce calls MoveTo with the kept zone at
  // every start.
  if (!hours) ::setenv("TZ", zone.c_str(), 1);
  return float(hours.value_or(NAN));
}

// The value of a word in a script: a value that the script has kept under this name, a number that designers tune (Tuned.h), or
// else the word itself. Values can be added and subtracted: "coins+100", "coins-price".
std::string Value(const std::string& text) {
  // The search begins at the second letter, so that the sign of "-5" belongs to the number and
  // isn't taken for a subtraction.
  size_t sign = text.find_first_of("+-", 1);
  std::string name = text.substr(0, sign);
  // A kept value hides a tuned number of the same name.
  const std::string* kept = now.kept.Find(name);
  std::optional<std::string> value = kept ? *kept : Tuned::Find(name);
  // With an unknown name the whole text comes back, with its signs: "2024-05-01" stays as it is if
  // nothing is called "2024".
  if (!value) return text;
  if (sign == std::string::npos) return *value;
  // The part after the sign may be a name too, so it goes through Value again. With 250 kept as
  // "coins", "coins+100" splits into "coins" and "100" and gives 350.
  double more = Number(Value(text.substr(sign + 1)));
  return Text::Number(Number(*value) + (text[sign] == '+' ? more : -more));
}

// ---- Looking

double Played() { return now.played + Clock::RealTime(); }

// What a command such as `expect` looks at: "time", "riches", or a field of the game, such as "GameData.Coin".
std::string Read(const std::string& what) {
  // Counts the seconds of earlier starts too, so that a time kept before a restart can be compared
  // with one read after it.
  if (what == "time") return Text::Number(Played());
  return what == "riches" ? Monkey::Riches() : Bed::Print(what);
}

// Removes the marks between thousands: "1.600" on a German screen becomes "1600".
std::string WithoutMarks(const std::string& text) {
  std::string digits = Text::Replace(text, ".", "");
  auto number = Text::ToInt(digits);
  // The marks go only if formatting the number in the present language gives the same text again.
  // "2.5" becomes 25, which is not written "2.5", so it stays "2.5".
  return number && Text::Format("{0:N0}", *number) == text ? digits : text;
}

std::vector<std::string> latestLog;  // the last lines that the game has logged, such as why the server has refused something

// Gives what the game has logged since the last call.
std::vector<LogLine> TakeLog() {
  constexpr size_t MOST = 12;
  std::vector<LogLine> lines = Log::Lines();
  // Clearing the log here means that a line is handed out once. Whoever else needs it later finds
  // it in latestLog.
  Log::Clear();
  for (const LogLine& line : lines) latestLog.push_back(line.text);
  // Drops the oldest lines: of 15, the first 3 go and 12 stay.
  if (latestLog.size() > MOST) latestLog.erase(latestLog.begin(), latestLog.end() - MOST);
  return lines;
}

// RunLine calls this after a command, so an error fails the line during which it was logged. The
// log is taken as a whole, so an error that has been reported doesn't fail the next line again.
void CheckErrors() {
  for (const LogLine& line : TakeLog()) {
    // An allowed text may be any part of the logged line, so a short one lets many errors pass.
    bool known = std::ranges::any_of(allowed, [&](const std::string& part) { return Text::Contains(line.text, part); });
    if (line.level == eLog::Error && !known) throw BedError("the game logged an error: " + line.text);
  }
}

// Takes its words by value, because it strips leading words until the name comes first and an
// optional limit in seconds second: "no Shop 5" becomes "Shop 5".
void Wait(Words words) {
  // "wait menu Shop" means the same as "wait Shop". A lone "menu" is kept as the name to look for.
  if (words.size() > 1 && words[0] == "menu") words.erase(words.begin());
  if (auto seconds = Text::ToFloat(words[0])) return Bed::Run(*seconds);
  if (words[0] == "play") return AutoPlayer::WaitForPlay();
  if (words[0] == "end") {
    Bed::Until(&Engine::Quitting, 10, "the game's end");
    // The game has quit by itself, so the rest of the script needs a new start, just as after
    // `restart`.
    next = eNext::Restart;
    return;
  }
  bool isGoing = words[0] == "no" && words.size() > 1;
  if (isGoing) words.erase(words.begin());
  double most = words.size() > 1 ? Number(words[1]) : 10;
  // Here it is enough that nothing of this name is found, while the wait for something to appear
  // also asks that it can be touched.
  if (isGoing) return Bed::Until([&] { return !Bed::Find(words[0]); }, most, "end of " + words[0]);
  auto there = [&] {
    Bed::Look look;
    Object* object = Bed::Find(words[0]);
    Touching::LookFor(object);
    return object && Touching::CanTouch(object);
  };
  Bed::Until(there, most, words[0]);
}

// Has three forms: "no Shop" for something absent, "Shop" for something present, and a comparison
// such as "GameData.Coin > coins". The relation may be left out and is "=" then.
void Expect(const Words& words) {
  if (words[0] == "no") {
    if (words.size() > 1 && Bed::Find(words[1])) throw BedError(words[1] + " is there");
    return;
  }
  if (words.size() == 1) {
    if (!Bed::Find(words[0])) throw BedError("there is no " + words[0]);
    return;
  }
  // The left side is read from the game, the right side goes through Value, so it can be a kept
  // name or a sum.
  std::string is = Read(words[0]), relation = words.size() > 2 ? words[1] : "=", wanted = Value(words.back());
  if (words[0].ends_with(".text")) wanted = Bed::Spoken(wanted);
  // Two numbers are compared as numbers, otherwise both sides as text. As text, "10" would come
  // before "9".
  auto a = Text::ToFloat(is, true), b = Text::ToFloat(wanted, true);
  // Comparing floating-point numbers gives a partial ordering and comparing strings a strong one,
  // so the second is converted to give both branches one type.
  auto order = a && b ? *a <=> *b : std::partial_ordering(is <=> wanted);
  // A relation that isn't one of these four never holds, so a mistyped one fails the line.
  bool good = relation == "="    ? order == 0
              : relation == "!=" ? order != 0
              : relation == "<"  ? order < 0
                                 : relation == ">" && order > 0;
  if (!good) throw BedError(words[0] + " is \"" + is + "\", not " + (relation == "=" ? "" : relation + " ") + "\"" + wanted + "\"");
}

// ---- Doing

void Show(const Words& words) {
  std::string menu = words[0];
  // The later folder wins: if both layouts exist, the one in "Popup/" is shown. If neither exists,
  // the name is passed on as it was written.
  for (const char* folder : {"", "Popup/"})
    if (Layouts::Exists("UI/" + (folder + words[0]))) menu = folder + words[0];
  std::vector<MenuParam> parameters;
  for (size_t i = 1; i < words.size(); i++) parameters.push_back(MenuParam::Written(Value(words[i])));
  BaseMenu::Show(menu, parameters.empty() ? MenuParams() : MenuParams(parameters));
}

// The folder with a copy of the server's content. Scripts change this copy, and never the original.
std::string ContentFolder() { return options.data + ".content"; }

// Removes the popups that greet the player at home, so that scripts needn't answer them. Rewards, chests and flying gifts stay,
// and so do greetings that the script asks for.
void LeaveOutGreetings() {
  using enum eHomeStep;
  using enum Progress::eGreetings;
  // LeaveOutGreetings is added to Home::OnStartPass in PlayOnce, so a change made by the
  // `greetings` command counts from the next pass on.
  if (now.greetings == All) return;
  using Steps = std::vector<std::pair<eHomeStep, eHomeStep>>;
  // Both ends of a range belong to it, and the loop walks through the numbers of eHomeStep. Moving
  // or adding a step in that enum therefore changes what is left out. A step left out is replaced
  // by one that has nothing but its kind.
  for (auto [first, last] : now.greetings == None
                                ? Steps{{AllowTracking, UpdateVersion}, {WelcomeBack, LuckySpin}, {TutorialDecoration, FollowUs}}
                                : Steps{{DailyBonus, LuckySpin}, {EventWinStreak, Offer7Days}, {MissionPassStart, WeeklyContest}})
    for (int step = int(first); step <= int(last); step++)
      if (!Text::Contains(now.kept["greet"], ";" + NameOf(eHomeStep(step)) + ";"))
        Home::SetStep(eHomeStep(step), {.kind = HomeStep::Of(eHomeStep(step)).kind});
}

// Keeps offers from opening before and after levels, unless the script asks for one.
void LeaveOutOffers() {
  using enum eHomeStep;
  if (now.greetings == Progress::eGreetings::All) return;
  // A single offer that the script asks for leaves the turn open for all of them. The semicolons
  // around the name keep it from matching a part of a longer name.
  for (int step = int(SubscriptionOffer); step <= int(Offer7Days); step++)
    if (Text::Contains(now.kept["greet"], ";" + NameOf(eHomeStep(step)) + ";")) return;
  // RunLine comes here before each command, so the turn is taken again even if
  // OfferTurn::BeginLevel has run in between.
  OfferTurn::Take();
}

void TellTextFaults(const std::string& where) {
  // Tells a fault once, with the first picture that shows it. The set lives in this process, so a
  // fault can be told again after a restart.
  static std::set<std::string> known;
  for (const auto& scene : Scene::All())
    for (const Object* root : scene->Roots())
      if (root->ActiveSelf())
        for (const std::string& fault : TextFaults(root))
          if (known.insert(fault).second) std::cout << where << ": " << fault << std::endl;
}

void Shot(const std::string& name) {
  // Counting comes before the early return, so the numbers are the same whether pictures are drawn
  // or not.
  now.shots = seat ? ++seat->shots : now.shots + 1;  // The pictures of both players are counted together.
  if (options.language != "en") TellTextFaults(name);
  if (!options.draws) return;
  // With 7 pictures taken and numbering on, "Shop" becomes "07 Shop.png".
  std::string number = options.numbered ? Text::Format("{0:D2} ", now.shots) : "";
  std::string folder = options.pictures.empty() ? "" : options.pictures + "/";
  Bed::Shot(folder + number + name + (name.ends_with(".png") ? "" : ".png"));
}

// Takes a picture every so many seconds, until this start of the game ends.
void Film(double seconds) {
  // Ends an earlier film first, so "film 0" simply stops filming.
  Bed::afterFrame = {};
  if (seconds <= 0 || !options.draws) return;
  // The start value lies far in the past, so that the first frame already gives a picture. The
  // lambda is mutable because it remembers the time of its latest one.
  Bed::afterFrame = [seconds, last = -1e9]() mutable {
    if (Played() - last < seconds) return;
    last = Played();
    // The name holds whole seconds and hundredths: 12.25 seconds of play give "0012.25 s".
    Shot(Text::Format("{0:D4}.{1:D2} s", int(last), int(last * 100) % 100));
  };
}

// Focus goes before the pause and comes back after it. The clock jumps while the game is paused,
// and two frames pass before it wakes.
void LeaveFor(double seconds) {
  Engine::SetFocused(false);
  Engine::SetPaused(true);
  Clock::Skip(seconds);  // This also moves the device's clock.
  Bed::Frames(2);
  Engine::SetPaused(false);
  Engine::SetFocused(true);
}

// Declared ahead because the monkey plays its lines through RunLine, whose table of commands
// contains the monkey.
void RunLine(const std::string& line);

// Lets the monkey play so many steps. If it restarts or kills the game, it takes the remaining steps after the next start.
void LetMonkeyPlay(int steps, int seed) {
  const std::string *left = now.kept.Find("monkey left"), *memory = now.kept.Find("monkey memory");
  // After a restart the same line of the script runs again, and the steps that were left replace
  // the number written there.
  if (left) steps = *Text::ToInt(*left);
  // The same seed and number of steps give the same play again. With seed 2 and 300 steps the mood
  // is 2000300. After a restart fewer steps are left, so the monkey doesn't repeat its first
  // moves.
  uint64_t mood = uint64_t(seed) * 1'000'000 + uint64_t(steps);
  Random dice(mood);
  // The game's own random numbers are seeded as well, since the monkey's dice alone wouldn't make
  // a run repeatable.
  Random::SeedAll(mood);
  // "monkey end" is set together with the memory, so it may be read only if there is a memory.
  Monkey::CheckStart(memory ? *memory : "", memory && now.kept.At("monkey end") == "kill");
  constexpr int TOUR = 60;  // After so many steps it goes home.
  // Here i counts the steps of this start, for the tours, while steps counts down across all
  // starts.
  for (int i = 0; steps > 0; steps--) {
    if (++i % TOUR == 0) Monkey::GoHome(dice);
    std::string line = Monkey::NextLine(dice);
    std::cout << line << std::endl;
    RunLine(line);
    if (next == eNext::GoOn) {
      Monkey::Check();
      continue;
    }
    // PlayOnce has already moved past this line. Going back one makes the next start play the
    // monkey's line again.
    now.line--;
    // The return skips the loop's own countdown, so the step just taken is subtracted here. If 0
    // are left, the next start still calls CheckStart and then clears up.
    now.kept.Set("monkey left", std::to_string(steps - 1));
    if (line == "restart") LeaveFor(0);  // A phone first puts the game into the background.
    // Read after the game has gone to the background, so that the memory is what the game was like
    // at the very end of this start.
    now.kept.Set("monkey memory", Monkey::Memory());
    now.kept.Set("monkey end", line);
    return;
  }
  // Without this, a later `monkey` line would take the leftovers for its own and ignore its number
  // of steps.
  for (const char* name : {"monkey left", "monkey memory", "monkey end"}) now.kept.Remove(name);
}

void GoHome() {
  // A fixed seed, so that `home` rolls the same dice each time.
  Random dice(1);
  Monkey::GoHome(dice);
  MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  Bed::Run(ARRIVAL);
}

// Plays the paragraph above this line again, until it has been played so many times.
void Repeat(int times) {
  // The count includes the pass that has just ended. "repeat 3" finds 1 and 2 and jumps back, then
  // finds 3 and goes on, so the paragraph is played 3 times in all.
  int done = int(Number(now.kept.Get("repeated", "0"))) + 1;
  // All `repeat` lines share this one counter, so it returns to 0 for the next of them. It is
  // kept, so a paragraph may contain a restart.
  now.kept.Set("repeated", std::to_string(done < times ? done : 0));
  if (done >= times) return;
  // The first step back leads to the `repeat` line itself, the others to the paragraph's first
  // line. With `repeat` at index 6 and an empty line at 3, now.line goes from 7 to 4.
  for (now.line--; now.line > 0 && !lines[now.line - 1].empty();) now.line--;
}

HomeServer* home = nullptr;  // The server in this process; nullptr if it runs elsewhere.

// Zora. She is the same player until the script ends.
Mate& TheMate() {
  // Lives as long as the process. A later start finds the kept login and makes the same player
  // from it, and without one a new player is made. The server must exist here, which Mates checks
  // first.
  static std::optional<Mate> zora;
  constexpr const char* NAME = "Zora";
  const std::string* login = now.kept.Find("mate");
  if (!zora && login) zora.emplace(Mate::Again(*home, NAME, *login));
  if (!zora) zora.emplace(*home, NAME);
  return *zora;
}

void Mates(const std::string& what, const std::string& text) {
  if (!home) throw BedError("mates are known only to the first player's own server");
  Mate& mate = TheMate();
  const std::string team = TeamManager::TeamID();
  const bool isTogether = mate.Team() == team;
  if (what == "removes" && !isTogether) throw BedError("the player isn't in the mate's team");
  const bool isChatting = what == "says" || what == "asks" || what == "helps" || what == "heard";
  // To chat or help, the mate must be in the player's team, so she joins it first. Founding,
  // closing and the like leave her where she is.
  if (isChatting && !isTogether) mate.Join(team);
  // Of all these words "heard" does nothing: it checks, and fails the line if the mate hasn't
  // heard the text.
  if (what == "founds") mate.Found(text.empty() ? "Zora and Co" : text);
  else if (what == "wants") mate.AskOfTeam(int(Number(text)));
  else if (what == "closes") mate.CloseTeam();
  else if (what == "removes") mate.Remove(OnlineManager::I->UserId());
  else if (what == "says") mate.Say(text);
  else if (what == "asks") mate.AskForHelp();
  else if (what == "helps") mate.HelpLastRequest();
  else if (what != "heard") throw BedError("a mate founds, wants, closes, removes, says, asks, helps or heard");
  else if (!mate.Heard(text)) throw BedError("the mate has not heard \"" + text + "\"");
  // Kept after each command, so that TheMate can bring her back in the next start.
  now.kept.Set("mate", mate.Login());
  Bed::Run(0.5);
}

void LetOtherPlay(const std::string& line) {
  if (!other) throw BedError("the second player has no second player");
  // Both move now.line back to play earlier lines again, but the second player's lines are sent
  // over one at a time from here.
  if (line.starts_with("repeat") || line.starts_with("monkey")) throw BedError("only the first player does so");
  // Lets PlayOnce connect the two games again after a restart, before the script's next `other`
  // line.
  now.kept.Set("other", "yes");
  Bed::beside = [] { other->Frame(home); };
  // Play gets the count of pictures by reference, so the pictures that the second player takes are
  // counted here too.
  other->Play(line, now.shots);
}

struct Command {
  const char* name;
  size_t words;  // How many words the command needs at least.
  // `rest` is all that follows the command's name, with its spaces, for texts and file names.
  // `words` is the same text, split. A plain function pointer means that the lambdas can't capture
  // anything.
  void (*run)(const Words& words, const std::string& rest);
};
// RunLine looks for the whole name here. A command that needs a new start sets `next`, and
// whatever must still hold in that start belongs into `now`, because other variables are lost with
// the process.
const Command COMMANDS[] = {
    {"wait", 1, [](const Words& words, const std::string&) { Wait(words); }},
    {"tap", 1,
     [](const Words& words, const std::string&) {
  // A second word is a mouse button and needs a point before it. Otherwise a comma tells a point,
  // such as "100,200", from the name of an object.
  if (words.size() > 1) Bed::Tap(Point(words[0]), MouseButton(words[1]));
  else if (words[0].find(',') == std::string::npos) Touching::Tap(words[0]);
  else Bed::LetSee(Point(words[0])), Bed::Tap(Point(words[0]));
}},
    {"poke", 1, [](const Words& words, const std::string&) { Bed::Tap(Point(words[0])); }},
    {"drag", 2,
     [](const Words& words, const std::string&) {
  Vec2 from = Point(words[0]);
  Bed::Drag(from, Point(words[1], from), words.size() > 2 ? Number(words[2]) : 0.3, words.size() > 3 ? MouseButton(words[3]) : 0);
}},
    {"press", 1,
     [](const Words& words, const std::string&) {
  // The button stays down after this command, until `release`, so other commands can run in
  // between.
  Bed::Rest(Point(words[0]));
  Input::Press(Input::PointerPosition(), words.size() > 1 ? MouseButton(words[1]) : 0);
  Bed::Frames(2);
}},
    {"release", 0,
     [](const Words& words, const std::string&) {
  Input::Release(words.empty() ? 0 : MouseButton(words[0]));
  Bed::Frames(2);
}},
    {"rest", 1, [](const Words& words, const std::string&) { Bed::Rest(Point(words[0])); }},
    {"wheel", 2, [](const Words& words, const std::string&) { Bed::Wheel(Point(words[0]), float(Number(words[1]))); }},
    {"hold", 1, [](const Words& words, const std::string&) { Bed::HoldKey(words[0], true); }},
    {"let", 1, [](const Words& words, const std::string&) { Bed::HoldKey(words[0], false); }},
    {"key", 1, [](const Words& words, const std::string&) { Bed::Key(words[0]); }},
    {"type", 1, [](const Words&, const std::string& rest) { Bed::Type(rest); }},
    {"autoplay", 0,
     [](const Words& words, const std::string&) {
  // A number plays for so many seconds. Otherwise the words are options in any order, and "idle"
  // wins over "slow" because it is looked at last.
  auto seconds = words.empty() ? std::nullopt : Text::ToFloat(words[0]);
  if (seconds) return AutoPlayer::PlayFor(float(*seconds));
  AutoPlayer::Skill skill{.boosters = std::ranges::count(words, "boosters") > 0};
  if (std::ranges::count(words, "slow")) skill.pause = SLOW;
  if (std::ranges::count(words, "idle")) skill.pause = std::numeric_limits<float>::infinity();
  std::cout << AutoPlayer::Play(skill).ToText() << std::endl;
}},
    {"shot", 1, [](const Words&, const std::string& rest) { Bed::Run(ARRIVAL), Shot(rest); }},
    {"snap", 1, [](const Words&, const std::string& rest) { Shot(rest); }},

    {"film", 1, [](const Words& words, const std::string&) { Film(Number(words[0])); }},

    {"expect", 1, [](const Words& words, const std::string&) { Expect(words); }},
    {"keep", 2, [](const Words& words, const std::string&) { now.kept.Set(words[0], WithoutMarks(Read(words[1]))); }},
    {"print", 1,
     [](const Words& words, const std::string&) {
  std::cout << (words[0] == "why" && words.size() > 1 ? Greetings::WhyHidden(words[1]) : Read(words[0])) << std::endl;
}},
    {"hear", 1, [](const Words& words, const std::string&) { Ears::Expect(words[0], words.size() > 1 ? Number(words[1]) : 1); }},
    {"listen", 0,
     [](const Words&, const std::string&) {
  // Kept, so that later starts listen from their beginning. RunLine also prints each line with its
  // time from now on.
  now.kept.Set("listens", "yes");
  Ears::Print();
}},
    {"record", 1, [](const Words&, const std::string& rest) { Ears::Record(rest); }},
    {"allow", 1, [](const Words&, const std::string& rest) { allowed.push_back(rest); }},

    {"online", 1,
     [](const Words& words, const std::string&) {
  if (words[0] != "on" && words[0] != "off") throw BedError("online takes on or off");
  // Stored in Progress too, because PlayOnce sets the connection anew at each start.
  now.online = words[0] == "on";
  Http::SetOffline(!now.online);
}},
    {"answer", 2,
     [](const Words& words, const std::string&) {
  // A missing or unreadable number counts as 0, which "late" and "status" refuse. "always" is
  // recognized only as the last word.
  double value = words.size() > 2 ? Text::ToFloat(words[2]).value_or(0) : 0;
  if (value == 0 && (words[1] == "late" || words[1] == "status")) throw BedError("a number is missing after \"" + words[1] + "\"");
  BadLine::Spoil(words[0], words[1], value, words.back() == "always");
}},
    {"greetings", 1,
     [](const Words& words, const std::string&) {
  using enum Progress::eGreetings;
  // A first word that is neither "all" nor "on" leaves greetings out, so "greetings LuckySpin"
  // shows that step without the usual ones.
  now.greetings = words[0] == "all" ? All : words[0] == "on" ? Usual : None;
  // Each name ends up between two semicolons, as the searches for it expect: "off LuckySpin" gives
  // ";LuckySpin;".
  std::string greet = ";";
  for (const std::string& word : words) {
    if (Parse<eHomeStep>(word)) greet += word + ";";
    else if (word != "off" && word != "on" && word != "all") throw BedError("no step of the home is called " + word);
  }
  now.kept.Set("greet", greet);
  OfferTurn::BeginLevel();  // Undoes what LeaveOutOffers did.
}},
    {"remote", 1,
     [](const Words&, const std::string& rest) {
  FileCopies::Write(Files::DataFolder() + "RemoteConfig.json", "{\"Values\": " + rest + "}");
}},
    {"tools", 0,
     [](const Words&, const std::string&) {
  // The server is told of this when PlayOnce creates it, so it knows about the tools from the next
  // start on. The preference is set at once.
  now.kept.Set("tools", "yes");
  Preferences::SetInt("IsTestMode", 1);
}},
    {"edit", 2,
     [](const Words& words, const std::string& rest) {
  // Cuts off the file's name and one space, so that the edit keeps its own spaces.
  FileCopies::Edit(ContentFolder() + "/" + words[0], rest.substr(words[0].size() + 1));
}},
    {"clock", 1, [](const Words& words, const std::string&) { DateTime::MoveDeviceClock(TimeSpan(words[0])); }},
    {"wrong", 1,
     [](const Words& words, const std::string&) {
  // Moves add up over the script. The server's clock subtracts the sum, so the device's clock
  // moves away from the server's, whereas `clock` moves both.
  now.kept.Set("wrong", std::to_string(WrongBy() + int64_t(TimeSpan(words[0]))));
  DateTime::MoveDeviceClock(TimeSpan(words[0]));
}},
    {"zone", 1,
     [](const Words& words, const std::string&) {
  now.kept.Set("zone", words[0]);
  // For a named zone MoveTo has done the work and returned NAN. A number becomes seconds: "5.5"
  // gives 19800.
  if (float hours = MoveTo(words[0]); !std::isnan(hours)) DateTime::SetDeviceZone(int(hours * 3600));
}},
    {"mate", 1,
     [](const Words& words, const std::string& rest) { Mates(words[0], rest.substr(std::min(rest.size(), words[0].size() + 1))); }},
    {"other", 1, [](const Words&, const std::string& rest) { LetOtherPlay(rest); }},
    {"away", 1, [](const Words& words, const std::string&) { LeaveFor(Number(words[0])); }},
    {"monkey", 1,
     [](const Words& words, const std::string&) {
  LetMonkeyPlay(int(Number(words[0])), words.size() > 1 ? int(Number(words[1])) : 1);
}},
    {"home", 0, [](const Words&, const std::string&) { GoHome(); }},
    {"greeted", 0,
     [](const Words&, const std::string&) { now.kept.Set("greeted", Greetings::SeeOff(now.kept.Get("greeted", ""))); }},
    {"repeat", 1, [](const Words& words, const std::string&) { Repeat(int(Number(words[0]))); }},
    {"disk", 1, [](const Words& words, const std::string&) { Files::HoldWrites(words[0] == "slow"); }},
    {"restart", 0, [](const Words&, const std::string&) { next = eNext::Restart; }},
    {"kill", 0, [](const Words&, const std::string&) { next = eNext::Kill; }},

    {"player", 1,
     [](const Words& words, const std::string&) {
  BecomeVeteran(int(Number(Value(words[0]))), words.size() > 1 ? int(Number(words[1])) : 1000);
  next = eNext::Restart;
}},
    {"level", 1,
     [](const Words& words, const std::string&) {
  // Takes a number, a kept or tuned value, or "next" for the one after the highest level played.
  // Any other word goes to AutoPlayer::LevelWith to find a level.
  auto number = Text::ToInt(Value(words[0]));
  if (words[0] == "next") number = GameData::I->MaxLevelPlayed() + 1;
  AutoPlayer::StartLevel(number ? int(*number) : AutoPlayer::LevelWith(words[0]));
}},
    {"match", 1, [](const Words& words, const std::string&) { AutoPlayer::StartMatch(int(Number(words[0]))); }},
    {"trial", 1, [](const Words&, const std::string& rest) { AutoPlayer::StartTrial(rest); }},
    {"fire", 1, [](const Words& words, const std::string&) { AutoPlayer::Fire(int(Number(words[0]))); }},
    {"prop", 2, [](const Words& words, const std::string&) { AutoPlayer::AddProp(words[0], int(Number(words[1]))); }},
    {"show", 1, [](const Words& words, const std::string&) { Show(words); }},
    {"designs", 0, [](const Words& words, const std::string&) { FileCopies::OpenLevels(!words.empty()); }},
    {"window", 1,
     [](const Words& words, const std::string&) {
  Int2 size;
  if (!FromText(Text::Replace(words[0], "x", ","), size)) throw BedError("\"" + words[0] + "\" is no size");
  Device::SetWindowSize(size);
  Bed::Frames(2);
}},
    {"frames", 1, [](const Words& words, const std::string&) { Bed::framesPerSecond = int(Clamp(Number(words[0]), 5.0, 60.0)); }},
    {"login", 1, [](const Words& words, const std::string&) { now.kept.Set("login", words[0]); }},
    {"hole", 1, [](const Words& words, const std::string&) { now.kept.Set("hole", words[0]); }},
    {"scene", 1,
     [](const Words& words, const std::string&) {
  if (!Scenes::Load(words[0])) throw BedError("there is no scene " + words[0]);
  Bed::Frames(2);
}},
    {"set", 2, [](const Words& words, const std::string&) { Bed::Set(words[0], Value(words[1])); }},
    {"call", 1, [](const Words& words, const std::string&) { Bed::Call(words[0], words.size() > 1 ? Value(words[1]) : ""); }},
    {"seed", 1, [](const Words& words, const std::string&) { Random::SeedAll(uint64_t(Number(words[0]))); }},
};

void RunLine(const std::string& line) {
  std::istringstream stream(line);
  std::string name, rest;
  // Empty lines and comments end here, before offers are left out or errors are checked.
  if (!(stream >> name) || name[0] == '#') return;
  std::getline(stream >> std::ws, rest);
  for (size_t at; (at = rest.find("${")) != rest.npos;) {  // The price of a pack, as its button shows it.
    // Without a closing brace the end is held at the last letter, so that the positions stay
    // within the text. In "${gems} now" it is 6, the pack is "gems", and the 7 letters from 0 to 6
    // are replaced.
    size_t end = std::min(rest.find('}', at), rest.size() - 1);
    std::string pack = rest.substr(at + 2, end - at - 2);
    if (!GameIAP::GetPack(pack)) throw BedError("the store has no pack \"" + pack + "\"");
    rest.replace(at, end + 1 - at, GameIAP::GetDisplayPrice(pack));
  }
  Words words = Split(rest);
  if (now.kept.Find("listens")) std::cout << Text::Format("{0:F2}> ", Clock::RealTime()) << line << std::endl;
  for (const Command& command : COMMANDS) {
    if (command.name != name) continue;
    // Comes before the command runs, since that command may be the one that would open an offer.
    LeaveOutOffers();
    if (words.size() < command.words) throw BedError("something is missing after \"" + name + "\"");
    command.run(words, rest);
    return CheckErrors();
  }
  throw BedError("there is no command \"" + name + "\"");
}

std::string LatestLog() {
  // A command that threw never reached CheckErrors, so what it logged is still waiting to be
  // collected.
  TakeLog();
  std::string text;
  for (const std::string& line : latestLog) text += "log: " + line + "\n  ";
  return text;
}

std::string Problem(const std::string& line, const std::exception& error) {
  // PlayAll tells a failed line from a crash by the "line " at the start of this text, so the two
  // must change together.
  std::string text = Text::Format("line {0}: {1}\n  {2}\n  {3}", now.line, line, error.what(), LatestLog());
  // Looking at the broken game or taking its picture may fail as well. That must not hide the
  // first error, so the text is returned as far as it got.
  try {
    text += Touching::WhatIsThere();
    if (options.draws) Shot("Failed at line " + std::to_string(now.line));
  } catch (const std::exception&) {
  }
  return text;
}

// Reads one line from the standard input, letter by letter. It must not read ahead, since the next start of the game is another
// process, and goes on with the following line.
std::optional<std::string> LineByHand() {
  std::string line;
  for (char letter; read(STDIN_FILENO, &letter, 1) == 1; line += letter)
    if (letter == '\n') return line;
  // A last line without a line break still counts. Nothing comes back only if the input ended
  // before any letter, while an empty line that was typed is returned as an empty text.
  return line.empty() ? std::nullopt : std::optional(line);
}

// Makes sure that the next line is there. The second player's lines come from the first player's process, and lines that somebody
// types come from the standard input.
bool HasLine() {
  // A script read from a file only checks whether lines are left. For the other two cases, a line
  // that is already known, as after `repeat`, is played again without asking for a new one.
  if ((!seat && !options.isByHand) || now.line < lines.size()) return now.line < lines.size();
  std::optional<std::string> line = seat ? seat->NextLine() : LineByHand();
  // Puts the new line at index now.line, even in a process that has never seen the earlier ones.
  lines.resize(now.line);  // Lines of earlier starts are left empty.
  if (line) lines.push_back(*line);
  return line.has_value();
}

std::function<HttpReply(const HttpRequest&)> NetworkTo(std::function<HomeServer::Reply(const HomeServer::Request&)> ask) {
  // PlayOnce writes this text at the end of a start, so spoiled answers go on after a restart.
  BadLine::FromText(now.kept.Get("bad line", ""));
  return TestServer::NetworkTo([ask](HomeServer::Request request) {
    if (now.kept.Find("login")) request.user = now.kept.Get("login", "");
    return BadLine::Pass(request, ask);
  });
}

// Plays from one start of the game to its end.
std::string PlayOnce(size_t* running) {
  if (options.isLive) now.time = DateTime::UtcNow().Format();
  // Done before the server and the game are created, since the server's clock is derived from the
  // device's.
  DateTime::SetDeviceClock(DateTime::Parse(now.time).value());  // The server begins on this day.
  // The server lives as long as this call, and `home` points into it.
  std::optional<TestServer> server;
  Bed::Options start{.scene = options.scene,
                     .data = options.data,
                     .frame = options.frame,
                     .time = now.time,
                     .language = options.language,
                     .zone = MoveTo(now.kept.Get("zone", "0")),
                     .isLive = options.isLive};
  if (seat) start.seed = 2;  // So that the second player gets another name, for example.
  // The second player's requests go through the first player's process, the first player's to the
  // server made here. A live game gets neither, and `home` stays nullptr.
  if (seat) {
    start.network = NetworkTo([](const HomeServer::Request& request) { return seat->Ask(request); });
    Bed::beside = [] { seat->EndFrame(); };
  } else if (!options.isLive) {
    bool hasTools = now.kept.Find("tools");
    // The store has the same path at every start, beside the game's own data.
    home = &server.emplace(HomeServer::Options{.store = options.data + ".server",
                                               .content = now.kept.Get("content", ""),
                                               .developer = hasTools,
                                               .owner = "owner",
                                               .shelf = options.data + "/shelf",
                                               .clock = [] { return DateTime::UnixNow() - WrongBy(); }});
    start.network = NetworkTo([](const HomeServer::Request& request) { return home->Handle(request); });
  }
  if (now.kept.Find("other")) Bed::beside = [] { other->Frame(home); };
  // Set before the game starts, so that its first requests already find the connection as the
  // script left it.
  Http::SetOffline(!now.online);
  SafeArea::insets = {0, 0, 0, float(Number(now.kept.Get("hole", "0")))};
  Bed::Start(start);
  drawsTwice = options.drawsTwice;
  Home::OnStartPass.Add(&LeaveOutGreetings);
  Ears::Open();
  if (now.kept.Find("listens")) Ears::Print();
  while (next == eNext::GoOn && HasLine()) {
    *running = now.line + 1;
    // Moves on before the line is played, so that a restart continues with the following one, and
    // so that `repeat` and `monkey` can move it back.
    std::string line = lines[now.line++];
    try {
      RunLine(line);
      if (options.isByHand) std::cout << Text::Format("{0:F2} s", Played()) << std::endl;
    } catch (const std::exception& error) {
      std::string problem = Problem(line, error);
      // A script ends at its first problem. Somebody who types lines sees the problem and can go
      // on.
      if (!options.isByHand) throw BedError(problem);
      std::cout << problem << std::endl;
    }
  }
  // From here on the state is gathered once for both ways out, the kill and the normal end.
  now.time = DateTime::UtcNow().Format();
  now.played = Played();
  now.kept.Set("bad line", BadLine::ToText());
  Bed::beside = {};
  // Writes that `disk slow` holds back are not finished before a kill.
  if (next == eNext::Kill && !Files::WritesHeld()) Files::Finish(Files::DataFolder());  // See Bed::Frames.
  // Hands on the state without Bed::Quit, so the game gets no chance to close down in order.
  if (next == eNext::Kill) Apart::EndNow(now.ToText());
  Bed::Quit();
  return now.ToText();
}

// Starts the game again and again, each time in a new process, until the script is at its end.
void PlayAll() {
  // Shared memory. The process that plays writes the present line here, so that it is known after a crash.
  auto* running = static_cast<size_t*>(mmap(nullptr, sizeof(size_t), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  // The game starts at least once, even without a line to play. For the second player the
  // condition never ends the loop: that takes an error or the end of the process.
  do {
    Apart game([&] { return PlayOnce(running); });
    try {
      // The next process is started with this state, and so continues at the line and time where
      // the last one stopped.
      now = Progress::Of(game.Result());
    } catch (const BedError& error) {
      const bool hasBegun = *running > 0;  // Otherwise the game can't start, and the error says why.
      if (!hasBegun || Text::StartsWith(error.what(), "line ")) throw;
      // The number counts from 1. Lines typed during a start are known only to the process that
      // read them, so it can lie beyond the lines known here, and the text stays empty then.
      std::string line = *running && *running <= lines.size() ? lines[*running - 1] : "";
      throw BedError(Text::Format("line {0}: {1}\n  the game crashed: {2}", *running, line, error.what()));
    }
  } while (seat || HasLine());
  munmap(running, sizeof(size_t));
}

void PlayOther(OtherGame::Seat& at) {
  seat = &at;
  // The new process begins with a copy of the first player's script. It must go, or HasLine would
  // play it here instead of waiting for lines that are sent.
  lines.clear();
  // Keeps the second game's files apart from those of the first.
  options.data += ".other";
  now.time = at.time;
  try {
    PlayAll();
  } catch (const BedError& error) {
    // Passes the problem to the first player's process, where it fails the script.
    at.EndFrame(error.what());
  }
}
}  // namespace

std::vector<std::string> Script::Read(const std::string& name) {
  std::ifstream file(name);
  // The name "-" stands for the standard input, so it doesn't matter that no such file opens.
  if (name != "-" && !file) throw BedError("there is no script \"" + name + "\"");
  std::vector<std::string> lines;
  for (std::string line; std::getline(name == "-" ? std::cin : file, line);) lines.push_back(line);
  return lines;
}

std::string Script::Play(const std::vector<std::string>& script, const Options& with) {
  lines = script;
  options = with;
  // Other folders get their names by adding to this path, such as ".content" or ".server". That is
  // why slashes at its end are cut off next: they would put those folders inside this one.
  if (options.data.empty()) options.data = Bed::NewDataFolder() + "/game";
  while (options.data.ends_with('/')) options.data.pop_back();
  // Clears what an earlier call in this process has left.
  now = {};
  // A zone in the first line that counts holds from the very start of the game: "zone 5.5" gives
  // "5.5". The line is still played as a command afterwards.
  auto first = std::ranges::find_if(lines, [](const std::string& line) { return !line.empty() && line[0] != '#'; });
  now.kept.Set("zone", first != lines.end() && first->starts_with("zone ") ? first->substr(5) : options.zone);
  // With lines typed by hand nobody knows which commands will come, so everything is prepared.
  auto has = [](const char* command) {
    return options.isByHand || std::ranges::any_of(lines, [=](const std::string& line) { return line.starts_with(command); });
  };
  // The new process takes over the options and the zone as they are now, so both must be set
  // before.
  if (has("other ")) other.emplace(&PlayOther);
  if (has("edit ")) {
    FileCopies::MakeContent(ContentFolder());
    // PlayOnce gives this folder to the server, which thus reads the copy that `edit` changes.
    now.kept.Set("content", ContentFolder());
  }
  PlayAll();
  // The second player's process is needed until the last start here has ended.
  other.reset();
  return now.time;
}
