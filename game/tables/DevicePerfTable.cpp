#include "game/tables/DevicePerfTable.h"

#include "engine/app/App.h"
#include "engine/base/Format.h"
#include "engine/base/MyDebug.h"
#include "engine/device/Device.h"
#include "game/tables/ReadTable.h"

READ_TABLE(DevicePerfTable, DevicePerfInfo);

namespace
{
// Removes the rows for iOS, because they may contain values that are invalid on other platforms.
std::string WithoutOtherPlatforms(const std::string& csv)
{
    std::string kept;
    size_t platform = 0;
    for (size_t start = 0; start <= csv.size();)
    {
        const size_t end = std::min(csv.find('\n', start), csv.size());
        std::string line = csv.substr(start, end - start);
        const std::vector<std::string> cells = MyTableHelper::SplitCsvLine(line);
        if (start == 0)
        {
            const auto column = std::ranges::find(cells, "Platform");
            platform = column == cells.end() ? 0 : column - cells.begin();
            if (column != cells.end())
                line.insert(line.find(*column), "#");    // marks the column as notes, which avoids a warning that it isn't read
        }
        if (platform >= cells.size() || cells[platform] != "iOS")
            kept += (start == 0 ? "" : "\n") + line;
        start = end + 1;
    }
    return kept;
}
}

bool DevicePerfTable::ApplyContents(const std::string& csv)
{
    return Table::ApplyContents(WithoutOtherPlatforms(csv));
}

DeviceRamType DevicePerfTable::GetDeviceRamType() const
{
    const int memory = Device::Current().memoryMegabytes;
    DeviceRamType type = DeviceRamType::RAM_Under_1GB;
    for (const DevicePerfInfo& info : Rows())
        if (memory >= info.RAM)
            type = info.RAMType;
    MyDebug::Log(Format("> DevicePerfTable: {0} MB, {1}", memory, EnumName(type)));
    return type;
}

void DevicePerfTable::SetGraphicQuality(GraphicQualityType type)
{
    constexpr int otherwise = 30;    // frames per second if the table has no value for this quality and amount of memory
    if (_ramType == DeviceRamType::None)
        _ramType = GetDeviceRamType();

    const DevicePerfInfo& info = GetDevicePerfInfo(_ramType);
    const std::map<GraphicQualityType, int> rates{
        {GraphicQualityType::Low, info.Low}, {GraphicQualityType::Mid, info.Mid}, {GraphicQualityType::High, info.High}};
    const auto rate = rates.find(type);
    const int frameCount = rate == rates.end() || rate->second <= 0 ? otherwise : rate->second;
    MyDebug::Log(Format("SetGraphicQuality type: {0}, frameCount: {1}, ramType: {2}", EnumName(type), frameCount, EnumName(_ramType)));
    App::SetFrameRate(frameCount);
}
