#pragma once

/// The pop-up that sells a daily allowance of six resources. It lies in the tips' overlay, above whatever is open.
class UI_TipsResources {
public:
    /// Page 1 is gold, 2 to 6 are materials. Any other does nothing.
    static void Show(int page);
};
