// EMapPicture.h: a picture of the map in the level editor: which level this is, how its paths run, and the chain as the player first
// sees it.
#pragma once
#include "tools/editor/RecordView.h"

class EPathBall;
class Image;
class LineRenderer;
struct FixedBallInfo;
struct LevelConfig;
struct PathInfo;

class EMapPicture : public RecordView {
  FIELDS(EMapPicture)
  Ref<Image> ground;
  // ---- Templates
  Ref<Image> thing;  // For what lies on the ground.
  Ref<LineRenderer> curve;
  Ref<EPathBall> ball;
  Ref<Object> gun;
  Ref<Image> boss;

 protected:
  void Show() override;

 private:
  struct ShownBall {
    Vec2 place;  // In the picture.
    const FixedBallInfo* ball;
  };
  using Balls = std::vector<ShownBall>;
  void ShowGround(const LevelConfig& level);
  void ShowThings(const LevelConfig& level);
  void ShowPaths(const std::vector<PathInfo>& paths);
  void ShowTracks(std::vector<std::vector<Vec2>> tracks);
  void ShowBalls(const Balls& balls);
  void ShowGuns(const LevelConfig& level);
  void ShowBosses(const LevelConfig& level);
  static void AddChain(const PathInfo& path, const std::vector<Vec2>& way, Balls& balls);

  // In units of the world: the width of a ball, and the distance between the points with which a curve is drawn.
  static constexpr float BALL = 0.45f, STEP = 0.08f;
  float unit = 1;  // How long one unit of the world is in this picture.
};
