#include "events/winstreak/ScrollEventWinStreakController.h"

#include "config/GlobalLooks.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/widgets/ChestItem.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/MenuScenery.h"

FIELDS_OF(EventWinStreakNoteLevelItem, textNoteLevel, activeNodeObject)
FIELDS_OF(EventWinStreakItem, step, ground, crown, node, posNoteLevel, noteLevelPrefab, chestItem, reward, textHint)
METHODS_OF(EventWinStreakItem, OnClaim)
FIELDS_OF(ScrollEventWinStreakController, list, row, avatarGroup, lstParalallax)

// ---- A win, a step

void EventWinStreakNoteLevelItem::Show(int wins, bool isActive) {
  textNoteLevel->SetText(std::to_string(wins));
  textNoteLevel->material = GlobalLooks::I->winStreakNodeTextmaterial.at(isActive);
  activeNodeObject->SetActive(isActive);
}

void EventWinStreakItem::Show(const ScrollEventWinStreakController& ladder, int dataIndex) {
  int wins = ladder.WinsTo(dataIndex), above = ladder.WinsAbove(dataIndex);
  float score = ladder.Shown();
  bool isGround = dataIndex == int(ladder.Steps().size());
  step->SetActive(!isGround);
  ground->SetActive(isGround);
  crown->SetActive(dataIndex == 0);
  while (int(lstNoteLevel.size()) < above - 1)
    lstNoteLevel.push_back(Instantiate(noteLevelPrefab->object, posNoteLevel)->Get<EventWinStreakNoteLevelItem>());
  for (int i = 0; i < int(lstNoteLevel.size()); i++) {
    EventWinStreakNoteLevelItem& note = *lstNoteLevel[size_t(i)];
    bool isUsed = i + 1 < above;
    note.SetActive(isUsed);
    if (!isUsed) continue;
    float part = float(i + 1) / float(above);
    note.object->SetAnchors({0.5f, part}, {0.5f, part});
    note.object->SetAnchoredPosition({0, NODE});
    note.Show(wins + i + 1, score >= float(wins + i + 1));
  }
  if (isGround) return;
  bool isActive = score >= float(wins);
  node->Show(wins, isActive);
  textHint->SetTerm("WinStreakStep_Name", {{"Count", std::to_string(wins)}});
  ShowReward(ladder, dataIndex, isActive);
}

void EventWinStreakItem::ShowReward(const ScrollEventWinStreakController& ladder, int dataIndex, bool isActive) {
  constexpr eChestNameType CHESTS[] = {eChestNameType::Wooden, eChestNameType::Silver,    eChestNameType::Golden,
                                       eChestNameType::Epic,   eChestNameType::Legendary, eChestNameType::Mythic};
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  const ValueClaimInfo& mark = ladder.Steps()[size_t(dataIndex)];
  content = mark.content;
  // What the balloon has just reached is claimed once it is there.
  bool isReady = mark.isReady && (isActive || streak.score() < ladder.WinsTo(dataIndex));
  reward->Show({.rewards = streak.RewardsOf(content),
                .state = mark.isClaimed ? eMilestoneState::Claimed
                         : isReady      ? eMilestoneState::Ready
                                        : eMilestoneState::Locked});
  int height = std::min(int(ladder.Steps().size()) - 1 - dataIndex, int(std::size(CHESTS)) - 1);
  chestItem->SetUI(CHESTS[height]);
  if (mark.isClaimed) chestItem->SetToGrayColor();
  else chestItem->SetToNormalColor();
  Object* chest = chestItem->object;
  Tweens::Kill(chest);
  chest->SetLocalScale(1);
  chest->SetLocalAngle(0);
  if (mark.isClaimed || !isReady) return;
  chest->SetLocalAngle(-4);
  Tweens::Rotate(chest, 4, 0.4f).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
}

void EventWinStreakItem::OnClaim() {
  GivenRewards given = EventWinStreakManager::I->Claim(content);
  if (given.IsEmpty()) return;
  CoreGameSoundExt::PlaySound("ChestOpen");
  GlobalRewards::ShowGiven(reward->Items(), given.coins);
  GetInParents<ScrollEventWinStreakController>()->UpdateSteps();
}

// ---- Rows

void ScrollEventWinStreakController::Awake() { list->onRowShown.Add(this, &ScrollEventWinStreakController::KeepBalloonAbove); }
void ScrollEventWinStreakController::KeepBalloonAbove() { avatarGroup->SetAsLast(); }

