#include "menus/popups/Curtain.h"

#include "engine/animation/ClipPlayer.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/LoadingMenu.h"

FIELDS_OF(Curtain, hole)

void Curtain::Close(Action<> then) {
  BaseUIMenu* screen = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  auto* curtain = screen ? screen->GetInChildren<Curtain>() : nullptr;
  if (!curtain) return then();
  const bool isClosing = bool(curtain->next);
  curtain->next = std::move(then);
  if (!isClosing) curtain->StartRoutine(curtain->CRClose());
}

Routine Curtain::CRClose() {
  Get<ClipPlayer>()->Play("Close", true);
  co_await Until([this] { return !Get<ClipPlayer>()->IsPlaying(); });
  const Action<> leadOn = next;
  next = {};  // Forgotten before it runs, since it may close the curtain again.
  leadOn();
  co_await NextFrame();
  Get<ClipPlayer>()->Play("Open", true);  // This screen is still open: the action hasn't led to another one.
}

bool Curtain::IsWide() const {
  constexpr float SECONDS_UNTIL_WIDE = 0.33f;  // two thirds of the clip
  const auto* player = Get<ClipPlayer>();
  return !player->IsPlaying("Open") || player->Time() >= SECONDS_UNTIL_WIDE;
}

// The clip opens the hole so far that screens of usual shapes are free. In larger ones the hole is larger from the beginning.
void Curtain::OnRectChange() {
  constexpr float SIZE_OF_OPEN_HOLE = 2900;
  hole->SetLocalScale(std::max(1.0f, object->Size().Length() / SIZE_OF_OPEN_HOLE));
}

// The curtain stays closed until the loading screen has gone.
void Curtain::Update() {
  if (LoadingMenu::IsShowing()) Get<ClipPlayer>()->SetTime(0);
}
