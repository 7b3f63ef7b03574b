#pragma once

/// What the network layer asks of classes that aren't written yet, each under the name that it will have there. An
/// operation goes from here once its owner is there.
namespace Neighbours {

void ShowServerBlockedMsg(bool resetNet); // GameRoot
double homeBackTimeNetDelayOkay(); // GameRoot
void ResetRedPointCache(); // DataCache::Reset

}
