// ChatManager.h: the one way to the chat of the player's team.
#pragma once
#include "framework/core/Singleton.h"

class ChatManager : public ManualSingletonMono<ChatManager> {
  FIELDS(ChatManager)
  void RegisterSaveData() {}
};
