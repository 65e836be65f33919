// What the designers' and testers' tools ask for, and only of a server that was started for developers: a shelf of files by
// folder and name, shared tables, and the events of the developers' own analytics.
#include <filesystem>
#include <fstream>

#include "HomeServer.h"

namespace fs = std::filesystem;

static std::string ReadFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(in), {}};
}

// A half-written file is worse than the old one.
static bool WriteFile(const fs::path& file, const std::string& text) {
  std::error_code error;
  fs::create_directories(file.parent_path(), error);
  fs::path unfinished = file.parent_path() / ("." + file.filename().string());
  std::ofstream out(unfinished, std::ios::binary);
  out << text;
  out.close();
  if (out) fs::rename(unfinished, file, error);
  return out && !error;
}

// Where this lies on the shelf; empty when it would lie elsewhere, or has no name.
std::string HomeServer::OnShelf(std::string folder, const std::string& name) const {
  while (folder.ends_with('/')) folder.pop_back();
  std::string path = (folder.empty() ? "" : "/" + folder) + "/" + name;
  bool isPlace = !options.shelf.empty() && name.find('/') == name.npos && IsSafe(path);
  return isPlace ? options.shelf + path : "";
}

bool HomeServer::AnswerTool(const Request& request, const std::string& path, Reply& reply) {
  using Query = std::map<std::string, std::string>;
  struct Tool {
    const char *method, *path;
    int (HomeServer::*answer)(const Request&, Query, Reply&);
  };
  static const Tool TOOLS[] = {
      {"POST", "/config/upload", &HomeServer::KeepFile},       {"PUT", "/res/uploadFile", &HomeServer::KeepFile},
      {"GET", "/config/download", &HomeServer::GiveFile},      {"GET", "/config/filelist", &HomeServer::ListFiles},
      {"DELETE", "/res/delFile", &HomeServer::DeleteFile},     {"DELETE", "/res/delFolderFile", &HomeServer::DeleteFolder},
      {"GET", "/spreadsheet/ccc", &HomeServer::GiveSheet},     {"POST", "/tracking", &HomeServer::KeepEvents},
  };
  Query query = ReadQuery(request.target);
  std::string asked = path;
  constexpr std::string_view SHEETS = "/spreadsheets/d/", EXPORT = "/export";
  if (path.starts_with(SHEETS) && path.ends_with(EXPORT) && path.size() > SHEETS.size() + EXPORT.size()) {
    query["key"] = path.substr(SHEETS.size(), path.size() - SHEETS.size() - EXPORT.size());
    asked = "/spreadsheet/ccc";
  }
  for (const Tool& tool : TOOLS) {
    if (request.method != tool.method || asked != tool.path) continue;
    reply.type = "text/plain";
    try {
      reply.http = (this->*tool.answer)(request, query, reply);
    } catch (const Refusal& refusal) {
      reply.http = 400, reply.body = refusal.message;
    } catch (const std::exception& error) {
      std::fprintf(stderr, "%s %s: %s\n", request.method.c_str(), path.c_str(), error.what());
      reply.http = 500, reply.body = "it went wrong";
    }
    return true;
  }
  return false;
}

// ---- The shelf. Each answer is an HTTP status.

int HomeServer::KeepFile(const Request& request, std::map<std::string, std::string> query, Reply&) {
  std::string file = OnShelf(query["path"], query["name"]);
  if (file.empty()) return 400;
  return WriteFile(file, request.body) ? 200 : 500;
}

int HomeServer::GiveFile(const Request&, std::map<std::string, std::string> query, Reply& reply) {
  std::string file = OnShelf(query["path"], query["name"]);
  std::error_code error;
  if (file.empty()) return 400;
  if (!fs::is_regular_file(file, error)) return 404;
  reply.body = ReadFile(file);
  return 200;
}

int HomeServer::ListFiles(const Request&, std::map<std::string, std::string> query, Reply& reply) {
  std::string folder = OnShelf(query["path"], "all");
  if (folder.empty()) return 400;
  std::set<std::string> names;
  std::error_code none;
  for (const auto& entry : fs::directory_iterator(fs::path(folder).parent_path(), none))
    if (std::string name = entry.path().filename(); entry.is_regular_file() && name[0] != '.') names.insert(name);
  reply.type = "application/json";
  reply.body = json{{"statusCode", "0"}, {"message", ""}, {"data", {{"files", names}, {"url", ""}}}}.dump(-1, ' ', false, json::error_handler_t::replace);
  return 200;
}

int HomeServer::DeleteFile(const Request& request, std::map<std::string, std::string>, Reply&) {
  json body = ReadBody(request.body);
  std::string file = OnShelf(body.value("path", ""), body.value("name", ""));
  std::error_code error;
  if (file.empty()) return 400;
  return fs::is_regular_file(file, error) && fs::remove(file, error) ? 200 : 404;
}

// Its path begins with a slash, which is that of the shelf.
int HomeServer::DeleteFolder(const Request& request, std::map<std::string, std::string>, Reply&) {
  std::string path = ReadBody(request.body).value("path", "");
  if (!IsSafe(path)) return 400;
  size_t name = path.rfind('/');
  std::string folder = OnShelf(path.substr(1, std::max<size_t>(name, 1) - 1), path.substr(name + 1));
  std::error_code error;
  if (folder.empty()) return 400;
  return fs::is_directory(folder, error) && fs::remove_all(folder, error) > 0 ? 200 : 404;
}

// ---- Shared tables: content/sheets/KEY/TAB.csv. Their readers know lines by the carriage return.

int HomeServer::GiveSheet(const Request&, std::map<std::string, std::string> query, Reply& reply) {
  std::string path = "/" + query["key"] + "/" + query["gid"] + ".csv";
  std::error_code error;
  if (!IsSafe(path)) return 400;
  fs::path file = options.content + "/sheets" + path;
  if (!fs::is_regular_file(file, error)) return 404;
  reply.type = "text/csv";
  for (char letter : ReadFile(file)) {
    if (letter == '\n' && !reply.body.ends_with('\r')) reply.body += '\r';
    reply.body += letter;
  }
  return 200;
}

// ---- Analytics of developers' games

int HomeServer::KeepEvents(const Request& request, std::map<std::string, std::string>, Reply&) {
  database.Run("INSERT INTO log VALUES(?, ?, ?)", Now(), "", ReadBody(request.body).dump());
  database.Run("DELETE FROM log WHERE rowid <= (SELECT MAX(rowid) FROM log) - 10000");
  return 200;
}
