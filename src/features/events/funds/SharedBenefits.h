#pragma once

#include "core/player/PlayerEnums.h"
#include "ui/kit/Progress.h"

#include <vector>

class DataPlayerBenefits;

/// What everybody gets because enough players have bought something.
namespace SharedBenefits {

std::vector<const DataPlayerBenefits*> Rows(PlayerBenefits kind);
Kit::Claim StateOf(PlayerBenefits kind, const DataPlayerBenefits& row);
/// One of them is his to take.
bool GetPlayerBenefitsNotice(PlayerBenefits kind);

}
