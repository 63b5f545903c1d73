#pragma once

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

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

template <class TA, class TB = void>
class RefValue;

/// Either a value of its own or one that is shared. Writing to a shared one changes it for everybody.
template <class T>
class RefValue<T> {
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

/// The same beside a second value, which is set by its data alone. Writing never reaches a shared value: it takes its
/// place.
template <class TA, class TB>
class RefValue {
public:
    RefValue() = default;
    RefValue(TB value) : value_(std::move(value)) {}
    RefValue(SerInt<ISerializedRef<TB>> object) : value_(std::move(object)) {}

    TA typeValue{};

    TB Value() const { return value_.Value(); }
    operator TB() const { return Value(); }
    operator TA() const { return typeValue; }
    void SetValue(TB value) { value_ = RefValue<TB>(std::move(value)); }
    void SetValue(SerInt<ISerializedRef<TB>> object) { value_ = RefValue<TB>(std::move(object)); }

private:
    RefValue<TB> value_;
};

/// An asset that stands for an event, which anybody can send.
class RefObjectEvent : public RefObject<SerInt<Utility::IEvent>> {
public:
    using RefObject::RefObject;
    virtual void SendEvent() = 0;
};

/// Hears what an asset posts. Derived listeners do something about it.
template <class T>
class RefObjectEventListener : public Utility::IEventListener {
public:
    std::shared_ptr<engine::Asset> eventObject;
    T setToValue{};

    void Initialise(RefObject<T>&)
    {
        if (auto* poster = dynamic_cast<Utility::IEventPoster*>(eventObject.get()))
            poster->AddListener(*this);
    }
    void OnEvent(Utility::IEventPoster&, Utility::IEvent&) override {}
};

/// Goes back to what its data says when the game ends.
class IResetOnExitPlay {
public:
    virtual ~IResetOnExitPlay() = default;
    virtual void ResetOnExitPlay() = 0;
};

template <class T>
class ISerializableInterfaceGroup : public ISerializableInterface {
public:
    virtual const std::vector<T>& Values() const = 0;
};
template <class T>
struct SerializableGroup final : ISerializableInterfaceGroup<T> {
    explicit SerializableGroup(std::vector<T> values = {}) : values_(std::move(values)) {}
    const std::vector<T>& Values() const override { return values_; }

private:
    std::vector<T> values_;
};

}  // namespace Tamsel
