/*
 * Turns JSON text into a tree of `JsonValue` and answers questions about that tree. `ParseJson`
 * first lets `Prepare` rewrite a copy of the text, then has the library's event parser call
 * `Builder`, which hangs each value into the innermost open list or object. The two passes share
 * one rule: both count the numbers in reading order, so the positions noted by the first still fit
 * in the second. Look-ups that find nothing answer a shared null value instead of failing.
 */
#include "engine/json/Json.h"

#include <fmt/core.h>

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/Log.h"

namespace engine {
namespace {

using Library = nlohmann::json;

constexpr int kDeepest = 200;  // values are read and freed by recursion, and a hostile file must not end the stack

/// What the library can't do for us: invisible characters, a limit for the depth, numbers beyond every range.
struct Prepared {
    std::string text;
    std::vector<std::size_t> endless;  ///< which of the text's numbers are too big even for a `double`
    std::string error;
};

// Both kinds take exactly three bytes in UTF-8, which `Prepare` relies on when it puts three
// spaces in their place.
bool IsInvisible(std::string_view rest)
{
    return rest.starts_with("\xEF\xBB\xBF") ||
           (rest.size() >= 3 && rest.starts_with("\xE2\x80") && rest[2] >= '\x8B' && rest[2] <= '\x8F');
}

// `from_chars` reports the same error for 1e999 and 1e-999, so the library decides: it throws
// `out_of_range` for the first and reads the second as zero. A malformed run such as 1e999- ends
// in the other exception and stays in the text, for the real parse to judge.
bool IsEndless(std::string_view number)
{
    double value = 0;
    if (std::from_chars(number.data(), number.data() + number.size(), value).ec != std::errc::result_out_of_range)
        return false;
    try {
        static_cast<void>(Library::parse(number));
        return false;  // too small rather than too big
    } catch (const Library::out_of_range&) {
        return true;
    } catch (const Library::exception&) {
        return false;
    }
}

// Each replacement keeps the length of the text, so the lines and columns in the library's
// messages also fit the source. Quoted parts are passed over: brackets, digits and invisible
// characters inside them are content.
Prepared Prepare(std::string_view source)
{
    Prepared result{std::string(source), {}, {}};
    std::string& text = result.text;
    std::size_t numbers = 0;
    int depth = 0;
    int line = 1;
    std::size_t lineStart = 0;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n') {
            ++line;
            lineStart = i + 1;
        }
        if (quoted) {
            // Skips the escaped character, or the quote in \" would end the string too early.
            if (c == '\\')
                ++i;
            else if (c == '"')
                quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == '[' || c == '{') {
            if (++depth > kDeepest) {
                result.error = fmt::format("line {}, column {}: more than {} values inside each other", line,
                                           i - lineStart + 1, kDeepest);
                return result;
            }
        } else if (c == ']' || c == '}') {
            --depth;
        } else if (c == '-' || (c >= '0' && c <= '9')) {
            // Takes the whole run of characters a number may have, without checking its grammar.
            // At the end of the text the search finds nothing, hence the `min`.
            const std::size_t end = std::min(text.find_first_not_of("+-.0123456789eE", i), text.size());
            if (IsEndless(std::string_view(text).substr(i, end - i))) {
                result.endless.push_back(numbers);
                // The library would reject such a number, so a zero padded with spaces stands in
                // for it. From [1, 1e999] comes [1, 0    ] and `endless` holds 1, the index of the
                // second number.
                text.replace(i, end - i, end - i, ' ');
                text[i] = '0';
            }
            ++numbers;
            // The loop's own `++i` then lands on the first character after the number.
            i = end - 1;
        } else if (IsInvisible(std::string_view(text).substr(i))) {
            text.replace(i, 3, "   ");
        }
    }
    return result;
}

/// Builds the tree from what the library finds.
class Builder : public nlohmann::json_sax<Library> {
public:
    explicit Builder(const std::vector<std::size_t>& endless) : endless_(endless) {}

    JsonValue root;
    std::string error;

