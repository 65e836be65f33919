// CollectionOpenGunChestPopup.h: opens a chest with fragments of guns. The chest springs open, and a card for each gun
// flies out of it. The player gets the fragments as soon as the popup opens; all that follows only shows them. Pay in the
// same frame:
//
//   const bool isOpened = CollectionOpenGunChestPopup::Open(eGunChest::Vip);
//   if (isOpened) GameData::I->CoinSpend(price, …);
#pragma once
#include "engine/animation/Ease.h"
#include "framework/ui/BaseUIMenu.h"

class Animator;
class Button;
class ChestItem;
class CollectionGunSetView;

enum class eGunChest { Normal, Vip };  // The free chest, and the golden one for coins.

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
  Ref<Button> openButton, continueButton;

  // Returns false, and gives nothing, if a chest is open already, or if the player has all guns.
  static bool Open(eGunChest kind);
  // How many fragments the player still needs, by the number of the gun.
  static Map<int, int> Lacking();
  // How many fragments the next golden chest (or free one) holds.
  static int CountIn(bool isVip);
  // Whether the player has got fragments from a chest, but hasn't seen them all yet.
  static bool IsSecret();
  void Init(const MenuParams& initParams) override;
  void OnClickOpenButton();
  void OnClickContinueButton();
  void HandleSafeChoice() override;

  // ---- Called by the animator's clips
  void ShowCards();
  void FinishHide();

 private:
  void DrawChest(bool isVip);
  void FinishOpenChest();
  Vec3 PlaceOf(int card) const;
  // Many cards are drawn smaller, and stand four in a row.
  bool AreManyCards() const { return cardNumber > 6; }
  float CardScale() const { return AreManyCards() ? 0.72f : 0.9f; }

  int cardNumber = 0;          // One card for each gun.
  Map<int, int> gunFragDatas;  // The fragments in the chest, by the number of the gun. Common guns come first.
};
