// Layouts.h: trees of objects from XML files: menus and widgets in assets/UI, others in assets/Prefabs.
//
//   Object* layout = Layouts::Load("UI/Popup/PausePopup");      // parsed once; none and a log line when missing
//   Object* menu = Instantiate(layout, canvas);
//
// A file in short:
//
//   <PausePopup use="Parts/Panel" size="820,900" title.term="Pause_Name">
//     <Button name="resumeButton" use="Parts/GreenButton" label.term="Resume_Name" at="bottom" pos="0,140"/>
//   </PausePopup>
//
// - A tag is an object with that component; <Object> has none. with="CanvasGroup,ClipPlayer" adds more.
// - Words that set the object:
//     name        also binds it to the field of that name in the nearest parent that has one; a repeated name fills a list
//     key         its key, when that field is a map
//     at          the point of the parent that it keeps to, with the same point of itself: center (the default) top bottom
//                 left right topLeft topRight bottomLeft bottomRight; fill, or fillTop, fillBottom, fillLeft, fillRight,
//                 fillX, fillY to grow with the parent; or anchors as numbers: "x,y" or "x0,y0,x1,y1"
//     pos         from the one point to the other, with z as a third number
//     size        on a side that grows with the parent: what it is larger, so a negative one leaves a margin; an Image
//                 has the size of its picture unless told
//     pivot       the point that turning, scaling and growing keep in place; 0.5,0.5 unless set
//     style       what the text of that name in UI/Parts/TextStyles.xml has. Also: angle scale tag physicsLayer active
//     lasting     in scenes: survives every change of scene
//     use         starts from another file. Its parts are reached by name: title.term="…" title.pos="…". Children go into
//                 its part named "content", if there is one
// - Every other attribute is a field of the component, or of one of the others. Image.color="…" names the component,
//   option.delay="1" goes into a record. Values are written as in FromText (Fields.h), resources by name.
//   enabled="false" switches the component off. A field that is called like one of the words above needs its component.
// - Links are paths from the object itself (target="../title"), or from the top of the file (target="/title"), or the name
//   of anything below, or name another layout file, as a template.
// - Fields of type MethodCall take a method: click="OnTap" or click="Buy(3)" calls the nearest parent that has it.
// - A list, map or record that is too long for an attribute is a child <field.rewards>, with an element for each item:
//   its attributes are the record's fields, or its text is the value. In maps each item has a `key`.
#pragma once
#include "engine/scene/Object.h"

namespace Layouts {
// The template of this name ("UI/Popup/PausePopup").
Object* Load(std::string_view name);
bool Exists(std::string_view name);
// Parses text as if it were a file; for tests and tools.
Object* Parse(std::string_view xml, const std::string& name);

// Links of components in this template that nothing fills, as "object/path Component.field", and methods that nobody has.
// Fields marked Optional may stay open.
std::vector<std::string> OpenLinks(const Object* layout);

// A file, or a part that it uses, has changed: Load gives a new template from now on.
extern Event<std::string> OnChanged;
}  // namespace Layouts
