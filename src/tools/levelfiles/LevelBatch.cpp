// LevelBatch.cpp: the commands of the level editor that work on many levels at once.
#include "tools/levelfiles/LevelBatch.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "framework/util/ReadGoogleSheet.h"
#include "framework/util/Utility.h"
#include "tools/editor/EQuestion.h"
#include "tools/editor/LevelEditorUI.h"
#include "tools/levelfiles/LevelFiles.h"
#include "tools/levelfiles/ManyLevels.h"
#include "tools/levelfiles/PictureFolder.h"
#include "tools/testing/LevelReports.h"
#include "tools/testing/LevelStatistics.h"

// Turns the commands of the panel into work on many levels. Commands that change files pack a
// question and a piece of work and hand both to Run, which asks first, then works inside
// LevelFiles::RunBatch and loads the open level again. Pictures go another way: OnCapture starts a
// routine that shows one level after the other, and the handle `capture` tells a second press that
// it still runs. Tables and reports ask nothing, since they end on the clipboard or in a file of
// their own.
FIELDS_OF(LevelBatch, inputCapture, inputOther, buttonCapturePattern, reports, Many, sheetHost, sheetKey, sheetGrid)
METHODS_OF(LevelBatch, OnOpen, OnCapture, CombinePatternForFolder, MoveToRootFolder, UpdateDifficult, OnOpenSheet, OnExport,
           OnReport, RevertTarget, ConvertJsonToTxtFile)

// One row of the sheet of difficulties.
struct DifficultData {
  FIELDS(DifficultData)
  int level = 0, difficult = 0;
};
FIELDS_OF(DifficultData, level, difficult)

void LevelBatch::Awake() {
  // The options stand in the order of LevelReports::All(), because OnReport uses the chosen
  // position as an index into that same list.
  std::vector<std::string> names;
  for (const LevelReports::Report& report : LevelReports::All()) names.push_back(report.meaning);
  reports->SetOptions(std::move(names));
}

void LevelBatch::Update() {
  // OnOpen toggles, so the check of ActiveSelf makes Escape close the panel but never open it.
  // While a question is open, Escape leaves the panel alone.
  if (Many->ActiveSelf() && !EQuestion::IsOpen() && Input::KeyTyped(eKey::Escape)) OnOpen();
}

void LevelBatch::OnOpen() { Many->SetActive(!Many->ActiveSelf()); }

void LevelBatch::Run(const std::string& question, std::function<std::string()> work) {
  // The work runs long after Run has returned, so the lambdas hold copies of `work` and
  // `question`. The open level is loaded again even if the work ended early, since some files may
  // have changed by then.
  Action<> go = Do(&Editor(), [work] {
    LevelFiles::BatchResult done = LevelFiles::RunBatch(work);
    Editor().LoadLevel();
    if (done.isWhole) Editor().Tell(done.message);
    else Editor().Warn(done.message);
  });
  // Nothing is done at once: the work hangs on the answer "Do it", and the question itself on
  // Leave. "Cancel" has an empty action.
  Action<> ask = Do(&Editor(), [question, go] { Editor().question->Ask(question, {{"Do it", go}, {"Cancel", {}}}); });
  Editor().Leave("Go on", ask);
}

std::optional<LevelRange> LevelBatch::TypedRange() const {
  auto range = LevelRange::Parse(inputCapture->Text());
  if (!range) Editor().Warn("Type the first and the last level, as 5,7");
  return range;
}

// ---- Pictures of the editor, one for each level

void LevelBatch::OnCapture() {
  // Stopping the routine keeps it from reaching its own call of EndCapture, so the button gets its
  // old label back here.
  if (capture.Running()) {
    capture.Stop();
    return EndCapture();
  }
  auto range = TypedRange();
  if (!range) return;
  // The panel is hidden before the routine starts, since CRCapture waits for as long as it is
  // active. `range` is copied, because the lambda can outlive this call.
  Editor().Leave("Go on", Do(this, [this, range] {
    buttonCapturePattern->GetInChildren<Label>()->SetText("Stop");
    Many->SetActive(false);
    capture = StartRoutine(CRCapture(*range));
  }));
}

void LevelBatch::EndCapture() { buttonCapturePattern->GetInChildren<Label>()->SetText("Take pictures"); }

