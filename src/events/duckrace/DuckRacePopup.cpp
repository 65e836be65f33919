// DuckRacePopup.cpp: lets the ducks swim, and tells the player how the race stands.
#include "events/duckrace/DuckRacePopup.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/duckrace/DuckRaceManager.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/LevelStatus.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/RewardTurns.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/RankList.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/accounts/AvatarItem.h"

FIELDS_OF(DuckRaceInfoPopup, timeBoard, text, txtStage, play, prize)
FIELDS_OF(DuckRaceTrack, moveDuration, board, medal, road, duckRun, duckAnim, idleAnimationName, runAnimationName, textUserName,
          textNode, textPlaces, avatarItem, othersBoard, ownBoard)
FIELDS_OF(DuckRaceUVScroller, img, speed)
FIELDS_OF(DuckRacePopup, RaceTrack, timeBoard, textInfo, txtStage, play, rewardColumn)
METHODS_OF(DuckRaceInfoPopup, OnPlay)
METHODS_OF(DuckRaceTrack, OnMedalClick)
METHODS_OF(DuckRacePopup, OnPlay, OnInfo)
eDynamicEventType DuckRaceInfoPopup::eventType() const { return DuckRaceManager::TYPE; }
eDynamicEventType DuckRacePopup::eventType() const { return DuckRaceManager::TYPE; }

// The number of the race that the player is in. `totalWinCount` counts a race as soon as the player's duck has arrived, but the
// next race comes only after the prize.
static void ShowStage(Label& text) {
  const DuckRaceManager& race = *DuckRaceManager::I;
  const int stage = race.HasPrize() ? race.saveData.totalWinCount : race.saveData.totalWinCount + 1;
  text.SetTerm("DuckRaceStage_Name", {{"Stage", std::to_string(stage)}});
}

// ---- The invitation

void DuckRaceInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  const DuckRaceManager& race = *DuckRaceManager::I;
  UpdateUI();
  ShowStage(*txtStage);
  const std::vector<PrimitiveRewardInfo> firstPrize = race.GetPrize(0);
  GlobalRewards::Items items;
  GlobalRewards::UpdateRewardItemChest(firstPrize, items, prize, {.minWidth = 440});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(firstPrize[i]);
}

void DuckRaceInfoPopup::UpdateUI() {
  const DuckRaceManager& race = *DuckRaceManager::I;
  race.ShowTimeOn(*timeBoard);
  const bool canStart = !race.IsRunning() && race.HasTimeForRace();
  text->SetTerm(race.IsRunning() || canStart ? "DuckRaceText_Name" : "DuckRaceLate_Name");
  play->GetInChildren<Label>()->SetTerm(canStart ? "DuckRaceStart_Name" : "Continue_Name");
}

void DuckRaceInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void DuckRaceInfoPopup::OnPlay() {
  if (DuckRaceManager::I->IsRunning()) return HandleSafeChoice();
  BaseMenu::Hide(identifier, {.onComplete = [] {
    DuckRaceManager::I->StartRace();
    if (DuckRaceManager::I->IsRunning()) BaseMenu::Show(DuckRacePopup::identifier);
  }});
}

void DuckRaceInfoPopup::ShowNext() {
  const LevelStatus& session = LevelStatus::Now();
  const bool isAfterLevel = session.isLevelLoaded() && session.IsEnd();
  const bool isRightMoment = MainMenu::IsHomeInFront() || isAfterLevel;
  const bool canStart = DuckRaceManager::I->HasTimeForRace() && !DuckRaceManager::I->IsRunning();
  if (isRightMoment && canStart) BaseMenu::Show(identifier);
}

// Other ducks may have won while the game was closed. Until the player has seen that, no new race begins, and won levels count
// for none.
int DuckRaceInfoPopup::PriorityAtHome() {
  const DuckRaceManager& race = *DuckRaceManager::I;
  if (!race.HasDataDLC()) return 0;
  if (race.HasLost() && race.HasTimeForRace()) return HomeStep::LOST_RACE;
  return race.CanShowInfoPopup() ? 1 : 0;
}

Routine DuckRaceInfoPopup::CRShowAtHome() {
  return Home::CRWaitToShowCounted(DuckRaceManager::I->HasLost() ? DuckRacePopup::identifier : identifier);
}

// ---- The river

void DuckRaceUVScroller::Update() {
  img->part.x = std::fmod(img->part.x + speed.x * Clock::DeltaTime(), 1.0f);
  img->part.y = std::fmod(img->part.y + speed.y * Clock::DeltaTime(), 1.0f);
}

// ---- A lane

constexpr float SECONDS_BEFORE_SWIM = 0.5f;

Vec2 DuckRaceTrack::GetProgress(int score) const {
  const float duckWidth = duckRun->Size().x, length = road->Size().x - duckWidth;
  const int steps = std::min(score, DuckRaceManager::FINISH);
  return {duckWidth / 2 + length * float(steps) / DuckRaceManager::FINISH, duckRun->AnchoredPosition().y};
}

