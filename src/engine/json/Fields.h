#pragma once

#include <algorithm>
#include <cstddef>
#include <limits>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/assets/AnyAsset.h"

namespace engine {

class Fields;
class JsonValue;
struct Vector2;
struct Vector3;
struct Vector4;
struct Color;
struct Quaternion;
struct Rect;

enum class JsonLayout { Indented, OneLine };

/// The object as text, described as told at `Fields`. Defined in Json.h.
template <class T>
std::string WriteJson(const T& object, JsonLayout layout = JsonLayout::Indented);

/// One of the classes that a pointer to `Base` may hold, with the name it has in files.
template <class Base>
struct Kind {
    const char* name;
    Base* (*make)();
    bool (*is)(const Base&);

    template <class T>
    static constexpr Kind Of(const char* name)
    {
        return {name, []() -> Base* { return new T; }, [](const Base& object) { return typeid(object) == typeid(T); }};
    }
};

/// The members of a class, as files see them:
///
///     void Describe(Fields& f)
///     {
///         f("name", name)
///          ("hand", hand, Fields::Replace)
///          ("money", [&] { return Money(); }, [&](int money) { SetMoney(money); });
///     }
///
/// The one list writes a file, in its order, and fills the object from a file, in the order of the file; so it may run
/// several times and must do nothing but name members. Classes that can't have a `Describe` of their own get a free
/// `void Describe(Fields&, TheClass&)` beside them.
///
/// Members can be numbers, enums, texts, described objects, pointers to them, optionals, lists, sets and maps of all
/// these, and `JsonValue`. Objects are filled in place, lists get the new elements behind the old ones, maps keep the
/// entries that the file doesn't name. A value that doesn't fit is logged, and the old one stays.
///
/// A `shared_ptr` may also point to an asset: a picture, a sound, other data. The file then holds its address.
///
/// Where a pointer can hold one of several classes, their base has `static std::span<const Kind<Base>> Kinds()` with
/// rows like `Kind<Base>::Of<OffsetValue>("OffsetValue")`; the file then says {"type": "OffsetValue", ...}.
class Fields {
public:
    enum Flag : unsigned {
        Replace = 1,     ///< a list or map is emptied before it is read
        WriteOnly = 2,   ///< ignored when read
        NotWritten = 4,  ///< only read: an old name, say
    };

    template <class T>
    Fields& operator()(std::string_view name, T& member, unsigned flags = 0)
    {
        if (!reading_) {
            WriteMember(name, member, flags);
        } else if (IsNext(name)) {
            const Step step(*this, next_++);
            if (!(flags & WriteOnly))
                Read(member, flags & Replace);
        }
        return *this;
    }

    /// Through a getter and a setter. The setter is only called with a value that fits.
    template <class Get, class Set>
        requires(!std::is_convertible_v<Set, unsigned>)
    Fields& operator()(std::string_view name, Get&& get, Set&& set, unsigned flags = 0)
    {
        if (!reading_) {
            WriteMember(name, get(), flags);
        } else if (IsNext(name)) {
            const Step step(*this, next_++);
            using T = std::remove_cvref_t<decltype(get())>;
            if (flags & WriteOnly)
                return *this;
            T value = flags & Replace ? T{} : T(get());
            if (Read(value, false))
                set(std::move(value));
        }
        return *this;
    }

    /// A value that is written and never read back.
    template <class T>
    Fields& Written(std::string_view name, const T& value)
    {
        if (!reading_)
            WriteMember(name, value, WriteOnly);
        else if (IsNext(name))
            ++next_;
        return *this;
    }

    bool IsReading() const { return reading_; }

    Fields(const Fields&) = delete;
    Fields& operator=(const Fields&) = delete;

private:
    template <class T>
    friend std::string WriteJson(const T& object, JsonLayout layout);
    template <class T>
    friend bool ReadJsonValue(const JsonValue& json, T& object, std::string_view place);

    using Describer = void (*)(Fields&, void* object);

    /// Goes into an element or member of the value being read, and out again.
    struct Step {
        Step(Fields& fields, std::size_t index);
        ~Step() { fields.step_ = outer; }
        Step(const Step&) = delete;

        Fields& fields;
        const Step* outer;
        const JsonValue& value;
        std::size_t index;
    };

    explicit Fields(JsonLayout layout);
    Fields(const JsonValue& json, std::string_view place);
    ~Fields();

