#pragma once

#include "engine/base/Enum.h"
#include "game/tables/Table.h"

ENUM(DeviceRamType, None, RAM_Under_1GB, RAM_1GB, RAM_2GB, RAM_3GB, RAM_4GB, RAM_Over_6GB)
ENUM(GraphicQualityType, Low, Mid, High)

// The frame rates for devices with a certain amount of memory.
struct DevicePerfInfo
{
    int RAM = 0;    // minimum amount of memory, in megabytes; must increase from row to row
    DeviceRamType RAMType{};
    GraphicQualityType Default{};    // not used
    int UIDefault = 0;               // not used

    // Frames per second for each GraphicQualityType.
    int Low = 0;
    int Mid = 0;
    int High = 0;

    FIELDS(RAMType, RAM, Default, UIDefault, Low, Mid, High)
};

class DevicePerfTable : public Table<DevicePerfTable, DevicePerfInfo>
{
public:
    DevicePerfTable() : Table("res_data_1022.txt") {}

    bool ApplyContents(const std::string& csv) override;

    const std::vector<DevicePerfInfo>& DevicePerfTableList() const { return Rows(); }

    const DevicePerfInfo& GetDevicePerfInfo(DeviceRamType id) const { return Find(id); }

    DeviceRamType GetDeviceRamType() const;             // the RAM type of the device that the game is running on
    void SetGraphicQuality(GraphicQualityType type);    // applies the frame rate that the table gives for this quality and device

private:
    DeviceRamType _ramType{};
};
