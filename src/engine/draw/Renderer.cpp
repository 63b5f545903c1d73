/*
 * Collects quads and triangles between Begin and End and draws them in few calls. Adding something
 * stores its vertices, an item and the look it needs. End sorts the shown items by view, layer,
 * order and depth, joins those with equal looks, writes one list of indices, uploads it all and
 * draws. What is added between BeginMask and EndMask goes only into the stencil, when a call
 * inside that mask needs it. Views, masks, looks, items and calls refer to each other by their
 * place in the vectors, which holds until End clears them.
 */
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <bit>
#include <cassert>
#include <cstddef>
#include <vector>

#include "engine/draw/Gl.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/ShaderInput.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

/// How far a thing is drowned in "_DimmedFill" while it is dimmed: its lines stay readable.
constexpr float kDimming = 0.62f;

/// The upper half of the stencil holds a bit for each mask around a pixel; the lower half belongs to the materials.
constexpr int kMaskBits = 0xF0, kMaterialBits = 0x0F, kDeepestMask = 4;
// One bit for each level: depth 1 gives 0x10, depth 2 gives 0x30, depth 4 gives 0xF0, and depth 0
// gives nothing.
constexpr int BitsOfDepth(int depth)
{
    return ((1 << depth) - 1) << 4;
}

/// How many calls back a thing may join others like it.
constexpr int kLookBack = 16;

// Begins inside out, so the first box added sets all four sides, and an empty one touches nothing.
struct Box {
    float left = 1e30f, bottom = 1e30f, right = -1e30f, top = -1e30f;

    void Add(const Box& o)
    {
        left = std::min(left, o.left);
        bottom = std::min(bottom, o.bottom);
        right = std::max(right, o.right);
        top = std::max(top, o.top);
    }
    // Sides that merely meet don't count, so neighbors in a row don't block each other.
    bool Touches(const Box& o) const { return left < o.right && o.left < right && bottom < o.top && o.bottom < top; }
};

/// Everything that has to be equal for things to be drawn in one call.
struct Look {
    const Shader* shader = nullptr;
    const Texture* texture = nullptr;
    // Shared, so that the values stay alive until the frame is drawn.
    std::shared_ptr<const ShaderInput::Data> material, block;
    std::uint64_t materialHash = 0, blockHash = 0;
    std::uint32_t stencil = 0;  ///< value, test and operation
    std::shared_ptr<const Texture> keepTexture;

    // The hashes stand for the contents of material and block, so two materials with equal values
    // can share a call.
    bool operator==(const Look& o) const
    {
        return shader == o.shader && texture == o.texture && materialHash == o.materialHash &&
               blockHash == o.blockHash && stencil == o.stencil;
    }
};

struct Item {
    std::uint32_t firstVertex = 0, vertexCount = 0;
    std::uint32_t firstIndex = 0, indexCount = 0;  ///< no indices: quads
    int look = 0, mask = 0, view = 0;
    int next = -1;  ///< in the same call

    // Four corners make two triangles: 8 vertices need 12 indices.
    std::uint32_t IndexCount() const { return indexCount ? indexCount : vertexCount / 4 * 6; }
};

struct Key {
    // The sequence makes each key different, so things that are equal in all else keep the order
    // in which they were added, although the sort itself doesn't promise that.
    std::uint64_t high, low;  ///< view, layer and order; z and sequence
    bool operator<(const Key& o) const { return high != o.high ? high < o.high : low < o.low; }
};

struct Call {
    int look = 0, mask = 0, view = 0;
    // The items form a chain through their `next`, in the order of drawing.
    int first = -1, last = -1;  ///< items
    std::uint32_t firstIndex = 0, indexCount = 0;
    Box box;
};

struct View {
    Matrix4 matrix;
    Rect viewport;
};

// Number 0 as parent means none around it. The depth includes the mask itself, and both ranges end
// before their last number.
struct Mask {
    int parent = 0, depth = 0, view = 0;
    int firstCall = 0, endCall = 0;
    int firstItem = 0, endItem = 0;
};

