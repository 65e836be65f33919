/*
 * Shows the crowns before a level, with the powers that they bring, and those powers again on the
 * play button. StreakPrePlay takes the count from StreakManager when it is enabled, fills the bar
 * and switches its items, while each item looks up its own pictures once. StreakButtonPlayView is
 * handed its count from outside.
 */
#include "gameplay/streak/StreakPrePlay.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/streak/StreakInfoPopup.h"
#include "gameplay/streak/StreakManager.h"
#include "menus/widgets/PopupDetour.h"

FIELDS_OF(StreakPrePlayItem, streakIndex, crown, listImgBooster, interactObject)
FIELDS_OF(StreakPrePlay, streakPrePlayItems, imgStreakProgress, progressPercent)
FIELDS_OF(StreakButtonPlayView, content, colorBallObject, boomerangObject, rocketBallObject)
METHODS_OF(StreakPrePlay, OnButtonInfoClick)

// ---- A crown

void StreakPrePlayItem::Awake() {
  std::vector<BoosterType> powers = StreakManager::I->GetListBoosters(streakIndex);
  // The shorter of the two lists sets the end, so spare pictures or powers are left alone. A power
  // without a configuration keeps the picture that is there.
  for (size_t i = 0; i < std::min(powers.size(), listImgBooster.size()); i++)
    if (const BoosterConfigItem* power = GameConfig::I->BoosterConfig->GetBoosterConfigItem(powers[i]))
      listImgBooster[i]->SetSprite(power->UiIcon);
}

void StreakPrePlayItem::SetEnable() {
  interactObject->SetActive(true);
  // A tween that is still running would go on writing the scale over the one set here.
  Tweens::Kill(crown->object);
  crown->object->SetLocalScale(1.7f);
  Tweens::Scale(crown->object, 1.25f, 0.4f).SetEase(eEase::OutBack).SetRealTime();
}

void StreakPrePlayItem::SetDisable() {
  interactObject->SetActive(false);
  Tweens::Kill(crown->object);
  crown->object->SetLocalScale(1);
}

// ---- All of them

void StreakPrePlay::OnEnable() { SetProgress(StreakManager::I->StreakCount()); }

void StreakPrePlay::SetProgress(int count) {
  // More wins than items count as the last item, so 7 wins with 3 items give 3.
  int reached = Clamp(count, 0, int(streakPrePlayItems.size()));
  if (reached > 0) CoreGameSound::I->PlayVariant("Crown", reached - 1);
  Tweens::Kill(imgStreakProgress.Get());
  // The bar starts at the stage before and grows to the present one: at 2 it goes from
  // progressPercent[1] to [2], and at 0 it stays at [0]. The list therefore needs one entry more
  // than there are items, or at() throws.
  imgStreakProgress->SetFill(progressPercent.at(size_t(std::max(0, reached - 1))));
  Tweens::Fill(imgStreakProgress, progressPercent.at(size_t(reached)), 0.4f).SetRealTime();
  for (int i = 0; i < int(streakPrePlayItems.size()); i++) {
    // Only the highest crown reached is lit: with 2, the item at index 1 is enabled and the ones
    // before and after it are disabled.
    if (i + 1 == reached) streakPrePlayItems[size_t(i)]->SetEnable();
    else streakPrePlayItems[size_t(i)]->SetDisable();
  }
}

void StreakPrePlay::OnButtonInfoClick() {
  PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(StreakInfoPopup::identifier); });
}

// ---- On the play button

void StreakButtonPlayView::UpdateUI(int count) {
  // A count of 0 or less gives an empty list, which hides the content and each ball. Otherwise the
  // count becomes an index from 0.
  std::vector<BoosterType> powers = count > 0 ? StreakManager::I->GetListBoosters(count - 1) : std::vector<BoosterType>();
  auto has = [&powers](BoosterType type) { return std::ranges::find(powers, type) != powers.end(); };
  content->SetActive(!powers.empty());
  colorBallObject->SetActive(has(BoosterType::ColourBall));
  boomerangObject->SetActive(has(BoosterType::Boomerang));
  rocketBallObject->SetActive(has(BoosterType::RocketBall));
}
