// DLCTextures.h: how screens show downloaded pictures (see DLCManager.h). Until they are here, everything stays as the layout
// has it: nothing is ever a hole.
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

// Fills what stands on the same object.
class DLCTextureBase : public BaseUIComp {
  FIELDS(DLCTextureBase)
  std::string texturePath;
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

// Keeps the size that the scene gives it.
class DLCSpriteRenderer : public DLCTextureBase {
  FIELDS(DLCSpriteRenderer)
  void SetTexture(const Res<Sprite>& sprite) override;
};

// ---- All pictures below an object

// Fetches the atlas when it is switched on, then fills the pictures.
class DLCContainer : public BaseUIComp {
  FIELDS(DLCContainer)
  DLCAtlasInfo atlasInfo;  // its name is enough; "{MissionPass}" is the atlas of that event's theme

  void OnDisable() override;

 protected:
  // True when the pictures are there already.
  bool LoadAtlas(bool showsMenu);
  std::string loadedAtlas;  // whose pictures are shown
  virtual void UpdateDLCImagesTexture();

 private:
  Routine CRDownloadAtlasTextures(DLCAtlasInfo atlas, bool showsMenu);
  void CloseMenu();
  bool isMenuOpen = false;
};

// On popups that show an event's pictures.
class DLCPopup : public DLCContainer {
  FIELDS(DLCPopup)
  bool useTheme = false;  // then somebody else fills them
  void OnEnable() override;
};

// On parts of screens. They hide until their pictures are here, and show what stands in hiddenList instead; also when their event
// changes its dress while they are seen.
class DLCThemeController : public DLCContainer {
  FIELDS(DLCThemeController)
  bool showDownloadPage = true;
  Ref<Object> container;
  std::vector<Ref<Object>> hiddenList;
  void OnEnable() override;

 protected:
  void UpdateDLCImagesTexture() override;

 private:
  void Dress();
  void OnEventChanged();
  std::string asked;  // the atlas that it shows, or waits for
};

// ---- What is there only at times

// There while its event runs, once its pictures are here.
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

// Marks the scenery of an event; it can keep to the lower edge, above a banner.
class DLCEventType : public BaseUIComp {
  FIELDS(DLCEventType)
  eDynamicEventType eventType{};
  bool isSetAllSpritesPosToBottom = false;
  float unit = 1;  // as long as it is where 10.8 of them make the screen's width; half in the world of levels

  void Awake() override;
  void OnEnable() override;
  void UpdatePos(bool isShowBanner);

 private:
  float backupPosY = 0;
};

// Shows the season's objects. Sceneries of events are hidden here, and shown by the screens that own them.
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
