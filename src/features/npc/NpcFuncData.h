#pragma once

#include <optional>
#include <string>
#include <vector>

namespace vuro {

struct NpcTaskEntry {
    enum class Type { Offered = 1, HandIn = 2, Talk = 3 };

    int taskId = 0;
    Type type = Type::Offered;

    bool operator==(const NpcTaskEntry&) const = default;
};

struct NpcService {
    std::string label;
    std::string function;  // the name of the request that it sends; "close" sends none
};

struct NpcMenu {
    std::optional<int> mainTask;
    std::vector<NpcTaskEntry> tasks;
    std::vector<NpcService> services;
};

// What an NPC says. What is left out is his own: one of his lines, his name, his look.
struct NpcLine {
    int npcId = 0;
    std::optional<std::string> text;
    bool withoutButtons = false;
    std::optional<int> body;
    std::optional<std::string> name;
    std::optional<int> soundId;
};

// The server sends an NPC's menu in pieces, and last his greeting. This gathers them, for one NPC at a time.
namespace NpcFuncData {

const NpcMenu& data();
int checkNpcid();  // whose entries these are; 0 without any
int getShowBtnCount();
void clear();  // the entries
void reset();

// Entries of another NPC than the one that is being gathered are dropped.
void pushMainTask(int npcId, int taskId);
void pushTasks(int npcId, const std::vector<NpcTaskEntry>& tasks);  // appends
void pushServices(int npcId, std::vector<NpcService> services);

// Ends the menu: a single task that needs no choice goes its own way, all else opens the talk window.
void showNpcUIData(const NpcLine& greeting);
void setNpcTalk(NpcLine line);

}  // namespace NpcFuncData

}  // namespace vuro
