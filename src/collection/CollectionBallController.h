// CollectionBallController.h: the page of balls: all looks that there are, and above them balls that roll in the one that is in use or
// was touched last.
#pragma once
#include "engine/ui/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Animator;
class CollectionBallContentItem;
class CollectionRowBallIView;
class NormalBallRotateVFX;

class CollectionBallController : public BaseUIComp, public IListSource {
  FIELDS(CollectionBallController)
  static inline constinit Event<> actionChangeBallGroup;
  static inline constinit Event<int> actionReviewBallGroup;  // show this look for a moment
  static inline std::vector<std::string> downloadingBallAtlas;

  Ref<ListView> scroller;
  Ref<CollectionRowBallIView> collectionRowBallIView;  // a template
  std::vector<Ref<NormalBallRotateVFX>> normalBallRotateVFXes;
  std::vector<Ref<CollectionBallContentItem>> collectionBallContentItems;
  Ref<Animator> ballInforAnimator;

  void Reload();
  void Prefresh();
  void UpdateContentBallItems();
  void UpdateContentBallItemsByBallGroupIndex(int ballGroupIndex);
  // Goes on where the last one was, so that balls don't jump.
  void UpdateBallInforAnimation(const std::string& animationName);
  static float ConverNormalizedTime(float normalizedTime);

  static bool IsDownloadingBallAtlas(const std::string& atlasName) {
    return std::ranges::count(downloadingBallAtlas, atlasName) > 0;
  }
  static void SetDownloading(const std::string& atlasName, bool isOn);

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

  void OnEnable() override;
};
