// ChestChasePopups.h: what is hunted, and how long there is for it; and the chest that was found, as it opens.
#pragma once
#include "events/chestchase/ChestChaseManager.h"
#include "menus/popups/BurstPopup.h"
#include "menus/widgets/EventPopup.h"

class Button;
class Image;
class Label;
class TimeBoardItem;

class ChestChaseInfoPopup : public EventPopup {
  FIELDS(ChestChaseInfoPopup)
  static constexpr const char* identifier = "Popup/ChestChaseInfoPopup";
  Ref<TimeBoardItem> timeBoardItem;
  Ref<Label> des1Text, progressText;
  Ref<Image> progressFillImage, emblem;
  std::vector<Res<Sprite>> scenes;  // it runs, Inky has its key, it got away
  Ref<Object> progressBoardGO;
  Ref<Object> findChestGO, findKeyGO;  // whom the player is after
  Ref<Button> playButton;              // also "Got it" when time has run out
  float heightWithProgress = 1290, heightWithout = 1110;

  // The hunt as it is; OVERTIME: the last one is lost.
  static void Show(ChestChaseManager::EPopup type);
  eDynamicEventType eventType() const override { return ChestChaseManager::TYPE; }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayButtonClick();
  void OnEnable() override;

  static int PriorityAtHome();
  static Routine CRShowAtHome();
  // What the button and the tag open: first what is owed.
  static void Open();

 private:
  void UpdateUI(ChestChaseManager::EPopup type);
  void OnStateChanged();
  void OnNextWindow() override;
  ChestChaseManager::EPopup popupType = ChestChaseManager::EPopup::NONE;
};

// The chest runs in, and has to open.
class ChestChaseRewardPopup : public BurstPopup {
  FIELDS(ChestChaseRewardPopup)
  static constexpr const char* identifier = "Popup/ChestChaseRewardPopup";
  Ref<Object> chestBodyTf, key, openChest, panel;  // `panel`: what waits until it is open

  // Gives all that is owed, and shows it. False when there is nothing.
  static bool ShowOwed();
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 protected:
  void Open() override;
  void PlayOpenSound() override;

 private:
  Routine CROpen();
  void ShowContent();
  bool isOpen = false;
};
