/*
 * Hands UI_Picture its advertisement; without data the screen closes itself.
 */
#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

#include "base/Maybe.h"

class DataAds;

struct OpenPictureUIParamter : UIPanelOpenParamter {
    Maybe<const DataAds> data;
};
