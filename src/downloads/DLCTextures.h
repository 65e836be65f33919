// DLCTextures.h: components for layouts that show downloaded pictures: see DLCManager.h. Until the pictures are on the
// device, everything looks as the layout says, so there is never a hole.
//
//   <DLCThemeController atlasInfo.name="Xmas2023" container="garland">
//     <Image name="garland" with="DLCImage" texturePath="Xmas2023/Garland"/>
//   </DLCThemeController>
#pragma once
#include "downloads/DLCManager.h"
#include "downloads/EventGameThemeManager.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseUIMenu.h"

// ---- One picture

// The base of the three classes below. It gives the picture to the image, raw image or sprite renderer on the same object.
class DLCTextureBase : public BaseUIComp {
  FIELDS(DLCTextureBase)
  std::string texturePath;  // "atlas/name"; see DLCManager::Resolve
  eWrap textureWrapMode = eWrap::Clamp;

  virtual void SetTexture(const Res<Sprite>& sprite) {}
  void UpdateTexture();
  void RemoveRef() { SetTexture(nullptr); }
  void Awake() override { UpdateTexture(); }
};

class DLCImage : public DLCTextureBase {
  FIELDS(DLCImage)
  void SetTexture(const Res<Sprite>& sprite) override;
  void Awake() override;
};

class DLCRawImage : public DLCTextureBase {
  FIELDS(DLCRawImage)
  void SetTexture(const Res<Sprite>& sprite) override;
};

// The picture is stretched to the size that the scene gives the renderer.
class DLCSpriteRenderer : public DLCTextureBase {
  FIELDS(DLCSpriteRenderer)
  void SetTexture(const Res<Sprite>& sprite) override;
};

// ---- All pictures below an object

// Downloads an atlas when its object is shown, and then fills all DLCTextureBase below the object.
class DLCContainer : public BaseUIComp {
  FIELDS(DLCContainer)
  DLCAtlasInfo atlasInfo;  // Layouts give only its name. "{MissionPass}" is the atlas that this event needs now.

  void OnDisable() override;

 protected:
  // Returns true if the pictures are on the device, and shown now. Otherwise it begins to download them, and `showsMenu` says
  // whether the player sees the progress.
  bool LoadAtlas(bool showsMenu);
  std::string loadedAtlas;  // the atlas whose pictures are shown
  virtual void UpdateDLCImagesTexture();

 private:
  Routine CRDownloadAtlasTextures(DLCAtlasInfo atlas, bool showsMenu);
  void CloseMenu();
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
  void UpdateDLCImagesTexture() override;

 private:
  void Dress();  // loads the pictures that the event needs now
  void OnEventChanged();
  std::string asked;  // the atlas that this shows or waits for
};

// ---- Objects that are only shown at times

// Shows its object while the event runs and its pictures are on the device.
//   <DLCThemeController with="DLCOnOff" eventType="Festival" atlasInfo.name="Festival_Fair" …>
class DLCOnOff : public BaseUIComp {
  FIELDS(DLCOnOff)
  eDynamicEventType eventType{};
  bool isUpdateUI = true;

  void Awake() override;

 private:
  void DownloadCompleted();
  void OnEventChanged(eDynamicEventType type, bool status);
  void UpdateUI(eDynamicEventType type);
  bool isHasDLC = false;
};

// The scenery of an event. It can be moved to the lower edge of the screen, above an ad banner.
class DLCEventType : public BaseUIComp {
  FIELDS(DLCEventType)
  eDynamicEventType eventType{};
  bool isSetAllSpritesPosToBottom = false;
  float unit = 1;  // the length by which it moves. 1 fits where the screen is 10.8 units wide. In levels it is half as long.

  void Awake() override;
  void OnEnable() override;
  void UpdatePos(bool isShowBanner);

 private:
  float backupPosY = 0;
};

// Shows the objects of the present season. It also hides the sceneries of events, which their own screens show.
//   <DLCToggleController><Object name="dicGameTheme" key="Xmas"> … </Object></DLCToggleController>
class DLCToggleController : public BaseUIComp {
  FIELDS(DLCToggleController)
  Map<eDynamicEventType, Ref<DLCEventType>> dicEventBG;
  Map<eGameThemeType, Ref<Object>> dicGameTheme;

  void Awake() override { DisableAllEventBG(); }
  void OnEnable() override;

 private:
  void UpdateUI();
  void DisableAllEventBG();
  void UpdateEventTheme(eGameThemeType themeType);
  void OnEventChanged(eDynamicEventType eventType, bool status);
};
