#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events/Event.h"
#include "engine/view/Screen.h"
#include "game/Engine.h"

namespace Scrumble {

class CollarData;

/// The choice of one thing from a list: a collar, a language, a resolution. The shared value is its place in the list,
/// and -1 while the list is empty; `Listen(variable.Cell(), …)` hears changes.
class IndexVariable {
public:
    explicit IndexVariable(Shared<int>& cell) : cell_(cell) {}
    IndexVariable(const IndexVariable&) = delete;
    virtual ~IndexVariable() = default;

    Shared<int>& Cell() const { return cell_; }
    int Value() const { return cell_.Get(); }
    /// Keeps within the list.
    virtual void SetValue(int value);
    /// Back into the list, without choosing anew, after a file has set the cell.
    void HoldValue();
    /// Past either end it goes on at the other.
    void IncrementWrapped(int increment);
    virtual int ItemCount() const = 0;

    /// The chosen thing as text or as picture; false when there is none. The id names a part of it.
    virtual bool TryGetTargetItem(std::string_view id, std::string& text) const { return false; }
    virtual bool TryGetTargetItem(std::string_view id, SpritePtr& picture) const { return false; }
    /// Starts loading what the things need to be shown.
    virtual void Preload() {}

protected:
    int Clamped(int value) const;

private:
    Shared<int>& cell_;
};

using Resolution = engine::ScreenResolution;

class ResolutionIndexVariable final : public IndexVariable {
public:
    using IndexVariable::IndexVariable;
    std::vector<Resolution> resolutions;

    int ItemCount() const override { return static_cast<int>(resolutions.size()); }
    using IndexVariable::TryGetTargetItem;
    bool TryGetTargetItem(std::string_view id, std::string& text) const override;
    /// In three lines.
    static std::string ResolutionToString(const Resolution& resolution);
};

class SpriteIndexVariable final : public IndexVariable {
public:
    using IndexVariable::IndexVariable;
    std::vector<SpritePtr> items;

    int ItemCount() const override { return static_cast<int>(items.size()); }
    using IndexVariable::TryGetTargetItem;
    bool TryGetTargetItem(std::string_view id, SpritePtr& picture) const override;
};

class StringIndexVariable final : public IndexVariable {
public:
    using IndexVariable::IndexVariable;
    std::vector<std::string> values;

    int ItemCount() const override { return static_cast<int>(values.size()); }
    using IndexVariable::TryGetTargetItem;
    bool TryGetTargetItem(std::string_view id, std::string& text) const override;
};

class CollarIndexVariable final : public IndexVariable {
public:
    using IndexVariable::IndexVariable;
    std::vector<std::shared_ptr<CollarData>> collars;

    /// Random collars choose anew.
    void SetValue(int value) override;
    int ItemCount() const override { return static_cast<int>(collars.size()); }
    /// The chosen collar, or null.
    std::shared_ptr<CollarData> Target() const;
    using IndexVariable::TryGetTargetItem;
    bool TryGetTargetItem(std::string_view id, SpritePtr& picture) const override;
    /// The name of the sound that goes with it.
    std::string TryGetAudioAsset() const;
    void Preload() override;
};

}  // namespace Scrumble
