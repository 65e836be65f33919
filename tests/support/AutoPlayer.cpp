// AutoPlayer.cpp: finds the best shot in a level, and plays it with touches of the screen.
#include "support/AutoPlayer.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BossFight.h"
#include "gameplay/balls/GoldMiningGunController.h"
#include "gameplay/balls/StreakStartLevel.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/interface/ModePVPSearchMenu.h"
#include "gameplay/interface/NewItemPopup.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/LevelConfigList.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "startup/GameManager.h"
#include "support/Bed.h"

namespace {
constexpr float MUZZLE = 0.45f;    // From the gun's middle to where a ball starts.
constexpr float THUMB = 1.6f;      // From the gun's middle to where the thumb touches.
constexpr float SHOT_SPEED = 20;
constexpr size_t HARDLY_A_BALL = 12;  // On all paths together.

struct Shot {
  float worth = -1;
  Object* holder = nullptr;  // The place at which the gun has to stand.
  float angle = 90;          // degrees
  bool swap = false;
};

// ---- What a shot is worth

bool IsWanted(const BallController* ball) {
  if (Session()->targetType != TargetType::Collect) return false;
  const auto& targets = Session()->targetCollectDict;
  bool white = ball->fixedBallInfo.style == BallStyle::WhiteCloud,
       snow = ball->obstacle && ball->fixedBallInfo.obstacle == ExtraObstacleType::Snow;
  for (BallStyle style : {ball->fixedBallInfo.style, ball->fixedBallInfo.clearStyle, white ? BallStyle::Cloud : BallStyle::None,
                          snow ? BallStyle::SceneSnow : BallStyle::None})
    if (const TargetInfo* target = targets.Find(style); target && !target->Done()) return true;
  return false;
}

// The worth of destroying a special ball, which happens when a shot hits it, or when balls burst beside it.
float SpecialWorth(const BallController* ball) {
  if (IsWanted(ball)) return 18;
  if (ball->ball->isPower) return 8;
  return ball->fixedBallInfo.style == BallStyle::Coin ? 4 : 1.5f;
}

// Does this ball stand between the gun and a boss?
bool HidesBoss(const BallController* ball) {
  const BaseBoss* boss = BaseBoss::current;
  if (!boss || boss->hp <= 0) return false;
  Vec2 gun = Session()->BaseGun->object->Position(), way = Vec2(boss->object->Position()) - gun,
       there = Vec2(ball->object->Position()) - gun;
  float along = Dot(there, way.Normalized());
  return along > 0 && along < way.Length() && (there - way.Normalized() * along).Length() < 0.7f;
}

BallStyle ColorOf(const BallController* ball) { return ball ? ball->fixedBallInfo.clearStyle : BallStyle::None; }

// The worth of a shot of this color that lands right before this ball, or right behind it.
float Worth(BallController* ball, bool behind, BallStyle color) {
  const PathController* path = ball->PathController;
  float nearHole = Clamp01(ball->distance / path->totalLength);
  BallStyle style = ball->fixedBallInfo.style;
  if (style == BallStyle::Honeycomb || style == BallStyle::OctopusBall) return 0;  // A hit on these harms the player.
  if (ball->ball->isDestroyOnHit || style == BallStyle::Coin) return SpecialWorth(ball) + nearHole;
  BallController* other = path->BallAt(ball->IndexOnPath + (behind ? 1 : -1));
  BallController* same = nullptr;
  if (ColorOf(ball) == color) same = ball;
  else if (other && ColorOf(other) == color && path->IsNear(ball, other)) same = other;
  std::vector<BallController*> run;
  if (same) run = path->GetMatchList(same);
  const std::vector<int>& sides = ball->fixedBallInfo.extraParams;
  if (style == BallStyle::Crystall && sides.size() > 1 && sides[behind] == int(color))
    return 2 + nearHole;  // Three of its color here break a crystal.
  if (run.empty() && LevelColors::I->GetAllActiveColors().empty())
    return 1;  // Only obstacles are left. To burst them, three balls of one color must be shot beside them.
  if (run.empty()) return 0.5f - 0.5f * nearHole;  // Only makes the chain longer. Does least harm at its end.
  if (run.size() < 2) return 1 + nearHole;

  float worth = 10 + float(run.size()) + 6 * nearHole * nearHole;
  if (path->headDistance > path->trueDangerLength) worth += 10 * nearHole;
  if (IsWanted(same)) worth += 6;
  if (HidesBoss(same)) worth += 8;
  int front = same->IndexOnPath, back = front;
  for (const BallController* each : run) front = std::min(front, each->IndexOnPath), back = std::max(back, each->IndexOnPath);
  BallController *before = path->BallAt(front - 1), *after = path->BallAt(back + 1);
  for (const BallController* beside : {before, after})
    if (beside && beside->ball->isDestroyOnNearMatch) worth += 0.5f * SpecialWorth(beside);
  if (!before || !after || ColorOf(before) != ColorOf(after)) return worth;
  // The gap that this leaves will close, and more balls may burst.
  return worth + (path->GetMatchList(before).size() + path->GetMatchList(after).size() >= 3 ? 12 : 4);
}

// ---- What can be hit

constexpr int DIRECTIONS = 240;  // How many directions it looks in.

struct Sight {
  BallController* ball = nullptr;
  bool boss = false, behind = false;  // `behind`: a shot would land behind the ball.

