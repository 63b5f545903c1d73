#pragma once

#include <memory>
#include <vector>

namespace engine {

class Camera;
class Material;
class RenderTarget;
class Renderer;
struct Picture;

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

    /// Runs over the whole picture after everything else; null for none.
    void SetFinalPass(std::shared_ptr<const Material> material);
    /// Off for frames that nobody will look at.
    bool enabled = true;

private:
    std::unique_ptr<Renderer> renderer_;
    std::unique_ptr<RenderTarget> target_;
    std::vector<const Camera*> cameras_;  // of the frame that is being drawn
};

}  // namespace engine
