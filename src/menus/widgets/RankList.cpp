// RankList.cpp: the rows of a ranking, the gap to the next place, the pinned row, and the climb of the player's own row.
#include "menus/widgets/RankList.h"

#include "config/FlagTeamConfig.h"
#include "config/GameConfig.h"
#include "config/GlobalLooks.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/BotPlayerData.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "menus/widgets/RowBubble.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameDataProfile.h"

FIELDS_OF(RankRow, avatar, board, flag, numberRankBG, textRank, textName, textInfo, textScore, chest, buttonChest, viewCanvasGroup)
METHODS_OF(RankRow, OnChest)
FIELDS_OF(RankList, list, row, front, rewardColumn)

// The list stops so that this part of the player's own row lies at this part of the view, both from the top.
static constexpr float VIEW_PART = 0.4f, ROW_PART = 0.3f;

RankPlace RankPlace::Of(const BotPlayerData& player, int rank, eChestType chest) {
  const GameDataProfile& own = *GameDataProfile::I;
  const bool isOwn = player.IsPlayer();
  return {.rank = rank,
          .score = player.Score,
          .isOwn = isOwn,
          .chest = chest,
          .name = isOwn ? own.UserName() : player.Name,
          .avatarId = isOwn ? own.AvatarId() : player.AvatarId};
}

// ---- A row

// The first three places and the player's own place have boards and letters that stand out.
void RankRow::Dress() {
  const GlobalLooks& looks = *GlobalLooks::I;
  const bool isAmongFirst = place.rank >= 1 && size_t(place.rank) <= looks.rankingSortBG.size();
  const size_t medal = isAmongFirst ? size_t(place.rank - 1) : 0;

  enum { USUAL, AMONG_FIRST, OWN } kind = USUAL;  // the order of the colours and materials in GlobalLooks
  if (place.isOwn) kind = OWN;
  else if (isAmongFirst) kind = AMONG_FIRST;

  if (kind == OWN) board->SetSprite(looks.RankingBoardBG.at(1));
  else if (kind == AMONG_FIRST) board->SetSprite(looks.rankingSortBG[medal]);
  else board->SetSprite(looks.RankingBoardBG.at(0));

  const bool showsOthersTeam = !place.isOwn && !place.teamName.empty();
  textInfo->SetColor(showsOthersTeam ? looks.rankingSortTeamNameColors.at(medal) : looks.rankingSortLevelTextColors.at(kind));
  textScore->material = looks.rankingStarNumberMaterials.at(kind);
}

void RankRow::Show(const RankPlace& to) {
  // A finger on the row was meant for the one who stood here before.
  if (place.id != to.id) Pointer::LetGo(object);
  place = to;
  Dress();
  ShowFace();
  textName->SetText(to.name);
  ShowInfo();
  chest->SetActive(to.chest != eChestType::None);
  chest->SetUI(to.chest);
  ShowNumbers(to.rank, to.score);
}

void RankRow::ShowFace() {
  const bool isTeam = place.flagId >= 0;
  avatar->SetActive(!isTeam);
  flag->SetActive(isTeam);
  if (!isTeam) return avatar->UpdateUI(ProfileConfig::I->GetAvatar(place.avatarId));
  const FlagTeamConfigItem* item = GameConfig::I->flagTeamConfig->GetConfig(place.flagId);
  if (item) flag->SetSprite(item->Flag);
}

// The line below the name. Without it the name stands in the middle of the row.
void RankRow::ShowInfo() {
  const bool hasInfo = !place.teamName.empty() || place.level > 0 || place.gap > 0;
  textInfo->SetActive(hasInfo);
  textName->object->SetAnchoredPosition({textName->object->AnchoredPosition().x, hasInfo ? 22.0f : 3.0f});

  const std::string gap = Text::Format("{0:N0}", place.gap);
  const bool hasNextPlace = place.next > 0;
  if (place.gap > 0 && hasNextPlace) textInfo->SetTerm("RankGap_Name", {{"Points", gap}, {"Rank", std::to_string(place.next)}});
  else if (place.gap > 0) textInfo->SetTerm("RankLead_Name", {{"Points", gap}});
  else if (place.teamName.empty()) textInfo->SetTerm("LevelNumber", {{"LevelView", std::to_string(place.level)}});
  else textInfo->SetText(place.teamName);
}

void RankRow::ShowNumbers(int rank, int64_t score) {
  const auto& medals = GlobalLooks::I->RankingNumBG;
  const bool hasMedal = rank >= 1 && size_t(rank) <= medals.size();
  numberRankBG->SetActive(hasMedal);
  if (hasMedal) numberRankBG->SetSprite(medals[size_t(rank) - 1]);
  textRank->SetText(std::to_string(rank));
  textScore->SetText(Text::Format("{0:N0}", score));
}

void RankRow::OnChest() { GetInParents<RankList>()->ShowPrizes(*this); }

