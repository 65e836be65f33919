// DLCContainers.h: components that download an atlas when their object is shown, and then fill all pictures below it, which
// are components of DLCTextures.h.
//
//   <DLCThemeController atlasInfo.name="Xmas2023" container="garland">
//     <Image name="garland" with="DLCImage" texturePath="Xmas2023/Garland"/>
//   </DLCThemeController>
#pragma once
#include "downloads/DLCAtlasInfo.h"
#include "framework/menus/BaseUIMenu.h"

class DLCContainer : public BaseUIComp {
  FIELDS(DLCContainer)
  DLCAtlasInfo atlasInfo;  // Layouts give only its name. "{MissionPass}" is the atlas that this event needs now.

  void OnDisable() override;

 protected:
  // Shows the pictures that are needed now. If they must be downloaded, `showsMenu` says whether the player sees the
  // progress.
  void Dress(bool showsMenu);
  // Are the pictures here, or on their way, that are needed now? The event may have changed its looks.
  bool IsUpToDate() const;
  // Is called when the pictures are shown, and with false when they must be downloaded first.
  virtual void OnDressed(bool hasPictures) {}

 private:
  void UpdateDLCImagesTexture();
  Routine CRDownloadAtlasTextures(DLCAtlasInfo info, bool showsMenu);
  void CloseMenu();

  std::string atlas;       // whose pictures this shows or waits for
  bool isDressed = false;  // These pictures are shown.
  bool isMenuOpen = false;
};

// For popups with pictures of an event.
class DLCPopup : public DLCContainer {
  FIELDS(DLCPopup)
  bool useTheme = false;  // A DLCThemeController fills the pictures instead.
  void OnEnable() override;
};

// For parts of screens. `container` is hidden until its pictures are on the device. Until then, the objects of `hiddenList`
// are shown. If the event changes its looks meanwhile, the pictures follow.
class DLCThemeController : public DLCContainer {
  FIELDS(DLCThemeController)
  bool showDownloadPage = true;
  Ref<Object> container;
  std::vector<Ref<Object>> hiddenList;
  void OnEnable() override;

 protected:
  void OnDressed(bool hasPictures) override;

 private:
  void DressAnew();
  void OnEventChanged();
};
