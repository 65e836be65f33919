// RemoveAdsPopup.h: offers to watch some videos, after which there are no ads between levels for a while.
#pragma once
#include "menus/popups/ChoicePopup.h"

class Label;

class RemoveAdsPopup : public ChoicePopup {
  FIELDS(RemoveAdsPopup)
  static constexpr const char* identifier = "Popup/RemoveAdsPopup";
  Ref<Label> text, txtPrice;  // videos watched, and needed
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}  // The back key does nothing: the player has to choose.
  void OnYes() override;

 private:
  static void CountVideo();
  void UpdatePrice();
};
