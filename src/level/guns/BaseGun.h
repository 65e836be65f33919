// BaseGun.h: what all guns share. The session, the player's touches, boosters and the computer's player drive a gun through
// this class, and needn't know whether it is a cannon (ShootGunController) or a miner's hook (GoldMiningGunController).
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"

class BallController;

class BaseGun : public Component {
  FIELDS(BaseGun)
  int offsetAngle = 0;  // degrees between where the gun points and how its picture is turned
  std::vector<Ref<Object>> listEyes;  // The effects of the closing show come out of them.
  bool rotateOnWin = false;  // In the closing show the gun turns toward each target.
  bool isBot = false;  // In a match: the computer's gun.
  bool isShooting = false;  // The miner's hook is out.
  bool isShock = false;  // The gun is stunned, and doesn't shoot.
  bool isLocked = false;  // The gun can't be moved to another holder, nor loaded with a bomb.
  Ref<Object> holder;  // where it stands

  // ---- How many shots in a row have made a match
  int StrikeCount = 0;  // with the shot that flies now
  int CachedStrikeCount = 1;  // what StrikeCount will be for the next shot
  void CountMatch() { StrikeCount = CachedStrikeCount = StrikeCount + 1; }  // A shot has made one.
  void CountMiss() { StrikeCount = CachedStrikeCount = 1; }                 // A shot has come to its place without one.

  bool HasEyes() const { return !listEyes.empty(); }
  Object* GetEye(int index) const { return listEyes[size_t(index) % listEyes.size()]; }
  // True if one of the two loaded balls has such a color, or is a power ball, which fits everywhere.
  bool IsLoadedWith(const std::vector<BallStyle>& colors) const;

  // ---- Set up for a level
  virtual void Init();
  virtual void InitEmpty() { BaseGun::Init(); }  // without balls, for a gun that will shoot only a bomb
  virtual void SetIsBot() { isBot = true; }  // after Init

  // ---- Shooting
  virtual void Aim(Vec3 position);
  void KeepAim();  // The gun has moved: it turns toward the same place as before.
  void MoveTo(Object* newHolder);
  // Shoots at a place, if the gun may, and returns whether it has shot. `force`: a lesson shoots, so the rules for the player's
  // shots don't apply.
  virtual bool Release(Vec3 position, bool force) {
    DecreaseShootRemain();
    return true;
  }
  // Takes one shot off those that the level allows.
  void DecreaseShootRemain();
  virtual void CheckShootSound(Vec3 direction) {}  // plays the sound of a shot in this direction
  virtual void HideAim() {}
  virtual void ShowAim() {}

  // ---- What is loaded
  virtual BallController* GetCurrentBall() const { return nullptr; }
  virtual BallController* GetNextBall() const { return nullptr; }
  virtual void SwapBall() {}
  virtual void SpawnBombBooster() {}  // The bomb is fired before all others.
  virtual bool HasBooster() const { return false; }  // a bomb
  bool IsCurrentIsBooster() const { return HasBooster(); }  // the same
  virtual void ActiveArrowBall() {}  // loads two arrows
  virtual void SpawnArrowBall() {}  // loads one arrow
  virtual void DespawnArrowBall() {}

  // ---- What happens to the gun
  void Shock() { StartRoutine(CRShocking()); }
  virtual Routine CRShocking();
  virtual void PlayStartAnimation() {}
  virtual void PlayWinAnimation() {}
  virtual Routine CRShootRemainBalls(int remain);  // a volley at the level's end

 private:
  std::optional<Vec2> aimedAt;
};

// GunHolder: a place where a gun may stand.
class GunHolder : public Component {
  FIELDS(GunHolder)
  Ref<Object> normalHolderObject, minerHolderObject;  // its look, with a cannon or a miner on it
  Ref<Object> dock_Change;  // invites the player to move the gun here

  void ChangeHolder();  // shows the look for this level
  void OnGunAppear();  // also when the gun has moved
  void Awake() override;
  void OnEnable() override;
};
