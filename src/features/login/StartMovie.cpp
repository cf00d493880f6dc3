// The film before the first login window, for a build that brings one to a platform that can play it.

#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/platform/VideoPlayer.h"
#include "engine/widget/ImageView.h"
#include "features/login/LoginFlow.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr char kFilm[] = "res/mov/mov1.mp4";
constexpr int kOverAll = 1'000'000;
constexpr Node::Tag kBackdropTag = 987650001, kPlayerTag = 987650002;
constexpr double kLongestSeconds = 60, kAfterEvent = 0.1;

void onPlayerEvent(Node& backdrop, VideoPlayer::Event event) {
    using enum VideoPlayer::Event;
    if (event == Stopped || event == Completed || event == Failed) backdrop.after(kAfterEvent, skipStartMovie);
}

}  // namespace

void login_showMovie() {
    const std::optional<std::string> film = Files::find(kFilm);
    const Ref<VideoPlayer> player = film ? VideoPlayer::create() : nullptr;
    if (!player) return movieEnd();

    ImageView* const backdrop = sceneLayer(Layer::WinLayer).add(make<ImageView>("ui/bg.jpg"), kOverAll, kBackdropTag);
    backdrop->setSize(Director::windowSize());
    backdrop->setPosition(backdrop->size().center());
    backdrop->onClick(skipStartMovie);
    backdrop->after(kLongestSeconds, skipStartMovie);
    backdrop->hold(player->events.subscribe([backdrop](VideoPlayer::Event event) { onPlayerEvent(*backdrop, event); }));

    backdrop->add(player, 0, kPlayerTag);
    player->setSize(backdrop->size());
    player->setAnchor({0.5f, 0.5f});
    player->setPosition(backdrop->size().center());
    player->play(*film);
}

void skipStartMovie() {
    Node* const backdrop = sceneLayer(Layer::WinLayer).child(kBackdropTag);
    if (!backdrop) return;
    if (auto* const player = backdrop->child<VideoPlayer>(kPlayerTag)) player->stop();
    backdrop->remove();
    movieEnd();
}

void movieEnd() { initOld(); }

}  // namespace vuro