  float WorthFor(BallStyle color) const {
    if (ball) return Worth(ball, behind, color);
    return boss ? 40 : Session()->isLimitShoot ? 0 : 0.3f;
  }
};

Sight Look(Vec2 gun, float angle) {
  Vec2 direction = Direction(angle);
  Vec2 start = gun + direction * MUZZLE;
  CastHit hit = ShotRays::FirstHit(start, direction, 20);
  Sight sight;
  if (!hit) return sight;
  sight.boss = hit.GetObject()->physicsLayer == LAYER_BOSS;
  sight.ball = hit.Get<BallController>();
  if (!sight.ball || !sight.ball->PathController || sight.ball->PathController->isBotPath) sight.ball = nullptr;
  if (sight.ball) sight.behind = Dot(sight.ball->MoveDirect, hit.normal) < 0;
  return sight;
}

// Could a shot hit this boss, from any of the gun's places? A boss that can't be hit for a moment, since a shot has just hit it,
// counts as open.
bool LiesOpen(const BaseBoss* boss) {
  constexpr float STEP = 0.1f;
  if (!boss->box->Enabled()) return boss->hp > 0;
  std::vector<Vec2> guns = {Session()->BaseGun->object->Position()};
  if (Session()->levelConfig->towerMoveType == GunType::Static)
    for (const Ref<Object>& holder : Session()->gunHolders) guns.push_back(holder->Position());
  Vec2 middle = Vec2(boss->object->Position()) + boss->box->offset;
  for (Vec2 gun : guns) {
    Vec2 way = (middle - gun).Normalized();
    for (float aside = -boss->box->size.x / 2; aside <= boss->box->size.x / 2; aside += STEP)
      if (Look(gun, AngleOf(middle + Vec2(-way.y, way.x) * aside - gun)).boss) return true;
  }
  return false;
}

// Is neither of the gun's balls able to burst anything, from any of its places? Nothing if the player can't shoot now.
std::optional<bool> IsUseless() {
  const RollixController* session = Session();
  const BaseGun* gun = session->BaseGun;
  if (!session->CanShoot() || session->CurrentGun() != gun || !gun->GetCurrentBall() || gun->isShock) return {};
  return !gun->HasBooster() && !gun->IsLoadedWith(LevelColors::I->GetRunsInReach(gun));
}

// How many degrees ahead of this ball to aim, since the chain moves on while the shot flies.
float LeadTo(const BallController* ball, Vec2 gun, float speed = SHOT_SPEED) {
  const PathController* path = ball->PathController;
  if (ball->groupId != 0) return 0;
  Vec2 now = Vec2(ball->object->Position()) - gun;
  float way = path->pathSpeed * path->moveSpeed * path->speedMultiplier * Session()->scaleSpeed * now.Length() / speed;
  return DeltaAngle(AngleOf(now), AngleOf(Vec2(path->CalcPositionByDistance(ball->distance + way)) - gun));
}

// Replaces `best` if a shot from this place of the gun is worth more. The directions beside a shot count, too, since a thumb
// doesn't aim exactly. `malus` is the cost of moving the gun there.
void FindBest(Shot& best, Object* holder, float malus) {
  BaseGun* gun = Session()->BaseGun;
  Vec2 place = holder->Position();
  std::vector<Sight> sights;
  for (int i = 0; i < DIRECTIONS; i++) sights.push_back(Look(place, float(i) * 360 / DIRECTIONS));
  for (bool swap : {false, true}) {
    if (swap && gun->HasBooster()) continue;
    BallStyle color = ColorOf(swap ? gun->GetNextBall() : gun->GetCurrentBall());
    std::vector<float> worths;
    for (const Sight& sight : sights) worths.push_back(sight.WorthFor(color));
    for (size_t i = 0; i < DIRECTIONS; i++) {
      float beside = worths[(i + 1) % DIRECTIONS] + worths[(i + DIRECTIONS - 1) % DIRECTIONS];
      float worth = 0.6f * worths[i] + 0.2f * beside - malus - (swap ? 0.3f : 0);
      if (worth <= best.worth) continue;
      float lead = sights[i].ball ? LeadTo(sights[i].ball, place) : 0;
      best = {worth, holder, float(i) * 360 / DIRECTIONS + lead, swap};
    }
  }
}

// How many coins a power ball would bring: those beside it, and those of fairies that it sets free.
int CoinsBeside(const BallController* ball) {
  int coins = 0;
  for (int i : {-2, -1, 1, 2}) {
    const BallController* other = ball->PathController->BallAt(ball->IndexOnPath + i);
    coins += other && (other->fixedBallInfo.style == BallStyle::Coin || other->fixedBallInfo.style == BallStyle::Sprite);
  }
  return coins;
}

// For the gun that mines coins: takes the nearest coin, or dynamite with several coins around it.
void FindCoin(Shot& best, const GoldMiningGunController* miner) {
  Vec2 place = miner->object->Position();
  for (int i = 0; i < DIRECTIONS; i++) {
    float angle = float(i) * 360 / DIRECTIONS;
    CastHit hit = Physics::CircleCast(place + Direction(angle) * miner->min, 0.2f, Direction(angle), miner->max,
                                      Session()->ballAndObstacleMask);
    auto* ball = hit ? hit.Get<BallController>() : nullptr;
    if (!ball || !ball->PathController) continue;
    int coins = ball->ball->isPower ? CoinsBeside(ball) : ball->fixedBallInfo.style == BallStyle::Coin;
    if (coins == 0) continue;
    if (float worth = miner->max - hit.distance + float(coins); worth > best.worth)
      best = {worth, nullptr, angle + LeadTo(ball, place, miner->speedForward), false};
  }
}

// The object at whose place the gun stands: its holder, or the gun itself if it slides and so has no holder.
Object* Stand() {
  const BaseGun* gun = Session()->BaseGun;
  return Session()->levelConfig->towerMoveType == GunType::Slide ? gun->object : gun->holder.Get();
}

Shot BestShot() {
  RollixController* session = Session();
  Shot best;
  if (auto* miner = session->CurrentGun()->Get<GoldMiningGunController>()) {
    FindCoin(best, miner);
    return best;
  }
  FindBest(best, Stand(), 0);
  if (session->levelConfig->towerMoveType != GunType::Static) return best;
  for (const Ref<Object>& holder : session->gunHolders)
    if (holder.Get() != session->BaseGun->holder.Get()) FindBest(best, holder, 1);
  return best;
}

// ---- Touches

void Touch(Vec2 place) {
  Input::Press(Session()->MainCamera->WorldToScreen(place));
  Bed::Frames(2);
  Input::Release();
  Bed::Frames();
}

// Shoots in this direction. If the gun moves meanwhile, the thumb moves along with it.
void ShootAlong(Vec2 direction) {
  auto place = [=] {
    return Session()->MainCamera->WorldToScreen(Vec2(Session()->CurrentGun()->object->Position()) + direction * THUMB);
  };
  Input::Press(place());
  Bed::Frames();
  Input::MoveTo(place());
  Bed::Frames();
  Input::MoveTo(place());
  Input::Release();
  Bed::Frames();
}

bool CanShoot() {
  RollixController* session = Session();
  BaseGun* gun = session->CurrentGun();
  if (!session->CanShoot() || session->isTutorialRunning() || !session->IsStartPushDone() || StreakStartLevel::IsStreakShowing ||
      !gun || gun->isShock || gun->isLocked)
    return false;
  return std::ranges::all_of(BallController::InFlight(), &BallController::isDestroyByBot);
}

// ---- Lessons

// Does what a lesson asks for: taps the only button that can be pressed, or the place where the hand or the arrow points.
void Learn() {
  const BaseUIMenu* card = CanvasManager::IsSpecificUIShown(NewItemPopup::identifier);
  if (!card && !Session()->isTutorialRunning() && !Session()->IsLockBoosterActive() && !StreakStartLevel::IsStreakShowing) return;
  if (card && card->IsClosing()) return;
  for (const char* path :
       {"NewItemPopup/ButtonQuit", "BoosterTutorial/btnBooster", "IngameMenu/lightButton", "IngameMenu/drillBack"})
    if (const Object* button = Bed::Find(path); button && Bed::WhyNotTap(button).empty()) return Bed::Tap(path);
  for (const char* path : {"NewItemPopup/hand", "NewItemPopup/arrow", "BoosterTutorial/hand", "IngameMenu/tutorial/hand"})
    if (const Object* sign = Bed::Find(path)) return Touch(sign->Position());
}

bool CanPlay() {
  Learn();
  return CanShoot();
}

// ---- Boosters

// The ball that is nearest to its hole. nullptr unless a chain has come so far that it is dangerous.
BallController* Threat() {
  BallController* threat = nullptr;
  float least = 0;
  for (const Ref<PathController>& path : Session()->curveControllers) {
    BallController* first = path->BallAt(0);
    float left = first ? path->totalLength - first->distance : 0;
    if (first && first->distance > path->trueDangerLength && (!threat || left < least)) threat = first, least = left;
  }
  return threat;
}

bool TapBooster(BoosterType type) {
  for (const Ref<IngameMenu_BoosterButtonObj>& button : IngameMenu::I->boosterItemList) {
    bool there = button->numberTextContainer->ActiveInTree() || button->endlessIcon->ActiveInTree();
    if (button->type != type || !there) continue;
    Touch(button->object->Position());
    Bed::Frames(20);
    return true;
  }
  return false;
}

bool UseBooster() {
  Ref<BallController> threat = Threat();
  if (!threat || Session()->CurrentGun()->HasBooster()) return false;
  if (TapBooster(BoosterType::TNT)) {
    bool reachesBalls = Bed::Find("IngameMenu/lightButton");
    const char* answer = reachesBalls ? "IngameMenu/lightButton" : "IngameMenu/drillBack";
    Bed::Run(0.3);  // Until the button can be pressed.
    if (const Object* button = Bed::Find(answer); button && Bed::WhyNotTap(button).empty()) Bed::Tap(answer);
    if (reachesBalls) return true;
  }
  if (!LevelBoosters::IsClockBoosterActive() && TapBooster(BoosterType::Clock)) return true;
  if (TapBooster(BoosterType::ColorBomb)) return true;
  if (!TapBooster(BoosterType::Hammer)) return false;
  Touch(threat->object->Position());
  return true;
}

Vec2 WayTo(Object* aim) { return (Vec2(aim->Position()) - Vec2(Session()->CurrentGun()->object->Position())).Normalized(); }

void ShootBlindly(std::optional<Vec2> spot) {
  if (spot) Bed::Tap(*spot);
  else ShootAlong(WayTo(BaseBoss::current->object));
}

// Takes the shot. If a popup opens meanwhile, the remaining touches are left out, since they would hit the popup.
void Take(const Shot& shot, float error) {
  Object* gun = Session()->BaseGun->object;
  if (shot.holder && shot.holder != Stand()) Touch(shot.holder->Position());
  if (shot.swap && !Session()->IsCovered()) Touch(gun->Position());
  if (!Session()->IsCovered()) ShootAlong(Direction(shot.angle + error));
}
}  // namespace