/// Keeps the order of signed numbers.
std::uint32_t Ordered(int value)
{
    // Turning the sign bit around makes unsigned comparison work: -1 becomes 0x7FFFFFFF, 0 becomes
    // 0x80000000.
    return std::uint32_t(value) ^ 0x80000000u;
}
std::uint32_t Ordered(float value)
{
    const auto bits = std::bit_cast<std::uint32_t>(value + 0.0f);  // no negative zero
    // The bits of negative floats grow as the value falls, so all are turned around; positive ones
    // only get the top bit and come after them.
    return bits & 0x80000000u ? ~bits : bits | 0x80000000u;
}

GLenum Test(int comparison)
{
    constexpr GLenum tests[] = {GL_ALWAYS,  GL_NEVER,    GL_LESS,   GL_EQUAL, GL_LEQUAL,
                                GL_GREATER, GL_NOTEQUAL, GL_GEQUAL, GL_ALWAYS};
    // Numbers outside the table count as no test, so a wrong value hides nothing.
    return comparison >= 0 && comparison <= 8 ? tests[comparison] : GL_ALWAYS;
}

GLenum Operation(int operation)
{
    constexpr GLenum operations[] = {GL_KEEP, GL_ZERO,   GL_REPLACE,   GL_INCR,
                                     GL_DECR, GL_INVERT, GL_INCR_WRAP, GL_DECR_WRAP};
    return operation >= 0 && operation <= 7 ? operations[operation] : GL_KEEP;
}

}  // namespace

// The channels are multiplied by alpha, as the blending in DrawCalls expects, with red in the
// lowest byte. Full red at alpha 0.5 gives 128 for red and for alpha: 0x80000080.
std::uint32_t PackColor(Color color)
{
    const float alpha = Clamp01(color.a);
    const auto byte = [](float value) { return std::uint32_t(value * 255 + 0.5f); };
    return byte(Clamp01(color.r) * alpha) | byte(Clamp01(color.g) * alpha) << 8 | byte(Clamp01(color.b) * alpha) << 16 |
           byte(alpha) << 24;
}

struct Renderer::State {
    RenderTarget* target = nullptr;
    Color clear;
    std::shared_ptr<const Material> finalPass;
    std::unique_ptr<RenderTarget> scratch;
    Statistics statistics;

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> meshIndices;  ///< of what isn't made of quads, counted from its first vertex
    std::vector<Item> items;
    std::vector<Key> keys;  ///< of the items that are shown
    std::vector<View> views;
    std::vector<Mask> masks;  ///< the first one stands for none
    int openMask = 0;

    std::vector<Look> looks;
    std::vector<std::int32_t> lookTable;  ///< by hash; -1 is free
    std::vector<Call> calls;
    std::vector<std::uint32_t> indices;

    // The device generation for which the three objects below were made; 0 before the first.
    int generation = 0;
    unsigned vertexArray = 0, vertexBuffer = 0, indexBuffer = 0;
    // The mask whose bits the stencil holds now; 0 when it can't be relied on.
    int maskInPlace = 0;

    void Clear();
    int FindLook(const DrawState& state, const Shader* usual, const ShaderInput::Common& common);
    Item& AddItem(const DrawState& state, int vertexCount, const Shader* usual);
    Box BoxOf(const Item& item) const;
    void Gather();
    void Append(Call& call, int item);
    void WriteIndices();
    void Upload();
    void UseView(int view) const;
    bool UseLook(const Look& look, int view, bool cutHalf);
    void PutMask(int mask);
    void DrawCalls();
    void DrawFinalPass();
};

// Ready for the next frame. The vectors keep their memory and the table its size. Mask 0 must
// exist, since items without a mask refer to it. The final pass, the scratch target and the
// statistics stay.
void Renderer::State::Clear()
{
    vertices.clear();
    meshIndices.clear();
    items.clear();
    keys.clear();
    views.clear();
    masks.assign(1, {});
    openMask = 0;
    looks.clear();
    calls.clear();
    indices.clear();
    std::fill(lookTable.begin(), lookTable.end(), -1);
}

