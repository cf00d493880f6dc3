#include "features/photo/PhotoErrors.h"

#include <algorithm>
#include <span>

#include "base/Text.h"
#include "core/platform/JavaGameInterface.h"

namespace vuro::GetPhotoManager {

namespace {

struct Message {
    int code;
    std::initializer_list<int> subCodes;  // none: any
    std::string_view text;                // "{}" stands for what follows the sub-code
};

const Message kUploadMessages[] = {
    {100000, {1}, "当前客户端不支持拍照和图片上传功能，请重新下载安装最新完整客户端！"},
    {100000, {2, 2101, 2201}, "上一次获取图片未完成"},
    {100000, {3, 4, 2001, 2002}, "不支持目标图片大小"},
    {100000, {5, 2003}, "保存图片的路径为空"},
    {100000, {6}, "调起获取图片的功能失败"},
    {100000, {20}, "iPhone 5s以及更旧款式的手机暂时不支持拍照和相册功能"},
    {100000, {21, 22, 23, 24}, "iPhone 6、iPhone 6S、iPhone SE、iPhone 7暂时不支持相册功能"},
    {100000, {29}, "无法识别你的机器型号，无法调起相册或拍照功能。"},
    {100000, {30}, "你的系统必须升级到8.0以上才能使用相册或拍照功能。"},
    {100000, {2100}, "没有拍照的权限"},
    {100000, {2200}, "没有打开相册的权限"},
    {100000, {}, "获取图片失败"},
    {100, {}, "启动摄像头失败"},
    {200, {}, "启动相册失败"},
    {300, {}, "拍照失败"},
    {400, {}, "剪裁失败"},
    {500, {}, "由相册中选择照片失败"},
    {600, {}, "照片剪裁失败"},
    {700, {}, "保存剪裁结果失败"},
    {2300, {1}, "只支持选择图片。"},
    {2300, {2}, "获取图片失败。"},
    {2300, {3}, "保存图片失败。"},
    {2300, {}, "选择图片失败。"},
    {2400, {}, "用户取消图片选择。"},
    {2501, {}, "程序未初始化。"},
    {110000, {1}, "缺少有效的图像服务器地址。"},
    {110000, {2}, "错误的图片上传类型。"},
    {110001, {1}, "缺少有效的图像服务器地址。"},
    {110001, {2}, "连接图像服务器失败，错误号：{}。"},
    {110001, {3}, "上传图像返回空信息。"},
    {110001, {4}, "上传图像返回信息类型错误。"},
    {110001, {6}, "上传图像返回信息不正确，信息内容：{}。"},
    {110001, {}, "上传图像失败。"},
};

const Message kDownloadMessages[] = {
    {120000, {1}, "缺少有效的图像服务器地址。"},
    {120000, {2}, "获取相册信息失败。"},
    {120000, {3}, "没有对应头像。"},
    {121000, {1}, "下载相册图片失败。"},
    {121000, {2}, "保存相册图片失败。"},
    {122000, {1}, "缺少有效的图像服务器地址。"},
    {122000, {2}, "下载图片失败。"},
    {122000, {3}, "保存图片失败。"},
};

Result failure(std::string_view status, std::span<const Message> messages, std::string_view otherwise) {
    const auto whole = JavaGameInterface::readInfo(status);
    const int code = Value(whole.head).toInt(-1);
    const std::string detail = whole.tail.value_or("");
    const auto parts = JavaGameInterface::readInfo(detail);
    const int subCode = Value(parts.head).toInt();
    const auto found = std::ranges::find_if(messages, [&](const Message& message) {
        return message.code == code && (message.subCodes.size() == 0 || std::ranges::count(message.subCodes, subCode));
    });
    return {code, detail, replaceAll(found == messages.end() ? otherwise : found->text, "{}", parts.tail.value_or(""))};
}

}  // namespace

Result uploadFailure(std::string_view status) { return failure(status, kUploadMessages, "上传图片失败"); }

Result downloadFailure(std::string_view status) { return failure(status, kDownloadMessages, "获取图片失败"); }

}  // namespace vuro::GetPhotoManager
