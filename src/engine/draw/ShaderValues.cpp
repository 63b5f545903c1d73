/*
 * Keeps named shader values and turns their names into numbers that are quick to compare. The
 * first six names have fixed numbers and live in place in common_, with a bit in set for each one
 * written; other values lie in sorted lists behind data_. Copies share data_, so writes to it go
 * through Edit, which first gives the writer its own copy and forgets the stored hash. Merge then
 * lays the in-place values of a block over those of a material.
 */
#include "engine/draw/ShaderValues.h"

#include <algorithm>
#include <bit>
#include <deque>
#include <map>
#include <mutex>

#include "engine/draw/ShaderInput.h"

namespace engine {
namespace {

/// The first names, in the order of their bits in `Common::set`.
enum CommonProperty { kDimmed, kDimmedFill, kRotation, kStencil, kStencilComp, kStencilOp, kCommonCount };

// The map's keys are views into the strings of the deque. A deque doesn't move its elements when
// it grows at the end, so the keys stay valid, and so do the references that PropertyId::Name
// hands out.
struct Names {
    std::mutex mutex;
    std::deque<std::string> all;
    std::map<std::string_view, int> indices;

    // The order has to match CommonProperty, because a name's number is its place in the table:
    // "_Stencil" comes fourth and gets 3, which is kStencil.
    Names()
    {
        for (const char* name : {"_Dimmed", "_DimmedFill", "_Rotation", "_Stencil", "_StencilComp", "_StencilOp"})
            Add(name);
    }
    // The name must not be in the table yet, and once the table is in use the caller has to hold
    // the mutex.
    int Add(std::string_view name)
    {
        all.emplace_back(name);
        // The key has to view the stored string; the one passed in may be gone after the call.
        return indices[all.back()] = int(all.size()) - 1;
    }
};

Names& AllNames()
{
    static Names* names = new Names;  // never freed: statics elsewhere hold ids until the very end
    return *names;
}

template <class Value>
auto Find(const std::vector<std::pair<PropertyId, Value>>& entries, PropertyId id)
{
    return std::find_if(entries.begin(), entries.end(), [id](const auto& entry) { return entry.first == id; });
}

// Keeps the entries sorted by id, with each id once. Thus the same values give the same hash, in
// whatever order they were set.
template <class Value>
void Put(std::vector<std::pair<PropertyId, Value>>& entries, PropertyId id, Value value)
{
    const auto at = std::lower_bound(entries.begin(), entries.end(), id,
                                     [](const auto& entry, PropertyId wanted) { return entry.first < wanted; });
    if (at != entries.end() && at->first == id)
        at->second = std::move(value);
    else
        entries.insert(at, {id, std::move(value)});
}

}  // namespace

PropertyId::PropertyId(std::string_view name)
{
    Names& names = AllNames();
    // One lock spans the search and the addition, so two threads that bring the same new name get
    // the same number.
    std::scoped_lock lock(names.mutex);
    const auto known = names.indices.find(name);
    index_ = known != names.indices.end() ? known->second : names.Add(name);
}

const std::string& PropertyId::Name() const
{
    Names& names = AllNames();
    std::scoped_lock lock(names.mutex);
    return names.all[std::size_t(index_)];
}

// Covers only what lies in data_, not the six values held in place. Textures count by address, not
// by their pixels, and floats by their bits, so 0 and -0 differ.
std::uint64_t ShaderValues::Data::Hash() const
{
    if (hash)
        return hash;
    std::uint64_t h = 0xcbf29ce484222325;
    const auto add = [&h](std::uint64_t value) {
        h = (h ^ value) * 0x9e3779b97f4a7c15;
        h ^= h >> 32;
    };
    const auto addVector = [&add](Vector4 v) {
        add(std::uint64_t(std::bit_cast<std::uint32_t>(v.x)) << 32 | std::bit_cast<std::uint32_t>(v.y));
        add(std::uint64_t(std::bit_cast<std::uint32_t>(v.z)) << 32 | std::bit_cast<std::uint32_t>(v.w));
    };
    for (const auto& [id, value] : vectors) {
        add(std::uint64_t(id.Index()));
        addVector(value);
    }
    for (const auto& [id, list] : lists) {
        // The length goes in with the id, so that it is fixed which of the following vectors
        // belong to this list.
        add(std::uint64_t(id.Index()) | 1ull << 32 | std::uint64_t(list.size()) << 33);
        for (const Vector4& value : list)
            addVector(value);
    }
    for (const auto& [id, texture] : textures) {
        add(std::uint64_t(id.Index()) | 2ull << 32);
        add(reinterpret_cast<std::uintptr_t>(texture.get()));
    }
    for (const PropertyId id : keywords)
        add(std::uint64_t(id.Index()) | 3ull << 32);
    // The lowest bit is forced on because 0 means that the hash isn't known.
    return hash = h | 1;
}

// Makes data_ exist and belong to this object alone. Iterators into the old data must not be used
// afterwards, since data_ may now point to a copy.
ShaderValues::Data& ShaderValues::Edit()
{
    if (!data_)
        data_ = std::make_shared<Data>();
    else if (data_.use_count() > 1)
        data_ = std::make_shared<Data>(*data_);
    data_->hash = 0;
    return *data_;
}

void ShaderValues::SetVector(PropertyId id, Vector4 value)
{
    // Limits before converting, as a float outside the range of the byte has no defined result:
    // 300 becomes 255, -1 becomes 0 and 2.7 becomes 2.
    const auto byte = [&value] { return std::uint8_t(std::clamp(value.x, 0.0f, 255.0f)); };
    switch (id.Index()) {
        case kDimmed:
            common_.dimmed = value.x;
            break;
        case kDimmedFill:
            common_.dimmedFill = {value.x, value.y, value.z, value.w};
            break;
        case kRotation:
            common_.rotation = {value.x, value.y};
            break;
        case kStencil:
            common_.stencil = byte();
            break;
        case kStencilComp:
            common_.stencilComp = byte();
            break;
        case kStencilOp:
            common_.stencilOp = byte();
            break;
        default:
            // An unchanged value returns before Edit, so shared data stays shared and the hash
            // stays known. Has is asked too, because an unset name reads as 0 and setting it to 0
            // must still leave an entry.
            if (!Has(id) || GetVector(id) != value)
                Put(Edit().vectors, id, value);
            return;
    }
    common_.set |= std::uint8_t(1 << id.Index());
}

void ShaderValues::SetColors(PropertyId id, std::span<const Color> values)
{
    std::vector<Vector4> list;
    list.reserve(values.size());
    for (const Color& color : values)
        list.push_back({color.r, color.g, color.b, color.a});
    if (data_) {
        const auto old = Find(data_->lists, id);
        if (old != data_->lists.end() && old->second == list)
            return;
    }
    Put(Edit().lists, id, std::move(list));
}

// Doesn't compare with the old texture, so each call goes through Edit. A null texture is stored
// as well; Has is then true while GetTexture gives null.
void ShaderValues::SetTexture(PropertyId id, std::shared_ptr<const Texture> texture)
{
    Put(Edit().textures, id, std::move(texture));
}

// Keywords don't count here; they are asked for with IsKeywordEnabled.
bool ShaderValues::Has(PropertyId id) const
{
    if (id.Index() < kCommonCount)
        return common_.set >> id.Index() & 1;
    return data_ && (Find(data_->vectors, id) != data_->vectors.end() || Find(data_->lists, id) != data_->lists.end() ||
                     Find(data_->textures, id) != data_->textures.end());
}

Vector4 ShaderValues::GetVector(PropertyId id) const
{
    switch (id.Index()) {
        case kDimmed:
            return {common_.dimmed};
        case kDimmedFill:
            return {common_.dimmedFill.r, common_.dimmedFill.g, common_.dimmedFill.b, common_.dimmedFill.a};
        case kRotation:
            return {common_.rotation.x, common_.rotation.y};
        case kStencil:
            return {float(common_.stencil)};
        case kStencilComp:
            return {float(common_.stencilComp)};
        case kStencilOp:
            return {float(common_.stencilOp)};
        default:
            break;
    }
    if (!data_)
        return {};
    const auto entry = Find(data_->vectors, id);
    return entry != data_->vectors.end() ? entry->second : Vector4{};
}

Color ShaderValues::GetColor(PropertyId id) const
{
    const Vector4 v = GetVector(id);
    return {v.x, v.y, v.z, v.w};
}

std::vector<Color> ShaderValues::GetColors(PropertyId id) const
{
    std::vector<Color> colors;
    if (!data_)
        return colors;
    if (const auto entry = Find(data_->lists, id); entry != data_->lists.end())
        for (const Vector4& v : entry->second)
            colors.push_back({v.x, v.y, v.z, v.w});
    return colors;
}

std::shared_ptr<const Texture> ShaderValues::GetTexture(PropertyId id) const
{
    if (!data_)
        return nullptr;
    const auto entry = Find(data_->textures, id);
    return entry != data_->textures.end() ? entry->second : nullptr;
}

void ShaderValues::SetKeyword(PropertyId id, bool on)
{
    if (IsKeywordEnabled(id) == on)
        return;
    // Edit comes before the search, so that the position belongs to the list that is written to.
    // Inserting there keeps the order that binary_search relies on.
    std::vector<PropertyId>& keywords = Edit().keywords;
    if (on)
        keywords.insert(std::lower_bound(keywords.begin(), keywords.end(), id), id);
    else
        std::erase(keywords, id);
}

bool ShaderValues::IsKeywordEnabled(PropertyId id) const
{
    return data_ && std::binary_search(data_->keywords.begin(), data_->keywords.end(), id);
}

std::vector<std::string> ShaderValues::EnabledKeywords() const
{
    std::vector<std::string> names;
    if (data_)
        for (const PropertyId id : data_->keywords)
            names.push_back(id.Name());
    return names;
}

// Takes over one kind of value for each name: a vector goes before a list, and a list before a
// texture. Names that the source lacks keep their value here, and keywords are left alone.
void ShaderValues::CopyIfKnown(const ShaderValues& from, const std::vector<PropertyId>& known)
{
    for (const PropertyId id : known) {
        if (!from.Has(id))
            continue;
        // The source's data_ can't be null past the first test: Has was true, and for a later name
        // that takes an entry in data_.
        if (id.Index() < kCommonCount || Find(from.data_->vectors, id) != from.data_->vectors.end())
            SetVector(id, from.GetVector(id));
        else if (const auto list = Find(from.data_->lists, id); list != from.data_->lists.end())
            SetColors(id, from.GetColors(id));
        else
            SetTexture(id, from.GetTexture(id));
    }
}

// Goes by the bits in set and not by the values, so a block can also set something back to 0. If
// it sets only "_Stencil", the comparison and the operation still come from the material. The set
// of the result remains that of the material.
ShaderInput::Common ShaderInput::Merge(const ShaderValues* material, const ShaderValues* block)
{
    Common merged = material ? material->common_ : Common{};
    if (!block || !block->common_.set)
        return merged;
    const Common& own = block->common_;
    if (own.set >> kDimmed & 1)
        merged.dimmed = own.dimmed;
    if (own.set >> kDimmedFill & 1)
        merged.dimmedFill = own.dimmedFill;
    if (own.set >> kRotation & 1)
        merged.rotation = own.rotation;
    if (own.set >> kStencil & 1)
        merged.stencil = own.stencil;
    if (own.set >> kStencilComp & 1)
        merged.stencilComp = own.stencilComp;
    if (own.set >> kStencilOp & 1)
        merged.stencilOp = own.stencilOp;
    return merged;
}

ShaderValues& GlobalShaderValues()
{
    static ShaderValues values;
    return values;
}

}  // namespace engine
