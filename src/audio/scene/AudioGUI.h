#pragma once

#include <memory>
#include <string>
#include <vector>

#include "audio/assets/AudioConfig.h"
#include "engine/text/TextLayout.h"
#include "engine/view/Visual.h"

namespace Sonwick {

class AudioGUI;

/// Something that is written over the picture while it is registered, anew in every frame.
class IAudioGUI {
public:
    virtual ~IAudioGUI() = default;
    virtual std::string Identifier() const = 0;
    virtual void DrawGUI(AudioGUI& gui) = 0;
};

/// Writes over the picture what helps to find faults. Sizes are in canvas units.
class AudioGUI final : public engine::Visual {
public:
    /// Makes an object that is switched off for as long as nobody is registered.
    static AudioGUI& Create(engine::SceneObject& parent);

    /// At this place of the list, or at its end. Whoever registers leaves before it goes.
    void RegisterGUI(IAudioGUI& obj, int index = -1);
    void DeregisterGUI(const IAudioGUI& obj);
    const std::vector<IAudioGUI*>& GUICallers() const { return callers_; }

    /// The style of the configuration on a background of this colour.
    static GUIStyle ColoredBackground(engine::Color color);

    // -- for `DrawGUI`

    /// The lines up to `EndVertical` stand on one background.
    void BeginVertical(const GUIStyle& style);
    void EndVertical();
    /// The next line, from the upper left corner on downwards.
    void Label(std::string text, int size, engine::Color color);
    /// Anywhere: 0 to 1 from the lower left corner.
    void LabelAt(engine::Vector2 viewport, std::string text, int size, engine::Color color);
    void Space(float height) { y_ -= height; }

    struct Line {
        std::string text;
        int size;
        engine::Color color;
        engine::Vector2 corner;  ///< the upper left one
        std::size_t group;       ///< 0: on no background
    };
    /// Asks everybody what there is to write now.
    const std::vector<Line>& Collect();

private:
    void Draw(const engine::ViewContext& context) override;
    engine::Rect Area() const;

    struct Group {
        engine::Color background;
        float top = 0, bottom = 0, width = 0;
    };
    std::vector<IAudioGUI*> callers_;
    std::vector<Line> lines_;
    std::vector<Group> groups_;
    std::size_t group_ = 0;
    float y_ = 0;
    std::vector<engine::TextLayout> layouts_;
    std::shared_ptr<engine::Font> font_;
};

/// All voices that play: how loud each is, and which of them are heard.
class AudioGUI3DDebugText final : public IAudioGUI {
public:
    ~AudioGUI3DDebugText() override { SetEnabled(false); }

    bool Enabled() const;
    void SetEnabled(bool enabled);

    std::string Identifier() const override { return "Audio GUI 3D Debug Text"; }
    void DrawGUI(AudioGUI& gui) override;
};

}  // namespace Sonwick
