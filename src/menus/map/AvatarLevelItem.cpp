// AvatarLevelItem.cpp: the picture follows the cell of its level, and hops to the next one.
#include "menus/map/AvatarLevelItem.h"

#include "config/ConfigGiftBestLevel.h"
#include "config/GameConfig.h"
#include "engine/ui/Label.h"
#include "liveops/levelgifts/GiftBestLevelManager.h"
#include "menus/map/AreaMenuMain_ScrollLevelController.h"
#include "menus/map/LevelItem.h"
#include "menus/map/WayToNextLevel.h"
#include "online/accounts/AvatarItem.h"
#include "player/GameData.h"
#include "player/GameDataProfile.h"

FIELDS_OF(AvatarLevelItem, avatar, jumpPower, jumpTime, title, titleText)

void AvatarLevelItem::Awake() {
  GameDataProfile::OnAvatarChanged.Add(this, &AvatarLevelItem::UpdateAvatar);
  AreaMenuMain_ScrollLevelController::OnCellViewVisibilityChanged.Add(this, &AvatarLevelItem::OnCellsChanged);
}

void AvatarLevelItem::UpdateAvatar(const AvatarConfigItem& avatarConfig) { avatar->UpdateUI(avatarConfig); }

void AvatarLevelItem::UpdateTitle() {
  // A negative index means that no gift has been claimed yet, and the title stays hidden.
  const bool hasTitle = GiftBestLevelManager::I && GiftBestLevelManager::I->GetIndexClaimed() >= 0;
  title->SetActive(hasTitle);
  if (hasTitle) titleText->SetText(ConfigGiftBestLevel::GetBestLevelContent(GameConfig::I->configGiftBestLevel->records));
}

void AvatarLevelItem::OnCellsChanged(ListView* levels) {
  auto* map = levels->GetInParents<AreaMenuMain_ScrollLevelController>();
  // During the hops the tweens move the picture; standing it somewhere now would break them off
  // midway.
  const bool isHopping = map && map->way->IsRunning();
  LevelItem* item = map && !isHopping ? map->GetLevelItem(backupMaxLevel) : nullptr;
  // Without a visible cell for its level the picture stays where it is. The check of the parent
  // spares the work when scrolling changes other rows.
  if (item && object->Parent() != item->avatarRegion.Get()) Stand(item);
}

void AvatarLevelItem::Stand(LevelItem* item) {
  if (GameDataProfile::I) UpdateAvatar(GameDataProfile::I->Avatar());
  UpdateTitle();
  object->SetParent(item->avatarRegion, eKeep::LocalPlace);
  // The region's anchor point is the resting place, and also where HopOnLevel lands.
  object->SetAnchoredPosition({0, 0});
}

Tween AvatarLevelItem::HopOnBall(Vec2 place) {
  constexpr float PART = 0.55f;    // of the height and time of the hop onto a level
  constexpr float FEET_BELOW = 40;  // On a ball the picture stands lower than on a level.
  // The tween works in the parent's coordinates, so the world place is converted first. The parent
  // must therefore be the target level's region by now.
  const Vec2 target = object->Parent()->ToLocal(place) - Vec2(0, FEET_BELOW);
  // With the default values this hop is 110 * 0.55 = 60.5 high and takes 0.3 * 0.55 = 0.165
  // seconds.
  return Tweens::JumpAnchored(object, target, jumpPower * PART, 1, jumpTime * PART).SetEase(eEase::Linear);
}

Tween AvatarLevelItem::HopOnLevel() { return Tweens::JumpAnchored(object, {0, 0}, jumpPower, 1, jumpTime).SetEase(eEase::Linear); }
