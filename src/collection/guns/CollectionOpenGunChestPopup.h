// CollectionOpenGunChestPopup.h: shows a chest with fragments of guns. The chest springs open, and a card for each gun flies out
// of it. The player has the fragments before the popup opens. Pay in the same frame:
//
//   const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Vip);
//   if (isOpened) GameData::I->CoinSpend(price, …);
#pragma once
#include <set>

#include "collection/guns/GunChests.h"
#include "engine/tweens/Ease.h"
#include "framework/menus/BaseUIMenu.h"

class Animator;
class Button;
class ChestItem;
class CollectionGunSetView;

class CollectionOpenGunChestPopup : public BaseUIMenu {
  FIELDS(CollectionOpenGunChestPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenGunChestPopup";
  Ref<Animator> popupAnimator;  // Its clips call ShowCards and FinishHide.
  Ref<ChestItem> chestItem;
  std::vector<Ref<CollectionGunSetView>> cardViews;
  Ref<Object> beginShowCardRectTransform;  // The cards fly from here.
  float delayAmongCards = 0.12f;           // Seconds.
  float swingAngle = 10;                   // A flying card swings to and fro, so many degrees,
  float swingDuration = 0.5f;              // for so many seconds.
  eEase easeRotate = eEase::InOutQuad;
  Ref<Object> newFriendRibbon;  // Appears if a gun is complete now.
  Ref<Button> openButton, continueButton;

  // Opens a chest, and shows it. Returns false, and gives nothing, if a chest is open already, or if the player has all guns.
  [[nodiscard]] static bool Open(eGunChest kind);
  // Whether the player has got fragments from a chest, but hasn't seen them all yet.
  static bool IsSecret();
  // Whether the chest that is open now has completed this gun.
  static bool HasCompleted(int gunIndex);
  void Init(const MenuParams& initParams) override;
  void OnClickOpenButton();
  void OnClickContinueButton();
  void HandleSafeChoice() override;

  // ---- Called by the animator's clips
  void ShowCards();
  void FinishHide();

 private:
  void FinishOpenChest();
  Vec3 PlaceOf(int card) const;

  // How the cards lie, and where the chest makes room for them.
  struct CardLayout {
    int inRow;
    float scale;
    int placeOfChest;
  };
  static CardLayout LayoutFor(int cards);

  CardLayout layout{};
  int cardNumber = 0;  // One card for each gun.
  std::set<int> completedGuns;
};
