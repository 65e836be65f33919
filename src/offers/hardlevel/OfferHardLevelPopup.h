// OfferHardLevelPopup.h: the bundle before a hard level. The first parameter is its difficulty, the second one starts it, whether something
// was bought or not.
#pragma once
#include "menus/widgets/EventBoards.h"
#include "offers/LevelOfferPopup.h"

class OfferHardLevelPopup : public LevelOfferPopup {
  FIELDS(OfferHardLevelPopup)
  static constexpr const char* identifier = "Popup/OfferHardLevelPopup";
  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  // Before the level begins: true when it is shown, and starts the level by itself.
  static bool ShowBefore(int difficulty, const Action<>& start);
};

// The same on the board below the popups of that level.
class OfferHardLevelBanner : public BoardEventBase {
  FIELDS(OfferHardLevelBanner)
  Ref<PackCard> pack;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
};
