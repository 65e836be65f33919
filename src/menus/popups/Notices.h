// Notices.h: small popups with something to do. Each takes what follows its end as its first parameter.
#pragma once
#include "menus/main/NewsPopups.h"

// Says which level must be won first.
class UnlockPopup : public NewsPopup {
  FIELDS(UnlockPopup)
  static constexpr const char* identifier = "Popup/UnlockPreviousLevelPopup";
  Ref<Label> TextUnlock;
  static void Show(int levelNumber);
  void Init(const MenuParams& initParams) override;
};

// Asks for a word in the store. Where there is none, it doesn't come.
class RateUsPopup : public NewsPopup {
  FIELDS(RateUsPopup)
  static constexpr const char* identifier = "Popup/RateUsPopup";
  Ref<Label> title, TextDes;
  static void Show(const Action<>& onClosed = {});
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}
  void OnYes() override;
};

// Opens a letter to the makers.
class FeedBackPopup : public NewsPopup {
  FIELDS(FeedBackPopup)
  static constexpr const char* identifier = "Popup/FeedBackPopup";
  void OnYes() override;
};

// So many videos, and there are no ads between levels for a while.
class RemoveAdsPopup : public NewsPopup {
  FIELDS(RemoveAdsPopup)
  static constexpr const char* identifier = "Popup/RemoveAdsPopup";
  Ref<Label> txtPrice;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}
  void OnYes() override;

 private:
  void UpdatePrice();
};

// Sends the player home from another area.
class GuideToMainPopup : public NewsPopup {
  FIELDS(GuideToMainPopup)
  static constexpr const char* identifier = "Popup/GuideToMainPopup";
  Ref<Object> pivot;
  struct Way {
    Ref<Object> target;    // what to point at
    Action<> onHome = {};
  };
  static void Show(const Way& way);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnYes(); }
  void OnYes() override;
};

// Hammers for building come from levels.
class GetHammersPopup : public NewsPopup {
  FIELDS(GetHammersPopup)
  static constexpr const char* identifier = "Popup/GetHammersPopup";
  void HandleSafeChoice() override {}
  void OnYes() override;
};

// ---- For changes of the terms

class UpdatePolicyPopup : public NewsPopup {
  FIELDS(UpdatePolicyPopup)
  static constexpr const char* identifier = "Popup/UpdatePolicyPopup";
  void Init(const MenuParams& initParams) override;
};

class AllowPolicyPopup : public UpdatePolicyPopup {
  FIELDS(AllowPolicyPopup)
  static constexpr const char* identifier = "Popup/AllowPolicyPopup";
  Ref<Label> TextContent;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}
};

// Where the choice can be changed later.
class TutorialAllowPolicyPopup : public NewsPopup {
  FIELDS(TutorialAllowPolicyPopup)
  static constexpr const char* identifier = "Popup/TutorialAllowPolicyPopup";
  void HandleSafeChoice() override {}
  void OnYes() override;
};
