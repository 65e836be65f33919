// FetchPictures.h: while a menu opens, its pictures are unpacked beside the game, so that no frame waits for them: see
// Pages.
#pragma once

class Object;

// Fetches the pictures of all active widgets below `menu`, which may still be switched off itself. Parts of the menu whose
// canvas is switched off are left out.
void FetchPictures(const Object* menu);
