// DailyBonusChangePopup.h: nine cards that lie face down. The player picks one; then the others turn over, too. With the
// button on the home that leads there.
#pragma once
#include "events/dailybonus/ConfigDailyBonusChange.h"
#include "framework/menus/BaseUIMenu.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/rewards/GlobalRewards.h"

class Button;
class CollectionCardView;
class Image;
class Label;

// A card.
class DailyBonusChangeItem : public BaseUIComp {
  FIELDS(DailyBonusChangeItem)
  Ref<Image> face;
  Ref<Object> reward;
  Ref<CollectionCardView> collectionCardView;  // Shown in place of `reward` if the player gets a card of the collection.
  Ref<Object> imgBlack;                        // Covers cards that the player hasn't picked.
  Res<class Sprite> backLook, blueLook, yellowLook;

  void ShowBack();
  // Turns the card over, after `delay` seconds.
  void Open(const ConfigDailyBonusChangeRecord& card, bool isShaded, float delay);
  // The picture that flies to the player. None for a card of the collection.
  const GlobalRewards::Items& Rewards() const { return items; }
  Action<> onTap;
  void OnTap() { onTap(); }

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
  float durationNextAnim = 0.9f;  // Seconds until the other cards turn over.
  float heightWithButton = 1500, heightWithout = 1376;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnEnable() override;

  void Awake() override;

 private:
  void OnPick(int picked);
  void OnNewDay();
  void UpdateUI();
  Routine CRShowAll(ConfigDailyBonusChangeRecord card, int picked, std::shared_ptr<CoinsOnTheWay> coins);
  ConfigDailyBonusChange::Records listConfig;  // What the cards hold.
  bool hasPicked = false;                      // One of the cards that are shown was picked.
};

class DailyBonusChangeMain : public ButtonMainBase {
  FIELDS(DailyBonusChangeMain)
  bool CanShow() const override;
  void OnButtonClicked() override;
  void UpdateUI() override;
};
