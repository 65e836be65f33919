/*
 * Keeps a single cover for the whole program, which Turn shows and hides. Replace puts another
 * object in its place, and Turn and IsShowing then work on that one. The component itself builds
 * the usual cover: a dark shade that catches touches, and a text that Update changes.
 */
#include "framework/menus/SystemLoadingPopup.h"

#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/SelfFade.h"

FIELDS_OF(SystemLoadingPopup)

void SystemLoadingPopup::Turn(bool on) {
  if (!sSystemLoadingPopup) {
    sSystemLoadingPopup = Object::CreateRect("SystemLoadingPopup", CanvasManager::UICanvas()->object);
    sSystemLoadingPopup->SetAnchors({0, 0}, {1, 1});
    sSystemLoadingPopup->SetOffsets({}, {});
    sSystemLoadingPopup->Add<SystemLoadingPopup>();
  }
  // A cover from Replace may have a SelfFade and then fades; the usual one is made without it and
  // switches at once.
  if (sSystemLoadingPopup->Get<SelfFade>()) SelfFade::Turn(sSystemLoadingPopup, on);
  else sSystemLoadingPopup->SetActive(on);
}

bool SystemLoadingPopup::IsShowing() {
  if (!sSystemLoadingPopup || !sSystemLoadingPopup->ActiveSelf()) return false;
  const auto* fade = sSystemLoadingPopup->Get<SelfFade>();
  // While it fades out, the cover is still active but no longer counts as showing.
  return !fade || !fade->IsLeaving();
}

void SystemLoadingPopup::Replace(Object* newCover) {
  if (sSystemLoadingPopup) Destroy(sSystemLoadingPopup);
  sSystemLoadingPopup = newCover;
}

// ---- The usual cover

void SystemLoadingPopup::Start() {
  UILayer = eUILayer::AlwaysOnTop;
  Object* background = Object::CreateRect("Background", object);
  background->SetAnchors({0, 0}, {1, 1});
  background->SetOffsets({}, {});
  auto* shade = background->Add<Image>();
  shade->color = {0, 0, 0, 0.75f};
  shade->catchesTouches = true;

  Object* text = Object::CreateRect("WaitText", object);
  waitText = text->Add<Label>();
  waitText->fontSize = 60;
  waitText->wrap = false;
  if (Object* root = CanvasManager::UIRectTrans()) {
    Vec2 size = root->Size();
    // On a canvas of 1080 x 1920 this is a strip of 1920 x 54.
    text->SetSize({std::max(size.x, size.y), std::min(size.x, size.y) * 0.05f});
    waitText->fontSize = 80;
    waitText->minFontSize = 18;
  }
  waitText->SetText("Loading...");
}

void SystemLoadingPopup::Update() {
  // Repeated in each frame, so that siblings added later don't cover it.
  object->SetAsLast();
  // Each second another dot appears. Blanks keep the text's width.
  constexpr const char* TEXTS[] = {"Loading.  ", "Loading.. ", "Loading..."};
  // The remainder stays below 3, so the index fits the table: 7.4 seconds give 1, two dots.
  const int second = int(std::fmod(Clock::RealTime(), 3));
  waitText->SetText(TEXTS[second]);
}