    template <class T>
    static constexpr bool kDescribed = requires(T& t, Fields& f) { t.Describe(f); };
    template <class T>
    static constexpr bool kDescribedOutside = requires(T& t, Fields& f) { Describe(f, t); };
    template <class T>
    static constexpr bool kHasKinds =
        requires { requires std::is_same_v<decltype(T::Kinds()), std::span<const Kind<T>>>; };
    template <class T>
    static constexpr bool kPointer = requires(const T& t) {
        typename T::element_type;
        t.get();
        *t;
    };
    template <class T>
    static constexpr bool kOptional = requires(T& t) {
        t.has_value();
        t.emplace();
    };
    template <class T>
    static constexpr bool kMap = requires { typename T::mapped_type; };
    template <class T>
    static constexpr bool kList = requires(T& t) {
        typename T::value_type;
        t.clear();
        t.begin();
    };
    template <class T>
    static constexpr bool kFixedList = requires(T& t) {
        typename T::value_type;
        std::tuple_size<T>::value;
        t.begin();
    };
    template <class T>
    static constexpr bool kUnordered = requires { typename T::hasher; };

    /// Files can only name it: an asset without a description.
    template <class T>
    static constexpr bool kOnlyLinked =
        std::is_class_v<T> && !kDescribed<T> && !kDescribedOutside<T> && !kHasKinds<T> && !kPointer<T> &&
        !kOptional<T> && !kMap<T> && !kList<T> && !kFixedList<T> && !std::is_same_v<T, JsonValue>;

    template <class T>
    static void DescribeObject(Fields& fields, void* object)
    {
        if constexpr (kDescribed<T>)
            static_cast<T*>(object)->Describe(fields);
        else
            Describe(fields, *static_cast<T*>(object));
    }

    template <class T>
    static const void* Address(const T& object)
    {
        if constexpr (std::is_polymorphic_v<T>)
            return dynamic_cast<const void*>(&object);
        else
            return &object;
    }

    // --- Writing

    template <class T>
    void WriteMember(std::string_view name, const T& value, unsigned flags)
    {
        if ((flags & NotWritten) || LeadsBack(value))
            return;
        Name(name);
        Write(value);
    }

    /// Whether the value is a pointer to an object that is just being written.
    template <class T>
    bool LeadsBack(const T& value) const
    {
        if constexpr (kPointer<T>)
            return value && std::find(open_.begin(), open_.end(), Address(*value)) != open_.end();
        return false;
    }

    template <class T>
    void Write(const T& value)
    {
        if constexpr (std::is_same_v<T, std::nullptr_t>) {
            Raw("null");
        } else if constexpr (std::is_same_v<T, bool>) {
            Raw(value ? "true" : "false");
        } else if constexpr (std::is_enum_v<T>) {
            Write(static_cast<std::underlying_type_t<T>>(value));
        } else if constexpr (std::is_integral_v<T>) {
            Raw(Digits(value));
        } else if constexpr (std::is_floating_point_v<T>) {
            WriteNumber(value);
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            WriteText(value);
        } else if constexpr (std::is_same_v<T, JsonValue>) {
            WriteValue(value);
        } else if constexpr (kDescribed<T> || kDescribedOutside<T>) {
            Open('{');
            DescribeObject<T>(*this, const_cast<T*>(&value));
            Close('}');
        } else if constexpr (kPointer<T>) {
            if constexpr (kOnlyLinked<std::remove_const_t<typename T::element_type>>)
                WriteLink(value.get());
            else
                value ? WriteShared(*value) : Raw("null");
        } else if constexpr (kOptional<T>) {
            value ? Write(*value) : Raw("null");
        } else if constexpr (kMap<T>) {
            Open('{');
            InOrder(value, [this](const auto& entry) {
                if (LeadsBack(entry.second))
                    return;
                if constexpr (std::is_convertible_v<const typename T::key_type&, std::string_view>)
                    Name(entry.first);
                else
                    Name(Digits(entry.first));
                Write(entry.second);
            });
            Close('}');
        } else {
            static_assert(kList<T> || kFixedList<T>, "This class needs a public Describe(Fields&)");
            Open('[');
            InOrder(value, [this](const typename T::value_type& element) {
                if (LeadsBack(element))
                    return;
                Element();
                Write(element);
            });
            Close(']');
        }
    }

