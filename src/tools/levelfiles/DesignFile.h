// DesignFile.h: reads a record, such as a level, from a file, and tells the designer in words what is wrong with it.
#pragma once
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

namespace DesignFile {
// Throws if the record can't be read. `bytes` receives the file's text.
template <class T>
T Load(const std::string& path, std::string* bytes = nullptr) {
  std::optional<std::string> text = Files::Read(path);
  T record;
  try {
    if (!text) throw JsonError("the system refuses it");
    if (!Json::Read(*text, record)) throw JsonError("it is empty");
  } catch (const JsonError& error) {
    throw std::runtime_error(path + " can't be read: " + error.what());
  }
  if (bytes) *bytes = std::move(*text);
  return record;
}

template <class T>
struct Content {
  std::optional<T> record;  // Nothing if the file is missing or damaged.
  std::string problem;      // What is wrong with the file. Empty if nothing is, or if there is no such file.
};

// The same without exceptions.
template <class T>
Content<T> Read(const std::string& path, std::string* bytes = nullptr) {
  if (!Files::Exists(path)) return {};
  try {
    return {Load<T>(path, bytes), ""};
  } catch (const std::exception& error) {
    Log::Warning(error.what());
    return {std::nullopt, error.what()};
  }
}

// Describes what a save would lose of this text, such as fields of a newer version of the game: the first place with its line, and
// how many more there are. Empty if everything can be read.
std::string NameUnread(const std::string& text, const TypeInfo& type);
}  // namespace DesignFile
