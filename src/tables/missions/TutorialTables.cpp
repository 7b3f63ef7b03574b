/*
 * Turns the anchor texts of guide steps into vectors when a row has been read, so that later code
 * needn't parse them, and supplies the two singletons.
 */
#include "tables/missions/TutorialTables.h"
#include "core/Manager.h"

TableNewBee& TableNewBee::Instance() { return Singleton<TableNewBee>::Instance(); }

TableNewbee2& TableNewbee2::Instance() { return Singleton<TableNewbee2>::Instance(); }

void DataNewBee::OnReaded()
{
    // A DataNewBee row covers several pages, so each edge becomes a list; DataNewbee2 below takes
    // a single vector for each.
    _leftAnchor = ToVector2Array(leftAnchor_);
    _rightAnchor = ToVector2Array(rightAnchor_);
    _bottomAnchor = ToVector2Array(bottomAnchor_);
    _topAnchor = ToVector2Array(topAnchor_);
}

void DataNewbee2::OnReaded()
{
    triggers = ToStringDic(_triggers);
    _leftAnchor = ToVector2(leftAnchor_);
    _rightAnchor = ToVector2(rightAnchor_);
    _bottomAnchor = ToVector2(bottomAnchor_);
    _topAnchor = ToVector2(topAnchor_);
    _fingerleftAnchor = ToVector2(fingerleftAnchor_);
    _fingerTopAnchor = ToVector2(fingerTopAnchor_);
    _talkLeftAnchor = ToVector2(talkLeftAnchor_);
    _talkTopAnchor = ToVector2(talkTopAnchor_);
}
