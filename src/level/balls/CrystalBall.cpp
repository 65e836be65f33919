// CrystalBall.cpp: how a crystal looks on each side, and which side breaks.
#include "level/balls/CrystalBall.h"

#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CoreGameSound.h"

// Keeps a ball with two colored sides that break one at a time. The colors live in extraParams of
// the holder's record, where BROKEN marks a lost side, and showing, breaking and counting all go
// by them. The first blow arrives in DestroyBall and uses up the only health. When the ball goes,
// DestroyColorBall breaks what is left.
FIELDS_OF(CrystalBall, left, right, bottomLeft, bottomRight)

int& CrystalBall::ColorOf(eSide side) { return owner->fixedBallInfo.extraParams[size_t(side)]; }

void CrystalBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  health = 1;
  if (data.extraParams.empty()) {
    const int atHead = int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None));
    const int atRear = int(LevelColors::I->GetRandomColorBallStyle(BallStyle::None));
    data.extraParams = {atHead, atRear};
  }
  // A list with a single entry, such as {2}, becomes {2, -1}, so the rear side starts out broken.
  if (data.extraParams.size() < 2) data.extraParams.resize(2, BROKEN);
  // ShowSide reads the colors through owner, so data must be the holder's own record, and filled
  // by now.
  ShowSide(Head);
  ShowSide(Rear);
}

void CrystalBall::ShowSide(eSide side) {
  const RollixGlobalConfig& config = *RollixGlobalConfig::I;
  const int color = ColorOf(side);
  auto pictureOf = [color](const std::vector<Res<::Sprite>>& sprites) {
    // A broken side, or a color beyond the table, gets no picture.
    return color >= 0 && size_t(color) < sprites.size() ? sprites[size_t(color)] : nullptr;
  };
  SpriteRenderer* whole = side == Head ? left : right;
  SpriteRenderer* broken = side == Head ? bottomLeft : bottomRight;
  whole->sprite = pictureOf(side == Head ? config.crytalLeft : config.crytalRight);
  broken->sprite = pictureOf(side == Head ? config.crytalBottomLeft : config.crytalBottomRight);
  broken->SetActive(false);
}

void CrystalBall::BreakSide(eSide side) {
  int& color = ColorOf(side);
  // A side breaks only once. A further call, as from DestroyColorBall, neither counts its color
  // again nor plays the sound.
  if (color < 0) return;
  CoreGameSoundExt::PlaySoundOne("CrystalBreak");
  LevelColors::I->CountBall(BallStyle(color), -1);
  // Written through the reference into the record, and only after CountBall has used the old
  // color.
  color = BROKEN;
  SpriteRenderer* whole = side == Head ? left : right;
  SpriteRenderer* broken = side == Head ? bottomLeft : bottomRight;
  whole->sprite = nullptr;
  broken->SetActive(true);
}

void CrystalBall::RemoveColor2(int clearStyle) {
  const int colorAtHead = ColorOf(Head);
  // With colors {3, 5}, a 3 breaks the head side and a 5 the rear one.
  const bool isMatchAtHead = colorAtHead >= 0 && colorAtHead == clearStyle;
  BreakSide(isMatchAtHead ? Head : Rear);
  health = 0;
}

void CrystalBall::DestroyBall(BallStyle shootBallType, bool) {
  RemoveColor2(int(shootBallType));
  if (destroyFx) SpawnFx(destroyFx);
}

// The ball goes for good, so the level no longer counts the colors of its remaining sides.
void CrystalBall::DestroyColorBall() {
  BreakSide(Head);
  BreakSide(Rear);
}
