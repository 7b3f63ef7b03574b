/*
 * Fills a page with group buttons on one list and the blocks of the chosen group on another.
 * BuildSections keeps the data and opens the first group; each later tap goes through
 * ClickSection, which finds the group by its button's name. The recommended group shows recent
 * logins above a weighted random choice of blocks, and curOffsetY carries the height of the former
 * to the placing of the latter. A tap on a block hands its id to the stored callback.
 */
#include "screens/account/servers/ServerListPage.h"

#include "engine/controls/ScrollView.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "protocol/account/RecentLogin.h"
#include "screens/account/servers/ServerBlocks.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "util/text/FixedText.h"

using namespace ServerBlocks;

namespace {

constexpr const char* kRecommended = "recomand";

}

void ServerListPage::BuildSections(std::vector<ServerData> servers, Callback<int> chosen)
{
    constexpr int kBest = 20472;
    constexpr float kHeight = 70;
    _servers = std::move(servers);
    _chosen = std::move(chosen);
    Node& grid = Ui("FR_List/grid").GetNode();
    // Buttons of an earlier call that the new list doesn't need stay hidden.
    UIHelp::SetAllChildActive(grid, false);
    const auto show = [&](size_t place, std::string_view name, std::string_view label) {
        const View button = UIHelp::GridItem(grid, static_cast<int>(place), Prefab("prefab_section"));
        // The name is the key by which ClickSection tells the groups apart: a group's id, or the
        // fixed word for the recommended one.
        button.GetNode().SetName(name);
        button.GetNode().SetPosition({ 0, -kHeight * static_cast<float>(place) });
        button.Show();
        button["LB_Name"].Text(label);
        button["LB_Chosen"].Text(label);
        button.Click([this, button] { ClickSection(button); });
    };
    show(0, kRecommended, Kit::Words(kBest));
    // Place 0 belongs to the recommended group, so the group at index 2 gets place 3 and y -210.
    for (size_t i = 0; i < _servers.size(); ++i) {
        show(i + 1, ToText(_servers[i].id), Util::FixedText(_servers[i].name));
    }
    // Has to come last, as it reads the stored groups and the names given to the buttons.
    ClickSection(*grid.Child(0));
    Ui("FR_List").Get<ScrollView>()->ResetPosition();
}

void ServerListPage::ClickSection(View button)
{
    constexpr int kRecommendedTitle = 20470, kAllTitle = 20471, kHint = 5203;
    constexpr std::string_view kPioneers = "先锋体验区";
    const Ref<ScrollView> scroll = *Ui("FR_Server").Get<ScrollView>();
    _refSprite.Hide();
    _refSprite = button["SP_Selected"].Show();
    // Groups without recent logins leave this at 0, which puts their blocks at the top.
    curOffsetY = 0;
    const bool recommended = button.GetNode().Name() == kRecommended;
    Ui("FR_Server/grid/FR_Recent").Show(recommended);
    if (recommended) {
        // Must run before UpdateServer, which places its list by the offset that this leaves
        // behind.
        UpdateRecent();
        UpdateServer(Recommended());
    } else {
        const auto server = std::ranges::find_if(
            _servers, [&](const ServerData& each) { return ToText(each.id) == button.GetNode().Name(); });
        // A name that matches no group gives an empty list, which just hides the old blocks.
        UpdateServer(server != _servers.end() ? server->blocks : std::vector<BlockData>());
    }
    Ui("FR_Server/grid/FR_Common/SP_TitleBg/LB_Title").Text(Kit::Words(recommended ? kRecommendedTitle : kAllTitle));
    Ui("FR_Bg/LB_Tip")
        .Text(button["LB_Name"].Get<Label>()->Text() == kPioneers ? Kit::Words("先锋体验区数据与首个安卓大区互通")
                                                                  : Kit::Words(kHint));
    scroll->ResetPosition();
}

