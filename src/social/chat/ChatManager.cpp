/*
 * Expands FIELDS_OF for the class, with no field named.
 */
#include "social/chat/ChatManager.h"

FIELDS_OF(ChatManager)
