// CollectionGunController.h: the page of guns: three chests of fragments, and all guns with the chosen one.
//
// A free chest comes every few hours; until then one can be had for a video. The golden one costs coins. What a chest holds is the
// player's as it opens; see CollectionOpenGunChestPopup.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Button;
class CollectionRowGunView;
class Label;

class CollectionGunController : public BaseUIComp, public IListSource {
  FIELDS(CollectionGunController)
  static inline constinit Event<int> OnChooseGunItem;  // the gun's number
  static inline constinit Event<> eventUnlockAllGun;

  bool hasFreePackWhenAfterHours = true;  // else it comes with the next day
  bool hasSortGunFollowUnlock = true;     // those that the player has stand first
  Ref<Button> openFreePackButton, openAdsPackButton, openVipPackButton;  // the first two share a place
  std::vector<Ref<Object>> chests;                                       // shut when no gun lacks anything
  Ref<Label> hasFreePackTimeText, watchedAdsText, vipPackPriceText, vipPackPiecesText;
  Ref<Object> freePackNotifyObject, freeChestTutorialAnchor;
  Ref<ListView> scroller;
  Ref<CollectionRowGunView> collectionRowGunIView;  // a template

  // ---- Guns
  // The player's gun from now on, or one that he tries for some levels.
  static void ChooseGun(int gunIndex, bool isTry);
  void Show();
  void Prefresh();
  void SetInit(bool setValue) { hasInit = setValue; }

  // ---- Chests
  void OnClickOpenFreePackButton();
  void OnClickOpenAdsPackButton();
  void OnClickOpenVipPackButton();
  static int GetVipPrice();
  static int GetAdPrice();  // taps before the video
  void UpdateFreePackTimeCount();
  const Object* FreeChestTutorialPlace() const;

  int RowCount(ListView* list) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void UpdateSortGunIndexs();
  void OnChangeGunFragAmount();
  Routine CRShowNews();
  void OnUnlockAllGun();
  void RefreshCards() { scroller->RefreshVisible(); }
  void ShowFreePackButton();
  void UpdateWatchedAdsText();
  void ShowVipPrice();
  // Who has all guns needs no chests: they are shut, and say why.
  bool AreChestsShut();
  void ShowShutChests();

  std::vector<int> sortGunIndexs;
  RoutineHandle news;
  bool hasInit = false, hasTimeCountdown = false;
  int shownVipPrice = -1;
  int64_t nextFreePack = 0;  // on the online clock
  int64_t shownSeconds = -1;
};
