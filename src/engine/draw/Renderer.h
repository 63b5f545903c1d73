#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/base/Math.h"

namespace engine {

class Material;
class PropertyBlock;
class RenderTarget;
class Shader;
class Texture;

/// A corner of something drawn.
struct Vertex {
    Vector2 position;           ///< in the space of the view
    Vector2 uv;                 ///< on the texture, from its upper left corner; for shapes a place in them
    std::uint32_t color = ~0u;  ///< see `PackColor`
    std::uint32_t dimming = 0;  ///< filled in by the renderer
    Vector2 extra;              ///< sprites: "_Rotation"; letters: how far the outline reaches; shapes: their size
};

/// Premultiplies a colour for a vertex.
std::uint32_t PackColor(Color color);

/// What the parts of one drawn thing have in common. Everything pointed at may go once it was handed over; the texture
/// has to be owned by a shared_ptr for that.
struct DrawState {
    int layer = 0;  ///< sorting layer, as its place in the list of layers
    int order = 0;  ///< within the layer; higher lies above
    float z = 0;    ///< within the order; lower lies above. What is equal in all three is drawn in the order of calls.
    int mask = 0;   ///< from `BeginMask`; 0 shows it everywhere
    const Material* material = nullptr;  ///< null: picture times colour
    const PropertyBlock* block = nullptr;
    const Texture* texture = nullptr;  ///< null: white
};

/// Collects what a frame shows, sorts it and draws it in few calls. Between `Begin` and `End`:
///   renderer.SetView(...); renderer.Draw...(state, ...);
/// Pictures.h, Shapes.h and TextLayout.h draw sprites, lines and texts with it.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    void Begin(RenderTarget& target, Color clear);
    /// What follows is seen through this matrix, in this part of the target (0 to 1, from the lower left corner). A
    /// view lies above those before it, whatever their layers.
    void SetView(const Matrix4& viewProjection, Rect viewport = {0, 0, 1, 1});
    /// How long one pixel of the target is in the space of the view.
    float PixelSize() const;

    /// Room for `count` quads, each of four corners: lower left, upper left, upper right, lower right. To be filled
    /// before the next call. `usual` is the shader for things without a material, or with a plain one.
    std::span<Vertex> AddQuads(const DrawState& state, int count, const Shader* usual = nullptr);
    /// Room for any triangles; the indices count from the first of these vertices.
    struct Triangles {
        std::span<Vertex> vertices;
        std::span<std::uint32_t> indices;
    };
    Triangles AddTriangles(const DrawState& state, int vertexCount, int indexCount, const Shader* usual = nullptr);

    /// What is drawn until `EndMask` isn't shown. It becomes a shape (where its pictures are more opaque than half)
    /// that things can be cut by, with the answer as their `DrawState::mask`. A mask within another one shows what lies
    /// in both; up to 4 deep. Masks hold for the view and the frame they were made in.
    int BeginMask(int parent = 0);
    void EndMask();

    /// Runs over the whole picture after everything else; null for none. Read in `End`, as "_MainTex".
    void SetFinalPass(std::shared_ptr<const Material> material);

    /// Draws it all.
    void End();

    struct Statistics {
        int items = 0, quads = 0, calls = 0;
        int missing = 0;  ///< calls left out, because their pictures are still being read
    };
    /// Of the last finished frame.
    const Statistics& LastFrame() const;

private:
    struct State;

    void Rehearse();

    std::unique_ptr<State> state_;
};

}  // namespace engine
