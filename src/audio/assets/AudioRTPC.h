#pragma once

#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "audio/AudioAsset.h"
#include "engine/base/Curve.h"

namespace Sonwick {

/// What curves follow.
enum class XAxisType {
    ListenerDistance = 0,
    ScreenDistanceX = 10,  ///< 0 is the left edge of the screen, 1 the right one
    ScreenDistanceY = 20,
    CameraDistance = 30,
    PlayerDistance = 40,
    Distance = 50,
    Speed = 60,
    OcclusionLevel = 70,
    Intensity = 80,
    IntersectDistance = 90,
    RandomNumOnPlay = 100
};

/// What curves turn.
enum class YAxisType { Volume = 0, Pitch = 10, Panning = 20, SpatialBlend = 30, Spread = 40 };

struct AudioRTPCX {
    XAxisType Type{};
    float Value = 0;
};

struct AudioRTPCY {
    YAxisType Type{};
    float Value = 0;
};

/// Knows values of the world: how far, how fast, how strong.
class IAudioRTPCXProvider {
public:
    virtual ~IAudioRTPCXProvider() = default;
    virtual std::string XProviderIdentifier() const = 0;
    /// False, with 0, when it has none.
    virtual bool GetX(XAxisType type, float& x) = 0;
};

/// One curve from a value of the world to one of the sound.
class AudioRTPC {
public:
    AudioRTPC() = default;
    AudioRTPC(XAxisType x, YAxisType y) : XAxis(x), YAxis(y) {}

    XAxisType XAxis = XAxisType::ListenerDistance;
    YAxisType YAxis = YAxisType::Volume;
    engine::Curve Curve = engine::Curve::Linear(0, 0, 1, 1);

    AudioRTPCY GetValue(AudioRTPCX x) const;
    static float ClampYValue(YAxisType type, float value);
    static float GetYDefaultValue(YAxisType type);

    void Describe(engine::Fields& f);
};

/// What a term holds.
class IAudioRTPCValue {
public:
    virtual ~IAudioRTPCValue() = default;
    virtual AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const = 0;
    virtual void Describe(engine::Fields& f) = 0;

    YAxisType YAxis = YAxisType::Volume;
};

enum class TermType { Constant, RTPC, RTPCAsset, Multiply, Sum, Subtraction, Max, Min, None };

class AudioRTPCAssetWrapper;

/// A small sum: its leaves are constants and curves, its nodes add, multiply or compare.
class AudioRTPCTerm {
public:
    explicit AudioRTPCTerm(TermType type = TermType::None, YAxisType axis = YAxisType::Volume, float constant = 1,
                           std::shared_ptr<AudioRTPCAssetWrapper> asset = nullptr);

    TermType Type() const { return type_; }
    YAxisType YAxis() const { return yAxis_; }
    IAudioRTPCValue& Value() const { return *value_; }
    AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const;
    /// A term that changes nothing needs no evaluation.
    bool IsNeutral() const;

    void ChangeYAxis(YAxisType axis);
    void ChangeType(TermType type);
    static std::shared_ptr<AudioRTPCTerm> Clone(const AudioRTPCTerm* source, YAxisType newAxis);

    void Describe(engine::Fields& f);

private:
    TermType type_;
    YAxisType yAxis_;
    std::shared_ptr<IAudioRTPCValue> value_;
};

class AudioRTPCConstant final : public IAudioRTPCValue {
public:
    AudioRTPCConstant(YAxisType axis, float value);

    float ConstantValue() const { return value_; }
    void ChangeValue(float value) { value_ = AudioRTPC::ClampYValue(YAxis, value); }
    AudioRTPCY GetValue(IAudioRTPCXProvider*) const override { return {YAxis, value_}; }
    void Describe(engine::Fields& f) override;

private:
    float value_;
};

class AudioRTPCSingle final : public IAudioRTPCValue {
public:
    AudioRTPCSingle(XAxisType x, YAxisType y);

    AudioRTPC RTPC;

    void ChangeRTPC(XAxisType x, YAxisType y, const engine::Curve& curve);
    AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const override;
    void Describe(engine::Fields& f) override;
};

class AudioRTPCAsset;

class AudioRTPCAssetWrapper final : public IAudioRTPCValue {
public:
    explicit AudioRTPCAssetWrapper(YAxisType axis, std::shared_ptr<AudioRTPCAsset> asset = nullptr);

    const std::shared_ptr<AudioRTPCAsset>& Asset() const { return asset_; }
    /// One for another axis is refused.
    void AssignAsset(std::shared_ptr<AudioRTPCAsset> asset);
    AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const override;
    void Describe(engine::Fields& f) override;

private:
    std::shared_ptr<AudioRTPCAsset> asset_;
};

class AudioRTPCSubTerms final : public IAudioRTPCValue {
public:
    AudioRTPCSubTerms(TermType type, YAxisType axis);

    TermType Type;
    std::vector<AudioRTPCTerm> SubTerms;

    void ChangeSubTerms(TermType type, YAxisType axis, std::vector<AudioRTPCTerm> terms);
    AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const override;
    void Describe(engine::Fields& f) override;
};

/// A term that several cues share.
class AudioRTPCAsset final : public AudioAsset {
public:
    YAxisType YAxis = YAxisType::Volume;
    AudioRTPCTerm RTPC;

    /// One that leads back to itself gives the default of its axis.
    AudioRTPCY GetValue(IAudioRTPCXProvider* xProvider) const;
    static bool CheckNullRTPCAsset(const AudioRTPCTerm& term);
    void ValidateRTPCFile(AudioRTPCTerm& term);
    void PasteTermToRTPCAsset(const AudioRTPCTerm& term) { RTPC = *AudioRTPCTerm::Clone(&term, YAxis); }

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    mutable bool evaluating_ = false;
};

/// Fixed values, for cues whose callers know none.
class AudioRTPCXProvider final : public AudioAsset, public IAudioRTPCXProvider {
public:
    struct RTPCXData {
        XAxisType XType{};
        float Value = 0;
        void Describe(engine::Fields& f);
    };
    std::vector<std::shared_ptr<RTPCXData>> XValues;

    std::string XProviderIdentifier() const override { return Name(); }
    bool GetX(XAxisType type, float& x) override;
    /// False for an axis that isn't listed.
    bool SetX(XAxisType type, float x);

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;

private:
    std::map<XAxisType, std::shared_ptr<RTPCXData>> lookup_;
};

}  // namespace Sonwick