    /// An object that others may point to.
    template <class T>
    void WriteShared(const T& object)
    {
        open_.push_back(Address(object));
        if constexpr (kHasKinds<T>) {
            const auto kinds = T::Kinds();
            const auto kind = std::find_if(kinds.begin(), kinds.end(), [&](const auto& k) { return k.is(object); });
            if (kind != kinds.end()) {
                Open('{');
                Name("type");
                WriteText(kind->name);
                DescribeObject<T>(*this, const_cast<T*>(&object));
                Close('}');
            } else {
                MissingKind(typeid(object).name());
            }
        } else {
            Write(object);
        }
        open_.pop_back();
    }

    /// Hashed ones are sorted, so that equal objects give equal files.
    template <class T, class Do>
    static void InOrder(const T& list, Do&& act)
    {
        if constexpr (kUnordered<T>) {
            std::vector<const typename T::value_type*> sorted;
            for (const auto& element : list)
                sorted.push_back(&element);
            std::sort(sorted.begin(), sorted.end(), [](auto* a, auto* b) {
                if constexpr (kMap<T>)
                    return a->first < b->first;
                else
                    return *a < *b;
            });
            for (const auto* element : sorted)
                act(*element);
        } else {
            for (const auto& element : list)
                act(element);
        }
    }

    template <class T>
    static std::string Digits(T value)
    {
        if constexpr (std::is_enum_v<T>)
            return Digits(static_cast<std::underlying_type_t<T>>(value));
        else if constexpr (std::is_signed_v<T>)
            return std::to_string(static_cast<long long>(value));
        else
            return std::to_string(static_cast<unsigned long long>(value));
    }

    void Open(char bracket);
    void Close(char bracket);
    void Element();
    void Name(std::string_view name);
    void Raw(std::string_view text) { text_ += text; }
    void WriteNumber(float value);
    void WriteNumber(double value);
    void WriteText(std::string_view value);
    void WriteValue(const JsonValue& value);
    void WriteLink(const void* asset);
    void MissingKind(const char* className);

    // --- Reading. Each answers whether the value has been taken.

    template <class T>
    bool Read(T& value, bool replace = false)
    {
        if constexpr (std::is_same_v<T, bool>) {
            return ReadBool(value);
        } else if constexpr (std::is_enum_v<T>) {
            auto number = static_cast<std::underlying_type_t<T>>(value);
            if (!Read(number))
                return false;
            value = static_cast<T>(number);
            return true;
        } else if constexpr (std::is_integral_v<T>) {
            unsigned long long bits = 0;
            if (!ReadInteger(bits, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()))
                return false;
            value = static_cast<T>(bits);
            return true;
        } else if constexpr (std::is_floating_point_v<T>) {
            return ReadNumber(value);
        } else if constexpr (std::is_same_v<T, std::string>) {
            return ReadText(value);
        } else if constexpr (std::is_same_v<T, JsonValue>) {
            return ReadValue(value);
        } else if constexpr (kDescribed<T> || kDescribedOutside<T>) {
            return ReadObject(&value, &DescribeObject<T>);
        } else if constexpr (kPointer<T>) {
            return ReadPointer(value);
        } else if constexpr (kOptional<T>) {
            if (IsNull()) {
                value.reset();
                return true;
            }
            if (value)
                return Read(*value, replace);
            typename T::value_type fresh{};
            if (!Read(fresh))
                return false;
            value = std::move(fresh);
            return true;
        } else if constexpr (kMap<T>) {
            return ReadMap(value, replace);
        } else if constexpr (kFixedList<T>) {
            T fresh = value;
            bool fits = IsList(fresh.size());
            for (std::size_t i = 0; fits && i < fresh.size(); ++i) {
                const Step step(*this, i);
                fits = Read(fresh[i]);
            }
            if (fits)
                value = std::move(fresh);
            return fits;
        } else {
            static_assert(kList<T>, "This class needs a public Describe(Fields&)");
            return ReadList(value, replace);
        }
    }

    template <class T>
    bool ReadList(T& list, bool replace)
    {
        if (!IsNull() && !IsList())
            return false;
        if (replace || IsNull())
            list.clear();
        for (std::size_t i = 0; i < Size(); ++i) {
            const Step step(*this, i);
            typename T::value_type element{};
            if (!Read(element))
                continue;
            if constexpr (requires { list.push_back(std::move(element)); })
                list.push_back(std::move(element));
            else
                list.insert(std::move(element));
        }
        return true;
    }

