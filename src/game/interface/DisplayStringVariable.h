#pragma once

#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Shows the chosen one of a list of texts: an option of the settings.
class DisplayStringVariable : public Component {
public:
    std::string variable;                 ///< name of the shared number
    std::vector<std::string> intOptions;  ///< language keys

    void UpdateTextFromIndex(int value);
    void UpdateTextFromInt(int value);
    void OnLanguageChanged();

protected:
    void OnStart() override;

private:
    Ref<engine::Text> text_;
};

}  // namespace Scrumble
