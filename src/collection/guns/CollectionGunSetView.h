// CollectionGunSetView.h: the card of a gun. In the list of guns it shows whether the player uses the gun, has it, or still
// needs fragments of it. When a gun chest opens, it shows how many fragments of the gun were in the chest.
#pragma once
#include "engine/lists/ListView.h"
#include "engine/tweens/Tween.h"

class Button;
class CanvasGroup;
class Image;
class Label;

class CollectionGunSetView : public Component {
  FIELDS(CollectionGunSetView)
  Ref<Object> itemObject;
  Ref<CanvasGroup> itemCanvasgroup;
  Ref<Object> checkObject, normalOutlineObject, chooseOutlineObject, progressImageGroupObject;
  Ref<Image> backgroundImage, iconGunImage, progressImage;
  Ref<Label> gunNameText, collectionAmountText, progressText;
  std::vector<Ref<Object>> rarityStars;  // A common gun has one star, a legendary one has four.
  Ref<Button> itemButton, useButton;

  // ---- In the list
  void ShowInList(int gunIndex);
  void UpdateUI();  // Shows what has changed for this gun.
  // Shows how many fragments the player has, for instance "3/20", as a text and as a bar.
  static void ShowProgress(int gunIndex, Image* bar, Label* text);

  // ---- For the contents of a chest
  void UpdateUIForCollectionPack(int gunIndex, int collectionAmount);
  void SetFade(float fadeValue);
  void RunFade(float fadeValue, float duration);

 private:
  void OnClickItemButton();
  void OnClickUseButton();
  bool ShowGun();
  void InviteToUse();

  enum class eState { Locked, Owned, Chosen };
  eState state = eState::Locked;
  int gunIndex = -1;
};

// CollectionRowGunView: a row of these cards in the list.
class CollectionRowGunView : public ListRow {
  FIELDS(CollectionRowGunView)
  std::vector<Ref<CollectionGunSetView>> gunSetViews;

  // How many cards fit into this width.
  int CountFor(float width) const;
  float RectHeight() const { return object->Size().y; }
  void UpdateUI(const std::vector<int>& gunIndexs);
  void Refresh() override;
};
