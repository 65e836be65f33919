// EQuestion.cpp: shows a question with up to three answers, and carries out the one that the designer chooses.
#include "tools/editor/EQuestion.h"

#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "tools/levelfiles/LevelFiles.h"

// Shows one question at a time and runs the action of the answer given by button or Escape; a new
// question replaces the answers of the one before.
FIELDS_OF(EQuestion, text, buttons)
METHODS_OF(EQuestion, OnAnswer)

void EQuestion::Ask(const std::string& words, std::vector<Answer> choices) {
  asked = this;
  answers = std::move(choices);
  text->SetText(words);
  // Buttons without an answer are hidden, and an answer beyond the last button would not be shown.
  for (size_t i = 0; i < buttons.size(); i++) {
    buttons[i]->SetActive(i < answers.size());
    if (i < answers.size()) buttons[i]->GetInChildren<Label>(true)->SetText(answers[i].words);
  }
  SetActive(true);
  object->SetAsLast();
}

bool EQuestion::AskToReplace(const std::string& file, Action<> write, Action<> stay) {
  const std::string reason = LevelFiles::ReasonToAsk(file);
  if (reason.empty()) write();
  else Ask(reason, {{"Replace it", write}, {"Cancel", stay}});
  return reason.empty();
}

void EQuestion::Update() {
  if (Input::KeyTyped(eKey::Escape)) OnAnswer(int(answers.size()) - 1);
}

void EQuestion::OnAnswer(int index) {
  // Copied, and the question hidden, before it runs: the action may ask the next question, which
  // replaces `answers` and must stay visible.
  Action<> action = answers.at(size_t(index)).action;
  SetActive(false);
  action();
}
