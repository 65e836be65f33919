#include "edited/RemoteSettings.h"

#include "World.h"
#include "edited/EditedFile.h"

namespace home {

static constexpr const char *FILE_NAME = "RemoteConfig.json", *VALUES = "Values";

RemoteSettings::RemoteSettings(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [](EditedFile& file) {
    Expect(file.value.is_object() && file.value.value(VALUES, json()).is_object(), "the settings stand in \"Values\": { and }");
  });
}

std::string RemoteSettings::Text() const {
  const json& file = world.content.ReadJson(world.options.assets + "/Services/" + FILE_NAME);
  return json{{VALUES, file.value(VALUES, json::object())}}.dump();
}

}  // namespace home
