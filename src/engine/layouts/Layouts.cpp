/*
 * Gives templates by name through LayoutFile, which keeps them; the caller gets the shared
 * template itself.
 */
#include "engine/layouts/Layouts.h"

#include "engine/core/Log.h"
#include "engine/layouts/LayoutFile.h"

constinit Event<std::string> Layouts::OnChanged;

Object* Layouts::Load(std::string_view name) {
  const LayoutFile* file = LayoutFile::Find(std::string(name));
  if (!file) Log::Warning("missing: layout \"" + std::string(name) + "\"");
  return file ? file->top.Get() : nullptr;
}

bool Layouts::Exists(std::string_view name) { return !LayoutFile::FullName(std::string(name)).empty(); }

// The result isn't kept for Find, so each call builds a new tree. It is null when the text is
// broken.
Object* Layouts::Parse(std::string_view xml, const std::string& name) { return LayoutFile::Read(name, std::string(xml)).top; }
