/*
 * Finds the description of a job's class, which the man and the woman share, and the name row of a
 * type number.
 */
#include "config/combat/JobConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr std::string_view kDescriptionByClass[] = {"物理单攻、守护",   "法术群攻、分身",   "双系、陷阱、驯兽",
                                                    "辅助、治疗、复活", "封印、诅咒、吸血", "物理暴力输出",
                                                    "召唤、干扰"};

constexpr JobNameRow kNames[] = {{1, "剑客"},   {2, "术士"},   {3, "射手"},   {4, "医生"},
                                 {5, "道士"},   {6, "武师"},   {102, "坦克"}, {103, "法师"},
                                 {104, "医师"}, {105, "辅助"}, {106, "战士"}, {107, "控制"}};
static_assert(Table::isSorted(kNames, &JobNameRow::sType));

}  // namespace

std::optional<std::string_view> JobDesConf::getDesByJobId(int job) {
    // The first test keeps job 0 from reading index -1. Job 14 is class 7, the last entry; job 15
    // would be class 8 and gets nothing.
    if (job < 1 || jobClassOf(job) > std::ssize(kDescriptionByClass)) return std::nullopt;
    return kDescriptionByClass[jobClassOf(job) - 1];
}

const JobNameRow* JobNameConf::getJobName(int type) { return Table::find(kNames, type, &JobNameRow::sType); }

}  // namespace vuro
