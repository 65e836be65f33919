// StreakPrePlay.cpp: the strip of crowns fills.
#include "liveops/streak/StreakPrePlay.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "liveops/streak/StreakInfoPopup.h"
#include "liveops/streak/StreakManager.h"
#include "menus/widgets/PopupDetour.h"

// Each time the strip is enabled, it reads the number of crowns, plays a sound for it, fills the
// bar and marks a single item, that of the last crown. The items get the pictures of their powers
// in Awake, from the same list that decides what a level begins with.
FIELDS_OF(StreakPrePlayItem, streakIndex, crown, listImgBooster, interactObject)
FIELDS_OF(StreakPrePlay, streakPrePlayItems, imgStreakProgress, progressPercent)
METHODS_OF(StreakPrePlay, OnButtonInfoClick)

// ---- A crown

void StreakPrePlayItem::Awake() {
  const std::vector<BoosterType> powers = StreakManager::I->GetListBoosters(streakIndex);
  // The shorter list sets the limit, so an item with fewer pictures than powers shows just the
  // first powers.
  for (size_t i = 0; i < std::min(powers.size(), listImgBooster.size()); i++) {
    const BoosterConfigItem* power = GameConfig::I->BoosterConfig->GetBoosterConfigItem(powers[i]);
    if (power) listImgBooster[i]->SetSprite(power->UiIcon);
  }
}

void StreakPrePlayItem::SetEnable() {
  interactObject->SetActive(true);
  // A tween that still runs from an earlier call would go on changing the scale that is set below.
  Tweens::Kill(crown->object);
  constexpr float START_SCALE = 1.7f, END_SCALE = 1.25f, SECONDS = 0.4f;
  crown->object->SetLocalScale(START_SCALE);
  Tweens::Scale(crown->object, END_SCALE, SECONDS).SetEase(eEase::OutBack).SetRealTime();
}

void StreakPrePlayItem::SetDisable() {
  interactObject->SetActive(false);
  Tweens::Kill(crown->object);
  crown->object->SetLocalScale(1);
}

// ---- All of them

void StreakPrePlay::OnEnable() { SetProgress(StreakManager::I->StreakCount()); }

void StreakPrePlay::SetProgress(int count) {
  constexpr float SECONDS = 0.4f;
  // With 3 items, 7 crowns count as 3. The bar needs a value for no crown as well, so
  // progressPercent must have one entry more than there are items, or at() throws.
  const int crowns = Clamp(count, 0, int(streakPrePlayItems.size()));
  if (crowns > 0) CoreGameSound::I->PlayVariant("Crown", crowns - 1);
  // The bar is seen to fill from one crown less to this one.
  const int crownsBefore = std::max(0, crowns - 1);
  Tweens::Kill(imgStreakProgress.Get());
  // For 2 crowns the bar starts at entry 1 and fills to entry 2. Without crowns both are entry 0,
  // and it stands still.
  imgStreakProgress->SetFill(progressPercent.at(size_t(crownsBefore)));
  Tweens::Fill(imgStreakProgress, progressPercent.at(size_t(crowns)), SECONDS).SetRealTime();
  for (int i = 0; i < int(streakPrePlayItems.size()); i++) {
    // With 2 crowns only the second item is marked, since its powers include those of the first.
    const bool isLastCrown = i + 1 == crowns;
    if (isLastCrown) streakPrePlayItems[size_t(i)]->SetEnable();
    else streakPrePlayItems[size_t(i)]->SetDisable();
  }
}

void StreakPrePlay::OnButtonInfoClick() {
  PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(StreakInfoPopup::identifier); });
}
