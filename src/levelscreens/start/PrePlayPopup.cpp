// PrePlayPopup.cpp: shows what awaits the player in a level, and starts it.
#include "levelscreens/start/PrePlayPopup.h"

#include "config/GlobalLooks.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/data/Resources.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "level/config/LevelLooks.h"
#include "level/effects/WorldLight.h"
#include "level/powers/RandomPowwerManager.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/LevelTargets.h"
#include "levelscreens/start/BoosterPrePlayRow.h"
#include "levelscreens/start/PrePlayBest.h"
#include "levelscreens/start/PrePlayStreaks.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/DynamicLiveOpsManager.h"
#include "liveops/streak/EventStreakManager.h"
#include "menus/eventbase/EventBoards.h"
#include "menus/map/InGameLoading.h"
#include "menus/map/LevelDoor.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "sales/GameAds.h"
#include "services/server/InternetChecker.h"
#include "startup/GameManager.h"

FIELDS_OF(PrePlayPopup, textLevelName, world, best, streaks, stars, boosterInforButton, target, targetBeside, powers, board,
          heightWithPowers, heightWithout)
METHODS_OF(PrePlayPopup, OnButtonPlayClick, OnButtonWatchAdsClick, OnClickBoosterInforButton)

void PrePlayPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &PrePlayPopup::OnEventChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &PrePlayPopup::ShowStreakAnew);
}

// The parameter is an Action<> that is called if the player closes the card.
void PrePlayPopup::Init(const MenuParams& initParams) {
  if (!initParams) return;
  quitCallback = initParams.Get<Action<>>(0);
  levelIndex = GameData::I->GetCurrentLevel();
  IsWatchAds = RandomPowwerManager::IsUserPowerFromTutorial = false;
  ShowGoal();
  AnnounceCard();
  textLevelName->SetTerm("LevelNumber", {{"LevelView", std::to_string(levelIndex + 1)}});
  best->Show(levelIndex, difficulty);
  ShowStreak();
  powers->Open(levelIndex + 1, CanOfferVideo());
  Arrange();
  StartRoutine(CRPrepareLevel());
}

// The player comes back from a detour, such as the shop.
void PrePlayPopup::InitAgain() {
  ShowStreak();
  board->UpdateItemList(GlobalLooks::GetLevelHard(difficulty));
  powers->Refresh(CanOfferVideo());
  Arrange();
}

// Creates the menus of the level while the player reads the card. So they cost no time when the level begins.
Routine PrePlayPopup::CRPrepareLevel() {
  constexpr float SECONDS_UNTIL_CARD_IS_OPEN = 0.4f;
  co_await Seconds(SECONDS_UNTIL_CARD_IS_OPEN);
  for (const char* menu : {IngameMenu::identifier, InGameLoading::identifier}) {
    BaseUIMenu* created = BaseMenu::GetMenu(menu) ? nullptr : CanvasManager::TryCacheUI(menu);
    if (created) created->SetActive(false);
    co_await NextFrame();
  }
  ThemeConfigList::FindInstance();
}

// ---- The level

// The level's world and goal. If the level can't be read, the card keeps the picture of the last one. The session has the
// record from now on: the board and the loading screen ask it there.
void PrePlayPopup::ShowGoal() {
  hasGoal = false;
  difficulty = 0;
  Guarded("the level's card", [this] {
    const auto level = RollixController::I->GetLevelConfig(levelIndex);
    difficulty = level->difficulty;
    areShotsLimited = level->LimitsShots();
    for (ShowTargetCollect* goal : {target.Get(), targetBeside.Get()}) goal->SetData(*level);
    hasGoal = true;
    const Res<Sprite> picture = Resources::Load<Sprite>("Worlds/" + level->customBg + "_Title");
    if (picture) world->sprite = picture;
    world->color = WorldLight::I->At(level->customBg, levelIndex + 1);
  });
  GameManager::I->currentDifficultId = difficulty;
  UpdateFollowDifficult(difficulty, true);
}

// Offers that wait for this level begin now. They and the events appear on the board below the card.
void PrePlayPopup::AnnounceCard() {
  const bool isHard = GlobalLooks::GetLevelHard(difficulty);
  DynamicLiveOpsManager::I->CanTrigger("enterPopup/PrePlayPopup", levelIndex);
  for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent())
    event->OnLevelCard(levelIndex, isHard, PrePlayBest::IsFirstTry(levelIndex));
  board->UpdateItemList(isHard);
}

