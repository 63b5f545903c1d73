/*
 * Sets up OpenGL ES 3 drawing, either with an EGL context of its own or with the one that a window
 * has made current, and lets go of it again. The one existing device is kept in a file-wide
 * pointer, and its number marks what was made with it. Textures to be freed are queued under a
 * lock with that number, and the drawing thread deletes them later while their context is still
 * current. `Present` copies a finished picture into the window's framebuffer.
 */
#include "engine/draw/GraphicsDevice.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include <algorithm>
#include <cassert>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/RenderTarget.h"

namespace engine {
namespace {

GraphicsDevice* current = nullptr;
// Counts up before each use, so the first device gets 1 and 0 is left to mean that there is none.
int lastGeneration = 0;

// Never destroyed: pictures held by other statics go after the end of `main`.
std::mutex& oldTexturesMutex = *new std::mutex;
std::vector<std::pair<unsigned, int>>& oldTextures = *new std::vector<std::pair<unsigned, int>>;

}  // namespace

int DeviceGeneration()
{
    return current ? current->Generation() : 0;
}

void DeleteTextureLater(unsigned handle, int generation)
{
    // Only the queue is touched here and no OpenGL call is made, so the calling thread needs no
    // context.
    std::scoped_lock lock(oldTexturesMutex);
    oldTextures.emplace_back(handle, generation);
}

void DeleteOldTextures()
{
    std::scoped_lock lock(oldTexturesMutex);
    // Drivers hand out the same small numbers again in a new context. A handle of an earlier
    // device could therefore name a living texture of this one, so it's dropped without a call.
    for (const auto& [handle, generation] : oldTextures)
        if (generation == DeviceGeneration())
            glDeleteTextures(1, &handle);
    oldTextures.clear();
}

/// A context of our own; empty when it belongs to a window.
struct GraphicsDevice::Context {
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLSurface surface = EGL_NO_SURFACE;
    EGLContext context = EGL_NO_CONTEXT;

    ~Context()
    {
        // Also reached when creation fails halfway, so each part is checked before it is
        // destroyed. A window's device has no display here, and its context stays untouched.
        if (display == EGL_NO_DISPLAY)
            return;
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        if (context != EGL_NO_CONTEXT)
            eglDestroyContext(display, context);
        if (surface != EGL_NO_SURFACE)
            eglDestroySurface(display, surface);
    }
};

std::unique_ptr<GraphicsDevice> GraphicsDevice::CreateOffscreen()
{
    auto own = std::make_unique<Context>();
    // Gives back null, which ends creation. The EGL error is read before `own` is destroyed, since
    // each later EGL call replaces it.
    const auto fail = [](const char* what) {
        Log::Error(fmt::format("No off-screen drawing: {} (EGL error {:#x})", what, eglGetError()));
        return nullptr;
    };
    // Needs neither a screen nor a graphics card; drivers that don't know it still have their default display.
    own->display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (own->display == EGL_NO_DISPLAY || !eglInitialize(own->display, nullptr, nullptr)) {
        own->display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
        if (own->display == EGL_NO_DISPLAY || !eglInitialize(own->display, nullptr, nullptr)) {
            // Tells the destructor that there is no initialised display to clean up.
            own->display = EGL_NO_DISPLAY;
            return fail("no display");
        }
    }
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_NONE};
    EGLConfig config = nullptr;
    EGLint count = 0;
    eglBindAPI(EGL_OPENGL_ES_API);
    if (!eglChooseConfig(own->display, wanted, &config, 1, &count) || count == 0)
        return fail("no OpenGL ES 3");
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, 0, EGL_NONE};
    own->context = eglCreateContext(own->display, config, EGL_NO_CONTEXT, version);
    if (own->context == EGL_NO_CONTEXT)
        return fail("no context");
    // The surface is only there to make the context current with, so its size needn't match any
    // picture.
    const EGLint size[] = {EGL_WIDTH, 16, EGL_HEIGHT, 16, EGL_NONE};
    own->surface = eglCreatePbufferSurface(own->display, config, size);
    if (!eglMakeCurrent(own->display, own->surface, own->surface, own->context))
        return fail("the context can't be used");
    return std::unique_ptr<GraphicsDevice>(new GraphicsDevice(std::move(own)));
}

std::unique_ptr<GraphicsDevice> GraphicsDevice::CreateForWindow()
{
    if (!glGetString(GL_VERSION)) {
        Log::Error("There is no window to draw into");
        return nullptr;
    }
    return std::unique_ptr<GraphicsDevice>(new GraphicsDevice(std::make_unique<Context>()));
}

// The context must be current on this thread by now, as both ways of creation ensure.
GraphicsDevice::GraphicsDevice(std::unique_ptr<Context> context)
    : context_(std::move(context)), generation_(++lastGeneration)
{
    assert(!current);
    current = this;
}

GraphicsDevice::~GraphicsDevice()
{
    // Has to come first: it needs `current` for the generation, and the context, which goes with
    // `context_` only after this body.
    DeleteOldTextures();
    current = nullptr;
}

GraphicsDevice* GraphicsDevice::Current()
{
    return current;
}

void GraphicsDevice::EndFrame() const
{
    if (context_->context != EGL_NO_CONTEXT)
        glFinish();
}

void GraphicsDevice::Present(const RenderTarget& picture, int windowWidth, int windowHeight)
{
    // The smaller ratio makes both sides fit. A picture of 1920 x 1080 in a window of 1280 x 1024
    // gets the scale 2/3, so it covers 1280 x 720 at x = 0, y = 152.
    const float scale =
        std::min(float(windowWidth) / float(picture.Width()), float(windowHeight) / float(picture.Height()));
    const int width = int(std::lround(float(picture.Width()) * scale));
    const int height = int(std::lround(float(picture.Height()) * scale));
    const int x = (windowWidth - width) / 2, y = (windowHeight - height) / 2;

    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Handle());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    // The scissor would limit both the clearing and the copy, and the colour mask the clearing, so
    // leftovers from drawing could leave old pixels in the bars.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    // Our pictures begin with the upper row, windows with the lower one.
    glBlitFramebuffer(0, 0, picture.Width(), picture.Height(), x, y + height, x + width, y, GL_COLOR_BUFFER_BIT,
                      width == picture.Width() && height == picture.Height() ? GL_NEAREST : GL_LINEAR);
}

}  // namespace engine
