#pragma once

#include "engine/base/Enum.h"
#include "game/tables/Table.h"

ENUM(DeviceRamType, None, RAM_Under_1GB, RAM_1GB, RAM_2GB, RAM_3GB, RAM_4GB, RAM_Over_6GB)
ENUM(GraphicQualityType, Low, Mid, High)

// Frames a second for devices of one memory class.
struct DevicePerfInfo
{
    int RAM = 0;    // least memory in megabytes
    DeviceRamType RAMType{};
    GraphicQualityType Default{};
    int UIDefault = 0;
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

    DeviceRamType GetDeviceRamType() const;
    void SetGraphicQuality(GraphicQualityType type);    // the player's choice, for this device

private:
    DeviceRamType _ramType{};
};
