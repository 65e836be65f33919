/*
 * Fills the card of the current level and starts the level from it. UpdateUI reads the level
 * first, since its difficulty, goal and shot limit decide what the streaks, events, board and
 * powers show. Changes of events or of the connection refresh only the streak and the layout that
 * depends on it. Both the play button and a watched video end in OnStartGame, which lets events
 * show something before the level begins. Meanwhile a routine prepares the menus of the level.
 */
#include "gameplay/interface/PrePlayPopup.h"

#include "config/GlobalLooks.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/interface/BoosterPrePlayItem.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/LevelTargets.h"
#include "gameplay/interface/TagHintRewards.h"
#include "gameplay/powers/RandomPowwerManager.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/WorldLight.h"
#include "gameplay/streak/AdditionalMovesStreakPopup.h"
#include "gameplay/streak/EventStreakManager.h"
#include "liveops/DynamicEventManager.h"
#include "liveops/DynamicLiveOpsManager.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/BlockUI.h"
#include "menus/widgets/EventBoards.h"
#include "menus/widgets/PopupDetour.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"
#include "player/LevelUnlockData.h"
#include "player/PuzzleState.h"
#include "shop/sales/GameAds.h"
#include "startup/GameManager.h"

FIELDS_OF(PrePlayPopup, textLevelName, scoreText, world, stars, star, firstTryTag, boosterInforButton, tagHintRewards,
          streakProgress, streakAddMoves, target, targetBeside, powers, board, heightWithPowers, heightWithout)
METHODS_OF(PrePlayPopup, OnButtonPlayClick, OnButtonWatchAdsClick, OnClickBoosterInforButton)

void PrePlayPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &PrePlayPopup::OnEventChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &PrePlayPopup::ShowStreakAnew);
}

// An action is for its end.
void PrePlayPopup::Init(const MenuParams& initParams) {
  // Without parameters nothing is filled in, and an earlier quitCallback stays.
  if (!initParams) return;
  quitCallback = initParams.Get<Action<>>(0);
  UpdateUI(true);
  StartRoutine(CRPrepareLevel());
}

void PrePlayPopup::InitAgain() {
  ShowStreak();
  UpdateUI(false);
}

// While he reads, so that the level begins with a light frame.
Routine PrePlayPopup::CRPrepareLevel() {
  // Waits until the card has opened, then makes at most one menu a frame, so the work is spread
  // out. Menus that exist already are skipped, and new ones are switched off until they are
  // needed.
  constexpr float OPENING = 0.4f;
  co_await Seconds(OPENING);
  for (const char* menu : {IngameMenu::identifier, InGameLoading::identifier}) {
    BaseUIMenu* made = BaseMenu::GetMenu(menu) ? nullptr : CanvasManager::TryCacheUI(menu);
    if (made) made->SetActive(false);
    co_await NextFrame();
  }
  ThemeConfigList::FindInstance();
}

