// LayoutFile.h: one file of objects, read into a template. Used by Layouts and Scenes; Layouts.h tells what files look like.
#pragma once
#include "engine/scene/Object.h"

struct LayoutFile {
  // A named object that no field of the file has taken: a file that uses this one may have such a field.
  struct Unbound {
    int place;  // in the tree, counted depth first
    std::string key;
  };

  std::string name;
  Ref<Object> top;  // none when the file is broken
  std::vector<Unbound> unbound;
  std::vector<std::string> parts;  // the files that it uses, also through others
  std::vector<Object*> lasting;    // children of the top that survive every change of scene

  // Faults are logged with their line, and left out.
  static LayoutFile Read(const std::string& name, const std::string& xml);
  // Reads each file once. None when there is no such file; "Parts/Panel" may stand for "UI/Parts/Panel".
  static const LayoutFile* Find(const std::string& name);
};
