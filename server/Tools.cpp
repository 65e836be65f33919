#include "Tools.h"

#include <filesystem>
#include <set>

#include "Files.h"
#include "World.h"

namespace home {

namespace fs = std::filesystem;

std::string Tools::OnShelf(std::string folder, const std::string& name) const {
  while (folder.ends_with('/')) folder.pop_back();
  std::string path = (folder.empty() ? "" : "/" + folder) + "/" + name;
  bool isPlace = !world.options.shelf.empty() && name.find('/') == name.npos && Content::IsSafe(path);
  return isPlace ? world.options.shelf + path : "";
}

bool Tools::Answer(const Request& request, const std::string& path, Reply& reply) {
  struct Tool {
    const char *method, *path;
    int (Tools::*answer)(const Request&, Query, Reply&);
  };
  static const Tool TOOLS[] = {
      {"POST", "/config/upload", &Tools::KeepFile},   {"PUT", "/res/uploadFile", &Tools::KeepFile},
      {"GET", "/config/download", &Tools::GiveFile},  {"GET", "/config/filelist", &Tools::ListFiles},
      {"DELETE", "/res/delFile", &Tools::DeleteFile}, {"DELETE", "/res/delFolderFile", &Tools::DeleteFolder},
      {"GET", "/spreadsheet/ccc", &Tools::GiveSheet}, {"GET", "/spreadsheet/edit", &Tools::ShowSheet},
      {"POST", "/tracking", &Tools::KeepEvents},
  };
  Query query = ReadQuery(request.target);
  std::string asked = path;
  // A table may also be asked for as "/spreadsheets/d/KEY/export" or "/spreadsheets/d/KEY/edit".
  constexpr std::string_view SHEETS = "/spreadsheets/d/";
  size_t end = path.rfind('/');
  if (path.starts_with(SHEETS) && end > SHEETS.size()) {
    query["key"] = path.substr(SHEETS.size(), end - SHEETS.size());
    asked = path.substr(end) == "/export" ? "/spreadsheet/ccc" : "/spreadsheet" + path.substr(end);
  }
  for (const Tool& tool : TOOLS) {
    if (request.method != tool.method || asked != tool.path) continue;
    reply.type = "text/plain";
    try {
      reply.http = (this->*tool.answer)(request, query, reply);
    } catch (const Refusal& refusal) {
      reply.http = 400;
      reply.body = refusal.message;
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s %s: %s\n", request.method.c_str(), path.c_str(), error.what());
      reply.http = 500;
      reply.body = "it went wrong";
    }
    return true;
  }
  return false;
}

// ---- The shelf

int Tools::KeepFile(const Request& request, Query query, Reply&) {
  std::string file = OnShelf(query["path"], query["name"]);
  if (file.empty()) return 400;
  return WriteFile(file, request.body) ? 200 : 500;
}

int Tools::GiveFile(const Request&, Query query, Reply& reply) {
  std::string file = OnShelf(query["path"], query["name"]);
  std::error_code error;
  if (file.empty()) return 400;
  if (!fs::is_regular_file(file, error)) return 404;
  reply.body = ReadFile(file);
  return 200;
}

int Tools::ListFiles(const Request&, Query query, Reply& reply) {
  std::string folder = OnShelf(query["path"], "all");
  if (folder.empty()) return 400;
  std::set<std::string> names;
  std::error_code none;
  for (const auto& entry : fs::directory_iterator(fs::path(folder).parent_path(), none))
    if (std::string name = entry.path().filename(); entry.is_regular_file() && name[0] != '.') names.insert(name);
  reply.type = "application/json";
  json answer = {{"statusCode", "0"}, {"message", ""}, {"data", {{"files", names}, {"url", ""}}}};
  reply.body = answer.dump(-1, ' ', false, json::error_handler_t::replace);
  return 200;
}

int Tools::DeleteFile(const Request& request, Query, Reply&) {
  json body = ReadBody(request.body);
  std::string file = OnShelf(body.value("path", ""), body.value("name", ""));
  std::error_code error;
  if (file.empty()) return 400;
  return fs::is_regular_file(file, error) && fs::remove(file, error) ? 200 : 404;
}

// The path begins with a slash, which stands for the shelf itself.
int Tools::DeleteFolder(const Request& request, Query, Reply&) {
  std::string path = ReadBody(request.body).value("path", "");
  if (!Content::IsSafe(path)) return 400;
  size_t name = path.rfind('/');
  std::string folder = OnShelf(path.substr(1, std::max<size_t>(name, 1) - 1), path.substr(name + 1));
  std::error_code error;
  if (folder.empty()) return 400;
  return fs::is_directory(folder, error) && fs::remove_all(folder, error) > 0 ? 200 : 404;
}

// ---- Shared tables, which lie in content/sheets/KEY/TAB.csv

// The tools know the end of a line by its carriage return, so each line gets one.
int Tools::GiveSheet(const Request&, Query query, Reply& reply) {
  std::string path = "/" + query["key"] + "/" + query["gid"] + ".csv";
  std::error_code error;
  if (!Content::IsSafe(path)) return 400;
  fs::path file = world.options.content + "/sheets" + path;
  if (!fs::is_regular_file(file, error)) return 404;
  reply.type = "text/csv";
  for (char letter : ReadFile(file)) {
    if (letter == '\n' && !reply.body.ends_with('\r')) reply.body += '\r';
    reply.body += letter;
  }
  return 200;
}

// Shows all tabs of a table in a browser. To change one, a designer edits its file.
int Tools::ShowSheet(const Request&, Query query, Reply& reply) {
  if (!Content::IsSafe("/" + query["key"])) return 400;
  fs::path folder = world.options.content + "/sheets/" + query["key"];
  std::error_code error;
  for (const auto& tab : fs::directory_iterator(folder, error))
    reply.body += tab.path().string() + "\n\n" + ReadFile(tab.path()) + "\n";
  if (reply.body.empty()) reply.body = "There is no such sheet yet. Its tabs belong into " + folder.string() + " as NUMBER.csv\n";
  return 200;
}

// ---- Analytics of developers' games

int Tools::KeepEvents(const Request& request, Query, Reply&) {
  Transaction change(database);
  change.Run("INSERT INTO log VALUES(?, ?, ?)", Now(), "", ReadBody(request.body).dump());
  change.Run("DELETE FROM log WHERE rowid <= (SELECT MAX(rowid) FROM log) - 10000");
  change.Commit();
  return 200;
}

}  // namespace home
