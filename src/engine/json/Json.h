#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <vector>

#include "engine/json/Fields.h"

namespace engine {

/// Any JSON, for those who don't know beforehand what a file holds. Members keep their order.
class JsonValue {
public:
    enum class Type { Null, Bool, Integer, Number, Text, List, Object };

    JsonValue() = default;
    JsonValue(std::nullptr_t) {}
    JsonValue(bool value) : type_(Type::Bool), integer_(value) {}
    template <std::integral T>
    JsonValue(T value)
        : type_(Type::Integer),
          huge_(value > 0 && static_cast<long long>(value) < 0),
          integer_(static_cast<long long>(value))
    {
    }
    JsonValue(double value) : type_(Type::Number), number_(value) {}
    JsonValue(std::string value) : type_(Type::Text), text_(std::move(value)) {}
    JsonValue(std::string_view value) : JsonValue(std::string(value)) {}
    JsonValue(const char* value) : JsonValue(std::string(value)) {}
    static JsonValue List() { return JsonValue(Type::List); }
    static JsonValue Object() { return JsonValue(Type::Object); }

    Type GetType() const { return type_; }
    bool IsNull() const { return type_ == Type::Null; }
    bool IsText() const { return type_ == Type::Text; }
    bool IsNumber() const { return type_ == Type::Integer || type_ == Type::Number; }
    bool IsList() const { return type_ == Type::List; }
    bool IsObject() const { return type_ == Type::Object; }

    /// These answer `otherwise` when the value is something else.
    bool AsBool(bool otherwise = false) const { return type_ == Type::Bool ? integer_ != 0 : otherwise; }
    double AsNumber(double otherwise = 0) const;
    /// A whole number, also one written like 3.0.
    long long AsInteger(long long otherwise = 0) const;
    const std::string& AsText() const { return text_; }  ///< empty when it is no text
    /// A whole number above what a `long long` can hold; `AsInteger` doesn't answer it.
    bool IsHuge() const { return huge_; }
    unsigned long long AsHuge() const { return static_cast<unsigned long long>(integer_); }

    /// Of a list or an object; 0 for everything else.
    std::size_t Size() const { return items_.size(); }
    /// The element or member with this number, or a null value.
    const JsonValue& operator[](std::size_t index) const;
    /// What the member with this number is called.
    const std::string& NameAt(std::size_t index) const { return names_[index]; }
    /// The member with this name, or a null value.
    const JsonValue& operator[](std::string_view name) const;
    bool Has(std::string_view name) const;
    std::vector<JsonValue>::const_iterator begin() const { return items_.begin(); }
    std::vector<JsonValue>::const_iterator end() const { return items_.end(); }

    /// Both answer the value in its new place.
    JsonValue& Add(JsonValue element);
    JsonValue& Add(std::string name, JsonValue member);

private:
    explicit JsonValue(Type type) : type_(type) {}

    Type type_ = Type::Null;
    bool huge_ = false;
    union {
        long long integer_ = 0;
        double number_;
    };
    std::string text_;
    std::vector<JsonValue> items_;
    std::vector<std::string> names_;  ///< of the items, in an object
};

/// Null when the text is no JSON; `error` then says why, with line and column, and is empty otherwise.
/// Byte-order marks and invisible characters between the values are skipped.
JsonValue ParseJson(std::string_view text, std::string* error = nullptr);

template <class T>
std::string WriteJson(const T& object, JsonLayout layout)
{
    Fields fields(layout);
    fields.open_.push_back(Fields::Address(object));
    fields.Write(object);
    return std::move(fields.text_);
}

/// Fills what is there, as told at `Fields`. `place` names the file in the log; without one nothing
/// is logged. False when nothing could be read.
template <class T>
bool ReadJsonValue(const JsonValue& json, T& object, std::string_view place)
{
    Fields fields(json, place);
    return fields.Read(object);
}

/// Logs why text isn't JSON.
bool ParseJsonOrLog(std::string_view text, JsonValue& json, std::string_view place);

template <class T>
bool ReadJson(std::string_view text, T& object, std::string_view place)
{
    JsonValue json;
    return ParseJsonOrLog(text, json, place) && ReadJsonValue(json, object, place);
}

/// Adds the text in quotes, with everything escaped that JSON wants escaped.
void AppendQuoted(std::string& out, std::string_view text);

}  // namespace engine
