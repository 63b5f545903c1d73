#pragma once

#include <string>
#include <string_view>

#include "engine/events/Event.h"
#include "game/Engine.h"

namespace Scrumble {

/// The values that several places show and change. They are found by name, and everybody gets the same cell:
///
///     engine::Shared<int>& score = SharedVariables::Int("score");
///     Listen(score, &GoalBar::OnScoreChanged);
///
/// A cell is made with 0 or an empty text when it is asked for first, and stays where it is as long as the process
/// lives.
class SharedVariables {
public:
    static Shared<int>& Int(std::string_view name);
    static Shared<float>& Float(std::string_view name);
    static Shared<bool>& Bool(std::string_view name);
    static Shared<std::string>& Text(std::string_view name);

    /// What the variable holds now as text, whatever its kind; false when there is none of that name.
    static bool TryGetText(std::string_view name, std::string& text);
    /// Calls back at every change of a variable of any kind; without effect when there is none of that name.
    static engine::Subscription OnChange(std::string_view name, std::function<void()> call, Ref<engine::Tracked> owner);

    /// Takes everybody off who listens.
    static void ForgetListeners();
    /// And sets everything back to 0.
    static void ResetStatics();
};

}  // namespace Scrumble
