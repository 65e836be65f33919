// LevelBatch.cpp: the commands of the level editor that work on many levels at once.
#include "tools/editor/LevelBatch.h"

#include <filesystem>

#include "engine/core/DeviceInfo.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "framework/util/ReadGoogleSheet.h"
#include "framework/util/Utility.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/editor/LevelFiles.h"
#include "tools/editor/PictureFolder.h"
#include "tools/testing/LevelReports.h"
#include "tools/testing/LevelStatistics.h"

// Carries out commands on whole folders or ranges of levels. Those that change files go through
// Run, which first settles unsaved changes, then asks, does the work as one batch and loads the
// open level again. Pictures come from a routine that spreads over many frames and can be stopped,
// while tables and reports go to the clipboard. Two text boxes are shared: one gives the range for
// pictures and the table, the other the folder for targets and for converting files.
FIELDS_OF(LevelBatch, inputCapture, inputOther, buttonCapturePattern, reports, Many, sheetHost, sheetKey, sheetGrid)
METHODS_OF(LevelBatch, OnOpen, OnCapture, CombinePatternForFolder, MoveToRootFolder, UpdateDifficult, OnOpenSheet, OnExport,
           OnReport, RevertTarget, ConvertJsonToTxtFile)

// One row of the sheet of difficulties.
struct DifficultData {
  FIELDS(DifficultData)
  int difficult = 0;
};
// The field has the same name as the column that UpdateDifficult looks for in the sheet.
FIELDS_OF(DifficultData, difficult)

// Those names that are numbers with this ending, in the order of these numbers: "2.txt" comes before "10.txt".
static std::vector<std::string> SortedByNumber(const std::vector<std::string>& names, const std::string& ending) {
  std::vector<std::pair<int64_t, std::string>> found;
  for (const std::string& name : names) {
    // A name that doesn't end so, or has no number before the ending, is dropped: "notes.txt"
    // never reaches the result. With an empty ending the whole name must be a number, as for
    // folders.
    const auto number = name.ends_with(ending) ? Text::ToInt(name.substr(0, name.size() - ending.size())) : std::nullopt;
    if (number) found.emplace_back(*number, name);
  }
  // Names with the same number keep the order in which they came.
  std::ranges::stable_sort(found, {}, &std::pair<int64_t, std::string>::first);
  std::vector<std::string> sorted;
  for (const auto& [number, name] : found) sorted.push_back(name);
  return sorted;
}

void LevelBatch::Awake() {
  std::vector<std::string> names;
  // The options follow the order of LevelReports::All(), since OnReport uses the chosen position
  // as an index into it.
  for (const LevelReports::Report& report : LevelReports::All()) names.push_back(report.meaning);
  reports->SetOptions(std::move(names));
}

void LevelBatch::Update() {
  // While a question is open, Escape belongs to the question and must not close the panel behind
  // it.
  if (Many->ActiveSelf() && !EQuestion::IsOpen() && Input::KeyTyped(eKey::Escape)) OnOpen();
}

void LevelBatch::OnOpen() { Many->SetActive(!Many->ActiveSelf()); }

// Returns before the work is done: `work` runs only after the designer has settled unsaved changes
// and pressed "Do it". So it must hold copies of what it needs, not references to the caller's
// variables.
void LevelBatch::Run(const std::string& question, std::function<std::string()> work) {
  Action<> go = Do(&Editor(), [work] {
    LevelFiles::BatchResult done = LevelFiles::RunBatch(work);
    // The batch may have rewritten the file of the open level. Without loading it again, the
    // editor would keep the old content, and the next save would put that back.
    Editor().LoadLevel();
    if (done.isWhole) Editor().Tell(done.message);
    else Editor().Warn(done.message);
  });
  Action<> ask = Do(&Editor(), [question, go] { Editor().question->Ask(question, {{"Do it", go}, {"Cancel", {}}}); });
  // Unsaved changes come first, so that the batch finds them in the files or the designer has
  // given them up.
  Editor().Leave("Go on", ask);
}

std::optional<LevelRange> LevelBatch::TypedRange() const {
  auto range = LevelRange::Parse(inputCapture->Text());
  if (!range) Editor().Warn("Type the first and the last level, as 5,7");
  return range;
}

// ---- Pictures of the editor, one for each level

void LevelBatch::OnCapture() {
  // The same button starts and stops. A stopped routine never gets to its own last lines, so the
  // button's label has to be set back here.
  if (capture.Running()) {
    capture.Stop();
    return EndCapture();
  }
  auto range = TypedRange();
  if (!range) return;
  Editor().Leave("Go on", Do(this, [this, range] {
    buttonCapturePattern->GetInChildren<Label>()->SetText("Stop");
    // The routine waits as long as this panel is open, so it is closed before the start.
    Many->SetActive(false);
    capture = StartRoutine(CRCapture(*range));
  }));
}

