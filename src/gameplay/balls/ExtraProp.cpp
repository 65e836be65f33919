#include "gameplay/balls/ExtraProp.h"

#include "gameplay/chain/BallController.h"

FIELDS_OF(ExtraProp, Optional(renderer), Optional(animator), Optional(fxGo), Optional(group))

void ExtraProp::Update() {
  if (owner) object->SetPosition(owner->object->Position());
}

void ExtraProp::Init(BallController* ball, const ExtraPropInfo& info) {
  owner = ball;
  type = info.type;
}

void ExtraProp::ActiveProp(BallController*, BallStyle) { GamePoolManager::OtherPool()->Despawn(object); }
