#include "look/animation/AnimatorEvents.h"

#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/LowerCase.h"

namespace Tamsel {

using engine::Animator;
using Type = AnimationEventType;

namespace {

const char* NameOf(Type type)
{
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
    if (result.ec != std::errc() || result.ptr != end)
        throw std::invalid_argument("AnimationEvent: not a number: " + text);
    return number;
}

bool ParseBool(const std::string& text)
{
    const std::string word = LowerCase(text);
    if (word != "true" && word != "false")
        throw std::invalid_argument("AnimationEvent: neither true nor false: " + text);
    return word == "true";
}

template <class T>
T ValueOf(IValueMod* mod)
{
    T value{};
    IModExtensions::ValueAs<T>(mod, value);
    return value;
}

}  // namespace

void Effects::AnimationEvent::Activate(Animator* animator) const
{
    if (!animator || type == Type::None)
        return;
    if (type != Type::Continue && id.empty()) {
        ReportMissingId(*animator, type);
        return;
    }
    switch (type) {
        case Type::None:
            break;
        case Type::Continue:
            animator->SetParameter(AnimationID::Continue, 1);
            break;
        case Type::Trigger:
            animator->SetTrigger(id);
            break;
        case Type::Bool:
            animator->SetParameter(id, float(ParseBool(value)));
            break;
        case Type::PlayAnimation:
            animator->Play(id);
            break;
        case Type::Int:
            animator->SetParameter(id, float(Parse<int>(value)));
            break;
        case Type::Float:
            animator->SetParameter(id, Parse<float>(value));
            break;
        case Type::LayerBlend:
            animator->SetLayerWeight(animator->LayerIndex(id), Parse<float>(value));
            break;
        case Type::LayerSolo: {
            const float weight = Parse<float>(value);
            for (int layer = 0; layer < animator->LayerCount(); ++layer)
                animator->SetLayerWeight(layer, layer == animator->LayerIndex(id) ? weight : 0);
            break;
        }
    }
}

void Effects::SetAnimatorValue::Activate(Animator* animator) const
{
    if (!animator || type == Type::None)
        return;
    if (id.empty() && type != Type::Continue && type != Type::LayerSolo) {
        ReportMissingId(*animator, type);
        return;
    }
    if (!value)
        return;
    switch (type) {
        case Type::None:
            break;
        case Type::Continue:
            animator->SetParameter(AnimationID::Continue, 1);
            break;
        case Type::Trigger:
            animator->SetTrigger(id);
            break;
        case Type::Bool:
            animator->SetParameter(id, float(ValueOf<bool>(value.get())));
            break;
        case Type::PlayAnimation:
            animator->Play(id);
            break;
        case Type::Int:
            animator->SetParameter(id, float(ValueOf<int>(value.get())));
            break;
        case Type::Float:
            animator->SetParameter(id, ValueOf<float>(value.get()));
            break;
        case Type::LayerBlend:
            animator->SetLayerWeight(animator->LayerIndex(id), ValueOf<float>(value.get()));
            break;
        case Type::LayerSolo: {
            const int solo = ValueOf<int>(value.get());
            for (int layer = 0; layer < animator->LayerCount(); ++layer)
                animator->SetLayerWeight(layer, float(layer == solo));
            break;
        }
    }
}

void AnimatorTrigger::EventTrigger::ApplyEvent(Animator* animator)
{
    for (const Effects::AnimationEvent& event : Event)
        event.Activate(animator);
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
        return std::ranges::any_of(list, [id](const std::string& name) { return Animator::Hash(name) == id; });
    };
    return ForceAnimation || (whitelist.empty() ? !has(blacklist) : has(whitelist));
}

void AnimationExtender::PlayAnimation(const std::string& id)
{
    if (!animator_ || !AllowAnimation(id))
        return;
    for (int layer = 0; layer < std::max(animator_->LayerCount(), 1); ++layer)
        animator_->Play(id, {}, layer);
}

}  // namespace Tamsel
