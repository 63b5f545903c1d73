/*
 * Carries out animator commands that are stored as data. Each command gives up on a missing
 * animator or id, then wraps its value, be it text or a modifier, in a small adapter with the same
 * `As<T>()`, so that one switch serves both sources. Soloing a layer branches off before that
 * switch, since its value means something else in each source. One component finds a group of
 * commands by id and runs it in order; the other checks a request against its lists before it
 * plays anything.
 */
#include "look/animation/AnimatorEvents.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <type_traits>

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

using engine::Animator;
using Type = AnimationEventType;

namespace {

const char* NameOf(Type type)
{
    // In the order of the enum, which starts at -1, hence the shift by one: `Bool` is 2 and its
    // name stands at index 3. A new kind needs its name at the same place here.
    constexpr const char* kNames[] = {"None", "Continue", "Trigger",    "Bool",     "PlayAnimation",
                                      "Int",  "Float",    "LayerBlend", "LayerSolo"};
    return kNames[int(type) + 1];
}

void ReportMissingId(const Animator& animator, Type type)
{
    engine::Log::Error(fmt::format("EntityState on {} wants to trigger StateMachineEvent {} but has no data!",
                                   animator.Object().Name(), NameOf(type)));
}

template <class Number>
Number Parse(const std::string& text)
{
    Number number{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number);
    // The whole text has to be the number. "1.5" read as an int stops at the point and throws, as
    // does an empty text or a trailing space.
    if (result.ec != std::errc() || result.ptr != end)
        throw std::invalid_argument("AnimationEvent: not a number: " + text);
    return number;
}

bool ParseBool(const std::string& text)
{
    // Case doesn't matter, but "1" or "yes" throws.
    const std::string word = LowerCase(text);
    if (word != "true" && word != "false")
        throw std::invalid_argument("AnimationEvent: neither true nor false: " + text);
    return word == "true";
}

/// The value of a command, as the type that its kind asks for.
struct TextValue {
    // Borrowed from the command, so the adapter must not outlive it.
    const std::string& text;

    template <class T>
    T As() const
    {
        if constexpr (std::is_same_v<T, bool>)
            return ParseBool(text);
        else
            return Parse<T>(text);
    }
};
struct ModValue {
    IValueMod& mod;

    template <class T>
    T As() const
    {
        T value{};
        IModExtensions::ValueAs<T>(&mod, value);
        return value;
    }
};

/// All but `LayerSolo`, whose value has two meanings.
template <class Value>
void Command(Animator& animator, Type type, const std::string& id, const Value& value)
{
    // The value is read inside the cases that need it. A trigger or a played state can therefore
    // carry any text without a throw.
    switch (type) {
        case Type::None:
        case Type::LayerSolo:
            break;
        case Type::Continue:
            animator.SetParameter(AnimationID::Continue, 1);
            break;
        case Type::Trigger:
            animator.SetTrigger(id);
            break;
        case Type::Bool:
            animator.SetParameter(id, float(value.template As<bool>()));
            break;
        case Type::PlayAnimation:
            animator.Play(id);
            break;
        case Type::Int:
            animator.SetParameter(id, float(value.template As<int>()));
            break;
        case Type::Float:
            animator.SetParameter(id, value.template As<float>());
            break;
        case Type::LayerBlend:
            animator.SetLayerWeight(animator.LayerIndex(id), value.template As<float>());
            break;
    }
}

// Writes every layer, so the weights set before are lost. If the number fits no layer, all of them
// end at 0.
void ShowOnly(Animator& animator, int layer, float weight)
{
    for (int i = 0; i < animator.LayerCount(); ++i)
        animator.SetLayerWeight(i, i == layer ? weight : 0);
}

}  // namespace

void Effects::AnimationEvent::Activate(Animator* animator) const
{
    if (!animator || type == Type::None)
        return;
    // `Continue` has a fixed parameter of its own and needs no id.
    if (type != Type::Continue && id.empty()) {
        ReportMissingId(*animator, type);
        return;
    }
    const TextValue given{value};
    // Here the id names the layer and the text is its weight.
    if (type == Type::LayerSolo)
        ShowOnly(*animator, animator->LayerIndex(id), given.As<float>());
    else
        Command(*animator, type, id, given);
}

void Effects::SetAnimatorValue::Activate(Animator* animator) const
{
    if (!animator || type == Type::None)
        return;
    // `LayerSolo` gets its layer from the value, so it may lack an id too.
    if (id.empty() && type != Type::Continue && type != Type::LayerSolo) {
        ReportMissingId(*animator, type);
        return;
    }
    // Holds for every kind, even for those that never read the value, such as `Trigger`.
    if (!value)
        return;
    const ModValue given{*value};
    if (type == Type::LayerSolo)
        ShowOnly(*animator, given.As<int>(), 1);
    else
        Command(*animator, type, id, given);
}

void AnimatorTrigger::EventTrigger::ApplyEvent(Animator* animator)
{
    // The group's own commands come before the referenced ones. A text that can't be read throws
    // out of here, and what follows is not run.
    for (const Effects::AnimationEvent& event : Event)
        event.Activate(animator);
    // Referenced events expect an owner of an animator, so the bare pointer is wrapped. The
    // wrapper lives on the stack: an event must not keep its address after the call.
    EventAnimatorContainer container(animator);
    for (const auto& reference : EventReferences)
        if (reference)
            reference->Trigger(&container);
}

void AnimatorTrigger::OnCreate()
{
    if (!animator)
        animator = Object().Get<Animator>();
}

void AnimatorTrigger::ApplyTrigger(std::string_view id)
{
    // With duplicate ids only the first group runs; an unknown id does nothing.
    const auto found = std::ranges::find(Triggers, id, &EventTrigger::id);
    if (found != Triggers.end())
        found->ApplyEvent(animator.Get());
}

void AnimationExtender::OnCreate()
{
    animator_ = Object().Get<Animator>();
}

bool AnimationExtender::AllowAnimation(int id) const
{
    const auto has = [id](const std::vector<std::string>& list) {
        // Compared by hash, because a caller may know only the number. The names are hashed anew
        // on each call.
        return std::ranges::any_of(list, [id](const std::string& name) { return Animator::Hash(name) == id; });
    };
    // As soon as the whitelist has an entry, the blacklist is not looked at: a name on both lists
    // passes.
    return ForceAnimation || (whitelist.empty() ? !has(blacklist) : has(whitelist));
}

void AnimationExtender::PlayAnimation(const std::string& id)
{
    if (!animator_ || !AllowAnimation(id))
        return;
    // Asks for layer 0 even if the animator reports no layers.
    for (int layer = 0; layer < std::max(animator_->LayerCount(), 1); ++layer)
        animator_->Play(id, {}, layer);
}

}  // namespace Tamsel
