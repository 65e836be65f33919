/*
 * Holds just the field list of RankingPage, whose functions stand in its header.
 */
#include "social/rankings/RankingPage.h"

FIELDS_OF(RankingPage)
