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

// Where the own row stands in the view: the part of the view, and of the row.
static constexpr float VIEW_PART = 0.4f, ROW_PART = 0.3f;

RankPlace RankPlace::Of(const BotPlayerData& player, int rank, eChestType chest) {
  const GameDataProfile& own = *GameDataProfile::I;
  bool isOwn = player.IsPlayer();
  return {.rank = rank,
          .score = player.Score,
          .isOwn = isOwn,
          .chest = chest,
          .name = isOwn ? own.UserName() : player.Name,
          .avatarId = isOwn ? own.AvatarId() : player.AvatarId};
}

// ---- A row

// The first three and the own place stand out: their board, and the letters on it.
void RankRow::Dress() {
  const GlobalLooks& looks = *GlobalLooks::I;
  size_t first = place.rank >= 1 && size_t(place.rank) <= looks.rankingSortBG.size() ? size_t(place.rank) : 0;
  size_t kind = place.isOwn ? 2 : first > 0 ? 1 : 0;
  board->SetSprite(place.isOwn ? looks.RankingBoardBG.at(1)
                   : first > 0 ? looks.rankingSortBG[first - 1]
                               : looks.RankingBoardBG.at(0));
  bool isOthersTeam = !place.isOwn && !place.teamName.empty();
  textInfo->SetColor(isOthersTeam ? looks.rankingSortTeamNameColors.at(first > 0 ? first - 1 : 0)
                                  : looks.rankingSortLevelTextColors.at(kind));
  textScore->material = looks.rankingStarNumberMaterials.at(kind);
}

void RankRow::Show(const RankPlace& to) {
  if (place.id != to.id) Pointer::LetGo(object);
  place = to;
  Dress();
  bool isTeam = to.flagId >= 0;
  avatar->SetActive(!isTeam);
  flag->SetActive(isTeam);
  if (const FlagTeamConfigItem* item = isTeam ? GameConfig::I->flagTeamConfig->GetConfig(to.flagId) : nullptr)
    flag->SetSprite(item->Flag);
  if (!isTeam) avatar->UpdateUI(ProfileConfig::I->GetAvatar(to.avatarId));
  textName->SetText(to.name);
  bool hasInfo = !to.teamName.empty() || to.level > 0 || to.gap > 0;
  textInfo->SetActive(hasInfo);
  textName->object->SetAnchoredPosition({textName->object->AnchoredPosition().x, hasInfo ? 22.0f : 3.0f});
  std::string gap = Text::Format("{0:N0}", to.gap);
  if (to.gap > 0 && to.next > 0) textInfo->SetTerm("RankGap_Name", {{"Points", gap}, {"Rank", std::to_string(to.next)}});
  else if (to.gap > 0) textInfo->SetTerm("RankLead_Name", {{"Points", gap}});
  else if (to.teamName.empty()) textInfo->SetTerm("LevelNumber", {{"LevelView", std::to_string(to.level)}});
  else textInfo->SetText(to.teamName);
  chest->SetActive(to.chest != eChestType::None);
  chest->SetUI(to.chest);
  ShowNumbers(to.rank, to.score);
}

void RankRow::ShowNumbers(int rank, int64_t score) {
  const auto& medals = GlobalLooks::I->RankingNumBG;
  bool hasMedal = rank >= 1 && size_t(rank) <= medals.size();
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
  Tweens::Kill(made->object);  // it may still roll in at its old place
  made->object->SetLocalScale(1);
  made->Show(places[size_t(index)]);
  made->viewCanvasGroup->alpha = climbing && index == own ? 0 : 1;
  return made;
}

void RankList::FindOwn() {
  auto found = std::ranges::find(places, true, &RankPlace::isOwn);
  own = found == places.end() ? -1 : int(found - places.begin());
  if (own < 0 && climbing) {
    crClimb.Stop();
    EndClimb();
    onClimbed();
  }
  if (own >= 0) pinned->Show(*found);
  else if (ownBeyond) pinned->Show(*ownBeyond);
  // The pinned row must not cover the last ones.
  float rowsInView = list->ViewSize() / (row->object->Size().y + list->spacing);
  bool covers = own < 0 ? ownBeyond.has_value() : float(own) < float(places.size()) - rowsInView;
  list->paddingAfter = covers ? row->object->Size().y + 2 * list->spacing : list->spacing;
}

