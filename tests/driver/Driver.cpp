/*
 * Plays the game from a text script in which each line names a command and gives its words.
 * RunLine looks the name up in a table and calls the command, which typically pushes input events
 * and plays a frame so that the game takes them in. Start creates the device and the runtime when
 * a command first needs them, so the seed and the saves folder have to be set earlier. A command
 * that fails throws, and Run prints the error as JSON and goes on with the next line. Places in
 * scripts are canvas units, 1920 by 1080 from the top left, and are turned into screen places on
 * the way in.
 */
#include "Driver.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <sstream>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Time.h"
#include "engine/draw/Picture.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Screen.h"
#include "engine/view/Walk.h"
#include "foundation/chance/Identifier.h"
#include "foundation/reporting/Reporting.h"
#include "game/Game.h"
#include "game/catalogue/Constants.h"

using namespace engine;

namespace {

// Takes a word only if all of it is a finite number: for "12px" the parser stops after 2 of 4
// characters, so the word is refused. When parsing throws, used stays 0 and the same check reports
// it.
double Number(const std::vector<std::string>& words, std::size_t index)
{
    if (index >= words.size())
        throw std::runtime_error("a number is missing");
    std::size_t used = 0;
    double number = 0;
    try {
        number = std::stod(words[index], &used);
    } catch (const std::exception&) {
    }
    if (used != words[index].size() || !std::isfinite(number))
        throw std::runtime_error("\"" + words[index] + "\" is no number");
    return number;
}

// The result refers into words and lives no longer than that list.
const std::string& Word(const std::vector<std::string>& words, std::size_t index, const char* what)
{
    if (index >= words.size())
        throw std::runtime_error(std::string(what) + " is missing");
    return words[index];
}

/// Follows names and numbers with dots between them, as in "yard.0.key".
const JsonValue& Find(const JsonValue& state, const std::string& path)
{
    const JsonValue* value = &state;
    std::istringstream parts(path);
    // The value reached so far decides how a part is read: as an index in a list, as a name
    // elsewhere. "texts.0.text" takes the list by name, then its first entry, then that entry's
    // text.
    for (std::string part; std::getline(parts, part, '.');)
        value = value->IsList() ? &(*value)[std::size_t(std::atoi(part.c_str()))] : &(*value)[part];
    return *value;
}

double Rounded(double value)
{
    return std::round(value * 10) / 10;
}

}  // namespace

Driver::Driver(std::ostream& out) : out_(out)
{
    Log::SetEcho(true);
    // Counts each line worse than a warning, and a single one makes Run return false even if every
    // command succeeded. The hook holds this driver, so the destructor has to remove it.
    logHook_ = Log::AddHook([this](const LogLine& line) {
        if (line.kind != LogKind::Info && line.kind != LogKind::Warning)
            ++errors_;
    });
    AddEngineCommands();
    AddGameCommands(*this);
}

Driver::~Driver()
{
    // The mixer holds a pointer to tape_, so it lets go first. A recording still running here is
    // dropped, not written.
    if (runtime_)
        runtime_->mixer.Record(nullptr);
    // The reverse of the order in Start: the runtime goes while its device still exists.
    runtime_.reset();
    device_.reset();
    Log::RemoveHook(logHook_);
}

// Commands may call this freely, as only the first call does anything.
void Driver::Start()
{
    if (runtime_)
        return;
    device_ = GraphicsDevice::CreateOffscreen();
    runtime_ = std::make_unique<Runtime>();
    runtime_->view->enabled = false;  // only frames that somebody looks at are drawn
    // Both seeds are set before the game begins, so that its very first random choices already
    // follow them.
    Sparkle::Seed(seed_);
    Tamsel::Identifier::SetSeed(int(seed_));
    Scrumble::Begin(*runtime_);
    Tamsel::Reporting::reportUnhandledExceptions = false;
    Scrumble::Constants::Prototype::GuideEnabled = false;  // or every script would stop at the first tip
}

void Driver::Frame()
{
    Start();
    runtime_->Frame(frameLength_);
    if (!film_.empty()) {
        // Sixteen characters hold even the longest int with ".png" and the closing zero. A film_
        // of "out/a" gives "out/a0000.png" first.
        char number[16];
        std::snprintf(number, sizeof number, "%04d.png", filmed_++);
        Picture(film_ + number);
    }
}

// Draws the world as it stands, without playing a frame, so taking a picture doesn't move the game
// on.
void Driver::Picture(const std::string& file)
{
    Start();
    runtime_->view->enabled = true;
    runtime_->view->DrawFrame();
    runtime_->view->enabled = false;
    if (!runtime_->view->Capture().WritePng(file))
        throw std::runtime_error("the picture can't be written");
}

