// CollectionGunController.h: the page of guns in the collection. It shows all guns, and the chests that hold fragments of
// guns. With enough fragments of a gun, the player can play with it.
//
// There is a free chest every few hours; until the next one comes, a watched video opens a chest. The golden chest costs
// coins. CollectionOpenGunChestPopup gives the contents of a chest.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Button;
class CollectionRowGunView;
class Label;

class CollectionGunController : public BaseUIComp, public IListSource {
  FIELDS(CollectionGunController)
  static inline constinit Event<int> OnChooseGunItem;  // The player has chosen the gun with this number.
  static inline constinit Event<> eventUnlockAllGun;

  bool hasFreePackWhenAfterHours = true;  // The next free chest comes after some hours. Otherwise it comes with the next day.
  bool hasSortGunFollowUnlock = true;     // The guns that the player has stand first.
  Ref<Button> openFreePackButton, openAdsPackButton, openVipPackButton;  // One of the first two is shown.
  std::vector<Ref<Object>> chests;  // The pictures of the chests. They are grey if the player has all guns.
  Ref<Label> hasFreePackTimeText, watchedAdsText, vipPackPriceText, vipPackPiecesText;
  Ref<Object> freePackNotifyObject, freeChestTutorialAnchor;
  Ref<ListView> scroller;
  Ref<CollectionRowGunView> collectionRowGunIView;  // The template of a row.

  // ---- Guns
  // The player plays with this gun from now on. With `isTry`, they have it only for some levels.
  static void ChooseGun(int gunIndex, bool isTry);
  // Shows the page from its top. The guns are only sorted anew after SetInit(false).
  void Show();
  // Shows what has changed. The list stays where the player has scrolled it.
  void Prefresh();
  void SetInit(bool setValue) { hasInit = setValue; }

  // ---- Chests
  void OnClickOpenFreePackButton();
  void OnClickOpenAdsPackButton();
  void OnClickOpenVipPackButton();
  static int GetVipPrice();
  // After so many taps on the chest, the video comes that opens it.
  static int GetAdPrice();
  // Shows the free chest, or the time until it comes.
  void UpdateFreePackTimeCount();
  // Where the tutorial for the first free chest points.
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
  bool TellIfAllGunsComplete();
  void ShowShutChests();

  std::vector<int> sortGunIndexs;  // The numbers of the guns, in the order in which they are shown.
  RoutineHandle news;
  bool hasInit = false;           // The guns have been sorted for this visit.
  bool hasTimeCountdown = false;  // The player waits for the next free chest.
  int shownVipPrice = -1;
  int64_t nextFreePack = 0;   // When the next free chest comes, in seconds of TimeOnline::Now.
  int64_t shownSeconds = -1;  // What the countdown shows now; -1 if it must be written anew.
};
