// SellBoosterPopup.h: sells a pack of one booster or power for coins.
//
//   SellBoosterPopup::Show({.type = BoosterType::Hammer, .onBought = Do(this, [this] { Use(); })});
#pragma once
#include "config/BoosterType.h"
#include "framework/menus/BaseUIMenu.h"

class Button;
class Image;
class Label;
class TitleBannerItem;
struct BoosterConfigItem;

struct BoosterSale {
  BoosterType type = BoosterType::Hammer;
  // One of them is called when the popup has closed: the second one if nothing was bought.
  Action<> onBought = {}, onClosed = {};
};

class SellBoosterPopup : public BaseUIMenu {
  FIELDS(SellBoosterPopup)
  static constexpr const char* identifier = "Popup/SellBoosterPopup";
  static inline bool IsShowing = false;
  Ref<TitleBannerItem> Title;
  Ref<Label> TextDescription, TextRewardAmount, TextCoin;
  Ref<Image> ImgIcon;
  Ref<Button> ButtonBuy;

  static void Show(const BoosterSale& sale);
  void Init(const MenuParams& initParams) override;
  void Pop() override;
  void HandleSafeChoice() override { OnButtonCloseClicked(); }
  void OnButtonBuyClicked();
  void OnButtonCloseClicked();

  void OnEnable() override;

 private:
  void UpdateUI();
  Task<> CloseBought();

  BoosterType type = BoosterType::None;
  const BoosterConfigItem* config = nullptr;
  Action<> onBuySucceed, onClose;
};
