// CloudMove.h: a cloud that drifts to the right, and begins again at the left.
#pragma once
#include "framework/ui/BaseUIComp.h"

class CloudMove : public BaseUIComp {
  FIELDS(CloudMove)
  Ref<Object> cloudRectTransform;
  Vec2 startPosition, endPosition;
  bool moveLoop = true;                // begins again when it has arrived
  bool autoMove = true;                // moves as soon as it is switched on; else at the call of CloudeMove
  float minSpeed = 20, maxSpeed = 40;  // units a second

  // Starts the cloud, with a speed that is drawn at random.
  void CloudeMove();
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  Vec2 defaultPosition;
  float currentSpeed = 0;
  bool inMove = false, isFirstShow = true;
};
