#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Tracked;

namespace detail {

/// What stays of an object for as long as somebody refers to it.
struct Life {
    Tracked* object = nullptr;             ///< null once the object is gone
    const std::type_info* type = nullptr;  ///< its exact class, known once it is gone
    int id = 0;
    unsigned refs = 1;
};

}  // namespace detail

/// Base of everything that a `Ref` can point at: scene objects, components, assets. Main thread only.
class Tracked {
public:
    Tracked();
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked();

    /// Unique and rising within the process; never save it.
    int Id() const { return life_->id; }
    virtual const std::string& Name() const;
    /// True from the moment on which the end was asked for. Until the end of the frame it still answers.
    virtual bool IsDestroyed() const { return false; }

protected:
    /// From here on references read as null. To be called by the owner, while the whole object still stands.
    void Retire();
    bool IsRetired() const { return !life_->object; }

private:
    template <class T>
    friend class Ref;
    detail::Life* life_;
};

/// A reference to something that somebody else owns. It reads as null once that is gone, and never dangles.
/// T may be a class or an interface.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(U* target) : target_(target), life_(LifeOf(target))
    {
        Hold();
    }
    Ref(const Ref& o) : target_(o.target_), life_(o.life_) { Hold(); }
    Ref(Ref&& o) noexcept : target_(std::exchange(o.target_, nullptr)), life_(std::exchange(o.life_, nullptr)) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& o) : target_(o.life_ && o.life_->object ? static_cast<T*>(o.target_) : nullptr), life_(o.life_)
    {
        Hold();
    }
    Ref& operator=(Ref o) noexcept
    {
        std::swap(target_, o.target_);
        std::swap(life_, o.life_);
        return *this;
    }
    ~Ref()
    {
        if (life_ && --life_->refs == 0)
            delete life_;
    }

    T* Get() const { return life_ && life_->object ? target_ : nullptr; }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    explicit operator bool() const { return Get() != nullptr; }

    /// The id of the object, also when it is gone; 0 for an empty reference.
    int Id() const { return life_ ? life_->id : 0; }
    /// Whether the object is, or was, exactly of this class.
    template <class C>
    bool IsExactly() const
    {
        if (!life_)
            return false;
        const std::type_info* type = life_->object ? &typeid(*life_->object) : life_->type;
        return type && *type == typeid(C);
    }

    /// Identity: two references to the same object are equal, also when it is gone.
    template <class U>
    friend bool operator==(const Ref& a, const Ref<U>& b)
    {
        return a.Id() == b.Id();
    }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    template <class U>
    friend class Ref;

    template <class U>
    static detail::Life* LifeOf(U* target)
    {
        if (!target)
            return nullptr;
        const Tracked* tracked;
        if constexpr (std::is_convertible_v<U*, const Tracked*>)
            tracked = target;
        else
            tracked = dynamic_cast<const Tracked*>(target);
        return tracked ? tracked->life_ : nullptr;
    }
    void Hold()
    {
        if (life_)
            ++life_->refs;
    }

    T* target_ = nullptr;
    detail::Life* life_ = nullptr;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
    std::size_t operator()(const engine::Ref<T>& ref) const { return static_cast<std::size_t>(ref.Id()); }
};
