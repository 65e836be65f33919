// balance: measures how hard the levels are. The automatic player plays each of them with several seeds.
//
//   balance [--folder FOLDER] [--seeds 8] [--pause 0.5] [--error 1] [--boosters] [--at-boss] [--fastest] [--jobs 8] [--games] [FIRST [LAST]]
//                                         plays the levels FIRST to LAST, or all of them
//   balance --duels 10 [--seeds 8] …      plays the first ten duels of new players, and prints how many they win
//
// --folder measures your own levels, from the folder that you have typed into the level editor. Without it, `balance 2` plays the
// game's level 2.
// --pause is the number of seconds between two shots, and --error the number of degrees by which a shot may miss. With higher
// numbers the automatic player plays like a slow or a clumsy person.
// --boosters lets the automatic player use boosters.
// --at-boss shows how far a player gets against a boss without thinking. The automatic player taps every --pause seconds,
// whatever ball is next: in some games at the boss, in others always at the same one of twelve spots. The table shows the way of
// tapping that takes most hearts from the boss. It should take half of them at most.
// --fastest plays at the highest speed that chains reach when a player wins again and again. Without it, chains are as fast as
// for most players at this level.
// --jobs is how many games run at the same time. Fewer leave room for other programs on this machine.
// --games lists each game in place of the table: level, won, stars, score, shots, seconds, why it was lost, reach, late, few,
// coins, hearts, seconds with the closing show, seconds for which balls kept all shots from the boss, and the part of the time in
// which neither of the gun's two balls was of use.
// --assets FOLDER reads the levels, and all other assets, from this folder.
// docs/tools.md explains the columns of the table, and says which values are good.
#include <cstdio>
#include <deque>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "framework/menus/BaseMenu.h"
#include "level/difficulty/DifficultyController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "levelscreens/duel/ModePVPSearchMenu.h"
#include "levelscreens/duel/PvpController.h"
#include "player/GameData.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"

