// CollectionAlbumController.h: the page of albums in the collection. At the top it shows how many albums are complete, and how
// many cards the player has.
#pragma once
#include "cards/CollectionConfigs.h"
#include "engine/lists/ListView.h"

class CollectionRowSetView;
class CollectionRowSetVipView;
class Image;
class Label;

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
  // What the list shows. The albums for members come first, one in each row.
  std::vector<const CollectionSetData*> membersSets, sets;
};
