// AreaMenuRanking_WeeklyContest.cpp: shows the standings of the weekly contest.
#include "events/contest/AreaMenuRanking_WeeklyContest.h"

#include "engine/core/Text.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/contest/WeeklyContestManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/AreaMenuOnlineBase.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "online/accounts/AvatarItem.h"
#include "online/api/OnlineManager.h"

FIELDS_OF(WeeklyContestBoardItem, groupHighlight, avatarItem, textNamePlayer, textScore, chestItem)
METHODS_OF(WeeklyContestBoardItem, OnChest)
FIELDS_OF(AreaMenuRanking_WeeklyContest, timeBoardItem, boardItem, ranks, chestRewardItem, groupContinue, textResult, confetti)
METHODS_OF(AreaMenuRanking_WeeklyContest, OnContinue, ShowRules)

static RankPlace PlaceOf(const BotPlayerData& player) {
  return RankPlace::Of(player, player.Rank, WeeklyContestManager::I->GetChestType(player.Rank));
}

// ---- The first three

void WeeklyContestBoardItem::SetUI(const BotPlayerData& data) {
  RankPlace place = PlaceOf(data);
  // Kept for OnChest, which needs the rank when the chest is tapped later.
  rank = place.rank;
  groupHighlight->SetActive(place.isOwn);
  avatarItem->UpdateUI(ProfileConfig::I->GetAvatar(place.avatarId));
  textNamePlayer->SetText(place.name);
  textScore->SetText(Text::Format("{0:N0}", data.Score));
  chestItem->SetActive(place.chest != eChestType::None);
  chestItem->SetUI(place.chest);
}

// Looks for the page among its parents, so a board item works only somewhere below the page.
void WeeklyContestBoardItem::OnChest() { GetInParents<AreaMenuRanking_WeeklyContest>()->ShowPrizes(rank, chestItem->object); }

// ---- The page

void AreaMenuRanking_WeeklyContest::Awake() {
  ranks->prizesOf = [](int rank) { return WeeklyContestManager::I->GetRewardList(rank); };
}
void AreaMenuRanking_WeeklyContest::OnEnable() {
  // Either event draws the whole page again, so UpdateUI must bear being called repeatedly.
  Listen(WeeklyContestManager::OnBoardChanged, &AreaMenuRanking_WeeklyContest::UpdateUI);
  Listen(OnlineManager::EventOnChangePlayerInfo, &AreaMenuRanking_WeeklyContest::UpdateUI);
}

bool AreaMenuRanking_WeeklyContest::CanShow() const { return WeeklyContestManager::I->CanShowTabAreaRanking(); }
void AreaMenuRanking_WeeklyContest::OnSeen() {
  WeeklyContestManager::I->SetIsShowNotify(false);
  WeeklyContestManager::I->SetIsShowTutorial();  // The player has found the way here, so the hand needn't show it.
}

