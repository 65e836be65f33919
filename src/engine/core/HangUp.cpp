#include "engine/core/HangUp.h"

#include <signal.h>
#include <unistd.h>

// The window system may be gone by now, and some drivers then draw forever. In that case the alarm ends the game.
static void AskToEnd(int) {
  constexpr unsigned PATIENCE = 30;  // seconds
  ::alarm(PATIENCE);
  ::raise(SIGTERM);
}

// A game that was started by `nohup` goes on when the terminal is closed. There the signal has another handler already.
void HangUp::EndGame() {
  struct sigaction before{};
  ::sigaction(SIGHUP, nullptr, &before);
  if (before.sa_handler == SIG_DFL) ::signal(SIGHUP, &AskToEnd);
}

void HangUp::Forget() { ::alarm(0); }