int Renderer::State::FindLook(const DrawState& state, const Shader* usual, const ShaderInput::Common& common)
{
    static const std::shared_ptr<ShaderInput::Data> none;
    const auto& material = state.material ? ShaderInput::DataOf(*state.material) : none;
    const auto& block = state.block ? ShaderInput::DataOf(*state.block) : none;
    const Shader* shader = state.material ? &state.material->Shader() : &Shader::Sprite();
    // The caller's shader steps in only for the plain sprite shader; a material with a shader of
    // its own keeps it.
    if (usual && shader == &Shader::Sprite())
        shader = usual;

    Look look;
    look.shader = shader;
    look.texture = state.texture;
    look.materialHash = material ? material->Hash() : 0;
    look.blockHash = block ? block->Hash() : 0;
    // A byte each for value, comparison and operation, which DrawCalls takes apart again.
    look.stencil =
        std::uint32_t(common.stencil) | std::uint32_t(common.stencilComp) << 8 | std::uint32_t(common.stencilOp) << 16;
    // Things added in a row with the same look need no search in the table.
    if (!looks.empty() && looks.back() == look)
        return int(looks.size()) - 1;

    std::uint64_t hash =
        reinterpret_cast<std::uintptr_t>(shader) * 31 + reinterpret_cast<std::uintptr_t>(state.texture);
    hash = ((hash ^ look.materialHash) * 0x9e3779b97f4a7c15 ^ look.blockHash ^ look.stencil) * 0x9e3779b97f4a7c15;
    // After the multiplication the upper bits are mixed best, and the table uses the lowest ones
    // of what is left.
    hash >>= 32;
    // At most half full, so the search below soon meets a free slot and ends. The size begins at
    // 256 and doubles, because masking the hash needs a power of two.
    if (looks.size() * 2 >= lookTable.size()) {
        std::vector<std::int32_t> larger(std::max<std::size_t>(lookTable.size() * 2, 256), -1);
        // The hashes aren't kept, so the old looks are found only from the next frame on. They just make a call more.
        lookTable = std::move(larger);
    }
    std::size_t slot = hash & (lookTable.size() - 1);
    // Different looks can meet in one slot, so the whole look is compared before moving on to the
    // next slot.
    while (lookTable[slot] >= 0) {
        if (looks[std::size_t(lookTable[slot])] == look)
            return lookTable[slot];
        slot = (slot + 1) & (lookTable.size() - 1);
    }
    // Only a new look takes shares in its data; the comparison above does without them.
    look.material = material;
    look.block = block;
    if (state.texture) {
        // The state has a bare pointer. This keeps the texture alive until End, even if its owner
        // lets go of it earlier, and requires that it is held by a shared pointer.
        look.keepTexture = state.texture->weak_from_this().lock();
        assert(look.keepTexture);
    }
    lookTable[slot] = int(looks.size());
    looks.push_back(std::move(look));
    return lookTable[slot];
}

