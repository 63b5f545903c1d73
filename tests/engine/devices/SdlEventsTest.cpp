#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/devices/SdlEvents.h"

namespace engine {

TEST(SdlEvents, GamepadsOfAPlayStationAreToldApart)
{
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER), 0) << SDL_GetError();
    const struct {
        Uint16 maker, model;
        bool isDualShock;
    } pads[] = {{0x054c, 0x09cc, true}, {0x054c, 0x0ce6, true}, {0x045e, 0x02ea, false}};
    for (const auto& pad : pads) {
        SDL_VirtualJoystickDesc made{};
        made.version = SDL_VIRTUAL_JOYSTICK_DESC_VERSION;
        made.type = SDL_JOYSTICK_TYPE_GAMECONTROLLER;
        made.naxes = 6;
        made.nbuttons = 15;
        made.vendor_id = pad.maker;
        made.product_id = pad.model;
        const int index = SDL_JoystickAttachVirtualEx(&made);
        SDL_GameController* controller = SDL_GameControllerOpen(index);
        ASSERT_TRUE(controller) << SDL_GetError();
        EXPECT_EQ(IsDualShock(SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller))), pad.isDualShock);
        SDL_GameControllerClose(controller);
        SDL_JoystickDetachVirtual(index);
    }
    SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

}  // namespace engine
