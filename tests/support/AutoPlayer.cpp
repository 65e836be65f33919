// AutoPlayer.cpp: starts levels, and plays them with touches of the screen.
#include "support/AutoPlayer.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/boosters/LevelBoosters.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/chain/PathController.h"
#include "level/config/LevelConfigList.h"
#include "level/guns/GoldMiningGunController.h"
#include "level/powers/StreakStartLevel.h"
#include "levelscreens/duel/ModePVPSearchMenu.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"
#include "levelscreens/lessons/NewItemPopup.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "startup/GameManager.h"
#include "support/Bed.h"
#include "support/BestShot.h"
#include "support/FileCopies.h"
#include "support/GameWatch.h"
#include "support/Named.h"
#include "support/TrialLevel.h"

namespace {
// ---- Touches

void Touch(Vec2 place) {
  // Input takes pixels, while `place` is in the units of the level, so the camera converts it. The
  // finger stays down for two frames and gets one more after the release, so the game sees press
  // and release in different frames.
  Input::Press(Session()->MainCamera->WorldToScreen(place));
  Bed::Frames(2);
  Input::Release();
  Bed::Frames();
}

// Shoots in this direction. If the gun moves meanwhile, the thumb moves along with it.
void ShootAlong(Vec2 direction) {
  // In units of the level, since it is added to the gun's position before the camera converts the
  // sum to pixels.
  constexpr float THUMB = 1.6f;  // From the gun's middle to where the thumb touches.
  // Reads the gun's position anew at each call, so the line from gun to thumb keeps its direction
  // even while the gun slides.
  auto place = [=] {
    return Session()->MainCamera->WorldToScreen(Vec2(Session()->CurrentGun()->object->Position()) + direction * THUMB);
  };
  Input::Press(place());
  Bed::Frames();
  Input::MoveTo(place());
  Bed::Frames();
  // No frame runs between this move and the release, so the thumb lifts exactly where the gun's
  // present position puts it.
  Input::MoveTo(place());
  Input::Release();
  Bed::Frames();
}

// Tells whether a shot would be accepted now. It changes nothing, while CanPlay may touch the
// screen first.
bool CanShoot() {
  RollixController* session = Session();
  BaseGun* gun = session->CurrentGun();
  if (!session->CanShoot() || session->isTutorialRunning() || !session->IsStartPushDone() || StreakStartLevel::IsStreakShowing ||
      !gun || gun->isShock || gun->isLocked)
    return false;
  // With nothing in flight this is true. A ball in flight that is not marked isDestroyByBot holds
  // the next shot back.
  return std::ranges::all_of(BallController::InFlight(), &BallController::isDestroyByBot);
}

// ---- Lessons

// Does what a lesson asks for: taps the only button that can be pressed, or the place where the hand or the arrow points.
void Learn() {
  const BaseUIMenu* card = CanvasManager::IsSpecificUIShown(NewItemPopup::identifier);
  // Without a card, a lesson, a locked booster or the show of a streak there is nothing to learn,
  // and the screen must not be touched.
  if (!card && !Session()->isTutorialRunning() && !Session()->IsLockBoosterActive() && !StreakStartLevel::IsStreakShowing) return;
  // A card that is closing needs no further tap, so the next call looks again.
  if (card && card->IsClosing()) return;
  // The order decides if several buttons could be pressed. One call makes at most one tap, because
  // the tap runs frames and the lesson may have moved on by then.
  for (const char* path :
       {"NewItemPopup/ButtonQuit", "BoosterTutorial/btnBooster", "IngameMenu/lightButton", "IngameMenu/drillBack"})
    if (const Object* button = Bed::Find(path); button && Bed::WhyNotTap(button).empty()) return Bed::Tap(path);
  // Reached when none of those buttons can be pressed. The signs stand at the place to touch, so
  // their own position is used.
  for (const char* path : {"NewItemPopup/hand", "NewItemPopup/arrow", "BoosterTutorial/hand", "IngameMenu/tutorial/hand"})
    if (const Object* sign = Bed::Find(path)) return Touch(sign->Position());
}

// As a condition this has a side effect: each call may do one step of a lesson. Learn comes first
// because its touches run frames, and the answer must describe the level after them.
bool CanPlay() {
  Learn();
  return CanShoot();
}

// ---- Boosters

// The ball that is nearest to its hole. nullptr unless a chain has come so far that it is dangerous.
BallController* Threat() {
  BallController* threat = nullptr;
  float least = 0;
  // Compares the heads of all chains by the way that is left, not by the way they have come. With
  // heads at 80 of 100 and at 120 of 150, 20 and 30 are left, so the first is the threat.
  for (const Ref<PathController>& path : Session()->curveControllers) {
    BallController* first = path->BallAt(0);
    // An empty path has no head, and a head that has not passed the path's danger length does not
    // count.
    if (!first || first->distance <= path->drive.trueDangerLength) continue;
    const float left = path->totalLength - first->distance;
    // If two heads are equally near, the one found first stays.
    if (threat && left >= least) continue;
    threat = first;
    least = left;
  }
  return threat;
}

// Returns false without a touch if no button of this type has anything to give, so that UseBooster
// can try the next type.
bool TapBooster(BoosterType type) {
  for (const Ref<IngameMenu_BoosterButtonObj>& button : IngameMenu::I->boosterItemList) {
    // A booster is available if its button shows either a number or the sign for endless use.
    bool there = button->numberTextContainer->ActiveInTree() || button->endlessIcon->ActiveInTree();
    if (button->type != type || !there) continue;
    Touch(button->object->Position());
    // Gives the game time to react, since UseBooster looks right afterwards for the buttons that
    // the tap brings up.
    Bed::Frames(20);
    return true;
  }
  return false;
}

// Tries TNT, clock, color bomb and hammer in this order, and returns true as soon as one is used.
// If it returns false, Play takes a shot instead.
bool UseBooster() {
  Ref<BallController> threat = Threat();
  // A booster that is already in the gun has to be shot first. TakeShot aims it at the threat.
  if (!threat || Session()->CurrentGun()->HasBooster()) return false;
  if (TapBooster(BoosterType::TNT)) {
    // Looked up once, before the wait, so that the button tapped and the value returned below
    // belong to the same finding. Without lightButton the player goes back, and tries the next
    // booster.
    bool reachesBalls = Bed::Find("IngameMenu/lightButton");
    const char* answer = reachesBalls ? "IngameMenu/lightButton" : "IngameMenu/drillBack";
    Bed::Run(0.3);  // Until the button can be pressed.
    if (const Object* button = Bed::Find(answer); button && Bed::WhyNotTap(button).empty()) Bed::Tap(answer);
    if (reachesBalls) return true;
  }
  if (!LevelBoosters::IsClockBoosterActive() && TapBooster(BoosterType::Clock)) return true;
  if (TapBooster(BoosterType::ColorBomb)) return true;
  // The hammer needs a second touch, on the ball it shall hit.
  if (!TapBooster(BoosterType::Hammer)) return false;
  Touch(threat->object->Position());
  return true;
}

// The direction from the gun to the object, with length 1, as ShootAlong needs it to put the thumb
// at a fixed distance.
Vec2 WayTo(Object* aim) { return (Vec2(aim->Position()) - Vec2(Session()->CurrentGun()->object->Position())).Normalized(); }

void ShootBlindly(std::optional<Vec2> spot) {
  // The spot is in units of the canvas, as Bed::Tap takes it, while a boss has a place in the
  // level and is aimed at from the gun.
  if (spot) Bed::Tap(*spot);
  else ShootAlong(WayTo(BaseBoss::current->object));
}

// Takes the shot. If a popup opens meanwhile, the remaining touches are left out, since they would hit the popup.
void Take(const Shot& shot, float error) {
  Object* gun = Session()->BaseGun->object;
  // The gun has to stand at the holder for which the angle was found, so this touch comes first.
  // It is left out if the gun is there already.
  if (shot.holder && shot.holder != PlaceOfGun()) Touch(shot.holder->Position());
  // A touch on the gun itself swaps its two balls. The position is read only now, because the
  // touch before may have moved the gun.
  if (shot.swap && !Session()->IsCovered()) Touch(gun->Position());
  if (!Session()->IsCovered()) ShootAlong(Direction(shot.angle + error));
}
}  // namespace

