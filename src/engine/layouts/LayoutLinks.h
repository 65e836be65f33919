// LayoutLinks.h: connects the objects of a layout with fields, when all of them have been made.
//
// There are two ways, both explained in Layouts.h: an attribute can name its target (target="../title"), and an object with a
// name goes into the field of that name.
#pragma once
#include <set>

#include "engine/layouts/LayoutField.h"
#include "engine/layouts/LayoutFile.h"

class LayoutLinks {
 public:
  explicit LayoutLinks(const XmlFaults& faults) : faults(faults) {}

  // An attribute of `from` names the target of a field. `path` is its value.
  void AddLink(const LayoutSpot& from, const LayoutField& field, const std::string& path) { links.push_back({from, field, path}); }
  // An object with a name.
  void AddName(const LayoutSpot& spot) { names.push_back({spot.node, spot.object, spot.node.attribute("key").value()}); }
  // An object with a name in another file, which the element uses, if that file has no field for it.
  void AddNameInPart(const LayoutSpot& spot, const std::string& key) { namesInParts.push_back({spot.node, spot.object, key}); }

  // Fills all fields. Gives the objects for whose name there is no field.
  std::vector<LayoutFile::Unbound> Connect(Object* top);

 private:
  struct Link {
    LayoutSpot from;
    LayoutField field;
    std::string path;
  };
  struct Name {
    pugi::xml_node node;
    Object* object;
    std::string key;
  };
  // Whether the name stands in the file itself, or in one that it uses. Names in parts never join a list, and fill a field
  // only if nothing else does.
  enum class eOrigin { File, Part };

  void Follow(const Link& link, Object* top);
  bool Bind(const Name& name, eOrigin origin);
  bool BindTo(const LayoutField& field, const Name& name, eOrigin origin);
  void Fill(const LayoutField& field, const Name& name, eOrigin origin);
  void JoinList(const LayoutField& list, const Name& name);
  void JoinArray(const LayoutField& array, const Name& name);
  void JoinMap(const LayoutField& map, const Name& name);
  void Point(pugi::xml_node node, const LayoutField& field, Object* target);

  const XmlFaults& faults;
  std::vector<Link> links;
  std::vector<Name> names, namesInParts;
  std::set<LayoutField> filledByName;
};
