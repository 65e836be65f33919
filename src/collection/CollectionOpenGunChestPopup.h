// CollectionOpenGunChestPopup.h: a chest of gun fragments springs open, and cards fly out of it. The fragments are drawn and given as
// the popup opens, in the frame in which they are paid; all that follows is show.
//
//   if (CollectionOpenGunChestPopup::Open(true)) GameData::I->CoinSpend(price, …);      // false: one is open already
#pragma once
#include "engine/animation/Ease.h"
#include "framework/ui/BaseUIMenu.h"

class Animator;
class Button;
class ChestItem;
class CollectionGunSetView;

class CollectionOpenGunChestPopup : public BaseUIMenu {
  FIELDS(CollectionOpenGunChestPopup)
  static constexpr const char* identifier = "Popup/CollectionOpenGunChestPopup";
  Ref<Animator> popupAnimator;  // its clips call the hooks below
  Ref<ChestItem> chestItem;
  std::vector<Ref<CollectionGunSetView>> cardViews;
  Ref<Object> beginShowCardRectTransform;
  float delayAmongCards = 0.12f;
  float swingAngle = 10, swingDuration = 0.5f;
  eEase easeRotate = eEase::InOutQuad;
  Ref<Button> openButton, continueButton;

  static bool Open(bool isVip);
  // Fragments that the player still lacks, by gun. Without any no chest opens.
  static Map<int, int> Lacking();
  // So many pieces are in the next one.
  static int CountIn(bool isVip);
  // Is there a chest that the player has not seen open?
  static bool IsSecret();
  void Init(const MenuParams& initParams) override;
  void OnClickOpenButton();
  void OnClickContinueButton();
  void HandleSafeChoice() override;

  // ---- Called by its clips
  void ShowCards();
  void FinishHide();

 private:
  void DrawChest(bool isVip);
  void FinishOpenChest();
  Vec3 PlaceOf(int card) const;
  float CardScale() const { return cardNumber > SMALL_FROM ? 0.72f : 0.9f; }
  static constexpr int SMALL_FROM = 6;  // more cards than this stand four in a row
  int cardNumber = 0;  // distinct guns
  Map<int, int> gunFragDatas;  // common guns first
};