void AutoPlayer::WaitForStart() {
  auto started = [] {
    // The loading popup must be gone, and one of the two possible places reached: a level or the
    // home screen.
    return !BaseMenu::IsShow(LoadingMenu::identifier) && (Session()->isLevelLoaded() || BaseMenu::IsShow(MainMenu::identifier));
  };
  Bed::Until(started, 60, "home screen or level");
  Bed::Frames(2);
}

// Each check runs Learn too, so lessons at the start of a level are worked through while this
// waits.
void AutoPlayer::WaitForPlay() { Bed::Until(&CanPlay, 60, "level to play"); }

static void LeaveLevel() {
  AutoPlayer::WaitForStart();
  if (Session()->isLevelLoaded()) GameManager::I->StopGame(false);
  // Play leaves the popup at a level's end open. Without this it would still be there when the
  // next level starts.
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
  // A match may follow StartDesign, which sets this flag.
  Session()->IsPlayFromEditor = false;
  // The level starts only when the search reports an opponent, so this returns before the duel
  // runs. StartPVPGame counts from 0: level 5 is passed as 4.
  ModePVPSearchMenu::Show({.onFound = Do(GameManager::I.Get(), [number] { GameManager::I->StartPVPGame(number - 1); })});
}

int AutoPlayer::LevelWith(const std::string& what) {
  // One name is tried as a boss and as a kind of gun. If it were both, the boss would decide.
  auto boss = Parse<BossStyle>(what, true);
  auto gun = Parse<GunType>(what, true);
  if (!boss && !gun && what != "Holders") throw BedError("there is no \"" + what + "\" in levels");
  for (const LevelSortingInfor& entry : LevelConfigList::I->levelSortingData) {
    LevelConfig level;
    // The file is named by levelConfigIndex, but the result is levelIndex, the number by which the
    // level is started. A level that can't be read is passed over.
    if (!Json::Read(Resources::Read("Levels/Normal/" + std::to_string(entry.levelConfigIndex), ".txt"), level)) continue;
    // This is the answer for "Holders": a gun that does not move by itself, and more than one
    // place for it. A boss or a gun type replaces it below.
    bool fits = level.towerMoveType == GunType::Static && level.towerInfos.size() > 1;
    if (boss) fits = std::ranges::count(level.bossInfos, *boss, &BossInfos::style) > 0;
    else if (gun) fits = level.towerMoveType == *gun;
    if (fits) return entry.levelIndex;
  }
  throw BedError("no level has \"" + what + "\"");
}

