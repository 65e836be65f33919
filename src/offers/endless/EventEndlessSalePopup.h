// EventEndlessSalePopup.h: shows the pack that can be taken now, and the next ones behind it.
#pragma once
#include "shop/OfferTag.h"

class PackChain;
enum class eThemeEventEndLessType : int;

// The parts of the popup and of the button at home that are seen only in one theme.
class EventEndlessSaleThemeType : public BaseUIComp {
  FIELDS(EventEndlessSaleThemeType)
  eThemeEventEndLessType themeType{};
};

class EventEndlessSalePopup : public OfferPopup {
  FIELDS(EventEndlessSalePopup)
  static constexpr const char *identifier = "Popup/EndlessPopup", *TITLE = "Endless_Name";
  static const eDynamicEventType TYPE;
  Ref<PackChain> chain;
  std::vector<Ref<EventEndlessSaleThemeType>> listTheme;

  eDynamicEventType eventType() const override { return TYPE; }
  void Init(const MenuParams& initParams) override;
};

class EventEndlessMain : public PopupMain<EventEndlessSalePopup> {
  FIELDS(EventEndlessMain)
  std::vector<Ref<EventEndlessSaleThemeType>> listTheme;
  void UpdateUI() override;
};
class HashTagsOfferEndless : public OfferTag<EventEndlessSalePopup> {
  FIELDS(HashTagsOfferEndless)
};