namespace {
AutoPlayer::Skill skill;
bool isFastest = false;
std::string designFolder;  // Where the levels lie. Empty for those of the game.

std::string PathOf(int level) { return Text::Format("{0}/{1}.txt", designFolder, level); }

bool Exists(int level) {
  if (!designFolder.empty()) return Files::Exists(PathOf(level));
  return Resources::Exists("Levels/Normal/" + std::to_string(level), ".txt");
}

LevelConfig ReadLevel(int number) {
  if (!designFolder.empty()) return Json::ReadNew<LevelConfig>(Files::Read(PathOf(number)).value());
  return Json::ReadNew<LevelConfig>(Resources::Read("Levels/Normal/" + std::to_string(number), ".txt"));
}

// How much faster chains are for most players at this level. Each win in a row makes them faster by one step. Most players have
// taken one such step for every eight levels.
float UsualSpeed(int level) {
  constexpr int LEVELS_PER_STEP = 8;
  const BallSpeedConfig& config = DifficultyController::I->ballSpeedConfig;
  return float(std::max(0, level - config.unlockLevel) / LEVELS_PER_STEP) * config.winIncrPercent;
}

void Begin(int level, int seed) {
  Random::SeedAll(uint64_t(seed));
  DifficultyController::I->saveData = {};  // Forgets the levels before.
  DifficultyController::I->saveData.AddedWinMod = isFastest ? DifficultyController::I->ballSpeedConfig.maxWinPercent
                                                            : UsualSpeed(level);
  if (designFolder.empty()) AutoPlayer::StartLevel(level);
  else AutoPlayer::StartDesign(designFolder, level);
}

// Twelve points of the canvas to tap at, spread evenly over the directions in which the gun sees the places of a level's bosses.
std::vector<Vec2> SpotsAtBosses(int number) {
  constexpr int SPOTS = 12;
  constexpr float HALF = 0.7f;  // Half the width of a boss.
  constexpr float UNIT = 200;  // Units of the canvas in one unit of the world.
  constexpr float FAR = 1.5f;  // Distance from the gun: a tap must lie beside the gun, but not on the buttons.
  const LevelConfig level = ReadLevel(number);
  if (level.bossInfos.empty() || level.towerInfos.empty()) return {};
  Vec2 gun = level.towerInfos[0].GetPosition();
  std::vector<Vec2> places;
  for (const BossInfos& boss : level.bossInfos) {
    places.push_back(boss.GetPosition());
    for (const LevelPlace& next : boss.places) places.push_back(next.GetPosition());
  }
  float first = AngleOf(places[0] - gun), least = 0, most = 0;
  for (Vec2 place : places) {
    Vec2 way = place - gun;
    float half = AngleOf({way.Length(), HALF}), angle = DeltaAngle(first, AngleOf(way));
    least = std::min(least, angle - half);
    most = std::max(most, angle + half);
  }
  std::vector<Vec2> spots;
  for (int i = 0; i < SPOTS; i++) {
    Vec2 spot = gun + Direction(first + std::lerp(least, most, float(i) / (SPOTS - 1))) * FAR;
    spots.push_back(Vec2(540, 960) + spot * (UNIT / level.cameraScale));
  }
  return spots;
}

// Seed 0 only looks. An answer that begins with "!" is a fault.
std::string PlayOnce(int level, int seed) try {
  Begin(level, seed);
  if (seed == 0) return std::to_string(AutoPlayer::SecondsToLook());
  LevelResult result = AutoPlayer::Play(skill);
  std::ostringstream line;
  line << result.won << ' ' << result.stars << ' ' << result.score << ' ' << result.shots << ' ' << result.seconds << ' '
       << int(result.reason) << ' ' << result.reach << ' ' << result.lateReach << ' ' << result.gleaning << ' ' << result.coins
       << ' ' << result.hearts << ' ' << result.took << ' ' << result.walledOff << ' ' << result.useless;
  return line.str();
} catch (const std::exception& error) {
  return std::string("!") + error.what();
}

// "W74 15:9 D90 …": won, lost or drawn after so many seconds, with what both had collected.
std::string PlayDuels(int count, int seed) {
  for (FILE* out : {stdout, stderr})
    if (!std::freopen("/dev/null", "w", out)) return "";
  constexpr int WON = 70;  // levels: duels open a little before
  Bed::Start({.scene = "Main", .seed = uint64_t(seed)});
  AutoPlayer::WaitForStart();
  GameData::I->SetMaxLevelPlayed(WON);
  DifficultyController::I->saveData.AddedWinMod = UsualSpeed(WON);
  std::ostringstream line;
  for (int i = 0; i < count; i++) {
    int number = Random::Game().Range(1, 31) + 1;
    AutoPlayer::StartMatch(number);
    Bed::Until([] { return RollixController::I->isLevelLoaded() && !BaseMenu::IsShow(ModePVPSearchMenu::identifier); }, 20,
               "match");
    const RollixController& session = *RollixController::I;
    LevelResult result = AutoPlayer::Play(skill);
    auto collected = [](const auto& targets) {
      int all = 0;
      for (const auto& [style, target] : targets) all += std::min(target.current, target.amount);
      return all;
    };
    line << (result.won                 ? 'W'
             : session.IsPvPResultEqual ? 'D'
                                        : 'L')
         << ' ' << result.seconds << ' ' << number << ' '
         << AutoPlayController::I->object->Parent()->GetInChildren<PvpController>()->botLevel << ' '
         << collected(session.targetCollectDict) << ' ' << collected(session.opponentTargetCollectDict) << ' ';
  }
  return line.str();
}

void ShowDuels(int count, int seeds, size_t jobs) {
  std::deque<std::pair<int, Apart>> running;
  constexpr int FREE = 3;
  int ends[3] = {}, games = 0, firstWon = 0, freeWon = 0;  // firstWon and freeWon count players.
  float seconds = 0;
  auto finish = [&] {
    std::istringstream line(running.front().second.Result());
    std::printf("seed %3d ", running.front().first);
    char end;
    float time;
    int level, bot, own, other, wins = 0;
    for (int duel = 1; line >> end >> time >> level >> bot >> own >> other; duel++) {
      wins += end == 'W';
      if (duel == 1) firstWon += wins;
      if (duel == FREE) freeWon += wins > 0;
      std::printf(" %c%.0f/%d:%d/m%d.b%d", end, double(time), own, other, level, bot);
      ends[end == 'W' ? 0 : end == 'L' ? 1 : 2]++, games++, seconds += time;
    }
    std::printf("\n");
    std::fflush(stdout);
    running.pop_front();
  };
  for (int seed = 1; seed <= seeds; seed++) {
    if (running.size() >= jobs) finish();
    running.emplace_back(seed, Apart([=] { return PlayDuels(count, seed); }));
  }
  while (!running.empty()) finish();
  std::printf("%d duels: %d won, %d lost, %d drawn; %.0f s each\n", games, ends[0], ends[1], ends[2],
              double(seconds) / std::max(games, 1));
  std::printf("%d players: %d won the first one, %d at least one of the free ones\n", seeds, firstWon, freeWon);
}

// One row of the table.
struct Row {
  int level, games = 0, wins = 0, stars[4] = {}, hole = 0;
  float shots = 0, seconds = 0, look = 0, gleaning = 0, coins = 0, wonSeconds = 0, hearts = 0, wall = 0, useless = 0;
  std::vector<int> scores;  // Of won games only.
  std::vector<float> reaches, lateReaches;
  std::optional<Vec2> spot;  // Where all taps went, with --at-boss.

