#pragma once

namespace Scrumble {

/// Is told when its panel comes to the front (true) or goes to sleep (false).
class IUIPanelElement {
public:
    virtual ~IUIPanelElement() = default;
    virtual void OnPanelStateChange(bool active) = 0;
};

}  // namespace Scrumble
