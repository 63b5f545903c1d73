/*
 * Owns the scenes and carries objects from creation to freeing. Trees are built with their hooks
 * held back and then woken together by a refresh. Destruction is split in two: requests gather in
 * the doomed lists, then Sweep ends the components, detaches and retires what goes, parks it in
 * the buried lists and frees it at the end of the round. Clear repeats Sweep until the given
 * scenes are empty, which both SwitchScene and the destructor rely on. LoadScene only notes a name
 * and hands out a task; SwitchScene acts on the name and completes the task.
 */
#include "engine/objects/World.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Time.h"

namespace engine {

namespace {

World* current = nullptr;

// Lists parents before children and leaves out ended components. EndTree relies on that: its loop
// stops once nothing living is found.
void CollectLiving(const SceneObject& object, std::vector<Component*>& found)
{
    for (const auto& component : object.Components())
        if (!component->HasEnded())
            found.push_back(component.get());
    for (int i = 0; i < object.ChildCount(); ++i)
        CollectLiving(object.Child(i), found);
}

int CountTree(const SceneObject& object)
{
    int count = 1;
    for (int i = 0; i < object.ChildCount(); ++i)
        count += CountTree(object.Child(i));
    return count;
}

}  // namespace

SceneObject& Scene::Create(std::string name)
{
    roots_.push_back(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), *this, nullptr)));
    return *roots_.back();
}

World::World()
    : scene_(std::make_unique<Scene>("")),
      lasting_(std::make_unique<Scene>("Lasting")),
      prototypes_(std::make_unique<Scene>("Prototypes"))
{
    current = this;
    prototypes_->asleep_ = true;
    Time::Reset();
}

World::~World()
{
    // Set before the first hook runs, so that code on its way out can ask IsClosing. The
    // prototypes outlast the first Clear, so ending hooks can still read them. The current pointer
    // is reset last, as Current() dereferences it without a test.
    closing_ = scene_->closing_ = lasting_->closing_ = true;
    Clear({scene_.get(), lasting_.get()});
    onClosed();
    sceneLoaded_.Cancel();
    Scheduler::StopAll();
    // Those who waited until now may have made something on their way out.
    Clear({scene_.get(), lasting_.get(), prototypes_.get()});
    Time::Reset();
    current = nullptr;
}

World& World::Current()
{
    return *current;
}
bool World::Exists()
{
    return current;
}

void World::AddSystem(Phase phase, std::function<void()> run)
{
    systems_[int(phase)].push_back(std::move(run));
}

void World::RunSystems(Phase phase)
{
    // A system may bring in another one of the same phase.
    const auto& systems = systems_[int(phase)];
    // The size is read anew on each turn, so a system added by a running one still gets its turn
    // in this pass. The deque keeps the running function in place during push_back, where a vector
    // could move it.
    for (std::size_t i = 0; i < systems.size(); ++i) {
        try {
            systems[i]();
        } catch (...) {
            Log::CurrentException("Engine");
        }
    }
}

void World::EndTree(SceneObject& object)
{
    // Hooks may add to the tree that is going; what they add goes too.
    std::vector<Component*> components;
    for (CollectLiving(object, components); !components.empty(); CollectLiving(object, components)) {
        End(components);
        components.clear();
    }
}

void World::Bury(std::vector<std::unique_ptr<SceneObject>> objects)
{
    // Retires the whole tree before it goes to the buried list, so references into it read as null
    // although the memory is still there. The lambda gets itself as an argument in order to
    // recurse.
    const auto retire = [](auto& self, SceneObject& object) -> void {
        object.Retire();
        for (const auto& child : object.children_)
            self(self, *child);
    };
    for (auto& object : objects) {
        retire(retire, *object);
        buried_.push_back(std::move(object));
    }
}

void World::Sweep()
{
    while (!doomedObjects_.empty() || !doomedComponents_.empty() || !buried_.empty() || !buriedComponents_.empty()) {
        std::vector<Component*> ending;
        // Taking the lists over leaves the members empty. What hooks doom from here on lands in
        // the members and gets a round of its own.
        const auto objects = std::exchange(doomedObjects_, {});
        const auto components = std::exchange(doomedComponents_, {});
        // Everything that goes in this round is disabled before the first of it is destroyed.
        for (const Ref<SceneObject>& object : objects) {
            if (object) {
                object->ending_ = true;
                CollectLiving(*object, ending);
            }
        }
        for (const Ref<Component>& component : components)
            if (component && !component->HasEnded())
                ending.push_back(component.Get());
        // A component can be listed twice, for instance when both it and its object were doomed,
        // or a parent and its child. Sorting by address brings the copies together for unique.
        std::sort(ending.begin(), ending.end());
        ending.erase(std::unique(ending.begin(), ending.end()), ending.end());
        End(ending);

        // If a parent and its child are both doomed and the parent comes first, Bury has retired
        // the child too, and its reference reads as null here. The reference is tested again after
        // EndTree because hooks run in between.
        for (const Ref<SceneObject>& object : objects) {
            if (object)
                EndTree(*object);
            if (!object)
                continue;  // went with its parent
            std::vector<std::unique_ptr<SceneObject>> one;
            one.push_back(object->Detach());
            Bury(std::move(one));
        }
        // Single components went with `End` and only have to leave their object.
        for (Component* component : ending)
            if (component->destroyAsked_)
                if (std::unique_ptr<Component> released = component->Object().Release(*component))
                    buriedComponents_.push_back(std::move(released));

        // Somebody may have added to an object that had already ended.
        for (std::size_t i = 0; i < buried_.size(); ++i)
            EndTree(*buried_[i]);
        // These lists hold bare pointers, so ended components must leave them before the round
        // frees their memory.
        for (auto* list : {&steps_, &frames_, &lateFrames_, &starts_})
            std::erase_if(*list, [](const Component* c) { return c->HasEnded(); });
        // Destructors may bury more.
        const auto objectsToFree = std::exchange(buried_, {});
        // Both locals are freed at the closing brace, after WakeReady, components before objects.
        // What a destructor buries goes to the members and so starts another round.
        const auto componentsToFree = std::exchange(buriedComponents_, {});
        Scheduler::WakeReady();
    }
}

