/*
 * Lets headers name core types without their definitions; EventID's fixed underlying type allows
 * its use by value.
 */
#pragma once

enum EventID : int;
class EventManager;
class EventParam;
class PlayerData;
class TimedEvent;
class TimeEventManager;