// Adds an item with its vertices and fills in what the material decides; the caller writes the
// rest. The reference, like pointers into the vertices, holds only until something else is added.
Item& Renderer::State::AddItem(const DrawState& state, int vertexCount, const Shader* usual)
{
    assert(target && !views.empty());
    const ShaderInput::Common common = ShaderInput::Merge(state.material, state.block);
    Item item;
    item.firstVertex = std::uint32_t(vertices.size());
    item.vertexCount = std::uint32_t(vertexCount);
    item.look = FindLook(state, usual, common);
    item.view = int(views.size()) - 1;
    // A mask of another view or of an earlier frame cuts nothing.
    if (state.mask > 0 && state.mask < int(masks.size()) && masks[std::size_t(state.mask)].view == item.view)
        item.mask = state.mask;
    // What belongs to an open mask gets no key, so it isn't shown itself.
    if (!openMask) {
        // View in the top 8 bits, then 16 for the layer with its sign turned around, then the
        // order. The depth is inverted, so a larger z is drawn first and lies behind. The lowest
        // 32 bits are the number of the item, which Gather reads back.
        keys.push_back({std::uint64_t(item.view) << 56 | std::uint64_t(std::uint16_t(state.layer) ^ 0x8000u) << 32 |
                            Ordered(state.order),
                        std::uint64_t(~Ordered(state.z)) << 32 | items.size()});
    }
    Vertex corner;
    corner.extra = common.rotation;
    if (common.dimmed > 0) {
        const Color fill = common.dimmedFill;
        const float amount = Clamp01(common.dimmed) * fill.a * kDimming;
        // The color in the lower three bytes and its strength in the top one: fully dimmed with an
        // opaque fill gives 0.62 * 255, rounded to 158.
        corner.dimming = (PackColor(fill.WithAlpha(1)) & 0xFFFFFF) | std::uint32_t(amount * 255 + 0.5f) << 24;
    }
    vertices.resize(vertices.size() + std::size_t(vertexCount), corner);
    items.push_back(item);
    return items.back();
}

Box Renderer::State::BoxOf(const Item& item) const
{
    Box box;
    for (std::uint32_t i = item.firstVertex; i < item.firstVertex + item.vertexCount; ++i) {
        const Vector2 p = vertices[i].position;
        box.left = std::min(box.left, p.x);
        box.right = std::max(box.right, p.x);
        box.bottom = std::min(box.bottom, p.y);
        box.top = std::max(box.top, p.y);
    }
    return box;
}

// An item has a single link, so it may be part of one call only.
void Renderer::State::Append(Call& call, int item)
{
    if (call.first < 0)
        call.first = item;
    else
        items[std::size_t(call.last)].next = item;
    call.last = item;
}

/// Sorts what is shown into calls. A thing joins an earlier call with the same look if nothing that it overlaps was
/// drawn in between: side by side, all cards are drawn at once, then all their texts.
void Renderer::State::Gather()
{
    for (std::size_t i = 1; i < masks.size(); ++i) {
        Mask& mask = masks[i];
        mask.firstCall = int(calls.size());
        for (int item = mask.firstItem; item < mask.endItem; ++item) {
            const Item& it = items[std::size_t(item)];
            // The first test keeps a mask from adding to the last call of the mask before it, as
            // each needs a range of its own.
            if (int(calls.size()) == mask.firstCall || calls.back().look != it.look)
                calls.push_back({it.look, 0, it.view});
            Append(calls.back(), item);
        }
        mask.endCall = int(calls.size());
    }

    // Things are often added in order already, and checking costs less than sorting.
    if (!std::is_sorted(keys.begin(), keys.end()))
        std::sort(keys.begin(), keys.end());
    // The calls of the masks come before this one, and nothing shown may join them.
    const int firstShown = int(calls.size());
    for (const Key& key : keys) {
        const int index = int(std::uint32_t(key.low));
        const Item& item = items[std::size_t(index)];
        const Box box = BoxOf(item);
        int joined = -1;
        for (int c = int(calls.size()) - 1; c >= std::max(firstShown, int(calls.size()) - kLookBack); --c) {
            const Call& call = calls[std::size_t(c)];
            if (call.view != item.view)
                break;
            // The look is compared before the overlap: within one call the later item is still
            // drawn on top, so touching that call does no harm.
            if (call.look == item.look && call.mask == item.mask) {
                joined = c;
                break;
            }
            // Going further back would put the item beneath this call. The box surrounds all items
            // of the call, so it may stop the search without need, but it misses no overlap.
            if (call.box.Touches(box))
                break;
        }
        if (joined < 0) {
            joined = int(calls.size());
            calls.push_back({item.look, item.mask, item.view});
        }
        Append(calls[std::size_t(joined)], index);
        // The call now covers more, and later items have to respect that.
        calls[std::size_t(joined)].box.Add(box);
    }
}

