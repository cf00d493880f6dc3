#pragma once

#include <span>

// The animated emoticons.
namespace vuro::FaceConf {

struct Row {
    int index;  // as written after "#"
    int frameNumber;
    double frameRate;  // seconds a frame
};

std::span<const Row> dataTb();
const Row* getDataByIndex(int index);
const Row* getDataByIdx(int position);  // from 1
int getDataLen();                       // the largest index, not a count
int getDataTbLen();

}  // namespace vuro::FaceConf