// With `isNewUpdate` the whole card is filled for the current level. Otherwise only the board and
// the powers are refreshed, and levelIndex and `d` keep their values.
void PrePlayPopup::UpdateUI(bool isNewUpdate) {
  const LevelUnlockData* levels = LevelUnlockData::I;
  if (isNewUpdate) {
    levelIndex = GameData::I->GetCurrentLevel();
    IsWatchAds = RandomPowwerManager::IsUserPowerFromTutorial = false;
    // This sets `d`, countsShots and the goal's visibility, so it has to come before ShowStreak,
    // the events and the board, which use them.
    ShowWhatAwaits();
    DynamicLiveOpsManager::I->CanTrigger("enterPopup/PrePlayPopup", levelIndex);  // offers of this level begin now
    // levelIndex counts from 0 and the shown number from 1: index 11 is level 12.
    textLevelName->SetTerm("LevelNumber", {{"LevelView", std::to_string(levelIndex + 1)}});
    int score = levels->GetScore(levelIndex);
    scoreText->SetTerm("BestScore", {{"Score", Text::Format("{0:N0}", score)}});
    scoreText->SetActive(score > 0);
    ShowStreak();
    // A first try is the furthest level, not yet played. The tag also needs its unlock level,
    // while the hint of rewards below does not.
    bool isFirstTry = levels->GetFirstPlay(levelIndex) && levelIndex == GameData::I->MaxLevelPlayed();
    firstTryTag->SetActive(isFirstTry && levelIndex + 1 >= RemoteGates::Now().Unlock_Level_FirstTry);
    if (isFirstTry) tagHintRewards->UpdateUI(d);
    else tagHintRewards->SetActive(false);
    for (BaseDynamicEvent* event : DynamicEventManager::I->GetListBaseEvent())
      event->OnLevelCard(levelIndex, GlobalLooks::GetLevelHard(d), isFirstTry);
    // With 2 stars, positions 0 and 1 are lit and position 2 is not.
    for (size_t i = 0; i < star.size(); i++)
      star[i]->SetSprite(levels->GetStar(levelIndex) > int(i) ? GlobalLooks::I->PopupStarOn : GlobalLooks::I->PopupStarOff);
  }
  board->UpdateItemList(GlobalLooks::GetLevelHard(d));
  ShowPowers(isNewUpdate);
}

// Their panel has room for what a streak brings, too.
void PrePlayPopup::ShowPowers(bool isNewUpdate) {
  constexpr float ROW = 250, GAP = 6, ABOVE_PLAY = 186;
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  // The video is offered only while its count is below 1, and OnButtonWatchAdsClick raises that
  // count.
  powers->UpdateUI(isNewUpdate, levelIndex + 1, remote.EnableAdsPreplayPowerButton() && remote.PreplayPowerAdsCount() < 1);
  // UpdateUI comes first, because afterwards the row's own active state tells whether there are
  // powers at all.
  bool hasPowers = powers->object->ActiveSelf();
  boosterInforButton->SetActive(hasPowers && BaseMenu::Exists("Popup/SelectBoosterTutorialPopup"));
  float room = 0;
  for (Object* streak : {streakProgress.Get(), streakAddMoves->object}) {
    if (streak->ActiveSelf()) room = streak->Size().y + GAP;
    // With powers the streak moves up to 186 + 250 - 52 = 384, above their row; without them it
    // stands at 186.
    streak->SetAnchoredPosition({0, hasPowers ? ABOVE_PLAY + ROW - 52 : ABOVE_PLAY});
  }
  powers->object->SetHeight(ROW + room);
  constexpr float LARGE_GOAL = 252;  // so much higher than the streak may be
  // A streak 200 high makes room 206, so the card loses 252 - 206 = 46: from 1160 to 1114. Without
  // a streak it keeps its full height, as the large goal is then shown.
  object->SetHeight(!hasPowers ? heightWithout : heightWithPowers - (room > 0 ? LARGE_GOAL - room : 0));
}

// The level's world and goal. A level that can't be read keeps the picture of the one before.
void PrePlayPopup::ShowWhatAwaits() {
  target->SetActive(false);
  targetBeside->SetActive(false);
  // Hidden goals and difficulty 0 are what remains if the level can't be read.
  d = 0;
  Guarded("the level's card", [this] {
    auto level = RollixController::I->GetLevelConfig(levelIndex);
    d = level->difficulty;
    countsShots = level->stepLimit && level->stepCount > 0;
    // Both goals get the data, but only one is switched on. ShowStreak decides later which of them
    // stays.
    for (ShowTargetCollect* goal : {target.Get(), targetBeside.Get()}) goal->SetData(*level);
    target->SetActive(true);
    // The picture changes only if there is one for this world; the tint is set either way.
    if (Res<Sprite> view = Resources::Load<Sprite>("Worlds/" + level->customBg + "_Title")) world->sprite = view;
    world->color = WorldLight::I->At(level->customBg, levelIndex + 1);
  });
  // Outside of the guarded part, so that the rest of the game also learns of difficulty 0 after a
  // failed read.
  GameManager::I->currentDifficultId = d;
  UpdateFollowDifficult(d, true);
}

