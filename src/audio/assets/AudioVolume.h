#pragma once

#include <cmath>
#include <compare>
#include <cstdint>
#include <memory>
#include <vector>

namespace engine {
class Fields;
}

namespace Sonwick {

/// NaN equals itself and is smaller than every number.
inline std::weak_ordering CompareVolumes(float a, float b)
{
    return a < b   ? std::weak_ordering::less
           : a > b ? std::weak_ordering::greater
                   : std::weak_ordering(std::isnan(b) <=> std::isnan(a));
}

/// One factor of how loud a voice is.
class IAudioVolume {
public:
    virtual ~IAudioVolume() = default;
    virtual float Value() const = 0;
    virtual bool IsSame(const IAudioVolume& other) const { return this == &other; }
};

using AudioVolumes = std::vector<std::shared_ptr<const IAudioVolume>>;

/// A factor that many voices share and that can be turned while they play.
class AudioVolume final : public IAudioVolume {
public:
    explicit AudioVolume(float initial = 1);

    float InitialVolume() const { return initial_; }
    float Value() const override { return now_; }
    /// Taken as it is; a voice holds the product of all factors between 0 and 1.
    void SetValue(float value) { now_ = value; }
    void Reset() { now_ = initial_; }
    std::weak_ordering operator<=>(const AudioVolume& other) const { return CompareVolumes(now_, other.now_); }

    void Describe(engine::Fields& f);

private:
    float initial_, now_;
};

/// A factor of one play. Two with the same value are two factors; copies of one are the same.
class AudioVolumeStruct final : public IAudioVolume {
public:
    AudioVolumeStruct(float value) : UniqueID(++lastId_), value_(value) {}

    float Value() const override { return value_; }
    bool IsSame(const IAudioVolume& other) const override
    {
        const auto* same = dynamic_cast<const AudioVolumeStruct*>(&other);
        return same && same->UniqueID == UniqueID;
    }
    friend std::weak_ordering operator<=>(const AudioVolumeStruct& a, const AudioVolumeStruct& b)
    {
        return CompareVolumes(a.value_, b.value_);
    }
    friend bool operator==(const AudioVolumeStruct& a, const AudioVolumeStruct& b) { return (a <=> b) == 0; }

    const std::int64_t UniqueID;

private:
    static inline std::int64_t lastId_ = 0;
    float value_;
};

}  // namespace Sonwick
