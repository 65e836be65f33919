// TutorialController.h: an animated panel that explains one thing. The popup of new things and the guide show it.
//
// Its clip may call OnPauseTutorial: then it waits for a touch, and goes on at the next frame of its list.
#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"
#include "gameplay/interface/Lifted.h"

class BallController;
class CollectionBallContentItem;
class CollectionNormalBallDestroyEffect;

class TutorialController : public Component {
  FIELDS(TutorialController)
  std::string localizeTerm;  // what is said about it
  bool useSafeArea = false;  // it covers the screen and points into the level; others lie on a card
  Ref<ClipPlayer> anim;
  std::vector<int> frame;    // where each step goes on, 60 to a second
  int stepIndex = 0;         // steps taken
  bool isPause = false, isEnd = false;
  Ref<Image> ground, way;  // of the world that is played
  Ref<Object> row;         // of balls; the same ones roll in behind it, as "next", so that its clip begins anew unseen
  std::vector<Ref<CollectionBallContentItem>> ballItems;  // these two look as the player's balls do
  std::vector<Ref<CollectionNormalBallDestroyEffect>> normalBallDestroyEffects;

  Event<> OnStepChanged;

  void Awake() override;
  void InitTutorial();
  void ContinueTutorial();
  void Update() override;
  void LateUpdate() override;

  // Called by its clip.
  void OnPauseTutorial();
  void OnEndTutorial() { isEnd = true; }

 private:
  std::vector<Ref<Image>> pictures;
  std::vector<std::pair<Res<Sprite>, Res<Sprite>>> looks;  // of the usual balls, and of those that the player has chosen
};

// ---- What the panel of the first level does besides

// Tutorial_LV1: shows where the balls must not get to.
class Tutorial_LV1 : public Component {
  FIELDS(Tutorial_LV1)
  Ref<Object> arrow;

  void Awake() override;
  void Start() override { OnStartPushDone(); }
  void OnDisable() override { hole.PutBack(); }

 private:
  void OnStartPushDone();
  void OnStepChanged();
  Lifted hole;
};

// Tutorial_LV2: the first shot, at two marked balls.
class Tutorial_LV2 : public Component {
  FIELDS(Tutorial_LV2)
  Ref<Object> hand;
  std::vector<Ref<BallController>> ballList;

  void Awake() override;
  void OnDisable() override { lifted.PutBack(); }

 private:
  void OnStepChanged();
  void ShowTarget();
  void Shoot();
  Lifted lifted;
};
