// FetchPictures.h: what a menu shows is unpacked beside the game while it opens. See render/Pages.h.
#pragma once

class Object;

// Of all active widgets below an object, whether it is active itself or not, but for canvases in it that are switched off.
void FetchPictures(const Object* menu);
