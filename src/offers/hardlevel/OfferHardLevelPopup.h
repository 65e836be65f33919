// OfferHardLevelPopup.h: shows the bundle before a hard level. The first parameter is the level's difficulty. The second
// one starts the level when the popup closes, whether something was bought or not.
#pragma once
#include "menus/eventbase/EventBoards.h"
#include "offers/LevelOfferPopup.h"

class OfferHardLevelPopup : public LevelOfferPopup {
  FIELDS(OfferHardLevelPopup)
  static constexpr const char* identifier = "Popup/OfferHardLevelPopup";
  eDynamicEventType eventType() const override;
  void Init(const MenuParams& initParams) override;
  // True if the popup opens now. It then calls `start` by itself.
  static bool ShowBefore(int difficulty, const Action<>& start);
};

// Shows the same bundle on the board below the popups of that level.
class OfferHardLevelBanner : public BoardEventBase {
  FIELDS(OfferHardLevelBanner)
  Ref<PackCard> pack;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void UpdateUI() override;
};
