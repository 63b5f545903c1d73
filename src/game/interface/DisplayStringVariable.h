#pragma once

#include <string>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/common/LanguageChanged.h"

namespace Scrumble {

class IndexVariable;

/// Shows the chosen one of a list of texts: an option of the settings.
class DisplayStringVariable : public Component {
public:
    std::shared_ptr<IndexVariable> indexVariable;  ///< shows what it has chosen ...
    std::string variable;                          ///< ... or a shared number of this name, by the options
    std::vector<std::string> intOptions;           ///< language keys

    void UpdateTextFromIndex(int value);
    void UpdateTextFromInt(int value);
    void OnLanguageChanged(LanguageChanged& event);

protected:
    void OnStart() override;

private:
    Ref<engine::Text> text_;
};

}  // namespace Scrumble