void AutoPlayer::StartTrial(const std::string& chain) { StartRecord(TrialLevel(chain)); }

void AutoPlayer::StartDesign(const std::string& folder, int number) {
  // The folder reaches the level through these preferences, so they are written before StartGame
  // runs. The stored index counts from 0, so level 1 is kept as 0.
  Preferences::SetText("_LevelFolder", folder);
  Preferences::SetInt("_PlayLevelIndex", number - 1);
  Session()->ResetLastLoadPath();
  ::StartLevel(number, true);
}

// Stores the record as level 1 of the data folder, and then starts it like a designer's level. A
// second record has the same path as the first.
void AutoPlayer::StartRecord(const LevelConfig& level) {
  constexpr int NUMBER = 1;
  const std::string folder = Files::DataFolder();
  FileCopies::Write(folder + "/" + LevelConfigList::I->GetLevelPath(NUMBER - 1) + ".txt", Json::Write(level));
  StartDesign(folder, NUMBER);
}

// ---- Playing

namespace {
// A type of its own lets PlayFor catch the end of the time, while every other BedError still
// reaches the test.
struct TimeOver : BedError {
  using BedError::BedError;
};

void TakeShot(const AutoPlayer::Skill& skill, Random& hand) {
  // A booster in the gun is meant for the dangerous chain. If no chain is dangerous any more, the
  // usual best shot is taken.
  const BallController* threat = Session()->CurrentGun()->HasBooster() ? Threat() : nullptr;
  if (skill.atBoss && BaseBoss::current) ShootBlindly(skill.spot);
  else if (threat) ShootAlong(WayTo(threat->object));
  else Take(BestShot(), hand.Range(-skill.error, skill.error));
}

// Waits for the popup that shows how the level has ended. `checkTime` is called in each frame, and throws if it takes too long.
void WaitForEndPopup(const std::function<void()>& checkTime) {
  constexpr const char* ENDS[] = {"CompletePopup",  "OutOfMovePopup",      "GameoverPopup",
                                  "ChallengePopup", "ChallengeAlertPopup", "EventInstantShowdownOverPopup"};
  auto isShown = [](const char* popup) { return bool(Bed::Find(popup)); };
  // Checked before the first frame, so a popup that is already open ends the wait at once.
  while (std::ranges::none_of(ENDS, isShown)) {
    Bed::Frames();
    // These popups wait for a tap before the level's result.
    if (isShown("PiggyBankRewardPopup/full")) Bed::Tap("PiggyBankRewardPopup/Button");
    if (isShown("EventArcheryArenaRewardPopup")) Bed::Tap(Vec2(540, 300));
    checkTime();
  }
}
}  // namespace

