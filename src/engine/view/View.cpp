/*
 * Draws each frame camera by camera and keeps the state that this needs: screen size, layer names,
 * enabled cameras and the current view, shared across the file without locks. Cameras join a list
 * when enabled and leave it when disabled. DrawFrame sorts a copy of that list, then for each
 * camera runs the early passes, lets the visuals of the scenes draw with what they inherited, and
 * runs the late passes. The conversions between screen, viewport and world come in inverse pairs,
 * so a change to one must be made in its partner.
 */
#include "engine/view/View.h"

#include <algorithm>
#include <utility>

#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/RenderTarget.h"
#include "engine/draw/Renderer.h"
#include "engine/objects/World.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "engine/view/SortingLayers.h"
#include "engine/view/Visual.h"
#include "engine/view/Walk.h"

namespace engine {

namespace {

int screenWidth = 1920, screenHeight = 1080;
std::vector<std::string>& LayerNames()
{
    static std::vector<std::string> names{"Default"};
    return names;
}
/// Those that are active, by age. Asked for many times in each frame.
std::vector<Camera*>& Cameras()
{
    static std::vector<Camera*> cameras;
    return cameras;
}
std::vector<ScreenResolution> resolutions;
std::optional<Screen::Wish> wish;
View* current = nullptr;

}  // namespace

int Screen::Width()
{
    return screenWidth;
}
int Screen::Height()
{
    return screenHeight;
}
// Keeps both sides at 1 or more, since ScreenToWorld divides by the size: (0, 0) becomes 1 by 1.
void Screen::SetSize(int width, int height)
{
    screenWidth = std::max(1, width);
    screenHeight = std::max(1, height);
}

const std::vector<ScreenResolution>& Screen::Resolutions()
{
    return resolutions;
}
void Screen::SetResolutions(std::vector<ScreenResolution> all)
{
    resolutions = std::move(all);
}
void Screen::Request(const Wish& window)
{
    wish = window;
}
// Taking a wish clears it, so each is handed out once; a second Request before that replaces the
// first.
std::optional<Screen::Wish> Screen::TakeRequest()
{
    return std::exchange(wish, std::nullopt);
}

void SortingLayers::Set(std::vector<std::string> names)
{
    LayerNames() = std::move(names);
}
// An unknown name gives 0, which can't be told apart from the first layer.
int SortingLayers::Find(std::string_view name)
{
    const auto& names = LayerNames();
    const auto place = std::find(names.begin(), names.end(), name);
    return place == names.end() ? 0 : int(place - names.begin());
}
// Clamps instead of failing: with three names, -1 gives the first and 7 the last.
const std::string& SortingLayers::Name(int layer)
{
    const auto& names = LayerNames();
    return names[std::size_t(std::clamp(layer, 0, int(names.size()) - 1))];
}
int SortingLayers::Count()
{
    return int(LayerNames().size());
}

Camera* Camera::Main()
{
    return Cameras().empty() ? nullptr : Cameras().front();
}

// Inserts at the sorted place, so the list stays ordered by id whatever the order of enabling.
// Main relies on this when it takes the front.
void Camera::OnEnable()
{
    std::vector<Camera*>& cameras = Cameras();
    const auto older = [](const Camera* a, const Camera* b) { return a->Id() < b->Id(); };
    cameras.insert(std::upper_bound(cameras.begin(), cameras.end(), this, older), this);
}

void Camera::OnDisable()
{
    std::erase(Cameras(), this);
}

// The viewport runs from 0 to 1, and orthographicSize is half the height of the view. With a size
// of 5, y = 1 lies 5 above the centre and y = 0.5 on it. The result is put on the plane z = 0.
Vector3 Camera::ViewportToWorld(Vector2 p) const
{
    const float aspect = Screen::Aspect() * viewport.width / viewport.height;
    const Vector3 local{(p.x * 2 - 1) * orthographicSize * aspect, (p.y * 2 - 1) * orthographicSize, 0};
    const Vector3 world = Object().Position() + Object().Rotation() * local;
    return {world.x, world.y, 0};
}

Vector2 Camera::WorldToViewport(Vector3 world) const
{
    const float aspect = Screen::Aspect() * viewport.width / viewport.height;
    const Vector3 local = Object().Rotation().Inverse() * (world - Object().Position());
    return {local.x / orthographicSize / aspect / 2 + 0.5f, local.y / orthographicSize / 2 + 0.5f};
}

// Screen to viewport first: for a camera on the left half, a point at a quarter of the screen's
// width gives 0.25 / 0.5 = 0.5, the middle of its view.
Vector3 Camera::ScreenToWorld(Vector2 screen) const
{
    return ViewportToWorld((screen / Screen::Size() - viewport.Min()) / viewport.Size());
}

Vector2 Camera::WorldToScreen(Vector3 world) const
{
    return (viewport.Min() + WorldToViewport(world) * viewport.Size()) * Screen::Size();
}

// Leaves out the camera's rotation and shake, so for a turned camera this isn't the exact area
// that is seen.
Rect Camera::ViewRect() const
{
    const Vector2 half{orthographicSize * Screen::Aspect() * viewport.width / viewport.height, orthographicSize};
    return Rect::MinMax(Object().Position().XY() - half, Object().Position().XY() + half);
}

// Shake enters only here, so the picture trembles while the point conversions stay steady. The
// camera's placement is inverted because the matrix has to bring the world to the camera.
Matrix4 Camera::ViewProjection() const
{
    const Vector2 half = ViewRect().Size() / 2;
    const Matrix4 place = Matrix4::Place(Object().Position() + shake,
                                         Object().Rotation() * Quaternion::Euler(0, 0, shakeAngle), {1, 1, 1});
    return Matrix4::Ortho(-half.x, half.x, -half.y, half.y, -1000, 1000) * place.Inverse();
}

Matrix4 ViewContext::Place(const SceneObject& object) const
{
    // The correction stands on the left, so it acts on the object after its own placement in the
    // world.
    return correction ? *correction * object.WorldMatrix() : object.WorldMatrix();
}

// Replaces sharedMaterial itself with the copy, so MakeState picks it up without knowing of the
// change. Without a material to copy, a default one is made.
Material& Visual::OwnMaterial()
{
    if (!ownsMaterial_) {
        sharedMaterial = sharedMaterial ? std::make_shared<Material>(*sharedMaterial) : std::make_shared<Material>();
        ownsMaterial_ = true;
    }
    return *sharedMaterial;
}

// The state points to this visual's material and properties without owning them.
DrawState Visual::MakeState(const ViewContext& context) const
{
    DrawState state;
    state.layer = context.layer;
    state.order = context.order;
    state.z = context.z;
    state.mask = context.mask;
    state.material = sharedMaterial.get();
    state.block = properties.IsEmpty() ? nullptr : &properties;
    return state;
}

View::View()
    : renderer_(std::make_unique<Renderer>()),
      target_(std::make_unique<RenderTarget>(Screen::Width(), Screen::Height()))
{
    current = this;
}

View::~View()
{
    current = nullptr;
}
View* View::Current()
{
    return current;
}
RenderTarget& View::Target()
{
    return *target_;
}
Picture View::Capture()
{
    return target_->Read();
}
void View::SetFinalPass(std::shared_ptr<const Material> material)
{
    renderer_->SetFinalPass(std::move(material));
}

// A view that is switched off draws nothing, so the count of its last frame would be out of date.
bool View::IsIncomplete() const
{
    return enabled && renderer_->LastFrame().missing > 0;
}

// Execute must not add or remove passes, as that would change the list during this loop.
void View::RunPasses(const Camera& camera, ViewPass::Moment moment)
{
    for (ViewPass* pass : passes_) {
        if (pass->When() != moment)
            continue;
        // What is drawn in a view lies above all views before it.
        renderer_->SetView(camera.ViewProjection(), camera.viewport);
        pass->Execute(*renderer_, camera);
    }
}

void View::DrawFrame()
{
    if (!enabled)
        return;
    target_->Resize(Screen::Width(), Screen::Height());
    // A copy, because the shared list must stay in order of id for Main. Equal depths fall back to
    // the id, which keeps the order the same from frame to frame.
    cameras_.assign(Cameras().begin(), Cameras().end());
    std::sort(cameras_.begin(), cameras_.end(), [](const Camera* a, const Camera* b) {
        return a->depth != b->depth ? a->depth < b->depth : a->Id() < b->Id();
    });

    // The camera with the lowest depth is drawn first, and its background is the one used for the
    // whole target.
    renderer_->Begin(*target_, cameras_.empty() ? Color::Black() : cameras_.front()->background);
    for (const Camera* camera : cameras_) {
        RunPasses(*camera, ViewPass::Moment::BeforeFirst);
        // Set again even if a pass has just set the same view: a new view is what puts the scene
        // above the early passes.
        renderer_->SetView(camera->ViewProjection(), camera->viewport);
        ViewContext context;
        context.renderer = renderer_.get();
        WalkScenes(context, [](const ViewContext& inherited, const SceneObject& object) {
            for (Visual* visual : object.Visuals())
                if (visual->IsActiveAndEnabled())
                    visual->Draw(inherited);
        });
        RunPasses(*camera, ViewPass::Moment::AfterLast);
    }
    renderer_->End();
    if (const GraphicsDevice* device = GraphicsDevice::Current())
        device->EndFrame();
}

}  // namespace engine
