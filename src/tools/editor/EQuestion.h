// EQuestion.h: asks the designer a question before something is lost. It lies over the whole tool until it is answered.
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

  // Escape gives the last answer, so this must be one that changes nothing.
  void Ask(const std::string& words, std::vector<Answer> choices);
  // Call this to write a file. It calls `write` at once and returns true, unless the file would lose something
  // (LevelFiles::ReasonToAsk). In that case it asks, returns false, and later calls `write` or `stay`.
  bool AskToReplace(const std::string& file, Action<> write, Action<> stay = {});
  void Update() override;
  void OnAnswer(int index);
  // While a question is open, tools must not react to keys.
  static bool IsOpen() { return asked && asked->ActiveInTree(); }

 private:
  static inline Ref<EQuestion> asked;
  std::vector<Answer> answers;
};
