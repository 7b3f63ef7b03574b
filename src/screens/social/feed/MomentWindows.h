#pragma once

#include "features/social/MomentRecords.h"
#include "ui/kit/Page.h"

#include <optional>

/// What the player has written into a field. Nothing when it holds markup, which he is told.
std::optional<std::string> MomentTextIn(View field);
inline constexpr int kNothingWritten = 3091005; // a text

/// A comment on a post, or a reply to a line under it.
class ReplyCricleOfFriendView final : public Page {
public:
    void ShowView(FriendObserverData target, std::string_view name);

private:
    void Initialize() override;
    void onClickSend();

    FriendObserverData _param;
    int _openings = 0; // a late reply must not close the next one
};

/// The likes, comments and replies that the player hadn't seen.
class QuicklyReplyView final : public Page {
public:
    void ShowView();

private:
    void Initialize() override;
    void SetItem(View row, const QuicklyData& news);
};

/// Somebody's post is reported, with reasons or words.
class ReportView final : public Page {
public:
    void ShowView(FriendObserverData post);

private:
    void Initialize() override;
    void onClickReport();

    FriendObserverData _data;
    int _openings = 0; // a late reply must not close the next one
};

/// A post's picture at full size.
class PictureView final : public Page {
public:
    void ShowView(std::string_view picture);

private:
    void Initialize() override;
};
