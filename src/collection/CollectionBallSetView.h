// CollectionBallSetView.h: a card in the list of looks that the balls can have (ball groups). It shows whether the look is
// locked until some level, must be downloaded, can be used, or is in use.
#pragma once
#include "engine/lists/ListView.h"
#include "engine/tweens/Tween.h"

class Button;
class CanvasGroup;
class Image;
class Label;

ENUM(CollectionBallStatus, None = -1, Lock, NotAvailable, Available, Seleted)

class CollectionBallSetView : public Component {
  FIELDS(CollectionBallSetView)
  Ref<Object> containObject, normalBaseObject, selectedBaseObject, ballGroupObject, normalBallObject, selectedBallObject;
  Ref<Object> selectedGroupObject, lockGroupObject, downloadGroupObject, downloadObject, inDownloadObject;
  std::vector<Ref<Image>> ballIcons, lockedIcons;  // The same balls, bright and dark.
  Ref<Label> nameText, lockText;
  Ref<CanvasGroup> reportTextObject;  // A message that floats up for a moment.
  Ref<Label> reportText;
  Ref<Button> useButton, ballButton, downloadButton;
  float waitHideReportText = 0.3f;  // Seconds for which the message stays.

  void SetData(int ballGroupIndex);
  void UpdateUI();  // Shows the status that the look has now.
  void ShowItem(bool show) { containObject->SetActive(show); }
  bool IsShowItem() const { return containObject->ActiveSelf(); }
  void ShowReportText(const std::string& term);

  void OnEnable() override;

 private:
  void OnClickUseButton();
  void OnClickBallButton();
  void OnClickDownloadButton();
  void DownloadEnded(int downloadedGroup, bool isLoaded);
  void UpdateCurrentStatus();

  int ballGroupIndex = -1;
  CollectionBallStatus currentStatus = CollectionBallStatus::None;
  std::string atlasName;  // The file with the pictures of this look.
};

// CollectionRowBallIView: a row of these cards in the list.
class CollectionRowBallIView : public ListRow {
  FIELDS(CollectionRowBallIView)
  std::vector<Ref<CollectionBallSetView>> ballItems;

  int SetViewCount() const { return int(ballItems.size()); }
  float RectHeight() const { return object->Size().y; }
  void UpdateUI(const std::vector<int>& ballIndexs);
  void Refresh() override;
};
