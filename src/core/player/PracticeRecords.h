#pragma once

/// A unit that can be tried in practice mode, and whose it is.
struct pratice_animal_board_entity {
    int typeID = 0;
    int belonedUserID = 0;
};
