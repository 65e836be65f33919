// LayoutLinks.h: connects the objects of a layout with fields, when all of them have been made.
//
// There are two ways, both explained in Layouts.h: an attribute can name its target (target="../title"), and an object with a
// name goes into the field of that name.
#pragma once
#include <set>

#include "engine/data/LayoutField.h"
#include "engine/data/LayoutFile.h"

class LayoutLinks {
 public:
  explicit LayoutLinks(const LayoutFaults& faults) : faults(faults) {}

  // `from` is the object whose attribute names the target, `path` the attribute's value.
  void AddLink(pugi::xml_node node, Object* from, const LayoutField& field, const std::string& path) {
    links.push_back({node, from, field, path});
  }
  void AddName(pugi::xml_node node, Object* object) { names.push_back({node, object, node.attribute("key").value()}); }
  // An object with a name in another file, which `node` uses, if that file has no field for it.
  void AddNameInPart(pugi::xml_node node, Object* object, const std::string& key) { namesInParts.push_back({node, object, key}); }

  // Fills all fields. Gives the objects for whose name there is no field.
  std::vector<LayoutFile::Unbound> Connect(Object* top);

 private:
  struct Link {
    pugi::xml_node node;
    Object* from;
    LayoutField field;
    std::string path;
  };
  struct Name {
    pugi::xml_node node;
    Object* object;
    std::string key;
  };
  // Whether the name stands in the file itself, or in one that it uses. Names in parts never join a list, and fill a field only
  // if nothing else does.
  enum class eOrigin { File, Part };

  void Follow(const Link& link, Object* top);
  bool Bind(const Name& name, eOrigin origin);
  bool BindTo(const LayoutField& field, const Name& name, eOrigin origin);
  void Point(pugi::xml_node node, const LayoutField& field, Object* target);

  const LayoutFaults& faults;
  std::vector<Link> links;
  std::vector<Name> names, namesInParts;
  std::set<LayoutField> filledByName;
};
