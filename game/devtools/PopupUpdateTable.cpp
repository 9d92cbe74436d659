#include "game/devtools/PopupUpdateTable.h"

#include "engine/app/App.h"
#include "engine/base/MyDebug.h"
#include "engine/tasks/Reply.h"
#include "game/devtools/Workshop.h"
#include "game/tables/MyTableManager.h"
#include "game/tables/TableSheets.h"
#include "game/ui/MessageTicker.h"
#include "game/ui/PopupManager.h"

LAYOUT(PopupUpdateTable, grid, bar, OnUpdateTableButtonClick);
LAYOUT(SelectTableButton, checkObj, nameLabel, OnSelectTableButtonClick);

static const bool isRegistered = Workshop::Add({.name = "Table update", .open = PopupManager::ShowByButton<PopupUpdateTable>});

namespace
{
// Shows the loading overlay for as long as this object exists, so that the overlay disappears even if the update throws an exception.
struct LoadingCover
{
    LoadingCover() { PopupManager::instance->ShowLoading(); }

    ~LoadingCover()
    {
        if (PopupManager::instance)
            PopupManager::instance->HideLoading();
    }
};

// Stores a downloaded table. Returns an error message if the table can't be used, otherwise an empty string.
std::string Store(const SheetInfo& sheet, const HttpReply& reply)
{
    if (!TableSheets::IsThere(reply))
        return "download failed";
    if (const std::optional<std::string> cell = TableSheets::FindMultilineCell(reply.body))
        return "line break in " + *cell;
    try
    {
        TableSheets::SaveToTxt(MyTableManager::CSVFileMinimizeFilter(reply.body), App::Profile() / sheet.Filename);
        return {};
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
}
}

void PopupUpdateTable::Init()
{
    constexpr size_t fewest = 12;    // the grid has at least this many checkboxes; those without a table can't be selected
    const size_t count = std::max(TableSheets::TableDownloadInfoList().size(), fewest);
    for (size_t index = 0; index < count; ++index)
        ::Create<SelectTableButton>(grid->Owner());
}

void PopupUpdateTable::OnUpdateTableButtonClick()
{
    if (_updating.IsRunning())
        MessageTicker::ShowMessageTicker("실행중 입니다");
    else
        _updating = Run(_update());
}

Task PopupUpdateTable::_update()
{
    MessageTicker::ShowMessageTicker("테이블 업데이트 시작");
    MyDebug::Log("start table update");
    std::optional<LoadingCover> cover(std::in_place);

    const std::vector<SheetInfo> sheets = TableSheets::TableDownloadInfoList();
    std::vector<std::pair<SheetInfo, HttpReply>> downloads;
    const auto buttons = grid->Owner()->GetComponentsInChildren<SelectTableButton>();
    std::vector<SheetInfo> targets;
    for (size_t index = 0; index < sheets.size(); ++index)
        if (buttons[index]->IsCheck())
            targets.push_back(sheets[index]);
    for (const SheetInfo& target : targets)
    {
        HttpRequest request = TableSheets::RequestFor(target);
        request.onProgress = [self = Ref(this), done = downloads.size(), count = targets.size()](float progress)
        {
            if (self)
                self->bar->value = (static_cast<float>(done) + progress) / static_cast<float>(count);
        };
        Reply<HttpReply> reply;
        Http::Send(std::move(request), reply.Callback());
        downloads.emplace_back(target, co_await reply);
        MyDebug::Log("done download: " + target.Name);
    }
    MessageTicker::ShowMessageTicker("테이블 다운로드 완료");

    bool areAllStored = true;
    for (const auto& [sheet, reply] : downloads)
    {
        const std::string failure = Store(sheet, reply);
        MyDebug::Log(failure.empty() ? "done write table: " + sheet.Name : "left out: " + sheet.Name + ", " + failure);
        if (!failure.empty())
            MessageTicker::ShowMessageTicker(sheet.Name + ": " + failure);
        areAllStored = areAllStored && failure.empty();
    }
    MessageTicker::ShowMessageTicker("테이블 파일 저장 완료");
    cover.reset();
    if (!areAllStored)
        co_await Seconds(4);    // gives the developer time to read the errors before the game quits
    App::Quit();
}

void SelectTableButton::OnStart()
{
    const std::vector<SheetInfo> sheets = TableSheets::TableDownloadInfoList();
    const auto index = static_cast<size_t>(Owner()->SiblingIndex());
    nameLabel->SetText(index < sheets.size() ? sheets[index].Name : "Ready");
}

void SelectTableButton::OnSelectTableButtonClick()
{
    if (static_cast<size_t>(Owner()->SiblingIndex()) < TableSheets::TableDownloadInfoList().size())
        checkObj->SetActive(!IsCheck());
}
