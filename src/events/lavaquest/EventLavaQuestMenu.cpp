// EventLavaQuestMenu.cpp: moves the players over the rocks of the lava quest.
#include "events/lavaquest/EventLavaQuestMenu.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "events/lavaquest/EventLavaQuestPopups.h"
#include "events/lavaquest/EventLavaQuestTutorial.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "levelscreens/result/ShowPopupController.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(EventLavaQuestMenu, listLavaItem, listMilestoneLava, configItem, air, lava, monster, splashes, timeBoard,
          textTargetLevelChallenge, textPlayers, textAmount, textHint, crowd, btnTapToContinue, hintInfo, areaTutorial, opening,
          dark)
METHODS_OF(EventLavaQuestMenu, OnPlay, OnInfo)

// ---- Coming and going

void EventLavaQuestMenu::Open() { BaseMenu::Show(identifier, {}, {.isShowBlackUI = false}); }

Task<bool> EventLavaQuestMenu::ShowAfterLevel() {
  if (!Quest().HasNews()) co_return false;
  ShowPopupController::CloseLevel();
  Open();
  co_return true;
}

void EventLavaQuestMenu::Leave() {
  auto* menu = dynamic_cast<EventLavaQuestMenu*>(CanvasManager::IsSpecificUIShown(identifier));
  if (!menu || menu->IsClosing()) return;
  const Action<> forgetFall = [] {
    if (Quest().HasFallen()) Quest().ResetSetting();
  };
  if (!menu->isAfterLevel) return BaseMenu::Hide(identifier, {.onComplete = forgetFall});

  // The menu turns dark, and the home takes its place.
  menu->StartClosing();
  Tweens::Fade(menu->dark, 1, 0.2f).SetRealTime().OnComplete(Do(menu, [forgetFall] {
    forgetFall();
    BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false});  // This also closes the quest's menu.
  }));
}

void EventLavaQuestMenu::HandleSafeChoice() {
  if (hintInfo->ActiveSelf()) OnInfo();
  else Leave();
}

// After a level the player only goes home, which still has to show what that level has brought.
void EventLavaQuestMenu::OnPlay() {
  Leave();
  if (isOverHome) Home::PlayNextLevel();
}

void EventLavaQuestMenu::OnInfo() { hintInfo->SetActive(!hintInfo->ActiveSelf()); }

void EventLavaQuestMenu::OnEnable() {
  Listen(EventLavaQuestManager::OnUpdateLavaQuest, &EventLavaQuestMenu::OnUpdateLavaQuest);
  Listen(BaseDynamicEvent::OnAvailableChanged, &EventLavaQuestMenu::OnEventChanged);
}

// The event is over, paused, or another window has begun.
void EventLavaQuestMenu::OnEventChanged(eDynamicEventType type, bool) {
  if (type != EventLavaQuestManager::TYPE || IsClosing()) return;
  const bool isPaused = Quest().IsTakenOff() && !Quest().isHaveReward();
  if (isPaused && BaseMenu::IsShow(identifier)) Leave();
  else OnUpdateLavaQuest();
}

// If the run has ended while the player looks on, since its time or the wait after a fall is over, the popup for the next
// run opens.
void EventLavaQuestMenu::OnUpdateLavaQuest() {
  if (Quest().HasRun() || !BaseMenu::IsShow(identifier)) return;
  Leave();
  if ((Quest().CanStart() || Quest().saveData.hasRunOut) && MainMenu::IsHomeInFront())
    BaseMenu::Show(EventLavaQuestInfoPopup::identifier);
}

// ---- The run

void EventLavaQuestMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  StopAllRoutines();
  EventLavaQuestManager& quest = Quest();
  const auto& run = quest.saveData;
  const std::string pot = Text::Format("{0:N0}", quest.challengeReward());
  textAmount->SetText(pot);
  textHint->SetTerm("SpaceQuestHint_Name", {{"x", pot}});
  if (quest.HasFallen() && !quest.IsNextRunTooLate()) timeBoard->SetTimeOnline(quest.WaitEnd());
  else if (quest.IsRunning()) timeBoard->SetTimeOnline(quest.RunEnd());
  else timeBoard->SetFinished();
  hintInfo->SetActive(false);

  isAfterLevel = !BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  isOverHome = MainMenu::IsHomeInFront();
  btnTapToContinue->GetInChildren<Label>(true)->SetTerm(isOverHome ? "Play_Name" : "Continue_Name");
  opening->SetActive(isAfterLevel);
  if (isAfterLevel) Get<CanvasGroup>()->alpha = 1;  // The curtain covers the menu until it opens, so that needn't fade in.
  dark->SetAlpha(0);
  areaTutorial->SetActive(false);

  Place(run.shownChallenge);
  if (run.isTutorial) areaTutorial->Begin();
  const int rockOfLastJump = run.levelChallenge + (quest.HasFallen() ? 1 : 0);  // A player who has fallen missed the next rock.
  StartRoutine(CRShow(run.shownChallenge, rockOfLastJump));
}

void EventLavaQuestMenu::Place(int stage) {
  std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  for (size_t i = 0; i < listMilestoneLava.size(); i++) listMilestoneLava[i]->ResetMilestone(int(i) >= stage);
  for (size_t i = 0; i < listLavaItem.size(); i++) {
    const bool isStanding = i < users.size() && users[i].StandsAt(stage);
    listLavaItem[i]->SetItemAtPosition(isStanding ? listMilestoneLava[size_t(stage)]->PlaceOf(i) : nullptr);
    if (isStanding) listLavaItem[i]->UpdateUI(users[i]);
  }
  Tweens::Kill(lava.Get());
  lava->SetAnchoredPosition({0, LavaHeight(stage)});
  textTargetLevelChallenge->SetText(Text::Format("{0}/{1}", stage, EventLavaQuestManager::numberOfLevels));
  ShowPlayers(Quest().GetStanding(stage));
}

