// ScrollEventWinStreakController.cpp: the rows of the win streak ladder, and the balloon that flies along them.
#include "events/winstreak/ScrollEventWinStreakController.h"

#include "config/GlobalLooks.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "level/effects/CoreGameSound.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/ChestItem.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/widgets/EffectParallaxScrolling.h"

// Draws the ladder as list rows and flies the balloon along them. UpdateData copies the steps,
// takes the score that the player saw last, and starts a flight if the present one differs. During
// the flight two numbers change: `balloon` places the balloon and scrolls the list, while `shown`
// decides which signs and steps are bright. Rows read the copied steps and `shown` from the
// controller, so both must be set before rows are drawn. A claim changes the record first, then
// UpdateSteps copies it and redraws.
FIELDS_OF(EventWinStreakNoteLevelItem, textNoteLevel, activeNodeObject)
FIELDS_OF(EventWinStreakItem, step, ground, crown, node, posNoteLevel, noteLevelPrefab, chestItem, reward, textHint)
METHODS_OF(EventWinStreakItem, OnClaim)
FIELDS_OF(ScrollEventWinStreakController, list, row, avatarGroup, lstParalallax)

// ---- Signs and steps

void EventWinStreakNoteLevelItem::Show(int wins, bool isActive) {
  textNoteLevel->SetText(std::to_string(wins));
  // The bool serves as an index: 0 is the dim material, 1 the bright one, so the list needs both.
  textNoteLevel->material = GlobalLooks::I->winStreakNodeTextmaterial.at(isActive);
  activeNodeObject->SetActive(isActive);
}

void EventWinStreakItem::Show(const ScrollEventWinStreakController& ladder, int dataIndex) {
  const int winsToStep = ladder.WinsTo(dataIndex);
  const bool isGround = dataIndex == int(ladder.Steps().size());
  step->SetActive(!isGround);
  ground->SetActive(isGround);
  crown->SetActive(dataIndex == 0);
  // This comes before the return, because the trunk above the ground carries signs, too.
  ShowSigns(winsToStep, ladder.WinsAbove(dataIndex), ladder.Shown());
  // The ground has no entry in Steps(), so ShowReward would read behind the end.
  if (isGround) return;
  const bool isActive = ladder.Shown() >= float(winsToStep);
  node->Show(winsToStep, isActive);
  textHint->SetTerm("WinStreakStep_Name", {{"Count", std::to_string(winsToStep)}});
  ShowReward(ladder, dataIndex, isActive);
}

// Between this step and the next one there is a sign for each win. Those that the balloon has passed are bright.
void EventWinStreakItem::ShowSigns(int winsToStep, int winsAbove, float balloon) {
  // The last win leads to the next step, which has its own sign. So 4 wins need 3 signs, and the
  // top row, with 0 wins above it, needs none.
  const int signs = std::max(winsAbove - 1, 0);
  // Signs are only added. If the row later needs fewer, the loop below hides the surplus.
  while (int(lstNoteLevel.size()) < signs)
    lstNoteLevel.push_back(Instantiate(noteLevelPrefab->object, posNoteLevel)->Get<EventWinStreakNoteLevelItem>());
  for (int i = 0; i < int(lstNoteLevel.size()); i++) {
    EventWinStreakNoteLevelItem& sign = *lstNoteLevel[size_t(i)];
    const bool isUsed = i < signs;
    sign.SetActive(isUsed);
    if (!isUsed) continue;
    const int winsAboveStep = i + 1, wins = winsToStep + winsAboveStep;
    // With 5 wins to this step and 4 above it, the signs 6, 7 and 8 stand at 0.25, 0.5 and 0.75 of
    // the height. The divisor is at least 2 here, as fewer wins give no signs.
    const float height = float(winsAboveStep) / float(winsAbove);
    sign.object->SetAnchors({0.5f, height}, {0.5f, height});
    // Lifts the signs as far as the step itself stands above the row's edge, which matches SpotOf.
    sign.object->SetAnchoredPosition({0, NODE});
    sign.Show(wins, balloon >= float(wins));
  }
}

void EventWinStreakItem::ShowReward(const ScrollEventWinStreakController& ladder, int dataIndex, bool isActive) {
  const EventWinStreakManager& streak = *EventWinStreakManager::I;
  const ValueClaimInfo& mark = ladder.Steps()[size_t(dataIndex)];
  // Kept for OnClaim, which names the step to the manager by its content rather than by its index.
  content = mark.content;
  isClaimed = mark.isClaimed;
  // A step to which the balloon is still flying can be claimed only when the balloon has arrived.
  const bool isBalloonOnItsWay = !isActive && streak.score() >= ladder.WinsTo(dataIndex);
  // `isReady` outlasts a loss. If the balloon has sunk below the step, the score is too low for it
  // to be on its way, and the step stays claimable.
  const bool isReady = mark.isReady && !isBalloonOnItsWay;
  eMilestoneState state = eMilestoneState::Locked;
  if (mark.isClaimed) state = eMilestoneState::Claimed;
  else if (isReady) state = eMilestoneState::Ready;
  reward->Show({.rewards = streak.RewardsOf(content), .state = state});
  ShowChest(dataIndex, int(ladder.Steps().size()), mark.isClaimed, isReady);
}