// ---- The list

void RankList::Awake() {
  for (Ref<RankRow>* copy : {&pinned, &flying}) {
    *copy = Instantiate(row.Get(), front);
    (*copy)->SetActive(false);
  }
  list->onRowShown.Add(this, &RankList::ShowPinned);
  list->onRowHidden.Add(this, &RankList::ShowPinned);
}

float RankList::RowSize(ListView*, int) { return row->object->Size().y; }

ListRow* RankList::MakeRow(ListView* from, int index) {
  auto* made = from->Take<RankRow>(row);
  Tweens::Kill(made->object);  // The row may be used again while it still rolls in at its old place.
  made->object->SetLocalScale(1);
  made->Show(places[size_t(index)]);
  made->viewCanvasGroup->alpha = climbing && index == own ? 0 : 1;
  return made;
}

// Finds the player's own row, and prepares its pinned copy.
void RankList::FindOwn() {
  const auto found = std::ranges::find(places, true, &RankPlace::isOwn);
  own = found == places.end() ? -1 : int(found - places.begin());
  const bool hasLostItsTarget = own < 0 && climbing;
  if (hasLostItsTarget) {
    crClimb.Stop();
    EndClimb();
    onClimbed();
  }
  if (own >= 0) pinned->Show(*found);
  else if (ownBeyond) pinned->Show(*ownBeyond);

  // If the pinned row is shown at the end of the list, there must be room for it below the last row.
  const float rowsInView = list->ViewSize() / (row->object->Size().y + list->spacing);
  const bool isPinnedAtEnd = own < 0 ? ownBeyond.has_value() : float(own) < float(places.size()) - rowsInView;
  list->paddingAfter = isPinnedAtEnd ? row->object->Size().y + 2 * list->spacing : list->spacing;
}

// Works out how many points the player needs for the next place. All who have the same points are passed together, so the
// target is the first one of them.
void RankList::FindGap() {
  const auto found = std::ranges::find(places, true, &RankPlace::isOwn);
  if (!isRunning || found == places.end()) return;
  const RankPlace* target = nullptr;
  const auto look = [&](const RankPlace& other) {
    const bool isAhead = other.score > found->score || (!isOwnFirst && other.score == found->score);
    const bool hasOtherScore = !target || target->score != other.score;
    if (isAhead && hasOtherScore) target = &other;
  };
  std::for_each(before.begin(), before.end(), look);
  std::for_each(places.begin(), found, look);
  if (target && target->rank < found->rank) {
    const int64_t neededLead = isOwnFirst ? 0 : 1;
    found->gap = std::max<int64_t>(1, target->score - found->score + neededLead);
    found->next = target->rank;
  } else if (found->rank == 1 && places.size() > 1) {
    found->gap = found->score - places[1].score;
  }
}

void RankList::ShowPinned() {
  const bool isOwnInView = own >= 0 && list->RowAt(own);
  pinned->SetActive(own < 0 ? ownBeyond.has_value() : !climbing && !isOwnInView);
}

// As the list opens, its rows come one after another, from the top.
void RankList::RollIn() {
  constexpr float STEP = 0.045f, SECONDS = 0.28f;  // STEP: seconds from one row to the next
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++) {
    ListRow* shown = list->RowAt(i);
    if (!shown) continue;
    shown->object->SetLocalScale(0.8f);
    Tweens::Scale(shown->object, 1, SECONDS).SetDelay(STEP * float(i - list->FirstVisible())).SetEase(eEase::OutBack);
  }
}

void RankList::Open() {
  opened = true;
  FindOwn();
  list->SetSource(this);
  ShowOwn();
  RollIn();
}

void RankList::ShowOwn() {
  if (!opened) return;
  if (own >= 0 && !climbing) list->JumpTo(own, VIEW_PART, ROW_PART);
  ShowPinned();
}

void RankList::Show(std::vector<RankPlace> to, std::optional<RankPlace> beyond) {
  waiting = {};
  if (RowBubble::IsOpenIn(object)) {
    waiting = Do(this, [this, to = std::move(to), beyond = std::move(beyond)] { Show(to, beyond); });
    return;
  }
  const size_t countBefore = places.size();
  places = std::move(to);
  ownBeyond = std::move(beyond);
  FindGap();
  if (!ActiveInTree()) return;  // LateUpdate opens the list as soon as it is seen.
  if (!opened) return Open();
  FindOwn();
  if (places.size() < countBefore) return list->ReloadInPlace();
  if (places.size() > countBefore) list->MeasureAgain();  // Doesn't disturb a finger that is scrolling.
  RefreshRows();
  ShowPinned();
}

void RankList::RefreshRows() {
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++) {
    auto* shown = static_cast<RankRow*>(list->RowAt(i));
    if (!shown) continue;
    shown->Show(places[size_t(i)]);
    shown->viewCanvasGroup->alpha = climbing && i == own ? 0 : 1;
  }
}

