// CollectionOpenGunChestPopup.cpp: lets the cards of a gun chest fly out.
#include "collection/guns/CollectionOpenGunChestPopup.h"

#include <algorithm>

#include "collection/CardRows.h"
#include "collection/guns/CollectionGunSetView.h"
#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "menus/rewards/ChestItem.h"
#include "player/GameData.h"

FIELDS_OF(CollectionOpenGunChestPopup, popupAnimator, chestItem, cardViews, beginShowCardRectTransform, delayAmongCards, swingAngle,
          swingDuration, easeRotate, newFriendRibbon, openButton, continueButton)
METHODS_OF(CollectionOpenGunChestPopup, OnClickOpenButton, OnClickContinueButton, ShowCards, FinishHide)

bool CollectionOpenGunChestPopup::Open(eGunChest kind) {
  // Must come before GunChests::Open, which hands out the fragments. Otherwise a second call would
  // open a chest whose contents nobody sees.
  if (BaseMenu::IsShow(identifier)) return false;
  const GunFragments fragments = GunChests::Open(kind);
  // A chest that gives nothing shows no popup, and the caller learns it from the false.
  if (fragments.Empty()) return false;
  BaseMenu::Show(identifier, {kind, fragments}, {.isShowBlackUI = false});
  return true;
}

bool CollectionOpenGunChestPopup::IsSecret() {
  auto* popup = dynamic_cast<CollectionOpenGunChestPopup*>(BaseMenu::GetMenu(identifier));
  // The contents are secret while the popup is active without its continue button. FinishOpenChest
  // shows that button, which lets the page of guns refresh behind the popup.
  return popup && popup->ActiveInTree() && !popup->continueButton->object->ActiveSelf();
}

bool CollectionOpenGunChestPopup::HasCompleted(int gunIndex) {
  auto* popup = dynamic_cast<CollectionOpenGunChestPopup*>(BaseMenu::GetMenu(identifier));
  // The set stays filled after the popup closes, so the popup must also be active for its guns to
  // count as new.
  return popup && popup->ActiveInTree() && popup->completedGuns.contains(gunIndex);
}

// Up to 3 cards stand in one row, 4 in two rows of 2, and 5 or 6 in rows of 3. From 7 on there are
// 4 in a row, and the cards are smaller to fit. `placeOfChest` is handed to the chest's opening
// animation.
CollectionOpenGunChestPopup::CardLayout CollectionOpenGunChestPopup::LayoutFor(int cards) {
  constexpr float USUAL = 0.9f, SMALL = 0.72f;
  if (cards <= 3) return {.inRow = 3, .scale = USUAL, .placeOfChest = 0};
  if (cards == 4) return {.inRow = 2, .scale = USUAL, .placeOfChest = 2};
  if (cards <= 6) return {.inRow = 3, .scale = USUAL, .placeOfChest = 2};
  return {.inRow = 4, .scale = SMALL, .placeOfChest = 3};
}

void CollectionOpenGunChestPopup::Init(const MenuParams& initParams) {
  const bool isVip = initParams.Get(0, eGunChest::Normal) == eGunChest::Vip;
  const GunFragments fragments = initParams.Get<GunFragments>(1);
  // No more cards are shown than there are views. The completed guns below are still taken from
  // all entries.
  cardNumber = std::min(int(fragments.Count()), int(cardViews.size()));
  layout = LayoutFor(cardNumber);
  // No button is active until the chest has come in. The hidden continue button also makes
  // IsSecret true from the start.
  openButton->SetActive(false);
  continueButton->SetActive(false);
  newFriendRibbon->SetActive(false);
  // A chest gives only fragments that the player has lacked. So this chest has completed each gun in it that is complete now.
  completedGuns.clear();
  for (const auto& [gunIndex, amount] : fragments.Entries())
    if (GameData::I->IsUnlockGun(gunIndex)) completedGuns.insert(gunIndex);
  for (size_t i = 0; i < cardViews.size(); i++) {
    CollectionGunSetView* card = cardViews[i];
    // The popup is used again, so tweens of the last chest may still be on the cards. The fade
    // runs on the canvas group instead of this object, and SetFade kills it.
    Tweens::Kill(card->object);
    card->SetActive(false);
    card->SetFade(0);
    // Comes after the reset, so that views without a card in this chest are hidden as well.
    if (int(i) >= cardNumber) continue;
    const auto& [gunIndex, amount] = fragments.Entries()[i];
    card->UpdateUIForCollectionPack(gunIndex, amount);
  }
  popupAnimator->Play("Collection Idle", true);
  chestItem->SetUI(isVip ? eChestNameType::VipGunFrag : eChestNameType::FreeGunFrag);
  // The open button appears only when the chest has arrived, so it can't be opened on its way in.
  chestItem->PlayAnimIn(0, Do(this, [this] {
    openButton->SetActive(true);
    openButton->SetInteractable(true);
    chestItem->PlayAnimIdle();
  }));
}

