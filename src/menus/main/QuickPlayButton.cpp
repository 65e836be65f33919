/*
 * Shows the next level and its difficulty on the play button, together with the streak, and runs
 * the overlay button that stands in for it. Changes of level lead to UpdateUI, those of streak,
 * connection and the streak event to UpdateStreakUI. A longer streak is shown in two stages:
 * UpdateStreakUI holds the number one short and sets HasAnim, then CRShowStreakAnim or
 * ForceSkipAnim brings it up to the real count and clears the flag.
 */
#include "menus/main/QuickPlayButton.h"

#include "config/GlobalLooks.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/ui/Label.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/HandleAnim.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/streak/StreakManager.h"
#include "gameplay/streak/StreakPrePlay.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/MainMenu.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"

FIELDS_OF(QuickPlayButton, button, buttonImage, imgBoss, difficultIcons, hardLevelText, quickPlayText, normalQuickPlayTextMaterial,
          animController, streakCrownView, streakPowers)
FIELDS_OF(ButtonQuickPlayUI, btn)

// ---- QuickPlayButton

void QuickPlayButton::Start() {
  button->AddListener(Do(this, [this] { OnClick(); }), true);
}

void QuickPlayButton::OnEnable() {
  Listen(GameData::OnMaxLevelChanged, &QuickPlayButton::OnMaxLevelChanged);
  Listen(StreakManager::OnStreakChanged, &QuickPlayButton::UpdateStreakUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &QuickPlayButton::OnAvailableChanged);
  Listen(InternetChecker::OnInternetStatusChanged, &QuickPlayButton::UpdateStreakUI);
  UpdateUI(GameData::I->MaxLevelPlayed());
}
// Killing the tween halfway would leave the button shrunk, so its scale is set back too.
void QuickPlayButton::OnDisable() {
  Tweens::Kill(button->object);
  button->object->SetLocalScale(1);
}
// `available` isn't needed, since the update asks StreakManager itself whether the streak is
// unlocked.
void QuickPlayButton::OnAvailableChanged(eDynamicEventType type, bool available) {
  if (type == eDynamicEventType::Streak) UpdateStreakUI();
}

void QuickPlayButton::OnClick() {
  if (AreaMenuMain_AnimPanelHandler::IsHomeFree()) AreaMenuMain::I->PlayOn();
}

// Shrinks to 0.85 and grows back, 0.1 seconds each way. A second landing within that time kills
// the first tween and starts again from full size.
void QuickPlayButton::PlayScaleAnim() {
  Object* body = button->object;
  Tweens::Kill(body);
  body->SetLocalScale(1);
  Tweens::Sequence().SetTarget(body).Append(Tweens::Scale(body, 0.85f, 0.1f)).Append(Tweens::Scale(body, 1, 0.1f));
}

void QuickPlayButton::UpdateUI(int levelIndex) {
  int difficulty = RollixController::I->DifficultyOf(levelIndex);
  bool hard = GlobalLooks::GetLevelHard(difficulty);
  imgBoss->SetActive(hard);
  if (hard) imgBoss->SetSprite(GlobalLooks::I->GetSpriteSkullMain(difficulty));
  GlobalLooks::I->SetDifficultButtonImage(buttonImage, difficulty);
  quickPlayText->material = difficulty < 1 ? normalQuickPlayTextMaterial : GlobalLooks::I->GetDifficultTileMaterial(difficulty);
  // The index counts from 0, the shown number from 1: index 41 reads as 42.
  quickPlayText->SetTerm("LevelNumber", {{"LevelView", Text::Format("{0:N0}", levelIndex + 1)}});
  SetShowDifficultIcon(difficulty);
}

// Whatever is neither 1 nor 2 gets the last term, even 0, so this is to be asked for hard levels
// only.
const char* QuickPlayButton::TermOf(int difficulty) {
  return difficulty == 1 ? "Hard_Name" : difficulty == 2 ? "SuperHard_Name" : "ExtremeHard_Name";
}