  void Add(const std::string& line) {
    std::istringstream stream(line);
    int won, star, score, reason;
    float itsShots, itsSeconds, reach, lateReach, itsGleaning, itsCoins, itsHearts, itsTime, itsWall, itsUseless;
    stream >> won >> star >> score >> itsShots >> itsSeconds >> reason >> reach >> lateReach >> itsGleaning >> itsCoins >>
        itsHearts >> itsTime >> itsWall >> itsUseless;
    games++;
    wins += won;
    stars[star]++;
    hole += reason == int(eLoseReason::UpToTheHole);
    shots += itsShots, seconds += itsSeconds;
    gleaning += itsGleaning;
    coins += itsCoins, hearts += itsHearts, wall = std::max(wall, itsWall), useless += itsUseless;
    if (won) wonSeconds += itsTime;
    reaches.push_back(reach);
    lateReaches.push_back(lateReach);
    if (won) scores.push_back(score);
  }
  float Hearts() const { return hearts / float(std::max(games, 1)); }
  int ScoreAt(float part) const { return scores.empty() ? 0 : scores[size_t(part * float(scores.size() - 1))]; }
  void Print() {
    std::sort(scores.begin(), scores.end());
    auto middle = [](std::vector<float>& all) {
      std::sort(all.begin(), all.end());
      return all.empty() ? 0.0 : 100 * double(all[all.size() / 2]);
    };
    float count = float(std::max(games, 1));
    std::printf(
        "%5d %5.0f%%  %3d %3d %3d %6d  %5d %5d %5d %6.0f %6.0f %5.0f%% %5.0f%% %5.0f %5.0f %4.0f%% %5.0f %4.1f%% %5.0f%s%s\n",
        level, 100 * float(wins) / count, stars[1], stars[2], stars[3], hole, ScoreAt(0.2f), ScoreAt(0.5f), ScoreAt(0.8f),
        shots / count, seconds / count, middle(reaches), middle(lateReaches), gleaning / count,
        60 * coins / std::max(wonSeconds, 1.0f), 100 * hearts / count, wall, 100 * useless / count, look, look < 20 ? " !" : "",
        spot ? Text::Format("  by taps at {0},{1}", int(spot->x), int(spot->y)).c_str() : "");
    std::fflush(stdout);
  }
};
}  // namespace