int ScrollEventWinStreakController::WinsAbove(int dataIndex) const {
  return dataIndex < 1 ? 0 : steps.at(size_t(dataIndex) - 1).value;
}
int ScrollEventWinStreakController::WinsTo(int dataIndex) const {
  int wins = 0;
  for (size_t i = size_t(dataIndex); i < steps.size(); i++) wins += steps[i].value;
  return wins;
}

int ScrollEventWinStreakController::RowCount(ListView*) { return int(steps.size()) + 1; }

float ScrollEventWinStreakController::RowSize(ListView*, int index) {
  return row->object->Size().y * std::max(1.0f, float(WinsAbove(index)) * 0.5f);
}

ListRow* ScrollEventWinStreakController::MakeRow(ListView* from, int index) {
  auto* made = from->Take<EventWinStreakItem>(row);
  made->Show(*this, index);
  return made;
}

void ScrollEventWinStreakController::Refresh() {
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++)
    if (ListRow* seen = list->RowAt(i)) static_cast<EventWinStreakItem*>(seen)->Show(*this, i);
}

void ScrollEventWinStreakController::UpdateSteps() {
  const std::vector<ValueClaimInfo>& now = EventWinStreakManager::I->saveData.listCheckClaimed;
  bool isEdited = !std::ranges::equal(steps, now, {}, &ValueClaimInfo::value, &ValueClaimInfo::value);
  steps = now;
  if (isEdited) UpdateData();  // they have other heights
  else Refresh();
}

// ---- The balloon

ScrollEventWinStreakController::Spot ScrollEventWinStreakController::SpotOf(float score) const {
  int step = 0;
  while (step + 1 < list->RowCount() && score < float(WinsTo(step))) step++;
  float above = float(WinsAbove(step)), part = above > 0 ? (score - float(WinsTo(step))) / above : 0;
  return {step, 1 - EventWinStreakItem::NODE / list->SizeOf(step) - part};
}

void ScrollEventWinStreakController::LookAt(float score) {
  constexpr float VIEW_PART = 0.58f;
  Spot spot = SpotOf(score);
  list->JumpTo(spot.row, VIEW_PART, spot.part);
}

void ScrollEventWinStreakController::UpdateData() {
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  StopAllRoutines();
  move.Kill();
  steps = streak.saveData.listCheckClaimed;
  shown = float(std::exchange(streak.shownScore, streak.score()));
  list->SetSource(this);
  LookAt(shown);
  if (int(shown) != streak.score()) StartRoutine(CRMove(float(streak.score())));
}

Routine ScrollEventWinStreakController::CRMove(float to) {
  co_await Seconds(double(DelayAnim));
  bool rises = to > shown;
  move = Tweens::Value(this, shown, to, DurationAnim, [this](float score) { SetShown(score); });
  move.SetEase(rises ? eEase::OutBack : eEase::InOutSine);
  co_await move;
  SetShown(to);
  Refresh();
  CoreGameSoundExt::PlaySound(rises ? "flagAppear" : "ChestJump_End");
}

// Each win that it passes lights up, or goes out.
void ScrollEventWinStreakController::SetShown(float score) {
  int before = int(std::exchange(shown, score));
  LookAt(score);
  if (int(shown) == before) return;
  if (int(shown) > before) CoreGameSoundExt::PlayRising("StarIn");
  else CoreGameSoundExt::PlayFalling("StarIn");
  Refresh();
}

void ScrollEventWinStreakController::LateUpdate() {
  if (list->RowCount() == 0) return;
  constexpr float SWAY = 7, SPEED = 1.7f;
  Spot spot = SpotOf(shown);
  float place = list->PositionOf(spot.row) + list->SizeOf(spot.row) * spot.part;
  avatarGroup->SetAnchoredPosition(
      {avatarGroup->AnchoredPosition().x, SWAY * std::sin(float(Clock::SinceStart()) * SPEED) - place});
  for (const Ref<EffectParallaxScrolling>& layer : lstParalallax) {
    // However many steps there are, its end comes into view with the list's.
    layer->speed = list->ScrollSize() > 0 ? (layer->object->Size().y - list->ViewSize()) / list->ScrollSize() : 0;
    layer->UpdatePos({0, list->ScrollPosition()});
  }
}

void ScrollEventWinStreakController::OnDisable() { move.Kill(); }
