// EventEndlessSalePopup.h: the pack whose turn it is, and the next ones behind it.
#pragma once
#include "shop/OfferTag.h"

class PackChain;
enum class eThemeEventEndLessType : int;

// What the popup and the home's button wear in one theme.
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
