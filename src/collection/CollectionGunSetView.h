// CollectionGunSetView.h: the card of a gun: chosen, ready, or with the fragments that it still needs. Chests show theirs too.
#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/ListView.h"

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
  std::vector<Ref<Object>> rarityStars;  // one for a common gun
  Ref<Button> itemButton, useButton;

  // ---- In the list
  void SetData(int gunIndex);
  void UpdateUI();
  bool IsItemShow() const { return itemObject->ActiveSelf(); }
  void HideItem() { itemObject->SetActive(false); }
  int GetGunIndex() const { return gunIndex; }
  // "3/20" beside its bar.
  static void ShowProgress(int gunIndex, Image* bar, Label* text);

  // ---- In a chest
  void UpdateUIForCollectionPack(int gunIndex, int collectionAmount);
  void SetFade(float fadeValue);
  void RunFade(float fadeValue, float duration);

 private:
  void OnClickItemButton();
  void OnClickUseButton();
  bool ShowGun();
  int gunIndex = -1;
};

// CollectionRowGunView: some of them side by side.
class CollectionRowGunView : public ListRow {
  FIELDS(CollectionRowGunView)
  std::vector<Ref<CollectionGunSetView>> gunSetViews;

  // So many fit into this width.
  int CountFor(float width) const;
  float RectHeight() const { return object->Size().y; }
  void UpdateUI(const std::vector<int>& gunIndexs);
  void Refresh() override;
};