void QuickPlayButton::SetShowDifficultIcon(int difficulty) {
  difficulty = std::clamp(difficulty, 0, std::max(int(difficultIcons.size()) - 1, 0));
  for (size_t i = 0; i < difficultIcons.size(); i++) difficultIcons[i]->SetActive(difficulty == int(i) + 1);
  bool hard = difficulty >= 1;
  hardLevelText->SetActive(hard);
  // With the difficulty's name shown as well, the level number moves down and gets a lower box.
  quickPlayText->object->SetAnchoredPosition({0, hard ? -23.0f : 16.0f});
  quickPlayText->object->SetHeight(hard ? 80 : 130);
  if (hard) hardLevelText->SetTerm(TermOf(difficulty));
}

// ---- The streak. What it has grown by in the last level is shown by the home's queue.

void QuickPlayButton::ShowStreak(int count) {
  // Without a connection the streak is hidden, which is why changes of the connection lead here
  // too.
  bool shown = DeviceInfo::Online() && StreakManager::I->IsStreakUnlocked() && count > 0;
  HandleAnim::PlayAnim(shown ? ANIM_CROWN2 : ANIM_DEFAULT, animController, shown);
  for (const Ref<Label>& crown : streakCrownView) crown->SetText(std::to_string(count));
  streakPowers->UpdateUI(shown ? count : 0);
}

// If the player has seen 3 and the streak is now 6, this shows 5 and leaves the last step to the
// animation. Calling it again changes nothing, as 5 is still less than 6. A streak that fell is
// shown at once, without an animation.
void QuickPlayButton::UpdateStreakUI() {
  int count = StreakManager::I->StreakCount();
  // The first count becomes the seen one, so a streak from an earlier session doesn't count as
  // grown.
  if (lastValue < 0) lastValue = count;
  HasAnim = StreakManager::I->IsStreakUnlocked() && count > 0 && lastValue < count;
  lastValue = HasAnim ? count - 1 : count;
  ShowStreak(lastValue);
}

Routine QuickPlayButton::CRShowStreakAnim() {
  float duration = 0;
  int count = StreakManager::I->StreakCount();
  // The state is settled before the early exit and the wait, so HasAnim is cleared even when there
  // is nothing to play.
  HasAnim = false;
  lastValue = count;
  for (const Ref<Label>& crown : streakCrownView) crown->SetText(std::to_string(count));
  if (!DeviceInfo::Online() || !StreakManager::I->IsStreakUnlocked() || count <= 0) co_return;
  AreaMenuMain::I->AnimPanelHandler->IsAnimShowPopup = false;
  BGPopup::Hide(true);
  ButtonQuickPlayUI::Show();
  HandleAnim::PlayAnim(ANIM_CROWN, animController, duration, true);
  // The powers change only after this wait, while the crown's number has changed already.
  co_await Seconds(double(duration));
  streakPowers->UpdateUI(count);
}

// Does at once what CRShowStreakAnim does over time: the full count goes to the crown and to the
// powers.
void QuickPlayButton::ForceSkipAnim() {
  HasAnim = false;
  lastValue = StreakManager::I->StreakCount();
  ShowStreak(lastValue);
}

// ---- ButtonQuickPlayUI

void ButtonQuickPlayUI::Awake() {
  btn->AddListener(Do(this, [this] { OnClick(); }), true);
}

bool ButtonQuickPlayUI::IsShow() { return BaseMenu::IsShow(identifier); }
void ButtonQuickPlayUI::Show() {
  // Without this check a second call would push the menu again.
  if (!IsShow()) CanvasManager::Push(identifier);
}
void ButtonQuickPlayUI::Hide() { CanvasManager::Pop(identifier); }

// It lies exactly over the home's own button, which shows through.
void ButtonQuickPlayUI::Init(const MenuParams&) {
  object->SetAsLast();
  Object* original = AreaMenuMain::I->ButtonQuickPlay->button->object;
  // The size is copied once, when the menu opens.
  btn->object->SetSize(original->Size());
  StaysAt::Set(btn->object, original);
}

// The home may go on celebrating below a popup or beside another area, which are not to be covered.
void ButtonQuickPlayUI::Update() { btn->SetActive(AreaMenuMain_AnimPanelHandler::IsHomeFree()); }

// Needs no check of IsHomeFree as in QuickPlayButton::OnClick, since Update deactivates the button
// while the home isn't free.
void ButtonQuickPlayUI::OnClick() {
  AreaMenuMain::I->PlayOn();
  Hide();
}
