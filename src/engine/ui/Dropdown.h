// Dropdown.h: shows the choice that is set. A tap opens the list of all choices, above everything else.
#pragma once
#include "engine/ui/Button.h"

class Image;
class Label;
struct Touch;

class Dropdown : public Button {
  FIELDS(Dropdown)
  Ref<Label> label;  // shows the choice
  Ref<Image> icon;   // shows its icon
  // Hidden until it is opened. Somewhere in it stands the template of an entry: a button with a label, and perhaps an image
  // that is called "icon".
  Ref<Object> list;
  std::vector<std::string> options;
  std::vector<Res<Sprite>> icons;  // of the options; may be empty
  int value = 0;                   // the index of the choice
  Event<int> onChanged;

  // Nobody hears of the new choice.
  void SetOptions(std::vector<std::string> to, int choice = 0);
  // Without `tell` nobody hears of the change.
  void Set(int choice, bool tell = true);
  void Awake() override;
  void OnDisable() override;
  void Update() override;

 protected:
  void Clicked() override;

 private:
  void Open();
  void Close();
  // The option that a finger has just tapped, or none.
  std::optional<int> TappedOption(const Touch& touch, const Object* hit) const;

  bool isOpening = false;  // by the touch that ends in this frame, which chooses nothing yet
  Ref<Object> entryTemplate;
  std::vector<Ref<Object>> entries;  // one for each option, while the list is open
};
