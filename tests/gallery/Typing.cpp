/*
 * Shows three input fields: one that takes letters, one with a long text and the focus, and one
 * that turns what is typed into capitals. Start gives two of them a filter, which sees a typed
 * character and returns the one to take, or 0 for none. Whatever is submitted in one of the three
 * goes through Submitted to the label at the bottom.
 */
#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "gallery/Gallery.h"

class TypingPage : public Component {
  FIELDS(TypingPage)
  Ref<InputField> userName, message, code;
  Ref<Label> log;

  // The conditional binds more loosely than ||, so both tests decide together: 'a' and a space
  // stay as they are, '7' becomes 0. The text and the position do not matter here.
  static char32_t LettersOnly(const std::string&, int, char32_t c) { return Text::IsLetter(c) || c == ' ' ? c : 0; }
  // 'a' becomes 'A', '7' stays, a space or a hyphen gives 0.
  static char32_t Capitals(const std::string&, int, char32_t c) {
    return Text::IsLetter(c) || Text::IsDigit(c) ? Text::Upper(c) : 0;
  }
  void Start() override {
    // The filters are set before a text is, and "Mara" would pass this one: four letters, of 15
    // that the layout allows.
    userName->validate = &LettersOnly;
    code->validate = &Capitals;
    userName->SetText("Mara");
    // This field has no characterLimit in the layout, so the text can be longer than the field is
    // wide.
    message->SetText("A long message goes on beyond the end of its field, and the caret stays in sight");
    message->Focus();
    // One handler serves the three fields, so the log tells what was submitted but not where.
    for (InputField* field : {userName.Get(), message.Get(), code.Get()}) field->onSubmit.Add(this, &TypingPage::Submitted);
  }
  // The layout turns rich text off for this label: tags that somebody types are shown as they are.
  void Submitted(const std::string& text) { log->SetText("Submitted: " + text); }
};
FIELDS_OF(TypingPage, userName, message, code, log)

static GalleryPage page(70, "Typing", R"(
<TypingPage at="fill">
  <Label at="fillTop" pos="0,-40" size="-160,50" align="Left" fontSize="34" color="#9c6c48" text="Letters only, at most 15"/>
  <InputField name="userName" use="Parts/InputField" at="top" pos="0,-100" size="920,104" characterLimit="15" placeholder.text="Your name"/>
  <Label at="fillTop" pos="0,-260" size="-160,50" align="Left" fontSize="34" color="#9c6c48" text="Long, with the focus"/>
  <InputField name="message" use="Parts/InputField" at="top" pos="0,-320" size="920,104" placeholder.text="Say something"/>
  <Label at="fillTop" pos="0,-480" size="-160,50" align="Left" fontSize="34" color="#9c6c48" text="Becomes capitals"/>
  <InputField name="code" use="Parts/InputField" at="top" pos="0,-540" size="920,104" characterLimit="12" placeholder.text="Gift code"/>
  <Label name="log" at="fillTop" pos="0,-700" size="-160,80" rich="false" fontSize="36" color="#5c2a16"/>
</TypingPage>)",
                        0.2f);
