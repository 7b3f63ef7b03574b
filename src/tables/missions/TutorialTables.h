/*
 * Describes two tables of guide steps: in one a row holds anchors for several pages, in the other
 * a row is a single step with its own triggers. Anchors arrive as text in members that end in an
 * underscore, and OnReaded parses them into members that start with one. The parsed members aren't
 * in Columns(), so they hold nothing useful until OnReaded has run. The button path is the one
 * value that can be replaced through a const row.
 */
#pragma once

#include "tables/BaseTableReader.h"

class DataNewBee : public BaseTableData {
public:
    uint32_t id = 0;
    int32_t stepcount = 0;
    std::string prefab_path;
    Strings open_panel_enums;
    std::string leftAnchor_, rightAnchor_, bottomAnchor_, topAnchor_;

    static std::span<const Column> Columns()
    {
        using Row = DataNewBee;
        static const Column columns[] = { &Row::id, &Row::stepcount, &Row::prefab_path, &Row::open_panel_enums,
            &Row::leftAnchor_, &Row::rightAnchor_, &Row::bottomAnchor_, &Row::topAnchor_ };
        return columns;
    }
    // The lengths come from four separate texts and aren't compared, so check each list before
    // indexing it by page.
    std::vector<Vec2> _leftAnchor, _rightAnchor, _bottomAnchor, _topAnchor; // one a page: share of the screen, offset

    void OnReaded() override;
};

class TableNewBee : public BaseTableReader<DataNewBee> {
public:
    static TableNewBee& Instance();
    std::string_view FileName() const override { return "newbeeTable"; }
};

class DataNewbee2 : public BaseTableData {
public:
    uint32_t stepIndex = 0;
    int32_t bigIndex = 0, nextSmallIndex = 0, nextBigIndex = 0;
    Ints stepType;
    // Numbers rather than bool: test them against 0, since a 2 would be non-zero and yet not equal
    // to true.
    int32_t bIsNecessary = 0, bPauseGame = 0, bShowBlackMask = 0;
    // The raw text of triggers. Here the leading underscore marks the source, the reverse of the
    // anchors.
    std::string _triggers;
    int32_t talkContentID = 0;
    std::string talkContent, npcSpriteName;
    // mutable is what lets SetButtonPath write to a row that the caller holds as const.
    mutable std::string _buttonPath;
    std::string leftAnchor_, rightAnchor_, bottomAnchor_, topAnchor_, fingerleftAnchor_, fingerTopAnchor_,
        talkLeftAnchor_, talkTopAnchor_;
    int32_t _talkStyle = 0;
    std::string talkSpriteName, dragEndPath;

    static std::span<const Column> Columns()
    {
        using Row = DataNewbee2;
        // _buttonPath and _talkStyle are columns too, so a leading underscore alone doesn't mark a
        // parsed member.
        static const Column columns[] = { &Row::stepIndex, &Row::bigIndex, &Row::nextSmallIndex, &Row::nextBigIndex,
            &Row::stepType, &Row::bIsNecessary, &Row::bPauseGame, &Row::bShowBlackMask, &Row::_triggers,
            &Row::talkContentID, &Row::talkContent, &Row::npcSpriteName, &Row::_buttonPath, &Row::leftAnchor_,
            &Row::rightAnchor_, &Row::bottomAnchor_, &Row::topAnchor_, &Row::fingerleftAnchor_, &Row::fingerTopAnchor_,
            &Row::talkLeftAnchor_, &Row::talkTopAnchor_, &Row::_talkStyle, &Row::talkSpriteName, &Row::dragEndPath };
        return columns;
    }
    /// What starts the step.
    Dict<std::string, std::string> triggers;
    /// Edges of the operable area, finger and talk box: share of the screen, offset.
    Vec2 _leftAnchor, _rightAnchor, _bottomAnchor, _topAnchor, _fingerleftAnchor, _fingerTopAnchor, _talkLeftAnchor,
        _talkTopAnchor;

    // Refers to the member itself, so a later SetButtonPath changes the text behind the reference.
    // Copy the string if the old path is still needed, as the row doesn't keep it.
    const std::string& buttonPath() const { return _buttonPath; }
    /// The guide moves a step's path while it runs.
    void SetButtonPath(std::string path) const { _buttonPath = std::move(path); }
    void OnReaded() override;
};

class TableNewbee2 : public BaseTableReader<DataNewbee2> {
public:
    static TableNewbee2& Instance();
    std::string_view FileName() const override { return "tableNewbee"; }
};
