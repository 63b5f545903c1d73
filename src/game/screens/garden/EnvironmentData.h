#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "game/Engine.h"

namespace Scrumble {

/// A theme of the garden: its backdrop and all colours in it.
class EnvironmentData : public engine::Tracked {
public:
    std::shared_ptr<Template> prefab;
    SpritePtr icon;
    Color bucket, bucketStroke, fenceStroke, path, pathStroke, leaf, leafStroke, trunk, trunkStroke, sky, mountain,
        mountainStroke, cloud, cloudStroke, bowl, bowlStroke, ball, ballStroke;
    Color dimFill, dimStroke = Color::Black();
    Color skyEndlessMode, cloudEndlessMode, cloudStrokeEndlessMode;
    bool isDarkMode = false;

    const std::string& Name() const override { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }

    virtual std::shared_ptr<Template> Prefab() { return prefab; }
    virtual SpritePtr Icon() { return icon; }
    virtual bool IsDarkMode() { return isDarkMode; }
    /// For lines on the backdrop: white in the dark, else black.
    virtual Color GetModeStroke();
    /// What a thing of this colour becomes while something else is highlighted.
    virtual Color GetDimmedColor(std::string_view id);
    /// By the name of the field, as it stands there, with a capital or all in lower case; "modestroke" too. In endless
    /// mode the sky has colours of its own.
    virtual Color GetColor(std::string_view id);
    /// It is being left in the settings, or a match begins with it.
    virtual void SetAsTarget() {}

    virtual void Describe(Fields& f);

private:
    std::string name_;
};

/// Stands for another theme each time.
class RandomEnvironmentData final : public EnvironmentData {
public:
    std::vector<std::shared_ptr<EnvironmentData>> environments;

    EnvironmentData* TargetRandomData() const { return targetRandomData_.get(); }

    std::shared_ptr<Template> Prefab() override;
    bool IsDarkMode() override;
    Color GetModeStroke() override;
    Color GetDimmedColor(std::string_view id) override;
    Color GetColor(std::string_view id) override;
    void SetAsTarget() override;

    void Describe(Fields& f) override;

private:
    EnvironmentData* Target();
    std::shared_ptr<EnvironmentData> targetRandomData_;
};

}  // namespace Scrumble
