// LayoutFile.h: reads one XML file of objects into a template. Layouts and Scenes use it; Layouts.h tells what is in such a
// file.
#pragma once
#include "engine/scene/Object.h"

struct LayoutFile {
  // An object with a name="…" for which the file has no field. A file that uses this one may have it.
  struct Unbound {
    int place;  // in the tree, counted as the objects stand in the file; the top is 0
    std::string key;
  };

  std::string name;
  Ref<Object> top;                 // none when the file is broken
  std::vector<Unbound> unbound;
  std::vector<std::string> parts;  // all files that went into it: those that it uses, and those that these use
  std::vector<Object*> lasting;    // those marked lasting="true", which survive every change of scene

  // Faults in the file are logged with their line, and what they concern is left out.
  static LayoutFile Read(const std::string& name, const std::string& xml);
  // Reads each file only once. Null when there is no such file. "Parts/Panel" also finds "UI/Parts/Panel".
  static const LayoutFile* Find(const std::string& name);
  // The name under which Find finds it; empty when there is no such file.
  static std::string FullName(const std::string& name);
};
