#pragma once

#include "base/Dict.h"

#include <memory>
#include <string>
#include <vector>

enum class ConditionType : int { Group = 1 };

/// A table row's group, taken apart: "ParamCondition,3" and the like.
struct ConditionConfig {
    int Id = 0;
    ConditionType CondType = ConditionType::Group;
    std::string OperatorType; // names the kind
    int Param = 0;
    bool IsAnd = false;
    std::vector<std::vector<std::string>> OtherParam;
};

class ICondition {
public:
    virtual ~ICondition() = default;
    virtual int priority() const = 0;
    virtual bool IsAnd() const = 0;
    virtual const ConditionConfig& Data() const = 0;
    virtual void Init(ConditionConfig data, bool isAnd, int priority) = 0;
    /// 1 when the condition holds, else 0.
    virtual int Check(const ConditionConfig& b) const = 0;
    virtual int Check(int param) const = 0;
};

/// Holds when its own parameter is at least the one that it is asked about; the kinds have rules of their own.
class Condition : public ICondition {
public:
    template <class Kind> static std::unique_ptr<Kind> Create(const ConditionConfig& data, bool isAnd, int priority)
    {
        auto condition = std::make_unique<Kind>();
        condition->Init(data, isAnd, priority);
        return condition;
    }

    int priority() const override { return _priority; }
    bool IsAnd() const override { return _isAnd; }
    const ConditionConfig& Data() const override { return _data; }
    void Init(ConditionConfig data, int priority);
    void Init(ConditionConfig data, bool isAnd, int priority) override;
    int Check(const ConditionConfig& b) const override { return CheckData(b); }
    int Check(int param) const override { return CheckData(param); }

protected:
    virtual bool CheckData(const ConditionConfig& b) const { return _data.Param >= b.Param; }
    virtual bool CheckData(int param) const { return _data.Param >= param; }

private:
    int _priority = 0;
    ConditionConfig _data;
    bool _isAnd = false;
};

/// The row belongs to the same group number as the running activity.
class ParamCondition : public Condition {
protected:
    bool CheckData(const ConditionConfig& b) const override { return b.Param == Data().Param; }
    bool CheckData(int param) const override { return param == Data().Param; }
};

/// The server (or the activity's start) is in the week that the row names. Extra values: the first day, the number of
/// weeks, and optionally the time that counts instead of now.
class OpenServerTimeCondition : public Condition {
protected:
    bool CheckData(const ConditionConfig&) const override { return false; }
    bool CheckData(int) const override;
};

/// The function is unlocked and, when an activity type is named, its activity runs for a player of this level.
class UnlockSystemCondition : public Condition {
protected:
    bool CheckData(const ConditionConfig& b) const override;
    bool CheckData(int param) const override { return param == Data().Param; }
};

/// Stands for a kind that nobody knows. It never holds.
class DefaultCondition : public Condition {
protected:
    bool CheckData(const ConditionConfig&) const override { return false; }
    bool CheckData(int) const override { return false; }
};

/// Conditions joined by "and" or "or", as each one says, in the order in which they were added.
class ConditionList {
public:
    /// Adding a condition again replaces its parameter.
    void Add(std::shared_ptr<ICondition> condition, int param);
    void Clear() { _conditions.clear(); }
    bool Check() const;
    /// Highest priority first; equal ones keep their order.
    static std::vector<std::shared_ptr<ICondition>> Sort(std::vector<std::shared_ptr<ICondition>> conditions);

private:
    struct Entry {
        std::shared_ptr<ICondition> condition;
        int param;
    };
    std::vector<Entry> _conditions;
};

/// Decides by their groups whether table rows apply.
namespace CondtionSystem {

std::unique_ptr<Condition> Create(const ConditionConfig& data);
/// A row's group against that of the running activity; without one the row is measured by its own.
bool Check(const std::vector<std::string>& groupList, const std::vector<std::string>& otherGroup = {});
/// "parScrollCondition,unlock row" and optionally an activity type.
bool CheckUnlockSystem(const std::vector<std::string>& GroupList);

}
