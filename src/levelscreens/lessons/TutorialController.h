// TutorialController.h: an animated panel that explains one thing. NewItemPopup shows it when the thing is new, and
// GuidePopup later on.
//
// The panel's clip may call OnPauseTutorial. Then it waits for a touch, and goes on at the next entry of `frame`: that is
// the next step.
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"

class CollectionBallContentItem;
class CollectionNormalBallDestroyEffect;

class TutorialController : public Component {
  FIELDS(TutorialController)
  std::string localizeTerm;  // the text beside the panel
  bool useSafeArea = false;  // The panel covers the screen and points into the level. Others lie on a card.
  Ref<ClipPlayer> anim;
  std::vector<int> frame;  // where in the clip each step begins: frames, 60 to a second
  int stepIndex = 0;  // how many steps the player has taken
  bool isPause = false, isEnd = false;
  Ref<Image> ground, way;  // These get the pictures of the level's world.
  // A row of balls. A copy, called "next", rolls in behind it, so that the end of the clip looks like its beginning.
  Ref<Object> row;
  // These two look like the balls that the player has chosen.
  std::vector<Ref<CollectionBallContentItem>> ballItems;
  std::vector<Ref<CollectionNormalBallDestroyEffect>> normalBallDestroyEffects;

  Event<> OnStepChanged;

  void Awake() override;
  void InitTutorial();  // gives the panel the looks of the player's balls and of the level
  void ContinueTutorial();  // the next step
  void Update() override;
  void LateUpdate() override;

  // The clip calls these two.
  void OnPauseTutorial();
  void OnEndTutorial() { isEnd = true; }

 private:
  struct BallLook {
    Res<Sprite> usual, chosen;  // the picture of a color, and the same for the balls that the player has chosen
  };
  std::vector<Ref<Image>> pictures;  // all of the panel
  std::vector<BallLook> looks;
};