// Splits the standings by the number of board items: with three of them, ranks 1 to 3 go to the
// board and the list gets those from 4 on.
void AreaMenuRanking_WeeklyContest::UpdateUI() {
  const WeeklyContestManager& contest = *WeeklyContestManager::I;
  if (contest.IsEnded()) timeBoardItem->SetFinished();
  else timeBoardItem->SetTimeOfStopwatch(contest.EndOfContest());
  const std::vector<BotPlayerData> firstThree = contest.GetListPlayer(1, int(boardItem.size()));
  // With fewer players than places, the places left over aren't touched.
  for (size_t i = 0; i < std::min(firstThree.size(), boardItem.size()); i++) boardItem[i]->SetUI(firstThree[i]);
  groupContinue->SetActive(contest.IsEnded());
  // The list gives up as much room as the button is high, and none while the contest runs.
  const float roomForButton = contest.IsEnded() ? groupContinue->Size().y : 0;
  ranks->object->SetOffsets({0, roomForButton}, {});
  // Emptied first, or the leading players would pile up with each update.
  ranks->before.clear();
  for (const BotPlayerData& player : firstThree) ranks->before.push_back(PlaceOf(player));
  std::vector<RankPlace> others;
  for (const BotPlayerData& player : contest.GetListPlayer(int(boardItem.size()) + 1, contest.MAX_USER_AMOUNT))
    others.push_back(PlaceOf(player));
  // Set before Show, as are the players in `before`, so that the list is drawn with the present
  // values.
  ranks->isRunning = !contest.IsEnded();
  ranks->Show(others);
  const BotPlayerData* own = contest.Player();
  // A player who isn't in the standings is given rank 0.
  textResult->SetTerm(contest.HasPrize() ? "WeeklyContestResult_Name" : "BoardResult_Name",
                      {{"Rank", std::to_string(own ? own->Rank : 0)}});
  groupContinue->GetInChildren<Button>(true)->GetInChildren<Label>(true)->SetTerm(contest.HasPrize() ? "Claim_Name"
                                                                                                     : "Continue_Name");
  // If the page isn't in front, the climb isn't marked as seen, so it can still be shown by a
  // later update.
  if (!contest.IsEnded() && GetInParents<AreaMenuOnlineBase>()->IsInFront()) ShowClimb();
}

// Works out the earlier rank from the other players' present scores. If the player went from 40 to
// 60 and the others have 70, 50 and 40, three were ahead, which gives rank 4 before and 2 now.
// Equal scores count as ahead.
void AreaMenuRanking_WeeklyContest::ShowClimb() {
  WeeklyContestManager& contest = *WeeklyContestManager::I;
  const BotPlayerData* own = contest.Player();
  if (!own || own->OldScore == own->Score) return;
  // Copied before SetSeen, because `own` points into the manager's data, which that call may
  // change.
  const int scoreBefore = own->OldScore, rank = own->Rank;
  const auto wasAhead = [=](const BotPlayerData& player) { return !player.IsPlayer() && player.Score >= scoreBefore; };
  const int rankBefore = int(std::ranges::count_if(contest.Players(), wasAhead)) + 1;
  // Comes before the ranks are compared, so a gain that brought no better rank is marked as seen
  // too.
  contest.SetSeen();
  if (rankBefore <= rank) return;
  // With three places, rank 4 is the first one in the list, while rank 3 is boardItem[2] and steps
  // up on the board.
  const bool isInList = size_t(rank) > boardItem.size();
  if (isInList) return ranks->Climb(rankBefore, scoreBefore);
  ranks->list->JumpTo({.row = 0});
  StartRoutine(CRStepUp(boardItem[size_t(rank - 1)]));
}

Routine AreaMenuRanking_WeeklyContest::CRStepUp(Ref<WeeklyContestBoardItem> place) {
  co_await RealSeconds(0.4);  // Until the page is in view.
  // An earlier bounce that still runs would pull at the same scale.
  Tweens::Kill(place->object);
  place->object->SetLocalScale(1.4f);
  Tweens::Scale(place->object, 1, 0.4f).SetEase(eEase::OutBounce);
  // Moved before it emits, so that the burst comes from the avatar of the new place.
  confetti->object->SetPosition(place->avatarItem->object->Position());
  confetti->SetEnabled(true);  // The ranking area switches its effects off while it is out of view.
  confetti->Emit(50);
  CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
}

void AreaMenuRanking_WeeklyContest::ShowPrizes(int rank, const Object* at) {
  // The one prize display serves each place on the board, so it is filled anew before it is shown.
  chestRewardItem->SetUI(WeeklyContestManager::I->GetRewardList(rank));
  chestRewardItem->Show(at);
}

// Runs in the same way with or without a prize; only the button's text tells the two apart.
void AreaMenuRanking_WeeklyContest::OnContinue() { WeeklyContestManager::I->Claim(WeeklyContestManager::eShow::Chest); }
void AreaMenuRanking_WeeklyContest::ShowRules() { BaseMenu::Show("Popup/WeeklyContestTutorialPopup"); }
