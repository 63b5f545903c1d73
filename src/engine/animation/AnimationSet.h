#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/tweens/Ease.h"

namespace engine {

/// How one property of one part moves. Movements are added to the part's own place and angle, and multiply its own
/// scale and opacity, so that the same clip fits dogs of every size.
struct AnimationTrack {
    enum class Property { X, Y, Angle, Scale, ScaleX, ScaleY, Alpha, Visible, Picture };

    std::string part;  ///< name of an object below the animator, or a path to it; empty for its own
    Property property = Property::Y;
    /// Seconds and value, in order. `Visible` hides the part at 0; `Picture` counts in `pictures`.
    std::vector<std::array<float, 2>> keys;
    /// Without keys they are shown one after another, spread over the whole clip.
    std::vector<std::shared_ptr<const Sprite>> pictures;
    Ease ease = Ease::InOutSine;  ///< between two keys

    float Evaluate(float seconds, float length) const;
    void Describe(Fields& f);
};

struct AnimationEvent {
    float seconds = 0;
    std::string name;
    void Describe(Fields& f);
};

/// A clip with a name, by which it is played.
struct AnimationState {
    std::string name;
    float length = 1;
    float speed = 1;
    bool loops = false;
    float blend = 0;   ///< seconds in which it takes over from the state before
    std::string next;  ///< played after its end
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;

    void Describe(Fields& f);
};

/// Changes the state by itself when a parameter says so.
struct AnimationRule {
    enum class Test { Triggered, Is, Above, Below };

    std::string from;  ///< empty: from any other
    std::string to;
    std::string parameter;
    Test test = Test::Triggered;
    float value = 0;
    int layer = 0;

    void Describe(Fields& f);
};

/// What an animator can play. Made in code or read as data of the class "AnimationSet":
///
///     {"states": [{"name": "BARK", "length": 0.4, "tracks": [
///         {"part": "mouth", "property": "y", "keys": [[0, 0], [0.1, -4], [0.4, 0]]},
///         {"part": "eyes", "property": "picture", "pictures": ["dogs/eyes", "dogs/eyes_shut"]}]}]}
class AnimationSet final : public Asset {
public:
    std::vector<AnimationState> states;
    std::vector<AnimationRule> rules;
    std::string start;                ///< the state that plays when the animator is switched on
    std::vector<std::string> layers;  ///< names for them, from the lowest one

    const AnimationState* Find(std::string_view name) const;
    void Describe(Fields& f) override;
};

}  // namespace engine
