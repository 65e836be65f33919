/*
 * Draws the button from two separate inputs: UpdateUI derives number, look and skull from a level
 * index, while the streak methods derive crowns and powers from StreakManager. shownStreak ties
 * the latter together. While it lags behind the real count, HasAnim reports growth and
 * UpdateStreakUI holds the display one below the count, until CRShowStreakAnim or ForceSkipAnim
 * catches up.
 */
#include "menus/home/QuickPlayButton.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/DeviceInfo.h"
#include "engine/render/Material.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "level/session/RollixController.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/streak/StreakButtonPlayView.h"
#include "liveops/streak/StreakManager.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(QuickPlayButton, button, buttonImage, imgBoss, difficultIcons, hardLevelText, quickPlayText, normalQuickPlayTextMaterial,
          animController, streakCrownView, streakPowers)

void QuickPlayButton::Start() {
  button->AddSilentListener(Do(this, [this] { OnClick(); }));
}

void QuickPlayButton::OnEnable() {
  Listen(GameData::OnMaxLevelChanged, &QuickPlayButton::OnMaxLevelChanged);
  Listen(StreakManager::OnStreakChanged, &QuickPlayButton::UpdateStreakUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &QuickPlayButton::OnAvailableChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &QuickPlayButton::UpdateStreakUI);
  // MaxLevelPlayed serves as the index, from 0, of the level to play next: 41 is shown as level
  // 42.
  UpdateUI(GameData::I->MaxLevelPlayed());
}
void QuickPlayButton::OnDisable() {
  // A kill in mid-movement can leave the button at any scale between 0.85 and 1, so the scale is
  // put back by hand.
  Tweens::Kill(button->object);
  button->object->SetLocalScale(1);
}
void QuickPlayButton::OnAvailableChanged(eDynamicEventType type, bool available) {
  if (type == eDynamicEventType::Streak) UpdateStreakUI();
}

void QuickPlayButton::OnClick() {
  // A tap while the home is busy is dropped, not kept for later.
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) AreaMenuMain::I->greeting->PlayOn();
}

void QuickPlayButton::PlayScaleAnim() {
  constexpr float SECONDS = 0.1f;  // for each of the two movements
  Object* body = button->object;
  // If a second call comes during the movement, the old sequence must go first, or both would pull
  // at the same scale.
  Tweens::Kill(body);
  body->SetLocalScale(1);
  Tweens::Sequence().SetTarget(body).Append(Tweens::Scale(body, 0.85f, SECONDS)).Append(Tweens::Scale(body, 1, SECONDS));
}

void QuickPlayButton::UpdateUI(int levelIndex) {
  const int difficulty = RollixController::I->DifficultyOf(levelIndex);
  const bool hasSkull = GlobalLooks::GetLevelHard(difficulty);
  imgBoss->SetActive(hasSkull);
  if (hasSkull) imgBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(difficulty));
  GlobalLooks::I->SetDifficultButtonImage(buttonImage, difficulty);
  quickPlayText->material = difficulty < 1 ? normalQuickPlayTextMaterial : GlobalLooks::I->GetDifficultTileMaterial(difficulty);
  quickPlayText->SetTerm("LevelNumber", {{"LevelView", std::to_string(levelIndex + 1)}});
  SetShowDifficultIcon(difficulty);
}

const char* QuickPlayButton::TermOf(int difficulty) {
  switch (difficulty) {
    case 1: return "Hard_Name";
    case 2: return "SuperHard_Name";
    default: return "ExtremeHard_Name";
  }
}

void QuickPlayButton::SetShowDifficultIcon(int difficulty) {
  // With four icons the highest difficulty is 3, which lights icon 2, so the last one stays dark.
  // The inner max covers an empty list: std::clamp needs an upper bound that isn't below the lower
  // one.
  difficulty = std::clamp(difficulty, 0, std::max(int(difficultIcons.size()) - 1, 0));  // The layout has an icon to spare.
  const bool isHard = difficulty >= 1;
  // At difficulty 0 this is -1, which matches no index, so the loop switches off all icons.
  const int icon = difficulty - 1;
  for (size_t i = 0; i < difficultIcons.size(); i++) difficultIcons[i]->SetActive(int(i) == icon);
  hardLevelText->SetActive(isHard);
  if (isHard) hardLevelText->SetTerm(TermOf(difficulty));
  // Above a hard level's number stands a second line.
  quickPlayText->object->SetAnchoredPosition({0, isHard ? -23.0f : 16.0f});
  quickPlayText->object->SetHeight(isHard ? 80 : 130);
}

// ---- The streak. If it has grown in the last level, the home's greeting shows that: see HomeFlights.cpp.

static constexpr const char *ANIM_DEFAULT = "ButtonQuickPlay_Default", *ANIM_CROWN = "ButtonQuickPlay_Crown",
                            *ANIM_CROWN2 = "ButtonQuickPlay_Crown2";

static bool CanShowStreak(int count) { return DeviceInfo::Online() && StreakManager::I->IsStreakUnlocked() && count > 0; }

void QuickPlayButton::ShowStreak(int count) {
  const bool isShown = CanShowStreak(count);
  HandleAnim::PlayAnim(isShown ? ANIM_CROWN2 : ANIM_DEFAULT, animController, isShown);
  for (const Ref<Label>& crown : streakCrownView) crown->SetText(std::to_string(count));
  // The crowns get the true count even when the streak can't be shown, but the powers get 0.
  streakPowers->UpdateUI(isShown ? count : 0);
}

bool QuickPlayButton::HasAnim() const {
  const int count = StreakManager::I->StreakCount();
  // The -1 of a fresh button is no growth, so the first display doesn't animate. Shown 3 and count
  // 4 is growth; a streak lost from 4 to 0 is not.
  const bool hasGrown = shownStreak >= 0 && shownStreak < count;
  return hasGrown && CanShowStreak(count);
}

void QuickPlayButton::UpdateStreakUI() {
  const int count = StreakManager::I->StreakCount();
  // Growth by several wins is shown as its last step: shown 2 and count 5 gives 4. As 4 is still
  // below 5, HasAnim stays true, and further calls keep the 4.
  shownStreak = HasAnim() ? count - 1 : count;
  ShowStreak(shownStreak);
}

Routine QuickPlayButton::CRShowStreakAnim() {
  const int count = StreakManager::I->StreakCount();
  // Set before the wait, so that HasAnim turns false at once and an UpdateStreakUI during the clip
  // doesn't fall back to count - 1.
  shownStreak = count;
  for (const Ref<Label>& crown : streakCrownView) crown->SetText(std::to_string(count));
  if (!CanShowStreak(count)) co_return;
  const bool isForced = true;
  const float duration = HandleAnim::PlayTimed(ANIM_CROWN, animController, isForced);
  co_await Seconds(double(duration));
  // The powers change only once the crown's clip has had its time.
  streakPowers->UpdateUI(count);
}

void QuickPlayButton::ForceSkipAnim() {
  shownStreak = StreakManager::I->StreakCount();
  ShowStreak(shownStreak);
}
