#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/interface/ScrollView.h"
#include "engine/interface/Selectable.h"

namespace engine {

/// A button that opens a list to choose from.
class Dropdown : public Button {
public:
    std::vector<std::string> options;
    Ref<ScrollView> list;  ///< there while it is open; its content takes the rows
    float rowHeight = 60;
    /// Makes a row, which the list then puts in its place.
    std::function<Button&(SceneObject& content, const std::string& option)> makeRow;
    Event<const std::string&> onChosen;  ///< also when it is the same one again

    bool IsOpen() const;
    void Open();
    void Close();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Toggle() { IsOpen() ? Close() : Open(); }
    void Choose(std::string option);
};

}  // namespace engine
