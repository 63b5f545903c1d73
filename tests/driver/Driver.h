#pragma once

#include <functional>
#include <istream>
#include <map>
#include <memory>
#include <ostream>
#include <string>
#include <vector>

#include "engine/app/Runtime.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/json/Json.h"

/// Plays the game from a script of commands, without window, speaker or real clock. What it sends are the touches and
/// keys of a player; what it tells is what a player sees.
class Driver {
public:
    /// The words after the command's name. Throws std::runtime_error with a text for whoever wrote the script.
    using Command = std::function<void(const std::vector<std::string>& words)>;

    explicit Driver(std::ostream& out);
    ~Driver();

    void Add(std::string name, Command command) { commands_[std::move(name)] = std::move(command); }
    /// Adds to the object that `state` prints.
    void AddState(std::function<void(engine::JsonValue& state)> part) { states_.push_back(std::move(part)); }

    /// False when a command failed or an error reached the log.
    bool Run(std::istream& script);
    /// The script wants the program to end without a goodbye.
    bool IsKilled() const { return killed_; }

    // What commands are made of. Places are in canvas units: 1920 x 1080, the origin at the upper left.
    void Frame();
    void Wait(double seconds);
    void Touch(engine::Vector2 place);
    void Move(engine::Vector2 place);
    void Release(engine::InputEvent::Kind how = engine::InputEvent::Kind::TouchEnded);
    void Send(const engine::InputEvent& event);  ///< heard in the next frame
    void SetFrameLength(double seconds) { frameLength_ = seconds; }
    unsigned Seed() const { return seed_; }
    engine::JsonValue State();
    void Start();  ///< opens the game, unless that has happened; what must come before is done by then
    engine::Vector2 ToScreen(engine::Vector2 canvas) const;
    engine::Vector2 ToCanvas(engine::Vector3 world) const;
    void Print(const engine::JsonValue& value);

private:
    void AddEngineCommands();
    void Picture(const std::string& file);
    void Record(const std::string& file);  ///< ends what is being recorded; an empty name records nothing new
    void RunLine(const std::string& line);

    std::ostream& out_;
    std::map<std::string, Command> commands_;
    std::vector<std::function<void(engine::JsonValue&)>> states_;
    std::unique_ptr<engine::GraphicsDevice> device_;
    std::unique_ptr<engine::Runtime> runtime_;
    std::map<int, engine::Vector2> fingers_;  ///< those that are down, and where
    int finger_ = 1;                          ///< the one that the next commands move
    double frameLength_ = 1.0 / 60;
    unsigned seed_ = 1;
    std::string film_;  ///< what the names of the pictures of every frame begin with
    int filmed_ = 0;
    std::string recording_;
    std::vector<float> tape_;
    int errors_ = 0;
    int logHook_ = 0;
    bool quit_ = false, killed_ = false;
};

/// Commands of the game itself, in GameCommands.cpp.
void AddGameCommands(Driver& driver);
