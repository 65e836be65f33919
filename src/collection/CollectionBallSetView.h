// CollectionBallSetView.h: the card of a look of the balls: locked until a level, to be downloaded, ready, or in use.
#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/ListView.h"

class Button;
class CanvasGroup;
class Image;
class Label;

ENUM(CollectionBallStatus, None = -1, Lock, NotAvailable, Available, Seleted)

class CollectionBallSetView : public Component {
  FIELDS(CollectionBallSetView)
  Ref<Object> containObject, normalBaseObject, selectedBaseObject, ballGroupObject, normalBallObject, selectedBallObject;
  Ref<Object> selectedGroupObject, lockGroupObject, downloadGroupObject, downloadObject, inDownloadObject;
  std::vector<Ref<Image>> ballIcons, lockedIcons;  // the latter in the dark
  Ref<Label> nameText, lockText;
  Ref<CanvasGroup> reportTextObject;  // a line that floats up for a moment
  Ref<Label> reportText;
  Ref<Button> useButton, ballButton, downloadButton;
  int ballGroupIndex = -1;
  CollectionBallStatus currentStatus = CollectionBallStatus::None;
  float waitHideReportText = 0.3f;

  void SetData(int ballGroupIndex);
  void UpdateCurrentStatus();
  void UpdateUI();
  void ShowItem(bool show) { containObject->SetActive(show); }
  bool IsShowItem() const { return containObject->ActiveSelf(); }
  void ShowReportText(const std::string& term);

  void OnEnable() override;

 private:
  void OnClickUseButton();
  void OnClickBallButton();
  void OnClickDownloadButton();
  void DownloadEnded(int ofGroup, bool loaded);
  std::string atlasName;
};

// CollectionRowBallIView: some of them side by side.
class CollectionRowBallIView : public ListRow {
  FIELDS(CollectionRowBallIView)
  std::vector<Ref<CollectionBallSetView>> ballItems;

  int SetViewCount() const { return int(ballItems.size()); }
  float RectHeight() const { return object->Size().y; }
  void UpdateUI(const std::vector<int>& ballIndexs);
  void Refresh() override;
};