void AutoPlayer::WaitForStart() {
  auto started = [] {
    return !BaseMenu::IsShow(LoadingMenu::identifier) && (Session()->isLevelLoaded() || BaseMenu::IsShow(MainMenu::identifier));
  };
  Bed::Until(started, 60, "home screen or level");
  Bed::Frames(2);
}

void AutoPlayer::WaitForPlay() { Bed::Until(&CanPlay, 60, "level to play"); }

static void LeaveLevel() {
  AutoPlayer::WaitForStart();
  if (Session()->isLevelLoaded()) GameManager::I->StopGame(false);
  BaseMenu::PopAllLayer(eUILayer::Popup);
}

static void StartLevel(int number, bool fromEditor) {
  LeaveLevel();
  Session()->IsPlayFromEditor = fromEditor;
  Session()->LevelIndex = number;
  GameManager::I->StartGame();
}

void AutoPlayer::StartLevel(int number) { ::StartLevel(number, false); }

void AutoPlayer::StartMatch(int number) {
  LeaveLevel();
  Session()->IsPlayFromEditor = false;
  ModePVPSearchMenu::Show({.onFound = Do(GameManager::I.Get(), [number] { GameManager::I->StartPVPGame(number - 1); })});
}

int AutoPlayer::LevelWith(const std::string& what) {
  auto boss = Parse<BossStyle>(what, true);
  auto gun = Parse<GunType>(what, true);
  if (!boss && !gun && what != "Holders") throw BedError("there is no \"" + what + "\" in levels");
  for (const LevelSortingInfor& entry : LevelConfigList::I->levelSortingData) {
    LevelConfig level;
    if (!Json::Read(Resources::Read("Levels/Normal/" + std::to_string(entry.levelConfigIndex), ".txt"), level)) continue;
    bool isStatic = level.towerMoveType == GunType::Static;
    bool fits = boss  ? std::ranges::count(level.bossInfos, *boss, &BossInfos::style) > 0
                : gun ? level.towerMoveType == *gun
                      : isStatic && level.towerInfos.size() > 1;
    if (fits) return entry.levelIndex;
  }
  throw BedError("no level has \"" + what + "\"");
}

