/*
 * Plays the clips of an AnimationSet on the animator's object and those below it. UpdateAll walks
 * the animators that are switched on; each applies its rules, moves the time of its layers on,
 * raises events and, if something changed, poses the parts. A layer holds a state and its time,
 * while a channel, shared by the layers, holds one property of one part and the value last
 * written. Listeners and hooks may call back into the animator, so sets are kept alive and layers
 * fetched anew around such calls.
 */
#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/draw/Sprite.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "engine/view/LineRenderer.h"
#include "engine/view/SpriteRenderer.h"

namespace engine {

using Property = AnimationTrack::Property;

namespace {

/// Those that are switched on. They come and go while the list is walked over.
struct Running {
    std::vector<Animator*> list;     // in order of creation
    std::vector<Animator*> joining;  // since the last frame
};

Running& All()
{
    // Not deleted, so that it still stands while other statics are destroyed at exit.
    static Running* running = new Running;
    return *running;
}

/// The value that leaves a part as it is.
float Neutral(Property property)
{
    // Movements are added, so 0; factors multiply, so 1. No picture has the index -1, so the part
    // shows its own.
    switch (property) {
        case Property::X:
        case Property::Y:
        case Property::Angle:
            return 0;
        case Property::Picture:
            return -1;
        default:
            return 1;
    }
}

bool IsStepped(Property property)
{
    return property == Property::Visible || property == Property::Picture;
}

}  // namespace

void Animator::AddTo(World& world)
{
    world.AddSystem(Phase::Animations, UpdateAll);
}

void Animator::UpdateAll()
{
    Running& all = All();
    // Places emptied by OnDisable go only now, between walks, and before the search below, which
    // reads the id of each entry.
    std::erase(all.list, nullptr);
    for (Animator* animator : all.joining)
        if (animator)
            all.list.insert(std::upper_bound(all.list.begin(), all.list.end(), animator,
                                             [](const Animator* a, const Animator* b) { return a->Id() < b->Id(); }),
                            animator);
    all.joining.clear();
    // Who is switched on during the walk waits in `joining`, so the list does not grow and the
    // indices hold.
    for (std::size_t i = 0, count = all.list.size(); i < count; ++i) {
        Animator* animator = all.list[i];
        if (!animator)
            continue;
        try {
            animator->Update();
        } catch (...) {
            Log::CurrentException("Animator", animator->Object().Id());
        }
    }
}

void Animator::OnEnable()
{
    All().joining.push_back(this);
    changed_ = true;
    if (set_ && !set_->start.empty() && CurrentState().empty())
        Play(set_->start);
}

void Animator::OnDisable()
{
    Running& all = All();
    // Emptied rather than erased, because a walk may be under way.
    std::replace(all.list.begin(), all.list.end(), this, static_cast<Animator*>(nullptr));
    std::replace(all.joining.begin(), all.joining.end(), this, static_cast<Animator*>(nullptr));
    if (Object().IsDestroyed())
        return;
    // Listeners hear of each state that is left. With no blend the pose then puts the parts back
    // at once.
    for (int i = 0; i < int(layers_.size()); ++i)
        Stop(i);
    blend_ = 0;
    Pose();
}

// ---------------------------------------------------------------------------------------------------------- states

void Animator::SetClips(std::shared_ptr<const AnimationSet> set)
{
    if (!set || set == set_)
        return;
    // Kept to the end: the states in the layers still point into the old set while their names are
    // looked up in the new one.
    const std::shared_ptr<const AnimationSet> old = std::exchange(set_, std::move(set));
    for (Channel& channel : channels_)
        channel.track = nullptr;
    for (Layer& layer : layers_) {
        // A state goes on under the same name, at the same second or at the new end if that comes
        // sooner. Without one of that name the layer empties, and onLeave is not called.
        layer.state = layer.state ? set_->Find(layer.state->name) : nullptr;
        if (!layer.state)
            continue;
        layer.seconds = std::min(layer.seconds, layer.state->length);
        FindChannels(layer);
    }
    changed_ = rulesDue_ = true;
    if (IsActiveAndEnabled() && !set_->start.empty() && CurrentState().empty())
        Play(set_->start);
}

bool Animator::Play(std::string_view name, std::optional<float> from, int index)
{
    const std::shared_ptr<const AnimationSet> set = set_;  // a listener may exchange it
    const AnimationState* state = set ? set->Find(name) : nullptr;
    if (!state || index < 0)
        return false;
    if (index >= int(layers_.size()))
        layers_.resize(std::size_t(index) + 1);
    Layer* layer = &layers_[std::size_t(index)];
    // Already playing counts as success and goes on undisturbed; with a `from` it starts again.
    if (layer->state == state && !from)
        return true;

    const AnimationState* left = std::exchange(layer->state, state);
    // `from` is a share of the length: 0.5 of a clip of 0.4 seconds starts at 0.2.
    layer->seconds = std::clamp(from.value_or(0), 0.0f, 1.0f) * state->length;
    layer->fresh = true;
    layer->atRest = false;
    // Tells RaiseEvents of a restart even when the state is the same.
    ++layer->entries;
    // Before the blend below, so that channels made here take part in it from their neutral value.
    FindChannels(*layer);
    // The blend starts from what is shown now, even in the midst of another one, and there is one
    // for all layers.
    blend_ = state->blend;
    blended_ = 0;
    for (Channel& channel : channels_)
        channel.blendFrom = channel.value;
    changed_ = rulesDue_ = true;
    // Listeners come last, when the layer is complete, as they may play something themselves. From
    // here on `layer` may point to memory that has moved.
    if (left)
        onLeave(*left);
    onEnter(*state);
    return true;
}

void Animator::Stop(int index)
{
    if (CurrentState(index).empty())
        return;
    const std::shared_ptr<const AnimationSet> set = set_;
    const AnimationState* left = std::exchange(layers_[std::size_t(index)].state, nullptr);
    changed_ = true;
    onLeave(*left);
}

const std::string& Animator::CurrentState(int index) const
{
    static const std::string none;
    const bool plays = index >= 0 && index < int(layers_.size()) && layers_[std::size_t(index)].state;
    return plays ? layers_[std::size_t(index)].state->name : none;
}

float Animator::Progress(int index) const
{
    if (CurrentState(index).empty())
        return 0;
    const Layer& layer = layers_[std::size_t(index)];
    return layer.state->length > 0 ? layer.seconds / layer.state->length : 1;
}

void Animator::SetLayerWeight(int index, float weight)
{
    if (index < 0)
        return;
    if (index >= int(layers_.size()))
        layers_.resize(std::size_t(index) + 1);
    layers_[std::size_t(index)].weight = Clamp01(weight);
    changed_ = true;
}

int Animator::LayerCount() const
{
    return int(std::max(layers_.size(), set_ ? set_->layers.size() : 0));
}

int Animator::LayerIndex(std::string_view name) const
{
    if (!set_)
        return -1;
    const auto found = std::ranges::find(set_->layers, name);
    return found == set_->layers.end() ? -1 : int(found - set_->layers.begin());
}

void Animator::SetParameter(std::string_view name, float value)
{
    SetParameter(Hash(name), value);
}

void Animator::SetParameter(int hash, float value)
{
    // A new parameter makes the rules due whatever its value; an old one only when the value
    // changes.
    const auto [parameter, isNew] = parameters_.try_emplace(hash, value);
    if (!isNew && std::exchange(parameter->second, value) == value)
        return;
    rulesDue_ = true;
}

float Animator::Parameter(std::string_view name) const
{
    const auto found = parameters_.find(Hash(name));
    return found == parameters_.end() ? 0 : found->second;
}

void Animator::ApplyRules()
{
    // Each change of state can make the next rule due; a ring of rules must not hang the game.
    for (int round = 0; rulesDue_ && round < 10; ++round) {
        // Cleared first, so that Play and its listeners can ask for another round.
        rulesDue_ = false;
        const std::shared_ptr<const AnimationSet> set = set_;
        for (const AnimationRule& rule : set->rules) {
            const std::string& current = CurrentState(rule.layer);
            // A rule from any state skips its own target, or a condition that stays true would
            // restart it every round. A trigger may restart it, since it is used up.
            if (rule.from.empty() ? current == rule.to && rule.test != AnimationRule::Test::Triggered
                                  : current != rule.from)
                continue;
            const float value = Parameter(rule.parameter);
            const bool holds = rule.test == AnimationRule::Test::Triggered ? value != 0
                               : rule.test == AnimationRule::Test::Is      ? value == rule.value
                               : rule.test == AnimationRule::Test::Above   ? value > rule.value
                                                                           : value < rule.value;
            if (!holds)
                continue;
            // A value other than 0 proves that the parameter exists. It is used up before Play, so
            // a listener can set it again.
            if (rule.test == AnimationRule::Test::Triggered)
                parameters_.find(Hash(rule.parameter))->second = 0;
            Play(rule.to, 0.0f, rule.layer);
            break;
        }
    }
}

// ------------------------------------------------------------------------------------------------------------ time

void Animator::Update()
{
    if (!set_)
        return;
    const float seconds = speed * (unscaled ? Time::UnscaledDelta() : Time::Delta());
    if (!set_->rules.empty())
        ApplyRules();
    for (int i = 0; i < int(layers_.size()); ++i) {
        if (!layers_[std::size_t(i)].state)
            continue;
        Advance(i, seconds);
        // Looked up again, since the layer may have changed its state or stopped meanwhile.
        const std::shared_ptr<const AnimationSet> set = set_;
        if (const AnimationState* state = layers_[std::size_t(i)].state)
            onStay(*state);
    }
    if (blended_ < blend_) {
        blended_ += std::abs(seconds);
        changed_ = true;
    }
    if (changed_)
        Pose();
}

void Animator::Advance(int index, float seconds)
{
    const std::shared_ptr<const AnimationSet> set = set_;
    const AnimationState& state = *layers_[std::size_t(index)].state;
    if (Layer& layer = layers_[std::size_t(index)]; layer.fresh) {
        layer.fresh = false;
        // The events between two times exclude the first, so it is moved down by the smallest
        // step: an event at 0 is raised when a clip starts at 0. The first update shows the start
        // and spends no time.
        RaiseEvents(index, std::nextafter(layer.seconds, -1.0f), layer.seconds);
        return;
    }
    // Clips do not run backwards: with negative time they stand still.
    if (layers_[std::size_t(index)].atRest || seconds <= 0)
        return;
    changed_ = true;
    const float before = layers_[std::size_t(index)].seconds;
    const float now = before + seconds * state.speed;
    if (now < state.length) {
        layers_[std::size_t(index)].seconds = now;
        RaiseEvents(index, before, now);
        return;
    }
    layers_[std::size_t(index)].seconds = state.length;
    if (!RaiseEvents(index, before, state.length))
        return;  // somebody played something else
    // `next` goes before `loops`. What is left of the step is dropped, and an unknown name falls
    // through.
    if (!state.next.empty() && Play(state.next, 0.0f, index))
        return;
    Layer& layer = layers_[std::size_t(index)];
    if (!state.loops || state.length <= 0) {
        layer.atRest = true;
        return;
    }
    // With a length of 0.4, a step from 0.35 to 0.45 raises the events up to 0.4, then goes on at
    // 0.05 and raises those from 0 to there.
    layer.seconds = std::fmod(now, state.length);
    RaiseEvents(index, -1, layer.seconds);
}

bool Animator::RaiseEvents(int index, float after, float upTo)
{
    const std::shared_ptr<const AnimationSet> set = set_;
    // Together these show if a listener played, restarted or stopped something on this layer; the
    // remaining events are then dropped.
    const unsigned entries = layers_[std::size_t(index)].entries;
    const AnimationState* state = layers_[std::size_t(index)].state;
    for (const AnimationEvent& event : state->events) {
        if (event.seconds > after && event.seconds <= upTo)
            onEvent(event.name);
        const Layer& layer = layers_[std::size_t(index)];
        if (layer.entries != entries || layer.state != state)
            return false;
    }
    return true;
}

// ------------------------------------------------------------------------------------------------------------ pose

void Animator::FindChannels(Layer& layer)
{
    // Holds one index for each track, in the same order, on which Pose relies. Indices stay right
    // when `channels_` grows; pointers would not.
    layer.channels.clear();
    for (const AnimationTrack& track : layer.state->tracks) {
        auto found = std::find_if(channels_.begin(), channels_.end(), [&](const Channel& channel) {
            return channel.property == track.property && channel.part == track.part;
        });
        if (found == channels_.end()) {
            channels_.push_back({.part = track.part, .property = track.property});
            found = channels_.end() - 1;
            found->value = Neutral(track.property);
        }
        // Looked for again as long as there is none. What was held belonged to another object.
        if (!found->object) {
            found->held = false;
            SceneObject* object = track.part.empty() ? &Object() : Object().FindChild(track.part);
            found->object = object ? object : Object().FindDescendant(track.part);
        }
        layer.channels.push_back(int(found - channels_.begin()));
    }
}

/// Remembers what the part looks like by itself.
void Animator::Hold(Channel& channel)
{
    // Must run before the first Write, or an animated value would be taken for the part's own.
    SceneObject& object = *channel.object;
    channel.held = true;
    channel.visual = nullptr;
    channel.alpha = nullptr;
    channel.picture = nullptr;
    switch (channel.property) {
        case Property::X:
        case Property::Y:
            channel.own = object.LocalPosition();
            break;
        case Property::Angle:
            channel.own.z = object.LocalAngle();
            break;
        case Property::Scale:
        case Property::ScaleX:
        case Property::ScaleY:
            channel.own = object.LocalScale();
            break;
        case Property::Visible:
            channel.own.x = object.IsActiveSelf();
            break;
        case Property::Alpha:
        case Property::Picture:
            // Takes the first visual that has what the channel needs; a CanvasGroup has an opacity
            // but gives no picture. The pointers lead into that visual, so Write looks at
            // `channel.visual` before it uses them.
            for (Visual* visual : object.Visuals()) {
                if (auto* renderer = dynamic_cast<SpriteRenderer*>(visual)) {
                    channel.alpha = &renderer->color.a;
                    channel.picture = &renderer->sprite;
                } else if (auto* image = dynamic_cast<Image*>(visual)) {
                    channel.alpha = &image->color.a;
                    channel.picture = &image->sprite;
                } else if (auto* group = dynamic_cast<CanvasGroup*>(visual)) {
                    channel.alpha = &group->alpha;
                } else if (auto* graphic = dynamic_cast<Graphic*>(visual)) {
                    channel.alpha = &graphic->color.a;
                } else if (auto* line = dynamic_cast<LineRenderer*>(visual)) {
                    channel.alpha = &line->color.a;
                }
                if (channel.property == Property::Alpha ? bool(channel.alpha) : bool(channel.picture)) {
                    channel.visual = visual;
                    break;
                }
            }
            if (channel.visual && channel.property == Property::Alpha)
                channel.own.x = *channel.alpha;
            else if (channel.visual)
                channel.ownPicture = *channel.picture;
            break;
    }
}

void Animator::Write(Channel& channel)
{
    SceneObject& object = *channel.object;
    const float value = channel.value;
    Vector3 place = object.LocalPosition(), scale = object.LocalScale();
    switch (channel.property) {
        case Property::X:
            place.x = channel.own.x + value;
            object.SetLocalPosition(place);
            break;
        case Property::Y:
            place.y = channel.own.y + value;
            object.SetLocalPosition(place);
            break;
        case Property::Angle:
            object.SetLocalAngle(channel.own.z + value);
            break;
        case Property::Scale:
            object.SetLocalScale({channel.own.x * value, channel.own.y * value, channel.own.z});
            break;
        case Property::ScaleX:
            scale.x = channel.own.x * value;
            object.SetLocalScale(scale);
            break;
        case Property::ScaleY:
            scale.y = channel.own.y * value;
            object.SetLocalScale(scale);
            break;
        case Property::Visible:
            // 1 gives back the part's own state, so one that was off stays off; 0 hides it, and
            // other values above 0 show it.
            object.SetActive(value == 1 ? channel.own.x != 0 : value > 0);
            break;
        case Property::Alpha:
            if (channel.visual)
                *channel.alpha = channel.own.x * value;
            break;
        case Property::Picture:
            if (channel.visual) {
                const int index = int(value);
                // An index outside the pictures, such as the neutral -1, brings back the part's
                // own.
                const bool known = channel.track && index >= 0 && index < int(channel.track->pictures.size());
                *channel.picture = known ? channel.track->pictures[std::size_t(index)] : channel.ownPicture;
            }
            break;
    }
}

void Animator::Pose()
{
    // Cleared first, so that hooks run by the writing can ask for another pose.
    changed_ = false;
    for (Channel& channel : channels_) {
        channel.target = Neutral(channel.property);
        channel.track = nullptr;
    }
    // From the lowest layer up, each laid over the result so far: for an angle, 10 at weight 1 and
    // then 20 at weight 0.5 gives 15.
    for (const Layer& layer : layers_) {
        if (!layer.state || layer.weight <= 0)
            continue;
        for (std::size_t i = 0; i < layer.channels.size(); ++i) {
            const AnimationTrack& track = layer.state->tracks[i];
            Channel& channel = channels_[std::size_t(layer.channels[i])];
            const float value = track.Evaluate(layer.seconds, layer.state->length);
            // Stepped values cannot be mixed, so a layer takes them over from a weight of 0.5.
            if (!IsStepped(track.property))
                channel.target = Lerp(channel.target, value, layer.weight);
            else if (layer.weight >= 0.5f)
                channel.target = value;
            channel.track = &track;
        }
    }
    const bool blending = blended_ < blend_;
    const float share = blending ? engine::Evaluate(Ease::InOutSine, blended_ / blend_) : 1;
    // By index: switching a part on or off runs hooks, which may play something.
    for (std::size_t i = 0; i < channels_.size(); ++i) {
        Channel& channel = channels_[i];
        if (!channel.object || (!channel.track && !channel.held))
            continue;
        if (!channel.held)
            Hold(channel);
        const float value =
            IsStepped(channel.property) ? channel.target : Lerp(channel.blendFrom, channel.target, share);
        // Nothing moves the part any more: it gets its neutral value now and is then let go, so
        // that the next Hold reads its own value afresh.
        const bool letsGo = !channel.track && !blending;
        // The same index may mean another picture in another track, so pictures are written even
        // when the value is unchanged.
        if (value != channel.value || channel.property == Property::Picture) {
            channel.value = value;
            Write(channel);
        }
        // By index again, since a hook in Write may have made `channels_` grow.
        if (letsGo)
            channels_[i].held = false;
    }
}

}  // namespace engine
