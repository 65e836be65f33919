// CollectionSetView.h: an album on the shelf: closed until a level, filling up, full with its rewards waiting, or complete.
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "engine/ui/ListView.h"

class Image;
class Label;

class CollectionSetView : public Component {
  FIELDS(CollectionSetView)
  Ref<Label> displayNameText, progressText, lockText;
  Ref<Image> imgGlow, imgBook, imgTrim, imgIcon, imgProgressFill;
  Ref<Object> notify, completedGroup, progressGroup, lockGroup, collectButton;
  Ref<Object> downloadGroup, statusRefresh, statusDownload;

  void OnEnable() override;
  void Show(const CollectionSetData& set);
  void UpdateUI();
  void OnInfoButtonClicked();
  void OnCollectButtonClicked();
  void OnDownloadButtonClicked();

 private:
  void OnSetAnswered(int set);
  int setId = 0;
};

class CollectionRowSetView : public ListRow {
  FIELDS(CollectionRowSetView)
  std::vector<Ref<CollectionSetView>> setViews;

  void UpdateUI(const std::vector<const CollectionSetData*>& sets);
  void Refresh() override;
};

// A members' album, and beside it how to become one; or, where there is no club, how many videos open it.
class CollectionRowSetVipView : public CollectionRowSetView {
  FIELDS(CollectionRowSetVipView)
  Ref<Object> purchaseGroup, normalGroup, chinaGroup;
  Ref<Label> chinaButtonLPM;

  void Refresh() override;
  void OnSubscribeButtonClicked();
  void OnWatchButtonClicked();
};

// CollectionAlbumController: the page of albums: how much of everything the player has, and all albums below.
class CollectionAlbumController : public Component, public IListSource {
  FIELDS(CollectionAlbumController)
  Ref<ListView> scroller;
  Ref<CollectionRowSetView> rowSetViewPf;  // templates
  Ref<CollectionRowSetVipView> rowSetVipViewPf;
  Ref<Label> setCountText, cardCountText;
  Ref<Image> setCountFill, cardCountFill;

  void Reload();
  void Prefresh();
  void OnPackMakerClicked();
  void OnInfoButtonClicked();

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;
  void OnEnable() override;

 private:
  void OnCompletedSet(int) { Prefresh(); }
  void OnOpennedPack(const std::vector<CollectionCardData>&) { Prefresh(); }
  void OnIsUnlockVipChinaChanged(bool) { Prefresh(); }
  void UpdateTotals();
  int VipRows() const;  // members come first
};