// Ends the recording that runs, if there is one, and writes it before starting the next. An empty
// name only ends it.
void Driver::Record(const std::string& file)
{
    Start();
    if (!recording_.empty()) {
        // The mixer must stop filling the tape before it is written and cleared.
        runtime_->mixer.Record(nullptr);
        if (!WriteWav(recording_, tape_))
            throw std::runtime_error("the sound can't be written");
        tape_.clear();
    }
    recording_ = file;
    if (!file.empty())
        runtime_->mixer.Record(&tape_);
}

// Plays whole frames, rounded to the nearest count: 0.33 seconds at a frame length of 0.1 are 3
// frames. Less than half a frame plays none.
void Driver::Wait(double seconds)
{
    for (long frames = std::lround(seconds / frameLength_); frames > 0; --frames)
        Frame();
}

// The canvas middle (960, 540) is the world's origin, and y turns over because the canvas counts
// downwards. Without a camera the place becomes a share of the screen: (960, 270) is half its
// width and three quarters of its height.
Vector2 Driver::ToScreen(Vector2 canvas) const
{
    const Vector3 world{(canvas.x - 960) * kCanvasUnit, (540 - canvas.y) * kCanvasUnit, 0};
    if (const Camera* camera = Camera::Main())
        return camera->WorldToScreen(world);
    return Vector2{canvas.x / 1920, 1 - canvas.y / 1080} * Screen::Size();
}

// Undoes the first step of ToScreen, so places that State reports can be given back to "touch".
Vector2 Driver::ToCanvas(Vector3 world) const
{
    return {world.x / kCanvasUnit + 960, 540 - world.y / kCanvasUnit};
}

void Driver::Touch(Vector2 place)
{
    Start();
    // Kept for each finger, because a release names no place and ends the touch where it last was.
    fingers_[finger_] = place;
    runtime_->devices.Push(InputEvent::Touch(InputEvent::Kind::TouchBegan, finger_, ToScreen(place)));
    Frame();
}

void Driver::Move(Vector2 place)
{
    // A finger that is down also proves that Touch has started the runtime, so Start isn't needed
    // here or in Release.
    if (!fingers_.contains(finger_))
        throw std::runtime_error("no finger is down");
    fingers_[finger_] = place;
    runtime_->devices.Push(InputEvent::Touch(InputEvent::Kind::TouchMoved, finger_, ToScreen(place)));
    Frame();
}

void Driver::Release(InputEvent::Kind how)
{
    // Takes the finger out of the map and keeps its last place in one step. The result is empty if
    // the finger wasn't down.
    const auto finger = fingers_.extract(finger_);
    if (!finger)
        throw std::runtime_error("no finger is down");
    runtime_->devices.Push(InputEvent::Touch(how, finger_, ToScreen(finger.mapped())));
    Frame();
}

// Plays no frame, so that several events can be gathered into the same one.
void Driver::Send(const InputEvent& event)
{
    Start();
    runtime_->devices.Push(event);
}

void Driver::Print(const JsonValue& value)
{
    // The flush lets a program that reads along see each answer at once.
    out_ << WriteJson(value, JsonLayout::OneLine) << std::endl;
}

JsonValue Driver::State()
{
    JsonValue state = JsonValue::Object();
    state.Add("frame", Time::Frame());
    state.Add("time", Time::Now());
    state.Add("scene", runtime_->world.ActiveScene().Name());
    JsonValue texts = JsonValue::List(), buttons = JsonValue::List();
    WalkScenes({}, [&](const ViewContext& inherited, const SceneObject& object) {
        // Leaves out what isn't on a canvas, has no rectangle or has faded away entirely through
        // its parents.
        if (!inherited.canvas || inherited.alpha <= 0 || !object.Rect())
            return;
        // The middle of the rectangle, so that touching the reported x and y hits the object
        // itself.
        const Vector3 center = object.ToWorld(Vector3(object.Rect()->LocalRect().Center()));
        const Vector2 place = ToCanvas(center);
        const auto add = [&](JsonValue& list, const char* name, const std::string& text) {
            JsonValue& entry = list.Add(JsonValue::Object());
            entry.Add(name, text);
            entry.Add("x", Rounded(place.x));
            entry.Add("y", Rounded(place.y));
        };
        const Text* text = object.Get<Text>();
        if (text && text->IsActiveAndEnabled() && !text->GetText().empty() && text->color.a > 0)
            add(texts, "text", text->Layout().PlainText());
        const Button* button = object.Get<Button>();
        // A button is listed only if it is active and interactable itself and what it inherits
        // lets touches through as well.
        if (button && button->IsActiveAndEnabled() && button->IsInteractable() && inherited.touchable && inherited.open)
            add(buttons, "name", object.Name());
    });
    state.Add("texts", std::move(texts));
    state.Add("buttons", std::move(buttons));
    // Added parts come last and get the state with the engine's entries already in it.
    for (const auto& part : states_)
        part(state);
    return state;
}