void Renderer::State::WriteIndices()
{
    // Each item is in exactly one call, of a mask or of what is shown, so this is the exact size.
    std::size_t total = 0;
    for (const Item& item : items)
        total += item.IndexCount();
    indices.resize(total);
    std::uint32_t* out = indices.data();
    for (Call& call : calls) {
        call.firstIndex = std::uint32_t(out - indices.data());
        // Following the chain puts the indices of a call side by side, so one draw command is
        // enough.
        for (int i = call.first; i >= 0; i = items[std::size_t(i)].next) {
            const Item& item = items[std::size_t(i)];
            if (item.indexCount) {
                // Mesh indices count from the first vertex of their item: index 2 of an item that
                // begins at 40 becomes 42.
                for (std::uint32_t k = 0; k < item.indexCount; ++k)
                    *out++ = item.firstVertex + meshIndices[item.firstIndex + k];
                continue;
            }
            for (std::uint32_t v = item.firstVertex; v < item.firstVertex + item.vertexCount; v += 4) {
                out[0] = v;
                out[1] = v + 1;
                out[2] = v + 2;
                out[3] = v;
                out[4] = v + 2;
                out[5] = v + 3;
                out += 6;
            }
        }
        call.indexCount = std::uint32_t(out - indices.data()) - call.firstIndex;
    }
}

void Renderer::State::Upload()
{
    // Objects of an earlier device are gone with it, so new ones are made without deleting. The
    // vertex array remembers the layout and the index buffer, so this is needed once for each
    // device.
    if (generation != DeviceGeneration()) {
        generation = DeviceGeneration();
        glGenVertexArrays(1, &vertexArray);
        glGenBuffers(1, &vertexBuffer);
        glGenBuffers(1, &indexBuffer);
        glBindVertexArray(vertexArray);
        glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        // Bytes are scaled to 0 to 1 for the shader, floats are passed as they are.
        const auto attribute = [](GLuint location, int count, GLenum type, std::size_t offset) {
            glEnableVertexAttribArray(location);
            glVertexAttribPointer(location, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                                  reinterpret_cast<const void*>(offset));
        };
        attribute(0, 2, GL_FLOAT, offsetof(Vertex, position));
        attribute(1, 2, GL_FLOAT, offsetof(Vertex, uv));
        attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
        attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, dimming));
        attribute(4, 2, GL_FLOAT, offsetof(Vertex, extra));
    }
    glBindVertexArray(vertexArray);
    // Unlike the index buffer, this binding isn't part of the vertex array and has to be made
    // again.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(std::uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
}

void Renderer::State::UseView(int view) const
{
    const Rect r = views[std::size_t(view)].viewport;
    const float width = float(target->Width()), height = float(target->Height());
    // The edges are rounded rather than the sizes, so neighboring views meet without a gap: halves
    // of 101 pixels are 0 to 51 and 51 to 101.
    const int left = int(std::lround(r.x * width)), right = int(std::lround(r.XMax() * width));
    // Views count from below, the rows of the target from above: the upper half of 100 rows goes
    // from 0 to 50.
    const int top = int(std::lround((1 - r.YMax()) * height)), bottom = int(std::lround((1 - r.y) * height));
    glViewport(left, top, std::max(right - left, 0), std::max(bottom - top, 0));
    // Smaller views cut what reaches out of them.
    glScissor(left, top, std::max(right - left, 0), std::max(bottom - top, 0));
}

bool Renderer::State::UseLook(const Look& look, int view, bool cutHalf)
{
    // A texture that isn't ready leaves out the whole call and is counted; the callers must not
    // draw after false.
    if (look.texture && !look.texture->CanBeShown()) {
        ++statistics.missing;
        return false;
    }
    return ShaderInput::Use(*look.shader, cutHalf, views[std::size_t(view)].matrix, look.texture, look.material.get(),
                            look.block.get());
}

