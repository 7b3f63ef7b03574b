/*
 * Ties a hint's visibility to press and release of a button.
 */
#include "ui/kit/Hint.h"

#include "engine/input/ClickListener.h"

void Kit::Hint(View button, View hint)
{
    ClickListener::On(button.GetNode()).onPress.Set([hint](Node&, bool down) { hint.Show(down); });
}