    bool null() override { return Put(nullptr); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(number_integer_t value) override { return PutNumber(value); }
    bool number_unsigned(number_unsigned_t value) override { return PutNumber(value); }
    bool number_float(number_float_t value, const string_t&) override { return PutNumber(value); }
    bool string(string_t& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    // Kept until `Place` takes it with the member's value. A nested object uses up its own name
    // when it opens, before its first key arrives, so one name is enough.
    bool key(string_t& name) override
    {
        name_ = std::move(name);
        return true;
    }
    bool start_object(std::size_t) override { return Enter(JsonValue::Object()); }
    bool start_array(std::size_t) override { return Enter(JsonValue::List()); }
    bool end_object() override { return Leave(); }
    bool end_array() override { return Leave(); }
    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& problem) override
    {
        // Drops what the library writes before the position. A message without a position is kept
        // whole.
        const std::string_view text = problem.what();
        const std::size_t line = text.find("line ");
        error = text.substr(line == text.npos ? 0 : line);
        return false;
    }

private:
    template <class T>
    bool PutNumber(T value)
    {
        // `endless_` is in ascending order, so comparing with its next entry is enough. Each
        // number must pass through here, or the count would drift from the one in `Prepare`.
        const bool endless = nextEndless_ < endless_.size() && endless_[nextEndless_] == numbers_;
        ++numbers_;
        if (!endless)
            return Put(value);
        ++nextEndless_;
        return Put(HUGE_VAL);
    }

    bool Put(JsonValue value)
    {
        Place(std::move(value));
        return true;
    }

    bool Enter(JsonValue value)
    {
        // The values around it don't grow while it is open, so the pointers hold.
        open_.push_back(&Place(std::move(value)));
        return true;
    }

    bool Leave()
    {
        open_.pop_back();
        return true;
    }

    JsonValue& Place(JsonValue value)
    {
        if (open_.empty())
            return root = std::move(value);
        JsonValue& outer = *open_.back();
        return outer.IsObject() ? outer.Add(std::move(name_), std::move(value)) : outer.Add(std::move(value));
    }

    const std::vector<std::size_t>& endless_;
    std::size_t nextEndless_ = 0;
    std::size_t numbers_ = 0;
    std::vector<JsonValue*> open_;
    std::string name_;
};

// One null value for the whole program, so the references to it stay valid and look-ups can be
// chained through missing members.
const JsonValue& Nothing()
{
    static const JsonValue nothing{};
    return nothing;
}

}  // namespace

double JsonValue::AsNumber(double otherwise) const
{
    if (type_ == Type::Number)
        return number_;
    if (type_ != Type::Integer)
        return otherwise;
    // A huge value is stored with its bits in a signed integer; 18446744073709551615 would come
    // out as -1 without `AsHuge`.
    return huge_ ? static_cast<double>(AsHuge()) : static_cast<double>(integer_);
}

long long JsonValue::AsInteger(long long otherwise) const
{
    if (type_ == Type::Integer && !huge_)
        return integer_;
    // This is 2 to the 63rd, which a `double` holds exactly, while the largest `long long` would
    // be rounded up to it. So the lower edge belongs to the range and the upper one doesn't.
    // Infinity and NaN fail these comparisons and never reach the cast.
    const double edge = 9223372036854775808.0;
    if (type_ == Type::Number && number_ >= -edge && number_ < edge && number_ == std::trunc(number_))
        return static_cast<long long>(number_);
    return otherwise;
}

const JsonValue& JsonValue::operator[](std::size_t index) const
{
    return index < items_.size() ? items_[index] : Nothing();
}

const JsonValue& JsonValue::operator[](std::string_view name) const
{
    // As everywhere in JSON, the last one of the same name counts.
    for (std::size_t i = names_.size(); i-- > 0;)
        if (names_[i] == name)
            return items_[i];
    return Nothing();
}

// Tells a member that holds null from one that is missing; `operator[]` answers a null value for
// both.
bool JsonValue::Has(std::string_view name) const
{
    return std::find(names_.begin(), names_.end(), name) != names_.end();
}

// The answered reference holds only until the next `Add` to the same value, which may move the
// items.
JsonValue& JsonValue::Add(JsonValue element)
{
    return items_.emplace_back(std::move(element));
}

// Names and items share their index, so an object must be filled through this overload alone.
// Duplicates are kept: after a=1 and a=2 the size is 2, and looking up a gives 2.
JsonValue& JsonValue::Add(std::string name, JsonValue member)
{
    names_.push_back(std::move(name));
    return items_.emplace_back(std::move(member));
}

JsonValue ParseJson(std::string_view text, std::string* error)
{
    // Must outlive `builder`, which keeps a reference to `endless`.
    const Prepared prepared = Prepare(text);
    Builder builder(prepared.endless);
    if (prepared.error.empty())
        Library::sax_parse(prepared.text, &builder);
    const std::string& problem = prepared.error.empty() ? builder.error : prepared.error;
    // Written on success too, which clears an old message. It is also what tells the valid text
    // null from a failure, as both give a null value.
    if (error)
        *error = problem;
    // After an error the half-built tree is dropped.
    return problem.empty() ? std::move(builder.root) : JsonValue();
}

// `json` is overwritten in either case; after a failure it is null, not what it held before.
bool ParseJsonOrLog(std::string_view text, JsonValue& json, std::string_view place)
{
    std::string error;
    json = ParseJson(text, &error);
    if (!error.empty())
        Log::Warning(fmt::format("{}: no JSON: {}", place, error));
    return error.empty();
}

void AppendQuoted(std::string& out, std::string_view text)
{
    // Where `char` is signed, bytes beyond ASCII compare as less than a space and take the slower
    // way as well.
    const bool plain = std::all_of(text.begin(), text.end(), [](char c) { return c >= ' ' && c != '"' && c != '\\'; });
    if (plain)
        out.append(1, '"').append(text).append(1, '"');
    else
        out += Library(std::string(text)).dump(-1, ' ', false, Library::error_handler_t::replace);
}

}  // namespace engine
