#pragma once

#include "world/looks/ChatBubble.h"
#include "world/object/BaseObject.h"

namespace vuro {

class Label;

struct TitleRecord {
    int id = 0;  // 0: no title
    std::string name;
    int subId = 0;

    static std::optional<TitleRecord> read(const Value& record);  // nothing unless it is a table
};

// What is written under an object and what floats over its head. Each is a child of the object, found by its tag; those
// over the head follow the height of the body. Names and titles are plain text: markup means nothing in them.
class ObjectDecorations final : public ObjectComponent {
public:
    static constexpr Color kPlayerNameColor{1, 254, 12}, kHostileNameColor{255, 0, 0};

    explicit ObjectDecorations(BaseObject& object) : object_(object) {}

    void setObjName(std::string_view name, std::optional<Color> color = {});
    void setNameColor(int code);  // 1 red, 2 green, any other the players' own
    void setObjNameOffset(int npcId);
    void setObjOwnerName(std::string_view owner);
    void setFacName(const std::optional<std::string>& guild);  // nothing removes it

    void setTitleInfo(const std::optional<TitleRecord>& title);
    bool CheckIsTitle() const;                                                 // a title is shown as an effect
    void setKuaFuDaLuanDouInfo(int wins, int losses, int64_t protectedUntil);  // in the server's seconds

    void showHeadImg(std::string_view path);     // the task mark; "" removes it
    void setFunctionImg(std::optional<int> id);  // 0 removes it; nothing changes nothing
    void showPlayerStatus(int kind);
    void removePlayerStatus();
    void SetLeaderFlag(std::optional<int> flag);  // 1 shows the mark, nothing removes it

    // `text` has chat codes; what a player typed must have passed escapeChatText.
    void showChat(std::string_view text, double seconds = kBubbleSeconds, BubbleChoice choice = {});

    void placeOverHead();  // after the figure's height or lift has changed

    void onBodyChanged() override { placeOverHead(); }
    void onScaleChanged(float) override { placeOverHead(); }
    void onReset() override;

    int nameNc = 0, titleId = 0;
    std::string mTitleName;
    int m_iQuality = 0;  // of a pet: the colour in which its name is first written

private:
    Label& setLabel(Node::Tag tag, std::string_view text, Color color);
    Node& addOverHead(const Ref<Node>& node, Node::Tag tag, bool inFront = false);
    void removeOverHead(Node::Tag tag);
    void showTitleEffect(int effectId, bool withText);
    void removeTitle();

    BaseObject& object_;
};

}  // namespace vuro