    template <class T>
    bool ReadMap(T& map, bool replace)
    {
        if (!IsNull() && !IsObject())
            return false;
        if (replace || IsNull())
            map.clear();
        for (std::size_t i = 0; i < Size(); ++i) {
            const Step step(*this, i);
            typename T::key_type key{};
            typename T::mapped_type value{};  // a fresh one, or lists in it would grow with every reading
            if (ReadKey(key) && Read(value))
                map.insert_or_assign(std::move(key), std::move(value));
        }
        return true;
    }

    template <class K>
    bool ReadKey(K& key)
    {
        if constexpr (std::is_enum_v<K>) {
            std::underlying_type_t<K> number{};
            const bool fits = ReadKey(number);
            key = static_cast<K>(number);
            return fits;
        } else if constexpr (std::is_integral_v<K>) {
            unsigned long long bits = 0;
            const bool fits = ReadKeyNumber(bits, std::numeric_limits<K>::min(), std::numeric_limits<K>::max());
            key = static_cast<K>(bits);
            return fits;
        } else {
            key = K(KeyText());
            return true;
        }
    }

    template <class P>
    bool ReadPointer(P& pointer)
    {
        using T = typename P::element_type;
        if (IsNull()) {
            pointer = nullptr;
            return true;
        }
        if constexpr (std::is_same_v<P, std::shared_ptr<T>> && std::is_class_v<T> && !std::is_same_v<T, std::string>) {
            if (kOnlyLinked<std::remove_const_t<T>> || IsText())
                return ReadLink(pointer);
        }
        if constexpr (kOnlyLinked<std::remove_const_t<T>>) {
            return Wrong("null");
        } else if constexpr (kHasKinds<T>) {
            if (!IsObject())
                return false;
            const std::string_view name = KindName();
            const auto kinds = T::Kinds();
            const auto kind = std::find_if(kinds.begin(), kinds.end(), [&](const auto& k) { return name == k.name; });
            if (pointer && (name.empty() || (kind != kinds.end() && kind->is(*pointer))))
                return Read(*pointer);
            if (kind == kinds.end())
                return Wrong("an object with a known \"type\"");
            P fresh(kind->make());
            Read(*fresh);
            pointer = std::move(fresh);
            return true;
        } else {
            if (pointer)
                return Read(*pointer);
            if constexpr (std::is_default_constructible_v<T>) {
                P fresh(new T());
                if (!Read(*fresh))
                    return false;
                pointer = std::move(fresh);
                return true;
            } else {
                return Wrong("null, since nothing is there to be filled");
            }
        }
    }

    template <class T>
    bool ReadLink(std::shared_ptr<T>& pointer)
    {
        const std::shared_ptr<T> asset = FindLink().As<T>();
        if (!asset)
            return Wrong("the address of another kind of asset");
        pointer = asset;
        return true;
    }

    bool IsNext(std::string_view name) const;
    bool IsNull() const;
    bool IsText() const;
    AnyAsset FindLink() const;
    bool IsObject();
    bool IsList();
    bool IsList(std::size_t size);
    std::size_t Size() const;
    std::string_view KeyText() const;
    std::string_view KindName() const;
    bool ReadKeyNumber(unsigned long long& bits, long long min, unsigned long long max);
    bool ReadBool(bool& value);
    bool ReadInteger(unsigned long long& bits, long long min, unsigned long long max);
    bool ReadNumber(float& value);
    bool ReadNumber(double& value);
    bool ReadText(std::string& value);
    bool ReadValue(JsonValue& value);
    bool ReadObject(void* object, Describer describe);
    /// Logs that something else was expected here.
    bool Wrong(std::string_view expected);

    const bool reading_;

    std::string text_;
    JsonLayout layout_ = JsonLayout::Indented;
    int depth_ = 0;
    bool first_ = true;              ///< nothing has been written since the last opening bracket
    std::vector<const void*> open_;  ///< the shared objects being written, from the outermost

    const JsonValue* root_ = nullptr;
    const Step* step_ = nullptr;
    std::size_t next_ = 0;  ///< the member of the file's object to be read next
    std::string_view place_;
    int wrong_ = 0;
};

void Describe(Fields& f, Vector2& v);
void Describe(Fields& f, Vector3& v);
void Describe(Fields& f, Vector4& v);
void Describe(Fields& f, Color& c);
void Describe(Fields& f, Quaternion& q);
void Describe(Fields& f, Rect& r);

}  // namespace engine