/// Brings the stencil to where the bits of this mask and of those around it are all set exactly inside of them.
void Renderer::State::PutMask(int mask)
{
    // What is in place also serves the masks around it.
    for (int m = maskInPlace; m; m = masks[std::size_t(m)].parent)
        if (m == mask)
            return;

    // From the outermost mask to this one. BeginMask limits the depth, so the chain fits.
    int chain[kDeepestMask];
    for (int m = mask; m; m = masks[std::size_t(m)].parent)
        chain[masks[std::size_t(m)].depth - 1] = m;
    // Clearing respects this too, so the half that belongs to the materials survives.
    glStencilMask(kMaskBits);
    glClear(GL_STENCIL_BUFFER_BIT);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    for (int depth = 1; depth <= masks[std::size_t(mask)].depth; ++depth) {
        const Mask& m = masks[std::size_t(chain[depth - 1])];
        // Passes where the bits of the masks around are set, then writes one bit more. At depth 2
        // it looks for 0x10 and writes 0x30. At depth 1 nothing is compared, so the whole shape is
        // written.
        glStencilFunc(GL_EQUAL, BitsOfDepth(depth), GLuint(BitsOfDepth(depth - 1)));
        for (int c = m.firstCall; c < m.endCall; ++c) {
            const Call& call = calls[std::size_t(c)];
            if (UseLook(looks[std::size_t(call.look)], call.view, true))
                glDrawElements(GL_TRIANGLES, GLsizei(call.indexCount), GL_UNSIGNED_INT,
                               reinterpret_cast<const void*>(std::size_t(call.firstIndex) * 4));
        }
    }
    // The stencil write mask, test and operation are left changed; DrawCalls sets its own after
    // this.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    maskInPlace = mask;
}

void Renderer::State::DrawCalls()
{
    glBindFramebuffer(GL_FRAMEBUFFER, target->Handle());
    // The scissor and the write masks also limit clearing, so they are opened before it.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glStencilMask(0xFF);
    // Multiplied by alpha like all other colors in the target.
    glClearColor(clear.r * clear.a, clear.g * clear.a, clear.b * clear.a, clear.a);
    glClearStencil(0);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_SCISSOR_TEST);

    maskInPlace = 0;
    int view = -1;
    // Masks have their calls at the front; they are drawn by PutMask when needed, not in this
    // loop.
    const int firstShown = masks.size() > 1 ? masks.back().endCall : 0;
    for (int c = firstShown; c < int(calls.size()); ++c) {
        const Call& call = calls[std::size_t(c)];
        const Look& look = looks[std::size_t(call.look)];
        // Masks belong to a view, so the one in place is of no use to the next.
        if (call.view != view) {
            view = call.view;
            UseView(view);
            maskInPlace = 0;
        }
        const int comparison = int(look.stencil >> 8 & 0xFF), operation = int(look.stencil >> 16 & 0xFF);
        const int value = int(look.stencil & kMaterialBits);
        // 0 and 8 both mean that nothing is compared or changed.
        const bool compares = comparison != 0 && comparison != 8, writes = operation != 0 && operation != 8;
        // Without the test the driver wouldn't write to the stencil either, so it is also needed
        // for calls that only write.
        if (call.mask || compares || writes) {
            glEnable(GL_STENCIL_TEST);
            if (call.mask)
                PutMask(call.mask);
            // Outside of masks this is 0, and comparing no bits lets everything pass. At depth 2
            // with value 3 the reference is 0x33, compared in 0x30; its lower half is what
            // "replace" writes.
            const int inside = BitsOfDepth(masks[std::size_t(call.mask)].depth);
            // There is one test for both halves. In a mask only "equal" can be asked of the lower half as well; any
            // other test of a material's own takes the place of the mask.
            if (!compares)
                glStencilFunc(GL_EQUAL, inside | value, GLuint(inside));
            else if (comparison == 3)
                glStencilFunc(GL_EQUAL, inside | value, GLuint(inside | kMaterialBits));
            else
                glStencilFunc(Test(comparison), value, kMaterialBits);
            // Must follow PutMask, which writes to the upper half. From here on the material can't
            // damage the bits of the masks.
            glStencilMask(kMaterialBits);
            glStencilOp(GL_KEEP, GL_KEEP, Operation(operation));
        } else {
            glDisable(GL_STENCIL_TEST);
        }
        if (!UseLook(look, call.view, writes))
            continue;
        glDrawElements(GL_TRIANGLES, GLsizei(call.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t(call.firstIndex) * 4));
    }
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    // Nobody reads it again, so a phone needn't write it to its memory.
    const GLenum done = GL_DEPTH_STENCIL_ATTACHMENT;
    glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &done);
}

