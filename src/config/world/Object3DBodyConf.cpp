/*
 * Builds the table of 3D bodies while compiling, from people, beasts and mounts to wings, weapons,
 * hair and cloaks, and finds a row by body id. Small builder functions fill in what a kind of body
 * shares, so a written row names just what sets it apart; the rows of the player roles are
 * generated from the role number. The builders store folders without a closing slash, which
 * modelFolder and actionFolder add. BodyRow::actions ties a row to the action and posture tables
 * through actionClone, so several bodies can share one set of actions.
 */
#include "config/world/Object3DBodyConf.h"

#include <algorithm>

#include "config/Table.h"
#include "config/world/BodyIds.h"
#include "config/world/roles/RoleTextures.h"

namespace vuro {
namespace {

constexpr float kFigureScale = 0.86f;

constexpr RowText folder(std::string_view kind, int id) { return {"res/res3d/", kind, "/", id}; }

// The chest point lies at half the height, so a height of 175 puts it at 87.5. An actionClone of 0
// leaves the body with the actions under its own id.
constexpr BodyRow figure(int id, std::string_view name, float height, int actionClone, float shadow) {
    return {.id = id,
            .name = name,
            .modPath = folder("body", id),
            .actionClone = actionClone,
            .scale = kFigureScale,
            .height = height,
            .center = {0, height / 2},
            .attacklen = 90,
            .shadowscale = shadow};
}

constexpr BodyRow person(int id, std::string_view name, float height = 175) {
    return figure(id, name, height, 1000101, 1);
}

constexpr BodyRow creature(int id, std::string_view name, float height, float shadow = 1) {
    return figure(id, name, height, 1000201, shadow);
}

// The height is that of mount and rider together.
constexpr BodyRow mount(int id, std::string_view name, float height, float shadow = 1.6f) {
    BodyRow row = figure(id, name, height, 1000401, shadow);
    // Has to be the same text as actionSpKey in the riding posture rows, or the rider's action
    // names would not be matched against its posture.
    row.actionKey = "ride_horse_";
    return row;
}

// Id and model are separate, so several ids can draw from one folder. Height, center and shadow
// stay 0 and the scale stays 1, unlike in figure.
constexpr BodyRow part(std::string_view kind, int id, std::string_view name, int model, int actionClone) {
    return {.id = id, .name = name, .modPath = folder(kind, model), .actionClone = actionClone};
}

constexpr BodyRow wing(int id, std::string_view name, int model) {
    BodyRow row = part("wing", id, name, model, 1000700);
    row.floatSprite = 1;
    return row;
}

// Every weapon of a band plays the clips of the band's first.
constexpr BodyRow weapon(int id, int role, int shape) {
    constexpr std::string_view kNames[] = {"剑", "法杖", "弓", "葫芦", "法铃", "长枪", "折扇"};
    // Roles come in pairs that share a name: 1 and 2 give index 0, 13 and 14 give index 6. The
    // shape goes into the model folder only; the clone and the action folder below use the band's
    // first model, which has an action row.
    BodyRow row = part("weapon", id, kNames[(role - 1) / 2], roleWeaponModel(role) + shape, roleWeaponModel(role));
    row.actionPath = folder("weapon", roleWeaponModel(role));
    return row;
}

constexpr BodyRow cloak(int id, std::string_view name) {
    BodyRow row = part("cloak", id, name, id, 0);
    row.scale = kFigureScale;
    return row;
}

constexpr std::string_view kRoleNames[] = {"剑客男", "剑客女", "术士男", "术士女", "射手男", "射手女",   "医生男",
                                           "医生女", "道士男", "道士女", "龙族男", "龙族女", "阴阳师男", "阴阳师女"};

constexpr BodyRow roleBody(int role) {
    const bool swordsman = role <= 2;
    BodyRow row = figure(roleBodyModel(role), kRoleNames[role - 1], swordsman ? 185 : 175, 0, 1);
    row.texPath1 = roleBodyTexture(role);
    row.texPath2 = roleFaceTexture(role);
    // Replaces the half height set by figure, 92.5 or 87.5, so the point is the same for all
    // roles.
    row.center = {0, 90};
    row.attacklen = swordsman ? 90 : 120;
    return row;
}

// Grouped by kind, not by id; the rows are sorted later together with the generated ones.
constexpr BodyRow kWrittenRows[] = {
    // Heroes and immortals. 1000101 also stands in for every body that has no row.
    person(1000101, "少侠"),
    person(1000102, "准提道人"),
    person(1000103, "雷震子", 195),
    person(1000104, "杨戬", 185),
    person(1000105, "太乙真人"),
    person(1000106, "姜子牙"),
    person(1000107, "敖丙", 185),
    person(1000108, "妲己"),
    person(1000109, "石矶娘娘"),
    person(1000110, "李靖", 185),
    person(1000111, "神秘人"),
    person(1000112, "哪吒", 160),
    person(1000113, "元始天尊", 185),
    person(1000114, "姬昌"),
    person(1000115, "比干"),
    person(1000116, "商纣王", 185),
    person(1000117, "妖道"),
    person(1000118, "刺客"),
    person(1000119, "雷震", 160),
    person(1000120, "黄颜"),
    person(1000121, "商兵"),
    person(1000122, "禁军", 185),
    person(1000123, "张凤", 185),
    person(1000124, "黑衣女子"),
    creature(1000125, "幽冥凶兽", 175, 1.8f),
    creature(1000126, "白鹿", 140),
    person(1000128, "通天教主"),
    person(1000130, "引路仙子"),
    person(1000132, "黄飞虎"),
    person(1000133, "道德真君"),
    person(1000134, "申公豹"),
    person(1000135, "追随者"),
    person(1000136, "闻太师", 185),
    person(1000137, "邓婵玉"),
    person(1000143, "姬发"),

    // Pets and monsters
    creature(1000201, "野猪", 105),
    creature(1000202, "灰狼", 120),
    creature(1000203, "灵狐", 110),
    person(1000204, "山贼"),
    creature(1000205, "青蛇", 125),
    creature(1000206, "猛虎", 130, 1.3f),
    creature(1000207, "火凤", 150),
    creature(1000208, "玄龟", 75, 1.2f),
    creature(1000209, "小青龙", 160),
    creature(1000210, "灯笼怪", 130, 0.7f),
    creature(1000211, "树妖", 150),
    creature(1000212, "伞妖", 140, 0.7f),
    person(1000213, "雪女"),
    creature(1000214, "玉兔", 115, 0.7f),
    creature(1000215, "啸天萌", 100, 0.8f),
    creature(1000216, "大狐狸", 120),
    creature(1000217, "仙鹤", 155),
    creature(1000218, "巨风蛇", 130),
    creature(1000219, "幽魂", 125, 0.7f),
    creature(1000220, "熊猫", 115, 1.2f),
    creature(1000221, "狂暴的灵兽", 115, 0.9f),
    creature(1000222, "水灵", 115, 0.7f),
    creature(1000223, "火灵", 115, 0.7f),
    creature(1000224, "金羽鸡", 105, 0.7f),
    creature(1000225, "青鸟", 105, 0.7f),
    person(1000230, "星灵"),
    person(1000239, "月灵"),

    mount(1000401, "玄灵鹿", 250),
    mount(1000402, "九幽狐", 245),
    mount(1000403, "绝地狼", 245),
    mount(1000404, "赤焰驹", 250),
    mount(1000405, "白虎", 245),
    mount(1000406, "火麒麟", 250),
    mount(1000407, "竹林熊猫", 245),
    mount(1000408, "云中鹤", 275),
    mount(1000410, "筋斗云", 230),
    mount(1000411, "双鞍灵龟", 225, 2.2f),

    // Townsfolk
    person(1000500, "村民", 165),
    person(1000501, "长老", 165),
    person(1000502, "商人"),
    person(1000503, "卫兵", 185),
    person(1000504, "铁匠"),
    person(1000505, "少女", 165),
    person(1000506, "僧人", 155),
    person(1000507, "孩童", 130),
    creature(1000508, "小白兔", 90, 0.6f),
    creature(1000510, "白猿", 110, 0.8f),
    person(1000511, "郎中"),
    person(1000512, "说书先生"),
    person(1000513, "管家"),
    person(1000514, "书生", 170),
    person(1000515, "守灯人", 165),
    person(1000516, "南宫适", 185),
    person(1000517, "杨镖头"),
    person(1000518, "柳掌柜"),
    person(1000519, "驿丞"),
    creature(1000520, "草药", 90, 0.7f),
    creature(1000521, "包袱", 50, 0.6f),
    creature(1000522, "宝箱", 60, 0.8f),
    person(1000523, "鲁师傅"),
    person(1000524, "女童", 130),
    person(1000525, "赐福仙官", 185),
    person(1000526, "虾兵", 185),
    person(1000527, "小白", 165),
    person(1000528, "敖广", 185),
    person(1000531, "敖钦", 185),
    person(1000532, "敖闰", 185),
    person(1000533, "敖顺", 185),
    person(1000535, "伯邑考"),
    person(1000602, "琵琶精"),

    // The cast of the peerless lessons
    person(1000131, "李瓶儿"),
    person(1000141, "林冲", 185),
    person(1000152, "晁盖", 185),
    person(1001033, "村兵", 165),
    person(1001034, "魔医"),
    person(1001046, "魔族小兵", 160),
    creature(1001056, "淘气鬼", 125, 0.7f),
    creature(1001062, "魔岩兽", 165, 1.7f),
    creature(1001065, "燕妖", 165),

    figure(1001086, "倒下的战士", 120, 0, 1),

    // What monsters in a role's shape carry
    weapon(1000605, 1, 5),
    weapon(1000606, 3, 5),
    weapon(1000607, 5, 5),
    weapon(1000608, 7, 5),
    weapon(1000609, 9, 5),
    weapon(1000610, 13, 5),

    wing(1000700, "白羽翼", 1000700),
    wing(1000730, "凤凰翼", 1000730),
    wing(1000760, "彩蝶翼", 1000760),
    wing(1000774, "青鸾翼", 1000774),
    wing(1000775, "夜影翼", 1000775),
    wing(1000776, "霜华翼", 1000776),
    wing(1000777, "流霞翼", 1000777),
    wing(1000778, "金鹏翼", 1000778),
    wing(1000779, "苍龙翼", 1000779),
    wing(1000780, "星河翼", 1000780),

    // The baby companion, as a boy and as a girl at three ages
    person(1020000, "男宝贝", 105),
    person(1020001, "女宝贝", 105),
    person(1020002, "男宝贝", 122),
    person(1020003, "女宝贝", 122),
    person(1020004, "男宝贝", 139),
    person(1020005, "女宝贝", 139),

    cloak(1030000, "赤霞披风"),
};

// Shape 0 has to stay: the other weapons clone the actions of the band's first, and
// BodyRow::actions follows a clone only if it has a row here.
constexpr int kWeaponShapes[] = {0, 3, 4, 5};  // the other shapes of a band look like its first

constexpr auto kRows = [] {
    // A role adds eight rows: body, seated body, hair, fitted wing and a weapon for each of the
    // four shapes. The 4 has to change along with the loop, or slots left over would keep id 0.
    std::array<BodyRow, std::size(kWrittenRows) + g_ROLE_JOB_MAX*(4 + std::size(kWeaponShapes))> rows;
    auto next = std::ranges::copy(kWrittenRows, rows.begin()).out;
    // The wing ids 1000700 + role are those that WingFitInfoConf answers with, such as 1000703 for
    // role 3; they draw from the folder of wing 1000700.
    for (int role = 1; role <= g_ROLE_JOB_MAX; ++role) {
        *next++ = roleBody(role);
        *next++ = figure(kBody3DBase + seatedBody(role), kRoleNames[role - 1], 140, 1000015, 0);
        *next++ = part("hair", roleHairModel(role), "头发", roleHairModel(role), 0);
        *next++ = wing(1000700 + role, "白羽翼", 1000700);
        for (int shape : kWeaponShapes) *next++ = weapon(roleWeaponModel(role) + shape, role, shape);
    }
    std::ranges::sort(rows, {}, &BodyRow::id);
    return rows;
}();

static_assert(Table::isSorted(kRows));

std::string asFolder(std::string_view path) {
    std::string folder(path);
    // An empty path stays empty instead of turning into a bare slash, so a row without a model can
    // still be told by its folder.
    if (!folder.empty() && folder.back() != '/') folder += '/';
    return folder;
}

}  // namespace

ActionMap BodyRow::actions() const {
    // Clones are followed one step only, and an actionClone without a body row, such as 0, falls
    // back to the own id. Action row and posture come from the same owner, so a clone also sits
    // like it. Where the owner has neither, ActionMap::find answers nullopt for any name.
    const int owner = Object3DBodyConf::getConfig(actionClone) ? actionClone : id;
    return {Object3DActionConf::getDataById(owner), MountActionInfoConf::findByBody(owner)};
}

std::string BodyRow::modelFolder() const { return asFolder(modPath); }

std::string BodyRow::actionFolder() const {
    // An actionPath without a model is ignored. For weapon 1000605 the model folder is that of
    // shape 5, while the clips come from the folder of the band's first.
    return modPath.empty() || actionPath.empty() ? modelFolder() : asFolder(actionPath);
}

std::span<const BodyRow> Object3DBodyConf::data() { return kRows; }
const BodyRow* Object3DBodyConf::getConfig(int64_t body) { return Table::find(kRows, body); }

}  // namespace vuro
