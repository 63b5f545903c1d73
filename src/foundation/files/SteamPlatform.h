#pragma once

#include <string>

#include "foundation/files/Platform.h"

namespace Tamsel {

/// A desktop with a store, of which only the page can be opened yet.
class SteamPlatform : public Platform::IAtomicSavingPlatform {
public:
    SteamPlatform(Platform::DeviceType type, unsigned appId) : type_(type), appId_(appId) {}

    Platform::DeviceType Type() const override { return type_; }
    unsigned AppID() const { return appId_; }
    bool SetStat(std::string_view, int, bool) override { return false; }
    bool IncrementStat(std::string_view, int, bool) override { return false; }
    bool UnlockAchievement(std::string_view) override { return false; }
    /// False without an address.
    bool OpenStorePage() override;
    bool UploadData() override { return false; }
    bool EnableTextFields() const override { return true; }

    std::string storeAddress;  ///< of the store's pages; the number of the application follows it

private:
    Platform::DeviceType type_;
    unsigned appId_;
};

}  // namespace Tamsel
