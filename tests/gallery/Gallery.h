// Gallery.h: a page of the gallery is a layout, and perhaps a component that brings it to life.
//
//   static GalleryPage page(10, "Buttons", R"(<Object at="fill"> … </Object>)");
#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

struct GalleryPage {
  int order;
  const char* name;
  const char* layout;
  float settle;  // seconds until it is worth a picture

  GalleryPage(int order, const char* name, const char* layout, float settle = 0.6f);
  static std::vector<const GalleryPage*>& All();  // in order
};

// The frame around the pages: their names at the bottom, one of them on the stage.
class Gallery : public Component {
  FIELDS(Gallery)
  Ref<Object> stage, tabs, tabTemplate;

  void Awake() override;
  void Show(int page);

 private:
  int shown = -1;
};
