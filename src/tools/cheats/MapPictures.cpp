// MapPictures.cpp: builds one level after the other, lays out its chains, and takes its picture.
#include "tools/cheats/MapPictures.h"

#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/RollixController.h"
#include "tools/cheats/GameMenuCheat.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/PictureFolder.h"
#include "tools/testing/TestManager.h"

FIELDS_OF(MapPictures, inputCapture, buttonCapture)
METHODS_OF(MapPictures, CaptureLevel)

std::optional<LevelRange> MapPictures::CaptureRange() {
  auto range = LevelRange::Parse(inputCapture->Text());
  if (!range) Get<GameMenuCheat>()->Warn("Type the first and the last level, as 5,7");
  return range;
}

void MapPictures::CaptureLevel() {
  if (IsRunning()) return Stop();
  auto range = CaptureRange();
  if (!range) return;
  Get<GameMenuCheat>()->Leave("Go on", Do(this, [this, range] {
    buttonCapture->GetInChildren<Label>()->SetText("Stop");
    capture = StartRoutine(CRCaptureLevel2(*range));
  }));
}

void MapPictures::Stop() {
  capture.Stop();
  EndCapture();
}

void MapPictures::EndCapture() {
  buttonCapture->GetInChildren<Label>()->SetText("Take pictures");
  Session()->LevelIndex = LevelEditorUI::PlayLevelIndex() + 1;
  Get<GameMenuCheat>()->PlayAgain();
}

// Lays the whole chain of each path out, with its head just before the hole, so that the picture shows all balls.
static void LayOutChains() {
  constexpr float BEFORE_HOLE = 0.5f;  // Units of the world.
  for (PathController* path : Session()->curveControllers)
    for (int i = 0; i < int(path->ballList.size()); i++) {
      BallController* ball = path->ballList[size_t(i)];
      const float distance = std::max(0.0f, path->totalLength - float(i) * Session()->ballSize - BEFORE_HOLE);
      ball->distance = distance;
      ball->targetDistance = distance;
      ball->object->SetPosition(Vec3(path->CalcPositionByDistance(distance)));
      ball->FollowPath();
      ball->ShowObject();
    }
}

// Takes a picture of each level of the range that has a file of its own and is not damaged. The session builds each level, but it
// isn't played.
Routine MapPictures::CRCaptureLevel2(LevelRange range) {
  constexpr Int2 SIZE = {1080, 1920};
  GameMenuCheat& panel = *Get<GameMenuCheat>();
  PictureFolder pictures("CaptureAll");
  panel.CloseMap();
  for (int index : LevelFiles::OwnIndexesIn(range)) {
    if (!pictures.Failure().empty()) break;
    std::optional<LevelConfig> level = LevelFiles::Read(index);
    if (!level || !level->Problem().empty()) continue;
    panel.Tell(Text::Format("Level {0} …", index + 1));
    Session()->LevelIndex = index + 1;
    Session()->ClearLevel();
    Session()->LoadLevel(index, LevelMode::Normal, std::make_shared<LevelConfig>(*level));
    const LevelStop stopsPlay(eStop::Play);
    LayOutChains();
    co_await NextFrame();
    co_await NextFrame();
    if (::BaseGun* gun = Session()->CurrentGun()) gun->HideAim();
    pictures.Add(index, [&](const std::string& file) { return TestManager::CaptureTo(file, SIZE); });
  }
  if (pictures.Failure().empty()) panel.Tell(Text::Format("{0} pictures lie in {1}", pictures.Count(), pictures.Path()));
  else panel.Warn("Could not write " + pictures.Failure());
  EndCapture();
}
