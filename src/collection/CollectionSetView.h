// CollectionSetView.h: an album of the collection, closed, as it stands on the page of albums. It holds one set of cards. It is
// locked until some level; then the player fills it, and collects its reward when it is full.
#pragma once
#include "cards/CollectionConfigs.h"
#include "engine/lists/ListView.h"

class Image;
class Label;

class CollectionSetView : public Component {
  FIELDS(CollectionSetView)
  Ref<Label> displayNameText, progressText, lockText;
  Ref<Image> imgGlow, imgBook, imgTrim, imgIcon, imgProgressFill;
  Ref<Object> notify, completedGroup, progressGroup, lockGroup, collectButton;
  Ref<Object> downloadGroup, statusRefresh, statusDownload;

  void OnEnable() override;
  void SetData(const CollectionSetData& set) { setId = set.id; }
  void UpdateUI();
  void OnInfoButtonClicked();      // Opens the album.
  void OnCollectButtonClicked();   // Gives the reward of a full album.
  void OnDownloadButtonClicked();  // Downloads the pictures of its cards.

 private:
  void OnSetAnswered(int set);
  void ShowBook(const CollectionSetData& set, bool isUnlocked);
  void ShowIcon(const CollectionSetData& set);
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