int main(int count, char** arguments) {
  bool lists = false;
  int seeds = 8, duels = 0, jobs = int(std::thread::hardware_concurrency());
  std::vector<int> range;
  for (int i = 1; i < count; i++) {
    std::string word = arguments[i];
    if (word == "--assets" && i + 1 < count) {
      Resources::Open(arguments[++i]);
      continue;
    }
    if (word == "--folder" && i + 1 < count) {
      designFolder = std::filesystem::absolute(arguments[++i]);
      continue;
    }
    if (word == "--boosters" || word == "--at-boss" || word == "--games" || word == "--fastest") {
      (word == "--games" ? lists : word == "--fastest" ? isFastest : word == "--at-boss" ? skill.atBoss : skill.boosters) = true;
      continue;
    }
    auto value = Text::ToFloat(word.starts_with("--") && i + 1 < count ? arguments[++i] : word);
    if (value && word == "--seeds") seeds = int(*value);
    else if (value && word == "--duels") duels = int(*value);
    else if (value && word == "--jobs") jobs = std::max(int(*value), 1);
    else if (value && word == "--pause") skill.pause = *value;
    else if (value && word == "--error") skill.error = *value;
    else if (value && !word.starts_with("--")) range.push_back(int(*value));
    else
      return std::fprintf(
                 stderr,
                 "balance [--folder FOLDER] [--seeds 8] [--pause 0.5] [--error 1] [--boosters] [--at-boss] [--fastest] [--jobs 8] [--games] [FIRST [LAST]]\n"),
             1;
  }
  if (duels > 0) return ShowDuels(duels, seeds, size_t(jobs)), 0;
  int first = range.empty() ? 1 : range[0], last = range.empty() ? 1000 : range.back();
  std::vector<int> levels;  // A designer's folder may lack some numbers.
  for (int level = first; level <= last; level++)
    if (Exists(level)) levels.push_back(level);
  if (levels.empty()) return std::fprintf(stderr, "There is no level %d\n", first), 1;
  if (!lists)
    std::printf(
        "level   wins   1*  2*  3*   hole  ---- score ----  shots   time  reach   late   few coins  boss  wall   odd  look\n");

  // Starting the game takes as long as playing a level. So one process plays all games of a level.
  struct Level {
    Row row;
    Apart process;
  };
  std::deque<Level> running;
  std::optional<Row> best;  // With --at-boss: the way of tapping that took most hearts.
  auto print = [&] {
    if (best) best->Print();
    best = {};
  };
  auto finish = [&] {
    auto& [row, process] = running.front();
    try {
      std::istringstream games(process.Result());
      std::string game;
      for (int seed = lists; std::getline(games, game); seed++) {
        if (game.starts_with('!')) std::printf("%5d seed %d: %s\n", row.level, seed, game.c_str() + 1);
        else if (seed == 0) row.look = std::stof(game);
        else if (lists) std::printf("%d %s\n", row.level, game.c_str());
        else row.Add(game);
      }
      if (best && best->level != row.level) print();
      if (!lists && (!best || row.Hearts() > best->Hearts())) best = std::move(row);
      if (!skill.atBoss) print();
    } catch (const std::exception& error) {
      std::printf("%5d: %s\n", row.level, error.what());
    }
    running.pop_front();
  };
  auto play = [&](int level, int count, std::optional<Vec2> spot) {
    if (int(running.size()) >= jobs) finish();
    running.push_back({{.level = level, .spot = spot}, Apart([=] {
      std::string games;
      for (FILE* out : {stdout, stderr})
        if (!std::freopen("/dev/null", "w", out)) return games;
      skill.spot = spot;
      Bed::Start({.scene = "Main"});
      AutoPlayer::WaitForStart();
      for (int seed = lists; seed <= count; seed++) games += PlayOnce(level, seed) + '\n';
      return games;
    })});
  };
  for (int level : levels) {
    play(level, seeds, {});
    if (skill.atBoss && !lists)
      for (Vec2 spot : SpotsAtBosses(level)) play(level, (seeds + 3) / 4, spot);
  }
  while (!running.empty()) finish();
  print();
}
