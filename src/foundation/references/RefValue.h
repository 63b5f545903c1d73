#pragma once

#include <stdexcept>
#include <string>
#include <utility>

#include "engine/assets/Asset.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/pools/UtilityEvents.h"
#include "foundation/references/SerInt.h"

namespace Tamsel {

/// A value that several others read and write.
template <class T>
class ISerializedRef : public ISerializableInterface {
public:
    virtual T Value() const = 0;
    virtual void SetValue(T value) = 0;
};

/// An asset that holds one value for everybody who refers to it.
template <class T>
class RefObject : public engine::Asset, public ISerializedRef<T> {
public:
    explicit RefObject(std::string name = {}, T value = {}) : value_(std::move(value)) { SetName(std::move(name)); }
    T Value() const override { return value_; }
    void SetValue(T value) override { value_ = std::move(value); }

private:
    T value_;
};
using RefObjectFloat = RefObject<float>;
using RefObjectString = RefObject<std::string>;

enum class RefMode { Object = 0, Raw = 1 };

/// Either a value of its own or one that is shared. Writing to a shared one changes it for everybody.
template <class T>
class RefValue {
public:
    RefValue() = default;
    RefValue(T value) : rawValue_(std::move(value)) {}
    RefValue(SerInt<ISerializedRef<T>> object) : objectValue_(std::move(object)), mode_(RefMode::Object) {}

    RefMode Mode() const { return mode_; }
    ISerializedRef<T>* ObjectValue() const { return objectValue_.Value(); }

    /// Throws `std::logic_error` when the shared value is missing.
    T Value() const
    {
        if (mode_ == RefMode::Raw)
            return rawValue_;
        if (!objectValue_)
            throw std::logic_error("RefValue: the shared value is missing");
        return objectValue_->Value();
    }
    operator T() const { return Value(); }

    void SetValue(T value)
    {
        if (mode_ == RefMode::Raw)
            rawValue_ = std::move(value);
        else if (objectValue_)
            objectValue_->SetValue(std::move(value));
    }
    void SetValue(SerInt<ISerializedRef<T>> object) { *this = RefValue(std::move(object)); }

    /// Hears what the shared value posts, if it does.
    void AddListener(Utility::IEventListener& listener)
    {
        if (auto* poster = Poster())
            poster->AddListener(listener);
    }
    void RemoveListener(Utility::IEventListener& listener)
    {
        if (auto* poster = Poster())
            poster->RemoveListener(listener);
    }

private:
    Utility::IEventPoster* Poster() const
    {
        return mode_ == RefMode::Object ? dynamic_cast<Utility::IEventPoster*>(ObjectValue()) : nullptr;
    }

    T rawValue_{};
    SerInt<ISerializedRef<T>> objectValue_;
    RefMode mode_ = RefMode::Raw;
};

}  // namespace Tamsel