// The higher the step, the richer the chest looks. One that can be claimed swings.
void EventWinStreakItem::ShowChest(int dataIndex, int steps, bool isClaimed, bool isReady) {
  constexpr eChestNameType CHESTS[] = {eChestNameType::Wooden, eChestNameType::Silver,    eChestNameType::Golden,
                                       eChestNameType::Epic,   eChestNameType::Legendary, eChestNameType::Mythic};
  constexpr float SWING_ANGLE = 4, SWING_SECONDS = 0.4f;
  const int stepsBelow = steps - 1 - dataIndex;
  // Counted from the lowest step. Of 8 steps, index 7 is wooden and index 2 mythic; 1 and 0 stay
  // mythic, too, because the list of looks ends there.
  chestItem->SetUI(CHESTS[std::min(stepsBelow, int(std::size(CHESTS)) - 1)]);
  if (isClaimed) chestItem->SetToGrayColor();
  else chestItem->SetToNormalColor();
  Object* chest = chestItem->object;
  // The swing loops without end and rows are redrawn often, so the old one must go before another
  // starts. It may have stopped at any angle, hence the reset.
  Tweens::Kill(chest);
  chest->SetLocalScale(1);
  chest->SetLocalAngle(0);
  if (isClaimed || !isReady) return;
  chest->SetLocalAngle(-SWING_ANGLE);
  Tweens::Rotate(chest, SWING_ANGLE, SWING_SECONDS).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
}

void EventWinStreakItem::OnClaim() {
  GivenRewards given = EventWinStreakManager::I->Claim(content);
  if (given.IsEmpty()) {
    // A tap on a step that gives nothing shows how many wins it needs, but a claimed one stays
    // silent.
    if (!isClaimed) TextFlyPopup::Show({.text = textHint->Shown()});
    return;
  }
  CoreGameSoundExt::PlaySound("ChestOpen");
  GlobalRewards::ShowGiven(reward->Items(), given.coins);
  GetInParents<ScrollEventWinStreakController>()->UpdateSteps();
}

// ---- Rows

void ScrollEventWinStreakController::Awake() { list->onRowShown.Add(this, &ScrollEventWinStreakController::KeepBalloonInFront); }
void ScrollEventWinStreakController::KeepBalloonInFront() { avatarGroup->SetAsLast(); }

int ScrollEventWinStreakController::WinsAbove(int dataIndex) const {
  // Each step stores the wins from below it, so the wins above a row are in the entry before it.
  // With values 4, 3, 2 the ground, index 3, gets 2.
  return dataIndex < 1 ? 0 : steps.at(size_t(dataIndex) - 1).value;
}
int ScrollEventWinStreakController::WinsTo(int dataIndex) const { return EventWinStreakManager::WinsTo(steps, dataIndex); }

int ScrollEventWinStreakController::RowCount(ListView*) { return int(steps.size()) + 1; }

// Rows with many wins are higher, so that their signs have room.
float ScrollEventWinStreakController::RowSize(ListView*, int index) {
  constexpr float HEIGHT_PER_WIN = 0.5f;  // As a part of the template's height.
  // One or two wins keep the template's height; 5 wins make the row 2.5 times as high.
  return row->object->Size().y * std::max(1.0f, float(WinsAbove(index)) * HEIGHT_PER_WIN);
}

ListRow* ScrollEventWinStreakController::MakeRow(ListView* from, int index) {
  auto* made = from->Take<EventWinStreakItem>(row);
  made->Show(*this, index);
  return made;
}

void ScrollEventWinStreakController::Refresh() {
  // Stops at once if the first visible index is negative. Rows out of view get their present look
  // from MakeRow.
  for (int i = list->FirstVisible(); i >= 0 && i <= list->LastVisible(); i++)
    if (ListRow* visibleRow = list->RowAt(i)) static_cast<EventWinStreakItem*>(visibleRow)->Show(*this, i);
}

void ScrollEventWinStreakController::UpdateSteps() {
  const std::vector<ValueClaimInfo>& presentSteps = EventWinStreakManager::I->saveData.listCheckClaimed;
  // Only `value` affects the heights. A claim changes just the marks, so a redraw is enough and
  // the flight goes on.
  const bool haveHeightsChanged = !std::ranges::equal(steps, presentSteps, {}, &ValueClaimInfo::value, &ValueClaimInfo::value);
  steps = presentSteps;
  if (haveHeightsChanged) UpdateData();  // The table was edited.
  else Refresh();
}

