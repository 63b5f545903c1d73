/*
 * Does the part of reading and writing JSON that doesn't depend on the member's type; the
 * templates in the header choose which of these methods to call. Writing appends to text_, where
 * Open, Element, Name and Close keep brackets, commas and indentation right. Reading follows a
 * chain of Steps from the root to the current value, while next_ marks the member whose turn it
 * is. A value that doesn't fit ends in Wrong, which logs its path and answers false.
 */
#include "engine/json/Fields.h"

#include <fmt/core.h>

#include <charconv>
#include <cmath>

#include "engine/base/Log.h"
#include "engine/base/Math.h"
#include "engine/json/Json.h"

namespace engine {
namespace {

constexpr int kMostWarnings = 20;  // of one file, so that a damaged one can't flood the log

template <class T>
void AppendNumber(std::string& out, T value)
{
    // JSON has no form for NaN or infinity; ReadNumber meets the null again and leaves the old
    // value alone.
    if (!std::isfinite(value)) {
        out += "null";
        return;
    }
    // Plain digits wherever people would write them: 100000 rather than 1e+05.
    const T size = std::abs(value);
    const bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    // Within the bounds above, the shortest form takes about two dozen characters, so the result
    // needs no check.
    char digits[64];
    const auto end = std::to_chars(digits, digits + sizeof digits, value,
                                   plain ? std::chars_format::fixed : std::chars_format::scientific);
    out.append(digits, end.ptr);
}

std::string Shown(const JsonValue& value)
{
    switch (value.GetType()) {
        case JsonValue::Type::List:
            return fmt::format("a list of {}", value.Size());
        case JsonValue::Type::Object:
            return "an object";
        case JsonValue::Type::Text:
            if (value.AsText().size() > 40)
                return "a long text";
            [[fallthrough]];
        default:
            return WriteJson(value, JsonLayout::OneLine);
    }
}

}  // namespace

// Looks up the value through the step that is still current, or the root, and only then takes its
// place. Steps live on the stack and must end in reverse order, since each destructor puts its
// outer one back.
Fields::Step::Step(Fields& fields, std::size_t index)
    : fields(fields), outer(fields.step_), value((outer ? outer->value : *fields.root_)[index]), index(index)
{
    fields.step_ = this;
}

Fields::Fields(JsonLayout layout) : reading_(false), layout_(layout) {}

// Keeps a pointer and a view, so both the JSON and the text of the place must outlive this object.
Fields::Fields(const JsonValue& json, std::string_view place) : reading_(true), root_(&json), place_(place) {}

Fields::~Fields()
{
    // With 25 misfits, 20 were logged one by one and this reports the other 5.
    if (wrong_ > kMostWarnings && !place_.empty())
        Log::Warning(fmt::format("{}: {} more values don't fit", place_, wrong_ - kMostWarnings));
}

void Fields::Element()
{
    if (!first_)
        text_ += layout_ == JsonLayout::Indented ? "," : ", ";
    first_ = false;
    if (layout_ == JsonLayout::Indented) {
        text_ += '\n';
        text_.append(2 * depth_, ' ');
    }
}

void Fields::Name(std::string_view name)
{
    Element();
    AppendQuoted(text_, name);
    text_ += ": ";
}

void Fields::Open(char bracket)
{
    text_ += bracket;
    ++depth_;
    first_ = true;
}

void Fields::Close(char bracket)
{
    --depth_;
    // If first_ is still set, nothing was written inside, and the brackets stay together as [] or
    // {}.
    if (!first_ && layout_ == JsonLayout::Indented) {
        text_ += '\n';
        text_.append(2 * depth_, ' ');
    }
    text_ += bracket;
    // The closed list or object is itself an element of the one around it, so whatever follows
    // there needs a comma.
    first_ = false;
}

void Fields::WriteNumber(float value)
{
    AppendNumber(text_, value);
}
void Fields::WriteNumber(double value)
{
    AppendNumber(text_, value);
}
void Fields::WriteText(std::string_view value)
{
    AppendQuoted(text_, value);
}

void Fields::WriteValue(const JsonValue& value)
{
    switch (value.GetType()) {
        case JsonValue::Type::Null:
            return Raw("null");
        case JsonValue::Type::Bool:
            return Raw(value.AsBool() ? "true" : "false");
        case JsonValue::Type::Integer:
            return Raw(value.IsHuge() ? Digits(value.AsHuge()) : Digits(value.AsInteger()));
        case JsonValue::Type::Number:
            return WriteNumber(value.AsNumber());
        case JsonValue::Type::Text:
            return WriteText(value.AsText());
        case JsonValue::Type::List:
            Open('[');
            for (const JsonValue& element : value) {
                Element();
                WriteValue(element);
            }
            return Close(']');
        case JsonValue::Type::Object:
            Open('{');
            for (std::size_t i = 0; i < value.Size(); ++i) {
                Name(value.NameAt(i));
                WriteValue(value[i]);
            }
            return Close('}');
    }
}

void Fields::WriteLink(const void* asset)
{
    const std::string address = AddressOfAsset(asset);
    address.empty() ? Raw("null") : WriteText(address);
}

void Fields::MissingKind(const char* className)
{
    Log::Error(fmt::format("JSON: {} isn't among the kinds of its base class, so null is written", className));
    // The name is already written, so some value has to follow or the text would no longer be
    // JSON.
    Raw("null");
}

static const JsonValue& Current(const JsonValue* root, const auto* step)
{
    return step ? step->value : *root;
}

bool Fields::IsNext(std::string_view name) const
{
    // Looks at one member, not the whole object; this is what makes the file's order decide when
    // setters run.
    const JsonValue& object = Current(root_, step_);
    return next_ < object.Size() && object.NameAt(next_) == name;
}

bool Fields::IsNull() const
{
    return Current(root_, step_).IsNull();
}
bool Fields::IsText() const
{
    return Current(root_, step_).IsText();
}
AnyAsset Fields::FindLink() const
{
    return FindLinkedAsset(Current(root_, step_).AsText());
}
// Unlike IsNull and IsText, this logs a warning when the answer is no.
bool Fields::IsObject()
{
    return Current(root_, step_).IsObject() || Wrong("an object");
}
bool Fields::IsList()
{
    return Current(root_, step_).IsList() || Wrong("a list");
}

bool Fields::IsList(std::size_t size)
{
    const JsonValue& value = Current(root_, step_);
    return (value.IsList() && value.Size() == size) || Wrong(fmt::format("a list of {}", size));
}

std::size_t Fields::Size() const
{
    return Current(root_, step_).Size();
}
std::string_view Fields::KeyText() const
{
    // A name belongs to the object around the value, so this works only inside a Step.
    return Current(root_, step_->outer).NameAt(step_->index);
}
std::string_view Fields::KindName() const
{
    return Current(root_, step_)["type"].AsText();
}

bool Fields::ReadKeyNumber(unsigned long long& bits, long long min, unsigned long long max)
{
    const std::string_view key = KeyText();
    const char* end = key.data() + key.size();
    long long number = 0;
    auto result = std::from_chars(key.data(), end, number);
    bool fits =
        result.ec == std::errc() && number >= min && (number < 0 || static_cast<unsigned long long>(number) <= max);
    bits = static_cast<unsigned long long>(number);
    // Whole numbers above the signed range get a second try as unsigned: "18446744073709551615"
    // fails above and passes here if max allows. A negative one that is too small fails again,
    // since the unsigned form takes no minus sign.
    if (result.ec == std::errc::result_out_of_range) {
        result = std::from_chars(key.data(), end, bits);
        fits = result.ec == std::errc() && bits <= max;
    }
    // The number has to fill the whole name, so "12a" is refused.
    return (fits && result.ptr == end) || Wrong(fmt::format("a name that is a whole number from {} to {}", min, max));
}

bool Fields::ReadBool(bool& value)
{
    const JsonValue& json = Current(root_, step_);
    if (json.GetType() != JsonValue::Type::Bool)
        return Wrong("true or false");
    value = json.AsBool();
    return true;
}

bool Fields::ReadInteger(unsigned long long& bits, long long min, unsigned long long max)
{
    const JsonValue& json = Current(root_, step_);
    bool fits = false;
    if (json.IsHuge()) {
        bits = json.AsHuge();
        fits = bits <= max;
    } else {
        // Two answers for "no whole number" tell it from a number that happens to be the same.
        const long long number = json.AsInteger(0);
        bits = static_cast<unsigned long long>(number);
        // Negative numbers are compared with min alone: as unsigned bits, -5 would be larger than
        // any max of a signed type. The caller's cast turns the bits back into -5.
        fits = number == json.AsInteger(1) && number >= min && (number < 0 || bits <= max);
    }
    return fits || Wrong(fmt::format("a whole number from {} to {}", min, max));
}

bool Fields::ReadNumber(double& value)
{
    const JsonValue& json = Current(root_, step_);
    if (json.IsNull())
        return false;  // how NaN is written: not worth a warning, and nothing to take over either
    if (!json.IsNumber() || !std::isfinite(json.AsNumber()))
        return Wrong("a number");
    value = json.AsNumber();
    return true;
}

bool Fields::ReadNumber(float& value)
{
    double wide = 0;
    if (!ReadNumber(wide))
        return false;
    // The shortest form of the largest float lies a little above it, and has to come back as that float.
    if (std::abs(wide) >= 0x1.ffffffp127)
        return Wrong("a smaller number");
    // The bound above is halfway between the largest float and 2^128, so what is left rounds to a
    // finite float.
    value = static_cast<float>(wide);
    return true;
}

bool Fields::ReadText(std::string& value)
{
    const JsonValue& json = Current(root_, step_);
    if (!json.IsText() && !json.IsNull())
        return Wrong("a text");
    value = json.AsText();
    return true;
}

bool Fields::ReadValue(JsonValue& value)
{
    value = Current(root_, step_);
    return true;
}

bool Fields::ReadObject(void* object, Describer describe)
{
    if (!IsObject())
        return false;
    // The file's order counts, since setters can depend on each other. Each round takes the members that follow each
    // other as described, which is all of them in a file of our own; a round that takes none has met an unknown one.
    const std::size_t outerNext = std::exchange(next_, 0);
    // If a, b, c are described and the file has c, a, b, the first round takes c and the second a
    // and b. Each round moves next_ by at least one, so the loop ends even when no name is known.
    while (next_ < Size()) {
        const std::size_t before = next_;
        describe(*this, object);
        if (next_ == before)
            ++next_;
    }
    // All levels share next_; without this the object around it would go on at the wrong member.
    next_ = outerNext;
    return true;
}

bool Fields::Wrong(std::string_view expected)
{
    // Counts even what it doesn't log, for the sum in the destructor. The answer is false in every
    // case, so callers can return it directly.
    if (++wrong_ > kMostWarnings || place_.empty())
        return false;
    std::string path;
    // Goes from the innermost step outwards and puts each part in front, giving a path like
    // /items/2/price: names for members, indices for elements of lists.
    for (const Step* step = step_; step; step = step->outer) {
        const JsonValue& outer = Current(root_, step->outer);
        path.insert(0, "/" + (outer.IsObject() ? outer.NameAt(step->index) : std::to_string(step->index)));
    }
    Log::Warning(fmt::format("{}: {}: expected {}, found {}", place_, path.empty() ? "/" : path, expected,
                             Shown(Current(root_, step_))));
    return false;
}

// The names here and below are the file format: after a change, the member in an existing file is
// skipped as unknown and the old value stays.
void Describe(Fields& f, Vector2& v)
{
    f("x", v.x)("y", v.y);
}
void Describe(Fields& f, Vector3& v)
{
    f("x", v.x)("y", v.y)("z", v.z);
}
void Describe(Fields& f, Vector4& v)
{
    f("x", v.x)("y", v.y)("z", v.z)("w", v.w);
}
void Describe(Fields& f, Color& c)
{
    f("r", c.r)("g", c.g)("b", c.b)("a", c.a);
}
void Describe(Fields& f, Quaternion& q)
{
    f("x", q.x)("y", q.y)("z", q.z)("w", q.w);
}
void Describe(Fields& f, Rect& r)
{
    f("x", r.x)("y", r.y)("width", r.width)("height", r.height);
}

}  // namespace engine
