// GunChestShelf.h: the chests on the page of guns. There is a free chest every few hours; until the next one comes, a watched
// video opens a chest. The golden chest costs coins. CollectionGunController derives from this, and adds the list of guns.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Button;
class Label;

class GunChestShelf : public BaseUIComp {
  FIELDS(GunChestShelf)
  bool isFreeAfterHours = true;  // Otherwise the next free chest comes with the next day.
  Ref<Button> openFreePackButton, openAdsPackButton, openVipPackButton;  // One of the first two is shown.
  std::vector<Ref<Object>> chests;  // The pictures of the chests. They are grey if the player has all guns.
  Ref<Label> hasFreePackTimeText, watchedAdsText, vipPackPriceText, vipPackPiecesText;
  Ref<Object> freePackNotifyObject, freeChestTutorialAnchor;

  void OnClickOpenFreePackButton();
  void OnClickOpenAdsPackButton();
  void OnClickOpenVipPackButton();
  static int GetVipPrice();
  // After so many taps on the chest, the video comes that opens it.
  static int GetAdPrice();
  // Where the tutorial for the first free chest points.
  const Object* FreeChestTutorialPlace() const;

  void Awake() override;
  void Update() override;

 protected:
  // Shows the chests as they are now. The price of the golden one stays as the player has read it; ShowVipPrice renews it.
  void ShowChests();
  void ShowVipPrice();

 private:
  void UpdateFreePackTimeCount();
  void UpdateWatchedAdsText();
  bool TellIfAllGunsComplete();

  int shownVipPrice = -1;
  int64_t nextFreePack = 0;  // When the next free chest comes, in seconds of TimeOnline::Now. 0: it is there
  int64_t shownSeconds = 0;  // what the countdown shows
};
