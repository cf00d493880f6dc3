#pragma once

#include <string>

// The packs of the cross-server championship, from 0 on, each richer than the one before.
namespace vuro::KuafuJBSRewardConf {

struct Row {
    int id = 0, itemid = 0;

    std::string desc() const;  // the contents, in rich text
};

const Row* getInfo(int id);

}  // namespace vuro::KuafuJBSRewardConf