void DuckRaceTrack::SetData(const BotPlayerData& player, int newPlace) {
  place = newPlace;
  board->SetSprite(player.IsPlayer() ? ownBoard : othersBoard);
  const RankPlace shown = RankPlace::Of(player, place + 1);
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(shown.avatarId));
  textUserName->SetText(shown.name);
  textNode->SetText(std::to_string(player.Score));
  const auto& medals = GlobalLooks::I->rankingRaceNumberBG;
  medal->SetSprite(medals.at(std::min(size_t(place), medals.size() - 1)));
  textPlaces->SetText(std::to_string(place + 1));
  medal->object->Parent()->SetActive(DuckRaceManager::I->BearsMedal(player.Id));
  Tweens::Kill(duckRun.Get());
  duckRun->SetAnchoredPosition(GetProgress(player.OldScore));
  duckAnim->Play(idleAnimationName);
  if (player.Score == player.OldScore) return;
  Tweens::MoveAnchored(duckRun, GetProgress(player.Score), moveDuration)
      .SetDelay(SECONDS_BEFORE_SWIM)
      .SetEase(eEase::InOutQuad)
      .OnStart(Do(this, [this] {
    duckAnim->CrossFade(runAnimationName);
  })).OnComplete(Do(this, [this] { duckAnim->CrossFade(idleAnimationName, 0.3f); }));
}

// If the popup is closed while the duck swims, the next opening shows it at its place.
void DuckRaceTrack::OnDisable() { Tweens::Kill(duckRun.Get()); }

void DuckRaceTrack::OnMedalClick() { GetInParents<DuckRacePopup>()->ShowPrize(place, medal->object); }

// ---- The race

struct RaceWords {
  const char *info, *button;
};
static RaceWords WordsFor(const DuckRaceManager& race) {
  if (race.HasPrize()) return {"DuckRace_EndWinInfo", "Claim_Name"};
  if (race.HasLost()) return {"DuckRace_EndInfo", race.HasTimeForRace() ? "DuckRaceAgain_Name" : "Continue_Name"};
  if (race.HasRunOut()) return {"DuckRaceRunOut_Name", "Continue_Name"};
  return {"DuckRaceRules_Name", "Play_Name"};
}

// The event may end while the player looks on, or its tables change.
void DuckRacePopup::OnEventChanged(bool) {
  if (DuckRaceManager::I->IsRunning()) UpdateUI();
}
void DuckRacePopup::OnNextWindow() { BaseMenu::Hide(identifier); }  // The race belonged to the last window.

void DuckRacePopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  UpdateUI();
}

void DuckRacePopup::UpdateUI() {
  DuckRaceManager& race = *DuckRaceManager::I;
  race.UpdateBotScore();
  std::vector<BotPlayerData> players = race.Players();
  std::ranges::stable_partition(players, &BotPlayerData::IsPlayer);  // The player swims in the first lane.
  for (size_t i = 0; i < RaceTrack.size(); i++) {
    RaceTrack[i]->SetActive(i < players.size());
    if (i < players.size()) RaceTrack[i]->SetData(players[i], race.GetMedalRankIndex(players[i].Id));
  }
  const auto hasMoved = [](const BotPlayerData& player) { return player.Score != player.OldScore; };
  if (std::ranges::any_of(players, hasMoved))
    Tweens::DelayedCall(SECONDS_BEFORE_SWIM, Do(this, [] { CoreGameSoundExt::PlaySound("DuckRun"); })).SetTarget(this);
  race.SetSeen();
  ShowStage(*txtStage);
  race.ShowRaceTimeOn(*timeBoard);
  const RaceWords words = WordsFor(race);
  textInfo->SetTerm(words.info);
  play->GetInChildren<Label>()->SetTerm(words.button);
}

void DuckRacePopup::HandleSafeChoice() {
  DuckRaceManager::I->EndLostRace();
  BaseMenu::Hide(identifier);
}

void DuckRacePopup::OnPlay() {
  DuckRaceManager& race = *DuckRaceManager::I;
  if (IsClosing()) return;
  if (race.HasPrize())
    return BaseMenu::Hide(identifier, {.onComplete = [] {
      BaseChestRewardPopup::ShowGiven(DuckRaceManager::I->TakePrize(),
                                      {.chestType = PRIZE_CHEST, .onEnd = &DuckRaceInfoPopup::ShowNext});
    }});
  if (race.HasLost() || race.HasRunOut()) {
    race.EndLostRace();
    return BaseMenu::Hide(identifier, {.onComplete = &DuckRaceInfoPopup::ShowNext});
  }
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void DuckRacePopup::OnInfo() {
  PopupDetour::Go(this, [] { BaseMenu::Show(DuckRaceInfoPopup::identifier); });
}

void DuckRacePopup::ShowPrize(int place, const Object* at) {
  std::vector<PrimitiveRewardInfo> prize = DuckRaceManager::I->GetPrize(place);
  if (prize.empty()) return;
  rewardColumn->SetUI(prize);
  rewardColumn->Show(at);
}

Task<bool> DuckRacePopup::ShowFinish() {
  DuckRaceManager& race = *DuckRaceManager::I;
  const bool isDecidedByThisLevel = race.hasAddPlayerScore && race.State() == DuckRaceEventState::End;
  if (!race.IsAvailable() || !isDecidedByThisLevel) co_return false;
  race.hasAddPlayerScore = false;
  BaseMenu::Show(identifier);
  co_await Until([] { return !CanvasManager::IsPopupShown() && !PopupDetour::IsAway() && !RewardTurns::I->IsShowing(); });
  co_return false;
}
