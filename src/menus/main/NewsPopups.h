// NewsPopups.h: popups with news about the game itself that may greet the player: there is a newer version, or another game
// to try. The first parameter of each is an action that runs when the popup has closed.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;
class RewardItemBase;
struct NewVersionAppInfo;

// NewsPopup: base of the others. It has a button "Yes" (OnYes) and one that closes it.
class NewsPopup : public BaseUIMenu {
  FIELDS(NewsPopup)
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override { Close(); }
  virtual void OnYes() { Close(); }
  void Close();

 protected:
  Action<> callback;
};

// NewVersionPopup: tells that there is a newer version of the game, and leads to the store.
class NewVersionPopup : public NewsPopup {
  FIELDS(NewVersionPopup)
  static constexpr const char* identifier = "Popup/NewVersionPopup";
  Ref<Object> yes;  // hidden where there is no store
  // Shows the popup, and waits until it has closed. Does nothing if the player has answered it today.
  static Task<> Ask();
  void Init(const MenuParams& initParams) override;
  void OnYes() override;
};

// AllowTrackingPopup: explains why the game asks for the permission to count what its players do.
class AllowTrackingPopup : public NewsPopup {
  FIELDS(AllowTrackingPopup)
  static constexpr const char* identifier = "Popup/AllowTrackingPopup";
  void OnYes() override;
};

// FollowUsPopup: leads to the game's page in a social network.
class FollowUsPopup : public NewsPopup {
  FIELDS(FollowUsPopup)
  static constexpr const char* identifier = "Popup/FollowUsPopup";
  void OnYes() override;
};

// NewVersionInstallPopup: presents another game of the same makers. Its first parameter is the record of that game, the
// second one the action that runs when the popup has closed.
class NewVersionInstallPopup : public NewsPopup {
  FIELDS(NewVersionInstallPopup)
  static constexpr const char* identifier = "Popup/NewVersionInstallPopup";
  Ref<Object> btnClose;
  Ref<Label> textContent, textAppName, textAppDescription;
  Ref<Image> iconApp;
  std::vector<Ref<Object>> stars;
  Ref<RewardItemBase> rewardItem;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnYes() override;

 private:
  std::shared_ptr<NewVersionAppInfo> info;
};

// Hands in the steps with which these popups greet the player: see HomeStep.h.
void SetNewsSteps();