// The streak may have ended while the card lay open.
void PrePlayPopup::OnEventChanged(eDynamicEventType type, bool) {
  if (type == EventStreakManager::TYPE) ShowStreakAnew();
}

void PrePlayPopup::ShowStreakAnew() {
  // Events and the connection can change while the card closes, and its layout is then left alone.
  if (IsClosing()) return;
  streakProgress->SetActive(false);  // it counts anew
  ShowStreak();
  ShowPowers(false);
}

// Replays of earlier levels don't count, nor does play without a connection. That is why a change
// of the connection calls ShowStreakAnew.
bool PrePlayPopup::CountsForStreak() const { return levelIndex == GameData::I->MaxLevelPlayed() && DeviceInfo::Online(); }

void PrePlayPopup::ShowStreak() {
  const EventStreakManager& streak = *EventStreakManager::I;
  bool counts = CountsForStreak();
  streakProgress->SetActive(counts && streak.isCrownUnlocked());
  streakAddMoves->SetActive(counts && streak.isMoveUnlocked());
  streakAddMoves->Show(countsShots);
  constexpr float SMALL = 0.7f, ASIDE = -172;
  // Either goal may be the visible one from the call before, so both are asked before they are
  // switched. This lets the goal move back when the streak ends.
  bool hasGoal = target->object->ActiveSelf() || targetBeside->object->ActiveSelf();
  bool isBeside = hasGoal && (streakProgress->ActiveSelf() || streakAddMoves->object->ActiveSelf());
  stars->SetLocalScale(isBeside ? SMALL : 1);
  stars->SetAnchoredPosition({isBeside ? ASIDE : 0, stars->AnchoredPosition().y});
  target->SetActive(hasGoal && !isBeside);
  targetBeside->SetActive(isBeside);
}

void PrePlayPopup::HandleSafeChoice() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = quitCallback});
}

void PrePlayPopup::OnButtonPlayClick() {
  if (IsClosing()) return;
  BGPopup::Deepen();
  // The level starts only when the card is hidden. The IsClosing check above keeps a second tap
  // from starting it twice.
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] { OnStartGame(); })});
}

// What an event has to show comes first.
void PrePlayPopup::OnStartGame() {
  PuzzleState::PlayingMode = PuzzleState::ePlayingMode::Normal;
  Action<> start = Do(this, [this] {
    powers->Use();
    EventStreakManager::I->GivePowersTo(levelIndex);
    // StartLevel takes the number counted from 1. Powers and the streak's gifts are handed out
    // before it.
    AreaMenuMain::StartLevel(levelIndex + 1);
  });
  // An event that returns true has taken over and holds `start` to call it later. If none does,
  // the level starts at once.
  if (!DynamicEventManager::Any([&](BaseDynamicEvent& event) { return event.ShowBeforeLevel(d, start); })) start();
}

void PrePlayPopup::OnButtonWatchAdsClick() {
  auto answer = [this](bool watched) {
    // The answer may come when the card is closing or gone, and then no power is used and nothing
    // is counted.
    if (!watched || IsClosing() || !ActiveInTree()) return;
    IsWatchAds = true;
    GameRemoteConfig::I->SetPreplayPowerAdsCount(GameRemoteConfig::I->PreplayPowerAdsCount() + 1);
    powers->UseAdsPower();
    // Goes the same way as a tap on play, so that events still get their turn.
    OnButtonPlayClick();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), identifier, "buy_power");
}

void PrePlayPopup::OnClickBoosterInforButton() {
  PopupDetour::Go(this, [] { BaseMenu::Show("Popup/SelectBoosterTutorialPopup"); });
}
