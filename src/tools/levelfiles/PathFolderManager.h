// PathFolderManager.h: remembers the folders that the designer has typed into a box, and offers them in a list below it.
#pragma once
#include "engine/input/Pointer.h"

class InputField;
class Label;

class EPathFolderCellView : public Component, public IPointerDown {
  FIELDS(EPathFolderCellView)
  Ref<Label> text;
  void OnPointerDown(PointerEvent& event) override;  // Chooses this folder.
  void OnDelete();
};

class PathFolderManager : public Component {
  FIELDS(PathFolderManager)
  Ref<InputField> input;
  Ref<Object> list;
  Ref<EPathFolderCellView> cell;
  std::vector<std::string> pathList;  // In alphabetical order.

  void Awake() override;
  void Update() override;
  void CheckSaveNewPath(const std::string& path);
  void Select(const std::string& path);
  void Delete(const std::string& path);

 private:
  void Save();
  void ShowList();
  float hidesIn = 0;  // Seconds until the list is hidden.
};
