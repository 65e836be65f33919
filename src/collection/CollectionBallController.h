// CollectionBallController.h: the page of balls in the collection. The player can choose how the balls look (a look is
// called a ball group). The page lists all looks, and above the list some balls roll in the look that the player uses, or
// has tapped last.
#pragma once
#include "engine/lists/ListView.h"
#include "framework/ui/BaseUIComp.h"

class Animator;
class CollectionBallContentItem;
class CollectionRowBallIView;
class NormalBallRotateVFX;

class CollectionBallController : public BaseUIComp, public IListSource {
  FIELDS(CollectionBallController)
  static inline constinit Event<> actionChangeBallGroup;        // The player uses another look.
  static inline constinit Event<int> actionReviewBallGroup;     // The player wants to see this look.
  static inline std::vector<std::string> downloadingBallAtlas;  // The pictures that are being downloaded.

  Ref<ListView> scroller;
  Ref<CollectionRowBallIView> collectionRowBallIView;  // The template of a row.
  std::vector<Ref<NormalBallRotateVFX>> normalBallRotateVFXes;
  std::vector<Ref<CollectionBallContentItem>> collectionBallContentItems;
  Ref<Animator> ballInforAnimator;

  void Reload();    // Shows the list from its top.
  void Prefresh();  // Shows what has changed.
  // Lets the balls above the list roll in the look that the player uses, or in another one.
  void UpdateContentBallItems();
  void UpdateContentBallItemsByBallGroupIndex(int ballGroupIndex);
  // Plays another clip for these balls. It goes on at the time that the last clip had reached, so that the balls don't
  // jump.
  void UpdateBallInforAnimation(const std::string& animationName);
  // The part of the present round, from 0 to 1, of a clip that repeats. A round that has just ended counts as 1.
  static float ConverNormalizedTime(float normalizedTime);

  static bool IsDownloadingBallAtlas(const std::string& atlasName) {
    return std::ranges::count(downloadingBallAtlas, atlasName) > 0;
  }
  // `onEnded` gets whether the pictures have come. They may come when the page has disappeared.
  static void Download(const std::string& atlasName, const Action<bool>& onEnded);

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

  void OnEnable() override;
};
