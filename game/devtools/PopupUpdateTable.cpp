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

static const bool isOnBoard = Workshop::Add({.name = "Table update", .open = PopupManager::ShowByButton<PopupUpdateTable>});

namespace
{
// However the work ends
struct LoadingCover
{
    LoadingCover() { PopupManager::instance->ShowLoading(); }

    ~LoadingCover()
    {
        if (PopupManager::instance)
            PopupManager::instance->HideLoading();
    }
};

// Why a sheet can't be used; nothing when it has been stored.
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
    constexpr size_t fewest = 12;
    const size_t count = std::max(TableSheets::TableDownloadInfoList().size(), fewest);
    for (size_t place = 0; place < count; ++place)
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
    for (size_t place = 0; place < sheets.size(); ++place)
        if (buttons[place]->IsCheck())
            targets.push_back(sheets[place]);
    for (const SheetInfo& target : targets)
    {
        HttpRequest request = TableSheets::RequestFor(target);
        request.onProgress = [self = Ref(this), done = downloads.size(), count = targets.size()](float share)
        {
            if (self)
                self->bar->value = (static_cast<float>(done) + share) / static_cast<float>(count);
        };
        Reply<HttpReply> reply;
        Http::Send(std::move(request), reply.Callback());
        downloads.emplace_back(target, co_await reply);
        MyDebug::Log("done download: " + target.Name);
    }
    MessageTicker::ShowMessageTicker("테이블 다운로드 완료");

    bool isWhole = true;
    for (const auto& [sheet, reply] : downloads)
    {
        const std::string failure = Store(sheet, reply);
        MyDebug::Log(failure.empty() ? "done write table: " + sheet.Name : "left out: " + sheet.Name + ", " + failure);
        if (!failure.empty())
            MessageTicker::ShowMessageTicker(sheet.Name + ": " + failure);
        isWhole = isWhole && failure.empty();
    }
    MessageTicker::ShowMessageTicker("테이블 파일 저장 완료");
    cover.reset();
    if (!isWhole)
        co_await Seconds(4);    // to read what is missing
    App::Quit();
}

void SelectTableButton::OnStart()
{
    const std::vector<SheetInfo> sheets = TableSheets::TableDownloadInfoList();
    const auto place = static_cast<size_t>(Owner()->SiblingIndex());
    nameLabel->SetText(place < sheets.size() ? sheets[place].Name : "Ready");
}

void SelectTableButton::OnSelectTableButtonClick()
{
    if (static_cast<size_t>(Owner()->SiblingIndex()) < TableSheets::TableDownloadInfoList().size())
        checkObj->SetActive(!IsCheck());
}