void RankList::LateUpdate() {
  if (waiting && !RowBubble::IsOpenIn(object)) waiting();
  if (!opened && !places.empty()) Open();
}

void RankList::OnDisable() {
  opened = false;
  if (climbing) EndClimb();
}

void RankList::ShowPrizes(const RankRow& of) {
  std::vector<PrimitiveRewardInfo> prizes = prizesOf ? prizesOf(of.place.rank) : std::vector<PrimitiveRewardInfo>();
  if (prizes.empty()) return;
  rewardColumn->SetUI(prizes);
  rewardColumn->Show(of.chest->object);
}

// ---- Climbing

RankRow* RankList::OwnRow() const { return own < 0 ? nullptr : static_cast<RankRow*>(list->RowAt(own)); }

void RankList::Climb(int fromRank, int64_t fromScore, Action<> done) {
  if (!opened && ActiveInTree()) Open();
  const bool hasMoved = own >= 0 && fromRank >= 1 && fromRank != places[size_t(own)].rank;
  if (climbing || !hasMoved) return done();
  onClimbed = done;
  crClimb = StartRoutine(CRClimb(fromRank, fromScore));
}

void RankList::EndClimb() {
  climbing = false;
  CoreGameSoundExt::Stop("ISRankingScroll");
  flying->SetActive(false);
  if (RankRow* ownRow = OwnRow()) ownRow->viewCanvasGroup->alpha = 1;
  ShowPinned();
}

// The own row is hidden, and a copy of it flies in front of the list. The places may change on the way, so they are asked
// again each time.
Routine RankList::CRClimb(int fromRank, int64_t fromScore) {
  constexpr float SECONDS_TO_LOOK = 0.5f, LIFT_SECONDS = 0.25f, LIFTED_SCALE = 1.1f;
  constexpr float SECONDS_PER_PLACE = 0.06f, SHORTEST_SECONDS = 0.5f, LONGEST_SECONDS = 1.6f;
  const int from = Clamp(fromRank - places.front().rank, 0, int(places.size()) - 1);
  climbing = true;
  list->JumpTo(from, VIEW_PART, ROW_PART);
  if (RankRow* ownRow = OwnRow()) ownRow->viewCanvasGroup->alpha = 0;
  ShowPinned();
  flying->SetActive(true);
  flying->Show(places[size_t(own)]);
  flying->ShowNumbers(fromRank, fromScore);
  flying->textInfo->SetActive(false);  // It tells the gap at the new place, which the row hasn't reached yet.
  if (ListRow* start = list->RowAt(from)) flying->object->SetPosition(start->object->Position());
  co_await Seconds(SECONDS_TO_LOOK);

  Tweens::Scale(flying->object, LIFTED_SCALE, LIFT_SECONDS).SetEase(eEase::OutQuad);
  co_await Seconds(LIFT_SECONDS);

  CoreGameSoundExt::PlaySoundLoopOne("ISRankingScroll");
  const float seconds = Clamp(float(std::abs(from - own)) * SECONDS_PER_PLACE, SHORTEST_SECONDS, LONGEST_SECONDS);
  list->JumpTo(own, VIEW_PART, ROW_PART, seconds, eEase::InOutQuad);
  for (float part = 0; part < 1; part = std::min(1.0f, part + Clock::DeltaTime() / seconds)) {
    const RankPlace& to = places[size_t(own)];
    const int rank = int(std::lround(Lerp(float(fromRank), float(to.rank), part)));
    const int64_t score = fromScore + int64_t(double(to.score - fromScore) * part);
    flying->ShowNumbers(rank, score);
    co_await NextFrame();
  }
  co_await Until([this] { return !list->Jumping(); });

  flying->Show(places[size_t(own)]);
  CoreGameSoundExt::Stop("ISRankingScroll");
  if (!OwnRow()) list->JumpTo(own, VIEW_PART, ROW_PART);
  Tweens::Scale(flying->object, 1, LIFT_SECONDS).SetEase(eEase::OutQuad);
  if (RankRow* end = OwnRow()) Tweens::Move(flying->object, end->object->Position(), LIFT_SECONDS).SetEase(eEase::OutQuad);
  co_await Seconds(LIFT_SECONDS);

  CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
  EndClimb();
  const bool hasRisen = places[size_t(own)].rank < fromRank;
  if (hasRisen) PulseOwnChest();
  onClimbed();
}

// The better place may win a better chest.
void RankList::PulseOwnChest() {
  constexpr float SECONDS = 0.5f;
  RankRow* ownRow = OwnRow();
  if (!ownRow) return;
  ownRow->chest->object->SetLocalScale(1.5f);
  Tweens::Scale(ownRow->chest->object, 1, SECONDS).SetEase(eEase::OutBounce);
}
