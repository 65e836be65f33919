// ChestChasePopups.h: the popups of the chest chase: one tells what the player hunts and how much time is left, the other
// one opens a chest.
#pragma once
#include "events/chestchase/ChestChaseManager.h"
#include "menus/eventbase/EventPopup.h"
#include "menus/rewards/BurstPopup.h"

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
  std::vector<Res<Sprite>> scenes;  // The chest runs, Inky has its key, the chest has got away.
  Ref<Object> progressBoardGO;
  Ref<Object> findChestGO, findKeyGO;  // The second one is shown while the player hunts a key, else the first one.
  Ref<Button> playButton;              // Says "Got it" when a hunt was lost.
  float heightWithProgress = 1290, heightWithout = 1110;

  // `type` says what the popup tells: how the hunt for a chest or a key stands, or (OVERTIME) that the last hunt was lost.
  static void Show(ChestChaseManager::EPopup type);
  eDynamicEventType eventType() const override { return ChestChaseManager::TYPE; }
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlayButtonClick();
  void OnEnable() override;

  static int PriorityAtHome();
  static Routine CRShowAtHome();
  // What the home's button and the tag open: a chest that can be opened, or else the hunt.
  static void Open();

 private:
  void Tell(ChestChaseManager::EPopup type);
  void ShowHunt();
  void OnStateChanged();
  void OnNextWindow() override;
  ChestChaseManager::EPopup popupType = ChestChaseManager::EPopup::NONE;
};

// ChestChaseRewardPopup: the chest runs in, the key turns, and the chest opens.
class ChestChaseRewardPopup : public BurstPopup {
  FIELDS(ChestChaseRewardPopup)
  static constexpr const char* identifier = "Popup/ChestChaseRewardPopup";
  Ref<Object> chestBodyTf, key, openChest;
  Ref<Object> panel;  // Shown as soon as the chest is open.

  // Gives what is in all opened chests, and shows it. False if there is nothing.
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
