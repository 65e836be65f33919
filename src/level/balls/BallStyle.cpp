// BallStyle.cpp: the names of the styles, and which booster brings which power ball.
#include "level/balls/BallStyle.h"

#include "config/BoosterType.h"

ENUM_NAMES(BallStyle)

BallStyle BoosterTypeExtension::ToBallStyle(BoosterType type) {
  switch (type) {
    case BoosterType::Boomerang: return BallStyle::Thunder;
    case BoosterType::ColourBall: return BallStyle::ColoursBall;
    case BoosterType::RocketBall: return BallStyle::GainRocket;
    default: return BallStyle::None;
  }
}

BoosterType BoosterTypeExtension::FromBallStyle(BallStyle style) {
  for (BoosterType type : AllPowers())
    if (ToBallStyle(type) == style) return type;
  return BoosterType::None;
}
