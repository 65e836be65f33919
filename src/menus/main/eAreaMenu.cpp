#include "menus/main/eAreaMenu.h"

NAMES_OF(eAreaMenu, Subscription_Shop, Collection, Main, Team, Ranking)
