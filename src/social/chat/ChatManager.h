// ChatManager.h: the one way to the chat of the player's team.
#pragma once
#include "framework/core/Singleton.h"

class ChatManager : public ManualSingletonMono<ChatManager> {
  FIELDS(ChatManager)
  // Limits of the team; the server may set others. Waits are seconds.
  int Chat_AskHelpCooldown = 14400, Chat_AskHelpRequire = 5;
  int Chat_AskPackCooldown = 14400, Chat_AskPackRequire = 3;
  int Chat_CancelWait = 900;  // before a request can be taken back
  int LastAskHelpTime = 0, LastAskPackTime = 0;  // Unix seconds

  void RegisterSaveData() {}
};
