/*
 * Gives file tests a fresh writable folder and a way to put resources into it.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/io/Files.h"

namespace vuro {

// A test with a writable folder of its own.
class InTemporaryFolder : public testing::Test {
protected:
    // mkdtemp replaces the X's inside folder_ itself, so the destructor knows the real name.
    InTemporaryFolder() { Files::setWritableFolder(mkdtemp(folder_.data())); }
    ~InTemporaryFolder() override { std::filesystem::remove_all(folder_); }

    static std::string addResource(const std::string& name, std::string_view bytes) {
        Files::write(Files::createDownloadDir() + "/res/" + name, bytes);
        return name;
    }

private:
    std::string folder_ = testing::TempDir() + "vuro-XXXXXX";
};

}  // namespace vuro