// ---- The balloon

ScrollEventWinStreakController::Spot ScrollEventWinStreakController::SpotOf(float score) const {
  // Goes down from the top to the first step that the score has reached, or to the ground. With
  // values 4, 3, 2 the steps need 9, 5 and 2 wins, so 6.5 ends at index 1.
  int step = 0;
  while (step + 1 < list->RowCount() && score < float(WinsTo(step))) step++;
  const float winsAbove = float(WinsAbove(step));
  // For 6.5 this is (6.5 - 5) / 4 = 0.375 of the row. At the top there is nothing to divide by, so
  // a score beyond it stays on the highest step.
  const float partAboveStep = winsAbove > 0 ? (score - float(WinsTo(step))) / winsAbove : 0;
  return {step, 1 - EventWinStreakItem::NODE / list->SizeOf(step) - partAboveStep};
}

void ScrollEventWinStreakController::LookAt(float score) {
  constexpr float HEIGHT_IN_VIEW = 0.58f;  // Where the balloon stands on the screen.
  const Spot spot = SpotOf(score);
  list->JumpTo({.row = spot.row, .rowPart = spot.part, .viewPart = HEIGHT_IN_VIEW});
}

void ScrollEventWinStreakController::UpdateData() {
  EventWinStreakManager& streak = *EventWinStreakManager::I;
  // An earlier flight may still be waiting or moving. Both are ended, or two flights would write
  // to `shown` and `balloon`.
  StopAllRoutines();
  move.Kill();
  steps = streak.saveData.listCheckClaimed;
  // TakeShownScore also marks the present score as seen, so a second call would return that and
  // the flight would be lost.
  shown = float(streak.TakeShownScore());
  list->SetSource(this);
  MoveBalloon(shown);
  if (int(shown) != streak.score()) StartRoutine(CRMove(float(streak.score())));
}

Routine ScrollEventWinStreakController::CRMove(float to) {
  co_await Seconds(double(DelayAnim));
  const bool isRising = to > shown;
  move = Tweens::Value(this, shown, to, DurationAnim, [this, isRising, to](float score) {
    MoveBalloon(score);
    // OutBack overshoots: on the way to 5 the score may be 5.2 for a moment. The balloon follows
    // it, but `shown` stops at 5, so that no sign beyond the goal lights up.
    SetShown(isRising ? std::min(score, to) : std::max(score, to));
  });
  move.SetEase(isRising ? eEase::OutBack : eEase::InOutSine);
  co_await move;
  MoveBalloon(to);
  SetShown(to);
  // SetShown redraws only when the whole number changes. This makes sure that the rows show the
  // state after landing, when a reached step becomes claimable.
  Refresh();
  CoreGameSoundExt::PlaySound(isRising ? "flagAppear" : "ChestJump_End");
}

void ScrollEventWinStreakController::MoveBalloon(float score) {
  balloon = score;
  LookAt(score);
}

// The signs that the balloon passes light up or go out.
void ScrollEventWinStreakController::SetShown(float wins) {
  // Fractions are cut off: from 4.2 to 4.8 nothing happens, from 4.8 to 5.1 there is a sound and a
  // redraw.
  const int winsBefore = int(shown), winsNow = int(wins);
  // Must be set before Refresh, because the rows read it through Shown().
  shown = wins;
  if (winsNow == winsBefore) return;
  if (winsNow > winsBefore) CoreGameSoundExt::PlayRising("StarIn");
  else CoreGameSoundExt::PlayFalling("StarIn");
  Refresh();
}

void ScrollEventWinStreakController::LateUpdate() {
  if (list->RowCount() == 0) return;
  constexpr float SWAY = 7, SWAY_SPEED = 1.7f;
  const Spot spot = SpotOf(balloon);
  const float place = list->PositionOf(spot.row) + list->SizeOf(spot.row) * spot.part;
  const float sway = SWAY * std::sin(float(Clock::SinceStart()) * SWAY_SPEED);
  // `place` is measured downward from the top of the list, while the anchored position grows
  // upward, hence the minus.
  avatarGroup->SetAnchoredPosition({avatarGroup->AnchoredPosition().x, sway - place});
  for (const Ref<EffectParallaxScrolling>& layer : lstParalallax) {
    // Each layer of the sky reaches its end together with the list, however many steps there are.
    layer->speed = list->ScrollSize() > 0 ? (layer->object->Size().y - list->ViewSize()) / list->ScrollSize() : 0;
    layer->UpdatePos({0, list->ScrollPosition()});
  }
}

// The tween's callback uses this object, so it mustn't run on after the ladder has closed.
void ScrollEventWinStreakController::OnDisable() { move.Kill(); }
