/*
 * Converts call arguments through FromText; after a logged error, CallMethod still makes the call.
 */
#include "engine/types/Methods.h"

#include "engine/core/Log.h"

void ParseArgument(std::string_view text, const ValueType& type, void* value) {
  if (!FromText(text, type, value)) Log::Error("\"" + std::string(text) + "\" is not what the method takes");
}