/// The block with the most weight of each group, in an order that is drawn anew each time.
std::vector<BlockData> ServerListPage::Recommended() const
{
    std::vector<BlockData> best;
    for (const ServerData& server : _servers) {
        const auto heaviest = std::ranges::max_element(server.blocks, {}, &BlockData::block_weight);
        // An empty group has no heaviest block. Otherwise block_weight chooses within the group,
        // while the chosen block's section_weight decides whether it is recommended at all; 0
        // keeps it out.
        if (heaviest != server.blocks.end() && heaviest->section_weight > 0) {
            best.push_back(*heaviest);
        }
    }
    return sortRecommandBySectionWeight(std::move(best));
}

std::vector<BlockData> ServerListPage::sortRecommandBySectionWeight(std::vector<BlockData> best)
{
    std::vector<BlockData> ordered;
    while (!best.empty()) {
        // Draws without putting back, so each block appears once and heavier ones tend to come
        // first. With weights 30 and 10, a draw of 29 takes the first and a draw of 30 the second.
        const size_t next = PickByWeight(best, &BlockData::section_weight);
        ordered.push_back(best[next]);
        best.erase(best.begin() + static_cast<ptrdiff_t>(next));
    }
    return ordered;
}

void ServerListPage::UpdateServer(const std::vector<BlockData>& blocks)
{
    constexpr float kGap = 50;
    // With three recent logins the last one lies at y -100, UpdateRecent makes that -200, and the
    // gap puts this list at -250.
    Ui("FR_Server/grid/FR_Common").GetNode().SetPosition({ 0, curOffsetY < 0 ? curOffsetY - kGap : 0 });
    const View parent = Ui("FR_Server/grid/FR_Common/common_parent");
    UIHelp::SetAllChildActive(parent.GetNode(), false);
    for (size_t i = 0; i < blocks.size(); ++i) {
        FillBlock(parent, static_cast<int>(i), blocks[i]);
    }
}

void ServerListPage::UpdateRecent()
{
    constexpr float kEntryHeight = 100;
    const View parent = Ui("FR_Server/grid/FR_Recent/recent_parent");
    UIHelp::SetAllChildActive(parent.GetNode(), false);
    const std::vector<RecentLoginBase> recent = RecentLogin::Read(_servers);
    for (size_t i = 0; i < recent.size(); ++i) {
        const Maybe<const BlockData> block = getBlockById(_servers, recent[i].key);
        if (!block) {
            continue;
        }
        const View entry = FillBlock(parent, static_cast<int>(i), *block);
        curOffsetY = entry.GetNode().Position().y;
        ShowOnly(entry["FR_LastLoginType"], recent[i].login_platform_id);
    }
    Ui("FR_Server/grid/FR_Recent/LB_None").Show(recent.empty());
    // One row is taken off even without any entry, which leaves room for LB_None.
    curOffsetY -= kEntryHeight;
}

View ServerListPage::FillBlock(View list, int place, const BlockData& block)
{
    constexpr Vec2 kStep { 335, -100 };
    constexpr float kRim = 112;
    // Two columns, filled row by row: place 3 is column 1 of row 1, at x 335 and y -100.
    const Vec2 cell { static_cast<float>(place % 2), static_cast<float>(place / 2) };
    const View entry = UIHelp::GridItem(list.GetNode(), place, Prefab("prefab_block"));
    entry.GetNode().SetName(Format("{0},{1},{2}", block.ip, block.block_id, block.id));
    entry.GetNode().SetPosition(cell * kStep);
    entry.Show();
    entry["LB_Name"].Text(Util::FixedText(block.block_name));
    entry["SP_StateColor"].Tint(getColorByState(block.block_state));
    entry["LB_IP"].Text(block.ip);
    entry["LB_New"].Show(block.isNew > 0);
    // Grows with the row, 112 for row 0 and 212 for row 1. Entries are filled in rising order, so
    // the last one settles the height.
    View(*list.GetNode().Parent())["SP_AreaColor"].Get<Sprite>()->SetHeight(kRim - cell.y * kStep.y);
    // The id is copied because the block may belong to a temporary list that is gone by the time
    // of the tap.
    return entry.Click([this, id = block.id] { _chosen(id); });
}