void CollectionOpenGunChestPopup::OnClickOpenButton() {
  // HandleSafeChoice calls this without a look at the button, so the check is here. Hiding the
  // button at once makes a second tap harmless.
  if (!openButton->ActiveInTree()) return;
  openButton->SetActive(false);
  // The cards don't start here. ShowCards is listed in METHODS_OF like the click handlers.
  popupAnimator->Play("Open", true);
  chestItem->PlayAnimOpen(layout.placeOfChest, 0, {});
}

// The cards stand in rows above the chest.
Vec3 CollectionOpenGunChestPopup::PlaceOf(int card) const {
  constexpr Vec2 STEP = {330, 400};  // From one card to the next.
  constexpr float HEIGHT_OF_ONE_ROW = 440, HEIGHT_OF_SEVERAL_ROWS = 315;
  const Vec2 place = CardRows::PlaceOf(card, cardNumber, layout.inRow);
  // With 5 cards and 3 in a row there are several rows, so the height is 315; 3 cards get 440. The
  // steps shrink with the cards, 330 * 0.9 = 297 from one to the next, but the height doesn't.
  const float height = cardNumber > layout.inRow ? HEIGHT_OF_SEVERAL_ROWS : HEIGHT_OF_ONE_ROW;
  return Vec3(place.x * STEP.x * layout.scale, place.y * STEP.y * layout.scale + height, 0);
}

void CollectionOpenGunChestPopup::ShowCards() {
  // Used as it is only if the first card flies up. Cards that fly aside take just its size, and
  // turn one way on the right and the other way on the left.
  float swing = swingAngle;
  for (int i = 0; i < cardNumber; i++) {
    CollectionGunSetView* card = cardViews[size_t(i)];
    Object* shown = card->object;
    Vec3 target = PlaceOf(i), from = beginShowCardRectTransform->LocalPosition();
    shown->SetLocalPosition(from);
    shown->SetLocalScale(0.3f);
    shown->SetLocalAngle(0);
    // The card is active but still has alpha 0 from Init, so it can wait at the start unseen until
    // its delay is over.
    card->SetActive(true);
    const bool fliesAside = std::abs(target.x - from.x) > 100;  // A card that flies up swings like the one before it.
    if (fliesAside) swing = target.x > from.x ? std::abs(swingAngle) : -std::abs(swingAngle);
    float delay = delayAmongCards * float(i);
    // The point on the way has half the target's coordinates. It is measured from the parent's
    // origin, not from where the card starts.
    Tweens::PathLocal(shown, {Vec3(target.x / 2, target.y / 2, 0), target}, 1, 5).SetEase(eEase::OutCubic).SetDelay(delay);
    Tweens::Scale(shown, layout.scale, 0.5f).SetEase(eEase::Linear).SetDelay(delay);
    // Two loops of half the duration swing the card out and back, so it ends upright after
    // `swingDuration`.
    Tweens::Rotate(shown, swing, swingDuration / 2).SetEase(easeRotate).SetLoops(2, eLoopType::Yoyo).SetDelay(delay);
    Action<> appear = Do(card, [card] {
      card->RunFade(1, 0.1f);
      CoreGameSoundExt::PlayRising("CountUp");
    });
    // Fade and sound begin with the card's own flight, since all of them use the same delay.
    Tweens::DelayedCall(delay, appear, false);
  }
  constexpr float SECONDS_OF_FLIGHT = 0.8f;  // Afterwards a card hardly moves any more.
  // Counted from the start of the last card. With 4 cards and 0.1 seconds between them, the
  // buttons come after 0.3 + 0.8 = 1.1 seconds.
  const float delayOfLast = delayAmongCards * float(cardNumber - 1);
  Tweens::DelayedCall(delayOfLast + SECONDS_OF_FLIGHT, Do(this, [this] { FinishOpenChest(); }), false);
}

void CollectionOpenGunChestPopup::FinishOpenChest() {
  // The ribbon and its sound come only if this chest has completed a gun.
  if (!completedGuns.empty()) {
    newFriendRibbon->SetActive(true);
    newFriendRibbon->SetLocalScale(0);
    Tweens::Scale(newFriendRibbon.Get(), 1, 0.3f).SetEase(eEase::OutBack);
    CoreGameSoundExt::PlaySound("LevelClearReward");
  }
  // From here on IsSecret is false, and a waiting CRShowNews can refresh the page.
  continueButton->SetActive(true);
  continueButton->SetInteractable(true);
  continueButton->object->SetLocalScale(0);
  Tweens::Scale(continueButton->object, 1, 0.3f).SetEase(eEase::OutBack);
}

void CollectionOpenGunChestPopup::OnClickContinueButton() {
  if (!continueButton->ActiveInTree()) return;
  // Hidden before the clip plays, so further taps fail the check above and don't start it again.
  continueButton->SetActive(false);
  popupAnimator->Play("Hide", true);
}

// Closes the menu itself, a step apart from the "Hide" clip that OnClickContinueButton starts.
void CollectionOpenGunChestPopup::FinishHide() { BaseMenu::Hide(identifier); }

// Only one of the two buttons is shown, and the other one's function does nothing.
void CollectionOpenGunChestPopup::HandleSafeChoice() {
  // While the chest comes in or the cards fly, neither button is active, and this does nothing at
  // all.
  OnClickOpenButton();
  OnClickContinueButton();
}
