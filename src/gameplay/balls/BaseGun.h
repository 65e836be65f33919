// BaseGun.h: what all guns share, and how the session, touches, boosters and the computer's player drive one without knowing
// its kind.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/balls/BallColors.h"

class BallController;

class BaseGun : public Component {
  FIELDS(BaseGun)
  int offsetAngle = 0;                // degrees, added to where it aims
  std::vector<Ref<Object>> listEyes;  // where the end-of-level effects come from
  bool rotateOnWin = false;
  bool isBot = false;
  bool isShooting = false;
  bool isShock = false;               // stunned: it ignores releases
  bool isLocked = false;              // can't be moved to another holder
  Ref<Object> holder;
  int StrikeCount = 0;                // matches in a row, this shot included
  int CachedStrikeCount = 1;          // what it is at the next shot

  bool HasEyes() const { return !listEyes.empty(); }
  Object* GetEye(int index) const { return listEyes[size_t(index) % listEyes.size()]; }
  // One shot is taken.
  void DecreaseShootRemain();
  void Shock() { StartRoutine(CRShocking()); }

  virtual void Init();
  virtual void InitEmpty() { BaseGun::Init(); }  // for a bomb alone
  virtual void SetIsBot() { isBot = true; }
  virtual void Aim(Vec3 position);
  void KeepAim();                     // at the same place, after it has moved
  virtual void Release(Vec3 position, bool force) { DecreaseShootRemain(); }
  virtual void SwapBall() {}
  virtual Routine CRShocking();
  bool IsLoadedWith(const std::vector<BallStyle>& colors) const;
  virtual void SpawnBombBooster() {}
  virtual void ActiveArrowBall() {}
  virtual void SpawnArrowBall() {}
  virtual void DespawnArrowBall() {}
  virtual bool IsCurrentIsBooster() const { return false; }
  virtual void CheckShootSound(Vec3 direction) {}
  virtual void PlayWinAnimation() {}
  virtual void PlayStartAnimation() {}
  virtual Routine CRShootRemainBalls(int remain);
  virtual BallController* GetCurrentBall() const { return nullptr; }
  virtual BallController* GetNextBall() const { return nullptr; }
  virtual bool HasBooster() const { return false; }
  virtual void HideAim() {}
  virtual void ShowAim() {}

 private:
  std::optional<Vec2> aimedAt;
};

// GunHolder: a place where a gun may stand.
class GunHolder : public Component {
  FIELDS(GunHolder)
  Ref<Object> normalHolderObject, minerHolderObject, dock_Change;

  void ChangeHolder();
  void OnGunAppear();
  void Awake() override;
  void OnEnable() override;
};
