// EventCollectItemPopup.cpp: the popups of the big catch.
#include "events/items/EventCollectItemPopup.h"

#include "config/rewards/ChestConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/items/EventCollectItemManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/rankings/RankList.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardUserLeagueItem.h"
#include "startup/GameManager.h"

// Shows the contest at home in two popups, and opens them from a button, a tag or the home's own
// steps. The invitation leads to the board through Join. The board draws its rows from the
// manager, and its button plays a level while the event runs but settles the result afterwards.
// Its UpdateUI also brings the opponents up to date and marks the points as shown, so the points
// shown before must be read ahead of it.
FIELDS_OF(EventCollectItemInfoPopup, timeBoard, text, play, listRewardUser)
FIELDS_OF(EventCollectItemPopup, timeBoard, textInfo, ranks, listRewardUser, play)
FIELDS_OF(EventCollectItemMain)
FIELDS_OF(HashTagsEventCollectItems)
METHODS_OF(EventCollectItemInfoPopup, OnJoin)
METHODS_OF(EventCollectItemPopup, OnPlay)
eDynamicEventType EventCollectItemInfoPopup::eventType() const { return EventCollectItemManager::TYPE; }
eDynamicEventType EventCollectItemPopup::eventType() const { return EventCollectItemManager::TYPE; }
eDynamicEventType EventCollectItemMain::eventType() const { return EventCollectItemManager::TYPE; }
eDynamicEventType HashTagsEventCollectItems::eventType() const { return EventCollectItemManager::TYPE; }

// ---- The invitation

void EventCollectItemInfoPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  GlobalRewards::UpdateRewardUserItem(listRewardUser);
  UpdateUI();
}

void EventCollectItemInfoPopup::UpdateUI() {
  const EventCollectItemManager& items = *EventCollectItemManager::I;
  items.ShowTimeOn(*timeBoard);
  // The event can end while the invitation is open. OnEventChanged comes here again, and both
  // texts switch to those for latecomers.
  const bool canJoin = items.IsAvailable();
  text->SetTerm(canJoin ? "CollectItemsInfo_Name" : "CollectItemsLate_Name");
  play->GetInChildren<Label>()->SetTerm(canJoin ? "CollectItemsJoin_Name" : "Continue_Name");
}

void EventCollectItemInfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void EventCollectItemInfoPopup::OnJoin() {
  EventCollectItemManager::I->Join();
  BaseMenu::Hide(identifier, {.onComplete = [] {
    // Join does nothing once the event is unavailable, so this asks whether it worked. If not, the
    // popup just closes.
    if (EventCollectItemManager::I->HasJoined()) BaseMenu::Show(EventCollectItemPopup::identifier);
  }});
}

// The home opens the final board only for players who have won a prize. The others find the result behind the event's
// button.
int EventCollectItemInfoPopup::PriorityAtHome() {
  EventCollectItemManager& items = *EventCollectItemManager::I;
  // WonPrize counts the rank from the opponents' points. With old points it could promise a prize
  // that is already lost.
  if (items.HasResult()) items.UpdateBotScore();
  const bool hasNewPrize = items.HasResult() && items.WonPrize() && !items.saveData.isResultShown;
  if (hasNewPrize && items.HasDataDLC()) return HomeStep::URGENT + 1;
  // Only players who have joined can have a result. A winner for whom HasDataDLC is false
  // therefore gets 0 here, never the invitation.
  return items.canShowPopup() && !items.HasJoined() ? 1 : 0;
}

Routine EventCollectItemInfoPopup::CRShowAtHome() {
  return Home::CRWaitToShowCounted(EventCollectItemManager::I->HasResult() ? EventCollectItemPopup::identifier : identifier);
}

// ---- The board

void EventCollectItemPopup::Awake() {
  GlobalRewards::UpdateRewardUserItem(listRewardUser);
  // Asks the manager at each call, since ReadPrizes can rebuild the prizes while the popup exists.
  ranks->prizesOf = [](int rank) {
    const RankPrize* prize = EventCollectItemManager::I->GetPrize(rank);
    return prize ? prize->rewards : std::vector<PrimitiveRewardInfo>();
  };
}
void EventCollectItemPopup::OnEnable() {
  EventPopup::OnEnable();
  // Calls ShowRows and not UpdateUI, because UpdateUI calls UpdateBotScore, which raises this very
  // event.
  Listen(EventCollectItemManager::OnBoardChanged, &EventCollectItemPopup::ShowRows);
}

void EventCollectItemPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  const EventCollectItemManager& items = *EventCollectItemManager::I;
  // Read before UpdateUI, whose SetSeen overwrites it. If the board showed 12 points last and
  // there are 20 now, the climb begins at the rank that 12 points have among the present
  // opponents.
  const int seenScore = items.saveData.shownScore;
  UpdateUI();
  ranks->Climb(items.GetRank(seenScore), seenScore);
}

void EventCollectItemPopup::OnEventChanged(bool isAvailable) {
  UpdateUI();
  if (!isAvailable) ranks->ShowOwn();
}
void EventCollectItemPopup::OnNextWindow() { BaseMenu::Hide(identifier); }  // The player hasn't joined that one yet.

void EventCollectItemPopup::UpdateUI() {
  EventCollectItemManager& items = *EventCollectItemManager::I;
  // Comes first, as the rank in the text and the button's label depend on the opponents' points.
  items.UpdateBotScore();
  items.SetSeen();
  const bool isOver = items.IsOver();
  items.ShowTimeOn(*timeBoard);
  textInfo->SetTerm(isOver ? "CollectItemsResult_Name" : "CollectItemsText_Name",
                    {{"Rank", std::to_string(items.GetRank(items.score()))}});
  const char* buttonTerm = "Play_Name";
  if (isOver) buttonTerm = items.WonPrize() ? "Claim_Name" : "Continue_Name";
  play->GetInChildren<Label>()->SetTerm(buttonTerm);
  ShowRows();
}

void EventCollectItemPopup::ShowRows() {
  const EventCollectItemManager& items = *EventCollectItemManager::I;
  std::vector<RankPlace> places;
  for (const BotPlayerData& player : items.GetBoard(items.score())) {
    // The place on the board is the rank, so equal points still get different ranks: 9, 7, 7
    // become 1, 2, 3. For the player it agrees with GetRank, since GetBoard inserts the player at
    // that place.
    int rank = int(places.size()) + 1;
    const RankPrize* prize = items.GetPrize(rank);
    places.push_back(RankPlace::Of(player, rank, prize ? prize->chest : eChestType::None));
  }
  ranks->isRunning = !items.IsOver();
  ranks->isOwnFirst = true;
  ranks->Show(places);
}

// A result that brings nothing is settled as the player closes it. Else the event's button would go on calling.
void EventCollectItemPopup::HandleSafeChoice() {
  // The popup can't be closed this way until the climb has ended.
  if (ranks->IsClimbing()) return;
  const EventCollectItemManager& items = *EventCollectItemManager::I;
  const bool isNothingWon = items.HasResult() && !items.WonPrize();
  // Ends in Claim, which marks the result as claimed and, without a prize, opens no chest.
  if (isNothingWon) OnPlay();
  else BaseMenu::Hide(identifier);
}

void EventCollectItemPopup::OnPlay() {
  const EventCollectItemManager& items = *EventCollectItemManager::I;
  Action<> next = [] { Home::PlayNextLevel(); };
  // HasResult has to be asked first, as it implies IsOver. An event that is over without a result,
  // because it was claimed or brought no points, only closes the popup.
  if (items.HasResult()) next = [] { EventCollectItemManager::I->Claim(EventCollectItemManager::eShow::Chest); };
  else if (items.IsOver()) next = {};
  // The next step waits until the popup is hidden, so a chest or a level doesn't open beneath it.
  BaseMenu::Hide(identifier, {.onComplete = next});
}

// ---- Ways to the popups

static void ShowBigCatch() {
  if (!GameManager::CheckNetwork()) return;
  const bool hasJoined = EventCollectItemManager::I->HasJoined();
  BaseMenu::Show(hasJoined ? EventCollectItemPopup::identifier : EventCollectItemInfoPopup::identifier);
}

int EventCollectItemMain::Score() const { return EventCollectItemManager::I->score(); }

void EventCollectItemMain::UpdateUI() {
  ScoreMain::UpdateUI();
  EventCollectItemManager::I->ShowTimeOn(*timeBoard);
}

void EventCollectItemMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  ShowBigCatch();
}

void HashTagsEventCollectItems::Open() { ShowBigCatch(); }
