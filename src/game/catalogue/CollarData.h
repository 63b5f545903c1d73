#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "game/Engine.h"

namespace Scrumble {

/// A collar to choose in the settings. The yard's dogs and the menu show it.
class CollarData : public engine::Asset {
public:
    std::string iconAddress, collarAddress, bucklesAddress;
    std::string uiSound;  ///< played when it is chosen

    virtual SpritePtr Icon() const { return icon_; }
    virtual SpritePtr Collar() { return collar_; }
    virtual SpritePtr Buckles() { return buckles_; }
    const std::string& GetAudioAsset() const { return uiSound; }
    /// "icon", "collar" or "buckles"; anything else, or one that is missing, is looked for among the pictures
    /// "Collars/…".
    SpritePtr GetSprite(std::string_view id);
    /// It has just been chosen, or a match begins with it.
    virtual void SetAsTarget() {}
    Task<void> Preload();

    void Describe(Fields& f) override;

protected:
    SpritePtr icon_, collar_, buckles_;
};

/// Stands for another collar each time.
class RandomCollarData final : public CollarData {
public:
    std::vector<std::shared_ptr<CollarData>> collars;

    SpritePtr Collar() override;
    SpritePtr Buckles() override;
    void SetAsTarget() override;
    void Describe(Fields& f) override;

private:
    CollarData* Target();
    std::shared_ptr<CollarData> targetRandomData_;
};

}  // namespace Scrumble
