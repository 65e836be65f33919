// VideoSheet.cpp: counts down, and changes the buttons at the end of the video.
#include "services/phone/VideoSheet.h"

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "services/phone/AdService.h"

FIELDS_OF(VideoSheet, clock, time, progress, skip, close)
METHODS_OF(VideoSheet, OnClose, OnTap)

void VideoSheet::Init(const MenuParams& initParams) {
  type = initParams.Get(0, AdsType::Interstitial);
  id = initParams.Get<std::string>(1);
  length = initParams.Get(2, 5.0f);
  passed = 0;
  light = KeepScreenLight();
  clock->SetActive(true);
  skip->SetActive(true);
  close->SetActive(false);
  PhoneSheet::Init(initParams);
}

void VideoSheet::Update() {
  // Real time, since the sheet itself pauses the game.
  passed += Clock::RealDeltaTime();
  const bool isOver = passed >= length;
  // Rounded up: with length 5 and 1.3 seconds passed, 3.7 are left and the label says 4. It
  // reaches 0 only at the end.
  time->SetText(std::to_string(int(std::ceil(length - passed))));
  progress->fillAmount = std::min(passed / length, 1.0f);
  // The close button's own state tells which set of buttons is shown, so the switch below runs
  // only when the end is reached.
  const bool areButtonsRight = close->ActiveSelf() == isOver;
  if (areButtonsRight) return;
  clock->SetActive(!isOver);
  skip->SetActive(!isOver);
  close->SetActive(isOver);
  if (isOver) light = {};
}

void VideoSheet::OnDisable() {
  light = {};
  PhoneSheet::OnDisable();
}

void VideoSheet::OnClose() {
  // Fixed at the moment of the tap: leaving a 5 second video after 4.9 seconds gives false, and so
  // no reward.
  bool watched = passed >= length;
  Close(Do(AdService::I.Get(), [=, type = type, id = id] { AdService::I->End(type, id, watched); }));
}

void VideoSheet::OnTap() { AdService::I->Click(type, id); }
void VideoSheet::OnClosedByOthers() { AdService::I->End(type, id, false); }
