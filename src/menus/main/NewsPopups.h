// NewsPopups.h: news about the game itself that may greet a player: it was updated, there is a newer one, or another game to try.
// Each takes what follows its end as its first parameter.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Image;
class Label;
class RewardItemBase;
struct NewVersionAppInfo;

// Base of those with one button and a close button.
class NewsPopup : public BaseUIMenu {
  FIELDS(NewsPopup)
  void Init(const MenuParams& initParams) override { callback = initParams.Get<Action<>>(0); }
  void HandleSafeChoice() override { Close(); }
  virtual void OnYes() { Close(); }
  void Close();

 protected:
  Action<> callback;
};

// There is a newer version.
class NewVersionPopup : public NewsPopup {
  FIELDS(NewVersionPopup)
  static constexpr const char* identifier = "Popup/NewVersionPopup";
  Ref<Object> yes;  // leads to the store, where there is one
  static Task<> Ask();  // once a day, whoever asks; swept away it doesn't count
  void Init(const MenuParams& initParams) override;
  void OnYes() override;
};

// Why the game asks whether it may count what its players do.
class AllowTrackingPopup : public NewsPopup {
  FIELDS(AllowTrackingPopup)
  static constexpr const char* identifier = "Popup/AllowTrackingPopup";
  void OnYes() override;
};

class FollowUsPopup : public NewsPopup {
  FIELDS(FollowUsPopup)
  static constexpr const char* identifier = "Popup/FollowUsPopup";
  void OnYes() override;
};

// Another game of the same makers: its record, then what follows.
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

// When they show. Called by the home.
void SetNewsSteps();
