// Notices.h: small popups that tell the player something and offer one thing to do. Where HandleSafeChoice does nothing, the back
// key doesn't close them: the player has to choose.
#pragma once
#include "menus/popups/ChoicePopup.h"

class Label;

// UnlockPopup: tells which level must be won before another one opens.
class UnlockPopup : public ChoicePopup {
  FIELDS(UnlockPopup)
  static constexpr const char* identifier = "Popup/UnlockPreviousLevelPopup";
  Ref<Label> TextUnlock;
  static void Show(int levelNumber);
  void Init(const MenuParams& initParams) override;
};

// RateUsPopup: asks the player to rate the game in the store. Where there is no store, Show only calls `onClosed`.
class RateUsPopup : public ChoicePopup {
  FIELDS(RateUsPopup)
  static constexpr const char* identifier = "Popup/RateUsPopup";
  Ref<Label> title, TextDes;
  static void Show(const Action<>& onClosed = {});
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}
  void OnYes() override;
};

// FeedBackPopup: opens the player's mail program with a letter to the makers.
class FeedBackPopup : public ChoicePopup {
  FIELDS(FeedBackPopup)
  static constexpr const char* identifier = "Popup/FeedBackPopup";
  void OnYes() override;
};

// GuideToMainPopup: points at the tab that leads home. Shown in another area of the main menu.
class GuideToMainPopup : public ChoicePopup {
  FIELDS(GuideToMainPopup)
  static constexpr const char* identifier = "Popup/GuideToMainPopup";
  Ref<Object> pivot;
  struct Way {
    Ref<Object> target;    // the object at which the popup points
    Action<> onHome = {};  // runs on the way home
  };
  static void Show(const Way& way);
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override { OnYes(); }
  void OnYes() override;
};

// GetHammersPopup: tells that the player wins building hammers in levels, and leads to the next one.
class GetHammersPopup : public ChoicePopup {
  FIELDS(GetHammersPopup)
  static constexpr const char* identifier = "Popup/GetHammersPopup";
  void HandleSafeChoice() override {}
  void OnYes() override;
};