// The editor stays at the last level.
Routine LevelBatch::CRCapture(LevelRange range) {
  PictureFolder pictures("FixedAndPatternWithoutPath");
  // The list of levels is made once, at the start. A file added during the run gets no picture.
  for (int index : LevelFiles::OwnIndexesIn(range)) {
    // The first picture that can't be written ends the run. The message after the loop then names
    // the failure instead of the count.
    if (!pictures.Failure().empty()) break;
    // The designer may open this panel to press "Stop". It would hide the level, so pictures wait until it is closed.
    while (Many->ActiveSelf()) co_await NextFrame();
    // The index must be set before LoadLevel, which takes no argument. The level then gets two
    // frames before its picture is taken.
    LevelEditorUI::SetLevelIndex(index);
    Editor().LoadLevel();
    co_await NextFrame();
    co_await NextFrame();
    // If the window isn't seen, the cameras are told to draw here, right before the capture.
    if (!Device::IsWindowSeen()) Camera::DrawAll();
    pictures.Add(index, &Device::CaptureTo);
    co_await RealSeconds(0.1);
  }
  // Reached after the last level and after a failure alike, so the button offers a new run in both
  // cases.
  EndCapture();
  const std::string levels = LevelFiles::CountInWords(pictures.Count());
  if (pictures.Failure().empty()) Editor().Tell(Text::Format("Pictures of {0} lie in {1}", levels, pictures.Path()));
  else Editor().Warn("Could not write " + pictures.Failure());
}

// ---- Changes of files

void LevelBatch::CombinePatternForFolder() {
  Run("Shall all levels of the folder get their patterns' balls copied in?\nBalls that were painted into a level itself stay. Later "
      "changes of a pattern no longer reach these levels." +
          std::string(LevelFiles::WAY_BACK),
      &ManyLevels::CopyPatternsIn);
}

void LevelBatch::MoveToRootFolder() {
  Run("Shall the levels of all numbered folders take the numbers from 1 on in this folder?\nThis has no way back.",
      &ManyLevels::NumberThrough);
}

void LevelBatch::UpdateDifficult() {
  Run("Shall levels take their difficulty from the shared sheet?" + std::string(LevelFiles::WAY_BACK), [this] {
    // The host is shared state of Utility and isn't passed along, so it has to be set before the
    // sheet is loaded.
    Utility::sheetHost = sheetHost;
    ReadGoogleSheet::Answer answer = ReadGoogleSheet::LoadWebClient(sheetKey, sheetGrid);
    // Stays false if the callback is never called, so an answer without a table counts as no
    // sheet.
    bool isSheet = false;
    ReadGoogleSheet::GetTableCvs(answer.text, [&](const ReadGoogleSheet::Table& table) {
      isSheet = ReadGoogleSheet::HasColumn(table, "level") && ReadGoogleSheet::HasColumn(table, "difficult");
    });
    // Both checks come before any level is touched. The status alone isn't enough, since some
    // other page can also arrive with 200.
    if (answer.status != 200 || !isSheet)
      return std::string("The sheet can't be had, or lacks the column \"level\" or \"difficult\": nothing was changed");
    // If a level stands in several rows, the last one wins: rows 5,2 and then 5,3 leave difficulty
    // 3 for level 5.
    std::map<int, int> difficulties;
    ReadGoogleSheet::FillDataCvs<DifficultData>(answer.text, [&](const std::vector<DifficultData>& rows) {
      for (const DifficultData& row : rows) difficulties[row.level] = row.difficult;
    });
    return ManyLevels::SetDifficulties(difficulties);
  });
}

void LevelBatch::OnOpenSheet() {
  // Set here as well, since the designer may open the sheet before UpdateDifficult has ever run.
  Utility::sheetHost = sheetHost;
  ReadGoogleSheet::OpenUrl(sheetKey, sheetGrid);
}

void LevelBatch::RevertTarget() {
  // The folder is checked before the question, so that nobody agrees to work that can't begin. The
  // lambda keeps its own copy of the path, so later typing in the field changes nothing.
  const std::string other = LevelFiles::TypedFolder(inputOther->Text());
  if (!Files::IsFolder(other)) return Editor().Warn("Type the folder that the targets come from");
  Run("Shall all levels take their targets from those in " + other + "?" + LevelFiles::WAY_BACK,
      [other] { return ManyLevels::TakeTargetsFrom(other); });
}

void LevelBatch::ConvertJsonToTxtFile() {
  const std::string folder = LevelFiles::TypedFolder(inputOther->Text());
  if (!Files::IsFolder(folder)) return Editor().Warn("Type the folder whose .json files shall become .txt");
  Run("Shall all .json files in " + folder + " become .txt files?\nThis has no way back.",
      [folder] { return ManyLevels::ConvertJsonFilesToTxt(folder); });
}

// ---- Tables

void LevelBatch::OnExport() {
  auto range = TypedRange();
  if (!range) return;
  // An empty name means that no file was written. The clipboard has the table either way, so the
  // warning can point there.
  std::string file = LevelStatistics::ExportCSV2(range->first, range->last);
  if (file.empty()) Editor().Warn("Could not write the table; it is on the clipboard");
  else Editor().Tell("The table is on the clipboard, and in " + file);
}

void LevelBatch::OnReport() {
  // `at` throws if the dropdown's value fits no report; a value of -1 turns into a huge index and
  // throws, too.
  const LevelReports::Report& report = LevelReports::All().at(size_t(reports->value));
  DeviceInfo::SetClipboard(report.make());
  Editor().Tell(std::string("On the clipboard: ") + report.meaning);
}
