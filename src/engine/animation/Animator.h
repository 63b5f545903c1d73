#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationSet.h"
#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace engine {

struct Sprite;
class Visual;
class World;

/// Moves the parts of its object by clips that are played by name. A part that no clip moves any more goes back to its
/// own place; while one is moved, others had better leave it alone.
class Animator : public Component {
public:
    Animator() = default;
    explicit Animator(std::shared_ptr<const AnimationSet> set) : set_(std::move(set)) {}

    float speed = 1;        ///< 0 holds the picture
    bool unscaled = false;  ///< goes on while the game is paused

    /// Another set goes on with the state of the same name. Null changes nothing.
    void SetClips(std::shared_ptr<const AnimationSet> set);
    const std::shared_ptr<const AnimationSet>& Clips() const { return set_; }
    bool HasState(std::string_view name) const { return set_ && set_->Find(name); }

    /// Goes on if it is already playing. With a share of its length (0 to 1) it begins anew from there. False, and
    /// nothing happens, if there is no such state.
    bool Play(std::string_view state, std::optional<float> from = {}, int layer = 0);
    /// The layer lets go of what it moved.
    void Stop(int layer = 0);
    /// Empty if there is none.
    const std::string& CurrentState(int layer = 0) const;
    /// How much of the current state has been played: 0 to 1.
    float Progress(int layer = 0) const;

    /// How much a layer changes what those below it do; 1 at first.
    void SetLayerWeight(int layer, float weight);
    /// Those that have played something, or have a name.
    int LayerCount() const;
    /// -1 if there is none.
    int LayerIndex(std::string_view name) const;

    /// What the rules of the set ask for.
    void SetParameter(std::string_view name, float value);
    float Parameter(std::string_view name) const;
    /// Holds until a rule has answered it.
    void SetTrigger(std::string_view name) { SetParameter(name, 1); }
    /// A parameter can also be told by the number of its name.
    static constexpr int Hash(std::string_view name)
    {
        std::uint32_t hash = 2166136261u;
        for (const char letter : name)
            hash = (hash ^ std::uint8_t(letter)) * 16777619u;
        return int(hash);
    }
    void SetParameter(int hash, float value);

    Event<const AnimationState&> onEnter;
    Event<const AnimationState&> onStay;  ///< every frame
    Event<const AnimationState&> onLeave;
    Event<const std::string&> onEvent;  ///< a moment in a clip, by its name

    /// Lets the animators run in this world.
    static void AddTo(World& world);

private:
    struct Layer {
        const AnimationState* state = nullptr;  // in `set_`
        std::vector<int> channels;              // for each track of the state
        float seconds = 0;
        float weight = 1;
        unsigned entries = 0;  // grows with every state it enters
        bool fresh = false;    // shows its first moment before it goes on
        bool atRest = false;
    };
    /// One property of one part, from when it is first moved.
    struct Channel {
        std::string part;
        AnimationTrack::Property property;
        Ref<SceneObject> object;
        Ref<Visual> visual;
        float* alpha = nullptr;                            // of that visual
        std::shared_ptr<const Sprite>* picture = nullptr;  // the same
        bool held = false;                                 // being moved
        Vector3 own;                                       // its own value, found when it was taken hold of
        std::shared_ptr<const Sprite> ownPicture;
        float value = 0, blendFrom = 0;  // in the terms of the tracks
        float target = 0;
        const AnimationTrack* track = nullptr;  // that decides now
    };

    void OnEnable() override;
    void OnDisable() override;

    static void UpdateAll();
    void Update();
    void Advance(int index, float seconds);
    bool RaiseEvents(int index, float after, float upTo);
    void ApplyRules();
    void Pose();
    void FindChannels(Layer& layer);
    void Hold(Channel& channel);
    void Write(Channel& channel);

    std::shared_ptr<const AnimationSet> set_;
    std::vector<Layer> layers_;
    std::vector<Channel> channels_;
    std::map<int, float> parameters_;  // by their hash
    float blend_ = 0, blended_ = 0;    // seconds: in all, and gone by
    bool rulesDue_ = false;
    bool changed_ = true;  // the pose has to be worked out anew
};

}  // namespace engine