void Renderer::State::DrawFinalPass()
{
    if (!scratch)
        scratch = std::make_unique<RenderTarget>(target->Width(), target->Height());
    scratch->Resize(target->Width(), target->Height());
    // A texture can't be read while it is drawn into, so the pass goes to the scratch target and
    // is copied back. Both handles are fetched before binding, because making one binds it.
    const unsigned from = target->Handle(), to = scratch->Handle();

    const Vertex corners[] = {{{-1, -1}, {0, 1}}, {{-1, 1}, {0, 0}}, {{1, 1}, {1, 0}}, {{1, -1}, {1, 1}}};
    glBindFramebuffer(GL_FRAMEBUFFER, to);
    glViewport(0, 0, target->Width(), target->Height());
    // The result replaces what is there instead of mixing with it.
    glDisable(GL_BLEND);
    // Takes the place of the frame's vertices, which are no longer needed. It relies on the buffer
    // and the layout that Upload left bound.
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STREAM_DRAW);
    // If the material can't be used, the target keeps its picture without the pass.
    if (ShaderInput::Use(finalPass->Shader(), false, Matrix4{}, target->Color().get(),
                         ShaderInput::DataOf(*finalPass).get(), nullptr)) {
        glDrawArrays(GL_TRIANGLE_FAN, 0, 4);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, to);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, from);
        glBlitFramebuffer(0, 0, target->Width(), target->Height(), 0, 0, target->Width(), target->Height(),
                          GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glEnable(GL_BLEND);
}

Renderer::Renderer() : state_(std::make_unique<State>())
{
    state_->Clear();
}

Renderer::~Renderer()
{
    // Objects of a lost device must not be deleted by number in a new one.
    if (state_->generation && state_->generation == DeviceGeneration()) {
        glDeleteVertexArrays(1, &state_->vertexArray);
        glDeleteBuffers(1, &state_->vertexBuffer);
        glDeleteBuffers(1, &state_->indexBuffer);
    }
}

void Renderer::Begin(RenderTarget& target, Color clear)
{
    assert(!state_->target);
    state_->target = &target;
    // Once for each device, since Upload takes over its generation. End forgets the target, so it
    // is set again afterwards.
    if (GraphicsDevice::Current() && state_->generation != DeviceGeneration()) {
        Rehearse();
        state_->target = &target;
    }
    state_->clear = clear;
}

/// Draws nothing that is seen, in the ways that panels will need. Many drivers make their programs when something is
/// first drawn in a new way, and the first panel would wait for them; in the very first frame nobody notices.
void Renderer::Rehearse()
{
    const auto picture = std::make_shared<Texture>(12, 12, TextureOptions{.mipmaps = true});
    const auto letters = std::make_shared<Texture>(4, 4, TextureOptions{.format = TextureFormat::Red});
    SetView({});
    const int mask = BeginMask();
    // Nobody writes these corners, so all four stay equal and the quad covers no pixel.
    AddQuads({}, 1, &Shader::Shape());
    EndMask();
    AddQuads({.mask = mask}, 1, &Shader::Shape());
    AddQuads({.mask = mask, .texture = picture.get()}, 1, &Shader::Sprite());
    AddQuads({.mask = mask, .texture = letters.get()}, 1, &Shader::Text());
    AddQuads({.texture = picture.get()}, 1, &Shader::Overlay());
    End();
}

void Renderer::SetView(const Matrix4& viewProjection, Rect viewport)
{
    // The sort key has 8 bits for the view. Within an open mask the view must not change, because
    // a mask belongs to one.
    assert(!state_->openMask && state_->views.size() < 255);
    state_->views.push_back({viewProjection, viewport});
}

