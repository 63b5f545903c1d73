/*
 * Holds a color texture to draw into, and makes the framebuffer with its depth and stencil buffer
 * when the handle is first asked for. These driver objects belong to one generation of the device
 * and one size; when either changes, Handle makes them again. The texture is shared, so others may
 * keep the old one after a resize.
 */
#include "engine/draw/RenderTarget.h"

#include <algorithm>

#include "engine/draw/Gl.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

std::shared_ptr<Texture> MakeColor(int width, int height)
{
    return std::make_shared<Texture>(width, height);
}

}  // namespace

RenderTarget::RenderTarget(int width, int height)
    : width_(std::max(width, 1)), height_(std::max(height, 1)), color_(MakeColor(width_, height_))
{
}

RenderTarget::~RenderTarget()
{
    Release();
}

void RenderTarget::Release() const
{
    // Numbers from an earlier device mean nothing to the present one and might name other objects
    // there, so they are only forgotten.
    if (framebuffer_ && generation_ == DeviceGeneration()) {
        glDeleteFramebuffers(1, &framebuffer_);
        glDeleteRenderbuffers(1, &depthStencil_);
    }
    framebuffer_ = depthStencil_ = 0;
}

void RenderTarget::Resize(int width, int height)
{
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (width == width_ && height == height_)
        return;
    Release();
    width_ = width;
    height_ = height;
    color_ = MakeColor(width, height);
}

Picture RenderTarget::Read() const
{
    return color_->Read();
}

unsigned RenderTarget::Handle() const
{
    const int generation = DeviceGeneration();
    if (!generation)
        return 0;
    // A valid framebuffer is returned without binding it, while a new one stays bound at the end.
    // Callers have to bind it themselves.
    if (framebuffer_ && generation_ == generation)
        return framebuffer_;
    generation_ = generation;
    glGenRenderbuffers(1, &depthStencil_);
    glBindRenderbuffer(GL_RENDERBUFFER, depthStencil_);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width_, height_);
    const unsigned texture = color_->Handle();
    glGenFramebuffers(1, &framebuffer_);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depthStencil_);
    return framebuffer_;
}

}  // namespace engine
