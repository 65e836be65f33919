// DailyBonusChangePopup.h: nine cards face down. One may be picked; then the others show what they held.
#pragma once
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/ButtonMainBase.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class CollectionCardView;
class Image;
class Label;

class DailyBonusChangeItem : public BaseUIComp {
  FIELDS(DailyBonusChangeItem)
  Ref<Image> face;
  Ref<Object> reward;                 // what it holds
  Ref<CollectionCardView> collectionCardView;
  Ref<Object> imgBlack;               // over those that were not picked
  Res<class Sprite> backLook, blueLook, yellowLook;

  void ShowBack();
  // Turns over, in its own time.
  void Open(const ConfigDailyBonusChangeRecord& card, bool isPicked, float delay);
  const GlobalRewards::Items& Rewards() const { return items; }
  void OnTap();

 private:
  void ShowFace(const ConfigDailyBonusChangeRecord& card);
  GlobalRewards::Items items;
};

class DailyBonusChangePopup : public BaseUIMenu {
  FIELDS(DailyBonusChangePopup)
  static constexpr const char* identifier = "Popup/DailyBonusChangePopup";
  std::vector<Ref<DailyBonusChangeItem>> listItem;
  Ref<TimeBoardItem> timeBoard;
  Ref<Button> btnReward;
  Ref<Label> textInfoReward;
  float durationNextAnim = 0.9f;  // before the others turn
  float heightWithButton = 1500, heightWithout = 1376;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPick(const DailyBonusChangeItem& item);
  void OnEnable() override;

 private:
  void OnNewDay();
  void UpdateUI();
  Routine CRShowAll(ConfigDailyBonusChangeRecord card, int picked, std::shared_ptr<CoinsOnTheWay> coins);
  ConfigDailyBonusChange::Records listConfig;
  bool hasPicked = false;  // from these
};

class DailyBonusChangeMain : public ButtonMainBase {
  FIELDS(DailyBonusChangeMain)
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
