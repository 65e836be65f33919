// TrialLevel.cpp: reads the words one after the other, and makes the path that all trial levels have.
#include "support/TrialLevel.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "level/balls/BallStyle.h"
#include "support/Named.h"

namespace {
// A path that begins above the gun, and leads one and a half times around it.
PathInfo WayAroundTheGun() {
  constexpr int PIECES = 16;
  constexpr float TURNS = 1.55f, STEP = TURNS * 2 * PI / PIECES;
  PathInfo path;
  path.dangerLength = 15.9f;
  std::vector<NodeInfo>& nodes = path.nodeGroups.emplace_back().nodeInfos;
  auto add = [&](float piece, float forward) {  // Adds a point of the curve, or a handle of it.
    const float part = piece / PIECES;
    const float angle = piece * STEP;
    const float width = std::lerp(2.25f, 1.1f, part);
    const float height = std::lerp(3.6f, 1.8f, part);
    const Vec2 place(width * std::sin(angle), height * std::cos(angle));
    const Vec2 way(width * std::cos(angle), -height * std::sin(angle));
    nodes.emplace_back().SetPosition(Vec3(place + way * (forward * STEP / 3)));
  };
  for (int i = 0; i <= PIECES; i++) {
    if (i > 0) add(float(i), -1);
    add(float(i), 0);
    if (i < PIECES) add(float(i), 1);
  }
  return path;
}

// ---- Balls

// Reads a word such as "Blue2+Ice". Returns how many balls it stands for, and one of them.
std::pair<int, FixedBallInfo> ReadBalls(std::string word) {
  FixedBallInfo ball;
  const size_t plus = word.find('+');
  if (plus != std::string::npos) {
    ball.obstacle = Named<ExtraObstacleType>(word.substr(plus + 1));
    word.resize(plus);
  }
  std::vector<std::string> parts = Text::Split(word, ':');
  int count = 1;
  if (!Parse<BallStyle>(parts[0], true)) {  // Some names, such as Lava2, end with a digit.
    const size_t nameEnd = parts[0].find_last_not_of("0123456789") + 1;
    if (nameEnd < parts[0].size()) count = std::stoi(parts[0].substr(nameEnd));
    parts[0].resize(nameEnd);
  }
  ball.style = ball.clearStyle = Named<BallStyle>(parts[0]);
  if (parts.size() == 2) ball.clearStyle = Named<BallStyle>(parts[1]);
  if (parts.size() == 3) ball.extraParams = {int(Named<BallStyle>(parts[1])), int(Named<BallStyle>(parts[2])), 0, 0};
  return {count, ball};
}

void AddBalls(PathInfo& path, const std::string& word) {
  const auto [count, ball] = ReadBalls(word);
  path.fixedBalls.insert(path.fixedBalls.end(), size_t(count), ball);
  const bool isKnown = std::ranges::count(path.ballInfos, ball.style, &BallInfo::style) > 0;
  if (IsColor(ball.style) && !isKnown) path.ballInfos.push_back({ball.style, 0});
}

void AddGunBalls(LevelConfig& level, const std::string& word) {
  std::vector<std::string> balls = Text::Split(word, ':');
  balls.erase(balls.begin());  // The word "gun".
  for (size_t i = balls.size(); i-- > 0;) level.towerBallInfos.push_back({Named<BallStyle>(balls[i])});
}

// ---- Rules

int NumberIn(const std::string& word, size_t from) {
  const std::optional<int64_t> number = Text::ToInt(word.substr(from));
  if (!number) throw BedError("\"" + word + "\" has no number behind \"=\"; the gun's balls are written as gun:Red:Blue");
  return int(*number);
}

void AddTarget(LevelConfig& level, const std::string& ball, int count) {
  const bool isFirst = level.levelTargetInfos[0].type != TargetType::Collect;
  if (isFirst) level.levelTargetInfos.clear();
  level.levelTargetInfos.push_back({TargetType::Collect, Named<BallStyle>(ball), count});
  if (ball != "SceneSnow") return;
  for (int i = 0; i < count; i++) {
    AdornmentInfo& snowman = level.adornmentInfos.emplace_back();
    snowman.style = AdornmentStyle::SceneSnow;
    snowman.SetPosition({float(i) * 0.9f - 0.9f, 0.6f, 0});
  }
}

void Set(LevelConfig& level, const std::string& name, int value) {
  if (name == "gunType") {
    level.towerMoveType = GunType(value);
  } else if (name == "props") {
    level.extraPropInfos.resize(size_t(value), {ExtraPropType::Bomb, 1});
  } else if (name == "speed") {
    level.ballSpeed = level.nearSpeed = value;
  } else if (name == "shots") {
    level.stepCount = value;
    level.stepLimit = true;
  } else {
    AddTarget(level, name, value);
  }
}
}  // namespace

LevelConfig TrialLevel(const std::string& words) {
  constexpr float BALL = 0.45f;  // The length of a ball on its path.
  constexpr float CALM = 0.7f;   // The part of the way to the danger that the chain covers at most.
  LevelConfig level;
  Json::Read(Resources::Read("Levels/New", ".txt"), level);
  level.ballSpeed = level.nearSpeed = 10;
  PathInfo& path = level.pathInfos.at(0) = WayAroundTheGun();
  for (const std::string& word : Text::Split(words, ' ')) {
    const size_t equals = word.find('=');
    if (word.empty()) continue;
    if (equals != std::string::npos) Set(level, word.substr(0, equals), NumberIn(word, equals + 1));
    else if (word.starts_with("gun:")) AddGunBalls(level, word);
    else AddBalls(path, word);
  }
  path.startCount = std::min(float(path.fixedBalls.size()) + 4, CALM * path.dangerLength / BALL);
  std::ranges::reverse(path.fixedBalls);  // Files list the end of the chain first.
  return level;
}
