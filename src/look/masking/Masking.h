#pragma once

#include <span>

#include "engine/draw/ShaderValues.h"

namespace engine {
class Visual;
struct Sprite;
}  // namespace engine

namespace Tamsel {

/// Somebody with a picture of its own.
class IRenderer {
public:
    virtual ~IRenderer() = default;
    virtual engine::Visual* Renderer() const = 0;
};

class ISprite {
public:
    virtual ~ISprite() = default;
    virtual const engine::Sprite* Sprite() const = 0;
};

/// Lets pictures cut each other out: some write a number where they are drawn, others appear only where it stands, or
/// only where it doesn't. Works on everything with a material, in the scene and in the interface.
class Masking {
public:
    struct ID {
        static constexpr const char* StencilComparison = "_StencilComp";
        static constexpr const char* StencilOperation = "_StencilOp";
        static constexpr const char* StencilReferenceValue = "_Stencil";
    };
    static inline const engine::PropertyId StencilComp = ID::StencilComparison;
    static inline const engine::PropertyId Stencil = ID::StencilReferenceValue;
    static inline const engine::PropertyId StencilOp = ID::StencilOperation;

    enum class StencilComparison : int { Ignore, Never, Less, Equal, LEqual, Greater, NotEqual, GEqual, Always };
    enum class StencilOperation : int {
        Keep,
        Zero,
        Replace,
        IncrSat,
        DecrSat,
        Invert,
        IncrWrap,
        DecrWrap,
        None  ///< leaves the operation as it is
    };
    /// -1 leaves the number as it is.
    enum StencilReference : int { None = -1, Default = 0, MediumBright = 1, FullBright = 2 };

    using Renderers = std::span<engine::Visual* const>;  ///< missing ones are skipped
    using RendererOwners = std::span<const IRenderer* const>;

    static void EnableMasking(engine::Visual& renderer, StencilComparison comparison, int stencilReference = None,
                              StencilOperation operation = StencilOperation::None);
    static void EnableMasking(Renderers renderers, StencilComparison comparison, int stencilReference = None,
                              StencilOperation operation = StencilOperation::None);
    static void EnableMasking(RendererOwners renderers, StencilComparison comparison, int stencilReference = None,
                              StencilOperation operation = StencilOperation::None);

    static void DisableMasking(engine::Visual& renderer);
    static void DisableMasking(Renderers renderers);
    static void DisableMasking(RendererOwners renderers);

    /// They write the number wherever they are drawn.
    static void SetAsMask(Renderers renderers, int stencilReference);
    static void ShowInsideMask(engine::Visual& renderer, int stencilReference);
    static void ShowInsideMask(Renderers renderers, int stencilReference);
    static void ShowOutsideMask(Renderers renderers, int stencilReference);
};

}  // namespace Tamsel
