// eAreaMenu.h: the five areas of the main menu, from left to right.
#pragma once
#include "engine/types/Fields.h"

ENUM(eAreaMenu, Subscription_Shop, Collection, Main, Team, Ranking)
