#pragma once

#include <map>

#include "engine/map/MapFile.h"
#include "engine/widget/Widget.h"
#include "engine/world/KMBaseObject.h"
#include "engine/world/SceneFlags.h"

namespace vuro {

namespace SceneEvent {

// One finger on the map; an object that it hit has heard of it before. A second finger cancels it.
struct TouchScreen {
    TouchPhase phase = TouchPhase::Began;
    Vec2 point;  // map pixels
    bool onObject = false;
};

// After SetTouchesType(2): all fingers that are down, at most three, in window points.
struct TouchesScreen {
    TouchPhase phase = TouchPhase::Began;
    std::vector<Vec2> touches;
};

struct MapPosChanged {};

struct AfterCreateMapAni {
    KMBaseObject& object;
    const MapAnimation& animation;
};

}  // namespace SceneEvent

// The tile-map scene: the map, the objects on it, the view and the touches. Its children stand in map pixels; it moves
// itself so that the view fills the window. Whoever shows the world adds it to a layer at the window's origin.
class SceneManager final : public Node {
public:
    static SceneManager& getInstance();
    SceneManager();

    //   SceneManager::registerSceneNotify<SceneEvent::TouchScreen>("ObjectMng.onTouchScreen", onTouchScreen);
    // The same name replaces; an empty function removes.
    template <class Event>
    static void registerSceneNotify(std::string name, std::function<void(const Event&)> handler) {
        handlers<Event>().set(std::move(name), std::move(handler));
    }

    // The map

    // The view goes to the cell, and the former map's animations go; other objects stay. A file that is missing or
    // damaged is reported, and the former map stays.
    bool loadMap(std::string_view path, int cellX, int cellY);
    // As a maze of that many pixels, all of it blocked.
    bool loadFitMap(std::string_view path, int cellX, int cellY, int width, int height);
    void showMap(MapFile map, Cell view);
    static const MapFile& map() { return *getInstance().map_; }  // empty before the first load

    static int GetMapWidth() { return static_cast<int>(map().size.width); }  // pixels
    static int GetMapHeight() { return static_cast<int>(map().size.height); }
    static bool IsBlock(int cellX, int cellY, uint8_t mask = BlockGrid::kAnyBlock);
    static BlockGrid& blocks() { return getInstance().map_->blocks; }
    static void DelBlock(int cellX, int cellY);
    static void SetShowBlock(int mode);

    // Objects

    static void ClearMapObjectByType(int types);  // EObjectType bits; -1: all
    // A frame animation that stays loaded across maps, until CheckSaveRes(0).
    void setSaveResRef(std::string_view path);
    static void CheckSaveRes(int keep);

    // 0 for none; so too once that object is destroyed.
    void SetControlObject(int64_t oid);
    void SetBindViewObject(int64_t oid);
    KMBaseObject* GetControlObject() const;
    KMBaseObject* GetBindViewObject() const;
    static int64_t GetBindViewObjectId();

    // The view: kept inside the map; a map smaller than the window is centred.

    static constexpr float kViewOffset = 50;  // by which what is looked at stands below the window's centre
    void SetViewPos(Vec2 mapPixel);
    void SetViewPos(float x, float y) { SetViewPos({x, y}); }
    Vec2 GetLastViewPos() const;                      // the map pixel at the window's centre
    Vec2 getKMCamera() const { return -position(); }  // the view's lower left corner, in scaled pixels
    Rect viewRect() const;                            // in map pixels
    float getScale() const { return scale().x; }      // Node::setScale and scale actions zoom
    void updateView();                                // by itself each frame, and when the camera's object moves

    // Touches

    static void SetTouchesType(int type) { getInstance().touchesType_ = type; }
    Vec2 GetTouchPos() const { return touchPos_; }  // the last, in window points
    Vec2 ConvertTouchToMap(Vec2 windowPoint) const { return toLocal(windowPoint); }

    static void SetInFight(bool inFight);  // the map is neither drawn nor touched
    static bool IsInFight() { return sceneFlags.inFight; }
    static int currentDrawScene();  // one of the bits of m_ulDrawSceneType

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

    bool m_bTouchMoveObject = false;  // a tap walks the controlled object, unless TouchScreen has a handler
    int m_ulNotControlMove = 0;       // 1: the player may not walk
    int m_ulSceneType = 0;            // kDrawInCutScene during one

    // Nothing in the client calls these.
    static float CellToPixelX(int cell) { return centerOfCell(cell); }
    static float CellToPixelY(int cell) { return centerOfCell(cell); }
    static int PixelToCellX(float pixel) { return cellOfPixel(pixel); }
    static int PixelToCellY(float pixel) { return cellOfPixel(pixel); }
    static int64_t GetControlObjectId();
    void setViewCenterOffset(Vec2 offset);  // from the point that is looked at to the window's centre

private:
    // The touch of a single finger.
    struct Press {
        int finger = 0;
        double began = 0;
        Vec2 start;
        Weak<KMBaseObject> object;
        bool onObject = false;
    };

    template <class Event>
    static NamedHandlers<const Event&>& handlers() {
        static auto* const list = new NamedHandlers<const Event&>;
        return *list;
    }

    void update(double delta) override;
    void onEnterScene() override;
    void onLeaveScene() override;
    void createAnimations();
    void placeView();

    void dropTouches();
    bool touchBegan(const Touch& touch);
    void touchGoesOn(TouchPhase phase, const Touch& touch);
    void tellPress(TouchPhase phase);
    void tellObject(KMBaseObject& object, const Press& press, TouchPhase phase) const;
    void tellFingers(TouchPhase phase) const;

    std::shared_ptr<MapFile> map_;
    std::vector<Weak<KMBaseObject>> animations_;
    Weak<KMBaseObject> controlled_, watched_;
    Vec2 lookedAt_, centerOffset_{0, kViewOffset}, touchPos_;
    Rect toldView_;
    std::optional<Press> press_;
    std::map<int, Vec2> fingers_;
    ListenerId listener_ = 0;
    int touchesType_ = 1;
};

}  // namespace vuro
