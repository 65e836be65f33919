// LevelBuilder.h: places what stands in a level, as its record says: paths with their chains, guns, decorations, the ground,
// and bosses. The session loads the record before, and starts play afterwards.
#pragma once

class BaseGun;
class PathController;
class RollixController;

class LevelBuilder {
 public:
  explicit LevelBuilder(RollixController& session) : session(session) {}
  // Everything but the bosses. The order of its steps decides which numbers chance draws, so that a recorded game can be
  // played again.
  void Build();
  void LoadBoss();
  PathController* AddPath(int pathIndex);

  // The gun with this index, or the usual one if it isn't drawn yet.
  static BaseGun* SpawnGun(int gunIndex);

 private:
  void PlaceHolders();
  void InitDeco();
  void ShowBackground();
  void PlaceGuns();
  void PlaceGun(BaseGun* gun, size_t holder, float angle);
  void PlaceMapItems();
  static void AddMapItem(int index);

  RollixController& session;
};
