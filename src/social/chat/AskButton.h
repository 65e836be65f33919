// AskButton.h: asks the team for something. Between two requests lies a wait, which it shows.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "online/records/ChatMsg.h"

class Label;

class AskButton : public BaseUIComp {
  FIELDS(AskButton)
  Ref<Object> normalGroup, countdownGroup;
  Ref<Label> countdownText;
  void Update() override;
  virtual int64_t Remaining() const = 0;  // seconds
  virtual void Ask() = 0;
  void OnEnable() override { shown = -1; }

 private:
  int64_t shown = -1;
};

class AskHelpButton : public AskButton {
  FIELDS(AskHelpButton)
  static inline bool autoSendHelpOnActive = false;  // the mailbox asks for it: once the chat is there
  int64_t Remaining() const override;
  void Ask() override;
  void OnEnable() override;

 private:
  Routine CRAutoSendHelpOnActive();
  void OnAnswer(const ChatMsg::Response& reply);
  void OnFail();
  double asked = -100;  // since the game's start: an answer may be lost
};

class AskPackButton : public AskButton {
  FIELDS(AskPackButton)
  static inline bool opensByItself = false;  // the albums ask for it: once the chat is there
  int64_t Remaining() const override;
  void Ask() override;
  void OnEnable() override;

 private:
  Routine CROpen();
};
