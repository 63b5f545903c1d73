#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"
#include "engine/tasks/Task.h"

namespace engine {

/// A named set of objects that comes and goes as a whole.
class Scene {
public:
    explicit Scene(std::string name) : name_(std::move(name)) {}

    const std::string& Name() const { return name_; }
    SceneObject& Create(std::string name);
    const std::vector<std::unique_ptr<SceneObject>>& Roots() const { return roots_; }
    /// The scene is being left, or the program is ending: what goes now goes for that reason only.
    bool IsClosing() const { return closing_; }

private:
    friend class SceneObject;
    friend class World;
    std::string name_;
    std::vector<std::unique_ptr<SceneObject>> roots_;
    bool closing_ = false;
    bool asleep_ = false;  // its objects are never active: prototypes
};

/// A function that builds an object tree, kept under its address.
class Template final : public Tracked {
public:
    using Build = std::function<void(SceneObject&)>;

    Template(std::string name, Build build) : name_(std::move(name)), build_(std::move(build)) {}
    const std::string& Name() const override { return name_; }

private:
    friend class World;
    std::string name_;
    Build build_;
    Ref<SceneObject> prototype_;
};

/// The parts of a frame at which the systems of the engine do their work, in this order.
enum class Phase {
    Devices,  ///< events of the system; devices are sampled once for the whole frame
    // once for each physics step, after OnStep
    Solve,
    Contacts,  ///< contacts, then triggers
    Payout,    ///< particles that pay on arrival
    // once for each frame
    Interface,  ///< touches and clicks, before OnFrame
    Tweens,     ///< after tasks that waited for a frame or a delay
    Animations,
    Layout,     ///< after the sweep of destroyed objects
    Particles,  ///< those that only decorate
    Draw,
    Count
};

/// Everything that exists, and the order in which a frame happens:
///
/// 1. `Devices`
/// 2. 0 to 5 physics steps: pending starts, `OnStep`, `Solve`, `Contacts`, `Payout`, tasks waiting for a step
/// 3. pending starts, `Interface`, `OnFrame`
/// 4. tasks waiting for a frame or a delay, `Tweens`, `Animations`
/// 5. pending starts, `OnLateFrame`, tasks waiting for the end of the frame
/// 6. the sweep of destroyed objects; a scene that was asked for
/// 7. `Layout`, `Particles`, `Draw`
class World {
public:
    World();
    ~World();
    World(const World&) = delete;

    /// There is one at a time.
    static World& Current();
    static bool Exists();

    /// Plays one frame. The seconds are those of the player's clock since the last one.
    void Frame(double realSeconds);

    /// Systems of one phase run in the order of adding.
    void AddSystem(Phase phase, std::function<void()> run);

    // -- scenes

    Scene& ActiveScene() { return *scene_; }
    /// Lives as long as the program: the game manager and its helpers.
    Scene& LastingScene() { return *lasting_; }
    SceneObject& Create(std::string name) { return scene_->Create(std::move(name)); }
    void KeepAcrossScenes(SceneObject& object);

    void RegisterScene(std::string name, std::function<void(Scene&)> build);
    /// Leaves the active scene at the end of this frame and builds the other one. Fails if there is none of that name.
    Task<void> LoadScene(std::string name);
    /// Raised when a new scene stands, before whoever awaits it goes on.
    Event<Scene&> onSceneLoaded;
    /// Raised at the very end, when every object has gone and tasks may still wait.
    Event<> onClosed;
    /// The program, or this world, is ending.
    bool IsClosing() const { return closing_; }

    // -- templates

    /// Builds the tree, lets `prepare` set values, and only then runs the hooks, all inside this call. If one of the
    /// two throws, nothing is left of the tree.
    SceneObject& Spawn(Template& source, SceneObject* parent = nullptr,
                       const std::function<void(SceneObject&)>& prepare = {});
    /// The tree of a template for reading: never active, built once.
    SceneObject& Prototype(Template& source);

    // -- look-ups over all scenes

    template <class T>
    T* Find(bool includeInactive = false) const
    {
        for (const Scene* scene : {scene_.get(), lasting_.get()})
            for (const auto& root : scene->Roots())
                if (T* found = root->GetInChildren<T>(includeInactive))
                    return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> FindAll(bool includeInactive = false) const
    {
        std::vector<T*> found;
        for (const Scene* scene : {scene_.get(), lasting_.get()})
            for (const auto& root : scene->Roots())
                for (T* component : root->GetAllInChildren<T>(includeInactive))
                    found.push_back(component);
        return found;
    }
    std::vector<SceneObject*> FindWithTag(std::string_view tag) const;
    SceneObject* FindObject(std::string_view name) const;  ///< active ones only

    int CountObjects() const;

    void TellFocus(bool focused);

private:
    friend class Component;
    friend class SceneObject;
    friend class Scene;

    void RunSystems(Phase phase);
    void RunStarts();
    void Sweep();
    void Build(Template& source, SceneObject& object, const std::function<void(SceneObject&)>& prepare);
    void Clear(std::initializer_list<Scene*> scenes);
    void SwitchScene();
    void EndTree(SceneObject& object);
    void Bury(std::vector<std::unique_ptr<SceneObject>> objects);
    void End(std::vector<Component*>& components);
    template <class Call>
    void CallEach(std::vector<Component*>& list, Hook hook, Call call);

    std::unique_ptr<Scene> scene_, lasting_, prototypes_;
    std::deque<std::function<void()>> systems_[int(Phase::Count)];  // stay in place while more come
    std::map<std::string, std::function<void(Scene&)>, std::less<>> sceneBuilders_;
    std::string nextScene_;
    Completion<void> sceneLoaded_;

    std::vector<Component*> steps_, frames_, lateFrames_;  // in order of creation
    std::vector<Component*> starts_;                       // in order of enabling
    std::vector<Ref<SceneObject>> doomedObjects_;
    std::vector<Ref<Component>> doomedComponents_;
    // Ended, but the memory stays until the sweep: their own code may still be running.
    std::vector<std::unique_ptr<SceneObject>> buried_;
    std::vector<std::unique_ptr<Component>> buriedComponents_;
    int lastOrder_ = 0;
    bool closing_ = false;
};

}  // namespace engine