float Renderer::PixelSize() const
{
    if (!state_->target || state_->views.empty())
        return 1;
    const View& view = state_->views.back();
    // The length of the two entries also holds for a turned view. The visible range is 2 wide,
    // hence the half: a length of 0.2 on 1000 pixels is 100 pixels per unit, so a pixel measures
    // 0.01.
    const float perUnit =
        std::hypot(view.matrix.m[0], view.matrix.m[4]) * view.viewport.width * float(state_->target->Width()) / 2;
    return perUnit > 0 ? 1 / perUnit : 1;
}

std::span<Vertex> Renderer::AddQuads(const DrawState& state, int count, const Shader* usual)
{
    if (count <= 0)
        return {};
    const Item& item = state_->AddItem(state, count * 4, usual);
    // Valid until the next thing is added, which may move the vertices.
    return {&state_->vertices[item.firstVertex], item.vertexCount};
}

Renderer::Triangles Renderer::AddTriangles(const DrawState& state, int vertexCount, int indexCount, const Shader* usual)
{
    // An item without indices would be taken for quads, so nothing is added then.
    if (vertexCount <= 0 || indexCount <= 0)
        return {};
    Item& item = state_->AddItem(state, vertexCount, usual);
    item.firstIndex = std::uint32_t(state_->meshIndices.size());
    item.indexCount = std::uint32_t(indexCount);
    state_->meshIndices.resize(state_->meshIndices.size() + std::size_t(indexCount));
    // The caller has to fill both; the indices count from the first of these vertices.
    return {{&state_->vertices[item.firstVertex], item.vertexCount},
            {&state_->meshIndices[item.firstIndex], item.indexCount}};
}

int Renderer::BeginMask(int parent)
{
    assert(!state_->openMask && !state_->views.empty());
    Mask mask;
    mask.view = int(state_->views.size()) - 1;
    // A parent from another view is ignored, and the mask stands alone.
    if (parent > 0 && parent < int(state_->masks.size()) && state_->masks[std::size_t(parent)].view == mask.view)
        mask.parent = parent;
    // One too deep takes the place of the one around it.
    if (state_->masks[std::size_t(mask.parent)].depth >= kDeepestMask)
        mask.parent = state_->masks[std::size_t(mask.parent)].parent;
    // With a parent at depth 4, its own parent at depth 3 was taken instead, so this gives 4 again
    // and the bits suffice.
    mask.depth = state_->masks[std::size_t(mask.parent)].depth + 1;
    mask.firstItem = mask.endItem = int(state_->items.size());
    state_->masks.push_back(mask);
    return state_->openMask = int(state_->masks.size()) - 1;
}

void Renderer::EndMask()
{
    assert(state_->openMask);
    state_->masks[std::size_t(state_->openMask)].endItem = int(state_->items.size());
    state_->openMask = 0;
}

void Renderer::SetFinalPass(std::shared_ptr<const Material> material)
{
    // Stays for later frames until it is replaced; null turns it off.
    state_->finalPass = std::move(material);
}

void Renderer::End()
{
    State& s = *state_;
    assert(s.target && !s.openMask);
    // Only shown items are counted, but the quads include those of masks, and meshes count by
    // their vertices.
    s.statistics = {.items = int(s.keys.size()), .quads = int(s.vertices.size() / 4)};
    s.Gather();
    s.WriteIndices();
    s.statistics.calls = int(s.calls.size());
    // Without a device the frame is still sorted and counted, only not drawn.
    if (GraphicsDevice::Current()) {
        DeleteOldTextures();
        s.Upload();
        s.DrawCalls();
        if (s.finalPass)
            s.DrawFinalPass();
        glBindVertexArray(0);
    }
    // Only now, after drawing, are the textures and material data of the frame let go.
    s.Clear();
    s.target = nullptr;
}

const Renderer::Statistics& Renderer::LastFrame() const
{
    return state_->statistics;
}

}  // namespace engine
