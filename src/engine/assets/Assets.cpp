/*
 * Looks assets up by address and reads them when they are asked for. One process-wide state holds
 * an entry per address, filled from catalogue.json at the first lookup and by assets made in code.
 * A load goes through Begin and Fetch, which waits a frame unless the asset is at hand, then
 * through GetNow and Get, which calls Make for what must be read. Entries refer weakly to what was
 * read, so its holders decide how long it lives. Data can lead back into Get while it is being
 * filled; Reset undoes such rings and drops what was made in code.
 */
#include "engine/assets/Assets.h"

#include <fmt/format.h>

#include <algorithm>
#include <cerrno>
#include <map>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Font.h"

namespace engine {

namespace {

/// What the catalogue says of a picture on a page.
struct Drawing {
    std::string name, page;
    Rect pixels;
    Vector2 trim, full;
    float density = 1;
    Vector2 pivot;
    Vector4 border;
};

struct Entry {
    AssetLocation location;
    std::vector<std::string> labels;
    std::string file;
    std::vector<Drawing> drawings;

    AnyAsset made;  ///< in code; it wins over one of the catalogue
    // Whether Get has handed out `made` yet; until then IsAtHand denies it, so its first load
    // waits a frame.
    bool answered = false;
    WeakAsset loaded;
    AnyAsset kept;  ///< see `Assets::KeepRead`
    // Can outlast the object, so it counts only while `loaded` still locks.
    const void* loadedAddress = nullptr;
    std::shared_ptr<const JsonValue> json;  ///< see `Assets::KeepRead`
    // Set while the class reads JSON into the asset.
    bool filling = false;
    bool inRing = false;               ///< refers to itself over others
    std::vector<std::string> members;  ///< that its file has, if so
};

// Together with std::equal_to<> this lets `byAddress` be searched by string_view without building
// a string.
struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

struct Catalogue {
    std::string folder;
    bool open = false;
    // Held by pointer, so those in `byAddress` stay good when the vector grows.
    std::vector<std::unique_ptr<Entry>> entries;  // in the order of the file, then of adding
    std::unordered_map<std::string, Entry*, Hash, std::equal_to<>> byAddress;
    std::span<const DataClass> classes;
    std::map<std::string, AnyAsset> examples;
    bool keeps = false;
    std::vector<std::string>* misses = nullptr;