namespace {
template <class E>
E Named(const std::string& name) {
  if (std::optional<E> value = Parse<E>(name, true)) return *value;
  throw BedError("there is no " + NamesOf(E()).name + " \"" + name + "\"");
}

// Reads a word such as "Blue2+Ice". Returns how many balls it stands for, and one of them.
std::pair<int, FixedBallInfo> ReadBalls(std::string word) {
  FixedBallInfo ball;
  if (size_t plus = word.find('+'); plus != std::string::npos) {
    ball.obstacle = Named<ExtraObstacleType>(word.substr(plus + 1));
    word.resize(plus);
  }
  std::vector<std::string> parts = Text::Split(word, ':');
  int count = 1;
  if (!Parse<BallStyle>(parts[0], true)) {  // Some names, such as Lava2, end with a digit.
    size_t digits = parts[0].find_last_not_of("0123456789") + 1;
    if (digits < parts[0].size()) count = std::stoi(parts[0].substr(digits));
    parts[0].resize(digits);
  }
  ball.style = ball.clearStyle = Named<BallStyle>(parts[0]);
  if (parts.size() == 2) ball.clearStyle = Named<BallStyle>(parts[1]);
  if (parts.size() == 3)
    for (size_t i : {1, 2, 0, 0}) ball.extraParams.push_back(i ? int(Named<BallStyle>(parts[i])) : 0);
  return {count, ball};
}
}  // namespace

