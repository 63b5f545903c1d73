#pragma once

#include <memory>
#include <vector>

namespace engine {

class Camera;
class Material;
class RenderTarget;
class Renderer;
struct Picture;

/// Draws something of its own with each camera: below everything that this one shows, or above it.
class ViewPass {
public:
    enum class Moment { BeforeFirst, AfterLast };

    virtual ~ViewPass() = default;
    virtual Moment When() const = 0;
    /// The camera's view is set.
    virtual void Execute(Renderer& renderer, const Camera& camera) = 0;
};

/// Draws the scene once a frame: every camera in its order, then what lies over them all.
class View {
public:
    View();
    ~View();
    static View* Current();

    void DrawFrame();
    /// The finished picture, before it reaches the window.
    RenderTarget& Target();
    /// A copy of what the player sees.
    Picture Capture();
    Renderer& GetRenderer() { return *renderer_; }
    /// Whether the last frame had to leave out pictures that are still being read.
    bool IsIncomplete() const;

    /// Runs over the whole picture after everything else; null for none.
    void SetFinalPass(std::shared_ptr<const Material> material);
    /// Taken part in until it is removed, in the order of coming. Not owned.
    void AddPass(ViewPass& pass) { passes_.push_back(&pass); }
    void RemovePass(ViewPass& pass) { std::erase(passes_, &pass); }
    /// Off for frames that nobody will look at.
    bool enabled = true;

private:
    std::unique_ptr<Renderer> renderer_;
    std::unique_ptr<RenderTarget> target_;
    void RunPasses(const Camera& camera, ViewPass::Moment moment);

    std::vector<const Camera*> cameras_;  // of the frame that is being drawn
    std::vector<ViewPass*> passes_;
};

}  // namespace engine
