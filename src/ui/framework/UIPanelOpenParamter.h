#pragma once

/// The base of what a screen is told when it opens. A screen that needs more derives its own:
/// `param.As<OpenGuildParam>()`.
struct UIPanelOpenParamter {
    virtual ~UIPanelOpenParamter() = default;
};
