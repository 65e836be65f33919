// BaseAnimBall.cpp: which frame a rolling ball shows.
#include "level/balls/BaseAnimBall.h"

#include "engine/render/Batch.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/session/CoreGame.h"

// A ball shows one frame of a list, chosen by the distance it has rolled or, for a dragon's scale,
// by time. SetDragonBall switches from the first way to the second: UpdateRotate then does
// nothing, and a routine moves the frames. The scales of a path share its AnimBallStartTime and
// LastAnimBallTime, through which each scale sets the first frame of the next.
FIELDS_OF(BallRenderer, Optional(gloss))
FIELDS_OF(BaseAnimBall, ballRender, Optional(frames), dragonFrameStep)

void BallRenderer::Draw() {
  SpriteRenderer::Draw();
  if (!gloss || color.a <= 0) return;
  const Affine place = object->World();
  // The length of the turned x axis is the scale without the rotation. At 90 degrees and a scale
  // of 1.2, a is 0 and b is 1.2, which gives 1.2, so the gloss stays upright while the ball turns
  // below it.
  const float size = Vec2(place.a, place.b).Length();
  const Affine upright = {size, 0, 0, size, place.x, place.y};
  Batch::Draw(*gloss, upright, color, material.Get());
}

// ---- A ball rolls

void BaseAnimBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  isDragonBall = hasWaveBegun = false;
  if (frames.empty()) ShowFrame(0);
  else SetSprites(&frames);
}

void BaseAnimBall::SetSprites(const std::vector<Res<::Sprite>>* newSprites) {
  // Only the address is kept, so the list must outlive its use here.
  sprites = newSprites;
  ShowFrame(0);
}

void BaseAnimBall::ShowFrame(int frame) {
  const int count = SpriteCount();
  if (count > 0) ballRender->sprite = (*sprites)[size_t(Clamp(frame, 0, count - 1))];
}

void BaseAnimBall::UpdateRotate(float distance) {
  constexpr float WAY_OF_A_TURN = 0.48f;  // at a rotateScale of 1
  const int count = SpriteCount();
  if (distance < 0 || count == 0 || isDragonBall) return;
  // Without a path the distance itself counts frames: 33.5 with 30 frames shows frame 3.
  if (!pathController) return ShowFrame(int(std::fmod(distance, float(count))));
  // At a rotateScale of 1, a distance of 0.6 makes 1.25 turns. The quarter left over, times 30
  // frames, is 7.5, so frame 7 is shown.
  const float turns = pathController->rotateScale * distance / WAY_OF_A_TURN;
  const float partOfTurn = turns - std::floor(turns);
  ShowFrame(int(partOfTurn * float(count)));
}

// ---- A dragon's scale

static constexpr float FRAMES_A_SECOND = 10;

void BaseAnimBall::SetDragonBall(BallStyle style) {
  const auto& scales = RollixGlobalConfig::I->dragonSpriteBalls;
  if (!IsColor(style) || size_t(style) >= scales.size()) return;
  SetSprites(&scales[size_t(style)].sprites);
  object->SetLocalAngle(90);
  isDragonBall = true;
  // An inactive ball can't start yet. OnEnable begins its wave.
  if (ActiveInTree()) BeginWave();
}

void BaseAnimBall::SetBallDragonInGun(BallStyle style) { SetSprites(&RollixGlobalConfig::I->GetDragonScalesBallSprites(style)); }

void BaseAnimBall::OnEnable() {
  if (isDragonBall) BeginWave();
}

void BaseAnimBall::BeginWave() {
  if (!pathController) return;
  // Being enabled again would otherwise leave two waves changing the same frame.
  wave.Stop();
  wave = StartRoutine(CRWave(TakeStartOfWave()));
}

// The frame with which this scale begins. The path notes that of the next one.
float BaseAnimBall::TakeStartOfWave() {
  const float now = CoreGameTime::time();
  const float start = pathController->AnimBallStartTime;
  pathController->AnimBallStartTime += float(dragonFrameStep);
  const bool isFirst = pathController->LastAnimBallTime == 0;
  // Time that has passed since the last scale is added for the one after this. With a step of 3
  // and a start of 0, scales made at 1, 1.5 and 1.5 seconds begin with frames 0, 3 and 11.
  if (!isFirst) pathController->AnimBallStartTime += (now - pathController->LastAnimBallTime) * FRAMES_A_SECOND;
  pathController->LastAnimBallTime = now;
  return start;
}

// Only the frontmost group moves. The others keep the frame that they begin with.
Routine BaseAnimBall::CRWave(float frame) {
  // Ends by itself once SetData has made this an ordinary ball again.
  while (isDragonBall && isRotate && SpriteCount() > 0) {
    frame += CoreGameTime::deltaTime() * FRAMES_A_SECOND;
    const bool isInFrontmostGroup = pathController && owner->groupId == int(pathController->groups.size()) - 1;
    // The frame counts on even while it isn't shown, so a group that becomes the frontmost jumps
    // to where the wave would be by then.
    if (isInFrontmostGroup || !hasWaveBegun) ShowFrame(int(std::fmod(frame, float(SpriteCount()))));
    hasWaveBegun = true;
    co_await NextFrame();
  }
}