void Driver::AddEngineCommands()
{
    using Words = std::vector<std::string>;
    // The commands are called long after this function has returned, so they capture a copy of
    // this and not a reference.
    const auto place = [](const Words& words) { return Vector2{float(Number(words, 0)), float(Number(words, 1))}; };

    Add("size", [](const Words& words) {
        const double width = Number(words, 0), height = Number(words, 1);
        if (width < 16 || height < 16 || width > 8192 || height > 8192)
            throw std::runtime_error("a picture is 16 to 8192 pixels wide and high");
        Screen::SetSize(int(width), int(height));
    });
    Add("seed", [this](const Words& words) {
        if (runtime_)
            throw std::runtime_error("the seed comes before everything that plays");
        seed_ = unsigned(Number(words, 0));
    });
    Add("wait", [this](const Words& words) { Wait(Number(words, 0)); });
    Add("frame", [this](const Words& words) {
        const double seconds = Number(words, 0);
        if (seconds <= 0)
            throw std::runtime_error("a frame takes time");
        // Changes the count of frames in later waits too, since Wait divides by it.
        frameLength_ = seconds;
    });
    Add("touch", [this, place](const Words& words) { Touch(place(words)); });
    Add("move", [this, place](const Words& words) { Move(place(words)); });
    Add("release", [this](const Words&) { Release(); });
    Add("cancel", [this](const Words&) { Release(InputEvent::Kind::TouchCancelled); });
    // The whole swipe falls into one frame: a beginning, ten even moves and an end. From x 0 to
    // 100 the third move is at 30. It bypasses fingers_, so no finger counts as down afterwards.
    Add("flick", [this, place](const Words& words) {
        const Vector2 from = ToScreen(place(words)), to = ToScreen({float(Number(words, 2)), float(Number(words, 3))});
        Send(InputEvent::Touch(InputEvent::Kind::TouchBegan, finger_, from));
        constexpr int kMoves = 10;
        for (int i = 1; i <= kMoves; ++i)
            Send(InputEvent::Touch(InputEvent::Kind::TouchMoved, finger_, from + (to - from) * (float(i) / kMoves)));
        Send(InputEvent::Touch(InputEvent::Kind::TouchEnded, finger_, to));
        Frame();
    });
    // Later touches, moves, releases and flicks use this finger, so switching between numbers
    // allows several to be down together.
    Add("finger", [this](const Words& words) { finger_ = int(Number(words, 0)); });
    Add("focus", [this](const Words& words) {
        const std::string& how = Word(words, 0, "\"on\" or \"off\"");
        if (how != "on" && how != "off")
            throw std::runtime_error("the focus is on or off");
        Send(InputEvent::Focus(how == "on"));
        Frame();
    });
    Add("wheel", [this, place](const Words& words) {
        Start();
        // The mouse moves first, so that the wheel turns over the given place.
        runtime_->devices.Push(InputEvent::MouseMove(ToScreen(place(words))));
        runtime_->devices.Push(InputEvent::Wheel({0, std::stof(words[2])}));
        Frame();
    });
    Add("key", [this](const Words& words) {
        const Key key = KeyByName(Word(words, 0, "the key"));
        if (key == Key::None)
            throw std::runtime_error("there is no key \"" + words[0] + "\"");
        Start();
        // Press and release arrive in the same frame, so this can't hold a key down.
        runtime_->devices.Push(InputEvent::KeyPress(key, true));
        runtime_->devices.Push(InputEvent::KeyPress(key, false));
        Frame();
    });
    Add("type", [this](const Words& words) {
        Start();
        // Puts back the spaces at which the line was split. Comparing addresses, not words, finds
        // the first one even if it is repeated, as in "ha ha".
        for (const std::string& word : words)
            runtime_->devices.Push(InputEvent::Typed(&word == &words.front() ? word : " " + word));
        Frame();
    });
    Add("pad", [this](const Words& words) {
        // The position in this list becomes the PadButton number, so the order has to match that
        // enum.
        constexpr const char* kButtons[] = {"south",  "east",          "west",           "north",      "start",
                                            "select", "left_shoulder", "right_shoulder", "left_stick", "right_stick",
                                            "up",     "down",          "left",           "right"};
        const auto button = std::find(std::begin(kButtons), std::end(kButtons), Word(words, 0, "the button"));
        if (button == std::end(kButtons))
            throw std::runtime_error("there is no button \"" + words[0] + "\"");
        Start();
        const auto number = engine::PadButton(button - std::begin(kButtons));
        runtime_->devices.Push(InputEvent::Pad(number, true));
        // The press gets a frame of its own before the release, and a second word holds the button
        // for that many seconds more.
        Frame();
        if (words.size() > 1)
            Wait(Number(words, 1));
        runtime_->devices.Push(InputEvent::Pad(number, false));
        Frame();
    });
    Add("stick", [this](const Words& words) {
        const std::string& stick = Word(words, 0, "the stick");
        if (stick != "move" && stick != "scroll")
            throw std::runtime_error("there is no stick \"" + stick + "\"");
        using engine::PadAxis;
        const auto push = [&](float x, float y) {
            runtime_->devices.Push(InputEvent::Stick(stick == "move" ? PadAxis::LeftX : PadAxis::RightX, x));
            runtime_->devices.Push(InputEvent::Stick(stick == "move" ? PadAxis::LeftY : PadAxis::RightY, y));
        };
        Start();
        push(float(Number(words, 1)), float(Number(words, 2)));
        Wait(Number(words, 3));
        // A stick stays where it was last pushed, so it is brought back to the middle and a frame
        // is played for the game to notice.
        push(0, 0);
        Frame();
    });
    Add("picture", [this](const Words& words) { Picture(Word(words, 0, "the file")); });
    Add("film", [this](const Words& words) {
        const std::string& beginning = Word(words, 0, "where the pictures go");
        film_ = beginning == "off" ? "" : beginning;
        // Each film counts from 0 again, so one with the same beginning writes to the same file
        // names.
        filmed_ = 0;
    });
    Add("record", [this](const Words& words) {
        const std::string& file = Word(words, 0, "the file");
        Record(file == "off" ? "" : file);
    });
    Add("sound", [this](const Words& words) {
        const std::string file = Word(words, 0, "the file");
        // Read before the recording begins, so that a missing length leaves none running.
        const double seconds = Number(words, 1);
        Record(file);
        Wait(seconds);
        Record("");
    });
    Add("state", [this](const Words&) {
        Start();
        Print(State());
    });
    Add("expect", [this](const Words& words) {
        Start();
        // Kept in a variable because Find returns a reference into it.
        const JsonValue state = State();
        const JsonValue& value = Find(state, Word(words, 0, "a name"));
        std::string expected = Word(words, 1, "a value");
        for (std::size_t i = 2; i < words.size(); ++i)
            expected += " " + words[i];
        // Two quotation marks stand for an empty text, which can't be written as a word otherwise.
        if (expected == "\"\"")
            expected.clear();
        // Lists and objects are compared by their size, so "expect buttons 3" checks how many
        // buttons there are. Texts are compared without quotation marks, and other values as JSON
        // writes them.
        const bool isCount = value.IsList() || value.IsObject();
        const std::string found = isCount          ? std::to_string(value.Size())
                                  : value.IsText() ? value.AsText()
                                                   : WriteJson(value, JsonLayout::OneLine);
        if (found != expected)
            throw std::runtime_error("it is " + found);
    });
    Add("saves", [this](const Words& words) {
        if (runtime_)
            throw std::runtime_error("the saves come before everything that plays");
        Files::SetPersistentFolder(std::filesystem::absolute(Word(words, 0, "the folder")).string());
    });
    // Run checks this before it reads another line, so the rest of the script is not played.
    Add("quit", [this](const Words&) { quit_ = true; });
    Add("kill", [this](const Words&) { quit_ = killed_ = true; });
}

void Driver::RunLine(const std::string& line)
{
    std::istringstream stream(line);
    std::string name;
    // Blank lines and lines whose first word begins with "#" do nothing.
    if (!(stream >> name) || name[0] == '#')
        return;
    std::vector<std::string> words;
    // Splits at white space alone and knows no quoting, so a file name with a space arrives as two
    // words.
    for (std::string word; stream >> word;)
        words.push_back(word);
    const auto command = commands_.find(name);
    if (command == commands_.end())
        throw std::runtime_error("there is no command \"" + name + "\"");
    command->second(words);
}

// Returns true only if no command failed and no error was logged since the driver was made. A
// failed line doesn't stop the script, so one run can report several errors.
bool Driver::Run(std::istream& script)
{
    bool good = true;
    for (std::string line; !quit_ && std::getline(script, line);) {
        try {
            RunLine(line);
        } catch (const std::exception& error) {
            JsonValue told = JsonValue::Object();
            told.Add("error", line + ": " + error.what());
            Print(told);
            good = false;
        }
    }
    return good && errors_ == 0;
}
