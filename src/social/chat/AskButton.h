// AskButton.h: the buttons in the chat with which the player asks the team for something. Between two requests the player
// has to wait, and the button shows how long.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/messages/ChatMsg.h"

class Label;

class AskButton : public BaseUIComp {
  FIELDS(AskButton)
  Ref<Object> normalGroup, countdownGroup;
  Ref<Label> countdownText;
  void Update() override;
  virtual int64_t Remaining() const = 0;  // seconds until the player may ask
  virtual void Ask() = 0;
  void OnEnable() override { shownSeconds = -1; }

 private:
  int64_t shownSeconds = -1;  // -1: none yet
};

// Asks for help, which brings a chest.
class AskHelpButton : public AskButton {
  FIELDS(AskHelpButton)
  // Asks by itself as soon as the chat is there. For the mailbox, which leads the player to the chat.
  static void AskOnceActive() { autoSendHelpOnActive = true; }

  int64_t Remaining() const override;
  void Ask() override;
  void OnEnable() override;

 private:
  Routine CRAutoSendHelpOnActive();
  void OnAnswer(const ChatMsg::Response& reply);
  void OnFail();

  static inline bool autoSendHelpOnActive = false;
  double answerDue = 0;  // Until then the player can't ask again. Seconds since the game's start; 0 when the answer is there.
};

// Opens the popup in which the player gives cards and asks for a pack.
class AskPackButton : public AskButton {
  FIELDS(AskPackButton)
  // Opens by itself as soon as the chat is there. For the albums, which lead the player to the chat.
  static void OpenOnceActive() { opensByItself = true; }
  static bool IsAboutToOpen() { return opensByItself; }
  static void DontOpen() { opensByItself = false; }

  int64_t Remaining() const override;
  void Ask() override;
  void OnEnable() override;

 private:
  Routine CROpen();
  static inline bool opensByItself = false;
};