void RankList::FindGap() {
  auto found = std::ranges::find(places, true, &RankPlace::isOwn);
  if (!isRunning || found == places.end()) return;
  const RankPlace* next = nullptr;  // the first of those whom he passes next: all who have as many
  auto look = [&](const RankPlace& each) {
    bool isAhead = each.score > found->score || (!isOwnFirst && each.score == found->score);
    if (isAhead && (!next || next->score != each.score)) next = &each;
  };
  std::for_each(before.begin(), before.end(), look);
  std::for_each(places.begin(), found, look);
  if (next && next->rank < found->rank) {
    found->gap = std::max<int64_t>(1, next->score - found->score + !isOwnFirst);
    found->next = next->rank;
  } else if (found->rank == 1 && places.size() > 1) {
    found->gap = found->score - places[1].score;
  }
}

void RankList::ShowPinned() { pinned->SetActive(own < 0 ? ownBeyond.has_value() : !climbing && !list->RowAt(own)); }

// The rows come one after another, from the top.
void RankList::RollIn() {
  constexpr float STEP = 0.045f, SECONDS = 0.28f;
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
  size_t rows = places.size();
  places = std::move(to);
  ownBeyond = std::move(beyond);
  FindGap();
  if (!ActiveInTree()) return;
  if (!opened) return Open();
  FindOwn();
  if (places.size() < rows) return list->ReloadInPlace();
  if (places.size() > rows) list->MeasureAgain();  // also under a finger that scrolls
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++) {
    auto* shown = static_cast<RankRow*>(list->RowAt(i));
    if (!shown) continue;
    shown->Show(places[size_t(i)]);
    shown->viewCanvasGroup->alpha = climbing && i == own ? 0 : 1;
  }
  ShowPinned();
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

void RankList::Climb(int fromRank, int64_t fromScore, Action<> done) {
  if (!opened && ActiveInTree()) Open();
  if (climbing || own < 0 || fromRank < 1 || fromRank == places[size_t(own)].rank) return done();
  onClimbed = done;
  crClimb = StartRoutine(CRClimb(fromRank, fromScore));
}

void RankList::EndClimb() {
  climbing = false;
  CoreGameSoundExt::Stop("ISRankingScroll");
  flying->SetActive(false);
  if (auto* shown = own < 0 ? nullptr : static_cast<RankRow*>(list->RowAt(own))) shown->viewCanvasGroup->alpha = 1;
  ShowPinned();
}

Routine RankList::CRClimb(int fromRank, int64_t fromScore) {
  int from = Clamp(fromRank - places.front().rank, 0, int(places.size()) - 1);
  climbing = true;
  list->JumpTo(from, VIEW_PART, ROW_PART);
  if (auto* shown = static_cast<RankRow*>(list->RowAt(own))) shown->viewCanvasGroup->alpha = 0;
  ShowPinned();
  flying->SetActive(true);
  flying->Show(places[size_t(own)]);
  flying->ShowNumbers(fromRank, fromScore);
  flying->textInfo->SetActive(false);  // it tells of the place to which he flies
  if (ListRow* start = list->RowAt(from)) flying->object->SetPosition(start->object->Position());
  co_await Seconds(0.5f);

  Tweens::Scale(flying->object, 1.1f, 0.25f).SetEase(eEase::OutQuad);
  co_await Seconds(0.25f);
  CoreGameSoundExt::PlaySoundLoopOne("ISRankingScroll");
  float seconds = Clamp(float(std::abs(from - own)) * 0.06f, 0.5f, 1.6f);
  list->JumpTo(own, VIEW_PART, ROW_PART, seconds, eEase::InOutQuad);
  for (float part = 0; part < 1; part = std::min(1.0f, part + Clock::DeltaTime() / seconds)) {
    const RankPlace& to = places[size_t(own)];
    flying->ShowNumbers(int(std::lround(Lerp(float(fromRank), float(to.rank), part))),
                        fromScore + int64_t(double(to.score - fromScore) * part));
    co_await NextFrame();
  }
  co_await Until([this] { return !list->Jumping(); });

  flying->Show(places[size_t(own)]);
  CoreGameSoundExt::Stop("ISRankingScroll");
  if (!list->RowAt(own)) list->JumpTo(own, VIEW_PART, ROW_PART);
  Tweens::Scale(flying->object, 1, 0.25f).SetEase(eEase::OutQuad);
  if (ListRow* end = list->RowAt(own)) Tweens::Move(flying->object, end->object->Position(), 0.25f).SetEase(eEase::OutQuad);
  co_await Seconds(0.25f);
  CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
  EndClimb();
  if (auto* shown = static_cast<RankRow*>(list->RowAt(own)); shown && places[size_t(own)].rank < fromRank) {
    shown->chest->object->SetLocalScale(1.5f);
    Tweens::Scale(shown->chest->object, 1, 0.5f).SetEase(eEase::OutBounce);
  }
  onClimbed();
}