void LevelBatch::EndCapture() { buttonCapturePattern->GetInChildren<Label>()->SetText("Take pictures"); }

// The editor stays at the last level.
Routine LevelBatch::CRCapture(LevelRange range) {
  PictureFolder pictures("FixedAndPatternWithoutPath");
  for (int index : LevelFiles::OwnIndexesIn(range)) {
    // The first picture that can't be written ends the run, and the message below names the
    // failure.
    if (!pictures.Failure().empty()) break;
    // The designer may open this panel to press "Stop". It would hide the level, so pictures wait until it is closed.
    while (Many->ActiveSelf()) co_await NextFrame();
    LevelEditorUI::SetLevelIndex(index);
    Editor().LoadLevel();
    // Gives the loaded level two frames to appear before its picture is taken.
    co_await NextFrame();
    co_await NextFrame();
    // Without a window, the cameras are drawn here by hand, right before the capture.
    if (!Device::Window()) Camera::DrawAll();
    pictures.Add(index, &Device::CaptureTo);
    co_await RealSeconds(0.1);
  }
  EndCapture();
  const std::string levels = LevelFiles::CountInWords(pictures.Count());
  if (pictures.Failure().empty()) Editor().Tell(Text::Format("Pictures of {0} lie in {1}", levels, pictures.Path()));
  else Editor().Warn("Could not write " + pictures.Failure());
}

// ---- Levels and patterns

// Returns false if the level uses no patterns. `name` is the level's file, for the message when a pattern is missing.
static bool CopyPatternsIn(LevelConfig& level, const std::string& name) {
  bool hasPatterns = false;
  for (PathInfo& path : level.pathInfos)
    for (PattenInfoItem& item : path.patternInfo.patternIds) {
      const auto pattern = LevelFiles::ReadPattern(item.patternId);
      // Thrown before the caller writes the level, so a level with a missing pattern keeps its
      // file as it is, even if some of its other patterns were already copied in memory.
      if (!pattern)
        throw std::runtime_error(Text::Format("{0} needs pattern {1}, which is missing or can't be read", name, item.patternId));
      item.fixedBalls = pattern->ballList;
      hasPatterns = true;
    }
  return hasPatterns;
}

void LevelBatch::CombinePatternForFolder() {
  Run("Shall all levels of the folder get their patterns' balls copied in?" + std::string(LevelFiles::WAY_BACK), [] {
    int changed = 0;
    const std::string folder = LevelFiles::Folder();
    for (const std::string& name : Files::List(folder, true)) {
      if (!name.ends_with(".txt")) continue;
      const std::string file = folder + "/" + name;
      LevelConfig level = LevelFiles::Load(file);
      // Levels without patterns are not written at all, and only those whose file was really
      // replaced are counted.
      if (CopyPatternsIn(level, name) && LevelFiles::Replace(file, level)) changed++;
    }
    return "Patterns' balls were copied into " + LevelFiles::CountInWords(changed);
  });
}

void LevelBatch::MoveToRootFolder() {
  Run("Shall the levels of all numbered folders take the numbers from 1 on in this folder?\nThis has no way back.", [] {
    std::string folder = LevelFiles::Folder();
    std::vector<std::string> chapters;
    // The folders are gathered before the first copy puts new files beside them.
    for (const auto& entry : std::filesystem::directory_iterator(folder))
      if (entry.is_directory()) chapters.push_back(entry.path().filename().string());
    // Counts on through all folders: if folder 1 has 20 levels, the first level of folder 2
    // becomes 21.txt, whatever number it had there. Gaps in the old numbers close in the same way.
    int number = 0;
    for (const std::string& chapter : SortedByNumber(chapters, ""))
      for (const std::string& name : SortedByNumber(Files::List(folder + "/" + chapter), ".txt"))
        LevelFiles::Copy(folder + "/" + chapter + "/" + name, Text::Format("{0}/{1}.txt", folder, ++number));
    return "Copied " + LevelFiles::CountInWords(number);
  });
}