void EventLavaQuestMenu::ShowPlayers(int players) {
  textPlayers->SetText(Text::Format("{0}/{1}", players, EventLavaQuestManager::teamSize));
  crowd->fillAmount = float(players) / EventLavaQuestManager::teamSize;
}

float EventLavaQuestMenu::LavaHeight(int stage) const {
  constexpr float BELOW_SHORE = 190, BELOW_ROCK = 330;
  return listMilestoneLava[size_t(stage)]->object->AnchoredPosition().y - (stage == 0 ? BELOW_SHORE : BELOW_ROCK);
}

Routine EventLavaQuestMenu::CRShow(int from, int to) {
  constexpr double SECONDS_FOR_SERVER_TIME = 3;
  btnTapToContinue->SetActive(false);
  co_await Until([this] { return !areaTutorial->object->ActiveSelf(); });

  // When the game has just started, the player's wait may be over already. Only the server's time tells, so it gets a moment
  // to come.
  const double latest = Clock::SinceStart() + SECONDS_FOR_SERVER_TIME;
  co_await Until([latest] { return TimeOnline::IsServerTimeReady() || Clock::SinceStart() > latest; });
  Quest().CheckTimes();
  if (IsClosing()) co_return;
  Quest().SetShown();
  if (to > from) {
    co_await Seconds(0.6);
    co_await CRMove(from, to);
    if (IsClosing()) co_return;
  }
  if (Quest().isHaveReward()) BaseMenu::Show(EventLavaQuestRewardPopup::identifier);
  else if (Quest().HasFallen()) BaseMenu::Show(EventLavaQuestInfoPopup::identifier, {Action<>([] { Leave(); })});
  else btnTapToContinue->SetActive(true);
}

// Takes everybody from the rock `from` to the rock `to`. Then the rocks behind them sink, and the lava rises.
Routine EventLavaQuestMenu::CRMove(int from, int to) {
  constexpr float COUNT_SECONDS = 0.9f, LAVA_DELAY = 0.5f, LAVA_SECONDS = 1.4f;
  co_await CREverybodyJumps(from, to);
  if (!Quest().HasFallen()) {
    textTargetLevelChallenge->SetText(Text::Format("{0}/{1}", to, EventLavaQuestManager::numberOfLevels));
    Tweens::Value(this, Quest().GetStanding(from), Quest().GetStanding(to), COUNT_SECONDS,
                  [this](int players) { ShowPlayers(players); });
  }
  CoreGameSoundExt::PlaySound("RockBallRolling");
  for (int i = from; i < to; i++) listMilestoneLava[size_t(i)]->CheckRemoveMilestone();
  Tweens::MoveAnchoredY(lava, LavaHeight(to), LAVA_SECONDS).SetDelay(LAVA_DELAY).SetEase(eEase::InOutQuad);
  co_await Seconds(LAVA_DELAY + LAVA_SECONDS);
}

// The player jumps first. Those who don't reach the rock fall.
Routine EventLavaQuestMenu::CREverybodyJumps(int from, int to) {
  const std::vector<EventLavaQuestUser> users = Quest().listUserBotView();
  float delay = 0;
  SoundController::I->PlaySound(eSoundInfoType::bubble_bounce);
  for (size_t i = 0; i < users.size() && i < listLavaItem.size(); i++) {
    if (!users[i].StandsAt(from)) continue;
    EventLavaQuestItem& item = *listLavaItem[i];
    if (users[i].StandsAt(to)) item.StartRoutine(item.CRJump(air, listMilestoneLava[size_t(to)]->PlaceOf(i), configItem, delay));
    else StartRoutine(CRSink(int(i), RimOf(from, to, int(i)), LavaHeight(from), delay));
    delay += Random::Engine().Range(configItem.randomDelay.x, configItem.randomDelay.y);
  }
  co_await Seconds(configItem.duraitonMove);
  SoundController::I->PlaySound(eSoundInfoType::bubble_bounce);
  co_await Seconds(delay);
}

// The rim towards the rock `from`. Each item catches it at another point, so that they don't hide each other.
Vec2 EventLavaQuestMenu::RimOf(int from, int to, int index) const {
  constexpr Vec2 NEAREST{196, -34}, BETWEEN_ITEMS{7, -9};  // From the middle of the rock, on its right.
  constexpr int HEIGHTS = 4;
  const Vec2 rock = listMilestoneLava[size_t(to)]->object->AnchoredPosition();
  const bool isOnLeft = listMilestoneLava[size_t(from)]->object->AnchoredPosition().x < rock.x;
  const float x = NEAREST.x + BETWEEN_ITEMS.x * float(index);
  const float y = NEAREST.y + BETWEEN_ITEMS.y * float(index % HEIGHTS);
  return rock + Vec2(isOnLeft ? -x : x, y);
}

Routine EventLavaQuestMenu::CRSink(int index, Vec2 rim, float height, float delay) {
  co_await listLavaItem[size_t(index)]->CRFall(air, rim, height, configItem, delay);
  ParticleSystem* splash = splashes[size_t(index)].Get();
  splash->object->SetAnchoredPosition({rim.x, 0});
  splash->SetActive(false);
  splash->SetActive(true);  // Begins anew.
  Tweens::Kill(monster.Get());
  monster->SetAnchoredPosition({monster->AnchoredPosition().x, 40});
  Tweens::JumpAnchored(monster, monster->AnchoredPosition(), 60, 1, 0.4f);
  CoreGameSoundExt::PlaySoundOne("LavaSplash");
}