// Each round of the loop either lets one frame pass, uses a booster or takes a shot. The last two
// run frames themselves, so the level moves on in every case.
LevelResult AutoPlayer::Play(const Skill& skill, float mostSeconds) {
  constexpr float FRAME = 1 / 60.0f;  // Seconds.
  const RollixController* session = Session();
  if (!session || !session->isLevelLoaded()) throw BedError("no level is running");
  // The player's misses come from a generator of their own, which takes its seed from the game's.
  // The same seed for Bed::Start so gives the same misses, and aiming costs the game's generator
  // just one number.
  Random hand(Random::Game().Next());
  LevelResult result;
  GameWatch watch;
  const double began = Clock::Time();
  // Used in the loop below and while waiting for the popup, so the limit covers the closing show
  // as well.
  auto checkTime = [&] {
    if (Clock::Time() > began + mostSeconds) throw TimeOver("level " + std::to_string(session->LevelIndex) + " does not end");
  };
  float looked = 0;  // For how many seconds the player has looked at the level since the last shot.
  while (!session->IsEnd()) {
    const bool canPlay = CanPlay();
    // The time starts again whenever the player can't shoot, so a pause of 0.5 means about 30
    // frames in a row in which a shot was possible. With `atBoss` the time also runs on while the
    // gun isn't ready.
    looked = canPlay || skill.atBoss ? looked + FRAME : 0;
    watch.Look(canPlay);
    if (!canPlay || looked < skill.pause) {
      Bed::Frames();
    } else if (skill.boosters && UseBooster()) {
      looked = 0;
      result.boosters++;
    } else {
      looked = 0;
      TakeShot(skill, hand);
      result.shots++;
    }
    checkTime();
  }
  watch.Fill(result);
  // Read before the closing show, which `took` includes.
  result.seconds = session->PlayTime;
  // Example: with 6 hearts in all and 2 left, the player took 1 - 2/6, about 0.67. Levels without
  // a boss keep 0, which also avoids a division by zero.
  if (!session->levelConfig->bossInfos.empty())
    result.hearts = 1 - float(BossFight::HeartsLeft()) / float(BossFight::TotalHearts());
  // Score, stars and coins are read after this, so that they include what the closing show adds.
  WaitForEndPopup(checkTime);
  result.level = session->LevelIndex;
  // In a duel the winner must be the player's gun. If there is no winner, the duel counts as not
  // won.
  result.won = session->IsPvp() ? session->winner && session->winner == session->BaseGun : session->IsWin();
  result.reason = session->LoseReason;
  result.score = session->Score;
  result.stars = result.won ? GameManager::I->GetStar() : 0;
  result.took = float(Clock::Time() - began);
  result.coins = result.won ? session->coinRewardAmount : 0;
  return result;
}

void AutoPlayer::PlayFor(float seconds) {
  try {
    // The result is dropped. If the level ends in time, Play also waits for the closing popup
    // before this returns.
    Play({}, seconds);
  } catch (const TimeOver&) {
    // The caller goes on in the middle of the level.
  }
}

float AutoPlayer::SecondsToLook() {
  constexpr float MOST = 100;
  WaitForPlay();
  // A result below 100 means that the level ended by itself.
  while (!Session()->IsEnd() && Session()->PlayTime < MOST) {
    Learn();  // Closes the card that explains a token.
    Bed::Frames();
  }
  return Session()->PlayTime;
}

std::string LevelResult::ToText() const {
  const std::string end = won ? "win" : "lose (" + NameOf(reason) + ")";
  // Left out if no booster was used, so the text then ends with the seconds, which are cut to a
  // whole number: 58.9 becomes 58.
  const std::string with = boosters ? Text::Format(", {0} boosters", boosters) : "";
  return Text::Format("{0}: level {1}, {2} stars, score {3}, {4} shots, {5} s{6}", end, level, stars, score, shots, int(seconds),
                      with);
}

static BallController* BallAt(int index) {
  BallController* ball = Session()->curveControllers.at(0)->BallAt(index);
  if (!ball) throw BedError("there is no ball " + std::to_string(index));
  return ball;
}

// Waits first and reads both positions afterwards, since the chain moves on during the wait.
// Lessons are not answered here, so a running one makes the wait fail after 10 seconds.
void AutoPlayer::Fire(int ball) {
  Bed::Until(CanShoot, 10, "the gun to be ready");
  Vec2 gun = Session()->CurrentGun()->object->Position();
  ShootAlong((Vec2(BallAt(ball)->object->Position()) - gun).Normalized());
}

void AutoPlayer::AddProp(const std::string& type, int ball) { BallAt(ball)->AddProp({Named<ExtraPropType>(type), 1}); }
