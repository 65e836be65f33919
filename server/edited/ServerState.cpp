/*
 * Answers from the watched file each time it is asked, and keeps no copy that could grow old.
 */
#include "edited/ServerState.h"

#include "World.h"
#include "edited/EditedFile.h"

namespace home {

static constexpr const char* FILE_NAME = "state.json";

ServerState::ServerState(World& world) : Part(world) {
  world.content.Watch(FILE_NAME, [](EditedFile& file) {
    const json& state = file.value;
    // The defaults let a missing name pass. They are of type json, so that a wrong type, such as a
    // status of 5, reaches this message instead of a conversion error.
    Expect(state.is_object() && state.value("status", json("")).is_string() && state.value("update", json(0)).is_number(),
           "status is a word, update a number");
  });
}

bool ServerState::IsClosed() const { return world.content.Read(FILE_NAME).value("status", "") == "maintenance"; }

int ServerState::NewestSaveVersion() const { return world.content.Read(FILE_NAME).value("saveVersion", 0); }

json ServerState::Answer() const {
  const json& state = world.content.Read(FILE_NAME);
  return {{"data", {{"status", state.value("status", "active")}, {"update", state.value("update", 0)}}}};
}

}  // namespace home
