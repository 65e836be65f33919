/*
 * Builds its own shade and label in Start, then keeps itself in front and animates the dots in
 * Update.
 */
#include "framework/ui/SystemLoadingPopup.h"

#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "framework/ui/CanvasManager.h"

FIELDS_OF(SystemLoadingPopup)

void SystemLoadingPopup::Start() {
  UILayer = eUILayer::AlwaysOnTop;
  Object* background = Object::CreateRect("Background", object);
  background->SetAnchors({0, 0}, {1, 1});
  background->SetOffsets({}, {});
  auto* shade = background->Add<Image>();
  shade->color = {0, 0, 0, 0.75f};
  shade->catchesTouches = true;

  Object* text = Object::CreateRect("WaitText", object);
  mWaitText = text->Add<Label>();
  mWaitText->fontSize = 60;
  mWaitText->wrap = false;
  if (Object* root = CanvasManager::UIRectTrans()) {
    Vec2 size = root->Size();
    // A room of 1080 x 1920 gives a text box of 1920 x 54, whichever way the screen is turned.
    text->SetSize({std::max(size.x, size.y), std::min(size.x, size.y) * 0.05f});
    mWaitText->fontSize = 80;
    mWaitText->minFontSize = 18;
  }
  mWaitText->SetText("Loading...");
}

void SystemLoadingPopup::Update() {
  // Repeated in each Update, as siblings added later would otherwise come after it.
  object->SetAsLast();
  // The phase runs from 0 to 3: at 1.5 two dots show. Spaces stand in for absent dots, so the text
  // keeps its number of characters.
  double phase = std::fmod(Clock::RealTime(), 3);
  mWaitText->SetText(std::string("Loading.") + (phase >= 1 ? '.' : ' ') + (phase >= 2 ? '.' : ' '));
}