// A power for watching a video. The next one is offered after a won level.
bool PrePlayPopup::CanOfferVideo() {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  return remote.EnableAdsPreplayPowerButton() && remote.PreplayPowerAdsCount() < 1;
}

// The streak's event may end while the card is open, and the network may come or go.
void PrePlayPopup::OnEventChanged(eDynamicEventType type, bool) {
  if (type == EventStreakManager::TYPE) ShowStreakAnew();
}

void PrePlayPopup::ShowStreakAnew() {
  if (IsClosing()) return;
  streaks->Hide();  // The number of crowns is read anew when the strip is switched on again.
  ShowStreak();
  Arrange();
}

void PrePlayPopup::ShowStreak() { streaks->Show(levelIndex, areShotsLimited); }

// ---- Everything finds its place

void PrePlayPopup::Arrange() {
  const float heightOfStreak = streaks->Height();
  ArrangeGoal(heightOfStreak > 0);
  ArrangePanel(heightOfStreak);
}

// Usually the goal is large, below the stars. With a streak it stands beside them, and both are small.
void PrePlayPopup::ArrangeGoal(bool hasStreak) {
  constexpr float SCALE_BESIDE_GOAL = 0.7f, PLACE_BESIDE_GOAL = -172;
  const bool isGoalBesideStars = hasGoal && hasStreak;
  stars->SetLocalScale(isGoalBesideStars ? SCALE_BESIDE_GOAL : 1);
  stars->SetAnchoredPosition({isGoalBesideStars ? PLACE_BESIDE_GOAL : 0, stars->AnchoredPosition().y});
  target->SetActive(hasGoal && !isGoalBesideStars);
  targetBeside->SetActive(isGoalBesideStars);
}

// Powers and a streak share a panel above the play button. The card is as high as they need.
void PrePlayPopup::ArrangePanel(float heightOfStreak) {
  constexpr float HEIGHT_OF_POWERS = 250, GAP = 6, HEIGHT_OF_PLAY_BUTTON = 186, OVERLAP = 52, HEIGHT_OF_LARGE_GOAL = 252;
  const bool hasPowers = powers->object->ActiveSelf();
  boosterInforButton->SetActive(hasPowers && BaseMenu::Exists("Popup/SelectBoosterTutorialPopup"));
  streaks->SetPlace(hasPowers ? HEIGHT_OF_PLAY_BUTTON + HEIGHT_OF_POWERS - OVERLAP : HEIGHT_OF_PLAY_BUTTON);
  const float roomOfStreak = heightOfStreak > 0 ? heightOfStreak + GAP : 0;
  powers->object->SetHeight(HEIGHT_OF_POWERS + roomOfStreak);

  float height = hasPowers ? heightWithPowers : heightWithout;
  if (hasPowers && roomOfStreak > 0) height -= HEIGHT_OF_LARGE_GOAL - roomOfStreak;  // The large goal's room is free.
  object->SetHeight(height);
}

// ---- The player decides

void PrePlayPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = quitCallback});
}

void PrePlayPopup::OnButtonPlayClick() {
  if (IsClosing()) return;
  BGPopup::Deepen();
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] { OnStartGame(); })});
}

void PrePlayPopup::OnStartGame() {
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  const Action<> start = Do(this, [this] {
    powers->Use();
    EventStreakManager::I->GivePowersTo(levelIndex);
    LevelDoor::Begin(levelIndex + 1);
  });
  // An event may have something to show first. It then starts the level itself.
  const bool isStartedByEvent = DynamicEventManager::Any(
      [&](BaseDynamicEvent& event) { return event.ShowBeforeLevel(difficulty, start); });
  if (!isStartedByEvent) start();
}

void PrePlayPopup::OnButtonWatchAdsClick() {
  auto answer = [this](bool watched) {
    if (!watched || IsClosing() || !ActiveInTree()) return;
    IsWatchAds = true;
    GameRemoteConfig::I->SetPreplayPowerAdsCount(GameRemoteConfig::I->PreplayPowerAdsCount() + 1);
    powers->UseAdsPower();
    OnButtonPlayClick();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "buy_power");
}

void PrePlayPopup::OnClickBoosterInforButton() {
  PopupDetour::Go(this, [] { BaseMenu::Show("Popup/SelectBoosterTutorialPopup"); });
}
