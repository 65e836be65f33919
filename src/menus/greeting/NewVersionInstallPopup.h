// NewVersionInstallPopup.h: presents another game of the same makers. It greets the player once a day, until they have looked at
// that game.
#pragma once
#include "menus/popups/ChoicePopup.h"

class Image;
class Label;
class RewardItemBase;
struct NewVersionAppInfo;

// The first parameter is the record of the other game, and the second one the action that runs when the popup has closed.
class NewVersionInstallPopup : public ChoicePopup {
  FIELDS(NewVersionInstallPopup)
  static constexpr const char* identifier = "Popup/NewVersionInstallPopup";
  Ref<Object> btnClose;
  Ref<Label> textContent, textAppName, textAppDescription;
  Ref<Image> iconApp;
  std::vector<Ref<Object>> stars;
  Ref<RewardItemBase> rewardItem;

  static void HandInStep();
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnYes() override;

 private:
  void GiveReward();
  std::shared_ptr<NewVersionAppInfo> game;
};
