/*
 * Moves the player's picture between cells of the level map. Whenever the map tells that cells
 * came or went, it looks for the cell of the greatest played level and makes the picture its
 * child. If that level has changed since the last move, the picture hops over from the former
 * cell.
 */
#include "online/accounts/AvatarLevelItem.h"

#include "framework/sound/SoundController.h"
#include "menus/main/AreaMenuMain_ScrollLevelController.h"
#include "menus/main/LevelItem.h"
#include "online/accounts/AvatarItem.h"
#include "startup/records/GameData.h"
#include "startup/records/GameDataProfile.h"

FIELDS_OF(AvatarLevelItem, avatar, jumpPower, jumpTime)

void AvatarLevelItem::Awake() {
  GameDataProfile::OnAvatarChanged.Add(this, &AvatarLevelItem::UpdateAvatar);
  AreaMenuMain_ScrollLevelController::OnCellViewVisibilityChanged.Add(this, &AvatarLevelItem::OnCellsChanged);
}
void AvatarLevelItem::OnDestroy() {
  GameDataProfile::OnAvatarChanged.Remove(this, &AvatarLevelItem::UpdateAvatar);
  AreaMenuMain_ScrollLevelController::OnCellViewVisibilityChanged.Remove(this, &AvatarLevelItem::OnCellsChanged);
}

void AvatarLevelItem::UpdateAvatar(const AvatarConfigItem& avatarConfig) { avatar->UpdateUI(avatarConfig); }

void AvatarLevelItem::OnCellsChanged(ListView* levels) {
  auto* map = levels->GetInParents<AreaMenuMain_ScrollLevelController>();
  LevelItem* item = map ? map->GetMaxLevelPlayedItem() : nullptr;
  // During a hop the picture is already the target's child, so further scrolling doesn't restart
  // it.
  if (!item || object->Parent() == item->avatarRegion.Get()) return;
  int level = GameData::I->MaxLevelPlayed(), before = std::exchange(_backupMaxLevel, level);
  LevelItem* from = map->GetLevelItem(before);
  jump.Kill();
  if (GameDataProfile::I) UpdateAvatar(GameDataProfile::I->Avatar());
  // From 11 to 12 it hops; with 12 again, or without a cell for 11, it is placed at once.
  if (before < 0 || before == level || !from) {
    object->SetParent(item->avatarRegion, false);
    return Stand();
  }
  object->SetParent(from->avatarRegion->Parent(), false);
  Stand();
  // Keeps the place on the screen, from which the hop then leads to {0, 0}.
  object->SetParent(item->avatarRegion, true);
  SoundController::I->PlaySound(eSoundInfoType::bubble_pop1, 1, 0.15f);
  jump = Tweens::JumpAnchored(object, {0, 0}, jumpPower, 1, jumpTime).SetEase(eEase::InOutSine).SetDelay(0.3f);
}

void AvatarLevelItem::Stand() { object->SetAnchoredPosition({0, 0}); }
