// APIAdapter.h: stores texts and pictures on the developers' file server, each by its folder and name. Only a server that was
// started for developers answers.
//
//   StartRoutine(APIAdapter::UploadFileFile("Level 7.json", "RecordData/Rollix", text));
//   StartRoutine(APIAdapter::GET("Level 7.json", "RecordData/Rollix", Do(this, [=](const std::string& text) { … })));
//
// A request ends with the component that runs its routine. A failure is written to the log. Then `failed` is called in place of
// `done`; only UploadFileFile tells it by `done`.
#pragma once
#include "engine/pictures/Texture.h"
#include "engine/routines/Routine.h"

namespace APIAdapter {
std::string UrlFileConfig();
std::string GETUri(const std::string& fileName, const std::string& folder);
// Where a picture of the downloadable content goes.
std::string GetApiUpload(const std::string& file, const std::string& folderName);

Routine UploadFileFile(std::string fileName, std::string folder, std::string content, Action<bool> done = {});
Routine GET(std::string fileName, std::string folder, Action<const std::string&> done, Action<> failed = {});
Routine GET(std::string address, Action<const std::string&> done, Action<> failed = {});
Routine GetListFiles(std::string folder, Action<const std::vector<std::string>&> done, Action<> failed = {});
Routine UploadTexture(std::string path, Res<Texture> texture);     // as PNG
Routine UploadRawTexture(std::string path, Res<Texture> texture);  // its pixels as they are
Routine DeleteFile(std::string folder, std::string fileName);
Routine DeleteFolderFile(std::string folder);
}  // namespace APIAdapter
