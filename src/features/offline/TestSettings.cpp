/*
 * Reads the tester's settings into bodies, samples and placed objects. BodyInfo::read does the
 * common part, turning a table of slots into a map of ids, and the list functions add names or
 * cells. Settings are read anew at each call, so changes show at the next one.
 */
#include "features/offline/TestSettings.h"

#include "config/world/BodyIds.h"
#include "config/world/Object3DBodyConf.h"
#include "core/Settings.h"

namespace vuro::localtest {

namespace {

constexpr int kSampleRoles[] = {3, 4, 5, 6, 7, 8, 9, 10, 13, 14};

// The role's body model must have a row in Object3DBodyConf, which supplies the name.
SampleAvatar sampleOfRole(int role) {
    return {std::string(Object3DBodyConf::getConfig(roleBodyModel(role))->name), BodyInfo::ofRole(role)};
}

}  // namespace

int BodyInfo::part(int slot) const {
    const auto found = parts.find(slot);
    return found == parts.end() ? 0 : found->second;
}

BodyInfo BodyInfo::read(const Value& table) {
    BodyInfo info;
    for (const auto& [key, id] : table.entries()) {
        // A key that is no number becomes -1 and fails the slot test. That is how "viewname",
        // which lies beside the slots of a sample, drops out.
        const int slot = key.toInt(-1);
        if (slot >= OBJECTBODY_BODY && id.isNumber()) info.parts[slot] = id.toInt();
    }
    return info;
}

BodyInfo BodyInfo::ofRole(int role) {
    return {{{OBJECTBODY_BODY, roleBodyModel(role)},
             {OBJECTBODY_WEAPON, roleWeaponModel(role)},
             {OBJECTBODY_HAIR, roleHairModel(role)}}};
}

BodyInfo playerBody() { return BodyInfo::read(settings().g_tester_playerBody); }

std::vector<SampleAvatar> sampleAvatars() {
    std::vector<SampleAvatar> samples;
    const Value& given = settings().g_tester_combinobject;
    // The built-in roles stand in when the setting is absent; a list that is given but empty
    // yields no samples.
    if (given.isNothing()) {
        for (const int role : kSampleRoles) samples.push_back(sampleOfRole(role));
    }
    for (const Value& sample : given.items()) samples.push_back({sample["viewname"].toText(), BodyInfo::read(sample)});
    return samples;
}

std::vector<ListedObject> listedObjects() {
    std::vector<ListedObject> objects;
    for (const Value& entry : settings().g_tester_ObjectList.items())
        objects.push_back({BodyInfo::read(entry["bodyInfo"]), {entry["posX"].toInt(), entry["posY"].toInt()}});
    return objects;
}

}  // namespace vuro::localtest
