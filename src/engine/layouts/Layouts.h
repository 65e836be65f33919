// Layouts.h: trees of objects from XML files. Menus and widgets are in assets/UI, all others in assets/Prefabs.
//
//   Object* layout = Layouts::Load("UI/Popup/PausePopup");      // a template, which is read only once
//   Object* menu = Instantiate(layout, canvas);
//
// A file looks like this:
//
//   <PausePopup use="Parts/Panel" size="820,900" title.term="Pause_Name">
//     <Button name="resumeButton" use="Parts/GreenButton" label.term="Resume_Name" at="bottom" pos="0,140"/>
//   </PausePopup>
//
// ## Objects
//
// Each tag makes an object with the component of that name; <Object> makes one without. with="CanvasGroup,ClipPlayer" adds
// more components. These attributes set the object itself:
//
//   name      Also links the object to a field: above, the field `resumeButton` of PausePopup gets this button. The nearest
//             parent that has a field of this name takes it. Several objects of one name fill a list.
//   key       The key, when that field is a map.
//   at        The point of the parent to which the object keeps, with the same point of itself: center (if nothing is said),
//             top, bottom, left, right, topLeft, topRight, bottomLeft or bottomRight. To grow with the parent: fill, fillTop,
//             fillBottom, fillLeft, fillRight, fillX or fillY. Or the anchors as numbers: "x,y" or "x0,y0,x1,y1".
//   pos       The way from the parent's point to the object's; a third number is the drawing depth.
//   size      On a side that grows with the parent, how much larger the object is; a negative number leaves a margin. An
//             Image has the size of its picture if nothing is said.
//   pivot     The point about which the object turns and grows; 0.5,0.5 if nothing is said.
//   style     Takes all attributes of the text with this name in UI/Parts/TextStyles.xml.
//   lasting   In scenes: the object survives every change of scene.
//   use       Begins with a copy of another file. Its parts are reached by their names: title.term="…", title.pos="…". Child
//             elements go into its part named "content", if there is one.
//   angle, scale, tag, physicsLayer, active
//
// ## Fields
//
// Every other attribute is a field of the component, or else of another component of this object. Image.color="…" names the
// component, and option.delay="1" sets a field of the record `option`. enabled="false" switches the component off. If a field
// is called like one of the attributes above, the component must be named.
//
// Values are written as FromText reads them (see ValueType.h), and resources by their names. Besides:
//
// - A Ref takes a path from the object itself (target="../title") or from the top of the file (target="/title"), the name of any
//   object below, or the name of another file, whose template it gets.
// - A MethodCall takes a method: click="OnTap" or click="Buy(3)".
// - A list, map or record that is too long for an attribute is written as a child <field.rewards>, with an element for each item.
//   The item's attributes are the fields of its record; a plain value is its text. In a map each item has a `key`.
#pragma once
#include "engine/scene/Object.h"

namespace Layouts {
// The template of this name. Null, with a line in the log, when there is none.
Object* Load(std::string_view name);
bool Exists(std::string_view name);
// Reads a text as if it were a file, for tests and tools.
Object* Parse(std::string_view xml, const std::string& name);

// Faults that show only when the template is used: fields of the type Ref that are empty, unless they are marked Optional,
// and methods that no component has. Each is named as in "Menu/Window Popup.title".
std::vector<std::string> OpenLinks(Object* layout);

// Raised with the name of a layout when its file, or one that it uses, has changed while the game runs. Load gives the new
// template from then on.
extern Event<std::string> OnChanged;
}  // namespace Layouts
