// BannerStrip.h: a strip of the screen, at its top or bottom, that menus leave free for a banner. Heights are in units of the
// canvas.
#pragma once

class Object;

namespace BannerStrip {
// `area`: all menus (CanvasManager::UIRectTrans), or one layer of them. It becomes so much lower than the screen.
void SetHeight(Object* area, bool isAtTop, int height);
// For all menus. `ratioByWidth`: the height of the banner, divided by its width, which is that of the screen.
void SetHeightByRatio(bool isAtTop, float ratioByWidth);
}  // namespace BannerStrip
