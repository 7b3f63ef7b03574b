#pragma once

#include "engine/controls/InputField.h"

#include <map>

/// What is typed in a field that is for several readers, one at a time: each has words of his own.
class Drafts {
public:
    /// The field is for him now, and shows what was typed for him before.
    void Address(InputField& field, int reader)
    {
        if (const int before = std::exchange(_reader, reader); before != reader) {
            _typed[before] = field.Text();
            field.SetText(_typed[reader]);
        }
    }
    /// Words that didn't reach him, unless something newer is typed for him.
    void GiveBack(InputField& field, int reader, const std::string& words)
    {
        if (reader == _reader && field.Text().empty()) {
            field.SetText(words);
        } else if (reader != _reader && _typed[reader].empty()) {
            _typed[reader] = words;
        }
    }

private:
    std::map<int, std::string> _typed;
    int _reader = 0;
};