/// Destroys everything in them, and what the last hooks put there.
void World::Clear(std::initializer_list<Scene*> scenes)
{
    const auto isEmpty = [](const Scene* scene) { return scene->roots_.empty(); };
    do {
        for (const Scene* scene : scenes)
            for (const auto& root : scene->roots_)
                root->Destroy();
        Sweep();
    } while (!std::all_of(scenes.begin(), scenes.end(), isEmpty));
}

void World::RegisterScene(std::string name, std::function<void(Scene&)> build)
{
    sceneBuilders_[std::move(name)] = std::move(build);
}

Task<void> World::LoadScene(std::string name)
{
    if (!sceneBuilders_.contains(name)) {
        Log::Error("There is no scene called " + name);
        Completion<void> none;
        none.Fail(std::make_exception_ptr(std::runtime_error("There is no scene called " + name)));
        return none.GetTask();
    }
    // Requests made before the switch share one completion: after "A" and then "B" only B is
    // built, and both tasks finish with it. An unknown name leaves an earlier request as it was.
    nextScene_ = std::move(name);
    return sceneLoaded_.GetTask();
}

void World::SwitchScene()
{
    scene_->closing_ = true;
    Clear({scene_.get()});

    // Whoever went may have asked for another scene.
    scene_ = std::make_unique<Scene>(std::exchange(nextScene_, {}));
    // Copied, so that registering the same name again during the build does not replace the
    // function that is running.
    const auto build = sceneBuilders_[scene_->Name()];
    // Taken out before the build, so a LoadScene called by the builder or a hook gets a fresh
    // completion that belongs to the next switch.
    Completion<void> loaded = std::exchange(sceneLoaded_, {});
    // As with a template: first the whole scene, then its hooks.
    scene_->asleep_ = true;
    try {
        build(*scene_);
    } catch (...) {
        Log::CurrentException("Scene " + scene_->Name());
    }
    scene_->asleep_ = false;
    SceneObject::RefreshAll(scene_->roots_);
    onSceneLoaded(*scene_);
    loaded.Set();
}

void World::KeepAcrossScenes(SceneObject& object)
{
    // Only a root can move on its own, so a child leaves its parent first. One that already
    // belongs to the lasting scene is finished after that step.
    if (object.Parent())
        object.SetParent(nullptr);
    if (object.scene_ == lasting_.get())
        return;
    std::unique_ptr<SceneObject> self = object.Detach();
    object.SetSceneOfTree(*lasting_);
    lasting_->roots_.push_back(std::move(self));
}

void World::Build(Template& source, SceneObject& object, const std::function<void(SceneObject&)>& prepare)
{
    // While held, the tree stays inactive, so neither the builder nor prepare sees hooks run on a
    // half-built object. RefreshActive wakes it after the hold is lifted; in the prototype scene
    // it stays asleep.
    object.held_ = true;
    object.active_ = false;
    try {
        source.build_(object);
        if (prepare)
            prepare(object);
    } catch (...) {
        object.DestroyNow();  // half a dog is none
        throw;
    }
    object.held_ = false;
    object.RefreshActive();
}

SceneObject& World::Spawn(Template& source, SceneObject* parent, const std::function<void(SceneObject&)>& prepare)
{
    SceneObject& object = parent ? parent->AddChild(source.Name()) : Create(source.Name());
    Build(source, object, prepare);
    return object;
}

SceneObject& World::Prototype(Template& source)
{
    if (!source.prototype_) {
        SceneObject& object = prototypes_->Create(source.Name());
        // Set before Build, or a builder that asks for its own prototype would come back here
        // without end.
        source.prototype_ = &object;  // it may look at itself while it is built
        Build(source, object, {});
    }
    return *source.prototype_;
}

std::vector<SceneObject*> World::FindWithTag(std::string_view tag) const
{
    std::vector<SceneObject*> found;
    const auto search = [&](auto& self, SceneObject& object) -> void {
        // An inactive object hides its whole subtree, so its children are not looked at either.
        if (!object.IsActive())
            return;
        if (object.tag == tag)
            found.push_back(&object);
        for (int i = 0; i < object.ChildCount(); ++i)
            self(self, object.Child(i));
    };
    for (const Scene* scene : {scene_.get(), lasting_.get()})
        for (const auto& root : scene->Roots())
            search(search, *root);
    return found;
}

SceneObject* World::FindObject(std::string_view name) const
{
    // Depth first, a parent before its children, and the active scene before the lasting one. With
    // duplicate names the first in that order wins.
    const auto search = [&](auto& self, SceneObject& object) -> SceneObject* {
        if (!object.IsActive())
            return nullptr;
        if (object.Name() == name)
            return &object;
        for (int i = 0; i < object.ChildCount(); ++i)
            if (SceneObject* found = self(self, object.Child(i)))
                return found;
        return nullptr;
    };
    for (const Scene* scene : {scene_.get(), lasting_.get()})
        for (const auto& root : scene->Roots())
            if (SceneObject* found = search(search, *root))
                return found;
    return nullptr;
}

// Counts inactive objects too, but no prototypes. A root with two childless children counts as 3.
int World::CountObjects() const
{
    int count = 0;
    for (const Scene* scene : {scene_.get(), lasting_.get()})
        for (const auto& root : scene->Roots())
            count += CountTree(*root);
    return count;
}

}  // namespace engine
