#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// A <Progress> or any <Bar>: "3/10", also when there are more than needed.
void ShowProgress(View bar, int64_t value, int64_t target, std::string_view text = "{0}/{1}");

enum class Claim { Ready, NotYet, Taken }; // in the order in which lists show them
constexpr Claim ClaimOf(bool reached, bool taken)
{
    return taken ? Claim::Taken : reached ? Claim::Ready : Claim::NotYet;
}
/// A <Claim>. With `go`, a goal not yet reached has a button that leads to it.
void ShowClaim(View button, Claim state, Callback<> claim, Callback<> go = {});

/// A <Stars>: so many are lit, the rest are dull.
void ShowStars(View stars, int lit);
/// A <Stars> of five for a unit's fifteen, in three colours; those not won are hidden.
void ShowUnitStars(View stars, int star);

/// An <Attribute>: "Attack  120", and with `next` an arrow to what it will be.
void ShowAttribute(View line, std::string_view name, std::string_view value, std::string_view next = {});

}
