/*
 * Evaluates small trees of terms that turn values of the world into a volume, a pitch or another
 * property of the sound. A call to AudioRTPCTerm::GetValue goes on to the value the term holds: a
 * constant, a curve, a link to a shared asset, or a node that joins further terms. Curves ask the
 * provider for their x and fall back to the axis default if it has none. A term's type and the
 * class of its value must agree, so ChangeType replaces both, while ChangeYAxis carries a new axis
 * down the tree.
 */
#include "audio/assets/AudioRTPC.h"

#include <algorithm>

#include "audio/assets/CurveFields.h"
#include "engine/base/Log.h"
#include "engine/json/Fields.h"

namespace Sonwick {

using engine::Log;

namespace {

AudioRTPCY Default(YAxisType axis)
{
    return {axis, AudioRTPC::GetYDefaultValue(axis)};
}

// None gets a constant too, so a term's value is not null and Value() can dereference it. A new
// node builds its own two curve terms, which is where the recursion ends.
std::shared_ptr<IAudioRTPCValue> MakeValue(TermType type, YAxisType axis, float constant)
{
    switch (type) {
        case TermType::Multiply:
        case TermType::Sum:
        case TermType::Subtraction:
        case TermType::Max:
        case TermType::Min:
            return std::make_shared<AudioRTPCSubTerms>(type, axis);
        case TermType::RTPC:
            return std::make_shared<AudioRTPCSingle>(XAxisType::ListenerDistance, axis);
        case TermType::RTPCAsset:
            return std::make_shared<AudioRTPCAssetWrapper>(axis);
        default:
            return std::make_shared<AudioRTPCConstant>(axis, constant);
    }
}

void TellWrongType()
{
    Log::Error("AudioRTPCSubTerms has a wrong type assigned, will return default value");
}

}  // namespace

// --- One curve

float AudioRTPC::ClampYValue(YAxisType type, float value)
{
    // Pitch has only a lower bound: 0 becomes 0.1, while 3 stays 3.
    switch (type) {
        case YAxisType::Volume:
        case YAxisType::SpatialBlend:
            return std::clamp(value, 0.0f, 1.0f);
        case YAxisType::Pitch:
            return std::max(value, 0.1f);
        case YAxisType::Panning:
            return std::clamp(value, -1.0f, 1.0f);
        case YAxisType::Spread:
            return std::clamp(value, 0.0f, 360.0f);
    }
    return value;
}

// These are the values that leave a sound as it is: full volume and normal pitch at 1, the others
// at 0.
float AudioRTPC::GetYDefaultValue(YAxisType type)
{
    return type == YAxisType::Panning || type == YAxisType::SpatialBlend || type == YAxisType::Spread ? 0 : 1;
}

AudioRTPCY AudioRTPC::GetValue(AudioRTPCX x) const
{
    // An x measured on another axis isn't put through the curve.
    return x.Type == XAxis ? AudioRTPCY{YAxis, ClampYValue(YAxis, Curve.Evaluate(x.Value))} : Default(YAxis);
}

void AudioRTPC::Describe(engine::Fields& f)
{
    f("XAxis", XAxis)("YAxis", YAxis);
    DescribeCurve(f, "Curve", Curve);
}

// --- Terms

AudioRTPCTerm::AudioRTPCTerm(TermType type, YAxisType axis, float constant,
                             std::shared_ptr<AudioRTPCAssetWrapper> asset)
    : type_(type), yAxis_(axis)
{
    // A given wrapper is shared, not copied, and is ignored for other types. Without one, the term
    // gets an empty wrapper.
    if (type == TermType::RTPCAsset && asset)
        value_ = std::move(asset);
    else
        value_ = MakeValue(type, axis, constant);
}

AudioRTPCY AudioRTPCTerm::GetValue(IAudioRTPCXProvider* xProvider) const
{
    if (type_ != TermType::None)
        return value_->GetValue(xProvider);
    TellWrongType();
    return Default(yAxis_);
}

// None counts as neutral, so a caller that asks here first avoids the error GetValue would log. A
// curve doesn't count, even if it is flat at the default.
bool AudioRTPCTerm::IsNeutral() const
{
    if (type_ == TermType::None)
        return true;
    const auto* constant = dynamic_cast<const AudioRTPCConstant*>(value_.get());
    return type_ == TermType::Constant && constant && constant->ConstantValue() == AudioRTPC::GetYDefaultValue(yAxis_);
}

// Every term below must follow, because a node skips terms whose axis differs from its own. A
// shared asset keeps its axis, so the link to it is dropped instead.
void AudioRTPCTerm::ChangeYAxis(YAxisType axis)
{
    yAxis_ = axis;
    value_->YAxis = axis;
    if (auto* single = dynamic_cast<AudioRTPCSingle*>(value_.get())) {
        single->RTPC.YAxis = axis;
    } else if (auto* node = dynamic_cast<AudioRTPCSubTerms*>(value_.get())) {
        for (AudioRTPCTerm& term : node->SubTerms)
            term.ChangeYAxis(axis);
    } else if (auto* wrapper = dynamic_cast<AudioRTPCAssetWrapper*>(value_.get())) {
        if (wrapper->Asset() && wrapper->Asset()->YAxis != axis)
            wrapper->AssignAsset(nullptr);
    }
}

// The old value is discarded, not converted. Copies of a term share its value object; since a new
// one is made here, they keep the old one.
void AudioRTPCTerm::ChangeType(TermType type)
{
    type_ = type;
    value_ = MakeValue(type, yAxis_, AudioRTPC::GetYDefaultValue(yAxis_));
}

// Copies constants, curves and nodes in depth, but still shares assets. Values adapt to the new
// axis: a constant pitch of 2 becomes a volume of 1, and an asset made for another axis is
// refused, which leaves the wrapper empty.
std::shared_ptr<AudioRTPCTerm> AudioRTPCTerm::Clone(const AudioRTPCTerm* source, YAxisType newAxis)
{
    if (!source)
        return nullptr;
    auto clone = std::make_shared<AudioRTPCTerm>(source->type_, newAxis);
    const IAudioRTPCValue* from = source->value_.get();
    // The static casts below hold because the clone was built from the same type, and the type
    // decides the class of the value.
    if (const auto* constant = dynamic_cast<const AudioRTPCConstant*>(from)) {
        static_cast<AudioRTPCConstant&>(*clone->value_).ChangeValue(constant->ConstantValue());
    } else if (const auto* single = dynamic_cast<const AudioRTPCSingle*>(from)) {
        static_cast<AudioRTPCSingle&>(*clone->value_).ChangeRTPC(single->RTPC.XAxis, newAxis, single->RTPC.Curve);
    } else if (const auto* wrapper = dynamic_cast<const AudioRTPCAssetWrapper*>(from)) {
        static_cast<AudioRTPCAssetWrapper&>(*clone->value_).AssignAsset(wrapper->Asset());
    } else if (const auto* node = dynamic_cast<const AudioRTPCSubTerms*>(from)) {
        std::vector<AudioRTPCTerm> terms;
        // Cloned one by one, since copying the vector would leave both trees with the same value
        // objects.
        for (const AudioRTPCTerm& term : node->SubTerms)
            terms.push_back(*Clone(&term, newAxis));
        static_cast<AudioRTPCSubTerms&>(*clone->value_).ChangeSubTerms(node->Type, newAxis, std::move(terms));
    }
    return clone;
}

void AudioRTPCTerm::Describe(engine::Fields& f)
{
    // The kind of the value follows from the type, which stands before it in the file.
    f(
        "_type", [&] { return type_; }, [&](TermType type) { ChangeType(type); });
    // Goes through ChangeYAxis so that the value and the terms below it receive the axis too.
    f(
        "_yAxis", [&] { return yAxis_; }, [&](YAxisType axis) { ChangeYAxis(axis); });
    // Has to come after the type, as ChangeType replaces the object that this refers to.
    f("_value", *value_);
}

AudioRTPCConstant::AudioRTPCConstant(YAxisType axis, float value) : value_(AudioRTPC::ClampYValue(axis, value))
{
    YAxis = axis;
}

void AudioRTPCConstant::Describe(engine::Fields& f)
{
    f("_yAxis", YAxis)("_constantValue", value_);
}

AudioRTPCSingle::AudioRTPCSingle(XAxisType x, YAxisType y) : RTPC(x, y)
{
    YAxis = y;
}

void AudioRTPCSingle::ChangeRTPC(XAxisType x, YAxisType y, const engine::Curve& curve)
{
    RTPC = AudioRTPC(x, y);
    RTPC.Curve = curve;
}

// A missing x gives the default and not the curve at 0. The initial linear curve is 0 there, which
// would silence a volume instead of leaving it at 1.
AudioRTPCY AudioRTPCSingle::GetValue(IAudioRTPCXProvider* xProvider) const
{
    float x = 0;
    return xProvider && xProvider->GetX(RTPC.XAxis, x) ? RTPC.GetValue({RTPC.XAxis, x}) : Default(YAxis);
}

void AudioRTPCSingle::Describe(engine::Fields& f)
{
    f("_yAxis", YAxis)("_rtpc", RTPC);
}

AudioRTPCAssetWrapper::AudioRTPCAssetWrapper(YAxisType axis, std::shared_ptr<AudioRTPCAsset> asset)
    : asset_(std::move(asset))
{
    YAxis = axis;
}

// Null clears the link. An asset for another axis leaves the present one in place.
void AudioRTPCAssetWrapper::AssignAsset(std::shared_ptr<AudioRTPCAsset> asset)
{
    if (!asset || asset->YAxis == YAxis)
        asset_ = std::move(asset);
}

AudioRTPCY AudioRTPCAssetWrapper::GetValue(IAudioRTPCXProvider* xProvider) const
{
    return asset_ ? asset_->GetValue(xProvider) : Default(YAxis);
}

void AudioRTPCAssetWrapper::Describe(engine::Fields& f)
{
    f("_yAxis", YAxis)("_asset", asset_);
}

AudioRTPCSubTerms::AudioRTPCSubTerms(TermType type, YAxisType axis)
    : Type(type), SubTerms(2, AudioRTPCTerm(TermType::RTPC, axis))
{
    YAxis = axis;
    SubTerms[1] = AudioRTPCTerm(TermType::RTPC, axis);  // a copy would share the first one's curve
}

void AudioRTPCSubTerms::ChangeSubTerms(TermType type, YAxisType axis, std::vector<AudioRTPCTerm> terms)
{
    Type = type;
    YAxis = axis;
    SubTerms = std::move(terms);
}

// Joins the terms from left to right, starting from x. Terms on another axis are left out.
AudioRTPCY AudioRTPCSubTerms::GetValue(IAudioRTPCXProvider* xProvider) const
{
    float x = AudioRTPC::GetYDefaultValue(YAxis);
    const auto takesPart = [this](std::size_t i) { return i < SubTerms.size() && SubTerms[i].YAxis() == YAxis; };
    const auto each = [&](auto join) {
        for (std::size_t i = 0; i < SubTerms.size(); ++i)
            if (takesPart(i))
                x = join(x, SubTerms[i].GetValue(xProvider).Value);
    };
    switch (Type) {
        case TermType::Multiply:
            each([](float a, float b) { return a * b; });
            break;
        case TermType::Sum:
            // Starting from the volume default of 1 would turn 0.3 and 0.4 into 1.7 instead of
            // 0.7.
            x = 0;
            each([](float a, float b) { return a + b; });
            break;
        case TermType::Subtraction:
            // Uses just the first two terms, in order: 0.8 and 0.3 give 0.5. If either can't take
            // part, the default stays.
            if (takesPart(0) && takesPart(1))
                x = SubTerms[0].GetValue(xProvider).Value - SubTerms[1].GetValue(xProvider).Value;
            break;
        case TermType::Max:
            x = 0;
            each([](float a, float b) { return std::max(a, b); });
            break;
        case TermType::Min:
            // Any real value replaces this start. Starting from the default 1, pitches of 1.5 and
            // 2 would give 1 instead of 1.5.
            x = std::numeric_limits<float>::max();
            each([](float a, float b) { return std::min(a, b); });
            break;
        default:
            TellWrongType();
    }
    // The joined value isn't clamped here: volumes of 0.8 and 0.7 add up to 1.5.
    return {YAxis, x};
}

void AudioRTPCSubTerms::Describe(engine::Fields& f)
{
    f("_yAxis", YAxis)("_type", Type)("_subTerms", SubTerms, engine::Fields::Replace);
}

// --- Assets

AudioRTPCY AudioRTPCAsset::GetValue(IAudioRTPCXProvider* xProvider) const
{
    // If A links to B and B back to A, the inner call to A ends here with the default and the
    // outer one completes. The flag belongs to the asset, so two threads must not evaluate the
    // same one at once.
    if (evaluating_)
        return Default(YAxis);
    evaluating_ = true;
    const AudioRTPCY value = RTPC.GetValue(xProvider);
    evaluating_ = false;
    return value;
}

// True if a term of type None or an empty wrapper stands anywhere in the tree. Linked assets
// aren't entered, so a loop between assets can't trap it.
bool AudioRTPCAsset::CheckNullRTPCAsset(const AudioRTPCTerm& term)
{
    if (term.Type() == TermType::None)
        return true;
    if (const auto* wrapper = dynamic_cast<const AudioRTPCAssetWrapper*>(&term.Value()))
        return !wrapper->Asset();
    const auto* node = dynamic_cast<const AudioRTPCSubTerms*>(&term.Value());
    return node && std::ranges::any_of(node->SubTerms, CheckNullRTPCAsset);
}

// Removes direct links to this asset at any depth of the term. Loops that run through another
// asset are left to the guard in GetValue.
void AudioRTPCAsset::ValidateRTPCFile(AudioRTPCTerm& term)
{
    if (auto* wrapper = dynamic_cast<AudioRTPCAssetWrapper*>(&term.Value());
        wrapper && wrapper->Asset().get() == this) {
        wrapper->AssignAsset(nullptr);
        Log::Error("Can't assign the same RTPC Asset to itself!", Id());
    } else if (auto* node = dynamic_cast<AudioRTPCSubTerms*>(&term.Value())) {
        for (AudioRTPCTerm& part : node->SubTerms)
            ValidateRTPCFile(part);
    }
}

void AudioRTPCAsset::Describe(engine::Fields& f)
{
    f("_yAxis", YAxis)("RTPC", RTPC);
}

void AudioRTPCAsset::OnAssetEnabled()
{
    if (CheckNullRTPCAsset(RTPC))
        Log::Error("AudioRTPCAsset " + Name() + " has null RTPC asset reference somewhere!", Id());
}

void AudioRTPCXProvider::RTPCXData::Describe(engine::Fields& f)
{
    f("XType", XType)("Value", Value);
}

void AudioRTPCXProvider::Describe(engine::Fields& f)
{
    f("XValues", XValues, engine::Fields::Replace);
}

// Must run before GetX or SetX can find anything. If an axis is listed twice, emplace keeps the
// first entry. The table shares its entries with XValues, so a value set through SetX shows in
// both.
void AudioRTPCXProvider::OnAssetEnabled()
{
    lookup_.clear();
    for (const auto& data : XValues)
        if (data)
            lookup_.emplace(data->XType, data);
}

bool AudioRTPCXProvider::GetX(XAxisType type, float& x)
{
    const auto found = lookup_.find(type);
    x = found == lookup_.end() ? 0 : found->second->Value;
    return found != lookup_.end();
}

bool AudioRTPCXProvider::SetX(XAxisType type, float x)
{
    const auto found = lookup_.find(type);
    if (found == lookup_.end())
        return false;
    found->second->Value = x;
    return true;
}

}  // namespace Sonwick