// A path that begins above the gun, and leads one and a half times around it.
static PathInfo WayAroundTheGun() {
  constexpr int PIECES = 16;
  constexpr float TURNS = 1.55f, STEP = TURNS * 2 * PI / PIECES;
  PathInfo path;
  path.dangerLength = 15.9f;
  std::vector<NodeInfo>& nodes = path.nodeGroups.emplace_back().nodeInfos;
  auto add = [&](float piece, float forward) {  // Adds a point of the curve, or a handle of it.
    float part = piece / PIECES, angle = piece * STEP, wide = std::lerp(2.25f, 1.1f, part), high = std::lerp(3.6f, 1.8f, part);
    Vec2 place(wide * std::sin(angle), high * std::cos(angle)), way(wide * std::cos(angle), -high * std::sin(angle));
    nodes.emplace_back().SetPosition(Vec3(place + way * (forward * STEP / 3)));
  };
  for (int i = 0; i <= PIECES; i++) {
    if (i > 0) add(float(i), -1);
    add(float(i), 0);
    if (i < PIECES) add(float(i), 1);
  }
  return path;
}

void AutoPlayer::StartTrial(const std::string& chain) {
  LevelConfig level;
  Json::Read(Resources::Read("Levels/New", ".txt"), level);
  level.ballSpeed = level.nearSpeed = 10;
  PathInfo& path = level.pathInfos.at(0) = WayAroundTheGun();
  for (const std::string& word : Text::Split(chain, ' ')) {
    if (word.empty()) continue;
    if (size_t equals = word.find('='); equals != std::string::npos) {
      std::string name = word.substr(0, equals);
      int value = std::stoi(word.substr(equals + 1));
      if (name == "gunType") level.towerMoveType = GunType(value);
      else if (name == "props") level.extraPropInfos.resize(size_t(value), {ExtraPropType::Bomb, 1});
      else if (name == "speed") level.ballSpeed = level.nearSpeed = value;
      else if (name == "shots") level.stepCount = value, level.stepLimit = true;
      else if (level.levelTargetInfos[0].type != TargetType::Collect)
        level.levelTargetInfos = {{TargetType::Collect, Named<BallStyle>(name), value}};
      else level.levelTargetInfos.push_back({TargetType::Collect, Named<BallStyle>(name), value});
      for (int i = 0; name == "SceneSnow" && i < value; i++) {
        AdornmentInfo& snowman = level.adornmentInfos.emplace_back();
        snowman.style = AdornmentStyle::SceneSnow;
        snowman.SetPosition({float(i) * 0.9f - 0.9f, 0.6f, 0});
      }
      continue;
    }
    if (word.starts_with("gun:")) {
      std::vector<std::string> balls = Text::Split(word, ':');
      for (size_t i = balls.size(); --i > 0;) level.towerBallInfos.push_back({Named<BallStyle>(balls[i])});
      continue;
    }
    auto [count, ball] = ReadBalls(word);
    for (int i = 0; i < count; i++) path.fixedBalls.push_back(ball);
    auto known = [&ball](const BallInfo& info) { return info.style == ball.style; };
    if (IsColor(ball.style) && std::none_of(path.ballInfos.begin(), path.ballInfos.end(), known))
      path.ballInfos.push_back({ball.style, 0});
  }
  constexpr float BALL = 0.45f, CALM = 0.7f;  // CALM: the part of the way to the danger that the chain covers.
  path.startCount = std::min(float(path.fixedBalls.size()) + 4, CALM * path.dangerLength / BALL);
  std::reverse(path.fixedBalls.begin(), path.fixedBalls.end());  // Files list the end of the chain first.

  StartRecord(level);
}

