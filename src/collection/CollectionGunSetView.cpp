/*
 * Draws a gun's card, both in the list of guns and among the contents of a chest, and arranges
 * such cards in rows. In the list, SetData stores the gun's number and UpdateUI then draws its
 * state from GunConfig, GameData and GunTrial; a chest uses UpdateUIForCollectionPack instead. The
 * taps read the state back from the objects that UpdateUI has shown or hidden, so they are right
 * only after it has run. A row hands out the numbers and can redraw its cards without getting them
 * again.
 */
#include "collection/CollectionGunSetView.h"

#include "collection/CollectionGunController.h"
#include "collection/CollectionGunInfoPopup.h"
#include "collection/records/GunConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "player/GameData.h"
#include "player/GunTrial.h"

FIELDS_OF(CollectionGunSetView, itemObject, itemCanvasgroup, checkObject, normalOutlineObject, chooseOutlineObject,
          progressImageGroupObject, backgroundImage, iconGunImage, progressImage, gunNameText, collectionAmountText, progressText,
          rarityStars, itemButton, useButton)
METHODS_OF(CollectionGunSetView, OnClickItemButton, OnClickUseButton)
FIELDS_OF(CollectionRowGunView, gunSetViews)

void CollectionGunSetView::SetData(int index) { gunIndex = index; }

// False when there is no such gun.
bool CollectionGunSetView::ShowGun() {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  itemObject->SetActive(gun != nullptr);
  if (!gun) return false;
  backgroundImage->SetColor(GunConfig::I->GetBackgroundColorByRarity(gun->gunRarity));
  iconGunImage->SetSprite(gun->iconGunSprite);
  iconGunImage->object->SetAnchoredPosition(gun->iconGunUiPosition);
  gunNameText->SetText(gun->gunName);
  // The lowest rarity, 0, has one star already, and rarity 2 has three.
  for (size_t i = 0; i < rarityStars.size(); i++) rarityStars[i]->SetActive(i <= size_t(gun->gunRarity));
  return true;
}

void CollectionGunSetView::UpdateUI() {
  if (!ShowGun()) return;
  const GunTrial& trial = *GunTrial::I;
  bool isUnlocked = GameData::I->IsUnlockGun(gunIndex);
  // During a trial only the tried gun is marked, even if the player doesn't own it. Their own gun
  // then has the use button, which ends the trial.
  bool isChosen = trial.IsOn() ? gunIndex == trial.Gun() : isUnlocked && gunIndex == GameData::I->GunIndex();
  // A tried gun counts as not locked, so it shows the check mark instead of its progress.
  bool isLocked = !isUnlocked && !isChosen;
  collectionAmountText->SetActive(false);
  checkObject->SetActive(isChosen);
  useButton->SetActive(!isChosen && !isLocked);
  chooseOutlineObject->SetActive(isChosen);
  normalOutlineObject->SetActive(!isChosen);
  progressImageGroupObject->SetActive(isLocked);
  if (isLocked) ShowProgress(gunIndex, progressImage, progressText);
}

void CollectionGunSetView::ShowProgress(int gunIndex, Image* bar, Label* text) {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun) return;
  // At least 1 is needed, so that the division below can't be by zero.
  int held = std::max(GameData::I->GetGunFragAmount(gunIndex), 0), needed = std::max(gun->maxFragAmount, 1);
  // 30 of 40 fragments fill the bar to 0.75. With 50 of 40 the bar is just full, while the text
  // still says "50/40".
  bar->SetFill(Clamp01(float(held) / float(needed)));
  text->SetText(std::to_string(held) + "/" + std::to_string(gun->maxFragAmount));
}

void CollectionGunSetView::OnClickItemButton() {
  // The progress is visible only for a locked gun, so such a gun opens the popup, and one that the
  // player has is chosen directly.
  if (progressImageGroupObject->ActiveSelf()) CollectionGunInfoPopup::Show(gunIndex);
  else OnClickUseButton();
}

void CollectionGunSetView::OnClickUseButton() {
  if (!checkObject->ActiveSelf()) CollectionGunController::ChooseGun(gunIndex, false);
}

// ---- In a chest

void CollectionGunSetView::UpdateUIForCollectionPack(int index, int collectionAmount) {
  gunIndex = index;
  itemButton->SetInteractable(false);
  useButton->SetActive(false);
  checkObject->SetActive(false);
  progressImageGroupObject->SetActive(true);
  chooseOutlineObject->SetActive(false);
  normalOutlineObject->SetActive(true);
  collectionAmountText->SetActive(true);
  collectionAmountText->SetText("x" + std::to_string(collectionAmount));
  ShowGun();
  ShowProgress(gunIndex, progressImage, progressText);
}

void CollectionGunSetView::SetFade(float fadeValue) {
  // A fade that still runs would overwrite the value set here.
  Tweens::Kill(itemCanvasgroup.Get());
  itemCanvasgroup->alpha = fadeValue;
}

void CollectionGunSetView::RunFade(float fadeValue, float duration) {
  Tweens::Kill(itemCanvasgroup.Get());
  Tweens::Fade(itemCanvasgroup, fadeValue, duration).SetEase(eEase::Linear);
}

// ---- A row

int CollectionRowGunView::CountFor(float width) const {
  float spacing = Get<HorizontalLayout>()->spacing, least = gunSetViews[0]->Get<LayoutElement>()->minWidth;
  // One spacing is added to the width because the last card has none after it. With width 1000,
  // spacing 20 and least width 230, that is 1020 / 250, so 4 cards. Even a very narrow list gets
  // one.
  return Clamp(int((width + spacing) / (least + spacing)), 1, int(gunSetViews.size()));
}

void CollectionRowGunView::UpdateUI(const std::vector<int>& gunIndexs) {
  for (size_t i = 0; i < gunSetViews.size(); i++) {
    gunSetViews[i]->SetActive(i < gunIndexs.size());  // a short row stands in the middle
    if (i >= gunIndexs.size()) {
      gunSetViews[i]->HideItem();
      // The view keeps the number of an earlier gun, so it must not be drawn.
      continue;
    }
    gunSetViews[i]->SetData(gunIndexs[i]);
    gunSetViews[i]->UpdateUI();
  }
}

void CollectionRowGunView::Refresh() {
  // The stored numbers are enough when only the chosen gun has changed.
  for (const Ref<CollectionGunSetView>& view : gunSetViews)
    if (view->IsItemShow()) view->UpdateUI();
}
