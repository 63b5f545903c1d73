#include "audio/scene/AudioGUI.h"

#include "audio/AudioLogger.h"

namespace Sonwick {

void AudioGUI::OnFrame(float)
{
    std::string lines;
    for (const std::string& line : DescribeVoices())
        lines += line + "\n";
    if (text)
        text->SetText(lines);
}

}  // namespace Sonwick