// Writes the level into a file, and starts it as a test play of the level editor.
void AutoPlayer::StartRecord(const LevelConfig& level) {
  constexpr int NUMBER = 1;
  std::string folder = Files::DataFolder();
  Files::Write(folder + "/" + LevelConfigList::I->GetLevelPath(NUMBER - 1) + ".txt", Json::Write(level));
  Preferences::SetText("_LevelFolder", folder);
  Preferences::SetInt("_PlayLevelIndex", NUMBER - 1);
  Session()->ResetLastLoadPath();
  ::StartLevel(NUMBER, true);
}

LevelResult AutoPlayer::Play(const Skill& skill, float mostSeconds) {
  RollixController* session = Session();
  if (!session || !session->isLevelLoaded()) throw BedError("no level is running");
  Random hand(Random::Game().Next());
  LevelResult result;
  auto began = Clock::Time();
  auto hurry = [&, end = began + mostSeconds] {
    if (Clock::Time() > end) throw BedError("level " + std::to_string(session->LevelIndex) + " does not end");
  };
  std::vector<float> reaches;  // How far chains came in each second.
  float lastOpen = 0, nextLook = 0;  // When a shot could last hit a boss, and when to check again.
  int moments = 0, uselessMoments = 0;
  float nextMoment = 0;
  for (float looked = 0; !session->IsEnd(); hurry()) {
    bool ready = CanPlay();
    looked = ready || skill.atBoss ? looked + 1 / 60.0f : 0;
    size_t balls = 0, second = size_t(session->PlayTime);
    reaches.resize(std::max(reaches.size(), second + 1));
    if (BaseBoss::current && session->PlayTime >= nextLook) {
      nextLook = session->PlayTime + 0.2f;
      if (std::ranges::any_of(FindAll<BaseBoss>(), &LiesOpen)) lastOpen = session->PlayTime;
      result.walledOff = std::max(result.walledOff, session->PlayTime - lastOpen);
    }
    if (session->PlayTime >= nextMoment) {
      nextMoment = session->PlayTime + 0.1f;
      if (std::optional<bool> useless = IsUseless()) moments++, uselessMoments += *useless;
    }
    for (const Ref<PathController>& path : session->curveControllers) {
      const BallController* head = path->BallAt(0);
      if (!head) continue;
      balls += path->ballList.size();
      reaches[second] = std::max(reaches[second], head->distance / path->totalLength);
    }
    if (ready && balls <= HARDLY_A_BALL) result.gleaning += 1 / 60.0f;
    if (!ready || looked < skill.pause) {
      Bed::Frames();
      continue;
    }
    looked = 0;
    if (skill.boosters && UseBooster()) {
      result.boosters++;
      continue;
    }
    BallController* threat = session->CurrentGun()->HasBooster() ? Threat() : nullptr;
    if (skill.atBoss && BaseBoss::current) ShootBlindly(skill.spot);
    else if (threat) ShootAlong(WayTo(threat->object));
    else Take(BestShot(), hand.Range(-skill.error, skill.error));
    result.shots++;
  }
  result.seconds = session->PlayTime;
  result.useless = float(uselessMoments) / float(std::max(moments, 1));
  if (!session->levelConfig->bossInfos.empty())
    result.hearts = 1 - float(BossFight::HeartsLeft()) / float(BossFight::TotalHearts());
  for (size_t i = 0; i < reaches.size(); i++) {
    result.reach = std::max(result.reach, reaches[i]);
    if (3 * i >= 2 * reaches.size()) result.lateReach = std::max(result.lateReach, reaches[i]);
  }
  auto isShown = [](const char* popup) { return bool(Bed::Find(popup)); };
  constexpr const char* ENDS[] = {"CompletePopup",  "OutOfMovePopup",      "GameoverPopup",
                                  "ChallengePopup", "ChallengeAlertPopup", "EventInstantShowdownOverPopup"};
  while (std::ranges::none_of(ENDS, isShown)) {
    Bed::Frames();
    // These popups wait for a tap before the level's result.
    if (isShown("PiggyBankRewardPopup/full")) Bed::Tap("PiggyBankRewardPopup/Button");
    if (isShown("EventArcheryArenaRewardPopup")) Bed::Tap(Vec2(540, 300));
    hurry();
  }
  result.level = session->LevelIndex;
  result.won = session->IsPvp() ? session->winner && session->winner == session->BaseGun : session->IsWin();
  result.reason = session->LoseReason;
  result.score = session->Score;
  result.stars = result.won ? GameManager::I->GetStar() : 0;
  result.took = float(Clock::Time() - began);
  result.coins = result.won ? session->coinRewardAmount : 0;
  return result;
}

