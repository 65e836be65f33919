// CollectionGunSetView.cpp: shows the state of a gun on its card.
#include "collection/guns/CollectionGunSetView.h"

#include "collection/guns/CollectionGunController.h"
#include "collection/guns/CollectionGunInfoPopup.h"
#include "collection/guns/CollectionOpenGunChestPopup.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/times/GunTrial.h"

FIELDS_OF(CollectionGunSetView, itemObject, itemCanvasgroup, checkObject, normalOutlineObject, chooseOutlineObject,
          progressImageGroupObject, backgroundImage, iconGunImage, progressImage, gunNameText, collectionAmountText, progressText,
          rarityStars, itemButton, useButton)
METHODS_OF(CollectionGunSetView, OnClickItemButton, OnClickUseButton)
FIELDS_OF(CollectionRowGunView, gunSetViews)

// Shows the gun's picture, name and rarity. If there is no such gun, hides the card and returns false.
bool CollectionGunSetView::ShowGun() {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  itemObject->SetActive(gun != nullptr);
  if (!gun) return false;
  backgroundImage->SetColor(GunConfig::I->GetBackgroundColorByRarity(gun->gunRarity));
  iconGunImage->SetSprite(gun->iconGunSprite);
  iconGunImage->object->SetAnchoredPosition(gun->iconGunUiPosition);
  gunNameText->SetText(gun->gunName);
  // The rarity counts from 0, so `<=` lights one star more than its value: 0 gives one star, 3
  // gives four.
  for (size_t i = 0; i < rarityStars.size(); i++) rarityStars[i]->SetActive(i <= size_t(gun->gunRarity));
  return true;
}

static bool IsChosenGun(int gunIndex) {
  const GunTrial& trial = *GunTrial::I;
  if (trial.IsOn()) return gunIndex == trial.Gun();  // The player may be trying a gun that they don't have.
  // GameData may name a gun that isn't unlocked. Then no card is marked as chosen.
  return gunIndex == GameData::I->GunIndex() && GameData::I->IsUnlockGun(gunIndex);
}

void CollectionGunSetView::ShowInList(int index) {
  // The number is kept, because UpdateUI, the clicks and later refreshes of the row all read it.
  gunIndex = index;
  UpdateUI();
}

void CollectionGunSetView::UpdateUI() {
  if (!ShowGun()) return;
  state = GameData::I->IsUnlockGun(gunIndex) ? eState::Owned : eState::Locked;
  // Chosen wins over both other states. A gun on trial may still be locked, yet its card shows the
  // check and no progress.
  if (IsChosenGun(gunIndex)) state = eState::Chosen;
  // The number of fragments won belongs to the chest's contents, where UpdateUIForCollectionPack
  // shows it.
  collectionAmountText->SetActive(false);
  checkObject->SetActive(state == eState::Chosen);
  useButton->SetActive(state == eState::Owned);
  chooseOutlineObject->SetActive(state == eState::Chosen);
  normalOutlineObject->SetActive(state != eState::Chosen);
  progressImageGroupObject->SetActive(state == eState::Locked);
  if (state == eState::Locked) ShowProgress(gunIndex, progressImage, progressText);
  InviteToUse();
}

// The button of a gun that the player has just won swells and shrinks until the player chooses a gun.
void CollectionGunSetView::InviteToUse() {
  Object* button = useButton->object;
  // UpdateUI comes here again and again, also when the card now shows another gun. The old endless
  // tween must go and the size be reset, or the button would keep moving or stay swollen.
  Tweens::Kill(button);
  button->SetLocalScale(1);
  // HasCompleted is true only while the chest popup is active, so the swelling has to start from a
  // refresh during that time. The next UpdateUI of this card ends it.
  const bool isNew = state == eState::Owned && CollectionOpenGunChestPopup::HasCompleted(gunIndex);
  if (isNew) Tweens::Scale(button, 1.12f, 0.45f).SetEase(eEase::InOutSine).SetLoops(-1, eLoopType::Yoyo);
}

void CollectionGunSetView::ShowProgress(int gunIndex, Image* bar, Label* text) {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun) return;
  const int held = std::max(GameData::I->GetGunFragAmount(gunIndex), 0);
  // At least 1, so that the division below is never by zero. With 25 of 20 fragments the bar is
  // clamped from 1.25 to a full 1, while the text says "25/20".
  const int needed = std::max(gun->maxFragAmount, 1);
  bar->SetFill(Clamp01(float(held) / float(needed)));
  text->SetText(std::to_string(held) + "/" + std::to_string(gun->maxFragAmount));
}

void CollectionGunSetView::OnClickItemButton() {
  // A locked gun opens its popup, and an owned one is chosen at once. For the chosen gun
  // OnClickUseButton does nothing, so a tap has no effect.
  if (state == eState::Locked) CollectionGunInfoPopup::Show(gunIndex);
  else OnClickUseButton();
}

void CollectionGunSetView::OnClickUseButton() {
  if (state == eState::Owned) CollectionGunController::ChooseGun(gunIndex);
}

// ---- For the contents of a chest

void CollectionGunSetView::UpdateUIForCollectionPack(int index, int collectionAmount) {
  // Leaves `state` as it is and sets each part by hand, because the card only informs here. Both
  // ways to click it are switched off.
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
  // The player already has the chest's fragments by now, so the progress includes the amount shown
  // beside it.
  ShowProgress(gunIndex, progressImage, progressText);
}

void CollectionGunSetView::SetFade(float fadeValue) {
  // A fade that is still running would overwrite the value set here.
  Tweens::Kill(itemCanvasgroup.Get());
  itemCanvasgroup->alpha = fadeValue;
}

void CollectionGunSetView::RunFade(float fadeValue, float duration) {
  // Only one fade may drive the alpha at a time. The new one starts from wherever the old one
  // stopped.
  Tweens::Kill(itemCanvasgroup.Get());
  Tweens::Fade(itemCanvasgroup, fadeValue, duration).SetEase(eEase::Linear);
}

// ---- A row

int CollectionRowGunView::CountFor(float width) const {
  // There is one gap fewer than cards, so one spacing is added to the width before dividing. With
  // width 1000, cards of 300 and spacing 20, 1020 / 320 gives 3, and three cards need 940. The
  // result is at least 1 and at most the number of views in the template, which needs at least one
  // view.
  const float spacing = Get<HorizontalLayout>()->spacing;
  const float smallestWidth = gunSetViews[0]->Get<LayoutElement>()->minWidth;
  return Clamp(int((width + spacing) / (smallestWidth + spacing)), 1, int(gunSetViews.size()));
}

void CollectionRowGunView::UpdateUI(const std::vector<int>& gunIndexs) {
  // Walks over the views, not the numbers, so that cards left over from a fuller row are hidden.
  // Numbers beyond the last view wouldn't be shown; CountFor keeps rows within that limit.
  for (size_t i = 0; i < gunSetViews.size(); i++) {
    const bool isUsed = i < gunIndexs.size();
    gunSetViews[i]->SetActive(isUsed);  // The layout centers the cards that are left in a short row.
    if (isUsed) gunSetViews[i]->ShowInList(gunIndexs[i]);
  }
}

void CollectionRowGunView::Refresh() {
  // Hidden cards are skipped, since they still hold the number of a gun from an earlier use.
  for (const Ref<CollectionGunSetView>& view : gunSetViews)
    if (view->object->ActiveSelf()) view->UpdateUI();
}
