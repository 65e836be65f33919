// CollectionSetView.h: the page of albums in the collection. Each album holds one set of cards. It is locked until some
// level; then the player fills it, and collects its reward when it is full.
#pragma once
#include "collection/managers/CollectionConfigs.h"
#include "engine/ui/ListView.h"

class Image;
class Label;

// CollectionSetView: one album, closed, as it stands on the page.
class CollectionSetView : public Component {
  FIELDS(CollectionSetView)
  Ref<Label> displayNameText, progressText, lockText;
  Ref<Image> imgGlow, imgBook, imgTrim, imgIcon, imgProgressFill;
  Ref<Object> notify, completedGroup, progressGroup, lockGroup, collectButton;
  Ref<Object> downloadGroup, statusRefresh, statusDownload;

  void OnEnable() override;
  void Show(const CollectionSetData& set);
  void UpdateUI();
  void OnInfoButtonClicked();      // Opens the album.
  void OnCollectButtonClicked();   // Gives the reward of a full album.
  void OnDownloadButtonClicked();  // Downloads the pictures of its cards.

 private:
  void OnSetAnswered(int set);
  int setId = 0;
};

// A row of albums.
class CollectionRowSetView : public ListRow {
  FIELDS(CollectionRowSetView)
  std::vector<Ref<CollectionSetView>> setViews;

  void UpdateUI(const std::vector<const CollectionSetData*>& sets);
  void Refresh() override;
};

// A row with one album for members of the club, which is the game's subscription. Beside it stands how the player becomes a
// member. In China, where there is no club, it says how many videos open the album.
class CollectionRowSetVipView : public CollectionRowSetView {
  FIELDS(CollectionRowSetVipView)
  Ref<Object> purchaseGroup, normalGroup, chinaGroup;
  Ref<Label> chinaButtonLPM;

  void Refresh() override;
  void OnSubscribeButtonClicked();
  void OnWatchButtonClicked();
};

// CollectionAlbumController: the whole page. At the top it shows how many albums are complete, and how many cards the
// player has.
class CollectionAlbumController : public Component, public IListSource {
  FIELDS(CollectionAlbumController)
  Ref<ListView> scroller;
  Ref<CollectionRowSetView> rowSetViewPf;        // The templates of
  Ref<CollectionRowSetVipView> rowSetVipViewPf;  // both kinds of rows.
  Ref<Label> setCountText, cardCountText;
  Ref<Image> setCountFill, cardCountFill;

  void Reload();    // Shows the list from its top.
  void Prefresh();  // Shows what has changed.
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
  int VipRows() const;  // The albums for members come first, one in each row.
};