void LevelBatch::UpdateDifficult() {
  Run("Shall levels take their difficulty from the shared sheet?" + std::string(LevelFiles::WAY_BACK), [this] {
    Utility::sheetHost = sheetHost;
    ReadGoogleSheet::Answer answer = ReadGoogleSheet::LoadWebClient(sheetKey, sheetGrid);
    // Status 200 alone doesn't prove that the answer is the sheet, as a web page can come with it,
    // too. Only a table with the expected column may change levels.
    bool isSheet = false;
    ReadGoogleSheet::GetTableCvs(answer.text,
                                 [&](const SheetText::Table& table) { isSheet = SheetRecords::HasColumn(table, "difficult"); });
    if (answer.status != 200 || !isSheet)
      return std::string("The sheet can't be had, or has no column \"difficult\": nothing was changed");
    int changed = 0;
    ReadGoogleSheet::FillDataCvs<DifficultData>(answer.text, [&](const std::vector<DifficultData>& rows) {
      // The range counts levels from 1, but levelIndex counts from 0: with three rows, levels 1 to
      // 3 change, and rows[0] belongs to level 1.
      changed = LevelFiles::ChangeEach({1, int(rows.size())}, [&](int levelIndex, LevelConfig& level) {
        level.difficulty = rows[size_t(levelIndex)].difficult;
      });
    });
    return "Another difficulty for " + LevelFiles::CountInWords(changed);
  });
}

void LevelBatch::OnOpenSheet() {
  Utility::sheetHost = sheetHost;
  ReadGoogleSheet::OpenUrl(sheetKey, sheetGrid);
}

void LevelBatch::RevertTarget() {
  std::string other = inputOther->Text();
  // Checked before the question, so that an empty or mistyped box changes nothing.
  if (!Files::IsFolder(other)) return Editor().Warn("Type the folder that the targets come from");
  Run("Shall all levels take their targets from those in " + other + "?" + LevelFiles::WAY_BACK, [other] {
    const int changed = LevelFiles::ChangeEach(LevelRange(), [&](int levelIndex, LevelConfig& level) {
      // Files are numbered from 1, so index 6 reads 7.txt. A level without a counterpart in the
      // other folder keeps its targets.
      const std::string reference = Text::Format("{0}/{1}.txt", other, levelIndex + 1);
      if (Files::Exists(reference)) level.levelTargetInfos = LevelFiles::Load(reference).levelTargetInfos;
    });
    return "Other targets for " + LevelFiles::CountInWords(changed);
  });
}

// ---- Tables

void LevelBatch::OnExport() {
  auto range = TypedRange();
  if (!range) return;
  // An empty name means that the file could not be written; the table can still be pasted from the
  // clipboard.
  std::string file = LevelStatistics::ExportCSV2(range->first, range->last);
  if (file.empty()) Editor().Warn("Could not write the table; it is on the clipboard");
  else Editor().Tell("The table is on the clipboard, and in " + file);
}

void LevelBatch::OnReport() {
  const LevelReports::Report& report = LevelReports::All().at(size_t(reports->value));
  DeviceInfo::SetClipboard(report.make());
  Editor().Tell(std::string("On the clipboard: ") + report.meaning);
}

// ---- Files of older tools

void LevelBatch::ConvertJsonToTxtFile() {
  std::string folder = inputOther->Text();
  if (!Files::IsFolder(folder)) return Editor().Warn("Type the folder whose .json files shall become .txt");
  Run("Shall all .json files in " + folder + " become .txt files?\nThis has no way back.", [folder] {
    int converted = 0;
    std::string failedFiles;
    for (const std::string& name : Files::List(folder, true)) {
      if (!name.ends_with(".json")) continue;
      const std::string from = folder + "/" + name;
      // Cuts at the last dot, which is that of ".json": "a.b.json" becomes "a.b.txt".
      const std::string to = from.substr(0, from.rfind('.')) + ".txt";
      std::optional<std::string> text = Files::Read(from);
      // A .txt with the very same text doesn't stand in the way. So a run that wrote the copy but
      // could not delete the .json can be repeated to finish the job.
      bool isTaken = Files::Exists(to) && Files::Read(to) != text;
      // The order matters: the .json is deleted only once its text has been written, so a failure
      // at any step leaves it in place.
      if (text && !isTaken && Files::Write(to, *text) && Files::Delete(from)) {
        Log::Info("Converted: " + from + " to " + to);
        converted++;
      } else {
        Log::Error("Error converting " + from + ": " + (isTaken ? to + " is there already" : "it can't be read or written"));
        // The first failure opens the sentence, and later ones only add their names. Without
        // failures the text stays empty and the message ends after the count.
        failedFiles += (failedFiles.empty() ? ". These stay, as their .txt is there already or can't be written: " : ", ") + name;
      }
    }
    return Text::Format("{0} files were converted", converted) + failedFiles;
  });
}
