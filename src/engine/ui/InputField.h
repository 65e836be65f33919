// InputField.h: a line of text that is typed; and a field that opens a list of choices.
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

// InputField: a tap or Focus gives it the keys, until Return, Escape or a tap elsewhere. A long text moves along with the
// caret, unless its label wraps.
class InputField : public Component, public IPointerDown, public IPointerClick, public IPotentialDrag, public IDrag {
  FIELDS(InputField)
  Ref<Label> label;             // shows the text, literally
  Ref<Graphic> placeholder;     // seen while there is none
  int characterLimit = 0;       // in 16-bit units; 0: none
  bool interactable = true;
  bool selectsAll = false;      // whoever comes to it replaces what stands there
  bool isSecret = false;        // shows a dot for each character, and lets nobody copy them
  // Asked for every character: gives the one to insert, or 0 to refuse it. `index` is where it goes, in 16-bit units.
  char32_t (*validate)(const std::string& text, int index, char32_t character) = nullptr;

  Event<const std::string&> onChanged;  // also when code sets the text
  Event<const std::string&> onSubmit;   // Return
  Event<const std::string&> onEndEdit;  // however the focus goes

  const std::string& Text() const { return text; }
  void SetText(const std::string& to, bool tell = true);
  void Focus();
  void Unfocus();
  bool Focused() const { return focused.Get() == this; }
  // The one that takes the keys now.
  static InputField* Current() { return focused; }

  void OnEnable() override { Show(); }
  void OnDisable() override { Unfocus(); }
  void Update() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent&) override {}
  void OnPotentialDrag(PointerEvent& event) override { event.useThreshold = false; }
  void OnDrag(PointerEvent& event) override;

 private:
  void Edit();
  void Insert(const std::string& typed);
  void EraseSelection();
  void MoveCaret(size_t to, bool select);
  size_t Step(size_t from, int direction) const;
  size_t PlaceAt(PointerEvent& event);
  void Changed();
  void MakeMarks();
  void Show();
  std::string Shown(const std::string& part) const;

  static inline Ref<InputField> focused;
  std::string text;
  size_t at = 0, anchor = 0;  // caret and the other end of the selection, in bytes
  float shift = 0;            // how far the label has moved to the left
  double blinkStart = 0;
  Ref<Image> caret, selection;
};

// Dropdown: shows the choice that is set; a tap opens the list of all, above everything else.
class Dropdown : public Button {
  FIELDS(Dropdown)
  Ref<Label> label;
  Ref<Image> icon;
  Ref<Object> list;   // hidden until it is opened; has the template of an entry somewhere in it: a button with a label and
                      // perhaps an image named "icon"
  std::vector<std::string> options;
  std::vector<Res<Sprite>> icons;
  int value = 0;
  Event<int> onChanged;

  void SetOptions(std::vector<std::string> to, int choice = 0);
  void Set(int choice, bool tell = true);
  void Awake() override;
  void OnDisable() override;
  void Update() override;

 protected:
  void Clicked() override;

 private:
  void Close();
  bool opening = false;  // by the touch that ends in this frame
  Ref<Object> entry;
  std::vector<Ref<Object>> entries;
};
