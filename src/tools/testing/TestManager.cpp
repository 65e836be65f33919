// TestManager.cpp: testers' keys for slow motion and pictures.
#include "tools/testing/TestManager.h"

#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/core/Engine.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Canvas.h"
#include "level/session/RollixController.h"
#include "startup/GameManager.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(TestManager, tools)
METHODS_OF(TestManager, Capture)

static void ToggleScale(float slow) { Clock::SetTimeScale(Clock::TimeScale() < 1 ? 1 : slow); }

// While the map is edited, S and D are keys of the path tool (MoveableManager).
void TestManager::Update() {
  bool plays = !EditPathManager::I || !EditPathManager::I->isEditing;
  if (Input::KeyHeld(eKey::LeftControl) || Input::KeyHeld(eKey::RightControl)) return;
  if (plays && Input::KeyDown(eKey::S)) ToggleScale(0.5f);
  else if (plays && Input::KeyDown(eKey::D)) ToggleScale(0.1f);
  else if (Input::KeyDown(eKey::L)) ToggleTools();
  else if (Input::KeyDown(eKey::C)) Capture();
}

void TestManager::OnDestroy() { Clock::SetTimeScale(1); }

void TestManager::ToggleTools() {
  bool on = tools->alpha <= 0.5f;
  tools->alpha = on ? 1 : 0;
  tools->blocksTouches = tools->interactable = on;
  if (EditPathManager::I) EditPathManager::I->bound->SetActive(on && EditPathManager::I->isEditing);
  if (Object* console = GameManager::I->InGameDebugConsole(); console && !on) console->SetActive(false);
}

// Fits the level's ground to a picture of this aspect (width divided by height). The session has fitted it to the window, and
// does so again in the next frame.
static void FitGround(float aspect) {
  const RollixController& session = *RollixController::I;
  if (!session.background || !session.background->sprite) return;
  Vec2 ground = session.background->sprite->Bounds().Size();
  float height = RollixController::MainCamera->orthographicSize * 2;
  session.background->object->SetLocalScale(std::max({1.0f, height * aspect / ground.x, height / ground.y}));
  session.background->object->SetLocalPosition({});
}

bool TestManager::CaptureTo(const std::string& file, Int2 size) {
  Camera* camera = RollixController::MainCamera;
  // Canvases are only drawn by a camera that draws to the screen. While this one draws into a texture, buttons and tools are
  // missing, as wanted.
  Res<Texture> picture = Texture::Target(size.x, size.y);
  FitGround(float(size.x) / float(size.y));
  camera->targetTexture = picture;
  Camera::DrawAll();
  camera->targetTexture = nullptr;
  std::string png = picture->ToPng();
  return !png.empty() && Files::Write(file, png);
}

std::string TestManager::Capture() {
  constexpr Int2 SIZE = {2160, 3840};
  const std::string folder = LevelFiles::ProjectFolder() + "/Captures";
  const std::string file = Text::Format("{0}/capture{1}-{2}.png", folder, std::to_string(DateTime::Now().Seconds()),
                                        std::to_string(Engine::FrameCount()));
  return Files::MakeFolder(folder) && CaptureTo(file, SIZE) ? file : "";
}
