/*
 * Finds a configuration among the resources by its type's name; a miss is logged and returned as
 * null.
 */
#include "framework/core/AssetConfig.h"

#include "engine/core/Log.h"
#include "engine/data/Resources.h"

std::shared_ptr<Resource> LoadConfig(const std::string& type) {
  std::string path = "Configs/" + type;
  std::shared_ptr<Resource> config = Resources::Find(type, path);
  if (!config) Log::Error("Resources/" + path + " cannot found ");
  return config;
}