    int depth = 0;  // of data that is being read for other data
    // Made but not yet enabled; the strong references keep them alive until the outermost read is
    // over.
    std::vector<std::pair<const DataClass*, AnyAsset>> fresh;
};

Catalogue& State()
{
    static Catalogue* catalogue = new Catalogue;  // some are asked for until the very end
    return *catalogue;
}

Vector2 ReadPair(const JsonValue& json)
{
    return {float(json[0].AsNumber()), float(json[1].AsNumber())};
}

Drawing ReadDrawing(const JsonValue& json, std::string name)
{
    const JsonValue& rect = json["rect"];
    const JsonValue& border = json["border"];
    const auto number = [](const JsonValue& value) { return float(value.AsNumber()); };
    return {std::move(name),
            json["page"].AsText(),
            {number(rect[0]), number(rect[1]), number(rect[2]), number(rect[3])},
            ReadPair(json["trim"]),
            ReadPair(json["full"]),
            float(json["density"].AsNumber(1)),
            ReadPair(json["pivot"]),
            {number(border[0]), number(border[1]), number(border[2]), number(border[3])}};
}

Entry& AddEntry(Catalogue& catalogue, std::string address)
{
    // A new address gets a null here, which tells it from a known one. The key is a copy, so
    // `address` can still be moved into the entry below.
    Entry*& entry = catalogue.byAddress[address];
    if (!entry) {
        catalogue.entries.push_back(std::make_unique<Entry>());
        entry = catalogue.entries.back().get();
        entry->location.address = std::move(address);
    }
    return *entry;
}

// A file that can't be read or parsed leaves no entries. Of two assets with the same address the
// first stays.
void ReadCatalogue(Catalogue& catalogue)
{
    const std::string file = Files::Join(catalogue.folder, "catalogue.json");
    JsonValue json;
    try {
        if (!ParseJsonOrLog(Files::Read(file), json, file))
            return;
    } catch (const FileError& error) {
        Log::Error(fmt::format("There are no assets: {}", error.what()));
        return;
    }
    for (const JsonValue& asset : json["assets"]) {
        const std::string& address = asset["address"].AsText();
        if (address.empty() || catalogue.byAddress.contains(address)) {
            Log::Error(fmt::format("{}: \"{}\" is no address, or stands there twice", file, address));
            continue;
        }
        Entry& entry = AddEntry(catalogue, address);
        entry.location.kind = asset["kind"].AsText();
        entry.location.type = asset["type"].AsText();
        entry.file = asset["file"].AsText();
        for (const JsonValue& label : asset["labels"])
            entry.labels.push_back(label.AsText());
        if (entry.location.kind == "sprite") {
            const std::string& name = asset["name"].AsText();
            // Make takes the front drawing for this kind, so one must be there.
            entry.drawings.push_back(ReadDrawing(asset, name.empty() ? address : name));
        }
        const JsonValue& sprites = asset["sprites"];
        for (std::size_t i = 0; i < sprites.Size(); ++i)
            entry.drawings.push_back(ReadDrawing(sprites[i], sprites.NameAt(i)));
    }
}

Catalogue& GetCatalogue()
{
    Catalogue& catalogue = State();
    if (!catalogue.open) {
        // Set before reading, so that a failed read isn't repeated at each lookup, only after
        // Open.
        catalogue.open = true;
        if (catalogue.folder.empty())
            catalogue.folder = Files::ShippedFolder();
        ReadCatalogue(catalogue);
    }
    return catalogue;
}

Entry* FindEntry(std::string_view address)
{
    Catalogue& catalogue = GetCatalogue();
    const auto found = catalogue.byAddress.find(address);
    return found == catalogue.byAddress.end() ? nullptr : found->second;
}

std::string PathOf(const Entry& entry)
{
    return Files::Join(State().folder, entry.file);
}

void NoteMiss(std::string_view address)
{
    if (State().misses)
        State().misses->emplace_back(address);
}

const DataClass* FindClass(std::string_view name)
{
    for (const DataClass& type : State().classes)
        if (name == type.name)
            return &type;
    return nullptr;
}

// --------------------------------------------------------------------------------------------------------- reading

AnyAsset Get(Entry& entry);

std::shared_ptr<Sprite> MakeSprite(const Drawing& drawing, const std::string& address)
{
    Entry* page = FindEntry(drawing.page);
    // Goes through Get, so sprites share a page for as long as somebody holds it.
    std::shared_ptr<Texture> texture = page ? Get(*page).As<Texture>() : nullptr;
    if (!texture) {
        Log::Error(fmt::format("The picture {} has no page \"{}\"", address, drawing.page));
        return nullptr;
    }
    return std::make_shared<Sprite>(Sprite{drawing.name, std::move(texture), drawing.pixels, drawing.trim, drawing.full,
                                           drawing.density, drawing.pivot, drawing.border});
}

/// Pages are only drawn; the other textures are tables of colours, which code reads too.
std::shared_ptr<Texture> MakeTexture(const Entry& entry)
{
    const bool isPage = entry.location.address.starts_with("pages/");
    return Texture::FromFile(PathOf(entry), {.mipmaps = isPage, .keepPixels = !isPage});
}

std::shared_ptr<const JsonValue> ReadData(Entry& entry)
{
    auto json = std::make_shared<JsonValue>();
    // Broken JSON gives null, while a file that can't be read throws, up to the catch in Get.
    return ParseJsonOrLog(Files::Read(PathOf(entry)), *json, entry.file) ? json : nullptr;
}

/// Data that refers to each other is made before it is filled, and enabled when the last of it has been read.
AnyAsset MakeData(Entry& entry)
{
    Catalogue& catalogue = State();
    const DataClass* type = FindClass(entry.location.type);
    if (!type) {
        Log::Error(fmt::format("{}: there is no class of data called {}", entry.file, entry.location.type));
        return {};
    }
    const std::shared_ptr<const JsonValue> json = entry.json ? entry.json : ReadData(entry);
    // With KeepRead the parsed JSON stays on the entry: a later read skips the file but still
    // builds a new object.
    entry.json = catalogue.keeps ? json : nullptr;
    if (!json)
        return {};

    // A guard, so that `depth` falls again even if reading throws.
    struct Depth {
        Catalogue& catalogue;
        explicit Depth(Catalogue& c) : catalogue(c) { ++catalogue.depth; }
        ~Depth() { --catalogue.depth; }
    };
    const AnyAsset asset = type->make(entry.location.address);
    // Must be set before the read: data that leads back here then finds this object in Get instead
    // of making another without end.
    entry.loaded = asset;
    entry.loadedAddress = asset.Address();
    catalogue.fresh.emplace_back(type, asset);
    {
        const Depth depth(catalogue);
        entry.filling = true;
        type->read(asset, *json, entry.file);
        entry.filling = false;
        // Whether there is a ring is known only after the read. If A refers to B and B back to A,
        // Get marks A, which is still being filled; B stays unmarked. The names are those that
        // Reset sets to null.
        for (std::size_t i = 0; entry.inRing && i < json->Size(); ++i)
            entry.members.push_back(json->NameAt(i));
    }
    // Still inside another read. If A reads B, B leaves here at depth 1, and A, at depth 0,
    // enables both.
    if (catalogue.depth > 0)
        return asset;

    // Taken out first, so that data loaded by an enable call forms a batch of its own and leaves
    // this list alone.
    const auto fresh = std::exchange(catalogue.fresh, {});
    // The table's order comes first, then that of making: with classes X, Y in the table and y1,
    // x1, y2 made, the calls go x1, y1, y2.
    for (const DataClass& turn : catalogue.classes)
        for (const auto& [kind, one] : fresh) {
            if (kind != &turn)
                continue;
            // One that throws is logged and doesn't keep the rest from their call.
            try {
                kind->enable(one);
            } catch (...) {
                Log::CurrentException(fmt::format("Enabling data of class {}", kind->name));
            }
        }
    return asset;
}

AnyAsset Make(Entry& entry)
{
    const std::string& kind = entry.location.kind;
    const std::string& address = entry.location.address;
    if (kind == "sprite")
        return MakeSprite(entry.drawings.front(), address);
    if (kind == "texture")
        return MakeTexture(entry);
    if (kind == "data")
        return MakeData(entry);
    if (kind == "font")
        return Font::Load(PathOf(entry));
    if (kind == "sound") {
        // Turns a missing file into an error, so that Get logs it and notes a miss instead of
        // handing out a clip.
        if (!Files::Exists(PathOf(entry)))
            throw FileError(fmt::format("{} is missing", PathOf(entry)), ENOENT);
        return SoundClip::FromFile(PathOf(entry), address);
    }
    if (kind == "text") {
        auto text = std::make_shared<TextAsset>();
        text->SetAddress(address);
        text->text = Files::Read(PathOf(entry));
        return text;
    }
    if (kind == "atlas") {
        auto atlas = std::make_shared<SpriteAtlas>();
        atlas->SetAddress(address);
        // A picture without its page is left out; the atlas still comes with the rest.
        for (const Drawing& drawing : entry.drawings)
            if (std::shared_ptr<Sprite> sprite = MakeSprite(drawing, address + "/" + drawing.name))
                atlas->sprites[drawing.name] = std::move(sprite);
        return atlas;
    }
    Log::Error(fmt::format("catalogue.json: {} is of an unknown kind, \"{}\"", address, kind));
    return {};
}

/// What never changes once it is read.
bool IsLasting(const Entry& entry)
{
    // Get holds on to these kinds under KeepRead. Data isn't among them, as MakeData keeps its
    // JSON instead.
    const std::string& kind = entry.location.kind;
    return kind == "sound" || kind == "font" || kind == "text";
}

// Tries in turn what was made in code, what is still alive, what was kept, and last the file. A
// std::exception from reading ends in null and a noted miss; `loaded` is then empty, so the next
// call tries again.
AnyAsset Get(Entry& entry)
{
    if (entry.made) {
        entry.answered = true;
        return entry.made;
    }
    if (AnyAsset asset = entry.loaded.Lock()) {
        // Being asked for while it is filled means that its own data led back to it.
        entry.inRing |= entry.filling;
        return asset;
    }
    AnyAsset asset = entry.kept;
    try {
        if (!asset)
            asset = Make(entry);
    } catch (const std::exception& error) {
        Log::Error(fmt::format("The asset {} can't be read: {}", entry.location.address, error.what()));
    }
    if (!asset)
        NoteMiss(entry.location.address);
    entry.loaded = asset;
    entry.loadedAddress = asset.Address();
    if (State().keeps && IsLasting(entry))
        entry.kept = asset;
    return asset;
}

// Decides whether Fetch may answer without a wait and whether GetLoaded gives anything.
bool IsAtHand(const Entry& entry)
{
    return entry.made ? entry.answered : bool(entry.loaded.Lock());
}

}  // namespace

// Reads within the call. An unknown address is noted as a miss, without the warning that GetNow
// logs.
AnyAsset FindLinkedAsset(std::string_view address)
{
    Entry* entry = FindEntry(address);
    if (!entry)
        NoteMiss(address);
    return entry ? Get(*entry) : AnyAsset();
}

std::string AddressOfAsset(const void* asset)
{
    if (asset)
        for (const auto& entry : State().entries)
            if ((entry->loadedAddress == asset && entry->loaded.Lock()) || entry->made.Address() == asset)
                return entry->location.address;
    return {};
}

// --------------------------------------------------------------------------------------------------------- handles

const std::string& AssetHandle::Address() const
{
    static const std::string none;
    return load_ ? load_->address : none;
}

void AssetHandle::Then(std::function<void()> callback) const
{
    if (load_)
        load_->task.Then(std::move(callback));
    else
        callback();
}

bool AssetHandle::Release() const
{
    if (!IsValid())
        return false;
    // Fetch looks at this after its wait and then leaves `asset` empty.
    load_->released = true;
    // Moved out first, so the handle is already empty when the object is let go.
    const AnyAsset asset = std::exchange(load_->asset, {});
    return true;
}

// ---------------------------------------------------------------------------------------------------------- assets

bool Assets::Exists(std::string_view address)
{
    return FindEntry(address);
}

std::vector<AssetLocation> Assets::Find(std::span<const std::string> labels)
{
    std::vector<AssetLocation> found;
    // An entry is listed once however many labels match; without labels nothing is found.
    for (const auto& entry : GetCatalogue().entries)
        if (std::find_first_of(labels.begin(), labels.end(), entry->labels.begin(), entry->labels.end()) !=
            labels.end())
            found.push_back(entry->location);
    return found;
}

const std::type_info* Assets::TypeOf(const AssetLocation& location)
{
    // "data" and "made" are left out because the kind alone doesn't tell their type; null sends
    // IsA to Example.
    static const std::map<std::string_view, const std::type_info*> types = {
        {"sprite", &typeid(Sprite)},  {"texture", &typeid(Texture)}, {"atlas", &typeid(SpriteAtlas)},
        {"text", &typeid(TextAsset)}, {"sound", &typeid(SoundClip)}, {"font", &typeid(Font)},
    };
    const auto found = types.find(location.kind);
    return found == types.end() ? nullptr : found->second;
}

// Gives IsA an object to cast. For data it is a blank one, made once per class name and neither
// read nor enabled; an unknown class gives an empty asset.
AnyAsset Assets::Example(const AssetLocation& location)
{
    const Entry* entry = FindEntry(location.address);
    if (entry && entry->made)
        return entry->made;
    AnyAsset& example = State().examples[location.type];
    if (const DataClass* type = example ? nullptr : FindClass(location.type))
        example = type->make({});
    return example;
}

std::shared_ptr<AssetHandle::Load> Assets::Begin(std::string address, Fits fits)
{
    auto load = std::make_shared<AssetHandle::Load>();
    load->address = std::move(address);
    load->task = Fetch(load, fits);
    return load;
}

// `load` is taken by value, so it lives on in the coroutine during the wait even if the handles
// are gone.
Task<void> Assets::Fetch(std::shared_ptr<AssetHandle::Load> load, Fits fits)
{
    if (const Entry* entry = FindEntry(load->address); !entry || !IsAtHand(*entry))
        co_await NextFrame();
    // Looked up anew by address, since Reset or Open may have removed the entry during the wait.
    const AnyAsset asset = GetNow(load->address);
    if (asset && !fits(asset))
        TellWrongKind(load->address);
    else if (!load->released)
        load->asset = asset;
}

AnyAsset Assets::GetNow(std::string_view address)
{
    if (Entry* entry = FindEntry(address))
        return Get(*entry);
    Log::Warning(fmt::format("There is no asset called \"{}\"", address));
    NoteMiss(address);
    return {};
}

AnyAsset Assets::GetLoaded(std::string_view address)
{
    const Entry* entry = FindEntry(address);
    if (!entry || !IsAtHand(*entry))
        return {};
    return entry->made ? entry->made : entry->loaded.Lock();
}

// Needs an address with an entry; callers come here only after GetNow gave an asset for it.
void Assets::TellWrongKind(std::string_view address)
{
    const AssetLocation& location = FindEntry(address)->location;
    Log::Error(fmt::format("The asset {} is of another kind than was asked for: {} {}", address, location.kind,
                           location.type));
    NoteMiss(address);
}

void Assets::AddMade(std::string address, std::vector<std::string> labels, AnyAsset asset)
{
    // Opens the catalogue first, so that reading it later can't clash with this address.
    Entry& entry = AddEntry(GetCatalogue(), std::move(address));
    // A catalogue entry keeps its kind and answers from its file again after Reset; one known only
    // from code becomes "made", which Reset removes.
    if (entry.location.kind.empty())
        entry.location.kind = "made";
    entry.labels = std::move(labels);
    entry.made = std::move(asset);
    entry.answered = false;
}

void Assets::AddTemplate(std::string address, std::vector<std::string> labels, std::function<void(SceneObject&)> build,
                         std::string name)
{
    // "props/Crate" gives "Crate". Without a slash, npos + 1 is 0 and the whole address is taken.
    // Must come before `address` is moved.
    if (name.empty())
        name = address.substr(address.rfind('/') + 1);
    Add(std::move(address), std::move(labels), std::make_shared<Template>(std::move(name), std::move(build)));
}

void Assets::SetDataClasses(std::span<const DataClass> classes)
{
    State().classes = classes;
    // These were built by the former table.
    State().examples.clear();
}

void Assets::Open(std::string folder)
{
    // Comes first because Reset needs the old entries to undo their rings.
    Reset();
    Catalogue& catalogue = State();
    catalogue.entries.clear();
    catalogue.byAddress.clear();
    catalogue.folder = std::move(folder);
    // The file is read at the next lookup; an empty folder then becomes the shipped one.
    catalogue.open = false;
}

void Assets::RecordMisses(std::vector<std::string>* into)
{
    // The list stays the caller's and must live until null or another is given.
    State().misses = into;
}

void Assets::KeepRead()
{
    State().keeps = true;
}

void Assets::AddTo(World& world)
{
    world.onClosed.Add([] { Reset(); });
}

// Catalogue entries stay, so catalogue.json isn't read again, and assets that others hold live on.
void Assets::Reset()
{
    Catalogue& catalogue = State();
    catalogue.examples.clear();
    for (const auto& entry : catalogue.entries) {
        const AnyAsset made = std::exchange(entry->made, {});
        if (entry->kept)
            entry->loaded = {};  // the next game finds it on a later frame again, as if it had been read
        if (!catalogue.keeps)
            entry->json = nullptr;
        // Held during the read below, where dropping its links could otherwise free it midway.
        const AnyAsset asset = entry->inRing ? entry->loaded.Lock() : AnyAsset();
        if (const DataClass* type = asset ? FindClass(entry->location.type) : nullptr) {
            // Nobody else would ever free what refers to itself: it forgets what stands in its file.
            JsonValue nothing = JsonValue::Object();
            // A file of {"name": "a", "next": "b"} is read again as {"name": null, "next": null}.
            for (const std::string& member : entry->members)
                nothing.Add(member, nullptr);
            type->read(asset, nothing, {});
            entry->inRing = false;
        }
    }
    std::erase_if(catalogue.entries, [&](const auto& entry) {
        if (entry->location.kind != "made")
            return false;
        // Done while the entry still exists, as its own address is the key.
        catalogue.byAddress.erase(entry->location.address);
        return true;
    });
}

}  // namespace engine
