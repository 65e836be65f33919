// EQuestion.h: asks before something is lost, over all of a tool.
//
//   question->Ask("Level 7 has changes that are not saved.", {{"Save", …}, {"Cancel", {}}});
#pragma once
#include "engine/scene/Component.h"

class Button;
class Label;

class EQuestion : public Component {
  FIELDS(EQuestion)
  struct Answer {
    std::string words;
    Action<> action;
  };
  Ref<Label> text;
  std::vector<Ref<Button>> buttons;

  // The last answer changes nothing: Escape gives it.
  void Ask(const std::string& words, std::vector<Answer> choices);
  // Before a file is written: asks only if others have written there. True when nothing had to be asked.
  bool AskToReplace(const std::string& file, Action<> write, Action<> stay = {});
  void Update() override;
  void OnAnswer(int index);
  // Until it is answered all keys are for it.
  static bool IsOpen() { return asked && asked->ActiveInTree(); }

 private:
  static inline Ref<EQuestion> asked;
  std::vector<Answer> answers;
};
