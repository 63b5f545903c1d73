#pragma once

#include <memory>

#include "engine/base/Math.h"
#include "engine/objects/Tracked.h"

// The engine's everyday names, so that the game can be written without saying where they come from. Whoever uses one
// of the classes that are only declared here includes its header.
namespace engine {
class Component;
class Scene;
class SceneObject;
class Template;
class World;
class Fields;
struct Sprite;
class Log;
template <class T>
class Task;
class Routine;
template <class... Args>
class Event;
template <class T>
class Shared;
}  // namespace engine

namespace Scrumble {

using engine::Color;
using engine::Component;
using engine::Event;
using engine::Fields;
using engine::Log;
using engine::Quaternion;
using engine::Rect;
using engine::Ref;
using engine::Routine;
using engine::Scene;
using engine::SceneObject;
using engine::Shared;
using engine::Sprite;
using engine::Task;
using engine::Template;
using engine::Vector2;
using engine::Vector3;
using engine::Vector4;
using engine::World;

/// A picture as everybody holds it; empty for none.
using SpritePtr = std::shared_ptr<const Sprite>;

}  // namespace Scrumble
