#pragma once

#include "engine/render/Image.h"
#include "ui/kit/Page.h"

#include <array>

/// A post is written. Its pictures are checked, then uploaded, then it is sent; the window and all in it stay until
/// that has worked.
class SendFriendView final : public Page {
public:
    Callback<> onPosted;

    void Refresh() override;

private:
    struct Draft {
        std::string content;
        std::vector<Image> pictures;
    };

    void Initialize() override;
    void OnHide() override;
    void Pick(size_t slot);
    void setImagePath(size_t slot, std::string_view url);
    void onClickOkSend();
    void Check(const Draft& draft);
    void Upload(const Draft& draft);
    void Post(const std::string& content, const std::vector<std::string>& addresses);
    void OnClose();

    std::array<Image, 3> _photoList; // by slot
    int _discarded = 0; // drafts so far: a late reply must leave the next one alone
    Ptr<Draft> _uploading; // given up when the window goes
    std::optional<double> cdworldTalk; // when "publish" was last taken up
};
