/*
 * Lists the mask with the world's draw list from OnEnable until OnDisable.
 */
#include "engine/render/SpriteMask.h"

#include "engine/render/DrawList.h"

FIELDS_OF(SpriteMask, sprite, alphaCutoff)

void SpriteMask::OnEnable() { DrawList::OfWorld().AddMask(this); }
void SpriteMask::OnDisable() { DrawList::OfWorld().RemoveMask(this); }