float AutoPlayer::SecondsToLook() {
  constexpr float MOST = 100;
  WaitForPlay();
  while (!Session()->IsEnd() && Session()->PlayTime < MOST) {
    Learn();  // Closes the card that explains a token.
    Bed::Frames();
  }
  return Session()->PlayTime;
}

std::string LevelResult::ToText() const {
  std::string with = boosters ? Text::Format(", {0} boosters", boosters) : "", end = won ? "win" : "lose (" + NameOf(reason) + ")";
  return Text::Format("{0}: level {1}, {2} stars, score {3}, {4} shots, {5} s{6}", end, level, stars, score, shots, int(seconds),
                      with);
}

static BallController* BallAt(int index) {
  BallController* ball = Session()->curveControllers.at(0)->BallAt(index);
  if (!ball) throw BedError("there is no ball " + std::to_string(index));
  return ball;
}

void AutoPlayer::Fire(int ball) {
  Bed::Until(CanShoot, 10, "the gun to be ready");
  Vec2 gun = Session()->CurrentGun()->object->Position();
  ShootAlong((Vec2(BallAt(ball)->object->Position()) - gun).Normalized());
}

void AutoPlayer::AddProp(const std::string& type, int ball) { BallAt(ball)->AddProp({Named<ExtraPropType>(type), 1}); }
