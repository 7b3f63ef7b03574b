#include "engine/host/Alert.h"

#include <SDL.h>

void ShowAlert(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}
